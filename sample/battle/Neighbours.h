#pragma once
#include "platform/core/Ref.h"
#include "platform/loop/EventLoop.h"
#include "platform/scene/Vector3.h"

#include <functional>
#include <vector>

namespace qm::sample {

class Battle;
struct Fighter;

/// Somebody to shoot at.
struct Target {
    int32_t id = 0; // a player's battle id, or a monster's own
    Vector3 place;
    bool isMonster = false;
};

/// What one without a client goes and does: he carries a bomb, plants or defuses it, fetches what lies there.
struct Errand {
    Vector3 place;
    double reach = 60;           // so near he has to come
    double seconds = 0;          // that it takes him there, standing still
    std::function<void()> begin; // he starts to; or none
    std::function<void()> done;  // he has stayed all the time, and lives
    bool isUrgent = false;       // he goes on though he sees a foe
};

/// Those who fight without a client. To the others they are players like any: they walk the ways of robots and shoot at
/// whoever is near.
class Neighbours : public Object {
public:
    static constexpr int32_t MAP = 2; // the only one with such ways

    explicit Neighbours(Battle& battle) : battle_(battle) {}
    ~Neighbours() override;
    void add(const Ref<Fighter>& fighter);

private:
    struct Walker {
        Ref<Fighter> fighter;
        int32_t life = 0;          // in which he has chosen his way
        size_t path = 0, next = 0; // point of it
        bool isRound = false;      // he is where it began, or soon
        int32_t aims = 0;          // steps with somebody near
    };
    void step();
    static void chooseWay(Walker& walker);
    static double walk(Walker& walker); // gives back where he looks
    void shoot(const Fighter& fighter, const Fighter& target) const;
    void post(const Fighter& fighter, double heading) const;

    Battle& battle_;
    std::vector<Walker> walkers_;
    CallId steps_ = 0;
};

} // namespace qm::sample
