// The virtual machine handles memory faults itself and never gives its memory back: the address checker
// leaves both to it, however a program is started.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
    return "handle_segv=0:detect_leaks=0";
}
