// Keeps what the events tell and books what they and the tasks give: each reply once, before any screen hears
// it, whatever screen is open by then. It also says what has come. Screens only draw themselves anew.
#pragma once

// From the launch on; again changes nothing.
void keepEventLedger();
