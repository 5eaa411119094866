#include <box2d/b2_timer.h>

// Replaces the clock of the solver library, which would waste time by reading it for statistics that nobody uses. The
// linker prefers the program's definitions to the library's.

b2Timer::b2Timer() { Reset(); }

void b2Timer::Reset()
{
    m_start_sec = 0;
    m_start_usec = 0;
}

float b2Timer::GetMilliseconds() const { return 0; }
