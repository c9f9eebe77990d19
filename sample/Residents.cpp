#include "sample/Residents.h"

#include "constants/ProtocolConstants.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Text.h"
#include "sample/answers/Rooms.h"
#include "sample/People.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"

#include <algorithm>

namespace qm::sample {

namespace {

// --- Their own rooms ---------------------------------------------------------------------------------------------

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
    {FREE, Mode::TEAM, 6, WinRule::TIME, 15, 15, 12, 7, "边打边进", "", BUSY | LATE | EVEN},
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
    {INFECTION, Mode::INFECTION, 4, WinRule::TIME, 15, 15, 10, 7, "工厂惊魂", "", BUSY | LATE},
    {INFECTION, Mode::SURVIVAL, 8, WinRule::SURVIVAL_NORMAL, 15, 20, 4, 1, "缺三个队友", "", MEMBER},
    {INFECTION, Mode::INFECTION_VARIANT, 8, WinRule::ROUNDS, 7, 3, 12, 2, "变异实验", "", LATE},
};

constexpr const char* names[] = {"北风", "老唐", "小鹿", "赤焰", "阿岚", "铁匠", "白帆", "夜莺", "石头", "南山",
                                 "阿树", "火狐", "老炮", "青石", "海鸥", "冬瓜", "麦子", "黑猫", "长歌"};

bool isResident(const Ref<Player>& player) { return player->residentId != 0; }

/// Where fewer stand. Nobody else there has his name.
Ref<Player> welcome(World& world, Room& room, const std::vector<Ref<Player>>& those) {
    Ref<Player> player = make<Player>();
    const int32_t number = world.newId();
    player->residentId = -Player::VISITORS - number;
    player->account = "resident" + toText(number) + "-1";
    const auto isTaken = [&](const char* name) {
        return std::ranges::any_of(room.players, [&](auto& other) { return other->data->n == name; });
    };
    auto name = static_cast<size_t>(number);
    while (isTaken(names[name % std::size(names)])) ++name;
    const auto before = static_cast<int32_t>(std::ranges::count_if(room.players, isResident));
    player->data = resident(names[name % std::size(names)], 3 + 4 * before);
    const auto first = std::ranges::count(those, 1, &Player::side);
    comeIn(world, room, player, 2 * first > std::ssize(those) ? 2 : 1);
    return player;
}

void open(World& world, const House& house, int32_t hall) {
    const int32_t id = world.newId();
    Room& room = world.rooms[id];
    room.id = id;
    room.channel = house.channel;
    room.hall = hall;
    room.furnished = true;
    room.fighting = house.marks & BUSY && world.opponents;
    Ref<CreateRoom> settings = room.settings = make<CreateRoom>();
    settings->rNm = house.name;
    settings->pwd = {house.password};
    settings->mN = house.mode;
    settings->mid = house.map;
    settings->wR = house.winRule;
    settings->wT = house.winTarget;
    settings->tT = house.minutes * 60;
    settings->pMN = room.places = house.capacity;
    settings->ia = house.marks & LATE ? 1 : 0;
    settings->ib = house.marks & EVEN ? 1 : 0;
    for (int32_t i = 0; i < house.residents; ++i) welcome(world, room, room.players);
    if (house.marks & MEMBER) {
        LoginRe& owner = *room.players.front()->data;
        owner.vip = 1000 * house.capacity;
        owner.vipquality = 1 + id % 4;
    }
}

// --- Beside players ----------------------------------------------------------------------------------------------

bool areWelcome(const Room& room) { return !isResident(room.players.front()) && room.settings->pwd.text.empty(); }

/// Two are to stand on each side at least, and as many as players do on one.
int32_t wanted(const std::vector<Ref<Player>>& those) {
    int32_t players[3] = {};
    for (const Ref<Player>& one : those)
        if (!isResident(one)) ++players[one->side];
    return 2 * std::max({2, players[1], players[2]});
}

bool lackOne(const Room& room, const std::vector<Ref<Player>>& those) {
    const bool isOdd = those.size() % 2 == 1;
    return std::ssize(room.players) < room.settings->pMN && (std::ssize(those) < wanted(those) || isOdd);
}

/// Who came for a player that is back. Where residents live they stay.
void dismiss(World& world, const Room& room) {
    if (!room.furnished) keepTo(world, room, wanted(room.players));
}

void replaceWhoLeft(World& world, Room& room) {
    const std::vector<Ref<Player>> fighters = fightersIn(world, room);
    if (world.opponents && world.battles.contains(room.id) && room.settings->ia && areWelcome(room) &&
        lackOne(room, fighters))
        goToBattle(world, room, welcome(world, room, fighters));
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
    for (auto& [id, room] : world.rooms) {
        if (std::ranges::all_of(room.players, isResident)) continue;
        if (room.fighting) {
            replaceWhoLeft(world, room);
            continue;
        }
        for (const Ref<Player>& player : room.players)
            if (isResident(player) && !player->ready) getReady(world, room, player, true);
        if (!areWelcome(room)) continue;
        dismiss(world, room);
        evenOut(world, room, room.players);
        if (lackOne(room, room.players)) welcome(world, room, room.players);
    }
}

void joinIn(World& world, Room& room, std::vector<Ref<Player>>& fighters) {
    dismiss(world, room);
    std::ranges::copy_if(room.players, std::back_inserter(fighters), isResident);
    while (areWelcome(room) && lackOne(room, fighters)) fighters.push_back(welcome(world, room, fighters));
    evenOut(world, room, fighters);
}

void evenOut(const World& world, const Room& room, const std::vector<Ref<Player>>& those) {
    const auto first = static_cast<int32_t>(std::ranges::count(those, 1, &Player::side));
    int32_t more = 2 * first - static_cast<int32_t>(those.size()); // on side 1
    for (const Ref<Player>& player : those) {
        const int32_t crowded = more > 0 ? 1 : 2;
        if (std::abs(more) < 2 || !isResident(player) || player->side != crowded) continue;
        takeSide(world, room, player, 3 - crowded);
        more += crowded == 1 ? -2 : 2;
    }
}

void makeWay(World& world, const Room& room, const std::vector<Ref<Player>>& those, int32_t side) {
    const bool isFull = std::ssize(those) >= room.settings->pMN;
    const auto isThere = [&](const Ref<Player>& one) { return isResident(one) && one->side == side; };
    if (!isFull && 2 * std::ranges::count(those, side, &Player::side) < std::ssize(those)) return;
    auto last = std::find_if(those.rbegin(), those.rend(), isThere);
    if (last == those.rend() && isFull) last = std::find_if(those.rbegin(), those.rend(), isResident);
    if (last != those.rend()) leaveRoom(world, Ref(*last));
}

void keepTo(World& world, const Room& room, int32_t places) {
    const std::vector<Ref<Player>> there = room.players;
    for (auto last = there.rbegin(); last != there.rend() && std::ssize(room.players) > places; ++last)
        if (isResident(*last)) leaveRoom(world, *last);
}

bool isFull(const Room& room) {
    const auto residents = std::ranges::count_if(room.players, isResident);
    const auto all = std::ssize(room.players);
    return (residents == all ? all : all - residents) >= room.settings->pMN;
}

} // namespace qm::sample
