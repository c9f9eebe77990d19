#pragma once
// What the threads of two workers both touch, each under its lock.
#include "platform/loop/EventLoop.h"
#include "platform/loop/Parcel.h"
#include "platform/loop/Worker.h"

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <variant>

struct Channel::Queue {
    /// Asks the receiver's loop for a "channelMessage", when it listens and has not been asked. Under the lock.
    void ring(const std::shared_ptr<Queue>& self);
    void close(bool byReceiver);

    std::mutex mutex;
    std::deque<Parcel> messages;
    bool closed = false;
    const void* receiver = nullptr; // the `Worker::Shared` at the far end
    EventLoop::Remote listener;
    bool listening = false;
    bool rung = false;
};

/// This worker's channels: one object a queue, however often it is asked for.
struct ChannelEnds {
    Ref<Channel> over(const std::shared_ptr<Channel::Queue>& queue);
    void deliver(const std::shared_ptr<Channel::Queue>& queue);

    std::map<const Channel::Queue*, WeakRef<Channel>> known;
    std::map<const Channel::Queue*, Ref<Channel>> listening; // a channel that is listened to needs no other holder
};

struct Worker::Shared {
    using Property = std::variant<Parcel, std::shared_ptr<Channel::Queue>>;

    explicit Shared(bool primordial) : primordial(primordial), state(primordial ? "running" : "new") {}
    void terminate();
    void closeChannels();

    const bool primordial;
    int number = 0; // among its creator's workers
    EventLoop::Remote creator;

    std::mutex mutex;
    std::string state;
    EventLoop::Remote loop;
    std::map<std::string, Property> properties;
    std::vector<std::weak_ptr<Channel::Queue>> channels;
    bool ended = false; // its thread does nothing any more
    std::condition_variable end;
};
