#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

// The lower folders don't use those above them, so that each can be read, and reused, without the game.
TEST(Layers, IncludeNothingAboveThem)
{
    const std::vector<std::string> layers{"engine", "core", "sound", "render", "ui"}; // the lowest first
    for (size_t layer = 0; layer < layers.size(); layer++)
        for (const auto& file : std::filesystem::recursive_directory_iterator("src/" + layers[layer]))
        {
            std::ifstream source(file.path());
            for (std::string line; std::getline(source, line);)
            {
                const std::string start = "#include \"";
                if (!line.starts_with(start))
                    continue;
                const std::string folder = line.substr(start.size(), line.find('/') - start.size());
                EXPECT_NE(std::find(layers.begin(), layers.begin() + static_cast<ptrdiff_t>(layer) + 1, folder),
                          layers.begin() + static_cast<ptrdiff_t>(layer) + 1)
                    << file.path() << " includes " << line;
            }
        }
}
