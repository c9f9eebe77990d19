#include "znet/LinkPacket.h"

#include "platform/data/ObjectCodec.h"

Ref<ByteArray> LinkPacket::with(Ref<ByteArray> packet, const Value& object) {
    packet->writeBytes(*encodeObject(object));
    return packet;
}
