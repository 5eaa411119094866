#include "ProcessPool.h"
#include "engine/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <sched.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

void* SharedBytes(size_t size)
{
    void* memory = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (memory == MAP_FAILED)
    {
        std::perror("soak");
        std::exit(2);
    }
    return memory;
}

// The number of cores that this program may use.
static int CoreCount()
{
    cpu_set_t cores;
    return sched_getaffinity(0, sizeof cores, &cores) == 0 ? CPU_COUNT(&cores) : 1;
}

void OnAllCores(int count, const std::function<void(int number)>& work)
{
    auto& next = *new (SharedBytes(sizeof(std::atomic<int>))) std::atomic<int>;
    const auto startProcess = [&] {
        if (fork() != 0)
            return;
        Log::SetQuiet(true);
        for (int number; (number = next++) < count;)
            work(number);
        std::_Exit(0);
    };
    for (int left = std::min(count, CoreCount()); left > 0; left--)
        startProcess();
    for (int status; wait(&status) > 0;)
        if (status != 0)
            startProcess();
}
