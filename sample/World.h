#pragma once
#include "platform/scene/Vector3.h"
#include "sample/Password.h"
#include "znet/relay/RelayHost.h"

#include <optional>
#include <set>

namespace qm {
struct CreateRoom;
struct LoginRe;
} // namespace qm

namespace qm::sample {

class Battle;
struct Career;
class Clans;
struct House;
class Ladder;
struct Prizes;
class Races;
struct Social;
class Squads;
struct Standing;
class Storehouse;

/// The fields of a form that came over the web.
using Form = std::map<std::string, std::string>;

/// A question to the customer service; see `Tickets`.
struct Ticket {
    struct Line {
        double time; // server time
        std::string text;
        bool byService = false;
        LASTS(time, text, byService)
    };
    int32_t id = 0, type = 0;
    std::vector<Line> lines;
    int32_t status() const; // 1 accepted, 2 being handled
    LASTS(id, type, lines)
};

/// A player, or somebody about to log in. Residents are players without a client, whom the server itself plays.
/// Neighbours are ten residents whom everybody can meet in halls, rankings and chats.
struct Player : Object {
    std::string account;               // "" before the login
    std::vector<Ref<RelayLink>> links; // to main relays; messages go to the last one
    Ref<RelayLink> battleLink;         // to his battle's relay, where he has another id
    int32_t room = 0, battle = 0;      // ids; 0: none

    bool isOfOld = false; // logged in without registering: begins as an experienced player, with invented statistics
    Password password;
    Ref<LoginRe> data;             // level, money and so on, as sent at login; null until he has a character
    Ref<Storehouse> storehouse;    // `Storehouse::of` makes it
    Ref<Social> social;            // `Social::of` makes it
    Ref<Standing> standing;        // `Standing::of` makes it
    Ref<Career> career;            // `Career::of` makes it
    Ref<Prizes> prizes;            // `Prizes::of` makes them
    std::vector<Ticket> tickets;   // his questions to the customer service
    int32_t channel = 0, hall = 0; // where he looks for rooms
    int32_t side = 1;
    bool ready = false;

    std::map<int32_t, int32_t> challengeRecords; // best times in seconds, by stage
    std::set<int32_t> goldStages;                // challenge stages won with a gold medal today
    int32_t challenge = 0;                       // the challenge stage that he plays
    double challengeBegan = 0;                   // server time
    bool trained = false;                        // has finished the training course
    bool hadFreeWeapon = false;                  // has got the free weapon of the beginners' tutorial
    std::set<int32_t> exchangedCards;            // exchanges of survival cards that he has made, by id
    double giftWeek = 0;                         // Monday of the week of his last membership gift
    int32_t paidTier = 0;                        // membership tier to restore after a month on the highest; else 0
    bool normalBox = false, specialBox = false;  // unopened boxes of the last survival battle
    std::set<int32_t> enrolled;                  // competitions whose fee he may still get back
    int32_t complaints = 0;                      // number of complaints that he made today
    double day = 0;                              // midnight before his last login
    LASTS(account, isOfOld, password, data, storehouse, social, standing, career, prizes, tickets, challengeRecords,
          goldStages, trained, hadFreeWeapon, exchangedCards, giftWeek, paidTier, normalBox, specialBox, enrolled,
          complaints, day)

    /// His id in rooms; negative for residents. In battles he has another one, `Fighter::bid`.
    int32_t battleId() const { return links.empty() ? residentId : toInt32(links.back()->broadcastId); }
    /// Address by which clients tell players apart.
    std::string address() const { return links.empty() ? account : links.back()->zAddress; }
    int32_t residentId = 0; // 0: a player with a client
    /// Where residents' ids begin: those of neighbours are -1000000000, -1000000001 and so on. In battles they have no
    /// minus sign. They are high enough not to clash with the ids of real players, which count up from 1.
    static constexpr int32_t NEIGHBOURS = 1'000'000'000, CLANSMEN = 1'100'000'000, VISITORS = 1'200'000'000;
};

struct Room {
    int32_t id = 0;
    std::vector<Ref<Player>> players; // the host first
    int32_t channel = 0, hall = 0;
    Ref<CreateRoom> settings;
    int32_t places = 0;           // size that the host chose; if the mode doesn't allow it, `settings` has another
    int32_t rebirth = 3;          // seconds until dead players respawn in its battles
    const House* house = nullptr; // template of a room that residents opened, see `moveIn`; else null
    bool fighting = false;
    std::set<std::string> invited; // accounts; each may enter once without the password
};

/// The state of the sample server, together with the structs above.
class World {
public:
    // --- Players -------------------------------------------------------------------------------------------------
    std::vector<Ref<Player>> players;
    std::vector<Ref<Player>> neighbours;              // residents whom everybody can meet; see `people`
    Ref<Player> playerOf(const Ref<RelayLink>& link); // created for a new link
    Ref<Player> byBroadcastId(const std::string& id) const;
    Ref<Player> byAccount(const std::string& account) const;
    bool isNamed(const std::string& name) const; // whether anybody has that name
    /// Adds a link to the player. False if it is another player's.
    bool addLink(const Ref<Player>& player, const Ref<RelayLink>& link);
    void linkEnded(const Ref<RelayLink>& link);
    void push(const Ref<Player>& player, const Value& message) const;

    std::map<int, Ref<RelayHost>> relays; // main relays, by port
    int ladderPort = 0;                   // port of the relay whose players are in the ladder's zone
    Ref<RelayLink> linkAt(int port, const std::string& broadcastId) const;

    // --- Rooms and battles, by id --------------------------------------------------------------------------------
    std::map<int32_t, Room> rooms;
    std::map<int32_t, Ref<Battle>> battles;                                    // a room's battle has the room's id
    std::map<int32_t, Vector3> places;                                         // players' positions, by `Fighter::bid`
    std::map<int32_t, Vector3> views;                                          // directions of their views, of length 1
    Function<void(int32_t battleId, const Ref<ByteArray>& message)> toFighter; // sends over the broadcast relay
    int32_t battleGoal = 0;       // kills or rounds that win every battle; 0: as its room says
    int32_t battleTime = 0;       // seconds after which every battle ends; 0: as its room says
    double renameAfter = 0;       // seconds in a battle until a player is asked to choose a new name; 0: never
    int64_t teamOfferMs = 60'000; // ms in the ladder's zone until a resident invites a player into a team; 0: never
    bool opponents = true;        // whether residents (the server's own players) fight
    int32_t newId() { return ++lastId_; }
    /// Skips the ids that stored clans may have. Needed if the storage has lost `lastId_`.
    void skipIds() { lastId_ += 10'000'000; }
    std::map<int32_t, int32_t> stock; // pieces left of items whose stock is limited, by id
    std::string furtherGoods;         // more goods for new players, as text for `Item::listed`
    std::optional<int32_t> lockState; // state of new players' storehouse locks, see `Storehouse::Lock`; unset: no lock
    Ref<Clans> clans;                 // `Clans::of` makes them
    Ref<Squads> squads;               // `Squads::of` makes them
    Ref<Ladder> ladder;               // `Ladder::of` makes it
    Ref<Races> races;                 // `Races::of` makes them

    /// For tests and demos: codes with which the next request for a servlet is refused.
    std::map<std::string, int32_t> refusals;
    std::optional<int32_t> refusal(const std::string& servlet);

    /// Returns the forms that have reached the customer service since the last call.
    Function<std::vector<Form>()> newForms;

    // --- The server's clock, ms since 1970; it never goes back by itself -----------------------------------------
    double time() const;
    void setTime(double ms);
    double ended = 0; // server time at the end of the last run; runs that began at a chosen time don't count

    LASTS(lastId_, ended)

private:
    int32_t lastId_ = 0;
    mutable double wall_ = 0, ahead_ = 0; // the machine's clock when last read, and ms ahead of it
};

} // namespace qm::sample
