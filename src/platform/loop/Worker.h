#pragma once
#include "platform/core/Value.h"
#include "platform/loop/EventDispatcher.h"

#include <memory>

class Worker;

/// One direction between two workers. `send` copies the whole graph before it returns: described classes with an alias
/// arrive as their class, else as a record with the same members; Xml and shareable bytes are passed on; anything else
/// throws. On a missing or closed channel it does nothing. "channelMessage" comes while a listener is attached and
/// messages wait, again each turn until they are taken.
class Channel : public EventDispatcher {
public:
    static constexpr std::string_view CHANNEL_MESSAGE = "channelMessage";

    static Ref<Channel> create(const Ref<Worker>& from, const Ref<Worker>& to);

    void send(const Value& value);
    Value receive(); // none when nothing waits; never blocks
    bool messageAvailable() const;
    void close();

    void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0) override;

    struct Queue; // the locked queue that both ends share
    explicit Channel(std::shared_ptr<Queue> queue);
    const std::shared_ptr<Queue>& queue() const { return queue_; }

private:
    std::shared_ptr<Queue> queue_;
};

/// A thread that runs the application's own start function again, with fresh statics. `terminate` returns at once and
/// may come while the worker is in a step: the callback in progress ends, the rest is dropped.
class Worker : public EventDispatcher {
public:
    static constexpr std::string_view WORKER_STATE = "workerState";

    static Ref<Worker> current();
    /// What every worker runs at its start; set once in main, tests set their own.
    static void setStart(std::function<void()> start);
    static Ref<Worker> create(const Ref<ByteArray>& package);

    bool isPrimordial() const;
    std::string state() const; // "new", "running", "terminated"
    /// Flags, numbers, texts, bytes and channels; seen by both ends.
    void setSharedProperty(const std::string& name, const Value& value);
    Value getSharedProperty(const std::string& name) const;
    void start();
    void terminate();

    struct Shared; // what both threads know of the worker
    explicit Worker(std::shared_ptr<Shared> shared);
    const std::shared_ptr<Shared>& shared() const { return shared_; }

private:
    std::shared_ptr<Shared> shared_;
};
