/*
 * Finds the player behind a connection, account or name, moves links between players, and keeps
 * the server's clock. Players who haven't logged in exist only as long as they have a link. New
 * links go to the end of a player's list, and messages to him go out over the last one.
 */
#include "sample/World.h"

#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Login.h"

#include <algorithm>

namespace qm::sample {

namespace {
template <class Test>
Ref<Player> firstOf(const std::vector<Ref<Player>>& players, Test test) {
    auto found = std::find_if(players.begin(), players.end(), test);
    return found == players.end() ? Ref<Player>() : *found;
}
} // namespace

Ref<Player> World::playerOf(const Ref<RelayLink>& link) {
    if (Ref<Player> known = byBroadcastId(link->broadcastId)) return known;
    Ref<Player> player = players.emplace_back(make<Player>());
    player->links.push_back(link);
    return player;
}

Ref<Player> World::byBroadcastId(const std::string& id) const {
    return firstOf(players, [&](auto& player) {
        return (player->battleLink && player->battleLink->broadcastId == id) ||
               std::any_of(player->links.begin(), player->links.end(), [&](auto& l) { return l->broadcastId == id; });
    });
}

Ref<Player> World::byAccount(const std::string& account) const {
    return firstOf(players, [&](auto& player) { return player->account == account; });
}

// Players without `data` have no name yet and are passed over.
bool World::isNamed(const std::string& name) const {
    const auto has = [&](auto& player) { return player->data && player->data->n == name; };
    return std::ranges::any_of(players, has) || std::ranges::any_of(neighbours, has);
}

Ref<RelayLink> World::linkAt(int port, const std::string& broadcastId) const {
    auto relay = relays.find(port);
    return relay == relays.end() ? Ref<RelayLink>() : relay->second->linkOf(broadcastId);
}

// Refuses a link that belongs to another player who has logged in; a guest's link moves over.
bool World::addLink(const Ref<Player>& player, const Ref<RelayLink>& link) {
    Ref<Player> owner = byBroadcastId(link->broadcastId);
    if (owner && owner != player && !owner->account.empty()) return false;
    // Also takes the link from `player` himself, so that it isn't listed twice and ends up last,
    // where `push` looks. He needs an account or another link by now, or he would be forgotten
    // here.
    linkEnded(link);
    player->links.push_back(link);
    return true;
}

/// Removes a link. Players without any link are forgotten, unless they have logged in.
void World::linkEnded(const Ref<RelayLink>& link) {
    for (auto& player : players) {
        std::erase(player->links, link);
        if (player->battleLink == link) player->battleLink = nullptr;
    }
    std::erase_if(players, [](auto& player) { return player->links.empty() && player->account.empty(); });
    places.erase(toInt32(link->broadcastId));
    views.erase(toInt32(link->broadcastId));
}

void World::push(const Ref<Player>& player, const Value& message) const {
    if (!player->links.empty()) player->links.back()->notify(message);
}

std::optional<int32_t> World::refusal(const std::string& servlet) {
    // A refusal serves once: its code is copied before the entry is erased, and the next call
    // finds none.
    auto found = refusals.find(servlet);
    if (found == refusals.end()) return {};
    const int32_t code = found->second;
    refusals.erase(found);
    return code;
}

double World::time() const {
    const auto wall = static_cast<double>(Clock::wallMs());
    // If the clock falls from 10000 to 4000, `ahead_` grows by 6000 and the time stays at 10000.
    ahead_ += std::max(0., std::exchange(wall_, wall) - wall); // goes on if the machine's clock was set back
    return wall + ahead_;
}
// `time()` may raise `ahead_` itself; the right side is evaluated first, so that isn't lost.
void World::setTime(double ms) { ahead_ += ms - time(); }

} // namespace qm::sample
