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

/// Somebody who plays, or is about to log in.
struct Player : Object {
    std::string account;               // "" before the login
    std::vector<Ref<RelayLink>> links; // on main relays; the last one takes the messages
    Ref<RelayLink> battleLink;         // to his battle's relay, on which others know him by another number
    int32_t room = 0, battle = 0;      // ids; 0 for none

    bool isOfOld = false; // had played before he first came here
    Password password;
    Ref<LoginRe> data;             // what a login answers; none without a character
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
    std::set<int32_t> goldStages;                // won with the gold medal today
    int32_t challenge = 0;                       // the stage that he plays
    double challengeBegan = 0;                   // server time
    bool trained = false;                        // has finished the training course
    std::set<int32_t> exchangedCards;            // rows of the exchange table
    double giftWeek = 0;                         // in which he took the membership's gift last: its Monday
    int32_t paidTier = 0;                        // of the membership, during a trial of the highest one
    bool normalBox = false, specialBox = false;  // of the last survival battle, not opened yet
    std::set<int32_t> enrolled;                  // competitions that hold his fee
    int32_t complaints = 0;                      // about others, today
    double day = 0;                              // of his last login: when it began
    LASTS(account, isOfOld, password, data, storehouse, social, standing, career, prizes, tickets, challengeRecords,
          goldStages, trained, exchangedCards, giftWeek, paidTier, normalBox, specialBox, enrolled, complaints, day)

    /// By which everyone in the room knows him. Residents, who have no client, have negative ones.
    int32_t battleId() const { return links.empty() ? residentId : toInt32(links.back()->broadcastId); }
    /// Clients tell each other apart by it.
    std::string address() const { return links.empty() ? account : links.back()->zAddress; }
    int32_t residentId = 0;
    /// Where residents' ids begin, without the sign that battles leave out: no link's number comes so far.
    static constexpr int32_t NEIGHBOURS = 1'000'000'000, CLANSMEN = 1'100'000'000, VISITORS = 1'200'000'000;
};

struct Room {
    int32_t id = 0;
    std::vector<Ref<Player>> players; // the host first
    int32_t channel = 0, hall = 0;
    Ref<CreateRoom> settings;
    int32_t places = 0;           // that its host chose; not each mode has them
    int32_t rebirth = 3;          // seconds that the dead of its battles wait
    const House* house = nullptr; // of residents who live there; see `moveIn`
    bool fighting = false;
    std::set<std::string> invited; // accounts; each may enter once without the password
};

/// All that the sample server remembers. Families of answers add their own to the structs above.
class World {
public:
    // --- Players -------------------------------------------------------------------------------------------------
    std::vector<Ref<Player>> players;
    std::vector<Ref<Player>> neighbours;              // who have no client; see `people`
    Ref<Player> playerOf(const Ref<RelayLink>& link); // made when the link is new
    Ref<Player> byBroadcastId(const std::string& id) const;
    Ref<Player> byAccount(const std::string& account) const;
    bool isNamed(const std::string& name) const; // whether anybody has that name
    /// The player has one link more. False when it is another player's.
    bool addLink(const Ref<Player>& player, const Ref<RelayLink>& link);
    void linkEnded(const Ref<RelayLink>& link);
    void push(const Ref<Player>& player, const Value& message) const;

    std::map<int, Ref<RelayHost>> relays; // the main ones, by port
    int ladderPort = 0;                   // of the one whose players are in the ladder's zone
    Ref<RelayLink> linkAt(int port, const std::string& broadcastId) const;

    // --- Rooms and battles, by id --------------------------------------------------------------------------------
    std::map<int32_t, Room> rooms;
    std::map<int32_t, Ref<Battle>> battles;                                    // rooms' battles have their ids
    std::map<int32_t, Vector3> places;                                         // where players move, by battle id
    Function<void(int32_t battleId, const Ref<ByteArray>& message)> toFighter; // by the relays of their movements
    int32_t battleGoal = 0;       // above 0: so many kills or rounds decide a battle, whatever its room says
    int32_t battleTime = 0;       // above 0: so many seconds end every battle
    double renameAfter = 0;       // above 0: after so many seconds of a battle each player is asked for another name
    int64_t teamOfferMs = 60'000; // after which a neighbour invites whoever is in the ladder's zone; 0: never
    bool opponents = true;        // those without a client fight, too
    int32_t newId() { return ++lastId_; }
    /// Far beyond those that others may have.
    void skipIds() { lastId_ += 10'000'000; }
    std::map<int32_t, int32_t> stock; // of limited goods, by id
    std::string furtherGoods;         // which new players own, too; as `Item::listed` reads them
    std::optional<int32_t> lockState; // of new players' goods: 0 leads them to set a lock first
    Ref<Clans> clans;                 // `Clans::of` makes them
    Ref<Squads> squads;               // `Squads::of` makes them
    Ref<Ladder> ladder;               // `Ladder::of` makes it
    Ref<Races> races;                 // `Races::of` makes them

    /// For tests and demos: the next request for that servlet is refused with this code.
    std::map<std::string, int32_t> refusals;
    std::optional<int32_t> refusal(const std::string& servlet);

    /// Forms to the customer service, since the last call.
    Function<std::vector<Form>()> newForms;

    // --- The server's clock, ms since 1970 -----------------------------------------------------------------------
    double time() const;
    void setTime(double ms);
    double ended = 0; // when the last run did; one whose clock a setting has set doesn't count

    LASTS(lastId_, ended)

private:
    int32_t lastId_ = 0;
    double ahead_ = 0; // of the machine's clock
};

} // namespace qm::sample
