// Fontconfig, D-Bus and the OpenGL drivers keep memory until the process ends, in ways that LeakSanitizer takes for
// leaks.

/// The sanitizer looks for this function by name.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\n"
           "leak:libdbus\n"
           "leak:_dri.so\n"
           "leak:libgallium\n"
           "leak:libEGL\n"
           "leak:libGLX\n";
}

/// On some machines the leak check misreads the thread-local blocks of a loaded driver, and crashes at exit.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

#ifdef __SANITIZE_ADDRESS__
/// Keeps drivers loaded: what an unloaded one left behind has no name that could be suppressed.
extern "C" int dlclose(void*)
{
    return 0;
}

/// Does nothing in place of a library that FluidSynth gets ready, on Debian 13, for a kind of sound font that the game
/// does not use. What that leaks has no name either.
extern "C" void ipatch_init() {}
#endif
