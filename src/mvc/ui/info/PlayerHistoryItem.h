#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// One of a player's recent battles, a `BattleRecord`.
class PlayerHistoryItem : public BaseObject {
public:
    explicit PlayerHistoryItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& battle) override;

    Ref<TextField> txtMode, txtKill, txtWin, txtWinRate;
    RECORD(PlayerHistoryItem, (BaseObject), (txtMode, txtKill, txtWin, txtWinRate))
};

} // namespace qm
