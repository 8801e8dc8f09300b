// Sets the address sanitizer's defaults for programs with a Java virtual machine, which handles memory faults
// itself and doesn't free all its memory when it ends.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}
