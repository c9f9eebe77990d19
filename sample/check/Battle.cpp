#include "battle/protocol/QMThreadProxy.h"
#include "config/ServerConfig.h"
#include "platform/core/PerWorker.h"
#include "sample/check/Steps.h"
#include "zgamenet/ZChannelNetConnection.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"
#include "zgamenet/zgame/LogicInbox.h"
#include "zgamenet/zgame/ZGameSession.h"

#include <set>

using namespace qm;

void QMThreadProxy::terminateLogicThread() {} // no logic thread runs during these checks

namespace check {

namespace {

constexpr size_t BATTLE_CHANNEL = 2;

/// One player of a battle, with his own connections to the relays.
struct Fighter {
    Ref<ZChannelNetConnection> channel;
    Ref<ZGameSession> session;

    void enter() {
        channel = make<ZChannelNetConnection>(ServerConfig::s().channel_server_urls.at(BATTLE_CHANNEL));
        std::string state;
        channel->initOnlyOnce([&] { state = "up"; }, [&] { state = "failed"; }, {});
        await("the links of a battle", [&] { return !state.empty(); });
        expect(state == "up", "a relay of the battle refused its link");
        session = make<ZGameSession>(channel);
    }
    void meet(const Fighter& other) const {
        session->addOthersExecutor(other.channel->selfZAddr(), other.channel->selfBroadcastID());
    }
    void move(int32_t time) const {
        StatusUnit unit;
        unit.deltaTime = time;
        session->broadcastSU(unit.toSendableSU(toInt32(channel->selfBroadcastID())));
    }
    void leave() const {
        session->dispose();
        channel->dispose();
    }
};

struct Fight {
    Fighter one, two;
    int32_t time = 0;
    std::set<int32_t> seen; // ids of the players whose movements have reached the other player

    void begin() {
        LogicInbox::s().addOneSU = [this](const Ref<ByteArray>& unit) {
            unit->setPosition(1);
            seen.insert(unit->readInt32());
        };
        one.enter();
        two.enter();
        one.meet(two);
        two.meet(one);
    }
    /// Moves both players until each has received a new movement of the other player.
    void seeEachOther() {
        seen.clear();
        await("the other one's units", [&] {
            ++time;
            one.move(time);
            two.move(time);
            return seen.size() == 2;
        });
    }
};

} // namespace

void battleRelay() {
    Fight& fight = perWorker<Fight>();
    fight.begin();
    fight.seeEachOther();
}

/// Checks that a lost link to the battle's relay comes back. Needs a server that drops all these links from time to
/// time.
void lostRelay() {
    Fight& fight = perWorker<Fight>();
    const int32_t before = fight.one.channel->transReconnectCount();
    await("the relay to drop a link", [&] { return fight.one.channel->transReconnectCount() > before; }, 60);
    fight.seeEachOther();
    fight.one.leave();
    fight.two.leave();
}

} // namespace check
