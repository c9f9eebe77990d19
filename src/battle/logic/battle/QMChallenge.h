#pragma once
#include "battle/logic/QMBattle.h"

namespace qm {

class ChallengeLevel;
struct PlayerReborn;

/// A level of the challenge mode: the player fights rounds of simulated enemies, with weapons that the level
/// prescribes. The server is told of the start and says when the battle ends.
class QMChallenge : public QMBattle {
public:
    struct Statics {
        Ref<ChallengeLevel> levelInfo; // the level being played
    };
    static Statics& s();

    static Ref<QMChallenge> getInstance() { return instanceOf<QMChallenge>(); }
    static Ref<QMChallenge> creatNewInstance(const Ref<ChallengeLevel>& level);

    QMChallenge();
    ~QMChallenge() override;
    void init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
              const Ref<ToolConfig>& userToolData) override;

    Ref<PlayerReborn> localReborn; // the message that revives the local player, reused each time

private:
    Ref<PlayerBattleVO> localEntry() const;
    Ref<PlayerReborn> firstReborn(const PlayerBattleVO& entry) const;
};

} // namespace qm
