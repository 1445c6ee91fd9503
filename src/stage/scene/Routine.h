// Stories that take time, written as functions that wait:
//
//     Routine Door::openSlowly(float pause) {
//         co_await seconds(pause);
//         co_await turnTo(node(), 90, 0.5f);
//         opened.raise();
//     }
//
// Started by a component (Component::start) it runs at once up to its first wait and ends silently when that component
// goes inactive. Parameters are taken by value, and a routine is never a lambda with captures: both would be gone
// after the first wait.
#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace stage {

// What a routine waits for before it is asked to go on.
struct Wait {
    enum class For { Frame, GameTime, RealTime, EndOfFrame, Condition } what = For::Frame;
    double until = 0;
    std::function<bool()> condition;
};

// What such a function gives back. It does nothing until a component starts it or another routine waits for it.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        std::coroutine_handle<> caller; // the routine that waits for this one
        std::exception_ptr trouble;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct BackToCaller {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> done) noexcept;
            void await_resume() noexcept {}
        };
        BackToCaller final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { trouble = std::current_exception(); }
    };

    Routine() = default;
    Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle_, other.handle_);
        return *this;
    }
    ~Routine() {
        if (handle_) handle_.destroy();
    }

    // co_await another(): it runs as a part of the one that waits.
    bool await_ready() const { return !handle_ || handle_.done(); }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> caller);
    void await_resume() const {
        if (handle_ && handle_.promise().trouble) std::rethrow_exception(handle_.promise().trouble);
    }

private:
    friend class Scheduler;
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
    std::coroutine_handle<promise_type> handle_;
};

// Tells whether a started routine still runs; another routine can wait for its end.
class RunningRoutine {
public:
    bool runs() const { return running_ && *running_; }
    bool await_ready() const { return !runs(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const {}

private:
    friend class Scheduler;
    std::shared_ptr<bool> running_;
};

struct [[nodiscard]] Waiting {
    Wait wait;
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const {}
};

Waiting seconds(float gameTime); // 0 s end in the next frame
Waiting realSeconds(float realTime);
Waiting nextFrame();
Waiting endOfFrame(); // after layout, before drawing
Waiting until(std::function<bool()> condition);
// GCC 12 destroys the copies that a lambda inside a co_await has captured twice: strings, Refs and the like. Capture
// `this` or references (parameters and variables of the routine outlive the wait), or name the lambda in a line before.
template <class Condition>
requires(!std::same_as<std::remove_cvref_t<Condition>, std::function<bool()>>) Waiting until(Condition&& condition) {
    static_assert(std::is_lvalue_reference_v<Condition> || std::is_trivially_copyable_v<Condition>,
                  "capture by reference here, or name the lambda first");
    return until(std::function<bool()>(condition));
}

} // namespace stage
