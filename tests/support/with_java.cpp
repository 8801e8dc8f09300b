// Sets the defaults of programs with a Java virtual machine.
#include <stdlib.h>

// The virtual machine handles memory faults itself and doesn't free all its memory when it ends.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}

namespace {

// Lets a signal such as `timeout` sends end the program at once. Otherwise the virtual machine would destroy
// global objects while the main thread still plays, which looks like a fault of the game.
[[maybe_unused]] const bool endsAtOnce =
    ::setenv("JAVA_TOOL_OPTIONS", "-Xrs", 0) == 0 && ::setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0) == 0;

}  // namespace
