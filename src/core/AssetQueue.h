#pragma once

#include "core/AssetLink.h"

#include <deque>

// Assets that are used in the order in which they were added, whichever is loaded first.
class AssetQueue
{
public:
    void Enqueue(std::shared_ptr<AssetLink> asset) { queue.push_back(std::move(asset)); }
    std::shared_ptr<AssetLink> Dequeue() // null if the queue's first asset isn't loaded yet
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
