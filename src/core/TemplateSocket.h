#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class SceneObject;

// Templates by a key, each added beside the class that makes it, so that no list names them all:
//     static const PopupTemplate added(PopupType::Rate, &RatePopup::MakeTemplate);
template <class Key>
class TemplateSocket
{
public:
    using Maker = SceneObject* (*)();

    TemplateSocket(Key key, Maker make) { Makers()[key] = make; }

    static SceneObject* Make(Key key) // none for a key without one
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

// How to open something with data to look at, for those who need more than to be shown. One key may have several, each
// with a name for its picture:
//     static const PopupSample sample(PopupType::MiniBank, "gems", [] { ... });
template <class Key>
class SampleSocket
{
public:
    using Opener = void (*)();

    SampleSocket(Key key, std::string_view name, Opener open) { Openers()[key].emplace_back(name, open); }

    static const std::vector<std::pair<std::string, Opener>>& Of(Key key) { return Openers()[key]; }

private:
    static std::map<Key, std::vector<std::pair<std::string, Opener>>>& Openers()
    {
        static std::map<Key, std::vector<std::pair<std::string, Opener>>> openers;
        return openers;
    }
};
