#pragma once
#include "platform/core/Ref.h"
#include "platform/loop/EventLoop.h"
#include "platform/scene/Vector3.h"

#include <functional>
#include <optional>
#include <vector>

namespace qm {
struct FireInTheHole;
class ThrowAbilityVO;
} // namespace qm

namespace qm::sample {

class Battle;
struct Fighter;

/// A player or monster to attack.
struct Target {
    int32_t id = 0; // a player's `bid`, or a monster's id
    Vector3 place;
    bool isMonster = false;
    int32_t harm = 1; // factor on the damage that bots do to this target
};

/// A task for a resident (bot) at some place: to plant or defuse a bomb, to fetch or guard something.
struct Errand {
    Vector3 place;
    double reach = 60;           // distance at which he has arrived
    double seconds = 0;          // time that he needs there, standing still
    std::function<void()> begin; // called when he starts; may be empty
    std::function<void()> done;  // called after `seconds`; if empty, he stays and keeps watch
    bool isUrgent = false;       // whether it takes precedence over fighting
};

/// Controls the residents (the server's bots) in a battle. They behave like players: they search for foes, see only
/// what is in front of them, and miss more often than they hit.
class ResidentFighters : public Object {
public:
    explicit ResidentFighters(Battle& battle) : battle_(battle) {}
    ~ResidentFighters() override;
    void add(const Ref<Fighter>& fighter);
    void ceaseFire(); // called when the battle is over
    /// Works out what a grenade does to the residents (bots) when it explodes. Clients do this only for their own
    /// players.
    void awaitBurst(const Ref<Fighter>& thrower, int32_t weapon, const FireInTheHole& thrown);
    /// The same for what an infected player spits. Does nothing if his skill `skill` is another one.
    void awaitJet(const Ref<Fighter>& fighter, int32_t skill);

private:
    /// A resident (bot) who takes part in the battle. Times are counted in steps of 200 ms.
    struct Walker {
        Ref<Fighter> fighter;
        int32_t life = 0, hp = 0;      // his `Fighter::life` and `Fighter::hp` at the last step
        double heading = 0, pitch = 0; // direction of his view, in radians
        std::optional<Vector3> goal;   // destination while he sees no foe
        int32_t patience = 0;          // steps until he chooses another `goal`
        int32_t held = 0;              // steps in a row in which he was blocked
        int32_t alarm = 0;             // steps for which he also sees foes behind him
        int32_t errand = 0;            // steps spent on the current errand
        int32_t foe = 0;               // id of the foe that he sees or searches for; 0: none
        int32_t sees = 0, lost = 0;    // `sees`: steps with the foe in sight; `lost`: steps since he last saw one
        int32_t side = 1;              // 1 or -1: whether he passes others on the left or right
        Vector3 aside;                 // his movement in each step of a fight; zero while he stands
        int32_t asideSteps = 0;        // steps until `aside` changes
        std::optional<Vector3> detour; // where he runs in a fight, instead of stepping `aside`
        int32_t blind = 0;             // steps until he can see again
        bool isDragged = false;        // whether a magnetic grenade pulls him
        int32_t shots = 0;
        int32_t rest = 0; // steps (200 ms each) until he throws his grenade or, after a throw, may start the next one
        bool fires = false;
    };
    void step();
    void live(Walker& walker);
    std::optional<Target> look(Walker& walker) const;

    // --- Moving about --------------------------------------------------------------------------------------------
    void roam(Walker& walker);
    bool runErrand(Walker& walker, bool seesFoe);
    void keepWatch(Walker& walker) const;
    void takeRoute(Walker& walker) const;
    void chooseGoal(Walker& walker) const;
    void walkTo(Walker& walker, const Vector3& goal);
    void go(Walker& walker, const Vector3& way);
    bool tread(Walker& walker, const Vector3& step); // false if an obstacle or a player is in the way
    bool isBlocked(const Walker& walker, const Vector3& place) const;
    static void face(Walker& walker, const Vector3& way, double turn); // turns him by up to `turn` radians
    void post(const Walker& walker) const;

    // --- In a fight ----------------------------------------------------------------------------------------------
    void fight(Walker& walker, const Target& foe);
    double aimOf(const Fighter& fighter) const; // factor on his chance to hit by a gun
    void stepAside(Walker& walker, const Vector3& foe);
    void leaveCorner(Walker& walker, const Vector3& foe);
    void fire(Walker& walker, bool on) const; // tells the clients whether he fires
    void tellRounds(Walker& walker) const;
    void hit(const Walker& walker, const Target& foe, double chance, int32_t harm) const;
    void report(const Fighter& reporter, const Fighter& shooter, const Target& foe, int32_t weapon,
                int32_t damage) const;

    // --- Grenades ------------------------------------------------------------------------------------------------
    void chooseWeapon(const Fighter& fighter, double distance) const;
    void throwAt(Walker& walker, const Target& foe);
    struct Blast {
        Ref<Fighter> thrower;
        int32_t weapon;
        Ref<ThrowAbilityVO> row;
        Vector3 place;
    };
    void burst(const Blast& blast);
    void harm(const Blast& blast, const std::function<int32_t(const Fighter&)>& damage) const;
    void drag(const Blast& blast, int32_t left);
    void blind(const ThrowAbilityVO& flash, const Vector3& place);
    bool isInSmoke(const Vector3& from, const Vector3& to) const;

    Battle& battle_;
    std::vector<Walker> walkers_;
    std::vector<Vector3> smoke_; // centres of the smoke clouds, the oldest first
    CallId steps_ = 0;
};

} // namespace qm::sample
