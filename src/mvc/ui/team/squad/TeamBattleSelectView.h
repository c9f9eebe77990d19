#pragma once
#include "mvc/models/team/SquadSize.h"
#include "uikit/component/BaseObject.h"

class Clip;

namespace qm {

class Button;

/// The clan battles' page on the screen where the player picks a battle channel: the season, and the buttons that lead
/// to the squads of three and of six. Its user data is an `EtBgtR`.
class TeamBattleSelectView : public BaseObject {
public:
    TeamBattleSelectView() : BaseObject("ui.TeamBattleSelectView", true, true) {}
    void setUserData(const Value& zone) override;

    Ref<Button> btn0, btn1;
    Ref<Clip> status0, status1;
    Ref<TextField> txtStatus0, txtStatus1, txtTime;
    RECORD(TeamBattleSelectView, (BaseObject), (btn0, btn1, status0, status1, txtStatus0, txtStatus1, txtTime))

protected:
    void built() override;

private:
    void onEnter(int32_t size);
};

} // namespace qm
