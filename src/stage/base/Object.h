// Nodes and components can end at any time. Whoever keeps one keeps a Ref, which then reads as absent.
#pragma once

#include <concepts>
#include <memory>
#include <stdexcept>

namespace stage {

class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { life_->lasts = false; }

    bool gone() const { return !life_->lasts; }

protected:
    // From now on every Ref reads as absent; the memory may live on until the end of the frame.
    void end() { life_->lasts = false; }

private:
    template <class T> friend class Ref;
    struct Life {
        bool lasts = true;
    };
    std::shared_ptr<Life> life_ = std::make_shared<Life>();
};

// Thrown when an absent object is used. The stage ends the running step with one log line and the app goes on.
struct Absent : std::logic_error {
    Absent() : std::logic_error("a node or component that is gone was used") {}
    using std::logic_error::logic_error;
};

// Points to something that may end at any time. From then on it reads as null, and using it throws Absent.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object), life_(object ? object->life_ : nullptr) {}
    Ref(T& object) : Ref(&object) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : object_(other.object_), life_(other.life_) {}

    T* get() const { return life_ && life_->lasts ? object_ : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* object = get()) return *object;
        throw Absent();
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    template <class U> friend class Ref;
    T* object_ = nullptr;
    std::shared_ptr<Object::Life> life_;
};

} // namespace stage
