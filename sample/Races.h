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
    static Prizes& of(Player& player); // created on first use; players without a registered account begin with points
    Ref<GPCIRe> points;
    std::map<int32_t, int32_t> places; // his best place in the final, by competition
    LASTS(points, places)
};

/// Competitions: registration, the call to take part, rounds and prizes.
class Races : public Object {
public:
    static Races& of(World& world);
    explicit Races(World& world);
    ~Races() override;

    List<Ref<CmpDt>> list(const Ref<Player>& player) const;
    int32_t enrol(const Ref<Player>& player, int32_t race); // returns the reply's code
    static void returnFee(Player& player, int32_t race);
    void ask(const Ref<Player>& player) const; // whether he takes part in competitions that are about to begin
    void answer(const Ref<Player>& player, int32_t race, bool takesPart);
    bool isAwaited(const Ref<Player>& player) const; // whether he is in the next round of a competition

    // --- Called by `RaceRound` -----------------------------------------------------------------------------------
    void reward(const Ref<Player>& player, CmpRt& result); // gives him his prizes, and writes them into the result
    void roundOver(int32_t race, const std::vector<Ref<Player>>& goOn);

    // --- Prizes --------------------------------------------------------------------------------------------------
    static Ref<GPCIRe> recordOf(Player& player);
    void exchange(const Ref<Player>& player, int32_t prize, ComExgRe& reply);

private:
    /// One run of a competition, from the first registration to the last round.
    struct Cup {
        enum { OPEN, CALLING, FIGHTING, BETWEEN } stage = OPEN;
        double next = 0; // server time at which the stage ends by itself
        int32_t round = 0;
        std::vector<Ref<Player>> registered, taking; // `taking`: those who take part
    };

    void tick();
    void call(Cup& cup) const;
    void begin(int32_t race, Cup& cup);
    void cancel(int32_t race, const Cup& cup) const;
    void beginRound(int32_t race, Cup& cup);
    bool keep(int32_t race, const std::vector<Ref<Player>>& players);

    World& world_;
    std::map<int32_t, Cup> cups_; // by competition; created at the first registration for it
    CallId ticks_;
};

} // namespace qm::sample
