#pragma once

#include "core/SingletonComponent.h"
#include "core/SystemLanguage.h"
#include "engine/Event.h"

#include <optional>
#include <unordered_map>

// A row of the languages table.
struct LanguageAsset
{
    std::vector<SystemLanguage> languages; // device languages for which this row is used
    std::string textAsset;                 // the table of its texts: "english" is assets/texts/english.csv
    std::vector<std::string> fontsAsset;   // they replace the default language's fonts in order; empty: no change
    std::string languageName;              // as the settings show it

    REFLECT(LanguageAsset, languages, textAsset, fontsAsset, languageName)
};

// The texts that the player reads, by key, and their fonts. The first language in languages.json is the default.
class LocalisationManager : public SingletonComponent<LocalisationManager>
{
public:
    using Texts = std::unordered_map<std::string, std::string>;
    static inline Event<> OnLanguageChanged;

    static std::string GetTextByKey(const std::string& key); // the key itself if there is no such text
    static std::string GetTextWith(const std::string& key, std::string_view mark, std::string_view value);
    static std::string GetTextWithNumber(const std::string& key, int32_t number); // the number replaces %tag_number%
    // Like GetTextByKey, but returns `text` itself if there is no LocalisationManager.
    static std::string LocalizedStringOrSource(const std::string& text);

    void OnCreate() override;
    void ChangeLanguage(SystemLanguage language);
    // The language last passed to ChangeLanguage, even if the game has no texts in it.
    SystemLanguage ChosenLanguage() const { return chosenLanguage; }

    const std::string& KeysFile() const { return keysFile; }
    void SetKeysFile(const std::string& textAsset);
    const Texts& AllTexts(); // read when first needed

    const std::vector<std::string>& DefaultLanguageFonts() const { return languages.front().fontsAsset; }
    const std::vector<std::string>& CurrentLanguageFonts() const { return currentLanguageFonts; }
    void SetCurrentLanguageFonts(std::vector<std::string> fonts);

    const std::vector<LanguageAsset>& Languages() const { return languages; }
    const std::string& CurrentLanguageAssetLanguageName() const { return languages[current].languageName; }
    const std::vector<SystemLanguage>& CurrentLanguageAssetLanguages() const { return languages[current].languages; }

private:
    std::vector<LanguageAsset> languages; // never empty after OnCreate
    size_t current = 0;
    SystemLanguage chosenLanguage = SystemLanguage::English;
    std::string keysFile;
    std::optional<Texts> allTexts;
    std::vector<std::string> currentLanguageFonts; // empty, or at least as many as the default language's

    REFLECT_IN_SOURCE(LocalisationManager)
};
