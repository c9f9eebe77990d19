#pragma once
#include "mvc/models/room/RoomChoices.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
class TextTab;

/// The settings of a room as rows of tabs. The host asks for a change by touching a tab; the tabs change when the
/// server has agreed. Other players can only look.
class SetModelView : public BaseObject {
public:
    SetModelView() : BaseObject("ui.mobile.setModelView", true, true) {}

    void initView(const Ref<RoomSetVO>& room, bool isHost);
    void reset(const Ref<RoomSetVO>& roomSetVo);
    void destroy() override;

    Ref<TextTab> model;     // categories; the caption says "game mode"
    Ref<TextTab> type;      // modes of the category; the caption says "weapons"
    Ref<TextTab> playerNum; // can't be changed
    Ref<TextTab> target;    // win targets
    Ref<TextButton> confirm;
    RECORD(SetModelView, (BaseObject), (model, type, playerNum, target, confirm))

private:
    void ask(int32_t setting, int32_t value);
    void askMode(int place);
    void onCategory(int index);
    void onMode(int index);
    void onTarget(int index);

    bool isHost_ = false;
    RoomChoices choices_; // for the room's present settings
};

} // namespace qm
