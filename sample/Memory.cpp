#include "sample/Memory.h"

#include "platform/core/Log.h"
#include "platform/data/Record.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Settings.h"
#include "sample/Career.h"
#include "sample/Clans.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Common.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>
#include <sys/file.h>

namespace qm::sample {

// --- Structs as values -------------------------------------------------------------------------------------------

namespace {

template <class T>
concept Lasting = requires(T& thing) { thing.eachLasting([](const char*, auto&) {}); };
template <class T>
concept HoldsLasting = requires { typename T::element_type; } && Lasting<typename T::element_type>;
template <class T>
concept Pair = requires(T& pair) { pair.first, pair.second; };
template <class T>
concept Several = !std::is_same_v<T, std::string> && requires(T& things) { std::begin(things); };

template <class T>
struct ItemOf {
    using type = typename T::value_type;
};
template <class Key, class T>
struct ItemOf<std::map<Key, T>> {
    using type = std::pair<Key, T>;
};

/// Returns how a clan's entry stores a member: a player as his account only, because he has an entry of his own; a
/// resident (one of the server's own players), who has none, with his `LoginRe` (name, level, money and so on).
Value nameOf(const Player& player) {
    if (!player.residentId) return player.account;
    return Value::record({{"account", player.account}, {"residentId", player.residentId}, {"data", player.data}});
}
Ref<Player> named(const Value& name) {
    const Ref<Player> player = make<Player>();
    player->account = name.isRecord() ? name["account"].toText() : name.toText();
    player->residentId = name["residentId"].toInt32();
    player->data = name["data"].as<LoginRe>();
    return player;
}

template <class T>
Value toValue(T& thing) {
    using Plain = std::remove_const_t<T>;
    if constexpr (std::is_same_v<Plain, Ref<Player>>) {
        return nameOf(*thing);
    } else if constexpr (HoldsLasting<Plain>) {
        return thing ? toValue(*thing) : Value();
    } else if constexpr (Lasting<Plain>) {
        Value members = Value::record();
        thing.eachLasting([&](const char* name, auto& member) { members.set(name, toValue(member)); });
        return members;
    } else if constexpr (Pair<Plain>) {
        return Value::list({toValue(thing.first), toValue(thing.second)});
    } else if constexpr (Several<Plain>) {
        std::vector<Value> items;
        for (auto& item : thing) items.push_back(toValue(item));
        return Value::list(std::move(items));
    } else {
        return recordDetail::Convert<Plain>::get(thing);
    }
}

/// Reads a stored value into `thing`. Members that an older entry lacks are left unchanged.
template <class T>
void take(T& thing, const Value& value) {
    if (value.none()) return;
    if constexpr (std::is_same_v<T, Ref<Player>>) {
        thing = named(value);
    } else if constexpr (HoldsLasting<T>) {
        if (!thing) thing = make<typename T::element_type>();
        take(*thing, value);
    } else if constexpr (Lasting<T>) {
        if (!value.isRecord()) throw TypeError("not a record");
        thing.eachLasting([&](const char* name, auto& member) { take(member, value[name]); });
    } else if constexpr (Pair<T>) {
        take(thing.first, value[0]);
        take(thing.second, value[1]);
    } else if constexpr (std::is_array_v<T>) {
        for (int at = 0; auto& item : thing) take(item, value[at++]);
    } else if constexpr (Several<T>) {
        thing.clear();
        for (const Value& entry : value.items().items()) {
            typename ItemOf<T>::type item{};
            take(item, entry);
            thing.insert(thing.end(), std::move(item));
        }
    } else {
        recordDetail::Convert<T>::set(thing, value);
    }
}

// --- The file ----------------------------------------------------------------------------------------------------

constexpr const char* WORLD = "world";
constexpr std::string_view PLAYER = "player ", CLAN = "clan "; // key prefixes, followed by the account or the clan's id

/// Locks the storage folder until the returned file is closed or this server ends. Throws if another server has the
/// lock.
std::FILE* lockFolder() {
    std::FILE* file = std::fopen((Settings::folder() / "lock").c_str(), "ae");
    if (!file) throw IoError("their folder can't be written");
    if (::flock(::fileno(file), LOCK_EX | LOCK_NB) == 0) return file;
    std::fclose(file);
    throw Memory::InUse("another server uses " + Settings::folder().string());
}

/// Moves a damaged entry to another storage file. Otherwise a new player with the same account would overwrite it.
void setAside(StorageRecord& record, const std::string& key, const std::string& reason) {
    Log::warning("what was kept as \"" + key + "\" is set aside: " + reason);
    const Ref<StorageRecord> damaged = LocalStorage::open("players.damaged");
    damaged->set(key, record.get(key));
    damaged->close();
    record.remove(key);
}

/// Runs `act`, which uses a stored entry. If `act` throws, moves the entry to the damaged ones and returns false, so
/// that all other entries can still be used.
template <class Act>
bool useEntry(StorageRecord& record, const std::string& key, const Act& act) {
    try {
        act();
        return true;
    } catch (const Error& error) {
        setAside(record, key, error.what());
        return false;
    }
}
template <class T>
bool recallEntry(T& thing, StorageRecord& record, const std::string& key) {
    return useEntry(record, key, [&] { take(thing, record.get(key)); });
}

/// Updates a player who was restored after a restart of the server: refunds the fees of competitions that never began,
/// and removes goods and friends that no longer exist.
void comeBack(World& world, Player& player) {
    if (!player.data) return;
    player.data->zd.clear(); // his clan's name, set again when the clan is restored
    for (const int32_t race : std::set(player.enrolled)) Races::returnFee(player, race);
    if (player.storehouse) player.storehouse->dropUnknownGoods();
    const std::vector<Ref<Player>> all = people(world);
    for (List<Ref<UserID>>* list : {&player.data->fr, &player.data->bl})
        for (const Ref<UserID>& one : list->items())
            if (!one || std::ranges::find(all, one->aid, [](auto& other) { return other->account; }) == all.end())
                list->remove(one); // one of the server's own players who no longer exists
}

} // namespace

Memory::Memory(World& world)
    : world_(world), lock_(lockFolder(), &std::fclose), record_(LocalStorage::open("players")) {
    recallEntry(world_, *record_, WORLD);
    if (record_->get(WORLD).none() && !record_->keys().empty())
        world_.skipIds(); // the last issued id is lost, and new ids mustn't repeat those of stored clans
}

Memory::~Memory() { EventLoop::current().cancel(ticks_); }

void Memory::recall() {
    const std::vector<std::string> keys = record_->keys();
    for (const std::string& key : keys)
        if (const Ref<Player> player = make<Player>(); key.starts_with(PLAYER) && recallEntry(*player, *record_, key)) {
            player->account = key.substr(PLAYER.size());
            world_.players.push_back(player);
        }
    for (const Ref<Player>& player : std::vector(world_.players))
        if (!useEntry(*record_, std::string(PLAYER) + player->account, [&] { comeBack(world_, *player); }))
            std::erase(world_.players, player);
    for (const std::string& key : keys)
        if (const Ref<Clan> clan = make<Clan>(); key.starts_with(CLAN) && recallEntry(*clan, *record_, key))
            useEntry(*record_, key, [&] {
                if (!Clans::of(world_).takeBack(clan)) throw ArgumentError("nobody is left of this clan");
            });
    ticks_ = EventLoop::current().every(2000, guarded(this, [this] { tick(); }));
}

/// Saves all data while somebody is online, and once more after the last player has left.
void Memory::tick() {
    const bool plays =
        std::ranges::any_of(world_.players, [](const Ref<Player>& player) { return !player->links.empty(); });
    if (std::exchange(played_, plays) || plays) write();
}

void Memory::write() {
    if (keepsTime) world_.ended = world_.time();
    record_->set(WORLD, toValue(world_));
    for (const Ref<Player>& player : world_.players)
        if (!player->account.empty()) record_->set(std::string(PLAYER) + player->account, toValue(*player));
    for (const std::string& key : record_->keys())
        if (key.starts_with(CLAN)) record_->remove(key);
    for (const Ref<Clan>& clan : Clans::of(world_).lasting())
        record_->set(std::string(CLAN) + toText(clan->id), toValue(*clan));
    try {
        record_->flush();
        failed_ = false;
    } catch (const Error& error) {
        if (!std::exchange(failed_, true)) Log::error("what players have can't be kept: " + std::string(error.what()));
    }
}

} // namespace qm::sample
