/*
 * Shows the weapons of one series at a time in a two-column list. The series names are collected
 * once, when the view is built, and a click in the series list passes an index into them, by which
 * the weapons are filtered. The server's answer arrives as user data, and the items look it up in
 * this view, so it must be stored before they are filled.
 */
#include "mvc/ui/ladder/KingWeaponBuyView.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/ladder/KingWeaponItem.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

#include <set>

namespace qm {

RECORD_TABLE(KingWeaponBuyView)

void KingWeaponBuyView::built() {
    constexpr double width = 342 * places::SCALE, height = 186 * places::SCALE;
    constexpr int columns = 2;
    BaseObject::built();
    std::set<std::string> series;
    // The set drops duplicates and sorts by text, so a series "10" comes before "9".
    for (const Ref<WeaponVO>& weapon : weapons_) series.insert(weapon->series);
    series_.assign(series.begin(), series.end());

    seriesList->selectByClick = true; // not by hovering: the pointer crosses other rows on its way
    seriesList->renderHandler = bind(this, &KingWeaponBuyView::onSeriesRow);
    seriesList->selectedHandler = bind(this, &KingWeaponBuyView::showSeries);
    seriesList->setRenderClass(RenderClass::of<TextButton>());
    seriesList->setSelectable(true);
    seriesList->setLength(static_cast<int>(series_.size()));
    seriesList->setSlider(seriesSlider);

    kingWeaponList->setRender(RenderClass::of<KingWeaponItem>(), columns,
                              Rect{0, 0, columns * width, 550 * places::SCALE}, toInt32(width), toInt32(height));
    kingWeaponList->setEnableMouseWheel(true);
    btnQuest->setTip(Ref<IToolTip>(&ActivityTip::instance()), text("kingWeaponTip"));
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_KING_BUY_VIEW); };
    showSeries(0);
}

void KingWeaponBuyView::setUserData(const Value& rights) {
    BaseObject::setUserData(rights);
    seriesList->markIndex(0);
    // The items decide on their buttons while they are filled, so a new answer takes effect only
    // by filling them again.
    showSeries(0);
}

void KingWeaponBuyView::onSeriesRow(const Ref<TextButton>& row, int index) {
    row->setLabel(lang(series_[static_cast<size_t>(index)] + "_series"));
}

void KingWeaponBuyView::showSeries(int index) {
    List<Ref<WeaponVO>> shown = List<Ref<WeaponVO>>::of();
    // The cast turns a negative index into a huge one, so this single check covers -1, an index
    // past the end and a shop without weapons. The weapon list then becomes empty.
    if (static_cast<size_t>(index) < series_.size())
        for (const Ref<WeaponVO>& weapon : weapons_)
            if (weapon->series == series_[static_cast<size_t>(index)]) shown.push(weapon);
    kingWeaponList->setUserData(shown);
}

} // namespace qm
