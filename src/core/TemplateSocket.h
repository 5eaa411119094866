#pragma once

#include <map>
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
