/*
 * Shows one of the two lists in a battle's result: a head picture chosen by mode and, below it,
 * rows of equal size. `ResultListView` gives its `shared_` flag to the `VList`, from which each
 * `ResultItem` reads it back as its parent's info to choose a background. `showInfo` adds a new
 * list each time, so it is meant for one call per view.
 */
#include "mvc/ui/result/ResultListView.h"

#include "hub/QMGameEngine.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/list/VList.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

static constexpr double WIDTH = 450, HEIGHT = 25;

ResultListView::ResultListView(int32_t modeId)
    : shared_(modeId == RoomMode::SURVIVAL || RoomSetVO::isInfection(modeId)) {
    pointer = childPointer = false;
    const Ref<DisplayObject> head = uiPicture(modeId == RoomMode::SURVIVAL     ? "ui.sc.result.title"
                                              : RoomSetVO::isInfection(modeId) ? "ui.evil.resultLabel"
                                                                               : "ui.battleresult.listtitle");
    head->setY(2);
    add(head);
}

void ResultListView::showInfo(const List<Ref<BattleResultVo>>& results) {
    const auto list = make<VList>(shared_);
    list->setItemClass(VList::classOf<ResultItem>());
    list->setItemWidth(WIDTH);
    list->setItemHeight(HEIGHT);
    // Eight rows take 8 * 25 + 7 = 207 and end at 29 + 207 = 236 within this view.
    list->setSpacing(1);
    list->setDataProvider(toBody(results));
    list->setY(29);
    add(list);
}

// --- A row -------------------------------------------------------------------------------------------------------

ResultItem::ResultItem(const Value& itemData, const Value& parentInfo, double width, double height, int index)
    : ItemRender(itemData, parentInfo, width, height, index) {
    // Read without a check, so an empty place in the list must be a record with `isNull` set, not
    // a null reference.
    const BattleResultVo& row = *resultVo();
    debugLine("ResultItem.data的值为:" + itemData.toText());
    showBackground(row);
    // An empty row still has its background, so the list keeps its shape.
    if (!row.isNull) showTexts(row);
}

Ref<BattleResultVo> ResultItem::resultVo() const { return _itemData.as<BattleResultVo>(); }

void ResultItem::showBackground(const BattleResultVo& row) {
    const bool shared = parentInfo().isTrue();
    const Ref<DisplayObject> ground = uiPicture(shared          ? "ui.evil.resultItemBg"
                                                : row.team == 1 ? "ui.battleresult.conqueronItem"
                                                                : "ui.battleresult.avengerItem");
    if (shared && row.team == 1) {
        // A scale of -1 flips the picture to the left of its origin. Moving it right by its own
        // width first makes it cover the same place again.
        ground->setX(ground->width());
        ground->setScaleX(-1);
    }
    add(ground);
}

void ResultItem::showTexts(const BattleResultVo& row) {
    struct Column {
        std::string text;
        double x, width;
        const char* align;
    };
    // The columns must not overlap: each starts at or after the end of the one before, as with 42
    // + 144 = 186, and the last ends at 446 of 450. Survival shows the score where other modes
    // show experience.
    const Column columns[] = {
        {toText(row.top), 4, 36, "center"},
        {row.selfName ? row.selfName->n : "", 42, 144, "left"},
        {toText(row.killCount) + "/" + toText(row.deathCount), 186, 68, "center"},
        {toText(row.modeId == RoomMode::SURVIVAL ? row.score : row.exp), 258, 60, "center"},
        {toText(row.expAdd), 322, 60, "center"},
        {toText(row.gold), 386, 60, "center"},
    };
    for (const Column& column : columns) {
        const auto label =
            make<VLabel>(column.width, _height, 12, 0xFFFFFF, column.text, "SimSun", false, false, false, column.align);
        label->setPosition(column.x, 6);
        add(label);
    }
}

} // namespace qm
