// A shared library needs a file of its own.
