#pragma once
#include "sample/World.h"

namespace qm {
struct GldTInf;
struct GSnRkIf;
struct LdBcIf;
class WeaponVO;
} // namespace qm

namespace qm::sample {

/// Where a player stands on the ladder, and what he has done there.
struct Standing : Object {
    static Standing& of(Player& player); // a player of old has fought before

    int32_t points = 0, best = 0;
    int32_t flights = 0; // battles left early
    int32_t kills = 0, deaths = 0, headshots = 0;

    struct Tally {
        int32_t fought = 0, won = 0;
        LASTS(fought, won)
    };
    std::map<int32_t, Tally> modes; // by mode id
    Tally all() const;

    struct Result {
        int32_t mode = 0, change = 0, points = 0; // after it
        LASTS(mode, change, points)
    };
    std::vector<Result> recent; // the last twenty, the newest last
    void record(int32_t mode, int32_t change, bool won);

    std::vector<int32_t> kingOf;           // seasons
    std::map<int32_t, int32_t> kingPoints; // at their end, by season
    LASTS(points, best, flights, kills, deaths, headshots, modes, recent, kingOf, kingPoints)

    // --- Until he leaves -----------------------------------------------------------------------------------------
    bool inZone = false, invited = false; // a neighbour asks him into a team, or has done it
    bool isAway = false;                  // fights, or looks at the result: his client takes no invitations
    int32_t team = 0;                     // id
    bool ready = false;                   // in it
};

/// A king weapon is for the kings of its season; all others are for everybody.
bool mayOwn(const Player& player, const WeaponVO& weapon);

/// The ladder: its ranking, who searches whom, and teams.
class Ladder : public Object {
public:
    static Ladder& of(World& world);
    explicit Ladder(World& world) : world_(world) {}

    // --- Rankings ------------------------------------------------------------------------------------------------
    // Some 120 residents stand in them; everybody has a rank
    int32_t rankOf(const Player& player) const;
    int32_t levelOf(Player& player) const;
    List<Ref<GldTInf>> best(size_t rows) const;
    List<Ref<GSnRkIf>> season(int32_t number) const; // empty until it is over
    int32_t currentSeason() const { return seasonAt(world_.time()); }
    /// Makes a player king of each season that has ended since then, if he stands among the first hundred.
    void crown(Player& player, double since) const;
    double shareBehind(const Player& player) const; // of all, whom he is ahead of

    // --- The search; -1 is any mode or map -----------------------------------------------------------------------
    // Who finds nobody meets residents, as many as his party has members
    static constexpr int32_t USUAL_WAIT = 20;        // seconds
    static constexpr int32_t OPENS = 1, CLOSES = 16; // hours, UTC
    void search(const Ref<Player>& player, int32_t mode, int32_t map);
    bool cancel(const Ref<Player>& player); // false when he doesn't search
    void enter(const Ref<Player>& player);
    void leave(const Ref<Player>& player); // the zone, by himself or with his link

    // --- Teams ---------------------------------------------------------------------------------------------------
    struct Team {
        int32_t id = 0;
        std::vector<Ref<Player>> members; // the leader first
        int32_t mode = -1, map = -1;
        bool isReady() const;
    };
    static constexpr size_t PLACES = 6;
    Team* byId(int32_t team); // or none
    Team* teamOf(const Ref<Player>& player);
    bool isBusy(const Team& team) const; // it searches or fights
    Team& found(const Ref<Player>& leader);
    void join(Team& team, const Ref<Player>& player);
    void leaveTeam(const Ref<Player>& player);
    void tellTeam(const Team& team, const Value& message, const Ref<Player>& except = {}) const;
    Ref<LdBcIf> describe(const Team& team, const Player& member) const;
    void invite(const Ref<Player>& player, int32_t team, const std::string& name) const;

private:
    static constexpr int32_t KINGS = 100; // of a season
    static int32_t seasonAt(double time);
    struct Row {
        std::string name;
        int32_t points;
        Ref<LoginRe> data = {}; // of players and neighbours
    };
    std::vector<Row> ranking() const;

    struct Search {
        std::vector<Ref<Player>> party;
        int32_t mode = -1, map = -1;
        bool isTeam = false;
        int32_t number = 0;
    };
    void meetResidents(int32_t search);
    std::vector<Ref<Player>> residentsFor(const Search& search) const; // about as good as he is
    bool meet(const Search& one, const Search& other);
    void begin(const Search& one, const Search& other, int32_t mode, int32_t map);
    void offerTeam(const Ref<Player>& player);

    World& world_;
    std::vector<Search> searches_;
    int32_t lastSearch_ = 0, offers_ = 0;
    std::map<int32_t, Team> teams_;
};

} // namespace qm::sample
