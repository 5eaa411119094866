#include "engine/Table.h"
#include "engine/FieldAttribute.h"
#include "engine/Files.h"
#include "engine/Log.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

ENUM(Element, None, Fire = 4, Ice)

class SamplePiece : public Referable
{
};
static SamplePiece egg;
static const ReferencesByName<SamplePiece> pieces([](std::string_view name) {
    return Ref(name == "egg" ? &egg : nullptr);
});

struct SampleLink
{
    std::string path;
    REFLECT(SampleLink, path)
};

struct SampleBase
{
    std::string name;
    REFLECT(SampleBase, name)
};

struct SampleRow : SampleBase
{
    float speed = 1;
    int32_t count = 2;
    int64_t ticks = 3;
    bool isRound = false;
    Element element = Element::None;
    Vector3 offset{1, 2, 3};
    Color tint;
    std::vector<Vector2> points;
    std::map<std::string, int32_t> prices;
    std::map<int32_t, std::string> levels;
    Curve curve;
    Ref<Referable> target;
    std::vector<Ref<SamplePiece>> pieces;
    SampleLink link;
    REFLECT(SampleRow, speed, count, ticks, isRound, element, offset, tint, points, prices, levels, curve, target,
            pieces, link)
};

struct CheckedRow
{
    float weight = 0;
    int32_t count = 0;
    Element elements{};
    std::vector<std::string> names; // indexed by Element
    SampleLink link;
    std::string button;
    void Press() {}
    REFLECT(CheckedRow, weight, count, elements, names, link, button)
    REFLECT_METHODS(CheckedRow, Press)
};
static const MinAttribute numbers(TypeInfoOf<CheckedRow>(), {"weight", "count"}, 2);
static const EnumFlagsAttribute flags(TypeInfoOf<CheckedRow>(), {"elements"});
static const EnumArrayAttribute byElement(TypeInfoOf<CheckedRow>(), {"names"},
                                          EnumInfoOf(static_cast<Element*>(nullptr)));
static const ResourceLinkAttribute effects(TypeInfoOf<CheckedRow>(), {"link"}, "effects");
static const ButtonAttribute buttons(TypeInfoOf<CheckedRow>(), {"button"}, &CheckedRow::MethodsOfThisClass());

class TableTest : public testing::Test
{
protected:
    void SetUp() override
    {
        folder = std::filesystem::temp_directory_path() / ("tables" + std::to_string(getpid()));
        std::filesystem::create_directories(folder / "tables");
        Files::SetAssetFolder(folder);
        Log::SetListener([this](LogLevel, std::string_view line) { lines.emplace_back(line); });
    }

    void TearDown() override
    {
        Log::SetListener(nullptr);
        Files::SetAssetFolder("");
        std::filesystem::remove_all(folder);
    }

    std::vector<SampleRow> Read(std::string_view json)
    {
        lines.clear();
        EXPECT_TRUE(Files::WriteWhole(folder / "tables/sample.json", json));
        return ReadTable<SampleRow>("sample.json");
    }

    std::filesystem::path folder;
    std::vector<std::string> lines;
};

TEST_F(TableTest, ReadsEveryKindOfField)
{
    const auto rows = Read(R"([
        // the first row keeps its defaults
        {},
        {
            "name": "Axe", "speed": 900, "count": -5, "ticks": 621355968000000000, "isRound": true, /* a remark */
            "element": "Ice", "offset": [10, 20.5], "tint": "#ff8000", "points": [[1, 2], {"y": 4}],
            "prices": {"coins": 7}, "levels": {"-3": "low"}, "curve": [[0, 1], [2, 3]],
            "link": "effects/Sparks", "pieces": ["egg", "egg"]
        },
        { "element": 4, "speed": "infinity", "offset": {"z": -1}, "tint": {"a": 0.5} }
    ])");
    EXPECT_TRUE(lines.empty()) << lines[0];
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(rows[0].speed, 1);

    const SampleRow& axe = rows[1];
    EXPECT_EQ(axe.name, "Axe");
    EXPECT_EQ(axe.speed, 900);
    EXPECT_EQ(axe.count, -5);
    EXPECT_EQ(axe.ticks, 621355968000000000);
    EXPECT_TRUE(axe.isRound);
    EXPECT_EQ(axe.element, Element::Ice);
    EXPECT_EQ(axe.offset, Vector3(10, 20.5f, 3));
    EXPECT_EQ(axe.tint, Color::FromHex(0xff8000));
    EXPECT_EQ(axe.points, (std::vector<Vector2>{{1, 2}, {0, 4}}));
    EXPECT_EQ(axe.prices.at("coins"), 7);
    EXPECT_EQ(axe.levels.at(-3), "low");
    EXPECT_EQ(axe.curve.Evaluate(2), 3);
    EXPECT_EQ(axe.link.path, "effects/Sparks");
    ASSERT_EQ(axe.pieces.size(), 2u);
    EXPECT_EQ(axe.pieces[1], &egg);

    EXPECT_EQ(rows[2].element, Element::Fire);
    EXPECT_EQ(rows[2].speed, std::numeric_limits<float>::infinity());
    EXPECT_EQ(rows[2].offset, Vector3(1, 2, -1));
    EXPECT_EQ(rows[2].tint.a, 0.5f);
}

TEST_F(TableTest, ARowTakesOverItsPatternAndHoldsItsOwnFields)
{
    const auto rows = Read(R"([
        { "pattern": "blade", "speed": 900, "count": 7, "points": [[1, 2], [3, 4]] },
        { "pattern": "long blade", "like": "blade", "count": 8 },
        { "like": "long blade", "name": "Sword", "points": [[5, 6]] },
        { "name": "Stone" }
    ])");
    EXPECT_TRUE(lines.empty()) << lines[0];
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0].name, "Sword");
    EXPECT_EQ(rows[0].speed, 900);
    EXPECT_EQ(rows[0].count, 8);
    EXPECT_EQ(rows[0].points, (std::vector<Vector2>{{5, 6}}));
    EXPECT_EQ(rows[1].speed, 1);

    Read("[\n{ \"like\": \"club\", \"speed\": 5 }]");
    EXPECT_EQ(lines, std::vector<std::string>{"sample.json:2: row 1: there is no pattern \"club\" above"});
}

TEST_F(TableTest, ARowSpreadOverSeveralObjectsBeatsItsPattern)
{
    Read(R"([
        { "pattern": "blade", "class": "Blade", "speed": 900, "blast": { "class": "Fire", "speed": 5, "count": 6 }, "parts": [{ "count": 1 }] },
        { "like": "blade", "class": "Sword", "blast": { "count": 7 }, "parts": [{ "count": 2 }, { "count": 3 }] }
    ])");
    TableRow row = ReadTable<TableRow>("sample.json").at(0);
    EXPECT_EQ(row.TakeText("class"), "Sword");
    EXPECT_EQ(row.TakeText("class"), "");

    std::optional<TableRow> blast = row.TakeRecord("blast");
    lines.clear();
    ASSERT_TRUE(blast);
    EXPECT_EQ(blast->TakeText("class"), "Fire");
    SampleRow sword, explosion, part;
    blast->SetFields(Reflected(explosion));
    EXPECT_EQ(explosion.speed, 5);
    EXPECT_EQ(explosion.count, 7);

    const std::vector<TableRow> parts = row.TakeRecords("parts");
    ASSERT_EQ(parts.size(), 2u);
    parts[1].SetFields(Reflected(part));
    EXPECT_EQ(part.count, 3);

    row.SetFields(Reflected(sword));
    EXPECT_EQ(sword.speed, 900);
    EXPECT_TRUE(lines.empty()) << "what was taken out isn't set again: " << lines[0];
}

TEST_F(TableTest, AMistakeIsNamedAndTheRestOfTheRowHolds)
{
    struct
    {
        std::string member, message;
    } cases[] = {
        {R"("sped": 5)", R"(no field "sped" in SampleRow)"},
        {R"("speed": "fast")", R"("speed" must be a number, not "fast")"},
        {R"("speed": 1e39)", R"("speed" is too large)"},
        {R"("speed": 1e999)", R"("speed" is too large)"},
        {R"("count": 1.5)", R"("count" must be a whole number of 32 bits, not a number with a fraction)"},
        {R"("count": 3000000000)", R"("count" must be a whole number of 32 bits, not 3000000000)"},
        {R"("isRound": 1)", R"("isRound" must be true or false, not 1)"},
        {R"("name": null)", R"("name" must be a text, not null)"},
        {R"("element": "Water")", R"("element" must be a name of Element, not "Water")"},
        {R"("offset": [1, 2, 3, 4])", R"("offset" must be of type Vector3, not a list)"},
        {R"("offset": {"w": 1})", R"(no field "w" in Vector3)"},
        {R"("tint": "#ff80")", R"("tint" must be a colour such as "#ff8a3c", not "#ff80")"},
        {R"("points": [[1, 2], 3])", R"("points" must be of type Vector2, not 3)"},
        {R"("levels": {"one": "low"})", R"(the keys of "levels" must be whole numbers, not "one")"},
        {R"("target": "Axe")", R"("target" can't be set in a table)"},
        {R"("pieces": ["nut"])", R"("pieces": there is no "nut")"},
    };
    for (const auto& [member, message] : cases)
    {
        const auto rows = Read("[\n{},\n{ \"ticks\": 8,\n" + member + "\n,\"ticks\":\n9\n}]");
        ASSERT_EQ(lines, std::vector{"sample.json:4: row 2: " + message});
        ASSERT_EQ(rows.size(), 2u);
        EXPECT_EQ(rows[1].ticks, 9);
    }
}

TEST_F(TableTest, ABrokenTextIsNamedWithItsLine)
{
    struct
    {
        std::string json, start;
    } cases[] = {
        {"[\n{ \"speed\": 5 }\n{}\n]", "sample.json:3: syntax error"},
        {"[\n{ \"speed\": ", "sample.json:2: syntax error"},
        {"\n{}", "sample.json:2: a table must be a list of rows"},
        {"[\n\n5]", "sample.json:3: row 1: a row must stand in braces"},
    };
    for (const auto& [json, start] : cases)
    {
        Read(json);
        ASSERT_EQ(lines.size(), 1u) << json;
        EXPECT_TRUE(lines[0].starts_with(start)) << lines[0];
    }
}

TEST_F(TableTest, ASavedTableTakesEffectOnce)
{
    Read(R"([{ "speed": 5 }])");
    const auto speed = [] { return Table<SampleRow>::Get("sample.json").at(0).speed; };
    EXPECT_EQ(speed(), 5);
    EXPECT_FALSE(TableReader::NoticeSavedFiles());

    const std::filesystem::path file = folder / "tables/sample.json";
    EXPECT_TRUE(Files::WriteWhole(file, R"([{ "speed": 6 }])"));
    std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) + std::chrono::seconds(1));
    EXPECT_EQ(speed(), 5);
    EXPECT_TRUE(TableReader::NoticeSavedFiles());
    EXPECT_EQ(speed(), 6);
    EXPECT_FALSE(TableReader::NoticeSavedFiles());
}

TEST_F(TableTest, ChecksWhatTheFieldsOwnerRequires)
{
    const struct
    {
        const char *right, *wrong, *mistake;
    } cases[] = {{"\"weight\": 2", "\"weight\": 1.9", "must be at least 2"},
                 {"\"count\": 2", "\"count\": -3", "must be at least 2"},
                 {"\"elements\": 5", "\"elements\": 6", "must join values of Element"},
                 {R"("names": ["", "", "", "", "", ""])", R"("names": ["", "", "", "", ""])", "for each Element"},
                 {R"("link": "effects/Trail")", R"("link": "sounds/Trail")", "must be one of the effects"},
                 {R"("button": "Press")", R"("button": "Pres")", "must be an operation's name"}};
    for (const auto& [right, wrong, mistake] : cases)
    {
        CheckedRow row;
        lines.clear();
        EXPECT_TRUE(TableReader::ReadText(std::string("{") + right + "}", Reflected(row), "text"));
        EXPECT_TRUE(lines.empty()) << lines.front();
        TableReader::ReadText(std::string("{") + wrong + "}", Reflected(row), "text");
        ASSERT_EQ(lines.size(), 1u) << wrong;
        EXPECT_NE(lines.front().find(mistake), std::string::npos) << lines.front();
        EXPECT_TRUE(row.weight == 0 || row.weight >= 2) << "a number that is too low is raised";
    }
}
