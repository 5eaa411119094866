#pragma once

#include "core/AssetLink.h"

#include <deque>

// Assets that are wanted in their order, however soon each is loaded.
class AssetQueue
{
public:
    void Enqueue(std::shared_ptr<AssetLink> asset) { queue.push_back(std::move(asset)); }
    std::shared_ptr<AssetLink> Dequeue() // none until the first one is loaded
    {
        if (!IsReady())
            return nullptr;
        std::shared_ptr<AssetLink> first = std::move(queue.front());
        queue.pop_front();
        return first;
    }
    void Clear() { queue.clear(); }

    size_t Count() const { return queue.size(); }
    bool IsEmpty() const { return queue.empty(); }
    bool IsReady() const { return !IsEmpty() && queue.front()->IsLoaded(); }

private:
    std::deque<std::shared_ptr<AssetLink>> queue;
};
