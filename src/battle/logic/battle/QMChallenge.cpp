/*
 * Sets up a battle for the local player from a level record. creatNewInstance() stores the level
 * in the statics, where localEntry() and firstReborn() read it, so it must run before init(). The
 * entry built by localEntry() serves twice: it joins the player list for the common setup, and
 * firstReborn() picks the starting weapon from its package.
 */
#include "battle/logic/battle/QMChallenge.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "config/PropConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "mvc/vo/VipVO.h"
#include "platform/core/Text.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

QMChallenge::Statics& QMChallenge::s() { return perWorker<Statics>(); }

Ref<QMChallenge> QMChallenge::creatNewInstance(const Ref<ChallengeLevel>& level) {
    Ref<QMChallenge> made = newInstance<QMChallenge>();
    // Stored after the constructor has run, so the constructor can't read the level.
    s().levelInfo = level;
    return made;
}

QMChallenge::QMChallenge() { setBattleType(BATTLE_CHALLENGE); }
QMChallenge::~QMChallenge() = default;

void QMChallenge::init(const Ref<RoomVO>& room, const HashMap<Ref<PlayerBattleVO>>& players,
                       const Ref<ToolConfig>& userToolData) {
    room->mode->setModeName("Challenge");
    const Ref<PlayerBattleVO> entry = localEntry();
    HashMap<Ref<PlayerBattleVO>> all = players;
    // The key is the player's bID as text, and the common setup gets the list with him in it.
    all.push(toText(entry->player->bID), entry);
    QMBattle::init(room, all, userToolData);
    // The controllers come before the revival below, which goes through
    // `playerController->localPlayer`.
    initController(beginAlone());
    sendReady();

    localReborn = firstReborn(*entry);
    playerController->localPlayer->reborn(localReborn);
    QMNetDataCollector::instance().addNetData(make<ChlgBStaData>());
}

/// The local player's entry in the player list, with the weapons that the level prescribes.
Ref<PlayerBattleVO> QMChallenge::localEntry() const {
    const ChallengeLevel& level = *s().levelInfo;
    // Only the melee weapon has a fallback; the other three stay null if the level has none.
    // firstReborn() relies on this for its last choice.
    auto package = make<PackageVO>();
    package->meleeWeapon = level.knife ? level.knife : PropConfig::instance().getWeapon(PropIDConstants::QM_KNIFE);
    package->grenade = level.grenade;
    package->primaryWeapon = level.primaryWeapon;
    package->secondaryWeapon = level.secondWeapon;

    auto entry = make<PlayerBattleVO>();
    entry->curRole = CharacterConstants::TYPE_HUMAN;
    entry->player = QMGameEngine::s().chaPlayer;
    // The only package. Its key matches the lookup in firstReborn() and the `pk` of 1 there.
    entry->packages.push("1", package);
    return entry;
}

Ref<PlayerReborn> QMChallenge::firstReborn(const PlayerBattleVO& entry) const {
    const ChallengeLevel& level = *s().levelInfo;
    const PackageVO& package = *entry.packages.getValue("1");
    const Ref<WeaponVO> first = package.primaryWeapon     ? package.primaryWeapon
                                : package.secondaryWeapon ? package.secondaryWeapon
                                                          : package.meleeWeapon;
    auto reborn = make<PlayerReborn>();
    reborn->bid = entry.player->bID;
    reborn->x = toInt32(level.bornPos.x);
    reborn->y = toInt32(level.bornPos.y);
    reborn->z = toInt32(level.bornPos.z);
    reborn->r = level.bornDir;
    // A VIP bonus of 20 gives 120; without a VIP record it is 100.
    reborn->hp = 100 + (entry.player->vip ? entry.player->vip->hp : 0);
    reborn->pk = 1;
    reborn->wp = first->id;
    return reborn;
}

} // namespace qm
