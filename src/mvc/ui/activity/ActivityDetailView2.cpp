/*
 * Builds the page of the activity chosen in the list from the data in its `ActivityVO`.
 * `selectedItem` clears the old page and adds the new buttons, tabs and tips; a tab in turn brings
 * its own background and buttons through `showTabPage`. The ranking and the daily data are
 * requested by notification and shown by `showChargeRank` and `showDailyData`. Clicks end in
 * `act`, which chooses what to send by the button's type. The list's rows, `acts_` and `current_`
 * share one numbering, so they have to be updated together.
 */
#include "mvc/ui/activity/ActivityDetailView2.h"

#include "config/ActConfig.h"
#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/leaveAllElse.h"
#include "mvc/ui/activity/ActivityRows.h"
#include "mvc/ui/activity/ButtonActivity.h"
#include "mvc/ui/activity/DailyView.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/vo/act/ActivityVO.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/utils/TextFieldUtil.h"
#include "util/ShortcutManager.h"
#include "zgamenet/logicServerData/Activity.h"

namespace qm {

RECORD_TABLE(ActivityDetailView2)

namespace {

AssetFolder pictures() { return AssetFolder::of("assets/act", "actassetsPic"); }

struct BtnSkin {
    std::string normal, over, down;
};
/// The addresses of a button's pictures; "" for a picture that the button lacks. `place` makes an address on the main
/// or on the backup server.
BtnSkin getBtnSkinUrl(const ActButtonVo& record, std::string (AssetFolder::*place)(std::string_view) const) {
    const auto address = [&](const std::string& file) { return file.empty() ? "" : (pictures().*place)(file); };
    return {address(record.normal), address(record.over), address(record.down)};
}

void giveLooks(ButtonActivity& button, const ActButtonVo& record) {
    const BtnSkin main = getBtnSkinUrl(record, &AssetFolder::url), backup = getBtnSkinUrl(record, &AssetFolder::backup);
    button.setSkin(main.normal, main.over, main.down);
    button.setSkinBackup(backup.normal, backup.over, backup.down);
}

Ref<PicContainer> pictureBox() {
    auto box = make<PicContainer>();
    box->alignCenter = false;
    return box;
}

// Empties the member before any part is destroyed, so that code running during the destruction
// doesn't find dying parts in it.
template <class Part>
void takeAway(std::vector<Ref<Part>>& parts) {
    for (const Ref<Part>& part : std::exchange(parts, {})) {
        part->leaveParent();
        part->destroy();
    }
}

// --- What buttons do ---------------------------------------------------------------------------------------------

struct Action {
    const char* type;
    std::initializer_list<const char*> notifications;
};
/// Buttons that lead to a game mode. The mode selection opens first, then these notifications are sent.
constexpr Action modes[] = {
    {ActButtonVo::TYPE_COMPETITION, {Names::SHOW_RACE_VIEW, Names::DISPOSE_CHANNEL_SELECT, Names::SHOW_TALK_VIEW}},
    {ActButtonVo::TYPE_EVIL, {Names::SHOW_CHANNEL_EVIL, Names::DISPOSE_CHANNEL_SELECT}},
    {ActButtonVo::TYPE_FREE, {Names::SHOW_CHANNEL_FREE, Names::DISPOSE_CHANNEL_SELECT}},
    {ActButtonVo::TYPE_LADDER, {Names::SHOW_CHANNEL_LADDER, Names::DISPOSE_CHANNEL_SELECT}},
    {ActButtonVo::TYPE_TEAM, {Names::SHOW_TEAM_BATTLE_SELECT}}, // players without a clan stay on the mode selection
};
// Buttons that need nothing but these notifications, sent in this order. Those that open another
// screen dispose of this one first; saving the shortcut doesn't.
constexpr Action actions[] = {
    {ActButtonVo::TYPE_SHOOTING, {Names::DISPOSE_ACT_VIEW, Names::SHOW_SHOOTING_VIEW}},
    {ActButtonVo::TYPE_MAIL, {Names::DISPOSE_ACT_VIEW, Names::SHOW_MAIL_VIEW, Names::RECEIVE_ALL_MAIL}},
    {ActButtonVo::TYPE_VIP, {Names::DISPOSE_ACT_VIEW, Names::SHOW_VIP_VIEW}},
    {ActButtonVo::TYPE_SAVE, {Names::SAVE_SHORTCUT}},
};

// Compares the button's type with each case; a type that matches none does nothing. The first
// notification may already destroy the view with the clicked button, so the caller must keep the
// record alive until this returns.
void act(const ActButtonVo& button) {
    if (button.type == ActButtonVo::TYPE_CHARGE) QMGameEngine::gotoChargeWeb();
    // A purchase needs a positive prop id; without one the click is ignored.
    if (button.type == ActButtonVo::TYPE_BUY && button.propId > 0)
        sendNotification(Names::BUY_SOMETHING, Value::record({{"id", button.propId}}));
    if (button.type == ActButtonVo::TYPE_STORE) {
        sendNotification(Names::DISPOSE_ACT_VIEW);
        sendNotification(Names::SELECT_STORE_PAGE, Value::record({{"mainTab", button.page}}));
    }
    for (const Action& mode : modes) {
        if (button.type != mode.type) continue;
        leaveAllElse(Accepted::MODE); // which also closes this page
        sendNotification(Names::SHOW_CHANNEL_SELECT);
        sendNotifications(mode.notifications);
    }
    for (const Action& action : actions)
        if (button.type == action.type) sendNotifications(action.notifications);
}

} // namespace

// --- The list ----------------------------------------------------------------------------------------------------

void ActivityDetailView2::built() {
    BaseObject::built();
    btnLoginShow->toggle = true;
    btnLoginShow->setLabel(lang("loginActTip"));
    // The button shows the opposite of the setting: it is selected while `showActEver` is false.
    // `destroy` inverts it again when saving.
    btnLoginShow->setSelected(!QMGameEngine::s().showActEver);
    // Made once and kept for all pages; `clearPage` only empties it.
    add(tabBg_ = pictureBox());
    pic->alignCenter = false;

    // The list shows ten rows at a time, 10 * 28 = 280 high. It isn't added here, but when
    // `showChargeRank` has entries for it.
    constexpr int rankedRows = 10;
    ranking_ = make<ScrollListV>(nullptr, false);
    ranking_->setRender(RenderClass::of<ChargeRankItem>(), 1,
                        Rect{0, 0, ChargeRankItem::WIDTH, rankedRows * ChargeRankItem::HEIGHT}, ChargeRankItem::WIDTH,
                        ChargeRankItem::HEIGHT);

    list->selectByClick = true; // not by hovering: the pointer crosses other rows on its way to the page
    list->renderHandler = bind(this, &ActivityDetailView2::onRow);
    list->setRenderClass(RenderClass::of<ItemActivity>());
    list->setSelectable(true);
    list->setSlider(slider);
    refreshActs();
    // Set after `refreshActs`, which builds the first page itself, so that filling the list
    // doesn't also call `selectedItem` through the handler.
    list->selectedHandler = bind(this, &ActivityDetailView2::selectedItem);
}

void ActivityDetailView2::reSetActs() {
    acts_.clear();
    // The shortcut activity is offered only if the shortcut API is there and the player's flag is
    // still 0. The others are taken over in their configured order.
    const bool wantsShortcut = ShortcutManager::hasAPI() && QMGameEngine::s().chaPlayer->shortcutFlag == 0;
    for (const Ref<ActivityVO>& activity : ActConfig::s().imgs)
        if (activity->name != ACT_SAVE_SHORTCUT || wantsShortcut) acts_.push_back(activity);
}

void ActivityDetailView2::refreshActs() {
    // `acts_` has to be rebuilt before the list gets its new length, because `onRow` looks up its
    // rows there.
    reSetActs();
    const int count = static_cast<int>(acts_.size());
    list->setLength(count);
    // If the list has shrunk past the chosen row, the last row is marked instead: with row 4
    // chosen and 4 activities left, that is row 3. `refresh` then builds its page.
    if (list->selectedIndex() >= count && count > 0) list->markIndex(count - 1);
    refresh();
}

void ActivityDetailView2::refresh() { selectedItem(list->selectedIndex()); }

void ActivityDetailView2::onRow(const Ref<ItemActivity>& row, int index) {
    const ActivityVO& activity = *acts_[static_cast<size_t>(index)];
    row->setLabel(text(activity.name));
    TextFieldUtil::truncateToFit(row->txtLabel);
    row->setIsNew(activity.isNew);
}

// The setting is saved first, while the button still exists. `ranking_` is destroyed separately,
// because it belongs to the display only while a ranking is shown, and `clearPage` has just
// detached it.
void ActivityDetailView2::destroy() {
    sendNotification(Names::SAVE_SHOW_ACT, !btnLoginShow->selected());
    clearPage();
    ranking_->destroy();
    BaseObject::destroy();
}

// --- The page ----------------------------------------------------------------------------------------------------

bool ActivityDetailView2::isChosen(std::string_view name) const {
    // The range is checked because `current_` keeps its old value when `acts_` becomes empty, and
    // an answer may still arrive then.
    return current_ < static_cast<int>(acts_.size()) && acts_[static_cast<size_t>(current_)]->name == name;
}

// Destroys what was made for this page alone. `tabBg_` and `ranking_` are used again by later
// pages, so they are only emptied or detached.
void ActivityDetailView2::clearPage() {
    takeAway(btns_);
    takeAway(pageBtns_);
    takeAway(tips_);
    if (const Ref<TabActivity> tab = std::exchange(tab_, nullptr)) tab->destory();
    tabBg_->clear();
    ranking_->leaveParent();
}

// `index` must be a row of `acts_`, unless there are no activities at all. It is stored in
// `current_` before the page is built, because `onTab` and `isChosen` read it there.
void ActivityDetailView2::selectedItem(int index) {
    clearPage();
    if (acts_.empty()) return;
    const ActivityVO& activity = *acts_[static_cast<size_t>(current_ = index)];
    pic->setUrl(pictures().url(activity.url), pictures().backup(activity.url));
    for (const Ref<ActButtonVo>& record : activity.btns) btns_.push_back(crateBtn(record, pic->x(), pic->y()));
    if (!activity.tabs.empty()) addTabs(activity);
    addTips(activity);

    const bool isDaily = isChosen(ACT_DAILY_RWD);
    daily->setVisible(isDaily);
    pic->setVisible(!isDaily);
    // The requests come last, so that even an immediate answer finds `current_` set and the old
    // page cleared.
    if (isChosen(ACT_RANK_NAME)) sendNotification(Names::GET_CHARGE_RANK);
    if (isDaily) sendNotification(Names::GET_DAILY_DATA);
}

// `x` and `y` are the corner of the picture that the button lies on: `pic` for an activity's
// buttons and tabs, `tabBg_` for those of a tab page. With the picture at 200 and the record at
// 30, the button goes to 230.
Ref<ButtonActivity> ActivityDetailView2::crateBtn(const Ref<ActButtonVo>& record, double x, double y) {
    auto button = make<ButtonActivity>();
    button->name = record->name;
    giveLooks(*button, *record);
    button->clickHandler = [record] { act(*record); }; // the action may destroy this view
    button->setPosition(x + record->x, y + record->y);
    add(button);
    return button;
}

void ActivityDetailView2::addTabs(const ActivityVO& activity) {
    std::vector<Ref<ButtonActivity>> buttons;
    for (const Ref<ActTabVo>& record : activity.tabs) buttons.push_back(crateBtn(record, pic->x(), pic->y()));
    // The tab buttons are in neither `btns_` nor `pageBtns_`, so `clearPage` reaches them only
    // through `tab_`.
    tab_ = make<TabActivity>(buttons);
    // Has to be set before the index, because the first tab's page is shown only by way of this
    // handler.
    tab_->selectedHandler = bind(this, &ActivityDetailView2::onTab);
    tab_->setIndex(0);
}

void ActivityDetailView2::onTab(int index) {
    // The tab buttons were made in the order of `tabs`, so the index fits both.
    showTabPage(*acts_[static_cast<size_t>(current_)]->tabs[static_cast<size_t>(index)]);
}

void ActivityDetailView2::showTabPage(const ActTabVo& tab) {
    // Removes only the previous tab's buttons; those in `btns_` belong to the activity and stay.
    takeAway(pageBtns_);
    tabBg_->setUrl(tab.getUrl(), tab.getUrl_backup());
    // Must come before the buttons, which take their origin from here: with `pic` at 200, `bgX` 30
    // and a button at 10, the button goes to 240.
    tabBg_->setPosition(pic->x() + tab.bgX, pic->y() + tab.bgY);
    for (const Ref<ActButtonVo>& record : tab.btns) pageBtns_.push_back(crateBtn(record, tabBg_->x(), tabBg_->y()));
}

void ActivityDetailView2::addTips(const ActivityVO& activity) {
    for (const Ref<ActTipVo>& record : activity.tips) {
        const Ref<PicContainer> picture = pictureBox();
        picture->name = record->name;
        picture->setUrl(pictures().url(record->url), pictures().backup(record->url));
        picture->setPosition(pic->x() + record->x, pic->y() + record->y);
        // The tips share one tooltip object and differ only in the text.
        picture->setTip(Ref<IToolTip>(&ActivityTip::instance()), record->tip);
        add(picture);
        tips_.push_back(picture);
    }
}

// --- Answers -----------------------------------------------------------------------------------------------------

void ActivityDetailView2::showChargeRank(const List<Ref<PPy>>& entries) {
    // The player may have chosen another activity before the answer came; the ranking would then
    // cover a page that it doesn't belong to.
    if (!isChosen(ACT_RANK_NAME)) return;
    constexpr double x = 450, y = 247; // relative to the activity's picture
    int32_t rank = 0;
    // Ranks follow the order of the entries, and an empty entry uses up none: payer, null, payer
    // become 1 and 2. They are written before the list gets the entries, because `ChargeRankItem`
    // reads them from there.
    for (const Ref<PPy>& entry : entries.items())
        if (entry) entry->index = ++rank;
    ranking_->setUserData(entries);
    ranking_->setPosition(pic->x() + x, pic->y() + y);
    add(ranking_);
}

// Needs no check of the chosen activity: `daily` is a separate part, which `selectedItem` hides
// for the other activities.
void ActivityDetailView2::showDailyData(const Ref<Atn>& record) { daily->init(record); }

} // namespace qm
