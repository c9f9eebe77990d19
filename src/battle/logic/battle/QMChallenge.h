#pragma once
#include "battle/logic/QMBattle.h"

namespace qm {

class ChallengeLevel;
struct PlayerReborn;

/// A stage played alone against rounds of simulated enemies, with the level's weapons. The server hears of its start
/// and says when it ends.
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

    Ref<PlayerReborn> localReborn; // used for every reborn

private:
    Ref<PlayerBattleVO> localEntry() const;
    Ref<PlayerReborn> firstReborn(const PlayerBattleVO& entry) const;
};

} // namespace qm
