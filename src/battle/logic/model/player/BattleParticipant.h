#pragma once
#include "battle/logic/model/player/IQMBattlePlayer.h"

namespace qm {

struct HitOne;

/// The common base of the local player and all other participants: holds their data from the room, and their score.
class BattleParticipant : public IQMBattlePlayer {
public:
    const std::string& name() const override;
    int32_t team() const override;
    int32_t level() const override;
    const Ref<PlayerBattleVO>& playerBattleInfo() const override { return _playerBattleVo; }
    const Ref<PlayerVO>& playerInfo() const override;
    const Ref<QMBattlePlayerRecord>& playerRecount() const override { return _playerRecount; }
    int32_t characterType() const override;
    void setCharacterType(int32_t type);

    void setPveGold(int32_t gold);
    void setPveScore(int32_t score);

protected:
    BattleParticipant();
    ~BattleParticipant() override;
    /// Stores the participant's data from the room. Replaces unknown roles with the default ones.
    void takeRecord(const Ref<PlayerBattleVO>& record);

    /// The death animation for the killer's direction, as seen by the victim: "qiansi" (front), "housi" (back), "zuosi"
    /// (left) or "yousi" (right).
    static std::string fallingAway(const QMBattleCharacter& victim, const QMBattleCharacter& killer);
    /// Whether a hit is a suicide or a deadly fall instead of a shot. `byItself`: whether the victim is the attacker.
    static bool isSuicide(const HitOne& hit, bool byItself);
    static std::string killTypeOf(const HitOne& hit);

    Ref<PlayerBattleVO> _playerBattleVo;
    Ref<QMBattlePlayerRecord> _playerRecount;
};

} // namespace qm
