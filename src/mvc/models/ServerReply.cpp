#include "mvc/models/ServerReply.h"

#include "platform/core/PerWorker.h"
#include "platform/data/ObjectCodec.h"
#include "platform/loop/EventLoop.h"

#include <deque>
#include <map>

namespace qm {

namespace {

struct Awaited : Object {
    void hear(const Value& message) {
        if (!wanted(message)) return;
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
    // If called earlier, `tellSilence` would do nothing: a server only counts as silent after 30 s.
    constexpr int64_t patience = 32'000;
    EventLoop::current().after(patience, guarded(awaited, [] { tellSilence(); }));
}

// --- Turns -------------------------------------------------------------------------------------------------------

namespace {

struct Turn : Object {
    std::string_view reply;
    std::string request; // encoded, to recognise equal requests
    Function<void(const Ref<Object>&)> ask;
};
struct Turns {
    /// By class of reply. The first request of each queue has been sent.
    std::map<std::string_view, std::deque<Ref<Turn>>> ofReplies;
};
std::deque<Ref<Turn>>& waiting(std::string_view reply) { return perWorker<Turns>().ofReplies[reply]; }

void begin(const Ref<Turn>& turn) {
    constexpr int64_t longest = 15'000;
    EventLoop::current().after(longest, [turn] { endTurn(turn); });
    turn->ask(turn);
}

} // namespace

void takeTurn(std::string_view reply, const Value& request, const Function<void(const Ref<Object>& turn)>& ask) {
    const std::string text = encodeObject(request)->toString();
    std::deque<Ref<Turn>>& queue = waiting(reply);
    for (const Ref<Turn>& earlier : queue)
        if (earlier->request == text) return;
    const Ref<Turn> turn = make<Turn>();
    turn->reply = reply;
    turn->request = text;
    turn->ask = ask;
    queue.push_back(turn);
    if (queue.size() == 1) begin(turn);
}

bool endTurn(const Ref<Object>& turn) {
    std::deque<Ref<Turn>>& queue = waiting(turn.as<Turn>()->reply);
    if (queue.empty() || queue.front() != turn) return false;
    queue.pop_front();
    // The next turn begins after this reply has been handled.
    if (!queue.empty()) EventLoop::current().post([next = queue.front()] { begin(next); });
    return true;
}

} // namespace qm
