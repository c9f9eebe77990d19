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

/// What ties a player to others and to the calendar.
struct Social : Object {
    static Social& of(World& world, Player& player); // a new player has friends, mail and titles

    std::vector<std::string> requests; // accounts that wait for the player's friendship
    List<Ref<Em>> mails = List<Ref<Em>>::of();
    static List<Ref<Em>>& mailbox(World& world, Player& player); // without those whose time is over

    // --- Signing in, this month ----------------------------------------------------------------------------------
    static Social& signIn(World& world, Player& player); // once a day is enough; a new month begins afresh
    static int32_t bitOf(int32_t day) { return 1 << (31 - day); }
    int32_t longestRun() const, daysOfAll() const; // signed in, over all months
    int32_t month = 0;                             // since the year 0
    int32_t days = 0, freeMakeUps = 2;             // a bit each
    std::set<std::pair<int32_t, int32_t>> taken;   // rewards, by type and days
    bool usedCode = false;
    LASTS(requests, mails, month, days, earlier_, run_, freeMakeUps, taken, usedCode)

private:
    int32_t earlier_ = 0; // days signed in before this month
    int32_t run_ = 0;     // consecutive days up to the end of last month
};

/// Somebody without a client, who has done what his level asks.
Ref<LoginRe> resident(const std::string& name, int32_t level);
/// With as much experience as fits.
void setLevel(LoginRe& data, int32_t level);
/// When the present month, week and day began.
double firstOfMonth(const World& world);
double monday(const World& world);
double midnight(const World& world);

// --- People: players, and neighbours without a client whom everyone can meet -------------------------------------
std::vector<Ref<Player>> people(World& world);
Ref<Player> person(World& world, const std::string& account);
Ref<PlayerBroadcastInfo> infoOf(const Player& player);
/// Membership of the messaging platform, a part of many messages about players.
void fillCrest(auto& message, const auto& data) {
    message.isvip = data.isvip, message.viplevel = data.viplevel;
    message.isyearvip = data.isyearvip, message.ishighvip = data.ishighvip;
}

/// Goods and money that come by themselves; false when the storehouse is full.
bool give(World& world, const Ref<Player>& player, const std::vector<Item>& items);
/// Goods without room in the storehouse.
void sendByMail(World& world, const Ref<Player>& player, const std::vector<Item>& items);
/// Comes before the reply to what has changed the membership: that one's screen shows it.
void tellMembership(const World& world, const Ref<Player>& player);
/// Ends expired memberships, and expired trials of the highest tier.
void endMemberships(const World& world);
/// Shows a line in every player's marquee, of a kind of `BannerConstants`.
void announce(const World& world, const Player& about, int32_t kind, int32_t value = 0);

} // namespace qm::sample
