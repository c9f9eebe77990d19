/*
 * Declares a battle that differs from the common one by answering true to isLadder() and by
 * carrying a ladder record, which initLadder() stores after the ordinary init().
 */
#pragma once
#include "battle/logic/QMBattle.h"

namespace qm {

class LadderBattleVO;

/// A ranked match.
class QMLadder : public QMBattle {
public:
    static Ref<QMLadder> getInstance() { return instanceOf<QMLadder>(); }
    static Ref<QMLadder> creatNewInstance() { return newInstance<QMLadder>(); }

    QMLadder();
    ~QMLadder() override;
    void initLadder(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                    const Ref<ToolConfig>& userToolData, const Ref<LadderBattleVO>& ladder);
    bool isLadder() const override { return true; }

    Ref<LadderBattleVO> ladder; // may be null
};

} // namespace qm
