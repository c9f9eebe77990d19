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

/// Somebody to shoot at.
struct Target {
    int32_t id = 0; // a player's battle id, or a monster's own
    Vector3 place;
    bool isMonster = false;
    int32_t harm = 1; // so many times a human's
};

/// What one without a client goes and does: he carries a bomb, plants or defuses it, fetches what lies there.
struct Errand {
    Vector3 place;
    double reach = 60;           // so near he has to come
    double seconds = 0;          // that it takes him there, standing still
    std::function<void()> begin; // he starts to; or none
    std::function<void()> done;  // he has stayed all the time, and lives; without it he keeps watch there
    bool isUrgent = false;       // he goes on though he sees a foe
};

/// Those who fight without a client. To the others they are players like any: they look for whom they can shoot at, see
/// only what is in front of them, and miss more often than they hit.
class ResidentFighters : public Object {
public:
    explicit ResidentFighters(Battle& battle) : battle_(battle) {}
    ~ResidentFighters() override;
    void add(const Ref<Fighter>& fighter);
    void ceaseFire(); // the battle is over
    /// Clients work out what a blast does to their own players. These have none.
    void awaitBurst(const Ref<Fighter>& thrower, int32_t weapon, const FireInTheHole& thrown);

private:
    struct Walker {
        Ref<Fighter> fighter;
        int32_t life = 0, hp = 0;      // at his last step
        double heading = 0, pitch = 0; // where he looks
        std::optional<Vector3> goal;   // where he goes while he sees nobody
        int32_t patience = 0;          // steps until he looks for another one
        int32_t held = 0;              // steps in which somebody stood in his way
        int32_t alarm = 0;             // steps in which he looks all around
        int32_t errand = 0;            // steps that he has spent on it
        int32_t foe = 0;               // whom he sees or looks for
        int32_t sees = 0, lost = 0;    // for how many steps
        int32_t side = 1;              // on which he passes who is in his way
        Vector3 aside;                 // his steps in a fight; none while he stands
        int32_t asideSteps = 0;        // until they lead elsewhere
        std::optional<Vector3> detour; // where he goes in place of them
        int32_t blind = 0;             // steps until he sees again
        bool isDragged = false;        // by a magnetic grenade
        int32_t shots = 0;
        int32_t rest = 0; // steps until he throws, or winds up for the next grenade
        bool fires = false;
    };
    void step();
    void live(Walker& walker);
    std::optional<Target> look(Walker& walker) const;

    // --- On his way ----------------------------------------------------------------------------------------------
    void roam(Walker& walker);
    bool runErrand(Walker& walker, bool seesFoe);
    void keepWatch(Walker& walker) const;
    void takeRoute(Walker& walker) const;
    void chooseGoal(Walker& walker) const;
    void walkTo(Walker& walker, const Vector3& goal);
    void go(Walker& walker, const Vector3& way);
    bool tread(Walker& walker, const Vector3& step); // false when something or somebody is there
    bool isBlocked(const Walker& walker, const Vector3& place) const;
    static void face(Walker& walker, const Vector3& way, double turn); // so far in a step
    void post(const Walker& walker) const;

    // --- In a fight ----------------------------------------------------------------------------------------------
    void fight(Walker& walker, const Target& foe);
    void stepAside(Walker& walker, const Vector3& foe);
    void leaveCorner(Walker& walker, const Vector3& foe);
    void fire(Walker& walker, bool on) const; // all see and hear it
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
    std::vector<Vector3> smoke_; // clouds that hang there, the oldest first
    CallId steps_ = 0;
};

} // namespace qm::sample
