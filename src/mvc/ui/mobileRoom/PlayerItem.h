/*
 * Declares a list row for one player, with its texts, pictures and possible states.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class PlayerBattleVO;
class PlayerVO;

/// A player of the room.
class PlayerItem : public BaseObject {
public:
    // The first three are positions in the table of `showState`; `STATE_NONE` has no entry there
    // and must stay apart.
    static constexpr int32_t STATE_UNREADY = 0, STATE_READY = 1, STATE_IN_GAME = 2, STATE_NONE = 3;
    PlayerItem() : BaseObject("ui.mobile.playerItem", true, true) {}

    void setUserData(const Value& player) override;

    Ref<TextField> roomOwner, userName, userState;
    Ref<PicContainer> levelPic, vipPic;
    RECORD(PlayerItem, (BaseObject), (roomOwner, userName, userState, levelPic, vipPic))

private:
    void showMembership(const PlayerVO& player);
    void showState(int32_t state);
};

} // namespace qm
