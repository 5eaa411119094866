// Part of every sanitized program: what the system's libraries keep is no leak of ours.

// The memory that a driver still holds counts as leaked once its library is unloaded, so libraries stay loaded.
extern "C" int dlclose(void*)
{
    return 0;
}

// A window on a display looks for the desktop's message bus, whose library never frees all that it took for that.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libdbus-1.so";
}
