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

/// Competitions: who has registered for which, whom they call, their rounds, and what players have won in them.
class Races : public Object {
public:
    static Races& of(World& world);
    explicit Races(World& world);
    ~Races() override;

    List<Ref<CmpDt>> list(const Ref<Player>& player) const;
    int32_t enrol(const Ref<Player>& player, int32_t race); // a code of the reply
    void answer(const Ref<Player>& player, int32_t race, bool takesPart);
    bool isAwaited(const Ref<Player>& player) const; // by the next round of one

    // --- A round tells -------------------------------------------------------------------------------------------
    void reward(const Ref<Player>& player, CmpRt& result); // writes into the result what it brings
    void roundOver(int32_t race, const std::vector<Ref<Player>>& goOn);

    // --- Prizes --------------------------------------------------------------------------------------------------
    Ref<GPCIRe> recordOf(const Player& player);
    void exchange(const Ref<Player>& player, int32_t prize, ComExgRe& reply);

private:
    /// The next time that a competition is held.
    struct Cup {
        enum { OPEN, CALLING, FIGHTING, BETWEEN } stage = OPEN;
        double next = 0; // when the stage ends by itself, server time
        int32_t round = 0;
        std::vector<Ref<Player>> registered, taking; // part
    };
    struct Record {
        Ref<GPCIRe> points;
        std::map<int32_t, int32_t> places; // the best one, by competition
    };
    Record& own(const Player& player);

    void tick();
    void call(int32_t race, Cup& cup) const;
    void begin(int32_t race, Cup& cup);
    void cancel(int32_t race, const Cup& cup) const;
    void beginRound(int32_t race, Cup& cup);

    World& world_;
    std::map<int32_t, Cup> cups_;           // by competition; only those that somebody has registered for
    std::map<std::string, Record> records_; // by account
    CallId ticks_;
};

} // namespace qm::sample
