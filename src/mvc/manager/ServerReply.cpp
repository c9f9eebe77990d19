#include "mvc/manager/ServerReply.h"

namespace qm {

namespace {

struct Awaited : Object {
    void hear(const Value& message) {
        if (!wanted(message)) return;
        ZNetManager::instance().removeServerNotifyHandler(hold(this, &Awaited::hear));
        onMessage(message);
    }
    bool (*wanted)(const Value&) = nullptr;
    Function<void(const Value&)> onMessage;
};

} // namespace

void awaitMessage(bool (*wanted)(const Value&), const Function<void(const Value&)>& onMessage) {
    Ref<Awaited> awaited = make<Awaited>();
    awaited->wanted = wanted;
    awaited->onMessage = onMessage;
    ZNetManager::instance().registerServerNotifyHandler(hold(awaited, &Awaited::hear));
}

} // namespace qm
