#include "Nodes.h"

#include <algorithm>
#include <cmath>

#include "stage/scene/World.h"
#include "stage/text/Text.h"

namespace robot {

using namespace stage;

namespace {

// Nodes that are painted together: all without an order of their own, and each one with what lies below it.
struct Group {
    Layer layer;
    int order;
    std::vector<Seen> seen;
};

class Look {
public:
    std::vector<Seen> all() {
        const Vec2 size = world().canvasSize();
        groups_.push_back({Layer::Default, 0, {}});
        visit(world().canvas(), 1, {-size.x / 2, -size.y / 2, size.x, size.y}, 0, "");
        std::stable_sort(groups_.begin(), groups_.end(), [](const Group& a, const Group& b) {
            return std::pair(a.layer, a.order) < std::pair(b.layer, b.order);
        });
        std::vector<Seen> result;
        for (Group& group : groups_) std::move(group.seen.begin(), group.seen.end(), std::back_inserter(result));
        return result;
    }

private:
    // `window` is the part of the canvas where the node can be seen at all.
    void visit(Node& node, float opacity, Rect window, std::size_t group, const std::string& above) {
        if (!node.isShown()) return;
        opacity *= node.opacity() * node.pose().opacity;
        if (opacity < 0.01f) return;
        if (node.ownOrder) {
            group = groups_.size();
            groups_.push_back({node.layer, node.order, {}});
        }
        const std::string path = above.empty() ? node.name() : above + "/" + node.name();
        const Rect area = node.canvasRect();
        if (std::abs(node.toCanvas().determinant()) > 1e-6f && meets(area, window)) {
            const Vec2 corner = fromCanvas({area.x, area.y + area.h});
            groups_[group].seen.push_back({&node, path, {corner.x, corner.y, area.w, area.h}});
        }
        if (node.clips) window = window.common(area);
        for (int i = 0; i < node.childCount(); ++i) visit(node.child(i), opacity, window, group, path);
    }

    // A node without a size of its own is where its pivot is.
    static bool meets(const Rect& area, const Rect& window) {
        return area.x + area.w >= window.x && area.x <= window.x + window.w && area.y + area.h >= window.y &&
               area.y <= window.y + window.h && window.w > 0 && window.h > 0;
    }

    std::vector<Group> groups_;
};

struct Name {
    std::string path;
    std::size_t number = 0; // 0: there must be only one

    explicit Name(const Word& word) : path(word.text()) {
        const auto sign = word.raw.rfind('#');
        if (sign == std::string::npos || sign == 0 || word.raw.find('"', sign) != std::string::npos) return;
        const std::string digits = word.raw.substr(sign + 1);
        if (digits.empty() || digits.size() > 6 || digits.find_first_not_of("0123456789") != std::string::npos) return;
        number = std::stoul(digits);
        path.resize(path.size() - digits.size() - 1);
    }
    bool fits(const std::string& whole) const {
        return whole.ends_with(path) && (whole.size() == path.size() || whole[whole.size() - path.size() - 1] == '/');
    }
    std::vector<Seen> all() const {
        std::vector<Seen> found = seenNodes();
        std::erase_if(found, [this](const Seen& seen) { return !fits(seen.path); });
        return found;
    }
};

// Why nobody sees a node of that name.
std::string whyUnseen(const Name& name, Node& node, const std::string& above) {
    const std::string path = above.empty() ? node.name() : above + "/" + node.name();
    if (name.fits(path)) {
        if (!node.isSwitchedOn()) return path + " is switched off";
        if (!node.isShown()) return path + " lies in something that is switched off";
        if (node.shownOpacity() < 0.01f) return path + " is transparent";
        const Vec2 at = fromCanvas(node.position());
        return path + " is not on the screen but at " + written(at);
    }
    for (int i = 0; i < node.childCount(); ++i)
        if (std::string found = whyUnseen(name, node.child(i), path); !found.empty()) return found;
    return "";
}

} // namespace

std::vector<Seen> seenNodes() { return Look().all(); }

Node& findSeen(const Word& word) {
    const Name name(word);
    const std::vector<Seen> found = name.all();
    if (found.empty()) {
        const std::string reason = whyUnseen(name, world().canvas(), "");
        throw Failure{reason.empty() ? "there is no node of that name" : reason};
    }
    if (name.number > found.size()) throw Failure{"only " + std::to_string(found.size()) + " of that name are shown"};
    if (name.number > 0) return *found[name.number - 1].node;
    if (found.size() > 1) {
        std::string list = "several fit:";
        for (std::size_t i = 0; i < found.size(); ++i) {
            list += "\n  #" + std::to_string(i + 1) + " " + found[i].path;
            if (const std::string text = textOf(*found[i].node); !text.empty()) list += " \"" + text + "\"";
        }
        throw Failure{list};
    }
    return *found.front().node;
}

bool isSeen(const Word& word) {
    const Name name(word);
    return name.all().size() > (name.number > 0 ? name.number - 1 : 0);
}

std::string ownTextOf(const Node& node) {
    const auto* text = node.get<Text>();
    return text && text->isActive() ? text->plain() : "";
}

std::string textOf(const Node& node) {
    std::string text = ownTextOf(node);
    if (!text.empty()) return text;
    for (int i = 0; i < node.childCount(); ++i) {
        if (!node.child(i).isShown()) continue;
        const std::string more = textOf(node.child(i));
        if (!text.empty() && !more.empty()) text += " ";
        text += more;
    }
    return text;
}

Vec2 toCanvas(Vec2 point) {
    const Vec2 size = world().canvasSize();
    return {point.x - size.x / 2, size.y / 2 - point.y};
}
Vec2 fromCanvas(Vec2 point) {
    const Vec2 size = world().canvasSize();
    return {point.x + size.x / 2, size.y / 2 - point.y};
}
std::string written(Vec2 point) {
    return std::to_string(std::lround(point.x)) + " " + std::to_string(std::lround(point.y));
}

} // namespace robot
