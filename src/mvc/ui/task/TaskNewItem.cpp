/*
 * Draws one mission as a row: target, progress and state in a closed strip and, while the row is
 * selected, a second strip below with the rewards and the claim button. built() prepares both
 * strips and leaves the second one detached; setUserData() fills the row from a TaskVO, and
 * setSelected() attaches or detaches the second strip and then tells the list. The flag selected_
 * decides the height, and the backgrounds and the dividing line follow from it. A claim leaves the
 * row as a TaskEvent that carries the mission.
 */
#include "mvc/ui/task/TaskNewItem.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/TaskConstants.h"
#include "mvc/events/TaskEvent.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/task/TaskList.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "uikit/display/text/VRichText.h"
#include "uikit/utils/TextFieldUtil.h"

namespace qm {

RECORD_TABLE(TaskNewItem)

using places::SCALE;

namespace {

// An open row is two closed strips high. What belongs to the second strip is therefore placed at
// CLOSED or below.
constexpr double CLOSED = 28 * SCALE, OPEN = 56 * SCALE;
constexpr double REWARDS = 560 * SCALE; // width of the rewards' line, which ends at the button
constexpr const char* LETTERS = "Microsoft Yahei";

std::string prefixOf(const TaskVO& task) {
    const auto bracketed = [](const char* key) { return "【" + text(key) + "】"; };
    switch (task.taskType) {
    case TaskConstants::TYPE_ZHUXIAN:
    case TaskConstants::TYPE_ZXSC:
    case TaskConstants::TYPE_RANK:
    case TaskConstants::TYPE_LADDER_SCORE: return bracketed("guide_task");
    case TaskConstants::TYPE_FIGHT:
    case TaskConstants::TYPE_LADDER: return bracketed("battle_normal_task");
    case TaskConstants::TYPE_ACT: return bracketed("activity_normal_task");
    // Other types get no prefix, so their target text starts with the description itself.
    default: return "";
    }
}

struct State {
    const char* key;
    uint32_t colour;
};
// Gives the language key and the text colour together. A status that is neither FINISHED nor GETED
// counts as still in progress.
State stateOf(int32_t status) {
    switch (status) {
    case TaskStatus::FINISHED: return {"klq", 0xA6C83E};
    case TaskStatus::GETED: return {"ylq", 0x7E8786};
    default: return {"jxz", 0xFF0000};
    }
}

// A null result tells showRewards() that the reward has no icon of its own and must be looked up
// by name as a commodity.
const char* iconOf(int32_t reward) {
    switch (reward) {
    case CommodityVO::MEDAL_ID: return "ui.icon.medal";
    case CommodityVO::GB_ID: return "ui.icon.gold";
    case CommodityVO::EX_ID: return "ui.icon.exp";
    case CommodityVO::SCORE_ID: return "ui.icon.integral";
    default: return nullptr;
    }
}

/// Fills a line from left to right. What is too long ends in "...".
class RewardLine {
public:
    // The same text line is reused whenever the row gets new data, so the old pieces must go
    // before numbering restarts at 0.
    explicit RewardLine(VRichText& line) : line_(line) { line_.removeAll(); }

    void icon(const char* name) {
        const auto picture = uiPicture(name);
        picture->setScale(SCALE);
        x_ += 5 * SCALE;
        line_.setIcon(picture, pieces_++, x_);
        x_ += picture->width() + 2 * SCALE;
    }
    // Measures with a temporary field in the same font and size as the final text, since only the
    // text of that field goes into the line. With 60 units free, words 100 wide are cut to 60 and
    // x_ stops at the end of the line; words 40 wide stay whole and x_ moves on by 40.
    void words(const std::string& words) {
        constexpr double letters = 14 * SCALE;
        const double free = line_.allSetWidth() - x_;
        const auto fitted = make<TextField>(words, TextFormat{.font = LETTERS, .size = letters});
        const double width = fitted->textWidth();
        if (width > free) {
            // An icon may already have passed the end of the line, which makes the free width
            // negative; the field then gets width 0.
            fitted->setWidth(std::max(free, 0.0));
            TextFieldUtil::truncateToFit(fitted);
        }
        line_.setField(fitted->text(), 0xB2C4C8, LETTERS, letters, 0, 32 * SCALE, pieces_++, x_);
        x_ += std::min(width, free);
    }
    void gap() { x_ += 5 * SCALE; }

private:
    VRichText& line_;
    int pieces_ = 0;
    double x_ = 0;
};

} // namespace

void TaskNewItem::built() {
    BaseObject::built();
    rewards_ = make<VRichText>(REWARDS, 32 * SCALE);
    rewards_->setPosition(txtTarget->x(), CLOSED + 4 * SCALE);
    // Shifts the button from its place in the skin into the second strip. The shift is relative,
    // so it must happen only once.
    btnGet->setY(btnGet->y() + CLOSED);
    btnGet->setVisible(true);
    btnGet->setLabel(text("lq"));
    btnGet->clickHandler = bind(this, &TaskNewItem::onGet);
    // The row starts closed. setSelected(false) returns early on a new row, so the button has to
    // be detached here.
    btnGet->leaveParent();
    addEventListener("rollOver", guarded(this, [this] { showBackground(true); }));
    addEventListener("rollOut", guarded(this, [this] { showBackground(false); }));
    addEventListener("click", guarded(this, [this] { setSelected(true); }));
    showBackground(false);
}

double TaskNewItem::height() const { return selected_ ? OPEN : CLOSED; }

void TaskNewItem::onGet() { dispatchEvent(make<TaskEvent>(TaskEvent::GET_REWARD, true, false, task_)); }

// --- Open and closed ---------------------------------------------------------------------------------------------

void TaskNewItem::setSelected(bool on) {
    // selected_ changes before the list is told, so a call back from the list with the same value
    // ends here.
    if (selected_ == on) return;
    selected_ = on;
    if (on) {
        add(btnGet);
        add(rewards_);
    } else {
        btnGet->leaveParent();
        rewards_->leaveParent();
    }
    showBackground(false);
    // A row that is not inside a TaskList still opens and closes, but has nobody to tell.
    if (const auto list = parentObject.lock().as<TaskList>()) list->selectItem(Ref(this));
}

// The two conditions are opposites, so exactly one background shows: bg2 for a row that is open or
// under the pointer, bg1 otherwise. Height and line position are set again here because they
// depend on selected_.
void TaskNewItem::showBackground(bool lit) {
    bg2->setVisible(selected_ || lit);
    bg1->setVisible(!selected_ && !lit);
    bg2->setHeight(height());
    taskLine->setY(height() - taskLine->height());
}

// --- What it says ------------------------------------------------------------------------------------------------

void TaskNewItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    task_ = data.as<TaskVO>();
    TaskVO& task = *task_;
    // A mission without a countable goal would read "0/0"; this makes it "1/1". The values are
    // written into the TaskVO itself, so other holders of the object see them too.
    if (task.overNum <= 0) task.overNum = task.progress = 1;
    const State state = stateOf(task.status);
    txtProgress->setText(toText(task.progress) + "/" + toText(task.overNum));
    // The description's language key is built from the id: mission 1005 uses "t_1005_ms".
    txtTarget->setText(prefixOf(task) + text("t_" + toText(task.id) + "_ms"));
    txtState->setText(text(state.key));
    for (const auto& field : {txtTarget, txtProgress, txtState}) field->setColour(state.colour);
    // Cutting comes last because it needs the complete text, prefix included.
    TextFieldUtil::truncateToFit(txtTarget);
    btnGet->setDisable(task.status != TaskStatus::FINISHED);
    showRewards();
}

// Rewards with an icon of their own appear as icon and amount; all others share one prop icon and
// appear by name. Gold 100 followed by goods A and B gives: gold icon, "x100", prop icon, A, gap,
// B.
void TaskNewItem::showRewards() {
    RewardLine line(*rewards_);
    bool goods = false;
    for (const TaskRewardVO& reward : task_->reward.items()) {
        if (const char* icon = iconOf(reward.id)) {
            line.icon(icon);
            line.words("x" + toText(reward.num));
            continue;
        }
        if (!goods) line.icon("ui.icon.prop");
        const auto item = PropConfig::instance().getCommodity(reward.id);
        // `goods` is still false at the first commodity, so its name follows the icon without a
        // gap. A commodity that PropConfig does not know adds no name.
        if (item && goods) line.gap();
        goods = true;
        if (item) line.words(item->displayName());
    }
    rewards_->resetY();
}

} // namespace qm
