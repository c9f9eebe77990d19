/*
 * Splits a relay's batch into status units and remote calls, in order of arrival. The kind byte
 * picks the decoder, and an exception ends the batch early, without the item that caused it.
 */
#include "zgamenet/zgame/executor/io/StatusUnitEnvelope.h"

#include "battle/protocol/PoolUtil.h"
#include "zgamenet/zgame/executor/io/rpc/RPC.h"

namespace qm {

namespace {

StatusUnitEnvelope read(ByteArray& batch) {
    StatusUnitEnvelope item;
    switch (batch.readUint8()) {
    case StatusUnit::TYPE_SU:
        item.su = PoolUtil::instance().createStatusUnit();
        item.bid = item.su->fromSendableSU(batch);
        return item;
    case RPC::TYPE_RPC:
        // Only peeks, since `createRPC` reads this byte itself. The fields of an unknown call have
        // no known length, so the next item couldn't be found.
        if (!RPC::isKnown(batch.at(batch.position()))) throw FormatError("unknown remote call");
        item.rpc = RPC::createRPC(batch);
        return item;
    default: throw FormatError("unknown kind of envelope");
    }
}

} // namespace

std::vector<StatusUnitEnvelope> StatusUnitEnvelope::readBatch(ByteArray& batch) {
    std::vector<StatusUnitEnvelope> items;
    try {
        for (int left = batch.readInt8(); left > 0; --left) items.push_back(read(batch));
    } catch (const RangeError&) {
    } catch (const FormatError&) {}
    return items;
}

} // namespace qm
