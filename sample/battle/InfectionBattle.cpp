#include "sample/battle/InfectionBattle.h"

#include "config/MapConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "platform/services/Random.h"
#include "sample/battle/Perks.h"
#include "sample/battle/ResidentFighters.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Evil.h"
#include "zgamenet/logicServerData/Hall.h"

#include <algorithm>

namespace qm::sample {

static constexpr int32_t HUMAN = CharacterConstants::TYPE_HUMAN, INFECTED = CharacterConstants::TYPE_EVIL_CHILD,
                         MOTHER = CharacterConstants::TYPE_EVIL;
static constexpr int32_t HUMANS = 1, MONSTERS = 2; // winners of a round, and sides in the result
static constexpr int32_t ROLES[] = {PropIDConstants::QM_EVIL, 3002, 3003, 3004};

static int32_t healthOf(int32_t type) { return type == MOTHER ? 3000 : 1200; }

/// Dead humans don't count: they will respawn infected.
static bool isHuman(const Fighter& fighter) { return fighter.type == HUMAN && fighter.hp > 0; }

int32_t InfectionBattle::countOf(bool humans) const {
    return static_cast<int32_t>(std::ranges::count_if(
        fighters_, [&](auto& one) { return one->playing && one->life > 0 && isHuman(*one) == humans; }));
}

/// As long as nobody is infected, each new player restarts the count-down to the first infection for everyone.
void InfectionBattle::begun(Fighter& fighter) {
    const bool waits = isRunning() && countOf(false) == 0;
    if (waits) startClock();
    RoundBattle::begun(fighter);
    if (waits) roundStarted();
}

/// If the last infected player leaves, the humans have won.
void InfectionBattle::left(Fighter& fighter) {
    if (fighter.life > 0 && !isHuman(fighter) && countOf(false) == 0 && countOf(true) > 0) endRound(HUMANS);
    else checkSides();
}

void InfectionBattle::roundStarted() {
    boxes_.startOver();
    tell(EvilRoundStart().encode());
    refuge_.reset();
    infectFirst(roundBegan_);
}

/// Infects one in eight players, but at least one, after the count-down that clients show. A single player stays human.
void InfectionBattle::infectFirst(double round) {
    constexpr double countDown = 10;
    after(countDown, [this, round] {
        if (!isRunning() || roundBegan_ != round || countOf(false) > 0 || countOf(true) < 2) return;
        std::vector<Ref<Fighter>> humans;
        for (const Ref<Fighter>& fighter : fighters_)
            if (fighter->playing && fighter->hp > 0) humans.push_back(fighter);
        for (size_t left = std::max<size_t>(1, humans.size() / 8); left > 0 && !humans.empty(); --left) {
            const auto chosen = humans.begin() + toInt32(Random::random() * static_cast<double>(humans.size()));
            turn(**chosen, MOTHER, 0);
            humans.erase(chosen);
        }
        for (const Ref<Fighter>& fighter : fighters_)
            if (fighter->playing && fighter->type == HUMAN) tellType(*fighter, 0); // clients show a tip for humans
        gather(round);
    });
}

void InfectionBattle::turn(Fighter& fighter, int32_t type, int32_t by) {
    fighter.type = type;
    fighter.role = ROLES[0];
    fighter.protection = {};
    fighter.hp = fighter.fullHp = healthOf(type);
    fighter.level = 1;
    tellType(fighter, by);
    if (fighter.player->residentId) choose(fighter.player, ROLES[fighter.life % std::size(ROLES)]);
}

std::vector<Target> InfectionBattle::targetsOf(const Fighter& fighter) const {
    constexpr int32_t harm = 8; // factor on the bots' damage, because the infected have more health
    std::vector<Target> targets = RoundBattle::targetsOf(fighter);
    if (fighter.type == HUMAN)
        for (Target& target : targets) target.harm = harm;
    return targets;
}

// --- Human residents ---------------------------------------------------------------------------------------------

/// Moves the human residents (bots) to another refuge now and then, or the infected would never reach them.
void InfectionBattle::gather(double round) {
    constexpr double stay = 40;
    refuge_ = findRefuge();
    after(stay, [this, round] {
        if (isRunning() && roundBegan_ == round) gather(round);
    });
}

/// A place where human bots can hide: the most enclosed of some random places (a room, a gallery, a corner), preferably
/// far from the spawn points and out of their sight.
Vector3 InfectionBattle::findRefuge() const {
    constexpr int32_t choices = 8, directions = 16;
    constexpr double near = 300, far = 800;
    if (!map_) return {};
    Vector3 best;
    int32_t least = INT32_MAX;
    for (int32_t choice = 0; choice < choices; ++choice) {
        const Vector3 place = terrain().somewhere();
        int32_t open = 0;
        for (int32_t i = 0; i < directions; ++i) {
            const double angle = 2 * std::numbers::pi * i / directions;
            if (terrain().isFree(place, place + Vector3(std::cos(angle), std::sin(angle), 0) * near)) ++open;
        }
        for (const auto* births : {&map_->team1Borns, &map_->team2Borns})
            for (const Vector3& birth : *births)
                if ((birth - place).length() < far || terrain().isFree(birth, place)) ++open;
        if (open < least) best = place, least = open;
    }
    return best;
}

/// Sends the human residents (bots) to the refuge, each to a place of his own around it.
std::optional<Errand> InfectionBattle::errandOf(Fighter& fighter) {
    constexpr double apart = 150, near = 100;
    if (fighter.type != HUMAN || !isRunning() || !refuge_) return {};
    const Vector3 way{std::cos(fighter.bid()), std::sin(fighter.bid()), 0};
    return Errand{.place = terrain().step(*refuge_, *refuge_ + way * apart), .reach = near};
}

/// Tells a player that he is human or infected. If infected, his client then chooses a character, and `choose` tells
/// everyone.
void InfectionBattle::tellType(const Fighter& fighter, int32_t by) const {
    ChangeType news;
    news.fid = by;
    news.bid = fighter.bid();
    news.type = fighter.type;
    news.id = fighter.role;
    news.hp = fighter.hp;
    news.am = fighter.protection.armour;
    if (fighter.type != HUMAN)
        for (int32_t role : ROLES) {
            Ref<CharacterRole> choice = make<CharacterRole>();
            choice->r = role;
            choice->ia = mayBe(fighter, role);
            news.sks.push(choice);
        }
    news.lensk = news.sks.size();
    Ref<ByteArray> bytes = make<ByteArray>();
    bytes->writeInt8(ChangeType::protocol);
    news.encode(*bytes);
    fighter.hear(bytes);
}

void InfectionBattle::choose(const Ref<Player>& player, int32_t role) {
    const Ref<Fighter> fighter = fighterOf(player);
    if (!fighter || fighter->type == HUMAN || fighter->hp <= 0 || !mayBe(*fighter, role)) return;
    fighter->role = role;
    ChooseRoleRe news;
    news.bid = fighter->bid();
    news.id = role;
    news.type = fighter->type;
    news.hp = fighter->hp;
    tell(news.encode());
}

/// Whether the player may be this infected character. The first character is free, the others must be bought, except by
/// residents (bots).
bool InfectionBattle::mayBe(const Fighter& fighter, int32_t role) const {
    if (std::ranges::find(ROLES, role) == std::end(ROLES)) return false;
    const Player& player = *fighter.player;
    return role == ROLES[0] || player.residentId || Perks{player, world_.time()}.owns(role);
}

// --- Health ------------------------------------------------------------------------------------------------------

void InfectionBattle::step() {
    if (isRunning() && settings_->mN == RoomMode::INFECTION) recover();
    RoundBattle::step();
}

/// Heals the infected who haven't been hit for a while. Only for `RoomMode::INFECTION`: in other modes, clients ignore
/// the message.
void InfectionBattle::recover() {
    constexpr double calm = 5'000; // ms without a hit before he heals
    constexpr int32_t share = 20;  // a 20th of the full health each second
    EvilHpSync news;
    for (const Ref<Fighter>& fighter : fighters_) {
        if (!fighter->playing || fighter->type == HUMAN || fighter->hp <= 0 || fighter->hp >= fighter->fullHp ||
            world_.time() - fighter->lastHit < calm)
            continue;
        fighter->hp = std::min(fighter->fullHp, fighter->hp + fighter->fullHp / share);
        const Ref<EvilHp> one = make<EvilHp>();
        one->bid = fighter->bid();
        one->hp = fighter->hp;
        news.hps.push(one);
    }
    news.len = news.hps.size();
    if (news.len > 0) tell(news.encode());
}

bool InfectionBattle::areFoes(const Fighter& one, const Fighter& other) const {
    return (one.type == HUMAN) != (other.type == HUMAN);
}

/// The dead respawn infected, whatever they were. Until then they keep their type, so that a human whose death ends the
/// battle is among the losers.
void InfectionBattle::killed(Fighter& dead, const Ref<Fighter>& killer) {
    // Seconds until the dead respawn. In `RoomMode::INFECTION_VARIANT`, the room sets them and clients count down.
    const double pause = settings_->mN == RoomMode::INFECTION_VARIANT ? occasion_->rebirth : 3;
    ++dead.deaths;
    if (killer) ++kills_[killer->type == HUMAN ? HUMANS : MONSTERS];
    after(pause, [this, fighter = Ref(&dead)] {
        if (isRunning() && fighter->playing && fighter->hp <= 0) riseInfected(*fighter);
    });
    checkSides();
}

void InfectionBattle::riseInfected(Fighter& fighter) {
    reborn(fighter);
    turn(fighter, INFECTED, 0);
}

void InfectionBattle::checkSides() {
    if (countOf(false) > 0 && countOf(true) == 0) endRound(MONSTERS);
}

bool InfectionBattle::hasWon(const Fighter& fighter) const {
    return toText(fighter.type == HUMAN ? HUMANS : MONSTERS) == winner();
}

/// The result groups players into humans and infected, not by their side in the room.
void InfectionBattle::complete(const Fighter& fighter, PlayerBattleResult& result) const {
    result.tm = fighter.type == HUMAN ? HUMANS : MONSTERS;
}

// --- Boxes -------------------------------------------------------------------------------------------------------

std::vector<int32_t> InfectionBattle::boxTypes() const {
    if (!isRunning()) return {};
    return {Boxes::HEALTH, Boxes::LEVEL, Boxes::WEAPON, Boxes::AMMUNITION};
}

/// Boxes with weapons and ammunition are only for humans.
bool InfectionBattle::opened(Fighter& fighter, const BattleBox& box) {
    if (box.type == Boxes::LEVEL) {
        raise(fighter);
        return true;
    }
    if (box.type != Boxes::HEALTH && fighter.type != HUMAN) return false;
    if (box.type != Boxes::AMMUNITION) return RoundBattle::opened(fighter, box);
    fighter.hear(WeaponAmmoFull().encode());
    return true;
}

/// Raises the fighter's level. Clients add a tenth to his damage for each level. He also gets a tenth more health,
/// except as a human in `RoomMode::INFECTION_VARIANT`.
void InfectionBattle::raise(Fighter& fighter) {
    ++fighter.level;
    if (settings_->mN == RoomMode::INFECTION_VARIANT && fighter.type == HUMAN) {
        CharacterDamageUpgrade news;
        news.lv = fighter.level;
        fighter.hear(news.encode());
        return;
    }
    const int32_t more = fighter.fullHp / 10;
    CharacterUpgrade news;
    news.bid = fighter.bid();
    news.lv = fighter.level;
    news.hp = fighter.hp += more;
    news.mhp = fighter.fullHp += more;
    tell(news.encode());
}

void InfectionBattle::tellRoundOver(int32_t side) const {
    EvilRoundOver news;
    news.wwin = side;
    news.hwn = wins_[HUMANS];
    news.ewn = wins_[MONSTERS];
    tell(news.encode());
}

} // namespace qm::sample
