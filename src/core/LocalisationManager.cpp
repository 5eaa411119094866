/*
 * Looks up texts by key in one table, which is read from a CSV asset at the first lookup and kept
 * until another file is chosen. OnCreate has to run first, because the other methods count on at
 * least one language row. ChangeLanguage selects a row, switches the file and fonts, and raises
 * OnLanguageChanged last, so that listeners already get the new texts.
 */
#include "core/LocalisationManager.h"

#include "core/CSVReader.h"
#include "core/Constants.h"
#include "engine/Files.h"
#include "engine/Table.h"

#include <algorithm>

REFLECT_FIELDS(LocalisationManager)

std::string LocalisationManager::GetTextByKey(const std::string& key)
{
    const Texts& texts = Instance()->AllTexts();
    const auto found = texts.find(key);
    return found == texts.end() ? key : found->second;
}

static void ReplaceAll(std::string& text, std::string_view from, std::string_view to)
{
    // The search goes on behind the inserted text, so a replacement that contains the mark isn't
    // replaced again: "a" to "aa" turns "aba" into "aabaa". The mark must not be empty, or the
    // loop wouldn't end.
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
}

std::string LocalisationManager::GetTextWith(const std::string& key, std::string_view mark, std::string_view value)
{
    std::string text = GetTextByKey(key);
    ReplaceAll(text, mark, value);
    return text;
}

std::string LocalisationManager::GetTextWithNumber(const std::string& key, int32_t number)
{
    return GetTextWith(key, Constants::LocalizationTags::NUMBER, std::to_string(number));
}

std::string LocalisationManager::LocalizedStringOrSource(const std::string& text)
{
    // Checked first because GetTextByKey goes through Instance().
    return InstanceIfExist() ? GetTextByKey(text) : text;
}

void LocalisationManager::OnCreate()
{
    languages = ReadTable<LanguageAsset>("languages.json");
    // An empty row stands in for a missing table, so that front() and languages[current] stay
    // valid.
    if (languages.empty())
        languages.emplace_back();
    keysFile = languages.front().textAsset;
    currentLanguageFonts = DefaultLanguageFonts();
    SingletonComponent::OnCreate();
}

void LocalisationManager::ChangeLanguage(SystemLanguage language)
{
    // Stored before the early return, so ChosenLanguage also reports a language that no row
    // covers.
    chosenLanguage = language;
    const auto found = std::find_if(languages.begin(), languages.end(), [language](const LanguageAsset& asset) {
        return std::find(asset.languages.begin(), asset.languages.end(), language) != asset.languages.end();
    });
    const auto chosen = found == languages.end() ? 0 : static_cast<size_t>(found - languages.begin());
    // Without a matching row the choice is row 0. If that is already in use, nothing is loaded and
    // no event is raised.
    if (chosen == current)
        return;
    current = chosen;
    SetKeysFile(languages[chosen].textAsset);
    if (!languages[chosen].fontsAsset.empty())
        SetCurrentLanguageFonts(languages[chosen].fontsAsset);
    OnLanguageChanged();
}

void LocalisationManager::SetCurrentLanguageFonts(std::vector<std::string> fonts)
{
    currentLanguageFonts = std::move(fonts);
    // Fills up with the last font until each default font has a counterpart: {A, B} against three
    // defaults becomes {A, B, B}. A longer list isn't cut.
    if (!currentLanguageFonts.empty())
        currentLanguageFonts.resize(std::max(currentLanguageFonts.size(), DefaultLanguageFonts().size()),
                                    std::string(currentLanguageFonts.back()));
}

// ---- Texts ----

void LocalisationManager::SetKeysFile(const std::string& textAsset)
{
    if (keysFile == textAsset)
        return;
    keysFile = textAsset;
    // Ends the life of any reference that AllTexts has returned.
    allTexts.reset();
}

const LocalisationManager::Texts& LocalisationManager::AllTexts()
{
    if (allTexts)
        return *allTexts;
    // Set before reading, so a file that can't be read leaves an empty table and isn't tried again
    // at each lookup.
    allTexts.emplace();
    const CSVGrid grid = CSVReader::SplitCsvGrid(Files::ReadAsset("texts/" + keysFile + ".csv").value_or(""));
    for (size_t row = 0; row < grid.RowCount(); row++)
    {
        const std::string *key = grid.At(0, row), *source = grid.At(1, row);
        if (!key || key->empty())
            continue;
        // The first row with a key wins.
        if (allTexts->contains(*key))
        {
            CustomDebug::LogError("KEY ALLREADY EXISTS = " + *key);
            continue;
        }
        // Left out of the table, so that GetTextByKey shows the key instead of an empty text.
        if (!source || source->empty())
        {
            CustomDebug::LogWarning("Null ref in key : " + *key);
            continue;
        }
        std::string text = *source;
        // The marks are replaced only after the grid is split, so that the inserted commas and
        // line breaks can't divide cells.
        ReplaceAll(text, Constants::LocalizationTags::LINE, "\n");
        ReplaceAll(text, Constants::LocalizationTags::COMMA, ",");
        allTexts->emplace(*key, std::move(text));
    }
    return *allTexts;
}
