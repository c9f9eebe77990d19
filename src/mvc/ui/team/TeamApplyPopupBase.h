#pragma once
#include "uikit/component/BaseObject.h"
#include "uikit/component/RenderClass.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

class BaseList;
class Button;
class SliderV;
class TeamApplyItemBase;
class TeamEvents;
class TextButton;

/// The players who want to join the clan. Those who have got an answer are removed from the list.
class TeamApplyPopupBase : public BaseObject {
public:
    TeamApplyPopupBase(const char* skin, const List<Ref<PIf>>& players)
        : BaseObject(skin, true, true), _players(players.items()) {}

    Ref<TextButton> btnTitle;
    Ref<Button> btnClose;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<TextField> txtEmpty;
    RECORD(TeamApplyPopupBase, (BaseObject), (btnTitle, btnClose, list, slider, txtEmpty))

protected:
    void built() override;
    /// To be called once, when the derived class is built.
    void makeRows(const RenderClass& rowClass);
    virtual void showRows();
    virtual Ref<BaseObject> screen() const = 0; // the clan screen, which gets the answers as events

    std::vector<Ref<PIf>> _players;

private:
    void onRow(const Ref<TeamApplyItemBase>& row, int index);
    void onAnswer(TeamEvents& event);
};

} // namespace qm
