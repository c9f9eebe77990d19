/*
 * Answers clients' requests about rooms: opening, joining and leaving them, kicking, settings,
 * sides, readiness and invitations. addRooms ties request types to the handlers, which check a
 * request first, then change the Room in world.rooms and tell the players there through tellAll.
 * The order of room.players carries meaning: the first player is the host, so comeIn appends and
 * leaveRoom brings the next real player to the front. Membership is kept twice, in player->room
 * and in room.players, and both must change together. Sides are 1 and 2, so 3 - side is the
 * opposite one.
 */
#include "sample/answers/Rooms.h"

#include "config/RoomConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/core/Text.h"
#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "sample/People.h"
#include "sample/Residents.h"
#include "sample/Squads.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

namespace qm::sample {

namespace {

// States of a room. FIGHTING also serves as a player's state in fill, next to 0 and 1 for not
// ready and ready.
constexpr int32_t WAITING = 1, FIGHTING = 2;

// --- Descriptions of a room --------------------------------------------------------------------------------------

bool isHost(const Room& room, const Ref<Player>& player) { return room.players.front() == player; }

// The host counts as ready whatever his own flag says. Like isHost, this needs a room with at
// least one player, because it looks at the front of the list.
bool isReady(const Room& room, const Ref<Player>& player) { return player->ready || isHost(room, player); }

// Sends to the players in the room's list at this moment, so whether it runs before or after
// someone is erased decides whether he hears the news. With the default `except`, nobody is
// skipped.
void tellAll(const World& world, const Room& room, const Value& message, const Ref<Player>& except = {}) {
    for (const Ref<Player>& player : room.players)
        if (player != except) world.push(player, message);
}

// Works for both JoinRoomBroadCast and PlayerInfo, since they share these field names. The player
// must already be in room.players and have his login data, which is dereferenced here.
template <class Message>
void fill(const World& world, Message& message, const Room& room, const Ref<Player>& player) {
    message.pID = make<UserID>();
    message.pID->aid = player->account;
    message.bID = player->battleId();
    message.p2pID = player->address();
    message.sd = player->side;
    // Gives 2 for a fighter; otherwise the bool becomes 1 for ready or 0 for not ready.
    message.st = isFighting(world, room, player) ? FIGHTING : isReady(room, player);
    message.x = message.y = message.z = 0;
    const LoginRe& data = *player->data;
    // `shown` and message.p are the same object, so the assignments below fill the message.
    Ref<CrmPlayerInfo> shown = message.p = make<CrmPlayerInfo>();
    shown->n = data.n;
    shown->l = data.lv;
    shown->ih = isHost(room, player) ? 1 : 0;
    shown->amid = data.amid;
    shown->vip = data.vip;
    shown->quality = data.vipquality;
    shown->tn = data.zd;
    fillCrest(*shown, data);
}

Ref<JoinRoomReInfo> settingsOf(const Room& room) {
    const CreateRoom& settings = *room.settings;
    Ref<JoinRoomReInfo> info = make<JoinRoomReInfo>();
    info->tT = settings.tT;
    // The rebirth setting is kept in the room itself, not in its CreateRoom settings; settingOf
    // mixes both sources in the same way.
    info->bT = room.rebirth;
    info->wR = settings.wR;
    info->wT = settings.wT;
    info->mN = settings.mN;
    info->pMN = settings.pMN;
    info->ia = settings.ia;
    info->mID = settings.mid;
    info->rs = room.fighting ? FIGHTING : WAITING;
    return info;
}

/// Returns the side for a new player: the one with fewer players or, if both have equally many, with fewer residents
/// (the server's own players).
int32_t sideFor(const Room& room) {
    // Indexed by side, so entry 0 stays unused. A side outside 1 and 2 would count in the wrong
    // place or write past the array.
    int32_t players[3] = {}, all[3] = {};
    for (const Ref<Player>& one : room.players) {
        ++all[one->side];
        if (!one->residentId) ++players[one->side];
    }
    // Pairs compare their first numbers, then the second on a tie. With one player on each side,
    // and two residents on side 1 but one on side 2, (1, 2) < (1, 3) gives side 2. A full tie
    // gives side 1.
    return std::pair(players[2], all[2]) < std::pair(players[1], all[1]) ? 2 : 1;
}

// --- Joining and leaving -----------------------------------------------------------------------------------------

void createRoom(World& world, const Request& request) {
    auto settings = request.as<CreateRoom>();
    Ref<CreateRoomRe> reply = make<CreateRoomRe>();
    // A player needs login data and a hall, and may be in one room at a time. A room without
    // places is refused too.
    const bool possible = request.player->data && request.player->hall && !request.player->room && settings->pMN > 0;
    reply->rlt = world.refusal(CreateRoom::serverletName)
                     .value_or(possible ? ProtocolConstants::SUCCESS : ProtocolConstants::DATA_ERROR);
    if (reply->rlt == ProtocolConstants::SUCCESS) {
        reply->rId = world.newId();
        Room& room = world.rooms[reply->rId];
        room.id = reply->rId;
        room.channel = request.player->channel;
        room.hall = request.player->hall;
        room.settings = settings;
        // Remembers the number the host chose. settings->pMN may change with the mode, and
        // placesFor goes back to this number when a later mode allows it.
        room.places = settings->pMN;
        // The creator is the first in the list, which makes him the host. The broadcast in comeIn
        // leaves him out, so he learns the result from the reply below.
        comeIn(world, room, request.player, 1);
    }
    request.reply(reply);
}

// Returns the code of the first check that fails, or nothing if the player may come in. It changes
// nothing, so enterRoom can refuse without having to undo anything.
std::optional<int32_t> whyNotIn(World& world, const JoinRoom& wanted, const Ref<Player>& player) {
    if (auto code = world.refusal(JoinRoom::serverletName)) return code;
    auto found = world.rooms.find(wanted.rID);
    if (found == world.rooms.end()) return ProtocolConstants::HASNT_ROOM;
    const Room& room = found->second;
    if (!player->data || player->room) return ProtocolConstants::FAIL;
    if (isFull(room)) return ProtocolConstants::UP_MAX_NUM;
    // A fighting room takes newcomers only if its `ia` setting is on.
    if (room.fighting && !room.settings->ia) return ProtocolConstants::DONT_JOIN;
    // The client's claim to be invited isn't enough: his account must also be on the room's list,
    // which inviteFriend fills.
    const bool isInvited = wanted.inv == 1 && room.invited.contains(player->account);
    // A wrong password matters only if the room has one and the player wasn't invited.
    if (room.settings->pwd != wanted.pwd && !room.settings->pwd.text.empty() && !isInvited)
        return ProtocolConstants::ROOM_PASSWORD_ERROR;
    return {};
}

void enterRoom(World& world, const Request& request) {
    constexpr int32_t entered = 2;
    auto wanted = request.as<JoinRoom>();
    if (auto reason = whyNotIn(world, *wanted, request.player)) {
        Ref<JoinRoomReFailSelf> reply = make<JoinRoomReFailSelf>();
        reply->rlt = *reason;
        return request.reply(reply);
    }
    // The lookup can't fail, because whyNotIn has just found this id.
    Room& room = world.rooms.at(wanted->rID);
    // An invitation is good for one entry. After leaving, the player needs the password or a new
    // invitation.
    room.invited.erase(request.player->account);
    evenOut(world, room, 0, 1);
    // sideFor runs after evenOut, so it judges the sides as evenOut has left them.
    comeIn(world, room, request.player, sideFor(room));

    Ref<JoinRoomReSelf> reply = make<JoinRoomReSelf>();
    reply->rID = room.id;
    reply->rl = entered;
    reply->r = settingsOf(room);
    // comeIn has already added the newcomer, so this list contains him as well as those who were
    // there before.
    for (const Ref<Player>& player : room.players) {
        Ref<PlayerInfo> info = make<PlayerInfo>();
        fill(world, *info, room, player);
        reply->pls.push(info);
    }
    reply->pl = reply->pls.size();
    request.reply(reply);
}

/// Takes a player out of his room. Ignored if he is in a battle: while his client joins it, the room's screen is still
/// open, so he may send this request by pressing "back".
void playerLeaveRoom(World& world, const Request& request) {
    constexpr int32_t notInRoom = 4;
    if (request.player->battle) return;
    // No separate reply is needed here, as leaveRoom sends the leaving player his own message.
    if (request.player->room) return leaveRoom(world, request.player);
    Ref<PlayerLeaveRoomReF> reply = make<PlayerLeaveRoomReF>();
    reply->rlt = notInRoom;
    request.reply(reply);
}

void kickPlayer(World& world, const Request& request) {
    auto wanted = request.as<KickPlayer>();
    Room* room = roomOf(world, request.player);
    auto isMeant = [&](const Ref<Player>& player) { return player->battleId() == wanted->kId; };
    // Only the host may kick, only between battles, and not himself. So the front of the list
    // stays the same and the room can't become empty here.
    if (!room || room->fighting || !isHost(*room, request.player) || isMeant(request.player) ||
        std::none_of(room->players.begin(), room->players.end(), isMeant))
        return request.reply(make<KickPlayerReFail>());
    Ref<KickPlayerReS> reply = make<KickPlayerReS>();
    reply->bId = wanted->kId;
    // The number of players after the kick, although the player is still in the list at this
    // point.
    reply->rN = static_cast<int32_t>(room->players.size()) - 1;
    // Told before the player is erased, so that he hears of it too.
    tellAll(world, *room, reply);
    // The check above has made sure that there is a match. His room number is cleared before the
    // erase, which makes the iterator invalid.
    auto kicked = std::find_if(room->players.begin(), room->players.end(), isMeant);
    (*kicked)->room = 0;
    room->players.erase(kicked);
}

// --- Settings, sides and readiness -------------------------------------------------------------------------------

int32_t* settingOf(Room& room, int32_t type) {
    CreateRoom& settings = *room.settings;
    // The order is that of the numbers in the client's request: type 1 changes mN, type 5 the
    // room's rebirth and type 7 ib. Reordering the entries would make requests change the wrong
    // setting.
    int32_t* const places[] = {&settings.mN,  &settings.mid, &settings.wR, &settings.wT,
                               &room.rebirth, &settings.ia,  &settings.ib};
    // Types outside 1 to 7 give null, so callers must test the pointer before writing through it.
    return type >= 1 && type <= 7 ? places[type - 1] : nullptr;
}

void takeRule(CreateRoom& settings, const RuleConfig& rule) {
    settings.wT = toInt32(rule.winTarget.get(0));
    // The time is stored as sixty times the configured number: 10 becomes 600. A rule without
    // times leaves the former time in place.
    if (rule.times.size() > 0) settings.tT = toInt32(rule.times.at(0)) * 60;
}

/// Resets all settings that depend on the changed one to their first choice, as clients expect.
void settle(CreateRoom& settings, int32_t changed) {
    // The same numbers as the request's types in settingOf. Other types have no settings that
    // depend on them.
    constexpr int32_t mode = 1, rule = 3, target = 4;
    const Ref<ModeConfig> row = RoomConfig::instance().modes.getValue(RoomSetVO::modeNameId(settings.mN));
    if (!row) return;
    if (changed == mode && row->rules.size() > 0 && row->maps.size() > 0) {
        const Ref<RuleConfig> first = row->rules.getValueAtIndex(0);
        // Looks for the number of the mode's first rule by comparing keys, from 0 upwards. The
        // search stops at 5 if no earlier number matches.
        settings.wR = 0;
        while (RoomSetVO::winRuleKey(settings.wR) != first->key && settings.wR < 5) ++settings.wR;
        takeRule(settings, *first);
        if (const Ref<MapConfig> map = row->maps.getValueAtIndex(0)) settings.mid = map->id;
    } else if (changed == rule) {
        if (const Ref<RuleConfig> chosen = row->rules.getValue(RoomSetVO::winRuleKey(settings.wR)))
            takeRule(settings, *chosen);
    } else if (changed == target && settings.wR == WinRule::TIME) {
        // Under this rule the target is itself the time, so both must change together: a target of
        // 10 gives a time of 600.
        settings.tT = settings.wT * 60;
    }
}

/// Returns how many places the room gets in another mode: as many as its host chose, if the mode allows that and the
/// players fit, else the mode's maximum. Returns 0 if there are more players than that maximum.
int32_t placesFor(const Room& room, int32_t mode) {
    // Counts real players only, whose residentId is 0. Residents don't keep a room from changing
    // to a smaller mode.
    const auto players = std::ranges::count(room.players, 0, &Player::residentId);
    const Ref<ModeConfig> row = RoomConfig::instance().modes.getValue(RoomSetVO::modeNameId(mode));
    // Without a list of allowed numbers, the room keeps the places it has now.
    if (!row || row->playerNums.empty()) return room.settings->pMN;
    // With 8 places chosen, 5 players and a list of "10" and "8", the room gets 8. Had the host
    // chosen 6, which isn't listed, it would get 10. The list holds texts, hence the conversion.
    if (room.places >= players && std::ranges::count(row->playerNums, toText(room.places)) > 0) return room.places;
    // Relies on the list beginning with its greatest number.
    const int32_t most = toInt32(row->playerNums.front());
    return most < players ? 0 : most;
}

/// Moves players to the other side when their own side has too few places.
void spreadSides(const World& world, const Room& room) {
    // Counts the real players met so far on each side. Those earlier in the room's list keep their
    // side and the later ones move: with 8 places and five players on side 1, the fifth goes to
    // side 2. takeSide changes no list, so the loop can go on.
    int32_t there[3] = {};
    for (const Ref<Player>& player : room.players)
        if (!player->residentId && ++there[player->side] > (room.settings->pMN + 1) / 2)
            takeSide(world, room, player, 3 - player->side);
}

void configRoom(World& world, const Request& request) {
    constexpr int32_t failed = 0, tooMany = 1, mode = 1;
    auto wanted = request.as<SetRoom>();
    Room* room = roomOf(world, request.player);
    std::optional<int32_t> refusal = world.refusal(SetRoom::serverletName);
    // A player who may not change the room gets `failed`, even if the server has another reason to
    // refuse. placesFor is asked only once the room is known to exist.
    if (!room || room->fighting || !isHost(*room, request.player)) refusal = failed;
    else if (wanted->type == mode && placesFor(*room, wanted->vs) == 0) refusal = tooMany;
    if (refusal) {
        Ref<SetRoomReF> reply = make<SetRoomReF>();
        reply->rlt = *refusal;
        reply->type = wanted->type;
        return request.reply(reply);
    }
    // Done only after placesFor has been checked above, so 0 can't be stored as the number of
    // places.
    if (wanted->type == mode) room->settings->pMN = placesFor(*room, wanted->vs);
    if (int32_t* setting = settingOf(*room, wanted->type)) *setting = wanted->vs;
    // Must follow the assignment, because settle reads the new mode, rule or target from the
    // settings.
    settle(*room->settings, wanted->type);
    Ref<SetRoomRe> reply = make<SetRoomRe>();
    reply->rlt = ProtocolConstants::SUCCESS;
    reply->rID = room->id;
    reply->type = wanted->type;
    reply->vs = {wanted->vs};
    // This message is also the host's answer, so he gets no separate reply.
    tellAll(world, *room, reply);
    if (wanted->type != mode) return;
    // Real players are spread first, so that evenOut starts from their final sides.
    spreadSides(world, *room);
    evenOut(world, *room);
}

/// Whether a side has a place for the player. Each side has half of the room's places, and if the room balances its
/// sides, this side may have only a few players more than the other. Residents (the server's own players) count as
/// players of the other side, because they change sides to make way.
bool hasRoomFor(const Room& room, const Player& player, int32_t side) {
    // The player counts himself as already on the wanted side, and the loop skips him, wherever he
    // is now.
    int32_t there = 1, opposite = 0;
    for (const Ref<Player>& other : room.players)
        if (other.get() != &player) ++(other->side == side && !other->residentId ? there : opposite);
    // If balanceDiff were 1, a player could join two others against two opponents, as 3 - 2 is 1,
    // but not against one.
    const bool isEven = room.settings->ib == 0 || there - opposite <= RoomConfig::instance().balanceDiff;
    // Half is rounded up: 8 places give 4 a side, 5 places give 3.
    return isEven && there <= (room.settings->pMN + 1) / 2;
}

void chooseSide(World& world, const Request& request) {
    auto wanted = request.as<SelectTeam>();
    Room* room = roomOf(world, request.player);
    // Sides other than 1 and 2 must be refused here, since the stored side is later used as an
    // array index.
    if (!room || world.refusal(SelectTeam::serverletName) || wanted->sd < 1 || wanted->sd > 2 ||
        request.player->battle || !hasRoomFor(*room, *request.player, wanted->sd)) {
        Ref<SelectTeamReF> reply = make<SelectTeamReF>();
        // A refusal carries the side the player is still on.
        reply->sd = request.player->side;
        return request.reply(reply);
    }
    // Tells the player himself too, which serves as the answer to his request.
    takeSide(world, *room, request.player, wanted->sd);
    evenOut(world, *room);
}

Ref<PlayerPrepareRe> readinessOf(const Room& room, const Ref<Player>& player) {
    Ref<PlayerPrepareRe> news = make<PlayerPrepareRe>();
    news->rlt = ProtocolConstants::SUCCESS;
    news->bID = player->battleId();
    // Goes through isReady, so a host is reported as ready even if his own flag is off.
    news->pp = isReady(room, player);
    return news;
}

/// Sets whether a player is ready. If the host is a resident (one of the server's own players), the first guest who is
/// ready becomes host, because residents begin no battles.
void playerPrepare(World& world, const Request& request) {
    auto wanted = request.as<PlayerPrepare>();
    Room* room = roomOf(world, request.player);
    if (!room || world.refusal(PlayerPrepare::serverletName)) return request.reply(make<PlayerPrepareReF>());
    getReady(world, *room, request.player, wanted->pp == 1);
    // A copy rather than a reference into the list: the list is rearranged below, and leaveRoom
    // erases this player from it while still using the argument.
    const Ref<Player> host = room->players.front();
    if (!request.player->ready || !host->residentId || room->fighting) return;
    // Puts the ready guest right behind the host, because leaveRoom picks the first real player as
    // successor. With resident R and guests A and B, B being ready, R A B becomes R B A and then B
    // A.
    std::erase(room->players, request.player);
    room->players.insert(room->players.begin() + 1, request.player);
    leaveRoom(world, host);
}

// --- Invitations -------------------------------------------------------------------------------------------------

/// Lets an invited resident (one of the server's own players) join at once, on the host's side if it has a place.
/// Residents who weren't invited make way.
void bring(World& world, Room& room, const Player& host, const Ref<Player>& resident) {
    if (room.fighting || !Squads::of(world).canBeInvited(*resident)) return;
    // Tries the host's side first, then the other one. If neither has a place, nothing happens.
    for (const int32_t side : {host.side, 3 - host.side}) {
        if (!hasRoomFor(room, *resident, side)) continue;
        // Recorded before evenOut runs, so that the room already counts this resident as invited
        // by then.
        room.invited.insert(resident->account);
        comeIn(world, room, resident, side);
        return evenOut(world, room);
    }
}

void inviteFriend(World& world, const Request& request) {
    auto wanted = request.as<Invite>();
    Room* room = roomOf(world, request.player);
    if (!room) return;
    // One message is shared by everyone invited below, so it must hold nothing that differs
    // between them.
    Ref<InviteRe> invitation = make<InviteRe>();
    invitation->hID = room->hall;
    invitation->rID = room->id;
    invitation->mid = room->settings->mid;
    invitation->mN = room->settings->mN;
    invitation->wR = room->settings->wR;
    invitation->wT = room->settings->wT;
    invitation->inN = request.player->data->n;
    invitation->fid = make<UserID>();
    invitation->fid->aid = request.player->account;
    // Accounts that person doesn't find are passed over without an answer.
    for (const Ref<UserID>& id : wanted->fids.items())
        if (const Ref<Player> invited = person(world, id->aid); invited && invited->residentId) {
            bring(world, *room, *request.player, invited);
        } else if (invited) {
            // This entry is what later lets the player in without the password, see whyNotIn.
            room->invited.insert(invited->account);
            world.push(invited, invitation);
        }
}

/// Friends who can be invited: idle players in the same hall, and idle residents, wherever they are.
void getInviteFriend(World& world, const Request& request) {
    auto wanted = request.as<GetFriendList>();
    Ref<GetFriendListRe> reply = make<GetFriendListRe>();
    // Set even if nobody turns out to be free, so the reply then carries an empty list.
    reply->gfi = List<Ref<GetFriendListInfo>>::of();
    for (const Ref<UserID>& id : wanted->fids.items()) {
        const Ref<Player> player = person(world, id->aid);
        if (!player || !player->data) continue;
        const bool isHere = player->hall == request.player->hall && player->channel == request.player->channel;
        // The hall and channel matter only for real players, who must also have a link and be in
        // no room. For residents, Squads decides.
        const bool isFree = player->residentId ? Squads::of(world).canBeInvited(*player)
                                               : isHere && !player->links.empty() && !player->room;
        if (!isFree) continue;
        Ref<GetFriendListInfo> info = make<GetFriendListInfo>();
        info->aid = id;
        info->n = player->data->n;
        info->zd = player->data->zd;
        info->lv = player->data->lv;
        fillCrest(*info, *player->data);
        reply->gfi.push(info);
    }
    request.reply(reply);
}

} // namespace

// Describes a room for a list of rooms. It must have at least one player, as the host's data is
// read from the front.
Ref<RoomInfo> infoOf(const Room& room) {
    const CreateRoom& settings = *room.settings;
    const LoginRe& owner = *room.players.front()->data;
    Ref<RoomInfo> info = make<RoomInfo>();
    info->id = room.id;
    info->n = settings.rNm;
    info->mt = settings.mN;
    info->mid = settings.mid;
    info->tN = settings.pMN;
    // Residents can fill a room that still has a place for a guest. With 8 places, 6 players and 2
    // residents, a room that isFull doesn't call full is shown with 7, so it doesn't look closed.
    info->pN = std::min(static_cast<int32_t>(room.players.size()), isFull(room) ? settings.pMN : settings.pMN - 1);
    info->st = room.fighting ? FIGHTING : WAITING;
    info->oN = owner.n;
    info->wT = settings.wT;
    info->wR = settings.wR;
    info->ia = settings.ia;
    // Tells only whether there is a password, not the password itself.
    info->pwd = settings.pwd.text.empty() ? 0 : 1;
    info->vip = infoOf(*room.players.front())->vl;
    info->vq = owner.vipquality;
    info->ib = settings.ib;
    return info;
}

// The pointer leads into world.rooms. Don't keep it across leaveRoom, which may erase the room.
Room* roomOf(World& world, const Ref<Player>& player) {
    auto found = world.rooms.find(player->room);
    return found == world.rooms.end() ? nullptr : &found->second;
}

void tellRoom(const World& world, int32_t id, const Value& message) {
    if (auto room = world.rooms.find(id); room != world.rooms.end()) tellAll(world, room->second, message);
}

bool isFighting(const World& world, const Room& room, const Ref<Player>& player) {
    // A resident has no battle of his own to check here: he counts as fighting if world.opponents
    // is set.
    return room.fighting && (player->battle || (player->residentId && world.opponents));
}

// Returns a list of its own, so a caller may change the room's players while going through it. The
// room's order is kept.
std::vector<Ref<Player>> fightersIn(const World& world, const Room& room) {
    std::vector<Ref<Player>> fighters;
    std::ranges::copy_if(room.players, std::back_inserter(fighters),
                         [&](const Ref<Player>& player) { return isFighting(world, room, player); });
    return fighters;
}

// Checks neither places nor password, nor whether the player is still in another room: callers
// must have done so.
void comeIn(const World& world, Room& room, const Ref<Player>& player, int32_t side) {
    player->side = side;
    player->ready = false;
    player->room = room.id;
    // Must come before fill, which asks whether the player is the host and for that needs a list
    // that isn't empty.
    room.players.push_back(player);
    Ref<JoinRoomBroadCast> news = make<JoinRoomBroadCast>();
    news->rID = room.id;
    fill(world, *news, room, player);
    tellAll(world, room, news, player);
}

// Doesn't check whether the side has a place; chooseSide asks hasRoomFor before.
void takeSide(const World& world, const Room& room, const Ref<Player>& player, int32_t side) {
    player->side = side;
    Ref<SelectTeamRe> news = make<SelectTeamRe>();
    news->rlt = ProtocolConstants::SUCCESS;
    news->bID = player->battleId();
    news->sd = side;
    tellAll(world, room, news);
}

void getReady(const World& world, const Room& room, const Ref<Player>& player, bool ready) {
    player->ready = ready;
    tellAll(world, room, readinessOf(room, player));
}

void tellWhoIsReady(World& world, const Ref<Player>& player) {
    const Room* room = roomOf(world, player);
    if (!room) return;
    // Leaves out those still fighting, for whom readiness has no meaning yet.
    for (const Ref<Player>& other : room->players)
        if (other != player && !isFighting(world, *room, other)) world.push(player, readinessOf(*room, other));
}

void battleEnded(World& world, int32_t id) {
    auto room = world.rooms.find(id);
    if (room == world.rooms.end()) return;
    // Only this flag changes: players keep their sides and their readiness.
    room->second.fighting = false;
    tellAll(world, room->second, make<RoomBattleOver>());
}

void leaveRoom(World& world, const Ref<Player>& player) {
    if (!roomOf(world, player)) return;
    leaveBattle(world, player);
    Room* room = roomOf(world, player);
    Ref<PlayerLeaveRoomRe> news = make<PlayerLeaveRoomRe>();
    news->rlt = ProtocolConstants::SUCCESS;
    news->bID = player->battleId();
    news->rID = room->id;
    // Must be asked before the player is erased, when the front of the list is still the old host.
    const bool led = isHost(*room, player);
    std::erase(room->players, player);
    player->room = 0;
    // Finds the first real player still there. This serves both to choose a new host and to see
    // whether the room stays open.
    const auto next = std::ranges::find(room->players, 0, &Player::residentId);
    const bool hasPlayers = next != room->players.end();
    // The others keep their order: residents R and S before players A and B become A R S B.
    if (led && hasPlayers) std::rotate(room->players.begin(), next, next + 1); // residents begin no battles
    // Names the host after the change, even if nothing about him has changed.
    if (!room->players.empty()) news->oID = room->players.front()->battleId();
    // The player is no longer in the list, so tellAll would miss him.
    world.push(player, news);
    tellAll(world, *room, news);
    // A resident's leaving doesn't close a room, even if only residents remain.
    if (hasPlayers || player->residentId) return;
    for (const Ref<Player>& resident : room->players) resident->room = 0; // residents can then be invited again
    if (room->house) moveIn(world, *room);
    else world.rooms.erase(room->id);
}

// Connects request types with the handlers above. A new handler takes effect only once it is added
// here.
void addRooms(Answers& answers) {
    answers.add(servletOf<CreateRoom>(), createRoom);
    answers.add(servletOf<JoinRoom>(), enterRoom);
    answers.add(servletOf<PlayerLeaveRoom>(), playerLeaveRoom);
    answers.add(servletOf<KickPlayer>(), kickPlayer);
    answers.add(servletOf<SetRoom>(), configRoom);
    answers.add(servletOf<SelectTeam>(), chooseSide);
    answers.add(servletOf<PlayerPrepare>(), playerPrepare);
    answers.add(servletOf<Invite>(), inviteFriend);
    answers.add(servletOf<GetFriendList>(), getInviteFriend);
}

} // namespace qm::sample
