// Linked into all programs of the sanitized build, so that memory which system libraries never free isn't reported as
// our leak.

// The memory that a graphics driver still holds would count as leaked once its library is unloaded, so libraries stay
// loaded.
extern "C" int dlclose(void*)
{
    return 0;
}

// Opening a window also connects to the desktop's message bus. The library for that never frees all of its memory.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libdbus-1.so";
}
