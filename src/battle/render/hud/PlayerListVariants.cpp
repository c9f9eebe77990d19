/*
 * Adapts the player list to the modes of a battle by overriding single steps of the base list: the
 * icon, the line of information, the headings, the kind of row and the values passed to a row.
 * Overrides of `initResource` call their parent first, because the base sets a default icon that
 * they replace. In the infection lists, `passPlayerToItem` likewise lets the parent fill the row
 * and then sets what differs. The competition list also removes eliminated players and can hold
 * itself on the screen.
 */
#include "battle/render/hud/PlayerListVariants.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/QMRenderThread.h"
#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/EventLoop.h"

namespace qm {

// --- Clans, ladder, challenge ------------------------------------------------------------------------------------

void TeamBattlePlayerListView3D2::initResource() {
    PlayerListView3D2::initResource();
    setIcon("team_battle");
}
// Only these two types of battle have a name here; in others the line shows just the frame rate.
void TeamBattlePlayerListView3D2::initInfoText(double x, double y) {
    if (battle().battleType == QMBattleInfoManager::BATTLE_ADVERSARIAL) addInfo(lan("duikangzhandou"), x, y);
    if (battle().battleType == QMBattleInfoManager::BATTLE_BOMB) addInfo(lan("baopozhandou"), x, y);
    addFps(x + 650, y);
}

void LadderPlayerListView3D2::initResource() {
    PlayerListView3D2::initResource();
    setIcon("ladder");
}
void LadderPlayerListView3D2::initInfoText(double x, double y) {
    const Ref<RoomSetVO> mode = room() ? room()->mode : Ref<RoomSetVO>();
    // Without a room or a mode the label stands alone.
    addInfo(lan("game_mode_s") + " : " + (mode ? RoomSetVO::weaponByModeId(mode->modeId) : ""), x, y);
    addFps(x + 650, y);
}

void ChallengePlayerListView3D2::initInfoText(double x, double y) {
    const Ref<RoomSetVO> mode = room() ? room()->mode : Ref<RoomSetVO>();
    addInfo(lan("game_mode_s") + ":" + (mode ? lang(mode->modeName()) : ""), x, y);
    addFps(x + 650, y);
}

// --- Competition -------------------------------------------------------------------------------------------------

void RacePlayerListItem2::renderImages() {
    // Clears the row's own fields, so that the base draws only background, revenge and rank. The
    // list sets the fields again whenever it refreshes the row, so clearing them once would not be
    // enough.
    ace = ladder = vip = dead = nullptr;
    PlayerListItem2::renderImages();
}

void RaceAdversarialPlayerListView3D2::initResource() {
    PlayerListView3D2::initResource();
    setIcon("race");
}

void RaceAdversarialPlayerListView3D2::initInfoText(double x, double y) {
    static constexpr std::array stages{"race_chusai", "race_fusai", "race_juesai"};
    const int32_t stage = room() ? room()->cCmp : 0, round = room() ? room()->cRound : 0;
    // A stage outside 0 to 2 leaves the name blank instead of reading past the array.
    const bool isKnown = stage >= 0 && stage < static_cast<int32_t>(stages.size());
    addInfo(lan("race_saizhi") + ":" + (isKnown ? lan(stages[static_cast<size_t>(stage)]) : ""), x, y);
    // Rounds count from 0 and are shown from 1; a missing room also shows 1.
    addInfo(lan("race_round") + ":" + toText(round + 1), x + 160, y);
    addRoomName(x + 260, y);
    addFps(x + 650, y);
}

void RaceAdversarialPlayerListView3D2::update() {
    // Repeated at each update, so a `hide` in between lasts only until the next one. `show` still
    // does nothing while `canShow` is false.
    if (_alwaysShow) show();
    PlayerListView3D2::update();
}

void RaceAdversarialPlayerListView3D2::updateRaceEliminate(int32_t bid) {
    constexpr int32_t delay = 3000;
    // An unknown player starts no timer.
    if (!battle().getNetPlayerByBid(bid)) return;
    // The row stays until the player is gone from the battle's players; the next refresh of the
    // list then frees it. The removal goes through the thread's manager, because `battle()` gives
    // only constant access.
    EventLoop::current().after(delay,
                               guarded(this, [bid] { BattleLink::thread().battleInfoManager->removeNetPlayer(bid); }));
}

// --- Infection ---------------------------------------------------------------------------------------------------

void EvilPlayerListView3D2::initResource() {
    PlayerListView3D2::initResource();
    setIcon("evil");
    _evilImage = picture("evil_icon");
}

std::string EvilPlayerListView3D2::channelText() const { return infectedChannelText(); }

// Clans are centred at 520 and kills at 760, instead of 560 and 740 in the base, which leaves room
// for the points at 650. The headings are placed once, so they must agree with the columns of the
// rows that `makeItem` creates.
void EvilPlayerListView3D2::initHeader(double x, double y) {
    addHeading(lan("tab_ranking"), x + 25, y);
    addHeading(lan("tab_name"), x + 185, y);
    addHeading(lan("tab_rank"), x + 370, y);
    addHeading(lan("tab_corp"), x + 520, y, Align::middle);
    addHeading(lan("tab_score"), x + 650, y);
    addHeading(lan("tab_kill") + "/" + lan("tab_dead"), x + 760, y, Align::middle);
    addHeading(lan("tab_ping"), x + 830, y);
}

void EvilPlayerListView3D2::passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item,
                                             const Ref<Image2D>& aceImage, bool isLocal) {
    PlayerListView3D2::passPlayerToItem(player, item, aceImage, isLocal);
    // The cast relies on `makeItem`: a subclass that overrides it must still return this type of
    // row or one derived from it.
    auto& row = static_cast<SurvivalPlayerListItem2&>(item);
    row.score->setText(toText(player.playerRecount->score));
    // Every type but the human one is marked; null takes away a mark from an earlier refresh.
    row.evilImage = player.characterType == CharacterConstants::TYPE_HUMAN ? Ref<Image2D>() : _evilImage;
}

void BianyiPlayerListView3D2::initResource() {
    EvilPlayerListView3D2::initResource();
    _mother = picture("mother_icon");
}

void BianyiPlayerListView3D2::passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item,
                                               const Ref<Image2D>& aceImage, bool isLocal) {
    constexpr int32_t infected = 2, firstInfected = 3;
    EvilPlayerListView3D2::passPlayerToItem(player, item, aceImage, isLocal);
    // Replaces the parent's choice. The parent marks whoever is not human, while here a type other
    // than 2 and 3 loses the mark again.
    static_cast<SurvivalPlayerListItem2&>(item).evilImage = player.characterType == firstInfected ? _mother
                                                            : player.characterType == infected    ? _evilImage
                                                                                                  : Ref<Image2D>();
}

} // namespace qm
