// Lists that separate files add to: game modes, reward screens, targets of the grown-up gate, rows of the back key,
// parts of the main scene. One object in the file that knows the thing is all it takes:
//
//     const Registered<RewardScreen> reward{{.place = 4, .name = "CollectSticker"}};
//
// Files register in no fixed order. Where order matters, an entry carries its `place`, and the list is sorted by it.
#pragma once

#include <algorithm>
#include <list>

namespace abacoro {

template <class Entry> class Registered {
public:
    explicit Registered(Entry entry) {
        auto after = list().end();
        if constexpr (requires { entry.place; })
            after = std::ranges::find_if(list(), [&](const Entry& other) { return entry.place < other.place; });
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
