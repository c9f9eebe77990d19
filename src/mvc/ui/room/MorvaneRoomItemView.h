#pragma once
#include "uikit/component/BaseObject.h"

class Clip;

namespace qm {

class FriendTipView;
class PicContainer;
class PlayerBattleVO;
class PlayerVO;
class RoomVO;

/// Shows a player of the room. Never updated: when the player changes, a new view replaces this one. A click selects
/// the player. The selection is stored as a team and a place in it, which the room's screen updates when the player
/// moves.
class MorvaneRoomItemView : public BaseObject {
public:
    static constexpr int32_t STATE_UNREADY = 0, STATE_READY = 1, STATE_IN_GAME = 2, STATE_NONE = 3;
    static constexpr int32_t ITEM_LIGHT_LEVEL_DARK = 0, ITEM_LIGHT_LEVEL_NORMAL = 1, ITEM_LIGHT_LEVEL_BRIGHT = 2;

    MorvaneRoomItemView(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room, int32_t team, int32_t index);
    void dispose();

    Ref<PlayerBattleVO> itemData;
    Ref<RoomVO> parentInfo;
    bool isHost() const;
    void setIsHost(bool on);
    const std::string& playerName() const { return _playerName; }
    void setPlayerName(const std::string& name); // cuts a long name off
    int32_t playerState() const { return mPS; }
    void setPlayerState(int32_t state);
    int32_t itemState() const { return mIS; }
    void setItemState(int32_t level); // one of `ITEM_LIGHT_LEVEL_...`

    // --- Place and team of the selected player; -1 for none ----------------------------------------------------------
    static int32_t selectedId() { return s()._selectedIdx; }
    static int32_t selectedTeam() { return s()._selectedTeam; }
    static void select(int32_t team, int32_t index);
    static void clearSelected();

    Ref<Sprite> bg0, bg1, bg2, creatorIcon;
    Ref<Clip> stateEdge; // coloured as the state: its frames are none, unready, ready, fighting
    Ref<PicContainer> vip, rankIcon;
    Ref<TextField> playerNameText, playerStateText, txtTeamName;
    RECORD(MorvaneRoomItemView, (BaseObject),
           (bg0, bg1, bg2, creatorIcon, stateEdge, vip, rankIcon, playerNameText, playerStateText, txtTeamName))

protected:
    void built() override;

private:
    struct Statics {
        int32_t _selectedIdx = -1, _selectedTeam = -1;
        WeakRef<MorvaneRoomItemView> _lastItem;
    };
    static Statics& s();

    void showMembership(const PlayerVO& player);
    void showAmber(const PlayerVO& player);
    int32_t baseLight() const;
    int32_t restLight() const; // level of light while the pointer is elsewhere
    void onOver();
    void onOut();
    void onClick();
    void openMenu();

    Ref<FriendTipView> _tip;
    int32_t _team, _index;
    std::string _playerName;
    int32_t mPS = -1, mIS = -1;
};

} // namespace qm
