#pragma once
#include "constants/SceneStateConstants.h"
#include "mvc/models/Notices.h"
#include "platform/data/Record.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

/// Calls `onMessage` once, with the next server message for which `wanted` returns true. A reply doesn't tell which
/// request it answers: everybody who waits for its class gets it.
void awaitMessage(const Function<bool(const Value&)>& wanted, const Function<void(const Value&)>& onMessage);

template <class... Replies>
void awaitMessage(const Function<void(const Value&)>& onMessage) {
    awaitMessage([](const Value& message) { return (message.is<Replies>() || ...); }, onMessage);
}

/// A request and its reply:
///
///     askServer<FindRmRe>(request, [callback](FindRmRe& reply) { callback(reply.ri); });
template <class Reply>
void askServer(const std::string& servlet, const Value& request, const Function<void(Reply&)>& onReply) {
    awaitMessage<Reply>([onReply](const Value& message) {
        ZNetManager::s().ServerMsgStackInfo = Reply::describe().name;
        onReply(*message.as<Reply>());
    });
    ZNetManager::instance().notifyServer(servlet, request);
}
template <class Reply, class Request>
void askServer(const Ref<Request>& request, const Function<void(Reply&)>& onReply) {
    askServer<Reply>(servletOf<Request>(), request, onReply);
}
/// As `askServer`, but error reports name the servlet instead of the reply.
template <class Reply>
void askServlet(const std::string& servlet, const Value& request, const Function<void(Reply&)>& onReply) {
    askServer<Reply>(servlet, request, [servlet, onReply](Reply& reply) {
        ZNetManager::s().ServerMsgStackInfo = servlet;
        onReply(reply);
    });
}

/// Queues requests with the same class of reply, so that only one at a time is under way. `ask` is called when it may
/// send the request; pass its `turn` to `endTurn` when the reply has come. Does nothing while an equal request waits or
/// is under way.
void takeTurn(std::string_view reply, const Value& request, const Function<void(const Ref<Object>& turn)>& ask);
/// Ends `turn` and begins the next one. Returns false if `turn` had ended before, as it does by itself after 15 s.
bool endTurn(const Ref<Object>& turn);

/// As `askServer`, for clicks without a busy indicator. While a request waits for its reply, an equal one is dropped. A
/// different one with the same class of reply is sent afterwards, because a reply doesn't tell which request it
/// answers.
template <class Reply, class Request>
void askOnce(const Ref<Request>& request, const Function<void(Reply&)>& onReply) {
    takeTurn(Reply::describe().name, request, [request, onReply](const Ref<Object>& turn) {
        askServer<Reply>(request, [turn, onReply](Reply& reply) {
            if (endTurn(turn)) onReply(reply);
        });
    });
}

/// Sends a request that has no reply, or whose reply is handled elsewhere.
template <class Request>
void tellServer(const Ref<Request>& request) {
    ZNetManager::instance().notifyServer(servletOf<Request>(), request);
}

// --- Replies that open or change a screen ------------------------------------------------------------------------

/// Whether the player has stayed on the same screen since this object was made.
class StillHere {
public:
    bool operator()() const { return sceneChanges_ == SceneStateConstants::sceneChanges(); }

private:
    int32_t sceneChanges_ = SceneStateConstants::sceneChanges();
};

template <class F>
class AwaitedHere {
public:
    explicit AwaitedHere(F onReply) : onReply_(std::move(onReply)) {}
    template <class... A>
    operator Function<void(A...)>() const {
        return [onReply = Function<void(A...)>(onReply_), stillHere = stillHere_](A... reply) {
            closeBusy();
            if (stillHere()) onReply(std::forward<A>(reply)...);
        };
    }

private:
    F onReply_;
    StillHere stillHere_;
};

/// Makes the callback for a request whose reply opens or changes a screen. The busy indicator covers the lobby until
/// the reply comes. If the player has gone to another screen or into a battle by then, the reply is ignored:
///
///     playerProxy()->queryInfo(awaitHere([] { sendNotification(Names::SHOW_INFO_VIEW, own()); }));
template <class F>
AwaitedHere<F> awaitHere(F onReply) {
    showBusy();
    return AwaitedHere<F>(std::move(onReply));
}

} // namespace qm
