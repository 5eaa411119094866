#pragma once

#include "EngineTest.h"
#include "engine/Files.h"

#include <filesystem>
#include <fstream>
#include <unistd.h>

// The engine with the test's own asset folder instead of the baked assets.
class OwnAssetsTest : public EngineTest
{
protected:
    void SetUp() override
    {
        std::filesystem::create_directories(folder + "/tables");
        Files::SetAssetFolder(folder);
        EngineTest::SetUp();
    }
    void TearDown() override
    {
        EngineTest::TearDown();
        Files::SetAssetFolder("");
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& name, std::string_view content) const
    {
        const std::filesystem::path file = folder + "/" + name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << content;
    }

    const std::string folder = testing::TempDir() + "own-assets-" + std::to_string(getpid());
};
