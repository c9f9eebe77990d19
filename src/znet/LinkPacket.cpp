/*
 * Appends encoded objects to link packets, and limits the size of those that come from other
 * clients.
 */
#include "znet/LinkPacket.h"

#include "platform/data/ObjectCodec.h"

Ref<ByteArray> LinkPacket::with(Ref<ByteArray> packet, const Value& object) {
    packet->writeBytes(*encodeObject(object));
    return packet;
}

void LinkPacket::checkPeersObject(const ByteArray& packet) {
    // Counts unread bytes, so exactly 65536 still pass.
    if (packet.bytesAvailable() > LONGEST_FROM_PEER) throw FormatError("too long an object of another client");
}
