#pragma once
#include "platform/data/Record.h"
#include "zgamenet/ZNetManager.h"
#include "zgamenet/logicServerData/Servlet.h"

namespace qm {

/// Offers every message of the game server to `take` until it answers true.
void listenUntil(const Function<bool(const Value&)>& take);

/// Hands the next message of a class to `onReply`. Replies are told by their class alone: whoever waits for it hears it.
template <class Reply>
void awaitReply(Function<void(Reply&)> onReply) {
    listenUntil([onReply](const Value& message) {
        if (!message.is<Reply>()) return false;
        ZNetManager::s().ServerMsgStackInfo = Reply::describe().name;
        onReply(*message.as<Reply>());
        return true;
    });
}

/// A request with its reply:
///
///     askServer<FindRmRe>(request, guarded(this, [callback](FindRmRe& reply) { ... }));
template <class Reply>
void askServer(const std::string& servlet, const Value& request, Function<void(Reply&)> onReply) {
    awaitReply<Reply>(std::move(onReply));
    ZNetManager::instance().notifyServer(servlet, request);
}
template <class Reply, class Request>
void askServer(const Ref<Request>& request, Function<void(Reply&)> onReply) {
    askServer<Reply>(servletOf<Request>(), request, std::move(onReply));
}

} // namespace qm
