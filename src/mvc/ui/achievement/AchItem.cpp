/*
 * Fills a row of the achievements list with picture, name, description and progress. `entry` packs
 * an achievement with the player's record of it, found by the id as text, and `setUserData`
 * unpacks the same two keys, so both must change together.
 */
#include "mvc/ui/achievement/AchItem.h"

#include "mvc/vo/achi/AchiVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Achi.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(AchItem)

Value AchItem::entry(const Ref<AchiVO>& achievement, const HashMap<Ref<Achi>>& progress) {
    return Value::record({{"achi", achievement}, {"achi2", progress.getValue(toText(achievement->id))}});
}

bool AchItem::isCompleted(const AchiVO& achievement, const HashMap<Ref<Achi>>& progress) {
    const Ref<Achi> record = progress.getValue(toText(achievement.id));
    // An achievement without a record isn't completed, even if its target were 0.
    return record && record->pgr >= achievement.target;
}

void AchItem::built() {
    BaseObject::built();
    icon->fitToBg = true;
}

void AchItem::setUserData(const Value& entry) {
    BaseObject::setUserData(entry);
    const Ref<AchiVO> achievement = entry["achi"].as<AchiVO>();
    const Ref<Achi> record = entry["achi2"].as<Achi>();
    const int32_t progress = record ? record->pgr : 0, target = achievement->target;
    name = "achi" + toText(achievement->id); // test scripts find the item by this name
    icon->setUrl(achievement->imageUrl(), achievement->imageUrl_backup());
    txtName->setText(achievement->name());
    txtDesc->setText(achievement->description());
    TextFieldUtil::truncateToFit(txtName);
    TextFieldUtil::truncateToFit(txtDesc);
    // Progress beyond the target is capped: 12 of 10 shows as "10/10".
    txtProgress->setText(toText(std::min(progress, target)) + "/" + toText(target));
    // Repeats the rule of `isCompleted`, because the entry carries the record and not the whole
    // map.
    bg2->setVisible(record && progress >= target);
}

} // namespace qm
