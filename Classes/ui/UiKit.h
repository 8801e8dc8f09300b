// Gives the core the widgets that it asks for: boxes, toasts, the waiting overlay and the frame of a screen.
#pragma once

void registerUiKit();
