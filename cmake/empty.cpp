// Empty on purpose: CMake targets need at least one source file.
