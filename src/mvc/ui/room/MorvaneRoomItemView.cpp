/*
 * Shows one player of a room as a row and handles the pointer on it. `built()` fills the row once
 * from `itemData`; after that the pointer changes only its light. The rows share the selection,
 * kept as team and place, and a weak reference to the row clicked last, whose light is reset when
 * the selection moves. A click selects the row, opens a menu if it belongs to somebody else, and
 * reports the player with "CLICK_ITEM".
 */
#include "mvc/ui/room/MorvaneRoomItemView.h"

#include "config/LanManager.h"
#include "config/vip/VipAdvanceConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/ui/friend/FriendTipView.h"
#include "mvc/vo/AmberCrestVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/core/PerWorker.h"
#include "platform/display/tree/Clip.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/display/event/ListEvents.h"
#include "uikit/utils/TextFieldUtil.h"
#include "util/StringUtil.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(MorvaneRoomItemView)

namespace {

// Indexed by `STATE_UNREADY`, `STATE_READY` and `STATE_IN_GAME`, that is 0 to 2, so the order must
// match those constants. `STATE_NONE` is 3 and has no entry.
constexpr struct {
    const char* key;
    uint32_t colour;
} STATES[] = {{"equip_stat", 0xF6A0A0}, {"ready_stat", 0xA7C78F}, {"inbtl_stat", 0xF1E084}};

/// Returns the state to show. That of the host isn't shown before a battle, because he is always ready.
int32_t stateOf(const PlayerBattleVO& player) {
    constexpr int32_t entering = 3;
    switch (player.status) {
    case PlayerBattleVO::UNPREPARED:
        return player.isHost ? MorvaneRoomItemView::STATE_NONE : MorvaneRoomItemView::STATE_UNREADY;
    case PlayerBattleVO::PREPARED:
        return player.isHost ? MorvaneRoomItemView::STATE_NONE : MorvaneRoomItemView::STATE_READY;
    // Somebody who is still entering is shown as fighting already. The host is no exception here,
    // unlike in the cases above.
    case PlayerBattleVO::INBATTLE:
    case entering: return MorvaneRoomItemView::STATE_IN_GAME;
    default: return MorvaneRoomItemView::STATE_NONE;
    }
}

} // namespace

MorvaneRoomItemView::Statics& MorvaneRoomItemView::s() { return perWorker<Statics>(); }

MorvaneRoomItemView::MorvaneRoomItemView(const Ref<PlayerBattleVO>& player, const Ref<RoomVO>& room, int32_t team,
                                         int32_t index)
    : BaseObject("ui.morvane.roomPlayerListItem", true, true),
      itemData(player),
      parentInfo(room),
      _team(team),
      _index(index) {}

void MorvaneRoomItemView::built() {
    BaseObject::built();
    const PlayerVO& player = *itemData->player;
    rankIcon->addBmp(LoadManager::getBmp(player.rankClass()));
    showMembership(player);
    setPlayerName(player.name);
    txtTeamName->setText(player.teamName);
    TextFieldUtil::truncateToFit(txtTeamName);
    setIsHost(itemData->isHost);
    setPlayerState(stateOf(*itemData));
    // Asks for the resting light, not the base light, so that a row that replaces the selected one
    // at the same place comes up bright.
    setItemState(restLight());
    // Has to follow `setPlayerName()`, because the badge is placed by the width of the name's
    // text.
    showAmber(player);
    handCursor = true;
    addEventListener("click", bind(this, &MorvaneRoomItemView::onClick));
    addEventListener("rollOver", bind(this, &MorvaneRoomItemView::onOver));
    addEventListener("rollOut", bind(this, &MorvaneRoomItemView::onOut));
}

void MorvaneRoomItemView::dispose() {
    // The menu belongs to this row and closes with it. `_tip` is null before the menu is disposed
    // of, so it no longer refers to it during that call.
    if (const auto menu = std::exchange(_tip, nullptr)) menu->dispose();
    leaveParent();
    destroy();
}

// --- What it shows -----------------------------------------------------------------------------------------------

void MorvaneRoomItemView::showMembership(const PlayerVO& player) {
    uint32_t colour = 0xFCF3A1;
    txtTeamName->setColour(colour);
    vip->clear();
    // Needs both a level and an advance above 0. If no tier is found for the advance, the name
    // keeps the default colour; the team name has it in any case.
    if (player.vipLevel() > 0 && player.vipAdvance() > 0) {
        if (const auto tier = VipAdvanceConfig::getVO(player.vipAdvance())) colour = tier->colornicheng;
        if (const auto icon = VipVO::getVipIcon(player.vipLevel(), player.vipAdvance()))
            vip->addBmp(make<Picture>(icon));
    }
    playerNameText->setColour(colour);
}

/// If the player is a member of the messaging platform, shows his membership badge after his name.
void MorvaneRoomItemView::showAmber(const PlayerVO& player) {
    if (!player.amberCrest || !player.amberCrest->isAmber) return;
    const Ref<Clip> icon = player.amberCrest->icon();
    if (!icon) return;
    const auto shown = make<BaseObject>(icon);
    constexpr double gap = 2;
    // With a name at x = 40, a text width of 60 and the gap of 2, the badge starts at 102. If the
    // content is 30 high and the badge 18, its y is 6, which centres it.
    shown->setPosition(playerNameText->x() + playerNameText->textWidth() + gap,
                       (content->height() - shown->height()) / 2);
    addObject(shown);
}

bool MorvaneRoomItemView::isHost() const { return creatorIcon->visible(); }
void MorvaneRoomItemView::setIsHost(bool on) { creatorIcon->setVisible(on); }

void MorvaneRoomItemView::setPlayerName(const std::string& name) {
    constexpr int32_t longest = 12;
    // The full name is kept for `playerName()`; only the text on the screen is cut.
    _playerName = name;
    playerNameText->setText(StringUtil::clamp(name, longest));
}

void MorvaneRoomItemView::setPlayerState(int32_t state) {
    // Ignores values out of range and repeated ones. `mPS` starts at -1, so the first valid state
    // always gets through.
    if (state < STATE_UNREADY || state > STATE_NONE || state == mPS) return;
    mPS = state;
    // Frame 1 is for no state; the others follow two behind their value: unready 0 gives frame 2,
    // ready 1 gives 3, in game 2 gives 4.
    stateEdge->show(state == STATE_NONE ? 1 : state + 2);
    // Must return here, because `STATES[3]` would be past the end of the table.
    if (state == STATE_NONE) return playerStateText->setText("");
    playerStateText->setText(text(STATES[state].key));
    playerStateText->setColour(STATES[state].colour);
}

void MorvaneRoomItemView::setItemState(int32_t level) {
    // Exactly one background is visible after a change. `mIS` starts at -1, so the first call from
    // `built()` sets all three.
    if (level < ITEM_LIGHT_LEVEL_DARK || level > ITEM_LIGHT_LEVEL_BRIGHT || level == mIS) return;
    mIS = level;
    bg0->setVisible(level == ITEM_LIGHT_LEVEL_DARK);
    bg1->setVisible(level == ITEM_LIGHT_LEVEL_NORMAL);
    bg2->setVisible(level == ITEM_LIGHT_LEVEL_BRIGHT);
}
int32_t MorvaneRoomItemView::baseLight() const {
    return itemData->isHost ? ITEM_LIGHT_LEVEL_DARK : ITEM_LIGHT_LEVEL_NORMAL;
}

// --- The pointer -------------------------------------------------------------------------------------------------

void MorvaneRoomItemView::select(int32_t team, int32_t index) {
    s()._selectedTeam = team;
    s()._selectedIdx = index;
    // `restLight()` reads the selection just stored, so this has to come last. The row clicked
    // before falls back to its base light unless it is at the selected place; if it no longer
    // exists, nothing happens.
    if (const auto last = s()._lastItem.lock()) last->setItemState(last->restLight());
}
// No row has place -1, so the row clicked last loses its light.
void MorvaneRoomItemView::clearSelected() { select(-1, -1); }

int32_t MorvaneRoomItemView::restLight() const {
    // Both have to match, because each team counts its places from 0.
    return selectedId() == _index && selectedTeam() == _team ? ITEM_LIGHT_LEVEL_BRIGHT : baseLight();
}

void MorvaneRoomItemView::onOver() { setItemState(ITEM_LIGHT_LEVEL_BRIGHT); }
// A selected row stays bright when the pointer leaves it.
void MorvaneRoomItemView::onOut() { setItemState(restLight()); }

/// Opens the context menu of another player's row: chat, add as a friend and so on.
void MorvaneRoomItemView::openMenu() {
    const PlayerVO& player = *itemData->player;
    const auto record = make<PlayerBroadcastInfo>();
    record->aid = make<UserID>();
    record->aid->aid = player.account;
    record->aid->pf = player.platform;
    record->amid = player.rid;
    record->iv = player.vipIntegral();
    record->vl = player.vipLevel();
    record->quality = player.vipAdvance();
    record->l = player.level;
    record->n = player.name;
    record->st = 1;
    // The earlier menu is handed over, and the returned one is kept so that `dispose()` can close
    // it.
    _tip = FriendTipView::open(Ref<EventDispatcher>(this), record, _tip);
}

void MorvaneRoomItemView::onClick() {
    setItemState(ITEM_LIGHT_LEVEL_BRIGHT);
    // Comes before `_lastItem` is replaced, because `select()` must still find the previous row
    // there to reset its light.
    select(_team, _index);
    s()._lastItem = Ref(this);
    if (itemData->player->account != QMGameEngine::s().chaPlayer->account) openMenu();
    // Sent last, so that listeners already see the new selection.
    dispatchEvent(make<VListEvent>(VListEvent::CLICK_ITEM, true, false, itemData, _index));
}

} // namespace qm
