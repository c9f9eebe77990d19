/*
 * Joins a dialling client and a listening relay inside one process. `dial` returns the near end at
 * once; on a later turn of the loop the far end is made, handed to the relay, and the near end
 * reported open. After that, packets and closings cross as posted calls. The ends refer to each
 * other weakly, so their users must keep them alive.
 */
#include "znet/relay/ScriptedNet.h"

#include "platform/loop/EventLoop.h"
#include "znet/ZNetSocketManager.h"
#include "znet/ZNetSocketManagerFactory.h"

namespace {

/// Hands everything to its other end on a later turn.
class ScriptedWire : public Wire {
public:
    void join(const Ref<ScriptedWire>& other) {
        other_ = other;
        other->other_ = Ref(this);
    }
    void send(const ByteArray& packet, bool) override {
        // Sends a copy, since the caller may change its packet before the turn comes.
        later([bytes = packet.clone()](ScriptedWire& other) {
            bytes->setPosition(0);
            other.received(bytes);
        });
    }
    void close() override {
        if (over_) return;
        // Posted before `over_` is set, because `later` does nothing once this end is over.
        later([](ScriptedWire& other) {
            other.over_ = true;
            other.ended();
        });
        over_ = true;
    }

private:
    template <class Call>
    void later(Call call) {
        Ref<ScriptedWire> other = other_.lock();
        if (!other || over_) return;
        EventLoop::current().post(guarded(other, [other = other.get(), call] {
            // Asked again on delivery: the other end may have closed since the call was posted.
            if (!other->over_) call(*other);
        }));
    }
    WeakRef<ScriptedWire> other_;
    bool over_ = false;
};

} // namespace

void ScriptedNet::use() {
    ZNetSocketManagerFactory::use([dial = ZNetSocketManager::Dial(hold(this, &ScriptedNet::dial))] {
        return Ref<IZNetSocketManager>(make<ZNetSocketManager>(dial));
    });
}

void ScriptedNet::listen(const std::string& address, Function<void(const Ref<Wire>&)> accepted) {
    relays_[address] = std::move(accepted);
}

Ref<Wire> ScriptedNet::dial(const std::string& host, int port) {
    Ref<ScriptedWire> near = make<ScriptedWire>();
    auto relay = relays_.find(host + ":" + toText(port));
    if (relay == relays_.end()) return near;
    EventLoop::current().post(guarded(near, [near = near.get(), accepted = relay->second] {
        Ref<ScriptedWire> far = make<ScriptedWire>();
        far->join(Ref(near));
        // The relay sets its handlers in here, before the near end opens and starts to send.
        accepted(far);
        near->opened();
    }));
    return near;
}
