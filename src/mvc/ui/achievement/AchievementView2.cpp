/*
 * Counts the completed achievements of each category and lists those of the chosen category.
 * `built` fills the category list and the totals, and selecting a category leads through
 * `selectedHandler` to `showType`, which refills the second list. Both methods judge completion by
 * the same `progress_` and go by the order of the configured types, so a row's number is also the
 * index of its type.
 */
#include "mvc/ui/achievement/AchievementView2.h"

#include "config/AchievementConfig.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/achievement/AchItem.h"
#include "mvc/ui/achievement/AchTitleItem.h"
#include "mvc/ui/common/places.h"
#include "mvc/vo/achi/AchiVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(AchievementView2)

void AchievementView2::built() {
    BaseObject::built();
    name = "achiView"; // test scripts find the view by this name
    std::vector<Value> categories;
    int32_t completed = 0;
    for (const Ref<AchiTypeVO>& type : AchievementTypeConfig::instance().types.getArray()) {
        AchiTypeNum count{type->id};
        for (const Ref<AchiVO>& achievement : AchievementConfig::instance().achis.getArray()) {
            if (achievement->type != type) continue;
            ++count.totalNum;
            // Adds 1 for a completed achievement and 0 for any other.
            count.proNum += AchItem::isCompleted(*achievement, progress_);
        }
        completed += count.proNum;
        categories.push_back(AchTitleItem::entry(type, count));
    }

    achList->setRender(RenderClass::of<AchItem>(), 1);
    achList->setEnableMouseWheel(true);
    achTitleList->setRender(RenderClass::of<AchTitleItem>(), 1);
    achTitleList->setEnableMouseWheel(true);
    achTitleList->setSelectable(true);
    // Set before the first category is selected, so that this selection can reach `showType`.
    achTitleList->selectedHandler = bind(this, &AchievementView2::showType);
    achTitleList->setSelectedIndex(0);
    achTitleList->setUserData(Value::list(categories));

    btnTitle->setLabel(text("cj"));
    btnTitle->setInteractiveEnable(false);
    txtAchieveT->setText(text("com_achi_title"));
    txtAchieve->setText(toText(completed));
    txtAchPointT->setText(text("cjds"));
    txtAchPoint->setText(toText(QMGameEngine::s().chaPlayer->achiIntegral));
    // The view doesn't remove itself: its mediator answers the event with the notification to
    // dispose of it.
    btnClose->clickHandler = guarded(this, [this] { dispatchEvent(make<Event>("close", true)); });
}

void AchievementView2::showType(int index) {
    const auto types = AchievementTypeConfig::instance().types.getArray();
    // An index outside the types, such as -1, leaves the shown achievements as they are.
    if (index < 0 || index >= static_cast<int>(types.size())) return;
    std::vector<Ref<AchiVO>> shown;
    for (const Ref<AchiVO>& achievement : AchievementConfig::instance().achis.getArray())
        if (achievement->type == types[static_cast<size_t>(index)]) shown.push_back(achievement);
    // Completed achievements come first. The partition is stable, so both groups keep the
    // configured order: with B and D completed, A B C D becomes B D A C.
    std::ranges::stable_partition(
        shown, [this](const Ref<AchiVO>& achievement) { return AchItem::isCompleted(*achievement, progress_); });

    std::vector<Value> entries;
    for (const Ref<AchiVO>& achievement : shown) entries.push_back(AchItem::entry(achievement, progress_));
    achList->setUserData(Value::list(std::move(entries)));
}

double AchievementView2::height() const { return 577 * places::SCALE * scaleY(); }

void AchievementView2::dispose() {
    leaveParent();
    destroy();
}

} // namespace qm
