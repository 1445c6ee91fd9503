// Lists that separate files add to: game modes, reward screens, targets of the grown-up gate, rows of the back key,
// parts of the main scene. One object in the file that knows the thing is all it takes:
//
//     const Registered<RewardScreen> reward{{.place = 4, .name = "CollectSticker"}};
//
// Files register in no fixed order, so every entry carries its `place`, and the list is sorted by it.
#pragma once

#include <algorithm>
#include <list>

namespace abacoro {

template <class Entry> class Registered {
public:
    explicit Registered(Entry entry) {
        const auto after =
            std::find_if(list().begin(), list().end(), [&](const Entry& e) { return entry.place < e.place; });
        mine_ = list().insert(after, std::move(entry));
    }
    ~Registered() { list().erase(mine_); }
    Registered(const Registered&) = delete;

    static const std::list<Entry>& all() { return list(); }

private:
    static std::list<Entry>& list() {
        static std::list<Entry> entries;
        return entries;
    }
    typename std::list<Entry>::iterator mine_;
};

} // namespace abacoro
