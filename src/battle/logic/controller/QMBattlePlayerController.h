#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/Numbers.h"
#include "platform/data/HashMap.h"
#include "platform/loop/EventLoop.h"

#include <map>
#include <unordered_map>

namespace qm {

class IDamageAbility;
class IQMBattlePlayer;
class PackageVO;
class PlayerBattleVO;
class QMBattleCharacter;
class QMBattleLocalPlayer;
class QMBattleNetPlayer;
class QMBattlePveAbility;
class QMBattleWeaponHitWhatContent;
struct AttributeSync;
struct BattleBeginState;
struct BattleChangeWeaponReB;
struct BattleSkillRe;
struct BulletHit;
struct ChangeType;
struct CharacterDamageUpgrade;
struct CharacterHP;
struct CharacterUpgrade;
struct ChooseRoleRe;
struct CompetitionEliminateBattle;
struct DamageReward;
struct EvilHpSync;
struct FireInTheHoleReB;
struct HitOne;
struct PlayerReborn;
struct PveMonsterState;
struct PveRoundOver;
struct PveScore;
struct PveSupplyRe;
struct WBoxRe;
struct WeaponAmmoFull;

/// A participant's number in this battle. Messages have it as a number, player objects as text.
struct BattleId {
    BattleId(int32_t number) : number(number) {}
    BattleId(const std::string& digits) : number(toInt32(digits)) {}
    operator int32_t() const { return number; }
    int32_t number;
};

/// Everybody in the battle: who is there, what each step does to them, the hits of the local player's shots, and what
/// the server says of players.
class QMBattlePlayerController : public QMBattleController {
public:
    /// Every other player by network address: remote ones, robots and simulated ones.
    using NetPlayers = std::map<std::string, Ref<QMBattleNetPlayer>, std::less<>>;
    using HitWhats = std::vector<Ref<QMBattleWeaponHitWhatContent>>;

    QMBattlePlayerController();
    /// Keeps `playerList`, and sets `QMGameEngine`'s `chaPlayer` to the local player's record from that list.
    explicit QMBattlePlayerController(const HashMap<Ref<PlayerBattleVO>>& playerList);
    ~QMBattlePlayerController() override;

    // --- The battle's course -------------------------------------------------------------------------------------
    void init(const Ref<BattleBeginState>& bs);
    void start();
    void update(double deltaTime);
    void dispose();

    // --- Who is there --------------------------------------------------------------------------------------------
    Ref<QMBattleLocalPlayer> localPlayer;
    Ref<PlayerBattleVO> localPlayerVO;
    HashMap<Ref<PackageVO>> localPackages;
    HashMap<Ref<PlayerBattleVO>> playerList; // by battle id; keeps those who left
    NetPlayers netPlayers;

    bool isLocalPlayer(const QMBattleCharacter& character) const;
    bool isLocalPlayer(const Ref<QMBattleCharacter>& character) const { return character && isLocalPlayer(*character); }
    bool isLocalPlayerByBid(BattleId bid) const;
    bool isLocalPlayerByXid(std::string_view xid) const;
    bool isNetPlayerByBid(BattleId bid) const;
    bool isNetPlayerByXid(std::string_view xid) const;
    Ref<QMBattleNetPlayer> getNetPlayerByBid(BattleId bid) const;
    Ref<QMBattleNetPlayer> getNetPlayerByXid(std::string_view xid) const;
    Ref<IQMBattlePlayer> getPlayerByBid(BattleId bid) const; // the local player too
    Ref<QMBattleCharacter> getCharaterByBid(BattleId bid) const;
    Ref<QMBattleCharacter> getCharaterByName(std::string_view name) const; // never the local player's
    std::string getP2pIDFromBroadcastID(BattleId bid) const;               // network address, "" for none
    std::vector<Ref<QMBattleNetPlayer>> playersInSameSide() const;         // living partners

    // --- Coming and going ----------------------------------------------------------------------------------------
    void addPlayer(BattleId bid, bool isNpc = false);
    Ref<QMBattleNetPlayer> createOtherPlayer(const Ref<PlayerBattleVO>& entry, bool isNpc = false);
    void removePlayer(BattleId bid);
    void removeOtherPlayer(const Ref<QMBattleNetPlayer>& player);
    void handlePlayerReborn(const Ref<PlayerReborn>& reborn);
    void handleCompetitionEliminateBattle(const Ref<CompetitionEliminateBattle>& message);
    void changeSide();
    void resetNameboards();
    void hideThirdPersonBody(BattleId bid);

    // --- Hits: proposed for the local player's shots, applied once confirmed -------------------------------------
    void setupHitPropose(const HitWhats& hitWhats, IDamageAbility& ability);
    void handleBulletHit(const Ref<BulletHit>& result);

    // --- From the server -----------------------------------------------------------------------------------------
    void handleChangeWeaponRe(const Ref<BattleChangeWeaponReB>& message);
    void handleFireInTheHoleReB(const Ref<FireInTheHoleReB>& message);
    void handleCharacterDamageUpgrade(const Ref<CharacterDamageUpgrade>& message);
    void handleCharacterHP(const Ref<CharacterHP>& message);
    void handleCharacterUpgrade(const Ref<CharacterUpgrade>& message);
    void handleChangeType(const Ref<ChangeType>& message);
    void handleChooseRoleRe(const Ref<ChooseRoleRe>& message);
    void handleDamageReward(const Ref<DamageReward>& message);
    void handleEvilHpSync(const Ref<EvilHpSync>& message);
    void handlePveSupplyReply(const Ref<PveSupplyRe>& message);
    void handleUseSkill(const Ref<BattleSkillRe>& message);
    void handleWeaponAmmoFull(const Ref<WeaponAmmoFull>& message);
    void handleWBoxRe(const Ref<WBoxRe>& message);
    void handlePveAttrSync(const Ref<AttributeSync>& message);
    void handlePveMonsterState(const Ref<PveMonsterState>& message);
    void handlePveRoundOver(const Ref<PveRoundOver>& message);

    // --- To the server -------------------------------------------------------------------------------------------
    void handleChooseRole(int32_t roleId, int32_t type);

private:
    void createLocalPlayer();
    void createRobots();
    void enter(const Ref<QMBattleNetPlayer>& player, const Ref<PlayerBattleVO>& entry);
    void sendStatus();

    void applyHit(const Ref<HitOne>& hit, BattleId shooter, const std::string& shooterXid);

    void attributeOfLocalPlayer(const AttributeSync& message);
    void attributeOfOther(const AttributeSync& message);
    void restoreAllHp(const AttributeSync& message);
    void restoreAllAmmo();
    using Upgrade = void (QMBattlePveAbility::*)(int32_t value, int32_t duration);
    void upgradeAll(Upgrade upgrade, int32_t value, int32_t duration);
    void setGold(BattleId bid, int32_t gold);
    void updateScores(const List<Ref<PveScore>>& scores);

    Ref<BattleBeginState> _bs;
    int32_t _synCount = 1;
    std::unordered_map<int32_t, std::string> _bid2xid;
    std::unordered_map<int32_t, CallId> _timer; // pending removals of eliminated players
};

} // namespace qm
