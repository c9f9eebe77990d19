/*
 * Lists recent battles, one row for each record. `setRecords` gives the list only a length; the
 * list then asks for content through `onRow`, which looks the record up by index and lets the row
 * format it with `BattleRecordText`.
 */
#include "mvc/ui/mobilePerson/PersonGradeInfoView.h"

#include "mvc/ui/common/BattleRecordText.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "zgamenet/logicServerData/Player.h"

namespace qm {

RECORD_TABLE(PersonGradeInfoItem)
RECORD_TABLE(PersonGradeInfoView)

void PersonGradeInfoItem::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const Ref<BattleRecord> battle = data.as<BattleRecord>();
    // Without a battle, the row keeps its earlier texts.
    if (!battle) return;
    const BattleRecordText texts(*battle);
    model->setText(texts.mode);
    result->setText(texts.result);
    killNum->setText(texts.kills);
    statics->setColour(texts.colour);
    statics->setText(texts.outcome);
}

void PersonGradeInfoView::built() {
    BaseObject::built();
    listContainer->renderHandler = bind(this, &PersonGradeInfoView::onRow);
    listContainer->setRenderClass(RenderClass::of<PersonGradeInfoItem>());
}

void PersonGradeInfoView::setRecords(const List<Ref<BattleRecord>>& records) {
    // Stored before the length is set, so that rows rendered from then on read the new records.
    records_ = records;
    listContainer->setLength(records_.size());
}

void PersonGradeInfoView::onRow(const Ref<PersonGradeInfoItem>& row, int index) {
    row->setUserData(records_.at(index));
}

} // namespace qm
