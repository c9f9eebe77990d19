#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Function.h"
#include "platform/core/PerWorker.h"

namespace qm {

struct LogicCtrlCmd;

/// Takes what a battle's network has received to the logic worker, with its next bundle. The render thread puts itself
/// in here when it starts; before that it goes nowhere.
struct LogicInbox {
    Function<void(const Ref<ByteArray>&)> addOneSU;  // an envelope: a status unit or a remote call
    Function<void(const Ref<ByteArray>&)> addOneMSA; // a monster batch
    Function<void(const Ref<LogicCtrlCmd>&)> addOneCtrlCmd;

    static LogicInbox& s() { return perWorker<LogicInbox>(); }
};

} // namespace qm
