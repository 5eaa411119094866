#pragma once

#include <chrono>
#include <string>
#include <vector>

// Each workload runs once, prints lines "name value unit" (RunStart: only "first_frame") and returns the program's exit
// status.
int RunSim();
int RunTree();
int RunRender();
int RunClear(); // RunRender's frames with nothing in them
int RunStart();

std::string DataPath(const std::string& fileName);

// The rows of a data file, each split into its words.
std::vector<std::vector<std::string>> ReadRows(const std::string& fileName);

void Report(const std::string& name, double value, const std::string& unit);

class Stopwatch
{
public:
    double Seconds() const { return std::chrono::duration<double>(Time::now() - start).count(); }

private:
    using Time = std::chrono::steady_clock;
    Time::time_point start = Time::now();
};
