#pragma once
#include "platform/data/Record.h"
#include "zgamenet/ZNetManager.h"
#include "zgamenet/logicServerData/Servlet.h"

namespace qm {

/// Hands the next server message that `wanted` takes to `onMessage`, and listens no more. Replies are told by their
/// class alone: whoever waits for one hears it.
void awaitMessage(bool (*wanted)(const Value&), const Function<void(const Value&)>& onMessage);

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
/// A request without a reply, or with one that somebody else hears.
template <class Request>
void tellServer(const Ref<Request>& request) {
    ZNetManager::instance().notifyServer(servletOf<Request>(), request);
}

} // namespace qm
