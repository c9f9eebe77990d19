/*
 * Shows the players of a battle as a table and keeps it in step with the battle. `initResource`
 * loads the pictures, then `start` places them and creates a stock of rows. `update` draws the
 * rows each time, but lets `updatePlayers` read the battle only now and then. A row waits in
 * `_usableItems` or stands in a list of `_usedItems`; while in use it is also in
 * `_dictPlayerItems` under its player's key. Its index in `_usedItems` decides its place on the
 * screen.
 */
#include "battle/render/hud/PlayerListView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/hud/PlayerListItem2.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "constants/ChannelConstants.h"
#include "constants/OverlayConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

namespace {
using Atlases = OverlayTextureAtlasManager;
constexpr const char* LOCAL = "localplayer";
// Distances before scaling. `ROWS` is the middle of the first row and `STRIPES` its upper edge,
// both from the list's top, so the three belong together: 166 - 26 / 2 = 153.
constexpr double SCALE = 1.4, ROWS = 166, ROW = 26, STRIPES = 153;
} // namespace

PlayerListView3D2::PlayerListView3D2(int32_t totalTeams, int32_t maxPlayerCount)
    : _totalTeams(totalTeams), MAX_PLAYER_COUNT(maxPlayerCount) {}

const QMBattleInfoManager& PlayerListView3D2::battle() { return BattleLink::info(); }
std::string PlayerListView3D2::lan(std::string_view key) { return text(key); }
Ref<RoomVO> PlayerListView3D2::room() { return battle().roomVO(); }
Ref<Image2D> PlayerListView3D2::picture(const std::string& name) { return Atlases::picture(Atlases::TOP_PANEL, name); }

bool PlayerListView3D2::isOpen() {
    const Ref<PlayerListView3D2> list = OverlayUIManager::instance().playerList();
    return list && list->isShow();
}

// --- What it is made of ------------------------------------------------------------------------------------------

void PlayerListView3D2::initResource() {
    _bgImage = picture("player_tab_bg");
    _borderImage = picture("player_tab_border");
    setIcon("single");
    _itemBgImage = picture("player_tab_item_bg");
    _itemBgSelfImage = picture("player_tab_item_self_bg");
    _ctTitleImage = picture("player_tab_title_ct");
    _tTitleImage = picture("player_tab_title_t");
    _deadIconImage = picture("player_tab_dead_icon");
    _revengeImage = picture("player_tab_revenge_icon");
    _aceGoldIconImage = picture("player_tab_ace_gold");
    _aceGrayIconImage = picture("player_tab_ace_gray");
    // These sets keep the upper left corner as pivot, which `Placing::left` needs when a row
    // places their pictures.
    _vipIconImages.load(Atlases::TOP_PANEL, "VIP");
    _ladderIconImages.load(Atlases::TOP_PANEL, "ladder_level");
    _rankIconImages.load(Atlases::TOP_PANEL, "r_");
    _width = _bgImage->width();
    _height = _bgImage->height();
}

// The atlas must hold both names: "ladder" also needs "ladder_text". `start` places the two
// pictures, so a later call would leave the new ones unplaced.
void PlayerListView3D2::setIcon(const std::string& name) {
    _iconImage = picture(name);
    _iconTextImage = picture(name + "_text");
}

void PlayerListView3D2::start() {
    _imagesQuadBatch = make<QuadBatch>();
    _textsQuadBatch = make<QuadBatch>();
    // The pictures of the rows go below their texts. Both batches lie above `_quadBatch`, which
    // keeps the background, so rows can be redrawn without it.
    _root->addChild(_imagesQuadBatch);
    _root->addChild(_textsQuadBatch);
    resize();
    // Centred on the root's origin, which `resize` puts in the middle of the view, so the list
    // stays centred when the root is scaled.
    Placing::centre(_bgImage, 0, 0);
    Placing::centre(_borderImage, 0, 0);
    Placing::centre(_iconImage, left() + 64, top() + 62);
    Placing::left(_iconTextImage, left() + 120, top() + 42);
    // Half the width to the left centres a picture whose pivot is its left edge: 900 wide starts
    // at -450. The heights are set when the background is drawn. The local player's background is
    // not among them, since his row places it.
    for (const Ref<Image2D>& wide : {_itemBgImage, _ctTitleImage, _tTitleImage}) wide->x = -wide->width() / 2;
    while (_usableItems.size() < static_cast<size_t>(MAX_PLAYER_COUNT)) _usableItems.push_back(makeItem());
    // These texts are added once and stay, so what they tell of the room is what was known at this
    // moment.
    initInfoText(left() + 120, top() + 80);
    initHeader(left(), top() + 130);
    hide();
    // Scales pictures and texts alike: a row of 26 takes 36.4 on the layer.
    _root->scaleX = _root->scaleY = SCALE;
}

void PlayerListView3D2::resize() {
    _root->x = OverlayConstants::s().VIEW_X / 2.0;
    _root->y = OverlayConstants::s().VIEW_Y / 2.0;
}

Ref<PlayerListItem2> PlayerListView3D2::makeItem() const { return make<PlayerListItem2>(); }

std::string PlayerListView3D2::channelText() const {
    return lan("channel") + ":" + (room() ? ChannelConstants::getChannelName(room()->hID) : "");
}
// Puts the bare number of the channel after a fixed word, where `channelText` asks for the
// channel's name.
std::string PlayerListView3D2::infectedChannelText() const {
    return lan("channel") + ":" + lan("evil_chl") + (room() ? toText(room()->hID) : "");
}

void PlayerListView3D2::initInfoText(double x, double y) {
    addInfo(channelText(), x, y);
    addInfo(lan("room_id") + ":" + (room() ? toText(room()->id) : ""), x + 160, y);
    addRoomName(x + 260, y);
    addFps(x + 650, y);
}

void PlayerListView3D2::addInfo(const std::string& text, double x, double y) {
    const auto info = make<BitmapText>(_infoSize, _infoColor);
    info->setText(text);
    addBitmapText(info);
    // Comes after `setText`, because the text's height is needed to centre it on the line.
    Placing::left(info, x, y);
}

void PlayerListView3D2::addRoomName(double x, double y) {
    constexpr int32_t longest = 26;
    const std::string name = room() && room()->mode ? room()->mode->roomName : "";
    // A missing room, a missing mode and an empty name all end here, so not even the label
    // appears.
    if (name.empty()) return;
    const std::string cut = OverlayUIManager::maxString(name, longest);
    // Comparing the strings tells whether the name was cut, however `maxString` measures length.
    addInfo(lan("room_name") + ":" + cut + (cut == name ? "" : "..."), x, y);
}

void PlayerListView3D2::addFps(double x, double y) {
    // Kept in a field, unlike the other information texts, because `updateFPS` changes it later. A
    // list whose `initInfoText` leaves it out has none, and `updateFPS` then does nothing.
    _fps = make<BitmapText>(_infoSize, 0x00FF00);
    _fps->setText("FPS:");
    addBitmapText(_fps);
    Placing::left(_fps, x, y);
}

void PlayerListView3D2::updateFPS(int32_t fps) {
    if (_fps) _fps->setText("FPS : " + toText(fps));
}

// Clans and kills are centred at 560 and 740, the same middles as `corpsX` and `kdX` of the row. A
// column moved in one place must be moved in the other too.
void PlayerListView3D2::initHeader(double x, double y) {
    addHeading(lan("tab_ranking"), x + 25, y);
    addHeading(lan("tab_name"), x + 185, y);
    addHeading(lan("tab_rank"), x + 365, y);
    addHeading(lan("tab_corp"), x + 560, y, Align::middle);
    addHeading(lan("tab_kill") + "/" + lan("tab_dead"), x + 740, y, Align::middle);
    addHeading(lan("tab_ping"), x + 830, y);
}

void PlayerListView3D2::addHeading(const std::string& text, double x, double y, Align align) {
    const auto heading = make<BitmapText>(_headerSize, _headerColor);
    heading->setText(text);
    addBitmapText(heading);
    align == Align::left ? Placing::left(heading, x, y) : Placing::middle(heading, x, y);
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void PlayerListView3D2::update() {
    // Replaces the base's `update` and ignores `_needRender`. After a refresh `curNum` climbs from
    // 0 to 10 in ten calls and the eleventh refreshes again, so new kills may show a few frames
    // late.
    constexpr int32_t often = 10;
    if (curNum >= often) {
        updatePlayers();
        curNum = 0;
    } else {
        ++curNum;
    }
    render();
}

void PlayerListView3D2::render() {
    // Takes the request and clears it in one step; the background then stays in its batch until it
    // is asked for again.
    if (std::exchange(_needRenderBg, false)) renderBg();
    _imagesQuadBatch->reset();
    _textsQuadBatch->reset();
    // A list can grow beyond its half when listed players change teams, since only `addOthers`
    // checks for room. The limit keeps the extra rows from running into the other half.
    for (size_t i = 0; i < _usedItems.size(); ++i)
        for (size_t row = 0; row < std::min(_usedItems[i].size(), halfSize()); ++row) {
            PlayerListItem2& item = *_usedItems[i][row];
            // The second half starts at a fixed place, however few rows the first has. With 8 rows
            // to a half, index 2 of the second list is place 1 * 8 + 2 = 10, so its middle is 166
            // + 260 = 426 below the top. The position must be set before the row draws itself.
            item.setPosition(left(), top() + ROWS + ROW * static_cast<double>(i * halfSize() + row));
            _imagesQuadBatch->addQuadBatch(item.images());
            _textsQuadBatch->addQuadBatch(item.texts());
        }
    // Added last, so that the border lies over the pictures of the rows.
    _imagesQuadBatch->addImage(*_borderImage);
}

void PlayerListView3D2::renderBg() {
    _quadBatch->reset();
    for (const Ref<Image2D>& image : {_bgImage, _iconImage, _iconTextImage}) addImage(image);
    if (_totalTeams == 2) placeTitles();
    // One stripe serves two rows, so 16 places get 8 stripes.
    addStripes(MAX_PLAYER_COUNT / 2);
}

void PlayerListView3D2::placeTitles() {
    // The upper edges of the two halves: with 8 rows to a half, `lower` is 208 below `upper`.
    const double upper = top() + STRIPES, lower = upper + ROW * MAX_PLAYER_HALF_COUNT;
    // Puts the title of the local player's team on top, matching the order of the lists in `half`.
    // For a team other than 1 and 2 both titles keep the heights they had.
    if (_localTeamId == 1 || _localTeamId == 2) {
        _ctTitleImage->y = _localTeamId == 1 ? upper : lower;
        _tTitleImage->y = _localTeamId == 1 ? lower : upper;
    }
    addImage(_ctTitleImage);
    addImage(_tTitleImage);
}

/// Draws a stripe behind every other row.
void PlayerListView3D2::addStripes(int32_t count) {
    for (int32_t i = 0; i < count; ++i) {
        // One picture is moved and copied for each stripe. Steps of two rows put them at 153, 205
        // and 257 below the top, behind the first, third and fifth row.
        _itemBgImage->y = top() + STRIPES + 2 * ROW * i;
        addImage(_itemBgImage);
    }
}

// --- The players -------------------------------------------------------------------------------------------------

PlayerListView3D2::Items& PlayerListView3D2::half(int32_t team) {
    // With one list everybody is in list 0. With two, list 0 holds the local player's team and
    // list 1 everyone else, so the answer depends on `_localTeamId` and changes with it.
    return _usedItems[_totalTeams == 1 || team == _localTeamId ? 0 : 1];
}
size_t PlayerListView3D2::halfSize() const {
    return static_cast<size_t>(_totalTeams == 1 ? MAX_PLAYER_COUNT : MAX_PLAYER_HALF_COUNT);
}

void PlayerListView3D2::updatePlayers() {
    // Until the local player exists it is unknown which team belongs in the upper half, so nobody
    // is listed.
    if (!battle().localPlayer) return;
    // The order matters. The local player decides the halves and gets his row before others use up
    // the stock. Then the rows of players who left are freed, so that `addOthers` can hand them to
    // newcomers. Sorting comes last, when teams, kills and deaths are up to date.
    updateLocalPlayer(*battle().localPlayer);
    updateListed();
    addOthers();
    for (Items& items : _usedItems) sortAndNumber(items);
}

/// Keeps the local player's team in the upper half: when he changes teams, the halves swap.
void PlayerListView3D2::updateLocalPlayer(const QMRenderPlayer& player) {
    const int32_t team = player.playerBattleVo->team;
    if (!_localPlayerItem) {
        // Set before `takeItem`, which asks `half` for the right list.
        _localTeamId = team;
        _localPlayerItem = takeItem(LOCAL, player);
        _needRenderBg = true;
    } else if (team != _localTeamId && _totalTeams == 2) {
        // His row is taken out before the swap and put back after it, because his old team moves
        // to list 1 while he stays in list 0. The other rows need no move: once `_localTeamId` is
        // set, `half` finds each of them in its swapped list. With a single list a change of team
        // needs none of this.
        std::erase(_usedItems[0], _localPlayerItem);
        std::swap(_usedItems[0], _usedItems[1]);
        _localTeamId = team;
        _usedItems[0].push_back(_localPlayerItem);
        // The titles are part of the background and must change places too.
        _needRenderBg = true;
    }
    // Follows the assignment above, since `fill` recognises the local player by comparing the row
    // with `_localPlayerItem`.
    fill(*_localPlayerItem, player);
}

void PlayerListView3D2::updateListed() {
    // The predicate does the work as it goes: false keeps the entry with its row refreshed, true
    // drops it after the row has gone back to the stock.
    std::erase_if(_dictPlayerItems, [this](const auto& entry) {
        const auto& [key, item] = entry;
        // His row is stored under `LOCAL` and is already filled. Without this check it would be
        // looked up among the net players and freed when that key is not found.
        if (item == _localPlayerItem) return false;
        const Ref<QMRenderPlayer> player = battle().netPlayers.getValue(key);
        if (player) {
            // `item->team` still holds the team of the last refresh and so tells which list the
            // row is in; `fill` must not overwrite it earlier. Comparing the lists instead of the
            // teams avoids moving a row whose list stays the same, as with a single list.
            if (Items& before = half(item->team); &before != &half(player->playerBattleVo->team)) {
                std::erase(before, item);
                half(player->playerBattleVo->team).push_back(item);
            }
            fill(*item, *player);
            return false;
        }
        // The player is gone, so only the team stored in the row can tell its list.
        std::erase(half(item->team), item);
        item->reset();
        item->setVisible(false);
        _usableItems.push_back(item);
        return true;
    });
}

void PlayerListView3D2::addOthers() {
    for (const std::string& key : battle().netPlayers.keys()) {
        // Players who find no row are tried again at the next refresh.
        if (_usableItems.empty()) return;
        const Ref<QMRenderPlayer> player = battle().netPlayers.getValue(key);
        // A full half only skips this player; the loop goes on, because the other half may still
        // have room.
        if (_dictPlayerItems.contains(key) || half(player->playerBattleVo->team).size() >= halfSize()) continue;
        // `takeItem` chooses the list by the player's team and `fill` stores the same team in the
        // row, so the row can be found again later.
        fill(*takeItem(key, *player), *player);
    }
}

Ref<PlayerListItem2> PlayerListView3D2::takeItem(const std::string& key, const QMRenderPlayer& player) {
    // The stock must not be empty, as `back` and `pop_back` need an element. `addOthers` checks
    // this; the local player takes his row first, before others draw on the stock.
    const Ref<PlayerListItem2> item = _usableItems.back();
    _usableItems.pop_back();
    item->setVisible(true);
    half(player.playerBattleVo->team).push_back(item);
    return _dictPlayerItems[key] = item;
}

void PlayerListView3D2::fill(PlayerListItem2& item, const QMRenderPlayer& player) {
    passPlayerToItem(player, item, aceOf(player), _localPlayerItem.get() == &item);
}

Ref<Image2D> PlayerListView3D2::aceOf(const QMRenderPlayer& player) const {
    const std::string id = toText(player.bID());
    // Checked first, so a player who is also among the grey aces gets the gold mark.
    if (id == battle().curAceBId) return _aceGoldIconImage;
    return std::ranges::count(battle().curGrayAceBIds, id) > 0 ? _aceGrayIconImage : Ref<Image2D>();
}

// Sets each picture at every refresh, to null where it does not apply, so nothing remains of an
// earlier state. The stored numbers serve other steps: `team` finds the row's list in
// `updateListed`, while `killcnt` and `totaldeath` are what `sortAndNumber` compares. An override
// that skips this one must set them itself.
void PlayerListView3D2::passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item,
                                         const Ref<Image2D>& aceImage, bool isLocal) {
    constexpr int32_t longestName = 17, longestClan = 24, longestPing = 999;
    const PlayerVO& who = *player.playerBattleVo->player;
    item.ace = aceImage;
    // Level 5 looks for "ladder_level5"; a name without a picture gives null, and the row leaves
    // that place blank.
    item.ladder = _ladderIconImages.find("ladder_level" + toText(LadderVO::getLevel(who.ladderPoint, who.ladderTop)));
    item.vip =
        who.vip ? _vipIconImages.find("VIP" + toText(who.vip->advance) + "_" + toText(who.vip->level)) : Ref<Image2D>();
    item.rank = _rankIconImages.find(LevelInfo::getRank(who.level));
    item.dead = player.hp <= 0 ? _deadIconImage : Ref<Image2D>();
    item.revenge = player.foe ? _revengeImage : Ref<Image2D>();
    // Other rows have no background of their own and show the stripes beneath them.
    item.bgImage = isLocal ? _itemBgSelfImage : Ref<Image2D>();

    item.team = player.playerBattleVo->team;
    item.killcnt = player.playerRecount->totalKillCnt;
    item.totaldeath = player.playerRecount->totalDeadCnt;

    const int32_t ping = QMGameEngine::getPing(player.rttToServer);
    item.setColour(isLocal ? _selfColor : _color);
    item.name->setText(OverlayUIManager::maxString(who.name, longestName));
    item.corps->setText(OverlayUIManager::maxString(who.teamName, longestClan));
    item.kd->setText(toText(item.killcnt) + "/" + toText(item.totaldeath));
    // 999 is shown as it is, 1000 as "999+", which limits the width of the column.
    item.ping->setText(ping > longestPing ? toText(longestPing) + "+" : toText(ping));
}

/// More kills first, then fewer deaths; equal ones keep their order.
void PlayerListView3D2::sortAndNumber(Items& items) const {
    // 10 kills with 5 deaths come before 10 with 7, and both before 9 with 0. The lists are sorted
    // again at each refresh, so an unstable sort could make equal rows jump. The comparison must
    // stay strict, as sorting requires.
    std::ranges::stable_sort(items, [](const Ref<PlayerListItem2>& a, const Ref<PlayerListItem2>& b) {
        return a->killcnt != b->killcnt ? a->killcnt > b->killcnt : a->totaldeath < b->totaldeath;
    });
    // Each list is numbered from 1, so with two teams both halves have a first place.
    for (size_t i = 0; i < items.size(); ++i) items[i]->rankText->setText(toText(static_cast<uint64_t>(i + 1)));
}

} // namespace qm
