#pragma once
#include "mvc/ui/room/IRoomView.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class MorvaneRoomTeamView;
class RoomSetVO;
class TextButton;
class TextMask;
struct VListEvent;

/// The room that the player is in: both teams, and what he can do. Everything he does is sent as a `RoomEvent`.
class MorvaneRoomView : public BaseObject, public IRoomView {
public:
    MorvaneRoomView() : BaseObject("ui.morvane.room", true, true) {}

    void dispose() override;
    void updateRoomPlayers(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) override;
    void resetButtons() override;
    void setReadyStatus() override;
    void setGameBtnTitle() override;
    void changeRoomMode() override;
    void initData(const HashMap<Ref<PlayerBattleVO>>& players, const Ref<RoomVO>& room) override;
    void showRoomTime(int32_t timeCount) override;

    void showRoomID();
    /// Shows the background for teams, for balanced teams, or for infection and battles without teams.
    void showBackground(const RoomSetVO& settings);

    Ref<TextButton> btnStart, btnKick, btnInvite, btnReward;
    Ref<Sprite> bgNormal, bgBio, bgBalance, bgSurvive; // one of the first three is visible
    Ref<TextMask> title;
    Ref<Button> btnstrike, btnstrick1, btnAlliance, btnalliance1;
    Ref<TextField> txtRoom, txtCountDown;
    Ref<Sprite> listLeft, listRight; // where the teams stand
    RECORD(MorvaneRoomView, (BaseObject),
           (btnStart, btnKick, btnInvite, btnReward, bgNormal, bgBio, bgBalance, bgSurvive, title, btnstrike,
            btnstrick1, btnAlliance, btnalliance1, txtRoom, txtCountDown, listLeft, listRight))

protected:
    void built() override;

private:
    void setAction(std::string_view key);
    void showButtons();
    void onStart();
    void onKick();
    void onTeam(int team);
    void onFreeArea(VListEvent& event);
    void onItem(VListEvent& event);
    void choose(const Ref<PlayerBattleVO>& player);
    void followSelected(const std::vector<Ref<PlayerBattleVO>>& left, const std::vector<Ref<PlayerBattleVO>>& right);
    Ref<MorvaneRoomTeamView> makeTeam(const Sprite& place, int32_t team);

    Ref<RoomVO> _room;
    HashMap<Ref<PlayerBattleVO>> _roomPlayers;
    Ref<PlayerBattleVO> _myPlayerInfo, _selectedPlayer;
    int32_t _roomModeType = 0;
    std::string _action; // language key of the start button's label
    Ref<MorvaneRoomTeamView> _left, _right;
};

} // namespace qm
