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
    int32_t active = 0, today = 0; // activity points in all, and today's
    int32_t taken = 0;             // highest activity level whose gifts he has taken in this season
    List<Ref<MGfIf>> gifts = List<Ref<MGfIf>>::of();
    LASTS(player, post, active, today, taken, gifts)
};

struct Clan : Object {
    int32_t id = 0;
    bool ofResidents = false; // founded by the server's own players (residents), not by a player
    std::string name, announcement;
    int32_t volume = 0;
    std::vector<Ref<ClanMember>> members;
    int32_t active = 0, activeToday = 0, honour = 0, honourToday = 0; // `active`: in this season
    int32_t day = 0;                        // the day of `activeToday` and `honourToday`, in days since 1970
    int32_t season = 0;                     // id of the season of `active`; 0: not known yet
    int32_t firstGift = 0;                  // members' gifts with lower ids are from earlier seasons
    std::map<std::string, int32_t> leavers; // `ClanMember::taken` of former members, by account

    struct Record {
        int32_t wins = 0, run = 0, best = 0;
        LASTS(wins, run, best)
    };
    Record records[2]; // results of its squads of three, and of those of six
    Periods::Figures wins() const { return {records[0].wins, records[1].wins}; }
    Periods periods;
    List<Ref<TBtlIf>> battles = List<Ref<TBtlIf>>::of(); // newest first
    List<Ref<TGfIf>> gifts = List<Ref<TGfIf>>::of();     // for its leaders to hand out

    // --- Recruiting ----------------------------------------------------------------------------------------------
    Ref<RcutIf> notice; // invites players to apply; null if there is none
    struct Applicant {
        Ref<Player> player;
        double since = 0; // server time
    };
    std::vector<Applicant> applicants;
    bool answersSoon = false; // its leader, a resident, admits every applicant after 10 s
    LASTS(id, ofResidents, name, announcement, volume, members, active, activeToday, honour, honourToday, day, season,
          firstGift, leavers, records, periods, battles, gifts, notice)

    void takeProgress(const Clan& from); // copies activity, honour, battles and gifts
    bool isOfSeason(const MGfIf& gift) const;
    int32_t level() const;
    Ref<ClanMember> memberOf(const std::string& account) const; // null if the account isn't a member's
    const Player& leader() const;                               // the member with the highest post
    int32_t holders(int32_t post) const;
};

/// All clans. Those of residents (the server's own players) exist from the start. One of them begins with battles,
/// gifts and activity, so that clients have something to show on every page.
class Clans : public Object {
public:
    static Clans& of(World& world);
    explicit Clans(World& world);

    const std::vector<Ref<Clan>>& all() const { return clans_; }
    std::vector<Ref<Clan>> ranked(int32_t size) const; // by wins of squads of three (`size` 1) or six (2)
    Ref<Clan> byId(int32_t id) const, byName(const std::string& name) const;
    Ref<Clan> clanOf(const Player& player) const; // null if the player is in no clan
    Ref<Player> person(const std::string& account) const;
    bool may(const Player& player, int32_t right) const;

    // --- Members -------------------------------------------------------------------------------------------------
    // Changes are told to everyone concerned, except the player who made them (`by`)
    Ref<Clan> found(const std::string& name, const Ref<Player>& leader);
    void admit(Clan& clan, const Ref<Player>& player, const Player* by = nullptr);
    void remove(Clan& clan, const Player& player, const Player* by = nullptr);
    void dissolve(const Ref<Clan>& clan, const Player* by);
    void rename(Clan& clan, const std::string& name);
    void tellChanged(const Clan& clan, const Player* by) const;

    // --- Applications --------------------------------------------------------------------------------------------
    void apply(const Ref<Clan>& clan, const Ref<Player>& player);
    void withdraw(const Player& player, int32_t clanId); // 0: from all clans
    std::vector<Ref<Clan>> applications(const Player& player) const;
    bool isRunning(const Ref<RcutIf>& notice) const;
    bool wants(const RcutIf& notice, Player& player) const; // whether he meets the notice's conditions
    void sendApplicants(const Ref<Clan>& clan);             // lets three residents apply after 10 s

    // --- Rewards of battles --------------------------------------------------------------------------------------
    struct Fight {
        int32_t size = 1; // kind of squad; 1: three players, 2: six
        bool won = false;
        std::string opponent, captain, otherCaptain;
        std::vector<Ref<Player>> squad;
    };
    void fought(Clan& clan, const Fight& fight);

    Ref<TeamSeasonVO> season() const; // the current one; null between seasons

    // --- Stored clans --------------------------------------------------------------------------------------------
    /// Returns what to store of the clans. Those that players founded are stored with all members, but without
    /// applicants. Of a residents' clan, only its players and its progress are stored; nothing if it has no players.
    std::vector<Ref<Clan>> lasting() const;
    bool takeBack(const Ref<Clan>& clan); // restores a stored clan; false if no player is left in it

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
    void beginSeason(Clan& clan, int32_t season);

    World& world_;
    std::vector<Ref<Clan>> clans_;
};

int32_t identityOf(const ClanMember& member);

} // namespace qm::sample
