#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Value.h"

/// What the two ends of a link say to each other: this byte, then what stands beside it. Texts are counted, an object
/// is the rest of the packet.
enum class Say : uint8_t {
    hello = 1,      // the client: version (u8), service (text)
    welcome,        // the relay: broadcast id (i32), peer address (text); a refused link just ends
    request,        // servlet (text), object
    notify,         // object
    takeBroadcasts, // from now on
    broadcast,      // there: count (u16), ids (i32 each), object; back: sender's id (i32), object
    listen,         // for peer sockets: port (u16)
    stopListening,  // port (u16)
    connect,        // number (u32), peer address (text), port (u16)
    incoming,       // number (u32), peer address (text), port (u16)
    connected,      // number (u32)
    object,         // number (u32), object
    closed,         // number (u32); instead of "connected" when nobody listens
    leaveBroadcasts,
    broadcastTo, // as "broadcast" there, by peer addresses (text each)
};

namespace LinkPacket {
inline constexpr uint8_t VERSION = 1;

inline Ref<ByteArray> begin(Say what) {
    Ref<ByteArray> packet = make<ByteArray>();
    packet->writeInt8(static_cast<int32_t>(what));
    return packet;
}
/// Anyone who is linked to a relay may write to anyone else there: what is longer isn't even decoded. Throws
/// FormatError.
inline constexpr size_t LONGEST_FROM_PEER = 64u << 10;
void checkPeersObject(const ByteArray& packet); // that follows in the packet
/// Appends the object and gives back the packet.
Ref<ByteArray> with(Ref<ByteArray> packet, const Value& object);
} // namespace LinkPacket
