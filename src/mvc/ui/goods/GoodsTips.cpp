/*
 * Builds the cards that describe goods, one sort for weapons and one for everything else. The
 * shared base supplies the ground picture, name, description and the line at the top right; each
 * subclass constructor stacks these from the top down. Heights are known only once the text is
 * set, so each part is placed from the measured size of the one before, and the ground is sized
 * after the text.
 */
#include "mvc/ui/goods/GoodsTips.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "constants/AssetsConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/AtPointer.h"
#include "mvc/ui/common/places.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/Picture.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

namespace {

constexpr double left = 5, textTop = 25;
constexpr uint32_t paper = 0xE3DCAB;

Ref<VLabel> label(const std::string& words, uint32_t colour) { return make<VLabel>(0, 0, 12, colour, words, "SimSun"); }
Ref<Picture> picture(const std::string& name) {
    return make<Picture>(LoadManager::getBitmapByClass("ui", name, std::string(AssetsConstants::RES_UI_KEY)));
}
// Falls back to an empty sprite when the asset can't be had, so callers may use the result without
// a null check.
Ref<DisplayObject> object(const std::string& name) {
    Ref<DisplayObject> made = LoadManager::getObject("ui", name, std::string(AssetsConstants::RES_UI_KEY));
    return made ? made : make<Sprite>();
}

/// A rating from 0 to 100 with its caption, and a bar from `barX` on.
struct Progress : BaseSprite {
    Progress(const std::string& caption, int32_t value, double barX) {
        const auto title = label(caption, 0xFFFFFF), number = label(toText(value), 0xFFFFFF);
        const auto frame = object("ui.wp.ProContainer");
        const auto bar = picture("ui.wp.Pro");
        frame->setWidth(119);
        // Puts the lower edge of the frame level with the lower edge of the caption, whatever the
        // frame's height.
        frame->setPosition(barX, title->height() - frame->height());
        bar->setPosition(frame->x() + 3, frame->y() + 2.5);
        // A value of 100 gives the full 115, which fits the 119 wide frame from its offset of 3; a
        // value of 60 gives 69.
        bar->setWidth(value / 100.0 * 115);
        bar->setHeight(frame->height() - 5);
        number->setPosition(frame->x() + frame->width() + 7, 0);
        number->setShadowFilter(1, 120, 0, 4, 2);
        // The frame goes in before the bar, so that the bar is drawn in front of it.
        for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{title, frame, bar, number})
            add(part);
    }
};

// The pointer to member lets one loop read a different field of the weapon for each row.
struct Rating {
    const char* caption;
    double WeaponData::* value;
};
constexpr Rating gunRatings[] = {{"weapon_info_damage", &WeaponData::killability_s},
                                 {"weapon_info_moti", &WeaponData::flexible_s},
                                 {"weapon_info_acc", &WeaponData::accurate_s},
                                 {"weapon_info_frate1", &WeaponData::fRate_s},
                                 {"weapon_info_pen", &WeaponData::penetrate_s}};
constexpr Rating grenadeRatings[] = {{"weapon_info_damage", &WeaponData::killability_s},
                                     {"weapon_info_scope", &WeaponData::scope_s}};
constexpr Rating knifeRatings[] = {{"weapon_info_damage", &WeaponData::killability_s},
                                   {"weapon_info_moti", &WeaponData::flexible_s},
                                   {"weapon_info_frate", &WeaponData::fRate_s},
                                   {"weapon_info_scope", &WeaponData::scope_s},
                                   {"weapon_info_fdis", &WeaponData::distance_s}};

// The spans refer to constants with static storage, so they stay valid after the return. A type
// that matches nothing gets an empty span, and hence no rows.
std::span<const Rating> ratingsOf(int32_t type) {
    if (CommodityTypeConstants::isGun(type)) return gunRatings;
    if (CommodityTypeConstants::isThrown(type)) return grenadeRatings;
    if (type == CommodityTypeConstants::KNIFE) return knifeRatings;
    return {};
}

// Picks the largest unit of which more than one is left. With `remainDays()` at 1 the text is in
// hours, and with `remainHours()` at 1 it is in minutes. A negative end date means no end, so it
// must be tested before the comparison with the clock, which would call it expired.
std::string validity(const CommodityVO& goods) {
    if (goods.endDate < 0) return text("forever");
    // An end equal to the server's time already counts as expired.
    if (!(goods.endDate > QMGameEngine::getServerTime())) return text("expired");
    if (goods.remainDays() > 1) return text("left_days", toText(goods.remainDays()));
    if (goods.remainHours() > 1) return text("left_hours", toText(goods.remainHours()));
    return text("left_mins", toText(goods.remainMinuts()));
}

} // namespace

// --- What both have ----------------------------------------------------------------------------------------------

Ref<GoodsTip> GoodsTip::of(const Ref<CommodityVO>& goods, int32_t scene) {
    // The cast gives null for goods that aren't a weapon, and that alone decides which card is
    // made.
    const Ref<WeaponVO> weapon = goods.as<WeaponVO>();
    const Ref<GoodsTip> tip =
        weapon ? Ref<GoodsTip>(make<WeaponTipView>(weapon, scene)) : Ref<GoodsTip>(make<DaojuTipView>(goods, scene));
    tip->setCached(true);
    return tip;
}

void GoodsTip::showAtPointer() { AtPointer::show(Ref(this), places::SCALE); }

// The ground is added first, so it lies behind all that the subclasses add later.
GoodsTip::GoodsTip() : ground_(object("ui.goods.Tip")) {
    add(ground_);
    setEnable(false); // clicks go through the card to what lies below
}

void GoodsTip::addName(const std::string& name, double y) {
    const auto title = make<VLabel>(0, 0, 12, 0xCFE2E0, name);
    title->setFilters({Filter::glow(0x0B0A0A, 1, 5, 5, 3)});
    title->setPosition(left, y);
    add(title);
}

double GoodsTip::addDescription(const std::string& description) {
    TextFormat format;
    format.font = "SimSun";
    format.size = 12;
    format.colour = paper;
    format.leading = 4;
    const auto area = make<TextField>("", format);
    area->setMultiline(true);
    area->setWordWrap(true);
    area->setWidth(200);
    area->setText(description);
    // Font size 12 and leading 4 make 16 a line, so the field gets 2 spare for each line: a text
    // 48 high gets a field of 54.
    area->setHeight(area->textHeight() + 2 * std::ceil(area->textHeight() / 16));
    area->setPosition(left, textTop);
    add(area);
    // Leaves out the spare height, so the callers' layout follows the text and not the field.
    return area->textHeight();
}

void GoodsTip::addValidity(const CommodityVO& goods) { alignRight(label(validity(goods), paper)); }

// Needs the object's final width, so set its text or scale before the call.
void GoodsTip::alignRight(const Ref<DisplayObject>& object) {
    object->setPosition(ground_->width() - object->width() - 10, 3);
    add(object);
}

// --- Weapons -----------------------------------------------------------------------------------------------------

WeaponTipView::WeaponTipView(const Ref<WeaponVO>& weapon, int32_t scene) {
    addName(weapon->displayName(), 2);
    // In the store the corner shows a level only if the player is below it; without a player it
    // stays empty.
    if (scene != STORE_SCENE) addValidity(*weapon);
    else if (const auto& player = QMGameEngine::s().chaPlayer; player && weapon->levelLimit > player->level)
        addLevelLimit(weapon->levelLimit);
    // With a description 48 high, the ratings start at 25 + 48 + 15 = 88.
    const double bottom = addRatings(*weapon, textTop + addDescription(weapon->description()) + 15);
    // Must come before the badge, which is placed from the ground's lower edge.
    ground_->setHeight(bottom + 15);
    if (weapon->level == 0) return;
    const auto badge = picture("ui.ladder.wl" + toText(weapon->level));
    badge->setPosition(ground_->width() - badge->width() - 2, ground_->height() - badge->height() - 2);
    add(badge);
}

void WeaponTipView::addLevelLimit(int32_t level) {
    const auto words = label(text("lvl_" + toText(level)) + " " + text("can_buy"), 0xFA4358);
    const auto rank = picture("ui.level." + LevelInfo::getRank(level));
    // Comes before the rank is placed, as the rank stands to the left of the final position of the
    // words.
    alignRight(words);
    // Leaves 20 for the height: a picture 40 high is scaled by 0.5. At y = 3 it ends at 23, above
    // the text at 25.
    rank->setScale((textTop - 5) / rank->height()); // small enough to fit above the description
    rank->setPosition(words->x() - 3 - rank->width(), 3);
    add(rank);
}

double WeaponTipView::addRatings(const WeaponVO& weapon, double top) {
    constexpr double gap = 5;
    // Starts one gap above `top`, so the first row lands exactly on `top`.
    double bottom = top - gap, widest = 0;
    // A first pass makes labels only to measure them. Every row then gets the same bar position,
    // so the bars line up: with a widest caption of 40 they start at 45.
    for (const Rating& rating : ratingsOf(weapon.type))
        widest = std::max(widest, label(text(rating.caption), 0)->width());
    for (const Rating& rating : ratingsOf(weapon.type)) {
        const auto row = make<Progress>(text(rating.caption), toInt32(weapon.*rating.value), widest + 5);
        row->setPosition(left, bottom + gap);
        add(row);
        bottom = row->y() + row->height();
    }
    // Only guns have the extra line for ammunition; it becomes the lower edge from which the
    // card's height is set.
    return CommodityTypeConstants::isGun(weapon.type) ? addAmmunition(weapon, bottom + gap) : bottom;
}

double WeaponTipView::addAmmunition(const WeaponVO& weapon, double top) {
    constexpr uint32_t colour = 0x95DADE;
    const auto caption = label(text("weapon_info_ammo"), colour);
    const auto rounds = label(toText(weapon.clipCapacity) + "/" + toText(weapon.bulletsCarryingCapacity), colour);
    caption->setPosition(left, top);
    rounds->setPosition(left + caption->width() + 6, top);
    add(caption);
    add(rounds);
    return top + caption->height();
}

// --- Other goods -------------------------------------------------------------------------------------------------

DaojuTipView::DaojuTipView(const Ref<CommodityVO>& goods, int32_t scene) {
    // Without goods the card has just its ground, and the creator fills it through `showName`.
    if (!goods) return;
    showName(goods->displayName(), goods->description());
    const int32_t type = goods->type;
    // Other types get no line about validity, even when the player owns them.
    const bool lasts = CommodityVO::isRole(type) || CommodityVO::isEvil(type) || CommodityVO::isEquipment(type);
    if (lasts && scene != STORE_SCENE) addValidity(*goods);
}

// Call it once per card: each call adds new labels and removes none.
void DaojuTipView::showName(const std::string& name, const std::string& description) {
    addName(name, 2);
    const double bottom = textTop + addDescription(description) + 10;
    // The ground only grows. A text 48 high needs 25 + 48 + 10 = 83, and a ground that is already
    // higher keeps its height.
    if (bottom > ground_->height()) ground_->setHeight(bottom);
}

} // namespace qm
