/*
 * Keeps a list of recent kills and draws one row for each. appendKillText() gets a row from
 * takeItem(), fills it and gives it 8 seconds; update() counts the lives down, hides expired rows
 * and has render() stack the visible ones. Hidden rows stay in the list for reuse, so its order,
 * not its length, tells what is newest. Pictures are looked up in a set loaded in initResource(),
 * and a failed lookup just leaves its place in the row empty.
 */
#include "battle/render/hud/KillInformationListView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

// --- A row -------------------------------------------------------------------------------------------------------

KillInformationItem2::KillInformationItem2() : killer(make<BitmapText>(16)), death(make<BitmapText>(16)) {}

// Builds the row from right to left: victim, weapon, killer. The weapon must be set before this
// call, as its width decides where the killer's name ends; without one, the two names touch.
void KillInformationItem2::setPosition(double x, double y) {
    ListItem2::setPosition(x, y);
    Placing::right(death, x, y);
    Placing::right(killer, death->x - (weapon ? weapon->width() : 0), y);
}

void KillInformationItem2::renderImages() {
    _images->reset();
    if (!_visible) return;
    // Puts a picture to the left of `right` and returns its left edge. A missing picture returns
    // `right` unchanged, so it leaves no gap.
    auto add = [this](const Ref<Image2D>& image, double right) {
        if (!image) return right;
        Placing::left(image, right - image->width(), _y);
        _images->addImage(*image);
        return image->x;
    };
    add(weapon, death->x);
    // The inner call runs first: the streak stands directly left of the killer, and the kind of
    // kill left of that, or in its place if there is no streak picture.
    add(killType, add(continuousKill, killer->x));
}

void KillInformationItem2::renderTexts() {
    _texts->reset();
    if (!_visible) return;
    addBitmapText(killer);
    addBitmapText(death);
}

// --- The list ----------------------------------------------------------------------------------------------------

void KillInformationListView3D2::initResource() {
    for (const char* prefix : {"kill", KillTypeConstants::TYPE_CROSSWALL_KILL, KillTypeConstants::TYPE_MELEE_KILL,
                               KillTypeConstants::TYPE_GRENADE_KILL, KillTypeConstants::TYPE_HEADSHOT,
                               KillTypeConstants::TYPE_CROSSWALL_HEADSHOT})
        _images.load(OverlayTextureAtlasManager::WEAPON, prefix);
}

void KillInformationListView3D2::start() {
    _itemImages = make<QuadBatch>();
    _itemTexts = make<QuadBatch>();
    _root->addChild(_itemImages);
    _root->addChild(_itemTexts);
    resize();
}

/// Places the list and enlarges it on a small screen.
void KillInformationListView3D2::resize() {
    const double width = OverlayUIManager::instance().rX;
    // Rows are placed with their right end at x = 0, so the root marks the right edge of the list,
    // and scaling makes it grow to the left.
    _root->x = OverlayConstants::s().VIEW_X - Placing::controls().width;
    _root->y = Placing::controls().height;
    // A width of 1280 gives 1.25 and one of 800 gives 1.6. From 1600 up the scale is 1, as it is
    // for 0 or less, which also avoids a division by zero.
    _root->scaleX = _root->scaleY = width <= 0 || width >= 1600 ? 1 : (width >= 1280 ? 1600 : 1280) / width;
}

void KillInformationListView3D2::update() {
    for (const Ref<KillInformationItem2>& item : _items) {
        if (!item->visible()) continue;
        // Clamped to 0, so the exact comparison in the next line is sure to match.
        item->life = std::max(0.0, item->life - OverlayUIManager::instance().deltaTime);
        if (item->life == 0) item->setVisible(false);
    }
    render();
}

void KillInformationListView3D2::render() {
    constexpr double first = 30, step = 55;
    _itemImages->reset();
    _itemTexts->reset();
    double line = first;
    for (const Ref<KillInformationItem2>& item : _items) {
        if (!item->visible()) continue;
        // The position comes before the batches are gathered, since the pictures are laid out from
        // it. Hidden rows take no line, so the later ones close up.
        item->setPosition(0, line);
        _itemImages->addQuadBatch(item->images());
        _itemTexts->addQuadBatch(item->texts());
        line += step;
    }
}

// --- A kill ------------------------------------------------------------------------------------------------------

void KillInformationListView3D2::appendKillText(const std::string& killer, uint32_t killerTeam, const std::string& dead,
                                                uint32_t deadTeam, const std::string& killWeapon,
                                                const std::string& killType, int32_t lianshaCount) {
    constexpr int32_t longestStreak = 10;
    constexpr double life = 8000;
    const Ref<KillInformationItem2> item = takeItem();
    item->setVisible(true);
    item->life = life;
    // A reused row still holds the pictures of its former kill, so all three are assigned, even
    // when the lookup finds nothing.
    item->weapon = weaponImage(killWeapon);
    item->killType = _images.find(killType);
    // A streak of 14 uses the picture "kill10".
    item->continuousKill = _images.find("kill" + toText(std::min(lianshaCount, longestStreak)));
    setName(*item->killer, killer, killerTeam);
    setName(*item->death, dead, deadTeam);
    _needRender = true;
}

/// Returns a hidden item, or a new one if all show. Hides the oldest item first when too many show.
Ref<KillInformationItem2> KillInformationListView3D2::takeItem() {
    constexpr int64_t most = 10;
    auto isShown = [](const Ref<KillInformationItem2>& item) { return item->visible(); };
    // Each row starts with the same life, so the least life left marks the oldest. Hidden rows
    // count as infinite and can't be picked. As a row is freed at 10, the list never grows beyond
    // 10.
    if (std::ranges::count_if(_items, isShown) >= most) {
        const auto oldest = std::ranges::min_element(
            _items, {}, [](const Ref<KillInformationItem2>& item) { return item->visible() ? item->life : INFINITY; });
        (*oldest)->setVisible(false);
    }
    const auto hidden = std::ranges::find_if_not(_items, isShown);
    if (hidden == _items.end()) return _items.emplace_back(make<KillInformationItem2>());
    // Moves the reused row to the end and keeps the order of the others, so the newest kill is
    // drawn last.
    std::rotate(hidden, std::next(hidden), _items.end());
    return _items.back();
}

Ref<Image2D> KillInformationListView3D2::weaponImage(const std::string& weapon) const {
    // These words are not ids of weapons, so they are handled before the lookup in the
    // configuration. An unknown id is logged, and the row then shows no weapon.
    if (weapon == KillTypeConstants::TYPE_SUICIDE || weapon == KillTypeConstants::TYPE_FALLDEAD)
        return _images.find("kill_zisha");
    if (weapon == "paw" || weapon == "0") return _images.find("kill_paw");
    if (const Ref<WeaponVO> known = PropConfig::instance().weapons.getValue(weapon))
        return _images.find("kill_" + known->name);
    debugLine("!!!!!!!Unknown weapon error!!!!!!!! weapon: " + weapon);
    return {};
}

void KillInformationListView3D2::setName(BitmapText& text, const std::string& name, uint32_t team) {
    constexpr uint32_t selfColor = 0x00FF00;
    constexpr int32_t longest = 17;
    const Ref<QMRenderPlayer>& local = BattleLink::info().localPlayer;
    // The player is recognised by name, and may not exist yet. The own name gets its colour
    // whatever the team.
    const bool isSelf = local && local->playerBattleVo->player->name == name;
    text.setColour(isSelf ? selfColor : team == 1 ? OverlayConstants::COLOR1 : OverlayConstants::COLOR2);
    text.setText(OverlayUIManager::maxString(name, longest));
}

} // namespace qm
