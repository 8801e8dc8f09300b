// Registers the widgets that the core uses: boxes, toasts, the waiting overlay and the frame of a screen.
#pragma once

void registerUiKit();
