/*
 * Carries messages one way between two workers through a queue that both share under a mutex. Each
 * worker has its own Channel object for the queue, kept by ChannelEnds. A send rings the
 * receiver's loop, where deliver dispatches the event and rings again while messages are left.
 * Values are packed and opened outside the lock.
 */
#include "platform/loop/WorkerShared.h"

// --- The queue ---------------------------------------------------------------------------------------------------

void Channel::Queue::ring(const std::shared_ptr<Queue>& self) {
    // The caller holds the mutex. While rung is set a delivery is already on its way, so ten quick
    // sends post one.
    if (rung || !listening || messages.empty()) return;
    rung = true;
    listener.post([self] { perWorker<ChannelEnds>().deliver(self); });
}

/// What the sender sent before it closed still arrives.
void Channel::Queue::close(bool byReceiver) {
    std::lock_guard lock(mutex);
    closed = true;
    if (byReceiver) messages.clear();
}

// --- A worker's ends ---------------------------------------------------------------------------------------------

Ref<Channel> ChannelEnds::over(const std::shared_ptr<Channel::Queue>& queue) {
    std::erase_if(known, [](auto& entry) { return !entry.second.alive(); });
    auto& entry = known[queue.get()];
    Ref<Channel> channel = entry.lock();
    // One object per queue and worker: deliver must reach the same one the listeners were added
    // to.
    if (!channel) entry = channel = make<Channel>(queue);
    return channel;
}

void ChannelEnds::deliver(const std::shared_ptr<Channel::Queue>& queue) {
    Ref<Channel> channel = over(queue);
    if (channel->messageAvailable()) channel->dispatchEvent(Channel::CHANNEL_MESSAGE);
    const bool heard = channel->hasEventListener(Channel::CHANNEL_MESSAGE);
    // The entry in listening keeps the channel alive for its listeners; without any it may go.
    if (!heard) listening.erase(queue.get());

    // Locked only after the dispatch, because a listener that calls receive needs this mutex too.
    std::lock_guard lock(queue->mutex);
    queue->listening = heard;
    queue->rung = false;
    // If a listener takes one message per event, the rest get a turn each. rung has to be cleared
    // first, or this would do nothing.
    queue->ring(queue);
}

// --- The channel -------------------------------------------------------------------------------------------------

Channel::Channel(std::shared_ptr<Queue> queue) : queue_(std::move(queue)) {}

Ref<Channel> Channel::create(const Ref<Worker>& from, const Ref<Worker>& to) {
    auto queue = std::make_shared<Queue>();
    queue->receiver = to->shared().get();
    for (auto& worker : {from, to}) {
        std::lock_guard lock(worker->shared()->mutex);
        auto& channels = worker->shared()->channels;
        std::erase_if(channels, [](const auto& earlier) { return earlier.expired(); });
        channels.push_back(queue);
    }
    return perWorker<ChannelEnds>().over(queue);
}

void Channel::send(const Value& value) {
    {
        std::lock_guard lock(queue_->mutex);
        if (queue_->closed) return;
    }
    // Packed without the lock, so the channel may be closed meanwhile and closed is checked again
    // below. The first check only spares the packing.
    Parcel parcel(value);
    std::lock_guard lock(queue_->mutex);
    if (queue_->closed) return;
    queue_->messages.push_back(std::move(parcel));
    queue_->ring(queue_);
}

Value Channel::receive() {
    Parcel parcel;
    {
        std::lock_guard lock(queue_->mutex);
        if (queue_->messages.empty()) return {};
        parcel = std::move(queue_->messages.front());
        queue_->messages.pop_front();
    }
    return parcel.open();
}

bool Channel::messageAvailable() const {
    std::lock_guard lock(queue_->mutex);
    return !queue_->messages.empty();
}

void Channel::close() {
    queue_->close(queue_->receiver == Worker::current()->shared().get());
    perWorker<ChannelEnds>().listening.erase(queue_.get());
}

void Channel::addEventListener(std::string_view type, EventHandler handler, bool capture, int priority) {
    EventDispatcher::addEventListener(type, std::move(handler), capture, priority);
    if (type != CHANNEL_MESSAGE) return;
    perWorker<ChannelEnds>().listening[queue_.get()] = Ref(this);
    std::lock_guard lock(queue_->mutex);
    queue_->listener = EventLoop::current().remote();
    queue_->listening = true;
    // Announces messages that were sent before anyone listened.
    queue_->ring(queue_);
}
