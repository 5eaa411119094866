#include "Driver.h"
#include "DriverCommands.h"

#include <fstream>
#include <iostream>

// Runs the game without a window: drive [FILE]. It reads commands from the file or from standard input, one per line,
// and prints the answers. It stops with status 1 at the first command that fails. `help` lists all commands.
int main(int argumentCount, char** arguments)
{
    std::ifstream file;
    if (argumentCount > 1)
    {
        file.open(arguments[1]);
        if (!file)
        {
            std::cout << "error: can't read " << arguments[1] << "\n";
            return 1;
        }
    }

    std::istream& input = argumentCount > 1 ? file : std::cin;
    int status = 0;
    try
    {
        for (std::string line; !Driver::HasQuit() && std::getline(input, line);)
            if (const std::string answer = DriverCommands::Run(line); !answer.empty())
                std::cout << answer << std::endl;
    }
    catch (const std::exception& error)
    {
        std::cout << "error: " << error.what() << std::endl;
        status = 1;
    }
    Driver::Stop();
    return status;
}
