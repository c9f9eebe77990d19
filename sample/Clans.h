#pragma once
#include "platform/core/List.h"
#include "sample/Periods.h"

namespace qm {
struct MGfIf;
struct RcutIf;
struct TBtlIf;
struct TeamSeasonVO;
struct TGfIf;
} // namespace qm

namespace qm::sample {

struct ClanMember : Object {
    Ref<Player> player;
    int32_t post = 1;
    int32_t active = 0, today = 0; // his activity
    int32_t taken = 0;             // the highest level whose gifts he has
    List<Ref<MGfIf>> gifts = List<Ref<MGfIf>>::of();
    LASTS(player, post, active, today, taken, gifts)
};

struct Clan : Object {
    int32_t id = 0;
    bool ofResidents = false; // who were there from the beginning
    std::string name, announcement;
    int32_t volume = 0;
    std::vector<Ref<ClanMember>> members;
    int32_t active = 0, activeToday = 0, honour = 0, honourToday = 0;
    int32_t day = 0; // the present one, since 1970

    struct Record {
        int32_t wins = 0, run = 0, best = 0;
        LASTS(wins, run, best)
    };
    Record records[2]; // of squads of three and of six
    Periods::Figures wins() const { return {records[0].wins, records[1].wins}; }
    Periods periods;
    List<Ref<TBtlIf>> battles = List<Ref<TBtlIf>>::of(); // the last one first
    List<Ref<TGfIf>> gifts = List<Ref<TGfIf>>::of();     // that its leaders hand out

    // --- Looking for members -------------------------------------------------------------------------------------
    Ref<RcutIf> notice; // or none
    struct Applicant {
        Ref<Player> player;
        double since = 0; // server time
    };
    std::vector<Applicant> applicants;
    bool answersSoon = false; // a resident leads it, who admits everyone after a while
    LASTS(id, ofResidents, name, announcement, volume, members, active, activeToday, honour, honourToday, day, records,
          periods, battles, gifts, notice)

    void takeProgress(const Clan& from); // activity, honour, battles and gifts
    int32_t level() const;
    Ref<ClanMember> memberOf(const std::string& account) const; // or none
    const Player& leader() const;                               // who holds the highest post
    int32_t holders(int32_t post) const;
};

/// All clans. Those of residents are there from the beginning; members of the neighbours' clan find every page filled.
class Clans : public Object {
public:
    static Clans& of(World& world);
    explicit Clans(World& world);

    const std::vector<Ref<Clan>>& all() const { return clans_; }
    std::vector<Ref<Clan>> ranked(int32_t size) const; // by the wins of squads, 1 of three, 2 of six
    Ref<Clan> byId(int32_t id) const, byName(const std::string& name) const;
    Ref<Clan> clanOf(const Player& player) const; // or none
    Ref<Player> person(const std::string& account) const;
    bool may(const Player& player, int32_t right) const;

    // --- Who belongs to it ---------------------------------------------------------------------------------------
    // Everyone whom a change concerns hears of it, but for who made it
    Ref<Clan> found(const std::string& name, const Ref<Player>& leader);
    void admit(Clan& clan, const Ref<Player>& player, const Player* by = nullptr);
    void remove(Clan& clan, const Player& player, const Player* by = nullptr);
    void dissolve(const Ref<Clan>& clan, const Player* by);
    void rename(Clan& clan, const std::string& name);
    void tellChanged(const Clan& clan, const Player* by) const;

    // --- Looking for each other ----------------------------------------------------------------------------------
    void apply(const Ref<Clan>& clan, const Ref<Player>& player);
    void withdraw(const Player& player, int32_t clanId); // 0: everywhere
    std::vector<Ref<Clan>> applications(const Player& player) const;
    bool isRunning(const Ref<RcutIf>& notice) const;
    bool wants(const RcutIf& notice, Player& player) const; // by what it asks for
    void sendApplicants(const Ref<Clan>& clan);             // residents, after a while

    // --- What battles bring --------------------------------------------------------------------------------------
    struct Fight {
        int32_t size = 1; // 1 of three, 2 of six
        bool won = false;
        std::string opponent, captain, otherCaptain;
        std::vector<Ref<Player>> squad;
    };
    void fought(Clan& clan, const Fight& fight);

    Ref<TeamSeasonVO> season() const; // the running one, or none

    // --- From one run to the next --------------------------------------------------------------------------------
    /// Those that players have founded, and of residents' clans no more than the players in them.
    std::vector<Ref<Clan>> lasting() const;
    bool takeBack(const Ref<Clan>& clan); // false when nobody is left

private:
    Ref<Clan> add(const std::string& name, const std::string& announcement, int32_t volume);
    void join(Clan& clan, const Ref<Player>& player, int32_t post, int32_t active);
    void layGifts(const Clan& clan, ClanMember& member) const;
    void layTeamGifts(Clan& clan, int32_t level) const;
    void furnish();
    void furnishNeighbours(Clan& clan);
    Ref<Player> resident(const std::string& name, int32_t level);
    int32_t today() const;
    void beginDay();

    World& world_;
    std::vector<Ref<Clan>> clans_;
};

int32_t identityOf(const ClanMember& member);

} // namespace qm::sample
