#include "core/Json.h"
#include "core/CSVReader.h"
#include "core/Guid.h"
#include "core/JSONSerializer.h"

#include <gtest/gtest.h>
#include <limits>

ENUM(Paint, Red, Green, Blue, Gold = 8)

namespace
{
struct Small
{
    int32_t a = 0;
    std::optional<std::string> s;
    float f = 0;

    REFLECT(Small, a, s, f)
};

struct Everything : Small
{
    bool b = false;
    int64_t ticks = 7;
    double d = 0;
    Paint paint{};
    Vector2 place{1, 2};
    std::vector<Paint> paints;
    std::optional<std::vector<int32_t>> maybe;
    std::map<int32_t, std::string> numbered;
    std::map<std::string, float> named;
    std::vector<Small> smalls;
    DateTime date;
    Curve curve;
    Keyframe key;
    JsonValue anything;

    REFLECT(Everything, b, ticks, d, paint, place, paints, maybe, numbered, named, smalls, date, curve, key, anything)
};

template <class T>
std::string Written(const T& value)
{
    return Json::Serialize(value);
}
// Parses a text as a T and serializes the result again.
template <class T>
std::string Reread(std::string_view json)
{
    const auto value = Json::Deserialize<T>(json);
    return value ? Written(*value) : "none";
}
} // namespace

// Stored records and other devices rely on exactly this format.
TEST(Json, WritesTheFormOfStoredRecordsAndPeers)
{
    const Small small{.a = 0, .s = {}, .f = 1.5f};
    Everything all;
    all.s = "";
    all.paints = {Paint::Red, Paint::Blue};
    all.maybe.emplace();
    all.numbered = {{-1, "x"}, {1, "y"}};
    all.smalls = {small};
    all.date = {DateTime::ToLocal(638'000'000'000'000'000)};
    all.curve = Curve({{.time = 0.5f, .value = 2, .inTangent = 1, .outTangent = -1, .tangentMode = 3}});

    const std::pair<std::string, std::string> cases[] = {
        {Written(JsonValue()), "null"},
        {Written(small), R"({"a":0,"f":1.5})"},
        {Written(all),
         R"({"a":0,"s":"","f":0,"b":false,"ticks":7,"d":0,"paint":0,"place":{"x":1,"y":2},"paints":[0,2],"maybe":[],)"
         R"("numbered":{-1:"x",1:"y"},"named":{},"smalls":[{"a":0,"f":1.5}],)"
         R"("date":{"__type":"DateTime","iso":"2022-09-28T22:13:20Z"},)"
         R"("curve":{"__type":"AnimationCurve","keys":[{"inTangent":1,"outTangent":-1,"tangentMode":3,"time":0.5,"value":2}]},)"
         R"("key":{"inTangent":0,"outTangent":0,"tangentMode":0,"time":0,"value":0}})"},
        {Written(std::string("\t\"\\/é\v\x7f😀")), R"("\t\"\\/\u00e9\u000b\u007f\ud83d\ude00")"},
        {Written(std::string("\xff")), R"("\ufffd")"},
        {Written(std::vector<float>{0.1f, 1e20f, 3, 1.5e-5f, 1.5e-4f, 16777216, 1e7f, 123456.7f, -2.5f}),
         "[0.1,1E+20,3,1.5E-05,0.00015,16777216,1E+07,123456.7,-2.5]"},
        {Written(std::vector<double>{0.1, 1e14, 1e15, 3.1415926535897931}),
         "[0.1,100000000000000,1E+15,3.1415926535897931]"},
        {Written(std::vector<float>{std::numeric_limits<float>::quiet_NaN(), -std::numeric_limits<float>::infinity()}),
         "[NaN,-Infinity]"},
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);

    JSONSerializer::SerializeEnumAsString = true;
    EXPECT_EQ(Written(std::vector<Paint>{Paint::Gold, static_cast<Paint>(5)}), R"(["Gold","5"])");
    EXPECT_EQ(Written(Paint::Gold), "8") << "names are for one text alone";
}

TEST(Json, ReadsWhatItWrites)
{
    Everything all;
    all.a = -5;
    all.s = "a\nb\"é😀";
    all.f = 0.1f;
    all.ticks = 621'355'968'000'000'000;
    all.d = 1 / 3.0;
    all.paint = Paint::Gold;
    all.maybe = {1, 2};
    all.numbered = {{2, "two"}};
    all.named = {{"half", 0.5f}};
    all.smalls.resize(2);
    all.date = {DateTime::ToLocal(638'000'000'000'000'000)};
    all.curve = Curve::Linear();
    all.anything = JsonValue::List{1, 2.5f, std::string("x"), true};
    const std::string written = Written(all);
    EXPECT_EQ(Reread<Everything>(written), written);
}

TEST(Json, TakesOnlyValuesOfTheFieldsType)
{
    struct
    {
        const char *json, *expected;
    } small[] = {
        {R"({"f":5})", R"({"a":0,"f":5})"},
        {R"({"a":5.5,"f":1e1})", R"({"a":0,"f":10})"},
        {R"({"s":5,"a":"x"})", R"({"a":0,"f":0})"},
        {R"({"a":99999999999,"f":-Infinity})", R"({"a":0,"f":0})"},
        {R"( {,,"x":{"y":[1]},"f":2,, "a" : 3 , "A":4} {"a":9})", R"({"a":3,"f":2})"},
        {R"({"s":"\/\q\ud83d\u0041\u00E9"})", R"({"a":0,"s":"/\ufffdA\u00e9","f":0})"},
        {R"({"a":1,"s")", "error"},
        {R"({"a":1,"s" 5})", "none"},
        {R"({"a":1 )", "none"},
        {R"({"a":1)", "error"},
        {R"({"s":"\u12g4"})", "error"},
        {"   ", "none"},
        {"", "error"},
        {"[1]", "none"},
        {"null", "none"},
    };
    for (const auto& [json, expected] : small)
    {
        std::string result;
        try
        {
            result = Reread<Small>(json);
        }
        catch (const JsonError&)
        {
            result = "error";
            EXPECT_FALSE(JsonConvert::DeserializeObject<Small>(json));
        }
        EXPECT_EQ(result, expected) << json;
    }

    EXPECT_EQ(Reread<std::vector<Paint>>(R"([2,"Gold","Green, Blue","8"])"), "[2,8,3,8]");
    EXPECT_EQ((Reread<std::map<int32_t, std::string>>(R"({"1":"a",2:"b",1:"c"})")), R"({1:"c",2:"b"})");
    EXPECT_EQ(Reread<Keyframe>(Written(Keyframe{.time = 1})), "none") << "without a curve it has no type";
    EXPECT_EQ(Reread<JsonValue>(R"([1E+20,1.5E+20,{"b":null},{"__type":"DateTime","iso":"2022-09-28T22:13:20Z"}])"),
              R"([0,1.5E+20,{"b":null},{"__type":"DateTime","iso":"2022-09-28T22:13:20Z"}])");
}

TEST(Json, IdentifiersAreTexts)
{
    const std::string written = R"("00112233-4455-6677-8899-aabbccddeeff")";
    EXPECT_EQ(Reread<Guid>(written), written);
    EXPECT_EQ(Reread<Guid>(R"("00112233445566778899AABBCCDDEEFF")"), written);
    EXPECT_EQ(Reread<Guid>("5"), "none");
    for (const char* broken : {R"("00112233-4455-6677-8899-aabbccddeef")", R"("00112233-4455-6677-8899-aabbccddeefg")",
                               R"("00112233+4455-6677-8899-aabbccddeeff")", R"("")"})
        EXPECT_THROW(Json::Deserialize<Guid>(broken), JsonError) << broken;
}

TEST(Json, ComesToAnEndWithAnyText)
{
    const std::string deep(100'000, '['), objects = [] {
        std::string text;
        for (int i = 0; i < 100'000; i++)
            text += "{\"a\":";
        return text;
    }();
    for (const std::string& json : {std::string("[:"), std::string("[[:,1]"), deep, objects})
        EXPECT_FALSE(JsonConvert::DeserializeObject<JsonValue>(json)) << json.substr(0, 9);
    // Found by the fuzzer: a date with one wrong character
    EXPECT_FALSE(JsonConvert::DeserializeObject<JsonValue>(R"({"__type":"DateTime","iso":"2026-12-17:14:58:06Z"})"));
}

TEST(CSVReader, SplitsByItsOwnRules)
{
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"key,a,b", {"key", "a", "b"}},
        {R"(key,a","b)", {"key", "a,b"}},
        {"a,,b", {"a", "", "b"}},
        {",a", {"", "a"}},
        {"a,b,", {"a", "b,"}},
        {",", {","}},
        {"", {}},
        {R"("say ""hi""")", {R"("say "hi"")"}},
        {"a,b\r", {"a", "b\r"}},
        {"key," + CSVReader::GetJsonStringWithCsvFormat(R"({"a":[1,2],"b":"c, d"})"),
         {"key", R"({"a":[1,2],"b":"c, d"})"}},
    };
    for (const auto& [line, fields] : cases)
        EXPECT_EQ(CSVReader::SplitCsvLine(line), fields) << line;

    const CSVGrid grid = CSVReader::SplitCsvGrid("a,b\nx[@comment]\n\nc");
    EXPECT_EQ(grid.RowCount(), 3u);
    EXPECT_EQ(grid.ColumnCount(), 2u);
    EXPECT_EQ(*grid.At(0, 2), "c");
    EXPECT_FALSE(grid.At(1, 1) || grid.At(1, 2) || grid.At(0, 3));
}
