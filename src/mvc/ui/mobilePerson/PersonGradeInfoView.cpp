#include "mvc/ui/mobilePerson/PersonGradeInfoView.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(PersonGradeInfoItem)
RECORD_TABLE(PersonGradeInfoView)

namespace {

/// How the outcome of a battle is told: by a change of points, or by a text for each end.
struct Mode {
    int32_t mode;
    const char* name;
    const char* points;
    const char *done, *failed;
};
constexpr Mode modes[] = {
    {BattleRecord::Lder, "ladder_mode", "ttjifen"},
    {BattleRecord::Free, "free_mode", nullptr, "complete", "wwc"},
    {BattleRecord::Evil, "evil_mode", nullptr, "complete", "wwc"},
    {BattleRecord::Race, "race_mode", "jifen"},
    {BattleRecord::Team, "teamBattle", nullptr, "win", "lose"},
    {BattleRecord::Life, "pveshengcun", nullptr, "complete", "wwc"},
};

std::string text(const char* key) { return LanManager::instance().getLang(key); }
std::string withSign(int32_t number) { return (number < 0 ? "" : "+") + toText(number); }

bool hasNoWinner(int32_t mode) { return mode == BattleRecord::Evil || mode == BattleRecord::Life; }

} // namespace

void PersonGradeInfoItem::setUserData(const Value& data) {
    constexpr uint32_t good = 0x00FF00, bad = 0xFF3300;
    BaseObject::setUserData(data);
    const Ref<BattleRecord> battle = data.as<BattleRecord>();
    if (!battle) return;

    model->setText("");
    statics->setText("");
    for (const Mode& mode : modes) {
        if (mode.mode != battle->mode) continue;
        const int32_t stats = battle->stats;
        model->setText(text(mode.name));
        statics->setText(mode.points ? text(mode.points) + withSign(stats)
                                     : text(stats == 0 ? mode.done : mode.failed));
        statics->setColour((mode.points ? stats >= 0 : stats == 0) ? good : bad);
    }
    result->setText(text(hasNoWinner(battle->mode) ? "evil_result" : battle->result == 0 ? "win" : "lose"));
    killNum->setText(LanManager::instance().getLang("result_kill", battle->kill, battle->dead));
}

void PersonGradeInfoView::built() {
    BaseObject::built();
    listContainer->renderHandler = bind(this, &PersonGradeInfoView::onRow);
    listContainer->setRenderClass(RenderClass::of<PersonGradeInfoItem>());
}

void PersonGradeInfoView::setRecords(const List<Ref<BattleRecord>>& records) {
    records_ = records;
    listContainer->setLength(records_.size());
}

void PersonGradeInfoView::onRow(const Ref<PersonGradeInfoItem>& row, int index) {
    row->setUserData(records_.at(index));
}

} // namespace qm
