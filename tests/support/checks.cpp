// Tells the leak checker to ignore system libraries that keep memory until the process ends.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n"
           "leak:_dri.so\n"
           "leak:libEGL\n"
           "leak:libSDL2\n"
           "leak:libdbus\n"
           "leak:libLLVM\n";
}

// Keeps all libraries loaded: once a graphics driver is unloaded, the leak checker can't name it as the
// source of a leak, and so doesn't ignore it.
extern "C" int dlclose(void*) noexcept {
    return 0;
}
