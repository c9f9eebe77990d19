#pragma once
#include "platform/loop/EventLoop.h"
#include "platform/scene/Vector3.h"
#include "sample/battle/Boxes.h"
#include "sample/battle/Ground.h"
#include "sample/battle/Occasion.h"
#include "sample/battle/Protection.h"
#include "sample/battle/Terrain.h"
#include "sample/Ladder.h"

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

/// A player's part in one battle: his connection, his current life and his statistics.
struct Fighter : Object {
    Ref<Player> player;
    int32_t pass = 0;     // random code with which the client enters the battle
    bool entered = false; // the client has connected to the battle
    bool playing = false; // the client has finished loading: the player takes part
    bool away = false;    // disconnected, but may return
    double lost = 0;      // server time at which he was disconnected or, later, invited back
    double since = 0;     // server time at which the client connected
    int32_t side = 1;
    bool mayRename = false; // he has been asked for a new name, and hasn't chosen one yet
    int32_t bid() const;
    void hear(const Value& message) const; // sends `message` to his client; does nothing for residents (bots)

    // --- This life -----------------------------------------------------------------------------------------------
    int32_t hp = 0, fullHp = 0, life = 0, package = 1, weapon = 0; // `package`: number of the set of weapons in use
    int32_t dropped = 0; // weapon that he dropped last; 0 as soon as he takes another one in hand
    int32_t level = 1;   // raised by boxes that he opens
    Protection protection;
    int32_t type = 1;     // 1 human, 2 infected, 3 mother (one of the round's first infected)
    int32_t role = 0;     // goods id of the infected character that he plays, or last played
    Vector3 place, born;  // `place`: position, kept up to date only for bots (use `placeOf`); `born`: spawn point
    double safeUntil = 0; // server time until which he is invulnerable
    double lastHit = 0;   // server time at which he was last hit
    int32_t streak = 0;

    // --- The battle so far ---------------------------------------------------------------------------------------
    int32_t kills = 0, deaths = 0, longestStreak = 0, headshots = 0, byKnife = 0, byGrenade = 0;
    int32_t planted = 0, defused = 0, exploded = 0; // bombs; `exploded`: how many of those that he planted went off
    int32_t score = 0, gold = 0, lives = 0;         // only in survival battles
    double damage = 0;
};
bool isAhead(const Ref<Fighter>& one, const Ref<Fighter>& other); // ranks by score, then kills, then fewer deaths

/// A battle: its players, their lives, the things on the ground, and the result. This base class runs battles of two
/// teams that are decided by kills or time; derived classes run the other modes.
class Battle : public Object {
public:
    Battle(World& world, const Ref<Occasion>& occasion);
    ~Battle() override;

    // --- Joining and leaving -------------------------------------------------------------------------------------
    void invite(const Ref<Player>& player); // asks his client to join, and removes him from any other battle
    bool enter(int32_t pass, const Ref<RelayLink>& link);
    void begin(const Ref<Player>& player); // called when his client has finished loading
    void leave(const Ref<Player>& player);
    void lose(const Ref<Player>& player);   // called when he is disconnected
    bool recall(const Ref<Player>& player); // invites him back after a reconnection; false if `lose` kept no place

    // --- What clients ask for ------------------------------------------------------------------------------------
    void hit(const Ref<Player>& shooter, BulletHit& shot);
    void hold(const Ref<Player>& player, int32_t package, int32_t weapon);
    void throwIt(const Ref<Player>& player, const FireInTheHole& thrown); // throws the weapon in his hand
    void drop(const Ref<Player>& player, const DiscardWeapon& dropped);
    void pickUp(const Ref<Player>& player, int32_t id);
    void takeBox(const Ref<Player>& player, int32_t id);
    void rename(const Ref<Player>& player, const std::string& name);
    void useSkill(const Ref<Player>& player, int32_t skill);
    /// Sends a message to everyone who has finished loading.
    void tell(const Value& message) const;
    Ref<Fighter> fighterOf(const Ref<Player>& player) const;
    Ref<Fighter> byAccount(const std::string& account) const;
    Vector3 placeOf(const Fighter& fighter) const;
    const Terrain& terrain() const;             // flat and without obstacles if the map has no model
    void move(const ByteArray& envelope) const; // sends everyone a message about a movement or an ability
    int32_t runningMs() const;
    static constexpr int32_t COMPLAINTS = 3;                   // complaints that a player may make in a day
    int32_t newId() { return lastId_ = lastId_ % 30'000 + 1; } // id for an object or monster; fits into 16 bits

    const int32_t id;

protected:
    // --- The rules -----------------------------------------------------------------------------------------------
    virtual int32_t sideOf(const Player& player) const { return player.side; }
    virtual void arm(Fighter& fighter) const;
    virtual Protection protectionOf(const Fighter& fighter) const;
    virtual void begun(Fighter& fighter) { reborn(fighter); } // called when the player has finished loading
    virtual void left(Fighter&) {}
    virtual bool areFoes(const Fighter& one, const Fighter& other) const;
    virtual void killed(Fighter& dead, const Ref<Fighter>& killer); // null `killer`: a suicide, a fall or a monster
    virtual bool hitMonster(Fighter&, HitOne&) { return false; }    // false if there is no such monster
    virtual bool mayDrop(int32_t /*weapon*/) const { return true; }
    virtual void dropped(Fighter&, const DiscardedWeapon&, int32_t /*kind*/) {}
    virtual bool mayPickUp(const Fighter&, const DiscardedWeapon&) const { return true; }
    virtual void pickedUp(Fighter&, int32_t /*weapon*/) {}
    // The behaviour of residents (the server's bots)
    friend class ResidentFighters;
    virtual std::vector<Target> targetsOf(const Fighter& fighter) const; // foes that this resident may attack now
    virtual std::optional<Errand> errandOf(Fighter&);                    // his task besides fighting, if any
    virtual double distanceOf(const Fighter&) const { return 200; }      // preferred distance to his target
    virtual Area area() const { return {}; }                             // the part of the map that players can't leave

    virtual std::vector<int32_t> boxTypes() const;               // types of the boxes in the next drop
    virtual bool opened(Fighter& fighter, const BattleBox& box); // false if he can't use the box: it stays
    virtual void step();                                         // called each second
    virtual bool isWon() const;
    virtual std::string winner() const; // the winning side; "0" for a draw
    virtual bool hasWon(const Fighter& fighter) const;
    virtual void complete(const Fighter&, PlayerBattleResult&) const {}

    virtual void reborn(Fighter& fighter);
    void tellKills() const;
    void rebornLater(Fighter& fighter);
    void after(double seconds, const std::function<void()>& call); // calls later, unless the battle is over
    void end();
    int32_t living(int32_t side) const;
    int32_t playing(int32_t side) const;
    virtual Vector3 bornPlace(const Fighter& fighter) const;
    Vector3 bornPlaceOf(int32_t side, const Fighter& fighter) const;
    double roomAt(const Vector3& place, const Fighter& by) const;

    World& world_;
    const Ref<Occasion> occasion_;
    const Ref<CreateRoom> settings_;
    std::vector<Ref<Fighter>> fighters_;
    int32_t kills_[3] = {}, wins_[3] = {};  // by side (1 or 2): kills, and rounds won
    double beginTime_ = 0, roundBegan_ = 0; // server time; 0 until somebody plays
    Ref<MapConfig> map_;
    Boxes boxes_{*this};

private:
    void open();
    void tick();
    Ref<LdBgnReI> describe(const Fighter& fighter) const;
    void tellStart(const Fighter& fighter) const;
    void tellEntered(const Fighter& fighter) const; // tells the others that he has come
    void tellLeft(const Fighter& fighter) const;
    void askForName(Fighter& fighter) const;
    Ref<Fighter> shooterOf(const Ref<Fighter>& reporter, const BulletHit& shot) const;
    void count(Fighter& killer, const HitOne& hit);
    Ref<PlayerBattleResult> resultOf(const Fighter& fighter, bool won) const;
    void addBonus(PlayerBattleResult& result, const Player& player) const;
    void reward(const PlayerBattleResult& result, const Ref<Player>& player, bool won) const;
    void wear(const Ref<Player>& player) const;
    bool hasFriend(const Fighter& fighter) const; // whether a friend is on his side

    Ground ground_;
    Ref<ResidentFighters> residents_; // moves the bots; null until the first one takes part
    int32_t lastId_ = 0;
    bool opened_ = false;              // whether the first clients have begun to load
    std::vector<Ladder::Row> ranking_; // the ladder's ranking at that moment
    double created_;
    CallId steps_ = 0;
    Ref<Fighter> lastKiller_;
};

// --- What the rest of the server asks ----------------------------------------------------------------------------

Ref<Battle> newBattle(World& world, const Ref<Occasion>& occasion); // creates a battle of the class for its game mode
Ref<Battle> battleOf(World& world, const Ref<Player>& player);
/// A battle's start message without players. It tells a waiting client that the battle was cancelled or is over.
Ref<LdBgnRe> nobody();
/// Removes a player from his battle, if he is in one.
void leaveBattle(World& world, const Ref<Player>& player);
/// Whether the player's client has connected to his current battle. Until then, his `battleLink` may still belong to
/// the previous battle.
bool hasEntered(World& world, const Ref<Player>& player);
void loseFighter(World& world, const Ref<Player>& player); // called when he is disconnected

} // namespace qm::sample
