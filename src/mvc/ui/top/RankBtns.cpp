/*
 * Runs the ranking buttons of one period. A click sends a `TopEvent` with the ids of the period
 * and the category, then resets the buttons through the parent, switches it between players and
 * clans, and marks the choice. The parent must be a `RankView`, and `setUserData` must have
 * supplied the period before a ranking is chosen.
 */
#include "mvc/ui/top/RankBtns.h"

#include "config/LanManager.h"
#include "config/TopConfig.h"
#include "mvc/events/TopEvent.h"
#include "mvc/ui/top/RankView.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(RankBtns)

static constexpr int CLANS = 5; // index of the clans' button

void RankBtns::built() {
    BaseObject::built();
    btnTitle->clickHandler = bind(this, &RankBtns::onTitle);
    int which = 0;
    // Each handler carries its button's index, which is also the index of its category in the
    // period.
    for (const Ref<TextButton>& button : rankings()) button->clickHandler = {bind(this, &RankBtns::onRanking), which++};
}

void RankBtns::setUserData(const Value& period) {
    BaseObject::setUserData(period);
    period_ = period.as<TopInfoConfig>();
    const std::vector<Ref<TopInfoConfig>> categories = period_->children.getArray();
    const std::vector<Ref<TextButton>> buttons = rankings();
    // Stops before the clans' button, which has a fixed label. With three categories, only buttons
    // 0 to 2 get new labels.
    for (size_t i = 0; i < std::min<size_t>(categories.size(), CLANS); ++i) buttons[i]->setLabel(categories[i]->name);
    btn5->setLabel(lang("team"));
}

int32_t RankBtns::period() const { return period_ ? period_->id : 0; }

void RankBtns::resetBtns() {
    btnTitle->setSelected(false);
    for (const Ref<TextButton>& button : rankings()) button->setSelected(false);
}

void RankBtns::select(const Ref<TextButton>& ranking) {
    btnTitle->setSelected(true);
    ranking->setSelected(true);
}

// --- Choices -----------------------------------------------------------------------------------------------------

void RankBtns::onTitle() {
    // A category's id, not an index, so it has nothing to do with `CLANS`, which is also 5.
    constexpr int32_t experience = 5;
    askPlayers(experience, btn0);
}

void RankBtns::onRanking(int which) {
    if (!period_) return;
    if (which == CLANS) return askClans();
    // Without a category at this index, the click has no effect.
    if (const Ref<TopInfoConfig> category = period_->children.getValueAtIndex(which))
        askPlayers(category->id, rankings()[static_cast<size_t>(which)]);
}

void RankBtns::askPlayers(int32_t category, const Ref<TextButton>& ranking) {
    const auto chosen = make<TopEvent>(TopEvent::CHILD_CLICK, true);
    chosen->id = period();
    chosen->childId = category;
    dispatchEvent(chosen);
    const Ref<RankView> view = parentObject.lock().as<RankView>();
    // The reset must come before `select`, or it could clear the new marks.
    view->resetBtns();
    view->showTeamMode(false);
    select(ranking);
}

void RankBtns::askClans() {
    const Ref<TopInfoConfig> category = period_->children.getValueAtIndex(CLANS);
    const auto chosen = make<TopEvent>(TopEvent::TEAM_CLICK, true);
    chosen->id = period();
    chosen->modeId = teamType;
    // Clans can be asked for even if the period has no sixth category; the id is then 0.
    chosen->childId = category ? category->id : 0;
    dispatchEvent(chosen);
    const Ref<RankView> view = parentObject.lock().as<RankView>();
    view->resetBtns(Ref(this));
    view->showTeamMode(true);
    select(btn5);
}

} // namespace qm
