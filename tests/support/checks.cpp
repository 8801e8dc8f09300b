// What the leak checker leaves alone: libraries of the system that keep their memory to the end.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n"
           "leak:_dri.so\n"
           "leak:libEGL\n"
           "leak:libSDL2\n"
           "leak:libdbus\n"
           "leak:libLLVM\n";
}

// Graphics drivers stay loaded, so that the checker still knows whose memory it is.
extern "C" int dlclose(void*) noexcept {
    return 0;
}
