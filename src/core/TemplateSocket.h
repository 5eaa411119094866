#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class SceneObject;

// Functions that create template objects, by key. Each is registered in the source file of its class, so that no
// central list is needed:
//     static const PopupTemplate ADDED(PopupType::Rate, &RatePopup::MakeTemplate);
template <class Key>
class TemplateSocket
{
public:
    using Maker = std::function<SceneObject*()>;

    TemplateSocket(Key key, Maker make) { Makers()[key] = std::move(make); }

    static SceneObject* Make(Key key) // null if the key has no template
    {
        const auto found = Makers().find(key);
        return found == Makers().end() ? nullptr : found->second();
    }

    static std::vector<Key> Keys()
    {
        std::vector<Key> keys;
        for (const auto& [key, make] : Makers())
            keys.push_back(key);
        return keys;
    }

private:
    static std::map<Key, Maker>& Makers()
    {
        static std::map<Key, Maker> makers;
        return makers;
    }
};

// A sample tells tests and tools how to open a popup or screen: with a certain function, in a running match, or both. A
// key may have several samples with different names:
//     static const PopupSample ADDED(PopupType::MiniBank, "gems", [] { ... });
//     static const PopupSample ADDED(PopupType::Ammo, "", nullptr, SamplePlace::Match);
enum class SamplePlace
{
    Menu,
    Match
};

template <class Key>
class SampleSocket
{
public:
    struct Sample
    {
        std::string name; // may be empty
        void (*open)() = nullptr;
        SamplePlace place = SamplePlace::Menu;
    };

    SampleSocket(Key key, std::string_view name, void (*open)(), SamplePlace place = SamplePlace::Menu)
    {
        Samples()[key].push_back({std::string(name), open, place});
    }

    static const std::vector<Sample>& Of(Key key) { return Samples()[key]; }

private:
    static std::map<Key, std::vector<Sample>>& Samples()
    {
        static std::map<Key, std::vector<Sample>> samples;
        return samples;
    }
};
