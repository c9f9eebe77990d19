#pragma once
#include "battle/protocol/frame/StatusData.h"

namespace qm {

/// One life of a remote player that the local player has hit.
struct DamageEntry : DamageOrKillData {
    std::string xaddr;  // peer address of the victim
    std::string weapon; // of the latest hit, its id
};

/// What a participant has done in this battle. Only the local player's holds damage entries, oldest first.
class QMBattlePlayerRecord : public PlayerRecordData {
public:
    QMBattlePlayerRecord() { damageOrKillRec = List<Ref<DamageOrKillData>>::of(); }

    int32_t serialDeadCnt = 0; // the local player's deaths since its last kill, in free-for-all

    /// For a player's status record; `dkInfo`: with the damage entries.
    Ref<PlayerRecordData> toStatus(bool dkInfo) const;
};

} // namespace qm
