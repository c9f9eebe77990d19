#pragma once
#include "platform/core/List.h"
#include "sample/World.h"

#include <set>

namespace qm {
struct Em;
struct LoginRe;
struct PlayerBroadcastInfo;
} // namespace qm

namespace qm::sample {

struct Item;

/// A player's friend requests, mail and daily sign-in.
struct Social : Object {
    static Social& of(World& world, Player& player); // created on first use, with some friends, mail and titles

    std::vector<std::string> requests; // accounts that have asked for his friendship
    List<Ref<Em>> mails = List<Ref<Em>>::of();
    static List<Ref<Em>>& mailbox(World& world, Player& player); // removes expired mail first

    // --- Daily sign-in -------------------------------------------------------------------------------------------
    /// Signs the player in for today. The first call in a month resets `days`, `freeMakeUps` and `taken`.
    static Social& signIn(World& world, Player& player);
    static int32_t bitOf(int32_t day) { return 1 << (31 - day); }
    int32_t longestRun() const, daysOfAll() const; // days signed in: longest unbroken series, and total
    int32_t month = 0;                             // the month that `days` belongs to: 12 * year + month
    /// `days`: a bit for each day signed in. `freeMakeUps`: how many missed days can still be signed in for free.
    int32_t days = 0, freeMakeUps = 2;
    std::set<std::pair<int32_t, int32_t>> taken; // rewards taken, by type and required days
    bool usedCode = false;
    LASTS(requests, mails, month, days, earlier_, run_, freeMakeUps, taken, usedCode)

private:
    int32_t earlier_ = 0; // days signed in before this month
    int32_t run_ = 0;     // consecutive days signed in up to the end of last month; earlier series aren't kept
};

/// Returns the data of a new resident (a player whom the server plays), with statistics that suit his level.
Ref<LoginRe> resident(const std::string& name, int32_t level);
/// Sets a level, and experience that suits it.
void setLevel(LoginRe& data, int32_t level);
/// Server times at which the current month (`firstOfMonth`), week (`monday`) and day (`midnight`) began.
double firstOfMonth(const World& world);
double monday(const World& world);
double midnight(const World& world);

// --- People: players, and the neighbours, ten residents whom everybody can meet ----------------------------------
std::vector<Ref<Player>> people(World& world);
Ref<Player> person(World& world, const std::string& account);
Ref<PlayerBroadcastInfo> infoOf(const Player& player);
/// Copies a player's membership of the messaging platform (not his VIP membership) from `data` into a message.
void fillCrest(auto& message, const auto& data) {
    message.isvip = data.isvip, message.viplevel = data.viplevel;
    message.isyearvip = data.isyearvip, message.ishighvip = data.ishighvip;
}

/// Gives a player goods and money, and tells his client. False if the storehouse is full.
bool give(World& world, const Ref<Player>& player, const std::vector<Item>& items);
/// Mails goods to a player whose storehouse is full.
void sendByMail(World& world, const Ref<Player>& player, const std::vector<Item>& items);
/// Sends a player the state of his VIP membership. If a request changes something in it that the reply doesn't contain,
/// call this before replying: on the reply, the client displays the state that it last received.
void tellMembership(const World& world, const Ref<Player>& player);
/// Ends expired VIP memberships, and expired trials of the highest VIP tier.
void endMemberships(const World& world);
/// Shows news about a player in everybody's marquee; `kind` is one of `BannerConstants`.
void announce(const World& world, const Player& about, int32_t kind, int32_t value = 0);

} // namespace qm::sample
