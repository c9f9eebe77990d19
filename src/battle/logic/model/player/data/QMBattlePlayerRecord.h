#pragma once
#include "battle/protocol/frame/StatusData.h"

namespace qm {

/// The damage that the local player did to a remote player during one life of that player.
struct DamageEntry : DamageOrKillData {
    std::string xaddr;  // peer address of the victim
    std::string weapon; // id of the weapon of the latest hit
};

/// A participant's score in this battle. Only the local player's record contains damage entries; the oldest come first.
class QMBattlePlayerRecord : public PlayerRecordData {
public:
    QMBattlePlayerRecord() { damageOrKillRec = List<Ref<DamageOrKillData>>::of(); }

    int32_t serialDeadCnt = 0; // the local player's deaths since its last kill, in free-for-all

    /// A copy for the player's status. `dkInfo`: whether it includes the damage entries.
    Ref<PlayerRecordData> toStatus(bool dkInfo) const;
};

} // namespace qm
