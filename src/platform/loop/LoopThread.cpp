/*
 * Gives a new thread its own loop: the constructor starts the thread and takes back a remote,
 * through which `post` and the destructor reach it.
 */
#include "platform/core/Log.h"
#include "platform/loop/EventLoop.h"

#include <future>
#include <string>
#include <thread>

struct LoopThread::State {
    EventLoop::Remote loop;
    std::thread thread;
};

LoopThread::LoopThread(std::function<void()> start, std::string_view name) : state_(std::make_unique<State>()) {
    std::promise<EventLoop::Remote> ready;
    auto loop = ready.get_future();
    state_->thread = std::thread([start = std::move(start), name = std::string(name), &ready]() mutable {
        Log::nameThread(name);
        EventLoop loop;
        ready.set_value(loop.remote());
        loop.guard(start);
        start = nullptr;
        loop.run();
    });
    // Waits until the loop exists, since the thread uses the local `ready`; `start` may still be
    // running afterwards.
    state_->loop = loop.get();
}

LoopThread::~LoopThread() {
    state_->loop.stop();
    state_->thread.join();
}

void LoopThread::post(std::function<void()> job) const { state_->loop.post(std::move(job)); }
