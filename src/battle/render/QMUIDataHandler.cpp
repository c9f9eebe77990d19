/*
 * Carries out the UI section of a frame: its records become calls on the HUD, the overlay widgets,
 * the training hints and the result windows. `decodeAndHandle` passes the decoded records to the
 * table `actions`, where short cases are lambdas and longer ones go to the functions above it.
 * Nothing is kept here between frames, as the state lives in the managers and singletons that are
 * called. `readFrame` reads the status section first, so names, teams and levels looked up here
 * are those of the same frame.
 */
#include "battle/render/QMUIDataHandler.h"

#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/entry/TrainCommand.h"
#include "battle/render/FrameActions.h"
#include "battle/render/hud/AimCrossView3D2.h"
#include "battle/render/hud/AttackSourceView3D2.h"
#include "battle/render/hud/BombView3D2.h"
#include "battle/render/hud/BottomView3D2.h"
#include "battle/render/hud/ChangeTypeView3D2.h"
#include "battle/render/hud/FullScreenTextView3D2.h"
#include "battle/render/hud/ProgressBarView3D2.h"
#include "battle/render/hud/RadarView3D2.h"
#include "battle/render/hud/SniperAimCrossView3D2.h"
#include "battle/render/hud/TacticsMapView3D2.h"
#include "battle/render/hud/TechStatisticView3D2.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/PackageView.h"
#include "battle/render/overlay/QMBattleBombIconPlanted.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/overlay/QMBattleVanishText.h"
#include "battle/render/QMRenderThread.h"
#include "config/ChallengeConfig.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "hub/PreLoader.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/ResultCommand.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

namespace {

// Used without a null check: a render thread must exist while a frame is read.
QMRenderThread& thread() { return *QMThreadProxy::instance().renderThread(); }
// Looked up through the thread on each call, as is `overlay`, so the managers in use are those the
// thread holds now.
QMBattleInfoManager& info() { return *thread().battleInfoManager; }
QMBattleUIManager& overlay() { return *thread().uiManager; }
// Mind the names: `hud` gives the `OverlayUIManager`, while `overlay` gives the
// `QMBattleUIManager`.
OverlayUIManager& hud() { return OverlayUIManager::instance(); }
TrainCommand& train() { return TrainCommand::instance(); }

/// The text of `key`. Players with keyboard and mouse get the text of `key` + "_keys" instead, if there is one.
std::string told(const std::string& key, const std::string& value = "") {
    // For the key `jump` the text of `jump_keys` is looked for. An empty result of `lang` counts
    // as no text, and `jump` itself is used. `value` is passed on in either case.
    const std::string forKeys = key + "_keys";
    const bool differs = !QMBattleIOManager::s().isForFingers() && !lang(forKeys).empty();
    return text(differs ? forKeys : key, value);
}

/// Calls `use` with the item, unless this battle's HUD lacks the item.
template <class Item, class Use>
void with(const Ref<Item>& item, Use use) {
    // A missing item is passed over silently, so a record may arrive in a battle whose HUD has no
    // place for it.
    if (item) use(*item);
}

// --- What takes more than a call ---------------------------------------------------------------------------------

void showStatistics(const ShowStatisticsData& data) {
    // The local player may be missing; the panel then gets an empty list of damage and kills
    // instead of none at all.
    const Ref<QMRenderPlayer>& local = info().localPlayer;
    hud().updateTechStatistic(data.weapon, data.player, data.level,
                              local ? local->playerRecount->damageOrKillRec : List<Ref<DamageOrKillData>>());
}

// The casts change negative teams: -1 becomes 4294967295. The notification below carries the team
// as it came, so the two receivers see different numbers in that case.
void appendKill(const AppendKillTextData& data) {
    hud().appendKillText(data.killer, static_cast<uint32_t>(data.klTeam), data.dead, static_cast<uint32_t>(data.ddTeam),
                         data.weapon, data.killType, data.liansha);
    // The kill list above takes the kill in any battle; the count in the bottom bar needs a HUD
    // that has this bar.
    with(hud().bottom(), [&](auto& bar) { bar.addKillCount(data.killer, data.dead, data.killType); });
    // The notification must stay the last step, since whatever follows this line is left out when
    // `isInvite` isn't set.
    if (!PreLoader::s().isInvite) return;
    sendNotification(Names::UPDATE_LOADING_KILLINFO, Value::record({{"killer", data.killer},
                                                                    {"killerTeam", data.klTeam},
                                                                    {"dead", data.dead},
                                                                    {"deadTeam", data.ddTeam},
                                                                    {"killWeapon", data.weapon},
                                                                    {"killType", data.killType},
                                                                    {"lianshaCount", data.liansha}}));
}

void updateBoxes(const UpdateEvilBoxData& data) {
    // Three lists in step: the same index in each describes one box. Boxes at (10, 20) of type 1
    // and at (30, 40) of type 2 give `xs` 10, 30, `ys` 20, 40 and `types` 1, 2.
    std::vector<double> xs, ys;
    std::vector<int32_t> types;
    for (const Ref<EvilBoxMark>& box : data.boxes.items()) {
        xs.push_back(box->x);
        ys.push_back(box->y);
        types.push_back(box->type);
    }
    // Also called without boxes. The HUD then gets three empty lists, which tell it that none is
    // left.
    hud().updateBoxes(xs, ys, types);
}

void swapSides() {
    // The local player is handled apart from `netPlayers`. Were the same player in both,
    // `changeSide` would run twice for them.
    if (const Ref<QMRenderPlayer>& local = info().localPlayer) local->playerBattleVo->changeSide();
    for (const Ref<QMRenderPlayer>& player : info().netPlayers.getArray()) player->playerBattleVo->changeSide();
    // Last, so that the HUD finds the players on their new sides.
    hud().swapSide();
}

void updateTop(const PveRankArrayData& data) {
    // The rows keep the order in which the ranks arrive; nothing is sorted here.
    List<Value> top = List<Value>::of();
    for (const Ref<PveRankData>& rank : data.ranks.items()) {
        const Ref<QMRenderPlayer> player = info().getPlayerByBid(rank->bid);
        // Players who have left get no row, and those behind them move up: ranks for 5, 8 and 9
        // give two rows if 8 is gone.
        if (!player) continue;
        const PlayerVO& who = *player->playerBattleVo->player;
        // The table of weapons is keyed by text, so 12 is looked up as `12`. With a `wid` of 0 or
        // less nothing is looked up and the row carries a null weapon.
        const Ref<WeaponVO> weapon =
            rank->wid > 0 ? PropConfig::instance().weapons.getValue(toText(rank->wid)) : Ref<WeaponVO>();
        top.push(Value::record({{"name", who.name}, {"level", who.level}, {"point", rank->score}, {"weapon", weapon}}));
    }
    // Replaces the list as a whole, even if no row came out of it.
    hud().updateTop(top);
}

void showVanishingText(const VanishTextTipShowData& data) {
    using Tip = VanishTextTipShowData;
    QMBattleVanishTextTip& tip = *overlay().vanishTextTip;
    // Only a language key goes through `told` and makes use of `value`. For the other two types
    // `key` is the text to show, and rich text is marked by the third argument. Other types show
    // nothing.
    if (data.tipType == Tip::LANGUAGE_KEY) tip.show(told(data.key, data.value), data.duration);
    else if (data.tipType == Tip::PLAIN_TEXT) tip.show(data.key, data.duration);
    else if (data.tipType == Tip::RICH_TEXT) tip.show(data.key, data.duration, true);
}

void showRoundsEnd(const VanishTextTipShow2Data& data) {
    // The two results of a bomb round that have a display of their own. Other values of `status`
    // go straight to `showWin`.
    constexpr int32_t bombLost = 3, bombWon = 4;
    if (data.status == bombLost) overlay().vanishTextTip->showBombFail();
    else if (data.status == bombWon) overlay().vanishTextTip->showBombSuccess();
    // Runs for each status, so the end of a bomb round shows up in two places.
    with(hud().fullScreenText(), [&](auto& item) { item.showWin(data.status); });
}

void updateBomb(const UpdateBombWidgetData& data) {
    // The bomb shows up in two places: an item of the HUD, which may be missing, and the icon of
    // the planted bomb, which is updated in any case.
    with(hud().bomb(), [&](auto& item) {
        // The plain fields are set before the two setters, so that these already work with the new
        // holder and state.
        item.isSelf = data.heldBySelf;
        item.state = data.bombState;
        item.setIsInPlantArea(data.inPlantArea);
        item.setIsInRemoveArea(data.inRemoveArea);
    });
    const Ref<QMBattleBombIconPlanted> icon = QMBattleBombIconPlanted::getInstance();
    // The state must be set before `update`, which would otherwise spend this frame's time on the
    // old one.
    icon->bombState = data.bombState;
    icon->update(data.deltaTime);
}

void startPlanting(const C4PlantStartData& data) {
    constexpr int32_t planting = 3; // kind of count-down
    // The bar and the bomb's text are independent: if the HUD lacks one of them, the other still
    // appears.
    with(hud().progressBar(), [&](auto& bar) { bar.startCountDown(planting, data.duration); });
    with(hud().bomb(), [&](auto& item) { item.showText(data.state); });
}

// The record of the frame is copied field by field into a `ChlgEndR`, the form in which
// `showChallengeResult` takes a result.
void showChallengeResult(const ShowChallengeResultData& data) {
    auto result = make<ChlgEndR>();
    result->win = data.win;
    result->ib = data.ib;
    result->tm = data.tm;
    result->exp = data.exp;
    result->gold = data.gold;
    // The challenges are keyed by text, so the id 7 is looked up as `7`. What the lookup gives is
    // passed on without a check.
    ResultCommand::instance().showChallengeResult(ChallengeConfig::s().challenges.getValue(toText(data.chlgID)),
                                                  result);
}

/// Shows or removes a hint of the training course. Players who play by touch don't see the pictures of a mouse.
void carryOutTrainCommand(const TrainUIData& data) {
    using Ui = TrainUIData;
    // Only the two commands that show a mouse depend on this. Their counterparts run for touch as
    // well, so `disposeMouseLeft` and `disposeMouseMove` are also called when nothing has been
    // shown.
    const bool isForFingers = QMBattleIOManager::s().isForFingers();
    switch (data.cmd) {
    case Ui::CMD_DISPOSEMAINTIP: return train().disposeMainTip();
    case Ui::CMD_DISPOSECORNERTIP: return train().disposeCornerTip();
    case Ui::CMD_DISPOSEMOUSELEFT: return train().disposeMouseLeft();
    case Ui::CMD_DISPOSEBACKGROUNDMASK: return train().disposeBackgroundMask();
    case Ui::CMD_DISPOSEKEY: return train().disposeKey();
    // `void()` gives both branches the type void, which lets the case skip the picture in a single
    // return.
    case Ui::CMD_SHOWMOUSELEFT: return isForFingers ? void() : train().showMouseLeft();
    case Ui::CMD_SHOWMOUSEMOVE: return isForFingers ? void() : train().showMouseMove();
    case Ui::CMD_DISPOSEMOUSEMOVE: return train().disposeMouseMove();
    case Ui::CMD_SHOWTABVIEW: return train().showTabView();
    case Ui::CMD_DISPOSETABVIEW: return train().disposeTabView();
    // A command without a case is ignored.
    default: return;
    }
}

void showTrainKey(const TrainShowKeyData& data) {
    // Removing a pressed key is skipped as well: by touch, none has been shown by this function.
    // `CMD_DISPOSEKEY` comes by another record and isn't held back.
    if (QMBattleIOManager::s().isForFingers()) return;
    if (data.cmd == TrainShowKeyData::CMD_SHOWKEY) train().showKey(data.keyCode);
    else if (data.cmd == TrainShowKeyData::CMD_SHOWPRESSEDKEY) train().showPressedKey(data.keyCode);
    else if (data.cmd == TrainShowKeyData::CMD_DISPOSEPRESSEDKEY) train().disposePressedKey(data.keyCode);
}

void carryOutBattleCommand(const BattleUIData& data) {
    // These go to the manager of input, not to a widget. A command that matches none of the three
    // has no effect.
    if (data.cmd == BattleUIData::CMD_PACKAGECLOSE) thread().ioManager->packageClose();
    else if (data.cmd == BattleUIData::CMD_CHATOPEN) thread().ioManager->chatOpen();
    else if (data.cmd == BattleUIData::CMD_CHATCLOSE) thread().ioManager->chatClose();
}

void showShakeTip(const UserDefineData& data) {
    // Records of other types show nothing. The colour is pure green, with red and blue at zero.
    if (data.ut == UserDefineData::TYPE_MOBILE_SHAKE)
        overlay().mobileShakeTextTip->showText(lang("mobileShakeTextTip"), 0x00FF00, QMBattleTextTipWidget::outline(),
                                               20);
}

// --- All records; TacticsMapUpdateData shows nothing -------------------------------------------------------------

constexpr FrameActions<UIRecords> actions(
    // --- The player and the weapons ------------------------------------------------------------------------------
    [](const UpdateHpData& d) { hud().updateHp(d.hp, d.armor, d.maxHp, d.maxArmor, d.heal); },
    [](const ShowAmmoWeaponData& d) { hud().updateAmmoWeapon(d.weaponID, d.wID2, d.wID3, d.sID); },
    [](const UpdateBulletsData& d) { hud().updateBullets(d.bullet, d.capacity); },
    [](const ShowSwapPkTipData& d) { overlay().showSwapPkTip(d.tiptype); },
    [](const SetBattleUIVisibleData& d) { hud().setBattleUIVisible(d.visible); },
    [](const ShowCountDownData& d) {
        // The bar takes whole numbers, so the time is converted first. `status` selects the kind
        // of count-down, for which `startPlanting` passes 3.
        with(hud().progressBar(), [&](auto& bar) { bar.startCountDown(d.status, toInt32(d.time)); });
    },
    [](const ChangeToData& d) { hud().changeTo(d.tp); },
    [](const WeaponPackageData& d) { overlay().packageView()->onSelectPackIndex(d.index); },
    [](const RebornFreezeTimeData& d) {
        // Converted to a whole number, as for the progress bar.
        with(hud().fullScreenText(), [&](auto& item) { item.showFreezeTime(toInt32(d.time)); });
    },
    // --- Cross-hair and sights -----------------------------------------------------------------------------------
    [](const SniperSightShowData&) { with(hud().sniperAimCross(), [](auto& scope) { scope.show(); }); },
    [](const SniperSightHideData&) { with(hud().sniperAimCross(), [](auto& scope) { scope.hide(); }); },
    [](const WeaponSightShowData& d) {
        // The image is set before the cross is shown, so that it doesn't appear with the shape of
        // the former weapon.
        with(hud().aimCross(), [&](auto& cross) {
            cross.setImage(d.index);
            cross.show();
        });
    },
    [](const WeaponSightHideData&) { with(hud().aimCross(), [](auto& cross) { cross.hide(); }); },
    [](const WeaponSightResetData& d) { with(hud().aimCross(), [&](auto& cross) { cross.setSize(d.size); }); },
    [](const WeaponSightSizeData& d) { with(hud().aimCross(), [&](auto& cross) { cross.setCurSize(d.size); }); },
    [](const WeaponSightHitColorData&) { with(hud().aimCross(), [](auto& cross) { cross.setStatus(1); }); },
    // --- Damage, kills and statistics ----------------------------------------------------------------------------
    [](const DisposeStatisticsData&) { with(hud().techStatistic(), [](auto& panel) { panel.hide(); }); },
    [](const ShowStatisticsData& d) { showStatistics(d); }, [](const AppendKillTextData& d) { appendKill(d); },
    [](const ShowKillIconData& d) { hud().updateKillIcon(d.status, d.isRevenge, d.jishacishu); },
    [](const AttackSourceShowData& d) {
        // The item gets the kind of source as well as the `bid`; attacks reported by
        // `AttackSourceShowEvilData` carry neither and have a call of their own.
        with(hud().attackSource(), [&](auto& item) { item.showAttack(d.sourceType, d.sourceBid); });
    },
    [](const AttackSourceHideData&) { with(hud().attackSource(), [](auto& item) { item.hide(); }); },
    [](const AttackSourceShowEvilData&) { with(hud().attackSource(), [](auto& item) { item.showEvilAttack(); }); },
    [](const ShowDamageData& d) { hud().showDamage(toText(d.damage), d.x, d.y, d.z); },
    [](const ShowFlashData& d) { hud().showFlash(d.flashIntensity, d.flashTime, d.totalTime, d.color, d.imageType); },
    // --- Score board and end of the battle -----------------------------------------------------------------------
    [](const ShowScoreBoardData& d) { hud().showScoreBoard(d.team, d.target, d.mode); },
    [](const UpdateScoreBoardData& d) { hud().updateScoreBoard(d.kill1, d.kill2, d.time); },
    [](const AddBattleEndTipData& d) { with(hud().fullScreenText(), [&](auto& item) { item.addTip(d.tip); }); },
    [](const ShowAceData& d) { hud().updateAce(d.ace, d.grey); },
    [](const ShowEnemyData& d) {
        // Radar and tactics map each have their own flag. Both must be set from the same record,
        // or one map would show enemies that the other hides. Either may be missing.
        with(hud().radar(), [&](auto& map) { map.showEnemy = d.isShow; });
        with(hud().tacticsMap(), [&](auto& map) { map.showEnemy = d.isShow; });
    },
    [](const UpdateEvilBoxData& d) { updateBoxes(d); }, [](const SwapSideData&) { swapSides(); },
    [](const ShowEndAnimData& d) { hud().showEndTip(d.resultFlag); },
    [](const ShowResultsData& d) { ResultCommand::instance().showResult(d.results, d.t1, d.t2); },
    [](const ShowPlayersData&) { hud().showPlayerList(); },
    // --- Tips, chat and windows ----------------------------------------------------------------------------------
    [](const VanishTextTipShowData& d) { showVanishingText(d); },
    [](const VanishTextTipShowPicData& d) { overlay().vanishTextTip->showPic(d.key); },
    [](const VanishTextTipShow2Data& d) { showRoundsEnd(d); },
    [](const TopTextTipShowData& d) {
        // `told` lets players with a keyboard see their own wording. No value is passed, so the
        // text is used without one.
        overlay().topTextTip->showText(told(d.key), QMBattleTextTipWidget::COLOR, QMBattleTextTipWidget::outline());
    },
    [](const TopTextTipCloseData&) { overlay().topTextTip->closeText(); },
    [](const UpdateChatViewData& d) {
        // Selects the kind of chat line. The text comes from `text` and not from `told`, so the
        // wording doesn't depend on how the player controls the game.
        constexpr int32_t system = 5;
        overlay().updateChatView(text(d.key, d.value), system, "");
    },
    [](const BattleUIData& d) { carryOutBattleCommand(d); }, [](const UserDefineData& d) { showShakeTip(d); },
    // --- Bomb ----------------------------------------------------------------------------------------------------
    [](const AddBombWidgetData&) { overlay().addWidget(QMBattleBombIconPlanted::getInstance()); },
    [](const UpdateBombWidgetData& d) { updateBomb(d); }, [](const C4PlantStartData& d) { startPlanting(d); },
    [](const C4PlantResetData&) { with(hud().progressBar(), [](auto& bar) { bar.hide(); }); },
    // --- Infection -----------------------------------------------------------------------------------------------
    [](const CollideWallData&) { hud().collideWall(true); }, [](const JumpToWallData&) { hud().collideWall(false); },
    [](const AddEvilSkillData& d) { hud().addEvilSkill(d.skillName, d.cdTime); },
    [](const EvilSkillCoolDownData& d) { hud().startCoolDown(d.time); },
    [](const EvilLastKillTimeData& d) { hud().updateLastSkillTime(d.time); },
    [](const UpdateLevelData& d) { hud().humanLevelUp(d.level); },
    [](const EvilCountDown2Data&) {
        // In milliseconds. The record carries no time that is used here, so the length is fixed.
        // As a constant it can be used in the inner lambda without a capture.
        constexpr double tenSeconds = 10'000;
        with(hud().fullScreenText(), [](auto& item) { item.showCountDown(tenSeconds); });
    },
    [](const DamagePercentageData& d) { hud().setDamagePersent(d.p); },
    [](const ChangeTypeData& d) { hud().showList(d.change, d.time); },
    [](const HideChooseRoleData&) { with(hud().changeType(), [](auto& list) { list.hide(); }); },
    [](const ShowChangeTypeTip& d) { with(hud().fullScreenText(), [&](auto& item) { item.showChangeTypeTip(d.tp); }); },
    [](const ShowSkillEffectData& d) { hud().showSkillEffect(d.time, d.isShow); },
    [](const HideCountDownData&) { with(hud().progressBar(), [](auto& bar) { bar.hide(); }); },
    // --- Survival ------------------------------------------------------------------------------------------------
    [](const UpdateSurvivalScoreData& d) { hud().updateScoreBoard(d.round, 0, 0); },
    [](const ShowRebornTipData&) { overlay().showRebornTip(); },
    [](const DisposeRebornTipData&) { overlay().disposeRebornTip(); },
    [](const ShowLevelUpViewData& d) {
        // The order of the five levels matters: fire rate, attack, reload, movement, grenades.
        // Swapped arguments would show the wrong level without any error.
        overlay().showLevelUpView(d.fireRateLevel, d.attackLevel, d.reloadLevel, d.moveLevel, d.grenadeLevel);
    },
    [](const DisposeLevelUpViewData&) { overlay().disposeLevelUpView(); },
    [](const UpdateMoneyData& d) { hud().updateMoney(d.money); }, [](const PveRankArrayData& d) { updateTop(d); },
    // --- Challenge, competition and free-for-all -----------------------------------------------------------------
    [](const ShowChallengeRecordData& d) { overlay().showChallengeRecord(d.srcRecord, d.newRecord); },
    [](const ShowChallengeResultData& d) { showChallengeResult(d); },
    [](const PlayerRankViewData& d) { hud().updatePlayerRank(d.rk, d.rm); },
    [](const RaceEliminateData& d) { hud().updateRaceEliminate(d.bid); },
    [](const FullScreenKillData& d) { hud().showkillImage(d.liansha); },
    // --- Training ------------------------------------------------------------------------------------------------
    [](const TrainShowMainTipData& d) { train().showMainTip(text(d.txt1), told(d.txt2)); },
    [](const TrainShowCornerTipData& d) { train().showCornerTip(told(d.txt)); },
    [](const TrainUIData& d) { carryOutTrainCommand(d); }, [](const TrainShowKeyData& d) { showTrainKey(d); },
    [](const TrainShowBonusData& d) { train().showBonus(d.txt); });

} // namespace

// Taken from `perWorker`, like the handler of the status section, instead of a plain static
// object.
QMUIDataHandler& QMUIDataHandler::instance() { return perWorker<QMUIDataHandler>(); }

// Reads on from where the status section ended and leaves the position at the network section,
// which `readFrame` decodes next. The order of these calls must therefore match the layout of the
// frame.
void QMUIDataHandler::decodeAndHandle(ByteArray& frame) {
    // The records are carried out one by one while the section is being decoded, so an action sees
    // the effects of those before it.
    QMUIDataCollector::decode(frame, [](const Ref<UIData>& data) { actions.apply(*data); });
}

} // namespace qm
