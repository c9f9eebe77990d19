/*
 * Shows one weapon pack per tab and asks for the chosen one on "OK". `selectTab` fills the four
 * item views from `weapons` and notes the pack's number in `_index`, which `onSure` then uses. The
 * last choice lies in `Statics`, outside the view, where `refresh` and `built` find it.
 */
#include "battle/render/overlay/PackageView.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(QiangItemView)
RECORD_TABLE(BombItemView)
RECORD_TABLE(PackageView)

// --- Weapons -----------------------------------------------------------------------------------------------------

/// Shows a weapon's picture and name, or nothing for null.
static void show(const Ref<WeaponVO>& weapon, PicContainer& picture, TextField& name) {
    // Cleared first, so that null leaves no picture of the previous pack.
    picture.clear();
    if (weapon) picture.setUrl(weapon->smallUrl(), weapon->smallUrl_backup());
    name.setText(weapon ? text(weapon->name) : "");
}

void QiangItemView::initData(const Ref<WeaponVO>& weapon) { show(weapon, *image, *txtName); }

void BombItemView::initData(const Ref<WeaponVO>& grenade, const Ref<WeaponVO>& flashBomb,
                            const Ref<WeaponVO>& smokeBomb) {
    for (const Ref<PicContainer>& picture : {pic0, pic1, pic2}) picture->fitToBg = picture->keepScale = true;
    show(grenade, *pic0, *txtName0);
    show(flashBomb, *pic1, *txtName1);
    show(smokeBomb, *pic2, *txtName2);
}

// --- The choice --------------------------------------------------------------------------------------------------

PackageView::Statics& PackageView::s() { return perWorker<Statics>(); }

void PackageView::built() {
    BaseObject::built();
    const int packs = static_cast<int>(tab->btnArr().size());
    std::vector<std::string> labels;
    for (int i = 1; i <= packs; ++i) labels.push_back(lang("package" + toText(i)));
    tab->setLabels(labels);
    // Attached before the index is set, so that the first selection can already fill the view.
    tab->selectedHandler = bind(this, &PackageView::selectTab);
    tab->setIndex(s()._lastIndex);
    btnOk->setLabel(lang("confirm"));
    btnOk->clickHandler = bind(this, &PackageView::onSure);
    // With no packs at all the tabs stay enabled. Otherwise each tab without a pack is disabled.
    if (weapons.size() == 0) return;
    for (int i = 0; i < packs; ++i)
        if (!weapons.getValue(toText(i + 1))) tab->disable(i);
}

void PackageView::refresh() { tab->setIndex(s()._lastIndex); }

void PackageView::selectTab(int index) {
    // Tabs count from 0, packs from 1: tab 2 shows pack "3".
    _index = index + 1;
    const Ref<PackageVO> pack = weapons.getValue(toText(_index));
    if (!pack) {
        // The items of the previous pack stay in view, though `_index` already names the missing
        // one.
        dispatchEvent(make<Event>(PACKAGE_NULL_EVENT, true));
        return;
    }
    weapon0->initData(pack->primaryWeapon);
    weapon1->initData(pack->secondaryWeapon);
    weapon2->initData(pack->meleeWeapon);
    weapon3->initData(pack->grenade, pack->flashBomb, pack->somkeBomb);
}

void PackageView::onSure() {
    // Noted before the check, so the tab is remembered even if no change is asked for.
    s()._lastIndex = _index - 1;
    const Ref<PackageVO> pack = weapons.getValue(toText(_index));
    // A missing pack, or one without a melee weapon, is not requested.
    if (pack && pack->meleeWeapon) QMThreadProxy::instance().renderThread()->uiManager->changePackage(_index);
}

void PackageView::onSelectPackIndex(int32_t index) { s()._lastIndex = index - 1; }

void PackageView::dispose() {
    // Outlives the view, so without this the next one would open at the old tab.
    s()._lastIndex = 0;
    destroy();
}

} // namespace qm
