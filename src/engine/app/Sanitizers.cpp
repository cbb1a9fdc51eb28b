// Settings of the sanitizers that watch the test builds; nobody else calls this.

// Without intercept_tls_get_addr=0 the address sanitizer guesses where libraries that are loaded late, such as graphics
// drivers, keep the data of their threads. It guesses wrong at times, and its search for leaks then ends in a crash.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0:print_suppressions=0"; }

// fontconfig keeps its patterns by offsets, which the search for lost memory does not follow. Graphics drivers and ALSA
// keep some memory until the program ends. This covers only what these libraries ask for themselves.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\nleak:libEGL_mesa\nleak:libgallium\nleak:libasound\n";
}
