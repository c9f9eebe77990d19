/*
 * Builds the lists of players that a client shows and changes the friends, the blacklist and the
 * pending friend requests. `listOf` is the common source for the broadcast, the search and the
 * counts: it gathers candidates, then keeps those that `isListed` accepts and whose `n` contains
 * the search text. Friends and blacklist are lists of account ids in the login data, searched with
 * `placeOf`, whereas pending requests are account names in `Social`. Friendship is one-sided:
 * adding somebody changes the player's own list and leaves the other one a request.
 */
#include "zgamenet/logicServerData/Friend.h"

#include "sample/Answers.h"
#include "sample/Clans.h"
#include "sample/People.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

// Lists of players, and changes to a player's friends and blacklist, which are part of the login data.
namespace qm::sample {

namespace {

using Infos = List<Ref<PlayerBroadcastInfo>>;
// The values are also the `tp` of the requests, which is passed to `listOf` as it is, so their
// order is part of the protocol.
enum Kind : int32_t { FRIENDS, HALL, BLACKLIST, CLAN };

// Gives the index of the first entry with this account, or -1 if there is none. Callers must test
// the result before they use it as an index.
int32_t placeOf(const List<Ref<UserID>>& accounts, const std::string& aid) {
    for (int32_t i = 0; i < accounts.size(); ++i)
        if (accounts.at(i)->aid == aid) return i;
    return -1;
}

/// Whether `other` is in one of the player's lists.
bool isListed(const Player& self, const Player& other, int32_t kind) {
    switch (kind) {
    case FRIENDS: return placeOf(self.data->fr, other.account) >= 0;
    case BLACKLIST: return placeOf(self.data->bl, other.account) >= 0;
    case CLAN: return true; // callers only pass members
    default:                // the hall: all residents, and the other players in it
        return other.residentId || (&other != &self && other.hall == self.hall && other.channel == self.channel);
    }
}

// Gives the players of one kind whose `n` contains `text`, with upper and lower case
// distinguished. The default empty text is found in every string, so it filters nothing.
Infos listOf(World& world, const Player& self, int32_t kind, const std::string& text = "") {
    if (kind == CLAN && self.data->zd.empty()) return {};
    const Ref<Clan> clan = kind == CLAN ? Clans::of(world).clanOf(self) : Ref<Clan>();
    // Without this, a missing clan would fall through to the list of all people below, and
    // `isListed` accepts everybody for a clan.
    if (kind == CLAN && !clan) return {};
    std::vector<Ref<Player>> candidates;
    if (!clan) candidates = people(world);
    else
        for (const Ref<ClanMember>& member : clan->members) candidates.push_back(member->player);
    Infos list = Infos::of();
    for (const Ref<Player>& other : candidates) {
        Ref<PlayerBroadcastInfo> info = infoOf(*other);
        // The hall shows only people whose `st` is set; the other lists keep those who are offline
        // too.
        const bool here = kind != HALL || info->st;
        if (here && isListed(self, *other, kind) && info->n.find(text) != std::string::npos) list.push(info);
    }
    return list;
}

void playerBroadcast(World& world, const Request& request) {
    Ref<PlayerBroadcastRe> reply = make<PlayerBroadcastRe>();
    reply->tp = request.as<GetPlayers>()->tp;
    // The result isn't used, so the call matters only for what it does before the list is read.
    Social::of(world, *request.player);
    reply->pis = listOf(world, *request.player, reply->tp);
    if (reply->tp == HALL) // `l` is the experience in the hall's list; in other lists and all search results, the level
        for (const auto& info : reply->pis.items()) info->l = person(world, info->aid->aid)->data->exp;
    request.reply(reply);
}

void search(World& world, const Request& request) {
    auto wanted = request.as<SP>();
    Ref<SpRe> reply = make<SpRe>();
    reply->tp = wanted->tp;
    // The same lists as in `playerBroadcast`, narrowed by the text.
    reply->pis = listOf(world, *request.player, wanted->tp, wanted->text);
    request.reply(reply);
}

void numbers(World& world, const Request& request) {
    // `all` is overwritten but `online` is added to, so the latter has to start at zero. Three
    // entries with `st` 1, 0 and 1 give 3 and 2.
    const auto count = [](const Infos& list, int32_t& all, int32_t& online) {
        all = list.size();
        for (const auto& info : list.items()) online += info->st;
    };
    Ref<GPNR> reply = make<GPNR>();
    count(listOf(world, *request.player, FRIENDS), reply->ft, reply->fo);
    count(listOf(world, *request.player, CLAN), reply->tmt, reply->tmo);
    request.reply(reply);
}

// --- Changes -----------------------------------------------------------------------------------------------------

Ref<UserID> idOf(const Player& player) { return infoOf(player)->aid; }

void addFriend(World& world, const Request& request) {
    constexpr int32_t added = 0, full = 1, unknown = 2, limit = 50;
    const std::string& account = request.as<AddFriend>()->aid->aid;
    Ref<Player> other = person(world, account);
    List<Ref<UserID>>& friends = request.player->data->fr;
    Ref<AddFriendRe> reply = make<AddFriendRe>();
    // The tests have an order: an unknown account or the player himself is `unknown`, even if the
    // list is full. At 50 friends the answer is `full`, also for somebody who is already on the
    // list.
    reply->status = !other || other == request.player ? unknown : friends.size() >= limit ? full : added;
    // Adding an existing friend again is reported as `added`, but neither stores a second entry
    // nor sends another request.
    if (reply->status == added && placeOf(friends, account) < 0) {
        friends.push(idOf(*other));
        // Residents and players without login data get no request; the friend is added all the
        // same.
        if (other->data && !other->residentId) {
            std::vector<std::string>& requests = Social::of(world, *other).requests;
            std::erase(requests, request.player->account); // so that a repeated request isn't listed twice
            // Stored as well as pushed below, so that `requests` can list it later. A repeated
            // request moves to the end.
            requests.push_back(request.player->account);
            Ref<AdFrN> news = make<AdFrN>();
            news->aid = idOf(*request.player);
            world.push(other, news);
        }
    }
    request.reply(reply);
}

void tellFriend(World& world, const Request& request) {
    Ref<Player> other = person(world, request.as<SendAddFriend>()->aid->aid);
    // An unknown account is ignored, and the sender gets no reply in either case.
    if (!other) return;
    Ref<SendAddFriendRe> news = make<SendAddFriendRe>();
    news->n = request.player->data->n;
    world.push(other, news);
}

void addBlack(World& world, const Request& request) {
    constexpr int32_t added = 0, failed = 1;
    const std::string& account = request.as<AddBlack>()->aid->aid;
    Ref<Player> other = person(world, account);
    LoginRe& data = *request.player->data;
    Ref<AddBlackRe> reply = make<AddBlackRe>();
    // Unlike in `addFriend`, a second entry for the same account is a failure here.
    reply->status = other && placeOf(data.bl, account) < 0 ? added : failed;
    if (reply->status == added) {
        data.bl.push(idOf(*other));
        // Somebody on the blacklist can't stay a friend. The test is needed because most often
        // `placeOf` may give -1, which is no valid index.
        if (const int32_t place = placeOf(data.fr, account); place >= 0) data.fr.removeAt(place);
    }
    request.reply(reply);
}

// Shared by friends and blacklist, which differ only in the list and the two message types. `Wish`
// must carry an account in `aid`, and `Reply` a `status`.
template <class Wish, class Reply>
void removeFrom(List<Ref<UserID>>& list, const Request& request) {
    const int32_t place = placeOf(list, request.as<Wish>()->aid->aid);
    Ref<Reply> reply = make<Reply>();
    // Here 1 means removed and 0 not found, the reverse of `addFriend` and `addBlack`, where 0 is
    // success.
    reply->status = place >= 0;
    if (place >= 0) list.removeAt(place);
    request.reply(reply);
}
void removeFriend(World&, const Request& request) {
    removeFrom<RemoveFriend, RemoveFriendRe>(request.player->data->fr, request);
}
void removeBlack(World&, const Request& request) {
    removeFrom<RemoveBlack, RemoveBlackRe>(request.player->data->bl, request);
}

// --- Friend requests ---------------------------------------------------------------------------------------------

void requests(World& world, const Request& request) {
    Ref<GMRe> reply = make<GMRe>();
    reply->msgs = Infos::of();
    // Accounts that `person` doesn't find are left out of the reply, but stay stored.
    for (const std::string& account : Social::of(world, *request.player).requests)
        if (Ref<Player> other = person(world, account)) reply->msgs.push(infoOf(*other));
    request.reply(reply);
}

void removeRequest(World& world, const Request& request) {
    // Sends no reply. An account that isn't in the list changes nothing.
    std::erase(Social::of(world, *request.player).requests, request.as<DeFr>()->aid->aid);
}

} // namespace

void addFriends(Answers& answers) {
    answers.add(servletOf<GetPlayers>(), playerBroadcast);
    answers.add(servletOf<SP>(), search);
    // This request and `GetFriendAddMessage` are registered under a literal name; their handlers
    // use only the player and read no message.
    answers.add("GetPlayerNumberServlet", numbers);
    answers.add(servletOf<AddFriend>(), addFriend);
    answers.add(servletOf<SendAddFriend>(), tellFriend);
    answers.add(servletOf<RemoveFriend>(), removeFriend);
    answers.add(servletOf<AddBlack>(), addBlack);
    answers.add(servletOf<RemoveBlack>(), removeBlack);
    answers.add("GetFriendAddMessage", requests);
    answers.add(servletOf<DeFr>(), removeRequest);
}

} // namespace qm::sample
