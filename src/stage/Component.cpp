#include "stage/Component.h"

#include "stage/Log.h"
#include "stage/Scheduler.h"
#include "stage/World.h"

namespace stage {

void logTrouble(const char* step, const std::exception& trouble) {
    logOnce(std::string("Ended early: ") + step + ": " + trouble.what());
}

void Component::setOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    if (!node_ || !node_->isShown()) return;
    if (on)
        world().activate(*this);
    else
        world().deactivate(*this);
}

RunningRoutine Component::start(std::string_view name, Routine routine) {
    return world().scheduler().start(*this, name, std::move(routine));
}
void Component::stop(std::string_view name) { world().scheduler().stop(*this, name, false); }
void Component::stopAll() { world().scheduler().stop(*this, {}, true); }

void Component::call(std::string_view name, float seconds, std::function<void()> what) {
    world().scheduler().call(*this, name, seconds, 0, std::move(what));
}
void Component::callEvery(std::string_view name, float first, float every, std::function<void()> what) {
    world().scheduler().call(*this, name, first, every, std::move(what));
}
void Component::cancelCalls(std::string_view name) { world().scheduler().cancelCalls(*this, name, false); }
void Component::cancelCalls() { world().scheduler().cancelCalls(*this, {}, true); }
bool Component::isCallPending(std::string_view name) const { return world().scheduler().isCallPending(*this, name); }

ChildBase::ChildBase(Component* owner, std::string_view path, Need need) : path_(path), need_(need) {
    owner->children_.push_back(this);
}

void Component::findChildren() {
    for (ChildBase* child : children_) {
        if (child->target() || child->fill(node_->find(child->path_)) || child->need_ == Need::Optional) continue;
        logOnce(node_->origin + ": \"" + node_->path() + "\" needs a child \"" + child->path_ + "\" (" +
                std::string(child->wanted()) + ")");
    }
}

} // namespace stage
