#pragma once
#include "uikit/component/BaseObject.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

class BaseList;
class Button;
class SliderV;
class TeamApplyItem;
class TeamEvents;
class TextButton;

/// Who wants to join the clan. Whoever has got his answer goes from the list.
class TeamApplyManagePopup : public BaseObject {
public:
    explicit TeamApplyManagePopup(const List<Ref<PIf>>& players)
        : BaseObject("ui.TeamApplyManageView", true, true), _players(players.items()) {}

    Ref<TextButton> btnTitle, btnLevel, btnName, btnOper, btnAgreeAll, btnRefuseAll;
    Ref<Button> btnClose;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<TextField> txtEmpty;
    RECORD(TeamApplyManagePopup, (BaseObject),
           (btnTitle, btnLevel, btnName, btnOper, btnAgreeAll, btnRefuseAll, btnClose, list, slider, txtEmpty))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamApplyItem>& row, int index);
    void onAnswer(TeamEvents& event);
    void answerAll(int32_t answer);
    void showRows();
    std::vector<Ref<PIf>> _players;
};

} // namespace qm
