#pragma once
#include "platform/data/Record.h"

// What the broadcast relays and the battle's peer session tell each other, besides batches.
namespace qm {

/// "These are my peers in this battle, and my ids on your fellow relays." Travels as bytes.
struct JoinBroadcastChannel : Record {
    static constexpr const char* servletName = "J";
    enum Kind : int32_t { ORDINARY = 1, SURVIVAL = 2 };

    int32_t mbid = 0; // this client, on the battle's logic relay
    int32_t tp = ORDINARY;
    int32_t xSverNum = 0;
    int32_t peersNum = 0;
    List<int32_t> xSver; // ports of the broadcast relays
    List<int32_t> bID;   // this client's ids there, in the same order
    List<int32_t> peers;

    Ref<ByteArray> encode() const; // a `RangeError` when a list is shorter than its number says
    RECORD(JoinBroadcastChannel, (Record), (mbid, tp, xSverNum, peersNum, xSver, bID, peers))
};

/// The peers from now on. Travels as bytes.
struct ChangePeers : Record {
    static constexpr const char* servletName = "C";

    int32_t cnt = 0; // sequence count
    int32_t peersNum = 0;
    List<int32_t> peers;

    Ref<ByteArray> encode() const; // as above
    RECORD(ChangePeers, (Record), (cnt, peersNum, peers))
};

/// The relay's answer to a join.
struct JoinBroadcastChannelRe : Record {
    static constexpr int32_t FAILED = 1;

    int32_t rlt = 0;
    RECORD(JoinBroadcastChannelRe, (Record), (rlt))
};

/// The relay has dropped this client.
struct QuitBroadcastChannel : Record {
    RECORD(QuitBroadcastChannel, (Record), ())
};

/// Orders the own character back to a place.
struct PullBack : Record {
    double x = 0, y = 0, z = 0;
    RECORD(PullBack, (Record), (x, y, z))
};

} // namespace qm
