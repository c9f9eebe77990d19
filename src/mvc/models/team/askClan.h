#pragma once
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"

namespace qm {

/// A request about clans, with the busy indicator until `callback` has the reply.
template <class Reply>
void askClan(const std::string& servlet, const Value& request, const Function<void(const Ref<Reply>&)>& callback) {
    askServlet<Reply>(servlet, request, [callback](Reply& reply) {
        callback(Ref<Reply>(&reply));
        closeBusy();
    });
    showBusy();
}
template <class Reply, class Request>
void askClan(const Ref<Request>& request, const Function<void(const Ref<Reply>&)>& callback) {
    askClan<Reply>(servletOf<Request>(), request, callback);
}
template <class Reply>
void askClan(const Function<void(const Ref<Reply>&)>& callback) {
    askClan<Reply>(servletOf<Reply>(), {}, callback);
}
/// Passes only one `field` of the reply to `callback`.
template <class Reply, class Field>
void askClan(Field Reply::* field, const Function<void(const Field&)>& callback) {
    askClan<Reply>(servletOf<Reply>(), {}, [field, callback](const Ref<Reply>& reply) { callback((*reply).*field); });
}

} // namespace qm
