#pragma once

#include "core/SingletonComponent.h"

// The texts that the player reads, by their keys. Until there are any, a key stands for its text.
class LocalisationManager : public SingletonComponent<LocalisationManager>
{
public:
    static std::string GetTextByKey(const std::string& key) { return key; }
    static std::string LocalizedStringOrSource(const std::string& text) { return text; } // of a key, or the text itself

    REFLECT(LocalisationManager)
};
