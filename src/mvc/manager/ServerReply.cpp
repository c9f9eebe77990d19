/*
 * Waits for single server messages and keeps turns, so that requests for the same reply don't
 * overlap. A waiter stays registered until a message suits it; a turn is held per reply name until
 * it is ended or grows too old.
 */
#include "mvc/manager/ServerReply.h"

#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"

#include <map>

namespace qm {

namespace {

struct Awaited : Object {
    void hear(const Value& message) {
        if (!wanted(message)) return;
        // Stops listening before the callback runs, so a message that comes in meanwhile isn't
        // taken by this waiter again.
        ZNetManager::instance().removeServerNotifyHandler(hold(this, &Awaited::hear));
        onMessage(message);
    }
    Function<bool(const Value&)> wanted;
    Function<void(const Value&)> onMessage;
};

} // namespace

void awaitMessage(const Function<bool(const Value&)>& wanted, const Function<void(const Value&)>& onMessage) {
    Ref<Awaited> awaited = make<Awaited>();
    awaited->wanted = wanted;
    awaited->onMessage = onMessage;
    ZNetManager::instance().registerServerNotifyHandler(hold(awaited, &Awaited::hear));
}

// --- Turns -------------------------------------------------------------------------------------------------------

namespace {

struct Turn : Object {
    int64_t since = Clock::runtimeMs();
};
struct Turns {
    std::map<std::string_view, Ref<Turn>> ofReplies;
};

} // namespace

// Gives an empty reference while another turn is younger than 15 seconds. A turn taken at 1000 ms
// blocks a request at 15999 ms, but one at 16000 ms replaces it, so a lost reply can't block for
// good. The map keeps the view and not the text, so `reply` must point to text that outlives it.
Ref<Object> takeTurn(std::string_view reply) {
    constexpr int64_t longest = 15'000;
    Ref<Turn>& turn = perWorker<Turns>().ofReplies[reply];
    if (turn && Clock::runtimeMs() - turn->since < longest) return {};
    return turn = make<Turn>();
}

// A holder whose turn has been replaced gets false and leaves the newer turn in place.
bool endTurn(std::string_view reply, const Ref<Object>& turn) {
    Ref<Turn>& current = perWorker<Turns>().ofReplies[reply];
    if (current != turn) return false;
    current = nullptr;
    return true;
}

} // namespace qm
