// Registers what the core shows: boxes, toasts, refusals, the waiting overlay and the frame of a screen.
#pragma once

void registerUiKit();
