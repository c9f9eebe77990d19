/*
 * Writes the messages that travel to the relays as bytes, with each list behind its number of
 * entries, and rewinds the buffers for reading.
 */
#include "zgamenet/zgame/executor/io/BroadcastMessages.h"

namespace qm {

RECORD_TABLE(JoinBroadcastChannel)
RECORD_TABLE(ChangePeers)
RECORD_TABLE(JoinBroadcastChannelRe)
RECORD_TABLE(QuitBroadcastChannel)
RECORD_TABLE(PullBack)

namespace {

void writePeers(ByteArray& ba, int32_t number, const List<int32_t>& peers) {
    ba.writeInt8(number);
    for (int i = 0; i < number; ++i) ba.writeInt32(peers.at(i));
}

} // namespace

Ref<ByteArray> JoinBroadcastChannel::encode() const {
    Ref<ByteArray> ba = make<ByteArray>();
    ba->writeInt32(mbid);
    ba->writeInt8(tp);
    // One number covers both ports and ids. Two relays and three peers make 4 + 1 + 1 + 4 + 8 + 1
    // + 12 = 31 bytes.
    ba->writeInt8(xSverNum);
    for (int i = 0; i < xSverNum; ++i) ba->writeInt16(xSver.at(i));
    for (int i = 0; i < xSverNum; ++i) ba->writeInt32(bID.at(i));
    writePeers(*ba, peersNum, peers);
    ba->setPosition(0);
    return ba;
}

Ref<ByteArray> ChangePeers::encode() const {
    Ref<ByteArray> ba = make<ByteArray>();
    ba->writeInt16(cnt);
    writePeers(*ba, peersNum, peers);
    ba->setPosition(0);
    return ba;
}

} // namespace qm
