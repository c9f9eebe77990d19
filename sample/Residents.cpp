/*
 * Fills halls with residents' own rooms, and players' rooms with residents. `furnish` creates a
 * hall's rooms from the table `houses`, and `moveIn` sets a room up as its row says. `visitRooms`
 * looks after rooms with at least one player in them, where `evenOut` moves, removes or adds
 * residents to balance the sides. New residents come from `welcome` in both cases. The first in
 * `Room::players` is the host, so the order of arrival matters.
 */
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

// --- Residents' own rooms ----------------------------------------------------------------------------------------

struct House {
    int32_t channel, mode, map, winRule, winTarget, minutes, capacity, residents;
    const char *name, *password;
    int32_t marks;
};

namespace {

using Mode = RoomMode;
constexpr int32_t FREE = 2, INFECTION = 3; // channels
// Room marks. BUSY: in battle; LATE: open during battles; EVEN: balanced sides; MEMBER: the host has a paid membership
constexpr int32_t BUSY = 1, LATE = 2, EVEN = 4, MEMBER = 8;
// `Room::house` points into this table. A row marked MEMBER needs at least one resident, because
// `moveIn` gives the membership to the first one.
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
    {FREE, Mode::PERSONAL_SNIPER, 3, WinRule::KILLS, 50, 10, 12, 8, "雪岭猎手", "", EVEN},
    {INFECTION, Mode::INFECTION, 8, WinRule::ROUNDS, 7, 3, 12, 5, "谁是母体", "", 0},
    {INFECTION, Mode::INFECTION_VARIANT, 9, WinRule::ROUNDS, 5, 3, 8, 8, "熟人局", "1234", 0},
    {INFECTION, Mode::SURVIVAL, 5, WinRule::SURVIVAL_EASY, 10, 20, 4, 3, "生存到天亮", "", BUSY},
    {INFECTION, Mode::INFECTION, 4, WinRule::TIME, 15, 15, 10, 7, "工厂惊魂", "", BUSY | LATE},
    {INFECTION, Mode::SURVIVAL, 8, WinRule::SURVIVAL_NORMAL, 15, 20, 4, 1, "缺三个队友", "", MEMBER},
    {INFECTION, Mode::INFECTION_VARIANT, 8, WinRule::ROUNDS, 7, 3, 12, 2, "变异实验", "", LATE},
};

constexpr const char* names[] = {"朔风", "老唐", "小鹿", "余烬", "阿岚", "铁匠", "白帆", "夜莺", "石头", "南山",
                                 "阿树", "火狐", "老炮", "青石", "海鸥", "冬瓜", "麦子", "黑猫", "长歌"};

bool isResident(const Ref<Player>& player) { return player->residentId != 0; }

/// Adds a new resident to the room. His name and character differ from those of the other residents there, unless all
/// are in use. If he becomes the host, his name also differs from those of the hall's other hosts.
Ref<Player> welcome(World& world, Room& room, int32_t side) {
    Ref<Player> player = make<Player>();
    const int32_t number = world.newId();
    // Has to differ from 0, by which `isResident` recognises players.
    player->residentId = -Player::VISITORS - number;
    player->account = "resident" + toText(number) + "-1";
    const auto isTaken = [&](const char* name) {
        const auto has = [&](const Ref<Player>& other) { return other->data->n == name; };
        const auto isHosted = [&](const auto& entry) {
            const Room& other = entry.second;
            return other.hall == room.hall && other.channel == room.channel && !other.players.empty() &&
                   has(other.players.front());
        };
        return std::ranges::any_of(room.players, has) ||
               (room.players.empty() && std::ranges::any_of(world.rooms, isHosted));
    };
    auto name = static_cast<size_t>(number);
    // Starts at a name that depends on the new id and tries the following ones: id 40 begins at
    // index 40 % 19 = 2. After 18 steps it takes the last name untested, so the search ends even
    // if all are in use.
    for (size_t i = 1; i < std::size(names) && isTaken(names[name % std::size(names)]); ++i) ++name;
    int32_t level = 3;
    while (
        std::ranges::any_of(room.players, [&](auto& other) { return isResident(other) && other->data->lv == level; }))
        level += 4;
    player->data = resident(names[name % std::size(names)], level);
    comeIn(world, room, player, side);
    return player;
}

} // namespace

void furnish(World& world, int32_t channel, int32_t hall) {
    const auto isHere = [&](const auto& entry) {
        const Room& room = entry.second;
        return room.channel == channel && room.hall == hall && room.house;
    };
    // One furnished room is enough to show that the hall has been done, so repeated calls add
    // nothing.
    if (std::ranges::any_of(world.rooms, isHere)) return;
    for (const House& house : houses) {
        if (house.channel != channel) continue;
        const int32_t id = world.newId();
        Room& room = world.rooms[id];
        room.id = id;
        room.channel = channel;
        room.hall = hall;
        // Has to be set before `moveIn`, which reads the row through it.
        room.house = &house;
        moveIn(world, room);
    }
}

void moveIn(World& world, Room& room) {
    const House& house = *room.house;
    // `&` binds more tightly than `&&`: the room is in battle if its row is marked BUSY and the
    // world has opponents.
    room.fighting = house.marks & BUSY && world.opponents;
    room.rebirth = Room().rebirth;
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
    room.players.clear();
    // Sides alternate from 1, so three residents get 1, 2, 1. The first to enter the emptied room
    // becomes its host.
    for (int32_t i = 0; i < house.residents; ++i) welcome(world, room, i % 2 + 1);
    if (house.marks & MEMBER) {
        LoginRe& owner = *room.players.front()->data;
        owner.vip = 1000 * house.capacity;
        // Spreads the tiers 1 to 4 over the rooms by id: room 6 gets 1 + 6 % 4 = 3.
        owner.vipquality = 1 + room.id % 4;
    }
}

// --- Residents in players' rooms ---------------------------------------------------------------------------------

void visitRooms(World& world) {
    for (auto& [id, room] : world.rooms) {
        // Also true of an empty room. Residents' own rooms thus stay as furnished until a player
        // enters.
        if (std::ranges::all_of(room.players, isResident)) continue;
        for (const Ref<Player>& player : room.players)
            if (isResident(player) && !player->ready && !room.fighting) getReady(world, room, player, true);
        // At most one newcomer per visit, so a room fills gradually.
        evenOut(world, room, 1);
    }
}

void evenOut(World& world, Room& room, int32_t newcomers, int32_t guests) {
    constexpr int32_t least = 4;
    const CreateRoom& settings = *room.settings;
    // Indexed by side, 1 or 2. `guests` places are kept free of residents.
    int32_t players[3] = {}, friends[3] = {}, wanted[3] = {}, free = settings.pMN - guests;
    std::vector<Ref<Player>> residents[3];
    const auto isFriend = [&](const Ref<Player>& one) { return room.invited.contains(one->account); };
    for (const Ref<Player>& one : room.players)
        if (isResident(one)) residents[one->side].push_back(one), friends[one->side] += isFriend(one);
        else if (--free; !room.fighting || one->battle) ++players[one->side];
    for (const int32_t side : {1, 2})
        std::ranges::stable_partition(residents[side], isFriend); // friends to the front: those at the back leave first
    // Both sides aim for the size of the larger one, at least 4 and at most half the room. Invited
    // residents count like players, so that they aren't sent away for balance.
    const int32_t each =
        std::min(std::max({least, players[1] + friends[1], players[2] + friends[2]}), settings.pMN / 2);
    // Side 1 takes from the free places first. With 10 places and players 5 to 2, `each` is 5 and
    // 3 places are free: side 1 wants no residents and side 2 wants 3.
    for (const int32_t side : {1, 2}) free -= wanted[side] = std::max(0, std::min(each - players[side], free));
    // Negative if the side has too many residents. The lists have to change along with the room,
    // or the loops below would miscount.
    const auto lack = [&](int32_t side) { return wanted[side] - static_cast<int32_t>(residents[side].size()); };

    for (const int32_t side : {1, 2})
        while (lack(side) < 0) {
            const Ref<Player> last = residents[side].back();
            residents[side].pop_back();
            // He changes sides only if the other side still lacks somebody, so this can't create a
            // surplus there. During a battle nobody changes sides: he leaves.
            if (room.fighting || lack(3 - side) <= 0) {
                leaveRoom(world, last);
            } else {
                takeSide(world, room, last, 3 - side);
                residents[3 - side].push_back(last);
            }
        }

    const bool mayFight = settings.ia && world.opponents && world.battles.contains(room.id);
    // Only newcomers are held back by a password or a battle that can't be joined; the surplus has
    // already been dealt with.
    if (!settings.pwd.text.empty() || (room.fighting && !mayFight)) return;
    for (; newcomers > 0 && std::max(lack(1), lack(2)) > 0; --newcomers) {
        // The side that lacks more comes first, and side 2 if both lack the same.
        const int32_t side = lack(1) > lack(2) ? 1 : 2;
        const Ref<Player> newcomer = residents[side].emplace_back(welcome(world, room, side));
        if (room.fighting) goToBattle(world, room, newcomer);
    }
}

bool isFull(const Room& room) {
    const auto residents = std::ranges::count_if(room.players, isResident);
    const auto all = std::ssize(room.players);
    // Residents don't count once a player is present, since they can make way: 3 players and 7
    // residents don't fill 10 places. Among themselves they do count, so 8 residents fill a room
    // for 8.
    return (residents == all ? all : all - residents) >= room.settings->pMN;
}

} // namespace qm::sample
