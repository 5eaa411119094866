#include "Bench.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <sstream>

static const struct
{
    std::string name;
    int (*run)();
} workloads[] = {{"sim", RunSim}, {"tree", RunTree}, {"render", RunRender}, {"clear", RunClear}, {"start", RunStart}};

std::string DataPath(const std::string& fileName)
{
    const char* folder = std::getenv("BENCH_DATA");
    return std::string(folder ? folder : "tools/bench/data") + "/" + fileName;
}

std::vector<std::vector<std::string>> ReadRows(const std::string& fileName)
{
    const std::string path = DataPath(fileName);
    std::ifstream file(path);
    if (!file)
    {
        std::fprintf(stderr, "cannot read %s: run it in the project's folder or set BENCH_DATA\n", path.c_str());
        std::exit(1);
    }

    std::vector<std::vector<std::string>> rows;
    for (std::string line, word; std::getline(file, line);)
    {
        rows.emplace_back();
        for (std::istringstream words(line); words >> word;)
            rows.back().push_back(word);
    }
    return rows;
}

void Report(const std::string& name, double value, const std::string& unit)
{
    std::printf("%s %.6g %s\n", name.c_str(), value, unit.c_str());
}

int main(int argumentCount, char** arguments)
{
    const std::string wanted = argumentCount == 2 ? arguments[1] : "";
    std::string names;
    for (const auto& [name, run] : workloads)
    {
        if (name == wanted)
            return run();
        names += (names.empty() ? "" : "|") + name;
    }
    std::fprintf(stderr, "bench %s\n", names.c_str());
    return 1;
}
