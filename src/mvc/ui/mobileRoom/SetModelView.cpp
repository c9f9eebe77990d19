#include "mvc/ui/mobileRoom/SetModelView.h"

#include "config/getModelName.h"
#include "mvc/events/RoomSetEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(SetModelView)

namespace {

constexpr size_t MOST_TABS = 4;
constexpr int32_t MODE = 1, TARGET = 4; // ids of settings in requests

std::vector<std::string> firstOf(const RoomChoices::Texts& texts) {
    std::vector<std::string> labels = texts.items();
    labels.resize(std::min(labels.size(), MOST_TABS));
    return labels;
}

void showTabs(TextTab& row, const std::vector<std::string>& labels) {
    row.setLabels(labels);
    for (size_t i = 0; i < row.btnArr().size(); ++i) row.btnArr()[i]->setVisible(i < labels.size());
}

/// Selects the tab labelled `value`. If no tab has that label, the selection stays.
void selectTab(TextTab& row, const std::vector<std::string>& labels, const std::string& value) {
    const auto found = std::ranges::find(labels, value);
    if (found != labels.end()) row.setSelectedIndex(static_cast<int>(found - labels.begin()));
}

} // namespace

void SetModelView::initView(const Ref<RoomSetVO>& room, bool isHost) {
    isHost_ = isHost;
    confirm->setLabel("确认");
    confirm->clickHandler = Function<void()>([] { sendNotification(Names::MOBILE_DISPOSE_ROOM_SET_VIEW); });
    if (isHost) {
        model->selectedHandler = bind(this, &SetModelView::onCategory);
        type->selectedHandler = bind(this, &SetModelView::onMode);
        target->selectedHandler = bind(this, &SetModelView::onTarget);
    } else {
        for (const auto& row : {model, type, playerNum, target})
            for (const auto& tab : row->btnArr()) tab->setDisable(true);
    }
    reset(room);
}

// --- What the room is set to -------------------------------------------------------------------------------------

void SetModelView::reset(const Ref<RoomSetVO>& roomSetVo) {
    choices_ = RoomChoices::of(*roomSetVo);
    const auto categories = firstOf(choices_.schemes()), modes = firstOf(choices_.modes());
    const auto targets = firstOf(choices_.targets());
    auto sizes = firstOf(choices_.playerNums());
    sizes.resize(std::min<size_t>(sizes.size(), 1));
    showTabs(*model, categories);
    showTabs(*type, modes);
    showTabs(*target, targets);
    showTabs(*playerNum, sizes);

    selectTab(*model, categories, getModelName(*roomSetVo));
    selectTab(*type, modes, roomSetVo->modeName());
    selectTab(*target, targets, toText(roomSetVo->winTarget));
    if (!sizes.empty()) playerNum->setSelectedIndex(0);
    // Only the host may touch the tabs. This is set each time, as deselecting a tab makes it react to touches again.
    if (!isHost_)
        for (const auto& row : {model, type, playerNum, target}) row->setInteractiveEnable(false);
}

// --- What the host asks for --------------------------------------------------------------------------------------

void SetModelView::ask(int32_t setting, int32_t value) {
    dispatchEvent(make<RoomSetEvent>(RoomSetEvent::CHANGE_INFO, true, false, setting, value));
}

/// Asks for the mode at this place in the chosen category, unless the tables lack it or the room already has it.
void SetModelView::askMode(int place) {
    const auto category = choices_.schemeOf(choices_.schemes().get(model->index()));
    const Ref<ModeConfig> mode = RoomChoices::modeOf(category, place);
    if (mode && mode != choices_.mode) ask(MODE, mode->id);
}

void SetModelView::onCategory(int) { askMode(0); }
void SetModelView::onMode(int index) { askMode(index); }

void SetModelView::onTarget(int index) {
    const RoomChoices::Texts targets = choices_.targets();
    if (index < targets.size()) ask(TARGET, toInt32(targets.get(index)));
}

void SetModelView::destroy() {
    confirm->clickHandler = {};
    BaseObject::destroy();
}

} // namespace qm
