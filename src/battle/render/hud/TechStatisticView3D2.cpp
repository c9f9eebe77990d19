/*
 * Shows a panel with a header for one player and a weapon, and below it a list of player rows.
 * updateTechStatistic and the survival variant's updateTop put data into the header and into rows
 * that are kept and used again. render then resets three batches and fills them from that state,
 * letting each row contribute its own pictures and texts. initResource must run before start,
 * because the layout needs the background's size.
 */
#include "battle/render/hud/TechStatisticView3D2.h"

#include "battle/protocol/frame/StatusData.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/PlayerListView3D2.h"
#include "battle/render/hud/TechStatisticListItem2.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/PropConfig.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

namespace {
using Atlases = OverlayTextureAtlasManager;
constexpr int32_t LONGEST_NAME = 17;

Ref<Image2D> panelPicture(const std::string& name) { return Atlases::picture(Atlases::TOP_PANEL, name); }
} // namespace

Ref<BitmapText> TechStatisticView3D2::makeText() { return make<BitmapText>(14, 0xF09901); }

// --- What it is made of ------------------------------------------------------------------------------------------

void TechStatisticView3D2::initResource() {
    _bgImage = panelPicture("TechStatisticBg");
    _itemBgImage = panelPicture("TechStatisticItemBg");
    _starImage = panelPicture("TechStatisticStar_new");
    _rankImages.load(Atlases::TOP_PANEL, "r_");
    _weaponImages.load(Atlases::WEAPON, "bottom_", true);
    // One weapon picture is drawn at a time, so they can share a fixed place set here, and render
    // only has to pick one by name.
    for (const auto& [name, image] : _weaponImages) {
        image->x = _bgImage->width() / 2;
        image->y = 95;
    }
}

void TechStatisticView3D2::start() {
    _images = make<QuadBatch>();
    _texts = make<QuadBatch>();
    // Pictures go below what the root already holds and row texts above it.
    _root->addChildAt(_images, 0);
    _root->addChild(_texts);
    _killer = addHeaderText(50, 115);
    _killerHp = addHeaderText(RIGHT, 115);
    resize();
    hide();
}

Ref<BitmapText> TechStatisticView3D2::addHeaderText(double x, double y) {
    const Ref<BitmapText> text = makeText();
    text->x = x;
    text->y = y;
    addBitmapText(text);
    return text;
}

/// The panel's scale, larger on a small screen.
double TechStatisticView3D2::scale() const {
    const double width = OverlayUIManager::instance().rX;
    // A width of 1280 gives 1.25 and 1000 gives 1.2. Widths from 1200 to below 1280, from 1600 on,
    // or still 0 give 1.
    if (width >= 1280 && width < 1600) return 1600 / width;
    return width > 0 && width < 1200 ? 1200 / width : 1;
}

void TechStatisticView3D2::resize() {
    _root->scaleX = _root->scaleY = scale();
    // Keeps the panel's right edge beside the controls: with a view 1000 wide, controls of 100 and
    // a scaled panel of 300, x is 600.
    _root->x = OverlayConstants::s().VIEW_X - Placing::controls().width - _bgImage->width() * scale();
    _root->y = std::floor((OverlayConstants::s().VIEW_Y - _bgImage->height() * scale()) / 2);
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void TechStatisticView3D2::update() {
    // Blanks the panel through alpha while the player list is open, which leaves the state set by
    // show and hide untouched.
    _root->alpha = PlayerListView3D2::isOpen() ? 0 : 1;
    render();
}

void TechStatisticView3D2::render() {
    _images->reset();
    _quadBatch->reset();
    _texts->reset();
    _images->addImage(*_bgImage);
    if (_weapon) addImage(_weaponImages.find("bottom_" + _weapon->name));
    // Right alignment has to be worked out again here, since the width changes with the text.
    _killerHp->x = RIGHT - _killerHp->width();
    // A negative _rank means no rank picture. The pictures are shared with the rows, so the
    // header's place is set right before the picture is added.
    if (const Ref<Image2D> rank = _rank >= 0 ? rankImage(_rank) : Ref<Image2D>()) {
        rank->x = 20;
        rank->y = 116.5;
        _images->addImage(*rank);
    }
    renderItems();
}

void TechStatisticView3D2::renderItems() {
    double y = _itemsY;
    for (const Ref<TechStatisticListItem2>& item : _items) {
        // The row is placed before its batches are fetched, because its pictures and its
        // right-aligned text take their coordinates from that call.
        item->setPosition(_itemsX, y);
        _images->addQuadBatch(item->images());
        _texts->addQuadBatch(item->texts());
        y += _itemsStep;
    }
}

// --- Filling it --------------------------------------------------------------------------------------------------

Ref<Image2D> TechStatisticView3D2::rankImage(int32_t level) const {
    return _rankImages.find(LevelInfo::getRank(level));
}

void TechStatisticView3D2::setHeader(const std::string& name, const std::string& right, int32_t level) {
    _killer->setText(name);
    _killerHp->setText(right);
    // Only the level is kept; render looks up its picture.
    _rank = level;
}

Ref<TechStatisticListItem2> TechStatisticView3D2::makeItem() const {
    return make<TechStatisticListItem2>(_itemBgImage);
}

// Returns the row at the index and makes it visible, creating rows up to it if needed: index 4
// with three rows adds two. The list holds references, so a returned row stays valid when the list
// grows later.
TechStatisticListItem2& TechStatisticView3D2::item(size_t index) {
    while (_items.size() <= index) _items.push_back(makeItem());
    _items[index]->setVisible(true);
    return *_items[index];
}
// Hides the rows left over from a longer list but keeps them for later use.
void TechStatisticView3D2::hideItems(size_t from) {
    for (size_t i = from; i < _items.size(); ++i) _items[i]->setVisible(false);
}

void TechStatisticView3D2::updateTechStatistic(const std::string& weaponId, const std::string& killedPlayerName,
                                               int32_t level, const List<Ref<DamageOrKillData>>& players) {
    // An empty id means no weapon: the right header text is then blank and render draws no weapon
    // picture.
    _weapon = weaponId.empty() ? Ref<WeaponVO>() : PropConfig::instance().weapons.getValue(weaponId);
    setHeader(killedPlayerName, _weapon ? text(_weapon->name) : "", level);
    size_t count = 0;
    players.each([&](const Ref<DamageOrKillData>& player) {
        TechStatisticListItem2& row = item(count++);
        row.name->setText(OverlayUIManager::maxString(player->name, LONGEST_NAME));
        row.rank = rankImage(player->level);
        row.hp->setText(toText(player->hp));
        // Rows are used again, so the star must also be cleared for a player who was not killed.
        row.star = player->killed ? _starImage : Ref<Image2D>();
    });
    // If five rows were shown before and three are filled now, the rows with index 3 and 4 are
    // hidden.
    hideItems(count);
    show();
}

// --- Survival ----------------------------------------------------------------------------------------------------

SurvivalTechStatisticView3D2::SurvivalTechStatisticView3D2() {
    _itemsX = 15;
    _itemsY = 145;
    _itemsStep = 30;
}

void SurvivalTechStatisticView3D2::initResource() {
    TechStatisticView3D2::initResource();
    // Replaced after the base call, so the weapon pictures keep the x taken from the first
    // background, while resize works with the size of this one.
    _bgImage = panelPicture("TechStatistic_survival_bg");
    double y = 40;
    for (int32_t place = 1; place <= 4; ++place) {
        const Ref<Image2D> image = panelPicture("TechStatistic_survival_" + toText(place));
        image->x = 13;
        image->y = y;
        _places.push_back(image);
        // The first place belongs to the header, the others to the rows: y is 40, then 145, 175
        // and 205. These must agree with the row positions in renderItems.
        y = place == 1 ? _itemsY : y + _itemsStep;
    }
}

void SurvivalTechStatisticView3D2::start() {
    TechStatisticView3D2::start();
    _weaponName = addHeaderText(RIGHT, 40);
}

void SurvivalTechStatisticView3D2::resize() {
    TechStatisticView3D2::resize();
    // Overrides the vertical centring of the base call; x and scale stay as set there.
    _root->y = Placing::controls().height;
}

void SurvivalTechStatisticView3D2::update() {
    // Brings the panel back after the hide in start, without waiting for data.
    show();
    TechStatisticView3D2::update();
}

void SurvivalTechStatisticView3D2::render() {
    TechStatisticView3D2::render();
    for (const Ref<Image2D>& place : _places) _images->addImage(*place);
    _weaponName->x = RIGHT - _weaponName->width();
}

Ref<TechStatisticListItem2> SurvivalTechStatisticView3D2::makeItem() const {
    return make<SurvivalTechStatisticListItem2>(_itemBgImage);
}

void SurvivalTechStatisticView3D2::updateTop(const List<Value>& top) {
    // Sorting works on this copy, so the order of the given list is not changed.
    std::vector<Value> players;
    top.each([&players](const Value& player) { players.push_back(player); });
    // Highest points first. The sort is stable, so players with equal points keep the order in
    // which they came: 3, 7, 7 becomes 7, 7, 3 with the two sevens in their former order.
    std::ranges::stable_sort(players, std::greater(), [](const Value& player) { return player["point"].toNumber(); });
    for (size_t i = 0; i < players.size(); ++i) {
        const std::string name = players[i]["name"].toText(), points = players[i]["point"].toText();
        const int32_t level = players[i]["level"].toInt32();
        // The leader goes into the header, so the player at index i fills row i - 1.
        if (i > 0) {
            TechStatisticListItem2& row = item(i - 1);
            row.name->setText(OverlayUIManager::maxString(name, LONGEST_NAME));
            row.hp->setText(points);
            row.rank = rankImage(level);
            continue;
        }
        setHeader(name, points, level);
        const Ref<WeaponVO> weapon = players[i]["weapon"].as<WeaponVO>();
        // A leader without a weapon leaves the last weapon's picture and name in place.
        if (!weapon) continue;
        _weapon = weapon;
        _weaponName->setText(text(weapon->name));
    }
    // One row fewer than players, as the leader has none. The test for an empty list is needed
    // because 0 - 1 would wrap to a huge unsigned number and no row would be hidden.
    hideItems(players.empty() ? 0 : players.size() - 1);
}

} // namespace qm
