#include "zgamenet/zgame/ZGameSession.h"

#include "zgamenet/ZChannelNetConnection.h"

namespace qm {

ZGameSession::ZGameSession(const Ref<ZChannelNetConnection>& channel) { channel->setGameSession(Ref(this)); }
void ZGameSession::dispose() {}
void ZGameSession::sendJoinBroadcastChannel() {}
void ZGameSession::addTransferZNetSM(const Ref<IZNetSocketManager>&) {}
void ZGameSession::removeTransferZNetSM(const Ref<IZNetSocketManager>&) {}

} // namespace qm
