#pragma once
#include "platform/loop/EventLoop.h"
#include "sample/World.h"

namespace qm {
struct GldTInf;
struct GSnRkIf;
struct LdBcIf;
class WeaponVO;
} // namespace qm

namespace qm::sample {

/// A player's points and statistics on the ladder.
struct Standing : Object {
    static Standing& of(Player& player); // created on first use, with made-up statistics unless the player is new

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
        int32_t mode = 0, change = 0, points = 0; // `points`: his total after the battle
        LASTS(mode, change, points)
    };
    std::vector<Result> recent; // the latest twenty, newest last
    void record(int32_t mode, int32_t change, bool won);

    std::vector<int32_t> kingOf;           // seasons of which he is a king (one of the hundred best)
    std::map<int32_t, int32_t> kingPoints; // by season: his points when he became its king
    LASTS(points, best, flights, kills, deaths, headshots, modes, recent, kingOf, kingPoints)

    // --- His state while he is on the ladder ---------------------------------------------------------------------
    bool inZone = false;
    CallId offer = 0;    // a resident's invitation into a team; 0: none since he logged in
    bool isAway = false; // in a battle or on its result screen, where clients take no invitations
    int32_t team = 0;    // id of his team; 0: none
    bool ready = false;  // for the team's next battle
};

/// Whether the player may own a weapon. King weapons are only for the kings (the hundred best players) of their season.
bool mayOwn(const Player& player, const WeaponVO& weapon);

/// The ladder: rankings, the search for opponents, and teams.
class Ladder : public Object {
public:
    static Ladder& of(World& world);
    explicit Ladder(World& world) : world_(world) {}

    // --- Rankings ------------------------------------------------------------------------------------------------
    // Rankings hold 120 residents (the server's own players), ten more whom everybody can meet, and all players
    struct Row {
        std::string name;
        int32_t points;
        Ref<LoginRe> data = {}; // null for residents who only exist in the ranking
    };
    std::vector<Row> ranking() const;
    static int32_t rankIn(const std::vector<Row>& ranking, const Player& player);
    int32_t rankOf(const Player& player) const { return rankIn(ranking(), player); }
    int32_t levelOf(Player& player) const;
    List<Ref<GldTInf>> best(size_t rows) const;
    List<Ref<GSnRkIf>> season(int32_t number) const; // empty until the season is over
    int32_t currentSeason() const { return seasonAt(world_.time()); }
    /// Called at the player's first login of a day. `since`: midnight before his previous login. Makes him a king of
    /// the seasons that have ended since then, if he is among the hundred best now: his rank at the end of a season
    /// isn't stored.
    void crown(Player& player, double since) const;
    double shareBehind(const Player& player) const; // part of the ranking that is below him, 0 to 1

    // --- The search for opponents; -1: any mode or map -----------------------------------------------------------
    // A player or team that finds no opponents within `USUAL_WAIT` meets an equal number of residents
    static constexpr int32_t USUAL_WAIT = 20;        // seconds
    static constexpr int32_t OPENS = 1, CLOSES = 16; // hours, UTC
    bool isOpen() const;
    void search(const Ref<Player>& player, int32_t mode, int32_t map);
    bool cancel(const Ref<Player>& player); // false if he wasn't searching
    void enter(const Ref<Player>& player);
    void leave(const Ref<Player>& player); // called when he leaves the ladder's zone, or his link ends

    // --- Teams ---------------------------------------------------------------------------------------------------
    struct Team {
        int32_t id = 0;
        std::vector<Ref<Player>> members; // the leader first
        int32_t mode = -1, map = -1;
        std::set<std::string> invited = {}; // accounts that may join
        bool isReady() const;
    };
    static constexpr size_t PLACES = 6;
    Team* byId(int32_t team); // null if there is none
    Team* teamOf(const Ref<Player>& player);
    bool isBusy(const Team& team) const; // searching or fighting
    Team& found(const Ref<Player>& leader);
    void join(Team& team, const Ref<Player>& player);
    void leaveTeam(const Ref<Player>& player);
    void tellTeam(const Team& team, const Value& message, const Ref<Player>& except = {}) const;
    Ref<LdBcIf> describe(const Team& team, const Player& member) const;
    void invite(const Ref<Player>& player, Team& team, const std::string& name) const;

private:
    static constexpr int32_t KINGS = 100; // number of best players who become kings of a season
    static int32_t seasonAt(double time);

    struct Search {
        std::vector<Ref<Player>> party;
        int32_t mode = -1, map = -1;
        bool isTeam = false;
        int32_t number = 0;
    };
    void meetResidents(int32_t search);
    std::vector<Ref<Player>> residentsFor(const Search& search) const; // with about as many points as those who search
    bool meet(const Search& one, const Search& other);
    void begin(const Search& one, const Search& other, int32_t mode, int32_t map);
    void offerTeam(const Ref<Player>& player);

    World& world_;
    std::vector<Search> searches_;
    int32_t lastSearch_ = 0, offers_ = 0;
    std::map<int32_t, Team> teams_;
};

} // namespace qm::sample
