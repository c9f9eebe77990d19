/*
 * Lists the halls of a channel, lets players enter and leave them, and finds rooms. A player's
 * place is the pair of `channel` and `hall`: `hallRefresh` sets the first, `enterHall` the second,
 * and `listRoom` shows the rooms that match both. A client therefore has to refresh a channel
 * before it enters a hall there, as entering relies on the stored channel.
 */
#include "sample/answers/Halls.h"

#include "constants/ProtocolConstants.h"
#include "sample/Answers.h"
#include "sample/answers/Rooms.h"
#include "sample/Residents.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

namespace qm::sample {

namespace {

// The number of entries is also the number of halls: `enterHall` accepts the ids 1 to 6, and an
// entry more here adds a hall.
constexpr int32_t residents[] = {10,  100, 200,
                                 240, 0,   0}; // people shown in each hall: from quiet to full, then two empty halls

void hallRefresh(World& world, const Request& request) {
    auto wanted = request.as<Refresh>();
    request.player->channel = wanted->z;
    Ref<RefreshRe> reply = make<RefreshRe>();
    reply->his = hallsOf(world, wanted->z);
    request.reply(reply);
}

void enterHall(World& world, const Request& request) {
    auto wanted = request.as<EnterHall>();
    Ref<EnterHallRe> reply = make<EnterHallRe>();
    const bool exists = wanted->hID >= 1 && wanted->hID <= static_cast<int32_t>(std::size(residents));
    // A refusal by the world comes first; only without one does it matter whether the hall exists.
    reply->rlt =
        world.refusal(EnterHall::serverletName).value_or(exists ? ProtocolConstants::SUCCESS : ProtocolConstants::FAIL);
    reply->hID = wanted->hID;
    if (reply->rlt == ProtocolConstants::SUCCESS) {
        request.player->hall = wanted->hID;
        // Uses the same channel and hall by which `listRoom` then picks its rooms.
        furnish(world, request.player->channel, wanted->hID);
    }
    request.reply(reply);
}

void leaveHall(World& world, const Request& request) {
    Ref<LeaveHallRe> reply = make<LeaveHallRe>();
    reply->rlt = world.refusal(LeaveHall::serverletName).value_or(ProtocolConstants::SUCCESS);
    // Hall ids start at 1, so 0 means no hall. The channel is kept.
    if (reply->rlt == ProtocolConstants::SUCCESS) request.player->hall = 0;
    request.reply(reply);
}

void listRoom(World& world, const Request& request) {
    Ref<ListRoomRe> reply = make<ListRoomRe>();
    reply->hID = request.player->hall;
    for (const auto& [id, room] : world.rooms)
        if (room.hall == request.player->hall && room.channel == request.player->channel) reply->rms.push(infoOf(room));
    request.reply(reply);
}

void findRoom(World& world, const Request& request) {
    auto wanted = request.as<FindRm>();
    Ref<FindRmRe> reply = make<FindRmRe>();
    // Searches by id among all rooms, whatever their hall or channel, unlike `listRoom`.
    auto found = world.rooms.find(wanted->id);
    reply->rlt = found == world.rooms.end() ? ProtocolConstants::FAIL : ProtocolConstants::SUCCESS;
    if (found != world.rooms.end()) reply->ri = infoOf(found->second);
    request.reply(reply);
}

} // namespace

List<Ref<ChannelInfo>> hallsOf(const World& world, int32_t channel) {
    auto halls = List<Ref<ChannelInfo>>::of();
    for (int32_t resident : residents) {
        // The id follows from the position, so the first hall is 1. It must be read before the
        // push below, which makes the list longer.
        const int32_t hall = halls.size() + 1;
        Ref<ChannelInfo> info = make<ChannelInfo>();
        info->type = channel;
        // Adds the real players in this hall and channel to the fixed number: the second hall with
        // 3 players shows 100 + 3 = 103.
        info->pN = resident +
                   static_cast<int32_t>(std::count_if(world.players.begin(), world.players.end(), [&](auto& player) {
                       return player->hall == hall && player->channel == channel;
                   }));
        halls.push(info);
    }
    return halls;
}

void addHalls(Answers& answers) {
    answers.add(servletOf<Refresh>(), hallRefresh);
    answers.add(servletOf<EnterHall>(), enterHall);
    answers.add(servletOf<LeaveHall>(), leaveHall);
    // Registered by a literal name, as the handler needs nothing but the player's stored place.
    answers.add("ListRoom", listRoom);
    answers.add(servletOf<FindRm>(), findRoom);
}

} // namespace qm::sample
