#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "core/log/debug_tools.h"

namespace Velmora {

// A queue in which more important kinds of items come out first, and items of one kind in the order in which
// they went in. Priority 0 is the most important; several kinds may share one. Items are pointers or handles.
template <class Kind, class Item>
class PriorityBucket {
public:
    explicit PriorityBucket(std::map<Kind, int> priorities)
        : priorities(std::move(priorities)), queues(this->priorities.size()) {}

    int GetPriorityIndexOf(const Kind& kind) const {
        const auto found = priorities.find(kind);
        if (found == priorities.end()) throw KeyError("This kind has no priority");
        return found->second;
    }

    void Enqueue(const Kind& kind, Item item) {
        const int priority = GetPriorityIndexOf(kind);
        if (priority < 0 || priority >= static_cast<int>(queues.size())) {
            throw IndexError(Format("There is no queue for priority {0}", priority));
        }
        queues[priority].push_back(std::move(item));
    }

    bool HasElement() const {
        return std::any_of(queues.begin(), queues.end(), [](const auto& queue) { return !queue.empty(); });
    }

    Item Dequeue() {
        for (auto& queue : queues) {
            if (queue.empty()) continue;
            Item item = std::move(queue.front());
            queue.pop_front();
            return item;
        }
        DebugTools::LogError("[PriorityBucket] - Cannot dequeue an empty queue");
        return Item();
    }

    // Names the waiting items by their types, for developers.
    std::string ToString() const {
        std::string text = "  Queue elements";
        for (std::size_t i = 0; i < queues.size(); i++) {
            if (queues[i].empty()) continue;
            text += Format("\nPriority {0} - {1}:\n", i, TypeName<decltype(*std::declval<Item>())>());
            for (const auto& item : queues[i]) text += TypeNameOf(*item) + ", ";
        }
        return text;
    }

private:
    std::map<Kind, int> priorities;
    std::vector<std::deque<Item>> queues;
};

}  // namespace Velmora
