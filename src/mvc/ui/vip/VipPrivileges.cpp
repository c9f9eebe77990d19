/*
 * Draws the VIP privileges in two ways: as icons for the player's tier, greyed where they aren't
 * granted, and as a table that compares tiers 1 to 4. A list row plus 1 is the privilege's number,
 * which selects the picture, the language text and the case in `isGranted` or
 * `VipCompareItem::render`. The panels set the type of a `VipPrivilegeItem` before they call its
 * `render`, which branches on it. The icons share one `VipToolTip`, whose box is measured from its
 * text.
 */
#include "mvc/ui/vip/VipPrivileges.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(VipToolTip)
RECORD_TABLE(VipPrivilegeItem)
RECORD_TABLE(VipPrivilegePanel)
RECORD_TABLE(VipCompareItem)
RECORD_TABLE(VipComparePanel)

namespace {

// Starts at 1 because the numbers equal the list row + 1 and the suffix of the `viptq` language
// keys. Inserting or reordering entries would pair privileges with the wrong texts and pictures.
enum Privilege { BADGE = 1, ROOM, LADDER, COINS, MAGAZINES, SPRAYS, DISCOUNT, ARMOUR, HEALTH, GIFT };

const PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }

} // namespace

// --- The tip -----------------------------------------------------------------------------------------------------

VipToolTip& VipToolTip::instance() {
    struct Held {
        // This Ref keeps the tip alive between showings, while the Refs made from the returned
        // reference, as in `render`, come and go.
        Ref<VipToolTip> tip = make<VipToolTip>();
    };
    return *perWorker<Held>().tip;
}

void VipToolTip::built() {
    BaseObject::built();
    txtContent->setMultiline(true);
    txtContent->setWordWrap(true);
}

// Measures from the inside out, so the text must be set first. With a text 40 high, the field
// becomes 50 and the background 65 high; the box then starts at y = -65 and the text at -65 + (65
// - 40) / 2 = -52.5.
void VipToolTip::setData(const Value& markup) {
    constexpr double below = 10, around = 15;
    txtContent->setMarkup(markup.toText());
    txtContent->setHeight(txtContent->textHeight() + below);
    uiBackground->setHeight(txtContent->height() + around);
    uiBackground->setY(-uiBackground->height()); // the lower edge stays
    txtContent->setY(uiBackground->y() + (uiBackground->height() - txtContent->textHeight()) / 2);
}

// Converts to the layer's coordinates and stops the box at the right edge: with a `WIDTH` of 1000,
// a background 200 wide and a scale of 1.5, x is at most 700. The last two parameters aren't used.
void VipToolTip::setPosition(int x, int y, int, int) {
    const Ref<Sprite>& layer = UIManager::s().ALERT_CONTAINER;
    const double scale = UIManager::instance().lobbyScale();
    setScale(scale);
    BaseObject::setPosition(std::min(x - layer->x(), UIManager::s().WIDTH - uiBackground->width() * scale),
                            y - layer->y());
}

void VipToolTip::show() { UIManager::s().ALERT_CONTAINER->add(Ref(this)); }

// Call this before `setData`: a new width changes how the text wraps, and only `setData` measures
// the heights.
void VipToolTip::setTxtWidth(double width) {
    constexpr double aside = 20;
    txtContent->setWidth(width);
    uiBackground->setWidth(width + aside);
}

// --- One privilege -----------------------------------------------------------------------------------------------

void VipPrivilegeItem::built() {
    BaseObject::built();
    uiImage->fitToBg = uiImage->keepScale = true;
}

void VipPrivilegeItem::render(int row) {
    const int privilege = row + 1;
    setTip(Ref<IToolTip>(&VipToolTip::instance()), lang("viptq" + toText(privilege)));
    if (type == TYPE_COMPARE) return showName(privilege);
    // Without a tier the pictures of tier 1 are shown, and they are grey because `isGranted`
    // refuses tier 0.
    const int32_t tier = std::max(1, player().vipAdvance());
    uiImage->setUrl(VipAdvanceVO::getUrl(privilege, tier), VipAdvanceVO::getUrl_backup(privilege, tier));
    // The empty list matters when a cell is drawn again: it takes off the grey once the player has
    // gained the privilege.
    uiImage->setFilters(isGranted(privilege) ? std::vector<Filter>{} : std::vector<Filter>{Button::DISABLE_FILTER});
}

/// Shows the privilege's icon, and its name from the language table. The picture file also contains a text beside the
/// icon, which doesn't fit into the cell and is cut off.
void VipPrivilegeItem::showName(int privilege) {
    uiImage->fitToMin = uiImage->alignCenter = false;
    uiImage->setViewport(Rect{0, 0, uiImage->content->width(), uiImage->content->height()});
    uiImage->setUrl(VipAdvanceVO::getUrlWithOutValue(privilege), VipAdvanceVO::getUrlWithOutValue_backup(privilege));
    // The part before the full-width colon is the name; the tip shows the whole text. Without a
    // colon, `find` returns npos and `substr` keeps everything.
    const std::string says = lang("viptq" + toText(privilege));
    if (const auto name = content->child<TextField>("txtName")) name->setText(says.substr(0, says.find("：")));
}

bool VipPrivilegeItem::isGranted(int privilege) {
    const Ref<VipAdvanceVO> tier = VipAdvanceConfig::getVO(player().vipAdvance());
    // A lapsed membership grants nothing, even while its tier is still recorded.
    if (player().vipAdvance() <= 0 || player().vipIsTimeout() || !tier) return false;
    // A value above 0 in the tier's row grants the privilege. Numbers without a case count as
    // granted by a running membership.
    switch (privilege) {
    case LADDER: return tier->ladderscore > 0;
    case COINS: return tier->expandgb > 0;
    case MAGAZINES: return tier->danxia > 0;
    case SPRAYS: return tier->paint > 0;
    case ARMOUR: return tier->ac > 0;
    case HEALTH: return tier->hp > 0;
    case GIFT: return tier->lb > 0;
    default: return true;
    }
}

void VipPrivilegePanel::built() {
    BaseObject::built();
    list->renderHandler = bind(this, &VipPrivilegePanel::onRow);
    list->setRenderClass(RenderClass::of<VipPrivilegeItem>());
    // Set last, so that the handler and the cell class are already known when the list gets its
    // rows.
    list->setLength(VipAdvanceConfig::PRIVILEGE_NUM);
}

void VipPrivilegePanel::onRow(const Ref<VipPrivilegeItem>& item, int row) {
    item->type = VipPrivilegeItem::TYPE_PRIVILEGE;
    item->render(row);
}

// --- The comparison ----------------------------------------------------------------------------------------------

/// Shows a text of one or two lines in the middle of the cell.
void VipCompareItem::showValue(const std::string& text) {
    // The height is read after the text is set, because it depends on the number of lines. The 6
    // moves the text down by 3: in a cell 40 high, a text 20 high goes to y = 13 instead of 10.
    txtValue->setText(text);
    constexpr double belowLine = 6;
    txtValue->setY((content->height() - txtValue->textHeight() + belowLine) / 2);
}
// Relies on `render` having cleared the text and hidden both marks, since it sets just one of
// them.
void VipCompareItem::showAmount(int32_t amount) {
    if (amount == 0) uiNot->setVisible(true);
    else showValue(toText(amount));
}

void VipCompareItem::render(int number, int row) {
    const Ref<VipAdvanceVO> tier = VipAdvanceConfig::getVO(number);
    if (!tier) return;
    // Resets the cell first, because the cases below don't hide what another one has shown. A cell
    // drawn again could otherwise keep an old mark or text.
    showValue("");
    uiYes->setVisible(false);
    uiNot->setVisible(false);
    // Rounds to tenths of a percent: 0.07 becomes 7 %, not 7.000000000000001 %.
    const auto percent = [](double share) { return toText(std::round(share * 1000) / 10) + "%"; };
    switch (row + 1) {
    case BADGE:
    case DISCOUNT: return uiYes->setVisible(true);
    case ROOM: return uiYes->setVisible(tier->room == 1);
    // A `ladderscore` of 2 reads 10%. A 0 reads 0% here, whereas `showAmount` would show the
    // `uiNot` mark for it.
    case LADDER: return showValue(toText(tier->ladderscore * 5) + "%");
    case COINS: return showValue(percent(tier->expandgb));
    case MAGAZINES: return showAmount(tier->danxia);
    case SPRAYS: return showAmount(tier->paint);
    case ARMOUR: return showAmount(tier->ac);
    case HEALTH: return showAmount(tier->hp);
    case GIFT: {
        // A tier without a gift (0) and an id that yields no commodity both end in the `uiNot`
        // mark.
        const Ref<CommodityVO> gift = tier->lb ? PropConfig::instance().getCommodity(tier->lb) : Ref<CommodityVO>();
        if (gift) showValue(gift->displayName());
        else uiNot->setVisible(true);
    }
    }
}

void VipComparePanel::built() {
    BaseObject::built();
    list_t->renderHandler = bind(this, &VipComparePanel::onPrivilege);
    list_t->setRenderClass(RenderClass::of<VipPrivilegeItem>());
    list_t->setLength(VipAdvanceConfig::PRIVILEGE_NUM);
    int tier = 0;
    for (const Ref<BaseList>& column : {list_1, list_2, list_3, list_4}) {
        // The counter is raised while the lambda is made and the result is stored in it, so the
        // columns keep the tiers 1 to 4. A capture by reference would point to a local variable
        // that is gone when rows are drawn later.
        column->renderHandler = [tier = ++tier](const Ref<BaseObject>& cell, int row) {
            cell.as<VipCompareItem>()->render(tier, row);
        };
        column->setRenderClass(RenderClass::of<VipCompareItem>());
        column->setLength(VipAdvanceConfig::PRIVILEGE_NUM);
    }
    tier = 0;
    for (const Ref<TextField>& title : {txtn_1, txtn_2, txtn_3, txtn_4})
        title->setText(lang("vipName" + toText(++tier)));
    markOwn();
}

void VipComparePanel::markOwn() {
    int tier = 0;
    // Sets all four marks, so the old one disappears when the player's tier rises. At tier 0 no
    // column is marked.
    for (const Ref<Clip>& mark : {own_1, own_2, own_3, own_4}) mark->setVisible(++tier == player().vipAdvance());
}

void VipComparePanel::onPrivilege(const Ref<VipPrivilegeItem>& item, int row) {
    item->type = VipPrivilegeItem::TYPE_COMPARE;
    item->render(row);
}

} // namespace qm
