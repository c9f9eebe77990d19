#include "mvc/ui/mobileRoom/SetModelView.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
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
constexpr int32_t MODE = 1, TARGET = 4; // settings

std::vector<std::string> firstOf(std::vector<std::string> labels) {
    labels.resize(std::min(labels.size(), MOST_TABS));
    return labels;
}

void showTabs(TextTab& row, const std::vector<std::string>& labels) {
    row.setLabels(labels);
    for (size_t i = 0; i < row.btnArr().size(); ++i) row.btnArr()[i]->setVisible(i < labels.size());
}

/// A value that isn't there leaves the row as it was.
void selectTab(TextTab& row, const std::vector<std::string>& labels, const std::string& value) {
    const auto found = std::ranges::find(labels, value);
    if (found != labels.end()) row.setSelectedIndex(static_cast<int>(found - labels.begin()));
}

} // namespace

void SetModelView::initView(const Ref<RoomSetVO>& room, bool isHost) {
    isHost_ = isHost;
    isEvil_ = room->inEvilChannel();
    confirm->setLabel("确认");
    confirm->clickHandler = Function<void()>(
        [] { ApplicationFacade::getInstance().sendNotification(ApplicationConstants::MOBILE_DISPOSE_ROOM_SET_VIEW); });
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
    room_ = roomSetVo;
    findRow();
    categories_ = firstOf(categoryLabels());
    const auto modes = firstOf(category_ ? category_->refmap : std::vector<std::string>());
    const auto targets = firstOf(rule_ ? rule_->winTarget.items() : std::vector<std::string>());
    showTabs(*model, categories_);
    showTabs(*type, modes);
    showTabs(*target, targets);
    const bool sized = mode_ && !mode_->playerNums.empty();
    showTabs(*playerNum, sized ? std::vector{mode_->playerNums.front()} : std::vector<std::string>());

    selectTab(*model, categories_, getModelName(*room_));
    selectTab(*type, modes, room_->modeName());
    selectTab(*target, targets, toText(room_->winTarget));
    if (sized) playerNum->setSelectedIndex(0);
    // A tab that loses the selection takes the pointer again.
    if (!isHost_)
        for (const auto& row : {model, type, playerNum, target}) row->setInteractiveEnable(false);
}

void SetModelView::findRow() {
    const RoomConfig& config = RoomConfig::instance();
    mode_ = {}, rule_ = {}, category_ = {};
    for (const Ref<ModeConfig>& mode : config.modes.getArray())
        if (mode->inEvilChannel() == isEvil_ && mode->id == room_->modeId) mode_ = mode;
    if (!mode_) return;
    for (const Ref<RuleConfig>& rule : mode_->rules.getArray())
        if (!rule_ || rule->ruleName == room_->winRule) rule_ = rule;
    for (const Ref<SchemamapConfig>& category : config.schema.getArray())
        if (category->inEvilChannel() == isEvil_ && std::ranges::count(category->refmapName, mode_->key) > 0)
            category_ = category;
}

std::vector<std::string> SetModelView::categoryLabels() const {
    std::vector<std::string> labels;
    for (const Ref<SchemamapConfig>& category : RoomConfig::instance().schema.getArray())
        if (category->inEvilChannel() == isEvil_) labels.push_back(category->key);
    if (!isEvil_) return labels;
    const LanManager& texts = LanManager::instance();
    const std::string first = texts.getText("pvebianyi"), second = texts.getText("pveshenghua");
    std::ranges::stable_sort(labels, {}, [&](const std::string& label) {
        return label == first ? 0 : label == second ? 1 : 2;
    });
    return labels;
}

// --- What the host asks for --------------------------------------------------------------------------------------

void SetModelView::ask(int32_t setting, int32_t value) {
    dispatchEvent(make<RoomSetEvent>(RoomSetEvent::CHANGE_INFO, true, false, setting, value));
}

/// Nothing where the tables lack the mode, or it is the room's.
void SetModelView::askMode(const Ref<SchemamapConfig>& category, int place) {
    const auto at = static_cast<size_t>(place);
    if (!category || at >= category->refmapName.size()) return;
    const Ref<ModeConfig> mode = RoomConfig::instance().modes.getValue(category->refmapName[at]);
    if (mode && mode != mode_) ask(MODE, mode->id);
}

Ref<SchemamapConfig> SetModelView::chosenCategory() const {
    const auto chosen = static_cast<size_t>(model->index()); // none is past the end
    return chosen < categories_.size() ? RoomConfig::instance().schema.getValue(categories_[chosen]) : nullptr;
}

void SetModelView::onCategory(int) { askMode(chosenCategory(), 0); }
void SetModelView::onMode(int index) { askMode(chosenCategory(), index); }

void SetModelView::onTarget(int index) {
    if (rule_ && index < rule_->winTarget.size()) ask(TARGET, toInt32(rule_->winTarget.get(index)));
}

void SetModelView::destroy() {
    confirm->clickHandler = {};
    BaseObject::destroy();
}

} // namespace qm
