// Part of every sanitized program. The memory that a driver still holds counts as leaked once its library is unloaded,
// so libraries stay loaded.
extern "C" int dlclose(void*)
{
    return 0;
}
