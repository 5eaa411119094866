#include "Driver.h"
#include "DriverCommands.h"
#include "engine/SoundOutput.h"
#include "sound/SoundObject.h"

#include <cmath>
#include <fstream>

static double Rounded(float value) { return std::round(static_cast<double>(value) * 1000) / 1000; }

static std::string ListSounds(DriverArguments&)
{
    nlohmann::json sounds = nlohmann::json::array();
    for (const SoundObject* sound : SoundObject::All())
        sounds.push_back({{"key", sound->SoundID()},
                          {"clip", sound->SubItem()->Name()},
                          {"volume", Rounded(sound->TotalVolume())},
                          {"pitch", Rounded(sound->Pitch())},
                          {"seconds", Rounded(sound->PlayingTime())},
                          {"isPaused", sound->IsPaused()}});
    return sounds.dump();
}

// Writes a WAV file of alternating left and right 16-bit samples.
static bool WriteWave(const std::string& path, const std::vector<int16_t>& samples)
{
    std::ofstream file(path, std::ios::binary);
    const auto write = [&file](auto... numbers) {
        (file.write(reinterpret_cast<const char*>(&numbers), sizeof(numbers)), ...);
    };
    constexpr uint16_t wholeNumbers = 1, ears = 2, frameSize = ears * sizeof(int16_t);
    constexpr uint32_t rate = SoundOutput::rate, formatSize = 16;
    const auto size = static_cast<uint32_t>(samples.size() * sizeof(int16_t));
    file << "RIFF";
    write(size + 36);
    file << "WAVEfmt ";
    write(formatSize, wholeNumbers, ears, rate, rate * frameSize, frameSize, uint16_t{16});
    file << "data";
    write(size);
    file.write(reinterpret_cast<const char*>(samples.data()), size);
    return file.flush().good();
}

static void Save(const std::string& path)
{
    if (!WriteWave(path, SoundOutput::TakeRecording()))
        throw DriverError("can't write " + path);
}

static std::string Record(DriverArguments& arguments)
{
    static std::string begun; // the file that `record end` saves
    const std::string path = arguments.Text("FILE");
    if (!SoundOutput::StartRecording())
        throw DriverError("the sound can't be mixed");
    if (path == "end")
    {
        Save(begun);
        return begun;
    }
    SoundOutput::TakeRecording();
    begun = path;
    if (arguments.AreOver())
        return "recording";
    Driver::Run(arguments.Number("SECONDS"));
    Save(path);
    return path;
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"sounds", "", "lists what plays", ListSounds}),
    DriverCommands::Adder({"record", "FILE [SECONDS] | end",
                           "lets the game run and saves what a player would hear as a WAV file; without SECONDS other "
                           "commands let it run until `record end`",
                           Record}),
};
