#include "sample/answers/Rooms.h"

#include "config/RoomConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "platform/core/Text.h"
#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "sample/People.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

#include <algorithm>

namespace qm::sample {

namespace {

constexpr int32_t WAITING = 1, FIGHTING = 2;

// --- What is in a room -------------------------------------------------------------------------------------------

bool isHost(const Room& room, const Ref<Player>& player) { return room.players.front() == player; }

void tellAll(const World& world, const Room& room, const Value& message, const Ref<Player>& except = {}) {
    for (const Ref<Player>& player : room.players)
        if (player != except) world.push(player, message);
}

template <class Message>
void fill(Message& message, const Room& room, const Ref<Player>& player) {
    message.pID = make<UserID>();
    message.pID->aid = player->account;
    message.bID = player->battleId();
    message.p2pID = player->links.empty() ? "" : player->links.back()->zAddress;
    message.sd = player->side;
    // A guest who only came in while the others fight can still choose, and leave.
    const bool fights = room.fighting && (player->residentId || player->battle);
    message.st = fights ? FIGHTING : player->ready || isHost(room, player) ? 1 : 0;
    message.x = message.y = message.z = 0;
    const LoginRe& data = *player->data;
    Ref<CrmPlayerInfo> shown = message.p = make<CrmPlayerInfo>();
    shown->n = data.n;
    shown->l = data.lv;
    shown->ih = isHost(room, player) ? 1 : 0;
    shown->amid = data.amid;
    shown->vip = data.vip;
    shown->quality = data.vipquality;
    shown->tn = data.zd;
}

Ref<JoinRoomReInfo> settingsOf(const Room& room) {
    const CreateRoom& settings = *room.settings;
    Ref<JoinRoomReInfo> info = make<JoinRoomReInfo>();
    info->tT = settings.tT;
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

/// To the smaller side.
void add(Room& room, int32_t id, const Ref<Player>& player) {
    const auto first = std::count_if(room.players.begin(), room.players.end(), [](auto& p) { return p->side == 1; });
    player->side = 2 * first > static_cast<int64_t>(room.players.size()) ? 2 : 1;
    player->ready = false;
    player->room = id;
    room.players.push_back(player);
}

void tellOfNewcomer(const World& world, const Room& room, const Ref<Player>& player) {
    Ref<JoinRoomBroadCast> news = make<JoinRoomBroadCast>();
    news->rID = room.id;
    fill(*news, room, player);
    tellAll(world, room, news, player);
}

// --- In and out --------------------------------------------------------------------------------------------------

void createRoom(World& world, const Request& request) {
    auto settings = request.as<CreateRoom>();
    Ref<CreateRoomRe> reply = make<CreateRoomRe>();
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
        add(room, room.id, request.player);
    }
    request.reply(reply);
}

std::optional<int32_t> whyNotIn(World& world, const JoinRoom& wanted, const Ref<Player>& player) {
    if (auto code = world.refusal(JoinRoom::serverletName)) return code;
    auto found = world.rooms.find(wanted.rID);
    if (found == world.rooms.end()) return ProtocolConstants::HASNT_ROOM;
    const Room& room = found->second;
    if (!player->data || player->room) return ProtocolConstants::FAIL;
    if (static_cast<int32_t>(room.players.size()) >= room.settings->pMN) return ProtocolConstants::UP_MAX_NUM;
    if (room.fighting && !room.settings->ia) return ProtocolConstants::DONT_JOIN;
    if (room.settings->pwd != wanted.pwd && !room.settings->pwd.text.empty())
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
    Room& room = world.rooms.at(wanted->rID);
    add(room, room.id, request.player);

    Ref<JoinRoomReSelf> reply = make<JoinRoomReSelf>();
    reply->rID = room.id;
    reply->rl = entered;
    reply->r = settingsOf(room);
    for (const Ref<Player>& player : room.players) {
        Ref<PlayerInfo> info = make<PlayerInfo>();
        fill(*info, room, player);
        reply->pls.push(info);
    }
    reply->pl = reply->pls.size();
    request.reply(reply);
    tellOfNewcomer(world, room, request.player);
}

/// A client on its way into a battle closes its room screen, which asks to leave: whoever fights stays.
void playerLeaveRoom(World& world, const Request& request) {
    constexpr int32_t notInRoom = 4;
    if (request.player->battle) return;
    if (request.player->room) return leaveRoom(world, request.player);
    Ref<PlayerLeaveRoomReF> reply = make<PlayerLeaveRoomReF>();
    reply->rlt = notInRoom;
    request.reply(reply);
}

void kickPlayer(World& world, const Request& request) {
    auto wanted = request.as<KickPlayer>();
    Room* room = roomOf(world, request.player);
    auto isMeant = [&](const Ref<Player>& player) { return player->battleId() == wanted->kId; };
    if (!room || !isHost(*room, request.player) || isMeant(request.player) ||
        std::none_of(room->players.begin(), room->players.end(), isMeant))
        return request.reply(make<KickPlayerReFail>());
    Ref<KickPlayerReS> reply = make<KickPlayerReS>();
    reply->bId = wanted->kId;
    reply->rN = static_cast<int32_t>(room->players.size()) - 1;
    tellAll(world, *room, reply);
    auto kicked = std::find_if(room->players.begin(), room->players.end(), isMeant);
    (*kicked)->room = 0;
    room->players.erase(kicked);
}

// --- Inside ------------------------------------------------------------------------------------------------------

int32_t* settingOf(Room& room, int32_t type) {
    CreateRoom& settings = *room.settings;
    int32_t* const places[] = {&settings.mN,  &settings.mid, &settings.wR, &settings.wT,
                               &room.rebirth, &settings.ia,  &settings.ib};
    return type >= 1 && type <= 7 ? places[type - 1] : nullptr;
}

void takeRule(CreateRoom& settings, const RuleConfig& rule) {
    settings.wT = toInt32(rule.winTarget.get(0));
    if (rule.times.size() > 0) settings.tT = toInt32(rule.times.at(0)) * 60;
}

/// What depends on a setting takes the first choice that there is, as clients expect.
void settle(CreateRoom& settings, int32_t changed) {
    constexpr int32_t mode = 1, rule = 3, target = 4;
    const Ref<ModeConfig> row = RoomConfig::instance().modes.getValue(RoomSetVO::modeNameId(settings.mN));
    if (!row) return;
    if (changed == mode && row->rules.size() > 0 && row->maps.size() > 0) {
        const Ref<RuleConfig> first = row->rules.getValueAtIndex(0);
        settings.wR = 0;
        while (RoomSetVO::winRuleKey(settings.wR) != first->key && settings.wR < 5) ++settings.wR;
        takeRule(settings, *first);
        if (const Ref<MapConfig> map = row->maps.getValueAtIndex(0)) settings.mid = map->id;
    } else if (changed == rule) {
        if (const Ref<RuleConfig> chosen = row->rules.getValue(RoomSetVO::winRuleKey(settings.wR)))
            takeRule(settings, *chosen);
    } else if (changed == target && settings.wR == WinRule::TIME) {
        settings.tT = settings.wT * 60;
    }
}

/// How many may come when the room plays another mode; 0 when more are there already.
int32_t placesFor(const Room& room, int32_t mode) {
    const Ref<ModeConfig> row = RoomConfig::instance().modes.getValue(RoomSetVO::modeNameId(mode));
    const int32_t now = room.settings->pMN;
    if (!row || row->playerNums.empty() || std::ranges::count(row->playerNums, toText(now)) > 0) return now;
    const int32_t most = toInt32(row->playerNums.front());
    return most < std::ssize(room.players) ? 0 : most;
}

void tellSide(World& world, const Room& room, const Ref<Player>& player) {
    Ref<SelectTeamRe> reply = make<SelectTeamRe>();
    reply->rlt = ProtocolConstants::SUCCESS;
    reply->bID = player->battleId();
    reply->sd = player->side;
    tellAll(world, room, reply);
}

/// Who finds no place on his side any more changes it.
void spreadSides(World& world, const Room& room) {
    int32_t there[3] = {};
    for (const Ref<Player>& player : room.players) {
        if (++there[player->side] <= (room.settings->pMN + 1) / 2) continue;
        player->side = 3 - player->side;
        ++there[player->side];
        tellSide(world, room, player);
    }
}

void configRoom(World& world, const Request& request) {
    constexpr int32_t failed = 0, tooMany = 1, mode = 1;
    auto wanted = request.as<SetRoom>();
    Room* room = roomOf(world, request.player);
    std::optional<int32_t> refusal = world.refusal(SetRoom::serverletName);
    if (!room || !isHost(*room, request.player)) refusal = failed;
    else if (wanted->type == mode && placesFor(*room, wanted->vs) == 0) refusal = tooMany;
    if (refusal) {
        Ref<SetRoomReF> reply = make<SetRoomReF>();
        reply->rlt = *refusal;
        reply->type = wanted->type;
        return request.reply(reply);
    }
    if (wanted->type == mode) room->settings->pMN = placesFor(*room, wanted->vs);
    if (int32_t* setting = settingOf(*room, wanted->type)) *setting = wanted->vs;
    settle(*room->settings, wanted->type);
    Ref<SetRoomRe> reply = make<SetRoomRe>();
    reply->rlt = ProtocolConstants::SUCCESS;
    reply->rID = room->id;
    reply->type = wanted->type;
    reply->vs = {wanted->vs};
    tellAll(world, *room, reply);
    if (wanted->type == mode) spreadSides(world, *room);
}

/// Half of the places are a side's; balanced sides also stay close to each other.
bool hasRoomFor(const Room& room, const Player& player, int32_t side) {
    int32_t there = 1, opposite = 0;
    for (const Ref<Player>& other : room.players)
        if (other.get() != &player) ++(other->side == side ? there : opposite);
    const bool isEven = room.settings->ib == 0 || there - opposite <= RoomConfig::instance().balanceDiff;
    return isEven && there <= (room.settings->pMN + 1) / 2;
}

void chooseSide(World& world, const Request& request) {
    auto wanted = request.as<SelectTeam>();
    Room* room = roomOf(world, request.player);
    if (!room || world.refusal(SelectTeam::serverletName) || wanted->sd < 1 || wanted->sd > 2 ||
        !hasRoomFor(*room, *request.player, wanted->sd)) {
        Ref<SelectTeamReF> reply = make<SelectTeamReF>();
        reply->sd = request.player->side;
        return request.reply(reply);
    }
    request.player->side = wanted->sd;
    tellSide(world, *room, request.player);
}

void getReady(const World& world, const Room& room, const Ref<Player>& player, int32_t ready) {
    player->ready = ready == 1;
    Ref<PlayerPrepareRe> reply = make<PlayerPrepareRe>();
    reply->rlt = ProtocolConstants::SUCCESS;
    reply->bID = player->battleId();
    reply->pp = ready;
    tellAll(world, room, reply);
}

/// Residents begin no battles: one who hosts leaves the room to the first guest who is ready.
void playerPrepare(World& world, const Request& request) {
    auto wanted = request.as<PlayerPrepare>();
    Room* room = roomOf(world, request.player);
    if (!room || world.refusal(PlayerPrepare::serverletName)) return request.reply(make<PlayerPrepareReF>());
    getReady(world, *room, request.player, wanted->pp);
    const Ref<Player> host = room->players.front();
    if (!request.player->ready || !host->residentId || room->fighting) return;
    std::erase(room->players, request.player);
    room->players.insert(room->players.begin() + 1, request.player);
    leaveRoom(world, host);
}

// --- Invitations -------------------------------------------------------------------------------------------------

void inviteFriend(World& world, const Request& request) {
    auto wanted = request.as<Invite>();
    Room* room = roomOf(world, request.player);
    if (!room) return;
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
    for (const Ref<UserID>& id : wanted->fids.items())
        if (Ref<Player> invited = world.byAccount(id->aid)) world.push(invited, invitation);
}

/// Only who is in the same hall sees an invitation.
void getInviteFriend(World& world, const Request& request) {
    auto wanted = request.as<GetFriendList>();
    Ref<GetFriendListRe> reply = make<GetFriendListRe>();
    reply->gfi = List<Ref<GetFriendListInfo>>::of();
    for (const Ref<UserID>& id : wanted->fids.items()) {
        Ref<Player> player = world.byAccount(id->aid);
        const bool idle = player && player->data && !player->links.empty() && !player->room;
        if (!idle || player->hall != request.player->hall || player->channel != request.player->channel) continue;
        Ref<GetFriendListInfo> info = make<GetFriendListInfo>();
        info->aid = id;
        info->n = player->data->n;
        info->zd = player->data->zd;
        info->lv = player->data->lv;
        reply->gfi.push(info);
    }
    request.reply(reply);
}

// --- Residents ---------------------------------------------------------------------------------------------------

struct House {
    int32_t channel, mode, map, winRule, winTarget, minutes, capacity, residents;
    const char *name, *password;
    int32_t marks;
};
using Mode = RoomMode;
constexpr int32_t FREE = 2, INFECTION = 3;                  // channels
constexpr int32_t BUSY = 1, LATE = 2, EVEN = 4, MEMBER = 8; // fights, open to late comers, balanced, a member's
constexpr House houses[] = {
    {FREE, Mode::TEAM, 2, WinRule::KILLS, 80, 15, 10, 3, "新手友好，来就开", "", EVEN},
    {FREE, Mode::BOMB, 1, WinRule::ROUNDS, 7, 3, 8, 8, "战队内训", "1234", 0},
    {FREE, Mode::SNIPER, 3, WinRule::KILLS, 50, 10, 12, 9, "只玩狙击", "", BUSY},
    {FREE, Mode::TEAM, 6, WinRule::TIME, 15, 15, 12, 7, "边打边进", "", LATE | EVEN},
    {FREE, Mode::KNIFE, 5, WinRule::KILLS, 50, 10, 6, 2, "刀锋对决", "", MEMBER},
    {FREE, Mode::PERSONAL, 7, WinRule::KILLS, 80, 15, 8, 4, "单挑不服来战", "", LATE},
    {FREE, Mode::GRENADE, 2, WinRule::KILLS, 50, 10, 10, 1, "雷声滚滚", "", MEMBER | EVEN},
    {FREE, Mode::PISTOL, 9, WinRule::TIME, 10, 10, 8, 8, "手枪局速来", "", BUSY | EVEN},
    {FREE, Mode::TEAM, 4, WinRule::KILLS, 150, 20, 12, 5, "全服老兵周末集结不看战绩只看人品来了就是兄弟快上车吧", "",
     LATE | EVEN},
    {FREE, Mode::BOMB, 4, WinRule::ROUNDS, 5, 3, 10, 6, "守住最后一个包点", "0000", LATE},
    {FREE, Mode::DUEL, 7, WinRule::KILLS, 10, 5, 2, 1, "等一个对手", "", 0},
    {FREE, Mode::PERSONAL_SNIPER, 3, WinRule::KILLS, 50, 10, 12, 10, "雪岭猎手", "", EVEN},
    {INFECTION, Mode::INFECTION, 8, WinRule::ROUNDS, 7, 3, 12, 5, "谁是母体", "", 0},
    {INFECTION, Mode::INFECTION_VARIANT, 9, WinRule::ROUNDS, 5, 3, 8, 8, "熟人局", "1234", 0},
    {INFECTION, Mode::SURVIVAL, 5, WinRule::SURVIVAL_EASY, 10, 20, 4, 3, "生存到天亮", "", BUSY},
    {INFECTION, Mode::INFECTION, 4, WinRule::TIME, 15, 15, 10, 7, "工厂惊魂", "", LATE},
    {INFECTION, Mode::SURVIVAL, 8, WinRule::SURVIVAL_NORMAL, 15, 20, 4, 1, "缺三个队友", "", MEMBER},
    {INFECTION, Mode::INFECTION_VARIANT, 8, WinRule::ROUNDS, 7, 3, 12, 2, "变异实验", "", LATE},
};
constexpr const char* names[] = {"北风", "老唐", "小鹿", "赤焰", "阿岚", "铁匠", "白帆", "夜莺", "石头", "南山",
                                 "阿树", "火狐", "老炮", "青石", "海鸥", "冬瓜", "麦子", "黑猫", "长歌"};

Ref<Player> visitor(World& world, size_t number) {
    Ref<Player> player = make<Player>();
    player->residentId = -world.newId();
    player->account = "resident" + toText(player->residentId);
    player->data = resident(names[static_cast<size_t>(-player->residentId) % std::size(names)],
                            toInt32(3.0 + 4.0 * static_cast<double>(number)));
    return player;
}

void open(World& world, const House& house, int32_t hall) {
    const int32_t id = world.newId();
    Room& room = world.rooms[id];
    room.id = id;
    room.channel = house.channel;
    room.hall = hall;
    room.furnished = true;
    room.fighting = house.marks & BUSY;
    Ref<CreateRoom> settings = room.settings = make<CreateRoom>();
    settings->rNm = house.name;
    settings->pwd = {house.password};
    settings->mN = house.mode;
    settings->mid = house.map;
    settings->wR = house.winRule;
    settings->wT = house.winTarget;
    settings->tT = house.minutes * 60;
    settings->pMN = house.capacity;
    settings->ia = house.marks & LATE ? 1 : 0;
    settings->ib = house.marks & EVEN ? 1 : 0;
    for (int32_t i = 0; i < house.residents; ++i) add(room, id, visitor(world, static_cast<size_t>(i)));
    if (house.marks & MEMBER) {
        LoginRe& owner = *room.players.front()->data;
        owner.vip = 1000 * house.capacity;
        owner.vipquality = 1 + id % 4;
    }
}

} // namespace

void furnish(World& world, int32_t channel, int32_t hall) {
    auto isHere = [&](const auto& entry) {
        const Room& room = entry.second;
        return room.channel == channel && room.hall == hall && room.furnished;
    };
    if (std::any_of(world.rooms.begin(), world.rooms.end(), isHere)) return;
    for (const House& house : houses)
        if (house.channel == channel) open(world, house, hall);
}

void visitRooms(World& world) {
    constexpr size_t most = 3;
    for (auto& [id, room] : world.rooms) {
        const auto isResident = [](const Ref<Player>& player) { return player->residentId != 0; };
        if (room.fighting || isResident(room.players.front()) || !room.settings->pwd.text.empty()) continue;
        const auto visitors = static_cast<size_t>(std::ranges::count_if(room.players, isResident));
        for (const Ref<Player>& player : room.players)
            if (isResident(player) && !player->ready) getReady(world, room, player, 1);
        const auto places = static_cast<size_t>(std::max(room.settings->pMN, 1)); // the last one is kept for a player
        if (visitors >= most || room.players.size() + 1 >= places) continue;
        const Ref<Player> newcomer = visitor(world, visitors);
        add(room, id, newcomer);
        tellOfNewcomer(world, room, newcomer);
    }
}

Ref<RoomInfo> infoOf(const Room& room) {
    const CreateRoom& settings = *room.settings;
    const LoginRe& owner = *room.players.front()->data;
    Ref<RoomInfo> info = make<RoomInfo>();
    info->id = room.id;
    info->n = settings.rNm;
    info->mt = settings.mN;
    info->mid = settings.mid;
    info->pN = static_cast<int32_t>(room.players.size());
    info->tN = settings.pMN;
    info->st = room.fighting ? FIGHTING : WAITING;
    info->oN = owner.n;
    info->wT = settings.wT;
    info->wR = settings.wR;
    info->ia = settings.ia;
    info->pwd = settings.pwd.text.empty() ? 0 : 1;
    info->vip = VipLevelConfig::getVipLevel(owner.vip);
    info->vq = owner.vipquality;
    info->ib = settings.ib;
    return info;
}

Room* roomOf(World& world, const Ref<Player>& player) {
    auto found = world.rooms.find(player->room);
    return found == world.rooms.end() ? nullptr : &found->second;
}

void tellRoom(const World& world, int32_t id, const Value& message) {
    if (auto room = world.rooms.find(id); room != world.rooms.end()) tellAll(world, room->second, message);
}

void battleEnded(World& world, int32_t id) {
    auto room = world.rooms.find(id);
    if (room == world.rooms.end()) return;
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
    std::erase(room->players, player);
    player->room = 0;
    if (!room->players.empty()) news->oID = room->players.front()->battleId();
    world.push(player, news);
    tellAll(world, *room, news);
    const bool abandoned = std::ranges::all_of(room->players, [](auto& one) { return one->residentId != 0; });
    if (room->players.empty() || (abandoned && !room->furnished)) world.rooms.erase(room->id);
}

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
