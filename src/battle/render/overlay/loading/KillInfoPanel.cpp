/*
 * Turns kill records into rows of icons and names, aligned to the right. `KillInfoPanel` keeps a
 * growing pool of rows and gives each a record or an empty value; `KillInfoItem` clears itself,
 * fills its parts from the record and lays them out side by side. Rows are reused, so whatever a
 * record doesn't set must be cleared first.
 */
#include "battle/render/overlay/loading/KillInfoPanel.h"

#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "loading/LoadManager.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"

namespace qm {

// --- One kill ----------------------------------------------------------------------------------------------------

static Ref<TextField> nameField() {
    auto field = make<TextField>("", TextFormat{.size = 16});
    // The field's width must follow its text, because `layOut` puts the next part right behind it.
    field->setAutoSize(AutoSize::left);
    return field;
}

KillInfoItem::KillInfoItem()
    : BaseObject(nullptr, false),
      headShot_(make<Picture>()),
      streak_(make<Picture>()),
      weapon_(make<Picture>()),
      killer_(nameField()),
      dead_(nameField()) {
    // The order here is the order on screen, as `layOut` walks the children from left to right.
    for (const Ref<DisplayObject>& part :
         {Ref<DisplayObject>(headShot_), Ref<DisplayObject>(streak_), Ref<DisplayObject>(killer_),
          Ref<DisplayObject>(weapon_), Ref<DisplayObject>(dead_)})
        add(part);
}

void KillInfoItem::clear() {
    killer_->setText("");
    dead_->setText("");
    for (const Ref<Picture>& picture : {headShot_, streak_, weapon_}) picture->setBitmap({});
}

/// The picture of that name, or none when no bundle holds it.
static Ref<Bitmap> icon(const std::string& name) {
    return Symbols::instance().has(name) ? LoadManager::getBmpD(name) : Ref<Bitmap>();
}
// Suicides and deadly falls share one icon. "paw" and an empty name pass unchanged; others get the
// prefix, so "knife" becomes "icon.kill_knife".
static std::string weaponIcon(const std::string& weapon) {
    if (weapon == KillTypeConstants::TYPE_SUICIDE || weapon == KillTypeConstants::TYPE_FALLDEAD)
        return KillTypeConstants::TYPE_SUICIDE;
    return weapon == "paw" || weapon.empty() ? weapon : "icon.kill_" + weapon;
}

void KillInfoItem::setUserData(const Value& kill) {
    BaseObject::setUserData(kill);
    clear();
    if (kill.none()) return;
    weapon_->setBitmap(icon(weaponIcon(kill["killWeapon"].toText())));
    if (kill["killType"].toText() == "head") headShot_->setBitmap(icon("icon.new_baotou"));
    // A count of 3 asks for "icon.kill3"; 0 and 1 show no streak icon.
    if (const int32_t count = kill["lianshaCount"].toInt32(); count > 1)
        streak_->setBitmap(icon("icon.kill" + toText(count)));
    const auto colour = [](const Value& team) {
        // Any team other than 1 gets the second colour.
        return team.toInt32() == 1 ? OverlayConstants::COLOR1 : OverlayConstants::COLOR2;
    };
    killer_->setText(kill["killer"].toText());
    killer_->setColour(colour(kill["killerTeam"]));
    dead_->setText(kill["dead"].toText());
    dead_->setColour(colour(kill["deadTeam"]));
    layOut();
}

void KillInfoItem::layOut() {
    double x = 0, height = 0;
    // The tallest part sets the line's height, and the others are centred on it: a part 16 high in
    // a line of 20 gets y = 2.
    for (const Ref<DisplayObject>& part : children()) height = std::max(height, part->height());
    for (const Ref<DisplayObject>& part : children()) {
        part->setPosition(x, (height - part->height()) / 2);
        x += part->width();
    }
}

// --- The list ----------------------------------------------------------------------------------------------------

void KillInfoPanel::setUserData(const Value& kills) {
    constexpr double gap = 2;
    BaseObject::setUserData(kills);
    // Records past the fifth are ignored; the first ones in the list are shown.
    const int count = std::min(kills.size(), _maxItems);
    while (std::ssize(_items) < count) {
        _items.push_back(make<KillInfoItem>());
        add(_items.back());
    }
    int place = 0;
    double y = 0;
    for (const Ref<KillInfoItem>& row : _items) {
        // Rows without a record get an empty value, which blanks them. With five rows and two
        // kills, the last three are cleared.
        row->setUserData(place < count ? kills[place] : Value());
        // Read after `setUserData`, since the width depends on the new contents. The negative x
        // makes the row end at the panel's x.
        row->setPosition(-row->width(), y);
        y += row->height() + gap;
        ++place;
    }
}

} // namespace qm
