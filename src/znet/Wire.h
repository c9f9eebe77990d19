#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Function.h"

/// One end of a packet connection between a client and a relay. Calls back from the loop, never inside a call.
class Wire : public Object {
public:
    static constexpr uint32_t LONGEST_PACKET = 4u << 20;

    Function<void()> opened; // at the end that connects
    Function<void(const Ref<ByteArray>& packet)> received;
    Function<void()> ended; // once, unless `close` was called here; also when it never opened

    /// Reliable packets arrive once and in order; the others may be lost, and wait for nothing.
    virtual void send(const ByteArray& packet, bool reliable) = 0;
    /// What was sent reliably still arrives, then the other end hears of it.
    virtual void close() = 0;
};
