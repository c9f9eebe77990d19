#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PlayerBattleVO;
class PlayerListPanel;
class RoomLeftView;
class RoomSetVO;
class RoomVO;
class SetModelView;

/// The room that the player is in.
class MobilePlayerListView : public BaseObject {
public:
    static constexpr std::string_view viewName = "MobilePlayerListView";
    MobilePlayerListView() : BaseObject("ui.mobile.playerListView", true, true) {}

    void updatePlayerList(const HashMap<Ref<PlayerBattleVO>>& roomPlayers, const Ref<RoomVO>& currRoom);
    void setChannelName(const std::string& name);
    void setGameBtnTitle();
    void changeRoomMode(); // updates the lists of players after a change of the mode

    // --- The room's settings, and the popup that changes them (null while closed) --------------------------------
    void resetRoomSetView(int32_t type, const Ref<RoomSetVO>& mode);
    void initSetView();
    const Ref<SetModelView>& roomSetView() const { return roomSetView_; }
    void setRoomSetView(const Ref<SetModelView>& popup) { roomSetView_ = popup; }

    void destroy() override;

    Ref<RoomLeftView> leftPanel;
    Ref<PlayerListPanel> rightPanel;
    RECORD(MobilePlayerListView, (BaseObject), (leftPanel, rightPanel))

private:
    Ref<RoomVO> room_; // null before the first update
    HashMap<Ref<PlayerBattleVO>> players_;
    Ref<SetModelView> roomSetView_;
};

} // namespace qm
