#pragma once
#include "platform/loop/EventLoop.h"
#include "sample/World.h"

namespace qm {
class RaceInfoVO;
struct CmpDt;
struct CmpRt;
struct ComExgRe;
struct GPCIRe;
} // namespace qm

namespace qm::sample {

/// What a player has won in competitions.
struct Prizes : Object {
    static Prizes& of(Player& player); // a player of old has won before
    Ref<GPCIRe> points;
    std::map<int32_t, int32_t> places; // the best one, by competition
    LASTS(points, places)
};

/// Competitions: who has registered for which, whom they call, and their rounds.
class Races : public Object {
public:
    static Races& of(World& world);
    explicit Races(World& world);
    ~Races() override;

    List<Ref<CmpDt>> list(const Ref<Player>& player) const;
    int32_t enrol(const Ref<Player>& player, int32_t race); // a code of the reply
    static void returnFee(Player& player, int32_t race);
    void answer(const Ref<Player>& player, int32_t race, bool takesPart);
    bool isAwaited(const Ref<Player>& player) const; // by the next round of one

    // --- A round tells -------------------------------------------------------------------------------------------
    void reward(const Ref<Player>& player, CmpRt& result); // writes into the result what it brings
    void roundOver(int32_t race, const std::vector<Ref<Player>>& goOn);

    // --- Prizes --------------------------------------------------------------------------------------------------
    static Ref<GPCIRe> recordOf(Player& player);
    void exchange(const Ref<Player>& player, int32_t prize, ComExgRe& reply);

private:
    /// The next time that a competition is held.
    struct Cup {
        enum { OPEN, CALLING, FIGHTING, BETWEEN } stage = OPEN;
        double next = 0; // when the stage ends by itself, server time
        int32_t round = 0;
        std::vector<Ref<Player>> registered, taking; // part
    };

    void tick();
    void call(int32_t race, Cup& cup) const;
    void begin(int32_t race, Cup& cup);
    void cancel(int32_t race, const Cup& cup) const;
    void beginRound(int32_t race, Cup& cup);

    World& world_;
    std::map<int32_t, Cup> cups_; // by competition; only those that somebody has registered for
    CallId ticks_;
};

} // namespace qm::sample
