#include "battle/protocol/QMThreadProxy.h"
#include "config/ServerConfig.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "sample/check/Steps.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "znet/IZNetSocketManager.h"

using namespace qm;

void QMThreadProxy::terminateLogicThread() {} // none runs while a link is opened here

namespace check {

namespace {

constexpr size_t BATTLE_CHANNEL = 2;
constexpr uint32_t UNIT_BYTES = 19;

/// One player of a battle: joins with the other as its peer, and keeps the last unit that it was sent.
struct Fighter : ZGameSession {
    explicit Fighter(const Ref<ZChannelNetConnection>& channel) : ZGameSession(channel), channel(channel) {}
    int32_t id() const { return toInt32(channel->selfBroadcastID()); }
    Ref<IZNetSocketManager> relay() const { return channel->transferZNetSMs().at(0); }

    void sendJoinBroadcastChannel() override { // also called for links that were opened again
        joined = false;
        relay()->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &Fighter::take));
        Ref<ByteArray> join = make<ByteArray>();
        join->writeInt32(id());
        join->writeInt8(1); // an ordinary battle
        join->writeInt8(0); // no relay beside this one
        join->writeInt8(1);
        join->writeInt32(peer);
        relay()->notifyServer("http://0/J", join);
    }
    void move(int32_t time) const {
        Ref<ByteArray> unit = make<ByteArray>();
        unit->writeInt8(0);
        unit->writeInt32(id());
        unit->writeUInt24(static_cast<uint32_t>(time));
        unit->setLength(UNIT_BYTES);
        relay()->notifyServerUnreliable("http://0/T", unit);
    }
    void take(ZNetSocketManagerServerNotificationEvent& event) {
        Ref<ByteArray> batch = event.data[0].bytes();
        if (!batch) {
            joined = true;
            return;
        }
        batch->readUint8();
        for (int left = batch->readInt8(); left > 0; --left) seen = batch->readBytes(UNIT_BYTES);
    }

    const Ref<ZChannelNetConnection> channel;
    int32_t peer = 0;
    bool joined = false;
    Ref<ByteArray> seen;
};

struct Fight {
    Ref<Fighter> one, two;
    int32_t time = 0;

    /// Both move until each has seen a unit of the other's that was sent from now on.
    void seeEachOther() {
        one->seen = two->seen = {};
        await("the other one's units", [&] {
            for (auto& fighter : {one, two})
                if (fighter->joined) fighter->move(++time);
            return one->seen && two->seen;
        });
        one->seen->setPosition(1);
        expect(one->seen->readInt32() == two->id(), "a unit came in another name");
    }
};

Ref<Fighter> enter() {
    Ref<ZChannelNetConnection> channel =
        make<ZChannelNetConnection>(ServerConfig::s().channel_server_urls.at(BATTLE_CHANNEL));
    std::string state;
    channel->initOnlyOnce([&] { state = "up"; }, [&] { state = "failed"; }, {});
    await("the links of a battle", [&] { return !state.empty(); });
    expect(state == "up", "a relay of the battle refused its link");
    return make<Fighter>(channel);
}

} // namespace

void battleRelay() {
    Fight& fight = perWorker<Fight>();
    fight.one = enter();
    fight.two = enter();
    fight.one->peer = fight.two->id();
    fight.two->peer = fight.one->id();
    for (auto& fighter : {fight.one, fight.two}) fighter->sendJoinBroadcastChannel();
    fight.seeEachOther();
}

/// The server drops every broadcast link from time to time.
void lostRelay() {
    Fight& fight = perWorker<Fight>();
    const int32_t before = fight.one->channel->transReconnectCount();
    await("the relay to drop a link", [&] { return fight.one->channel->transReconnectCount() > before; }, 60);
    fight.seeEachOther();
    for (auto& fighter : {fight.one, fight.two}) fighter->channel->dispose();
}

} // namespace check
