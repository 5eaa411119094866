#include "core/Json.h"
#include "engine/Log.h"

#include <cstdio>
#include <cstdlib>

// Reading any text must come to an end, and a record that was read must stay the same when it is written and read
// again.

ENUM(FuzzEnum, None, One, Two, Four = 4)

struct FuzzRecord
{
    bool isSet = false;
    int32_t whole = 0;
    int64_t longWhole = 0;
    float number = 0;
    double longNumber = 0;
    FuzzEnum kind{};
    std::string text;
    Vector3 place;
    DateTime date;
    std::optional<std::vector<int32_t>> maybe;
    std::vector<std::vector<FuzzEnum>> lists;
    std::map<std::string, Vector2> named;
    std::map<int32_t, std::string> numbered;
    std::vector<FuzzRecord> inner;

    REFLECT(FuzzRecord, isSet, whole, longWhole, number, longNumber, kind, text, place, date, maybe, lists, named,
            numbered, inner)
};

struct LooseRecord // may change when it is written and read: 1.0 becomes 1
{
    JsonValue anything;
    Curve curve;
    Keyframe key;

    REFLECT(LooseRecord, anything, curve, key)
};

// The warnings that most texts cause would hide the fuzzer's findings.
extern "C" int LLVMFuzzerInitialize(int* /*argc*/, char*** /*argv*/)
{
    Log::SetQuiet(true);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    if (const auto loose = JsonConvert::DeserializeObject<LooseRecord>(text))
        Json::Serialize(*loose);
    if (const auto untyped = JsonConvert::DeserializeObject<JsonValue>(text))
        Json::Serialize(*untyped);
    if (const auto record = JsonConvert::DeserializeObject<FuzzRecord>(text))
    {
        const std::string written = Json::Serialize(*record);
        const auto again = Json::Deserialize<FuzzRecord>(written);
        if (!again || Json::Serialize(*again) != written)
        {
            std::fprintf(stderr, "written: %s\nand then: %s\n", written.c_str(),
                         again ? Json::Serialize(*again).c_str() : "nothing");
            std::abort();
        }
    }
    return 0;
}
