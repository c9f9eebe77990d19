/*
 * Lists groups of resources, colours them by whether their files are cached, and downloads one at
 * a time. A click on a button leads to `startLoad`, which puts up a progress bar and calls the
 * loader; its end comes back through `loadComplete` or `loadFailed`, which take the bar down and
 * update the buttons. `loading_` is the lock for all this: it is -1 while idle, and both ends are
 * ignored then. With `all_` set, each completed download starts the next missing one.
 */
#include "mvc/ui/map/MapDetailView.h"

#include "battle/render/overlay/loading/MapLoadingView.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "config/VersionConfig.h"
#include "loading/FileCacherManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/EventLoop.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(MapDetailView)

namespace {

// The first three values also index the arrays of labels and pictures. A map's place in `maps_` is
// its row less `MAPS`: row 5 is `maps_[2]`.
enum Group { WEAPONS, CHARACTERS, INFECTED, MAPS }; // rows of the list; from `MAPS` on, one for each map

// This order is the order of the rows. A key that the room configuration doesn't know gets no row,
// and the following maps move up.
constexpr const char* mapKeys[] = {"juweihui", "saichechang", "bianjingshaosuo", "huochezhan", "pyramid",
                                   "gongdi",   "polartown",   "bianmaocheng",    "shamoyi",    "mothership"};
constexpr double BAR_WIDTH = 714; // as the loading screens draw it

bool isKept(const std::string& address) { return FileCacherManager::instance().hasBackUp(address); }

/// Whether all files that the weapon needs are cached. Weapons that aren't for sale need no files. Files that are
/// missing from the server's list of versions aren't needed, either.
bool isKept(const WeaponVO& weapon) {
    const auto& versions = WeaponVersionConfig::s().versions;
    // The model is needed if the weapon's name or its `mc` is listed, the material only if the
    // name is. With just `mc` listed, the model alone decides.
    const bool own = versions.containsKey(weapon.name),
               model = own || (!weapon.mc.empty() && versions.containsKey(weapon.mc));
    return weapon.currencyType() <= 0 ||
           ((!model || isKept(weapon.modelUrl())) && (!own || isKept(weapon.materialUrl())));
}
// Unlike weapons, figures need both files, whatever the list of versions says.
bool isKept(const FigureVO& figure) { return isKept(figure.modelUrl()) && isKept(figure.materialUrl()); }

// Stops at the first item that isn't cached. An empty table counts as complete.
template <class Table>
bool allKept(const Table& goods) {
    return std::ranges::all_of(goods.getArray(), [](const auto& one) { return isKept(*one); });
}

} // namespace

void MapDetailView::built() {
    BaseObject::built();
    for (const char* key : mapKeys)
        if (const Ref<MapConfig> map = RoomConfig::instance().maps.getValue(key)) maps_.push_back(map);
    for (const char* other : {"btnLoginShow", "daily"}) // parts of the skin that only the activity centre uses
        if (const Ref<Clip> part = getChildTimeclipInstance(other)) part->setVisible(false);

    pic->fitToBg = pic->keepScale = true;
    pic->setGap(0);
    const auto button = [this](const char* name, const char* label, double x, void (MapDetailView::*act)()) {
        const double foot = pic->y() + pic->content->height() + 20;
        auto made = make<TextButton>("ui.ActivityButton");
        made->name = name;
        made->setLabel(label);
        made->clickHandler = bind(this, act);
        made->setPosition(x, foot);
        add(made);
        return made;
    };
    btnLoad = button("btnLoad", "下载", pic->x(), &MapDetailView::onLoad);
    btnLoadAll = button("btnLoadAll", "全部下载", list->x(), &MapDetailView::startLoadAll);

    list->selectByClick = true; // not by hovering: the pointer crosses other rows on its way to the buttons
    list->renderHandler = bind(this, &MapDetailView::onRow);
    list->setRenderClass(RenderClass::of<TextButton>());
    // The listeners belong to the row objects, which show other entries after scrolling. So
    // `onPass` works out the entry anew each time.
    for (const Ref<BaseObject>& row : list->items) {
        row->addEventListener("rollOver", bind(this, &MapDetailView::onPass));
        row->addEventListener("rollOut", bind(this, &MapDetailView::onPassed));
    }
    list->setSelectable(true);
    list->setLength(entries());
    list->selectedHandler = bind(this, &MapDetailView::onSelect);
    list->setSlider(slider);
    // Brings the picture and buttons in line with the initial selection, before any click.
    onSelect(list->selectedIndex());
}

// --- The entries -------------------------------------------------------------------------------------------------

int MapDetailView::entries() const { return MAPS + static_cast<int>(maps_.size()); }

std::string MapDetailView::label(int entry) const {
    constexpr const char* groups[] = {"武器资源", "角色资源", "生化资源"};
    if (entry < MAPS) return groups[entry];
    return text(maps_[static_cast<size_t>(entry - MAPS)]->key);
}

// Asks the cache anew on each call and keeps no result, so a finished download shows at the next
// refresh. For the first three groups this can walk a whole table. `entry` must be below
// `entries()`.
bool MapDetailView::isCached(int entry) const {
    const PropConfig& goods = PropConfig::instance();
    switch (entry) {
    case WEAPONS: return allKept(goods.weapons);
    case CHARACTERS: return allKept(goods.characters);
    case INFECTED: return allKept(goods.evils);
    }
    const MapConfig& map = *maps_[static_cast<size_t>(entry - MAPS)];
    return isKept(map.modelUrl()) && isKept(map.materialUrl());
}

void MapDetailView::onRow(const Ref<TextButton>& row, int entry) {
    constexpr uint32_t complete = 0x00FF00, missing = 0xFFFFFF;
    row->setTextColor(isCached(entry) ? complete : missing);
    row->setLabel(label(entry));
}

void MapDetailView::onSelect(int entry) {
    showPicture(entry);
    showState();
}

// Doesn't touch the selection, so that hovering can use it for a preview.
void MapDetailView::showPicture(int entry) {
    if (entry >= MAPS) {
        const MapConfig& map = *maps_[static_cast<size_t>(entry - MAPS)];
        return pic->setUrl(map.loadingUrl(), map.loadingUrl_backup());
    }
    constexpr const char* groups[] = {"packages/weapons.jpg", "packages/characters.jpg", "packages/infected.jpg"};
    const AssetFolder folder = AssetFolder::of("assets/act", "actassetsPic");
    // If the group's picture can't be loaded, the tutorial's picture is shown, which every server has.
    pic->setUrl(folder.url(groups[entry]), folder.backup("kelvo/tutorial.jpg"));
}

// `currentTarget` is the row itself, even if the pointer entered one of its children. With the
// list scrolled to 4, its third row gives 4 + 2 = 6, which is `maps_[3]`.
void MapDetailView::onPass(Event& event) {
    const auto row = std::ranges::find(list->items, event.currentTarget);
    if (row != list->items.end()) showPicture(list->index() + static_cast<int>(row - list->items.begin()));
}
void MapDetailView::onPassed() { showPicture(list->selectedIndex()); }

/// Updates the buttons and the progress bar for the selected entry.
void MapDetailView::showState() {
    const int entry = list->selectedIndex();
    // While a download runs, the test of `loading_` settles both buttons without searching the
    // cache.
    btnLoad->setDisable(loading_ >= 0 || isCached(entry));
    btnLoadAll->setDisable(loading_ >= 0 || firstMissing() == entries());
    // Selecting another row only hides the bar; the download goes on, and the bar is back when its
    // row is selected again.
    showBar(loading_ == entry);
}

// --- Downloads ---------------------------------------------------------------------------------------------------

void MapDetailView::onLoad() { startLoad(list->selectedIndex()); }

// A call during a download is ignored, as there is one bar and one `loading_` to follow it with.
void MapDetailView::startLoad(int entry) {
    if (loading_ >= 0) return;
    loading_ = entry;
    constexpr double size = 30, above = 48, bottom = 40;
    barText_ = make<TextField>(
        "", TextFormat{.font = "Microsoft Yahei", .size = size, .colour = 0xFDBA18, .align = TextAlign::centre});
    barText_->name = "barText";
    barText_->pointer = false;
    barText_->setWidth(pic->content->width());
    barText_->setHeight(above);
    barText_->setText("下载中...(0%)");
    bar_ = make<MapLoadingView>(barText_);
    bar_->setScale(pic->content->width() / BAR_WIDTH);
    // The bar lies over the picture's lower edge, with the text right above. For a picture at y
    // 100 and 400 high, the bar is at 460 and the text at 412.
    bar_->setPosition(pic->x(), pic->y() + pic->content->height() - bottom);
    barText_->setPosition(pic->x(), bar_->y() - above);
    add(bar_);
    add(barText_);
    UIManager::instance().loadingView = bar_; // the loader reports its progress to the view in this slot
    showState();

    // The loader is called last: `loading_`, the bar and the buttons are then ready for its
    // answer, however soon it comes.
    Mesh3DLoadThread& loads = Mesh3DLoadThread::instance();
    switch (entry) {
    case WEAPONS: return loads.loadWeapon();
    case CHARACTERS: return loads.loadCharacter();
    case INFECTED: return loads.loadEvilsOffLine();
    default: loads.loadMapOffLine({maps_[static_cast<size_t>(entry - MAPS)]});
    }
}

void MapDetailView::startLoadAll() {
    if (loading_ >= 0) return;
    all_ = true;
    loadNext(0);
}

int MapDetailView::firstMissing(int from) const {
    while (from < entries() && isCached(from)) ++from;
    return from;
}

// Ends the series if nothing is missing from `from` on. With five entries, of which 0 and 2 are
// cached, the series loads 1, 3 and 4.
void MapDetailView::loadNext(int from) {
    const int next = firstMissing(from);
    if (next < entries()) return startLoad(next);
    all_ = false;
}

// Takes down the display and frees `loading_`, but leaves `all_` alone, because `loadComplete`
// still needs it. Without a bar it does nothing, so `destroy` can call it at any time.
void MapDetailView::endLoad() {
    if (!bar_) return;
    bar_->leaveParent();
    bar_->destroy();
    barText_->leaveParent();
    Ref<Sprite>& shown = UIManager::instance().loadingView;
    if (shown == bar_) shown = nullptr; // a battle may have put its own view there
    bar_ = nullptr;
    loading_ = -1;
}

void MapDetailView::loadComplete() {
    if (loading_ < 0) return;
    constexpr int64_t soon = 100; // ms
    // Files still being written could make the entry look missing in the refresh below. `loading_`
    // stays set while waiting, so no other download can start in between.
    if (FileCacherManager::instance().isWriting()) {
        EventLoop::current().after(soon, guarded(this, [this] { loadComplete(); }));
        return;
    }
    // Copied because `endLoad` resets `loading_` to -1. Going on from `done + 1` tries each entry
    // once at most, so one that still looks missing can't repeat forever.
    const int done = loading_;
    endLoad();
    list->refresh();
    showState();
    if (all_) loadNext(done + 1);
}

void MapDetailView::loadFailed() {
    if (loading_ < 0) return;
    // One failure ends the whole series, so the alert appears once and the user decides how to go
    // on.
    all_ = false;
    endLoad();
    showState();
    sendNotification(Names::SHOW_ALERT_VIEW, "更新失败");
}

void MapDetailView::showBar(bool on) {
    if (!bar_) return;
    bar_->setVisible(on);
    barText_->setVisible(on);
}

void MapDetailView::destroy() {
    // Must come before the base class's part: it also clears the UI manager's slot, which would
    // otherwise still hold the bar.
    endLoad();
    BaseObject::destroy();
}

} // namespace qm
