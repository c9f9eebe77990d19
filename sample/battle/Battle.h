#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/scene/Vector3.h"
#include "sample/battle/Boxes.h"
#include "sample/battle/Ground.h"
#include "sample/battle/Occasion.h"
#include "sample/battle/Protection.h"
#include "sample/battle/Terrain.h"

namespace qm {
class MapConfig;
struct BulletHit;
struct CreateRoom;
struct DiscardWeapon;
struct DiscardedWeapon;
struct FireInTheHole;
struct HitOne;
struct LdBgnRe;
struct LdBgnReI;
struct PlayerBattleResult;
} // namespace qm

namespace qm::sample {

class ResidentFighters;
struct Errand;
struct Target;

/// One who takes part in a battle.
struct Fighter : Object {
    Ref<Player> player;
    int32_t pass = 0;     // by which the link to the battle's relay names him
    bool entered = false; // his client loads the battle
    bool playing = false; // it runs there
    bool away = false;    // his links broke, and he may come back
    double lost = 0;      // server time at which they did, or he was called back
    double since = 0;     // server time at which he entered
    int32_t side = 1;
    int32_t bid() const;
    void hear(const Value& message) const; // by his battle's relay, if he has a client there

    // --- This life -----------------------------------------------------------------------------------------------
    int32_t hp = 0, fullHp = 0, life = 0, package = 1, weapon = 0;
    int32_t level = 1; // that boxes raise
    Protection protection;
    int32_t type = 1;     // 1 human, 2 infected, 3 mother infected
    int32_t role = 0;     // the infected character that he is or was last
    Vector3 place, born;  // where he is, without a client; where this life began
    double safeUntil = 0; // server time
    double lastHit = 0;   // server time at which he was harmed
    int32_t streak = 0;

    // --- The battle so far ---------------------------------------------------------------------------------------
    int32_t kills = 0, deaths = 0, longestStreak = 0, headshots = 0, byKnife = 0, byGrenade = 0;
    int32_t planted = 0, defused = 0, exploded = 0; // bombs
    int32_t score = 0, gold = 0, lives = 0;         // survival
    double damage = 0;
};
bool isAhead(const Ref<Fighter>& one, const Ref<Fighter>& other); // by score, where one is kept, kills and deaths

/// A battle, run as clients expect it: who is in it, who lives, what lies on the ground, and how it ends. This one
/// is decided by kills or by time.
class Battle : public Object {
public:
    Battle(World& world, const Ref<Occasion>& occasion);
    ~Battle() override;

    // --- In and out ----------------------------------------------------------------------------------------------
    void invite(const Ref<Player>& player); // he leaves any other; his client is to come to this one's relay
    bool enter(int32_t pass, const Ref<RelayLink>& link);
    void begin(const Ref<Player>& player); // his client has loaded everything
    void leave(const Ref<Player>& player);
    void lose(const Ref<Player>& player);   // his links broke
    bool recall(const Ref<Player>& player); // he is here again; false when he has no place any more

    // --- What clients ask for ------------------------------------------------------------------------------------
    void hit(const Ref<Player>& shooter, BulletHit& shot);
    void hold(const Ref<Player>& player, int32_t package, int32_t weapon);
    void throwIt(const Ref<Player>& player, const FireInTheHole& thrown); // what he holds
    void drop(const Ref<Player>& player, const DiscardWeapon& dropped);
    void pickUp(const Ref<Player>& player, int32_t id);
    void takeBox(const Ref<Player>& player, int32_t id);
    void rename(const Ref<Player>& player, const std::string& name);
    /// To everyone whose battle runs.
    void tell(const Value& message) const;
    Ref<Fighter> fighterOf(const Ref<Player>& player) const;
    Ref<Fighter> byAccount(const std::string& account) const;
    Vector3 placeOf(const Fighter& fighter) const;
    const Terrain& terrain() const;             // flat and free without content
    void move(const ByteArray& envelope) const; // to everyone, by the relays of movements
    int32_t runningMs() const;
    static constexpr int32_t COMPLAINTS = 3;                   // a day, of each player
    int32_t newId() { return lastId_ = lastId_ % 30'000 + 1; } // of what lies or hangs there; they travel in 16 bits

    const int32_t id;

protected:
    // --- The rules -----------------------------------------------------------------------------------------------
    virtual int32_t sideOf(const Player& player) const { return player.side; }
    virtual void arm(Fighter& fighter) const;
    virtual Protection protectionOf(const Fighter& fighter) const;
    virtual void begun(Fighter& fighter) { reborn(fighter); } // he plays from now on
    virtual void left(Fighter&) {}
    virtual bool areFoes(const Fighter& one, const Fighter& other) const;
    virtual void killed(Fighter& dead, const Ref<Fighter>& killer); // by himself without one
    virtual bool hitMonster(Fighter&, HitOne&) { return false; }    // false: there is none
    virtual bool mayDrop(int32_t /*weapon*/) const { return true; }
    virtual void dropped(Fighter&, const DiscardedWeapon&, int32_t /*kind*/) {}
    virtual bool mayPickUp(const Fighter&, const DiscardedWeapon&) const { return true; }
    virtual void pickedUp(Fighter&, int32_t /*weapon*/) {}
    // What those do who have no client
    friend class ResidentFighters;
    virtual std::vector<Target> targetsOf(const Fighter& fighter) const; // whom he may shoot at now
    virtual std::optional<Errand> errandOf(Fighter&);                    // what he does while he sees none
    virtual double distanceOf(const Fighter&) const { return 200; }      // that he keeps from whom he shoots at
    virtual Area area() const { return {}; }                             // in which clients keep players

    virtual std::vector<int32_t> boxTypes() const;               // that come down
    virtual bool opened(Fighter& fighter, const BattleBox& box); // false: it isn't for him
    virtual void step();                                         // each second
    virtual bool isWon() const;
    virtual std::string winner() const; // a side, or "0"
    virtual bool hasWon(const Fighter& fighter) const;
    virtual void complete(const Fighter&, PlayerBattleResult&) const {}

    virtual void reborn(Fighter& fighter);
    void tellKills() const;
    void rebornLater(Fighter& fighter);
    void after(double seconds, const std::function<void()>& call); // unless the battle has ended by then
    void end();
    int32_t living(int32_t side) const;
    int32_t playing(int32_t side) const;
    virtual Vector3 bornPlace(const Fighter& fighter) const;
    Vector3 bornPlaceOf(int32_t side, const Fighter& fighter) const;
    double roomAt(const Vector3& place, const Fighter& by) const;
    bool isTaken(const Vector3& place, const Fighter& by) const; // for a birth

    World& world_;
    const Ref<Occasion> occasion_;
    const Ref<CreateRoom> settings_;
    std::vector<Ref<Fighter>> fighters_;
    int32_t kills_[3] = {}, wins_[3] = {};  // by side; wins are of rounds
    double beginTime_ = 0, roundBegan_ = 0; // 0 until somebody plays
    Ref<MapConfig> map_;
    Boxes boxes_{*this};

private:
    void open();
    void tick();
    Ref<LdBgnReI> describe(const Fighter& fighter) const;
    void tellStart(const Fighter& fighter) const;
    void tellEntered(const Fighter& fighter) const; // to the others
    void tellLeft(const Fighter& fighter) const;
    void askForName(const Fighter& fighter) const;
    Ref<Fighter> shooterOf(const Ref<Fighter>& reporter, const BulletHit& shot) const;
    void count(Fighter& killer, const HitOne& hit);
    Ref<PlayerBattleResult> resultOf(const Fighter& fighter, bool won) const;
    void addBonus(PlayerBattleResult& result, const Player& player) const;
    void reward(const PlayerBattleResult& result, const Ref<Player>& player, bool won) const;
    void wear(const Ref<Player>& player) const;
    bool hasFriend(const Fighter& fighter) const; // on his side

    Ground ground_;
    Ref<ResidentFighters> residents_; // made when one takes part
    int32_t lastId_ = 0;
    bool opened_ = false; // the first ones have begun to load
    double created_;
    CallId steps_ = 0;
    Ref<Fighter> lastKiller_;
};

// --- What the rest of the server asks ----------------------------------------------------------------------------

Ref<Battle> newBattle(World& world, const Ref<Occasion>& occasion); // by the mode
Ref<Battle> battleOf(World& world, const Ref<Player>& player);
/// What those hear who wait for the begin of a battle that never came about, or is over.
Ref<LdBgnRe> nobody();
/// A player is gone from his battle, if he is in one.
void leaveBattle(World& world, const Ref<Player>& player);
/// By his link to a battle's relay: at first he still has that of the battle before.
bool hasEntered(World& world, const Ref<Player>& player);
void loseFighter(World& world, const Ref<Player>& player); // his links broke

} // namespace qm::sample
