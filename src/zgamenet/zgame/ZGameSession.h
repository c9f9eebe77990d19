#pragma once
#include "platform/core/Function.h"

class IZNetSocketManager;

namespace qm {

class ZChannelNetConnection;

/// This client's end of the battle's peer protocol, on one channel.
class ZGameSession : public Object {
public:
    explicit ZGameSession(const Ref<ZChannelNetConnection>& channel);
    virtual void dispose();

    virtual void sendJoinBroadcastChannel();
    void addTransferZNetSM(const Ref<IZNetSocketManager>& link);
    void removeTransferZNetSM(const Ref<IZNetSocketManager>& link);

    // --- for developers: when the last status unit went out, and the bytes sent so far
    int32_t lastSendBcTime = 0;
    int32_t broadcastSULength = 0, broadcastRPCLength = 0;
};

/// The session of all that runs without relays: it never joins.
class FakeZGameSession : public ZGameSession {
public:
    using ZGameSession::ZGameSession;
    void sendJoinBroadcastChannel() override {}
};

} // namespace qm
