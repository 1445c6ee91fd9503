// The base of everything there is one of: managers and game screens.
//
// The instance lives as long as its scene; after a change of scene the next access searches anew. A class that
// overrides `created` without calling this one is known from its first access on.
#pragma once

#include <typeinfo>

#include "base/Stage.h"
#include "stage/scene/Component.h"
#include "stage/scene/World.h"

namespace abacoro {

template <class T> class Singleton : public Component {
public:
    // Never absent: without one in the scene, a bare one is made on a node of its own.
    static T& Instance() {
        if (T* found = existing()) return *found;
        T& made = world().canvas().addChild(typeid(T).name()).template add<T>();
        instance = made;
        return made;
    }
    // For those who ask whether it is there: the live instance or null.
    static T* existing() {
        if (!instance) instance = world().canvas().getInChildren<T>(); // a hidden one is there, too
        return instance.get();
    }

protected:
    // A second one takes its whole node away.
    void created() override {
        if (!instance)
            instance = static_cast<T*>(this);
        else if (instance != static_cast<T*>(this))
            node().destroy();
    }

private:
    static inline Ref<T> instance;
};

} // namespace abacoro
