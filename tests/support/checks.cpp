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

// Keeps graphics drivers loaded, so that the leak checker can still name the library of a leak.
extern "C" int dlclose(void*) noexcept {
    return 0;
}
