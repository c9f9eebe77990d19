#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ModeConfig;
class RoomSetVO;
class RuleConfig;
class SchemamapConfig;
class TextButton;
class TextTab;

/// The settings of a room as rows of tabs. The host asks for a change by touching one; the rows follow when the server has
/// agreed. Everyone else only looks.
class SetModelView : public BaseObject {
public:
    SetModelView() : BaseObject("ui.mobile.setModelView", true, true) {}

    void initView(const Ref<RoomSetVO>& room, bool isHost);
    void reset(const Ref<RoomSetVO>& roomSetVo);
    void destroy() override;

    Ref<TextTab> model;     // categories, "game mode" to the player
    Ref<TextTab> type;      // modes of the category, "weapons" to the player
    Ref<TextTab> playerNum; // only shown
    Ref<TextTab> target;    // win targets
    Ref<TextButton> confirm;
    RECORD(SetModelView, (BaseObject), (model, type, playerNum, target, confirm))

private:
    void findRow();
    std::vector<std::string> categoryLabels() const;
    void ask(int32_t setting, int32_t value);
    void askMode(const Ref<SchemamapConfig>& category, int place);
    Ref<SchemamapConfig> chosenCategory() const;
    void onCategory(int index);
    void onMode(int index);
    void onTarget(int index);

    bool isHost_ = false;
    bool isEvil_ = false; // a room of the infection channel
    Ref<RoomSetVO> room_;
    // Rows of the tables that the room is set to; none when they have none.
    Ref<ModeConfig> mode_;
    Ref<RuleConfig> rule_;
    Ref<SchemamapConfig> category_;
    std::vector<std::string> categories_; // the labels shown
};

} // namespace qm
