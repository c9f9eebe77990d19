#pragma once
#include "platform/core/List.h"
#include "sample/Password.h"

#include <map>
#include <string>
#include <vector>

namespace qm {
class CommodityVO;
class WeaponVO;
struct EquipmentInfo;
struct LoginRe;
struct MakingProduceData;
struct PropsInfo;
struct RequestInventoryRe;
struct TaskInfo;
struct WeaponInfo;
} // namespace qm

namespace qm::sample {

struct Player;

/// Some goods, or an amount of a currency.
struct Item {
    int32_t id = 0, count = 1;
    double days = -1;                                         // how long weapons and equipment last; -1: for ever
    static std::vector<Item> listed(const std::string& text); // parses "id:count:days id:count ..."
};

/// Goods that were put into the storehouse, as replies list them: weapons, equipment, props, and their slots.
struct Delivery {
    List<Ref<WeaponInfo>> w = List<Ref<WeaponInfo>>::of();
    List<Ref<EquipmentInfo>> e = List<Ref<EquipmentInfo>>::of();
    List<Ref<PropsInfo>> d = List<Ref<PropsInfo>>::of();
    List<int32_t> ws = List<int32_t>::of(), es = List<int32_t>::of(), ds = List<int32_t>::of();
    bool empty() const { return w.empty() && e.empty() && d.empty(); }
    template <class Message>
    void fill(Message& message) const {
        message.w = w, message.ws = ws, message.d = d, message.ds = ds;
        if constexpr (requires { message.e; }) message.e = e, message.es = es;
    }
};

/// Whether something that lasts until `end` is over; 0 and -1: it lasts for ever.
inline bool hasEnded(double end, double now) { return end > 0 && end <= now; }

/// A player's goods, their password lock, and his progress in missions, exchanges, the shooting range and crafting.
class Storehouse : public Object {
public:
    static Storehouse& of(Player& player); // created on first use, with some goods
    Storehouse();
    /// Resets the daily limits, restarts daily missions whose reward was taken, and replaces a missing character or
    /// basic weapon. Also removes the lock if that is due (see `Lock::taken`).
    void beginDay(LoginRe& data, double now);
    /// Removes goods, jobs and missions that are no longer in the tables, and adds new missions.
    void dropUnknownGoods();

    // --- Goods, as clients get them at login ---------------------------------------------------------------------
    Ref<RequestInventoryRe> goods;
    bool hasRoomFor(const std::vector<Item>& items) const;
    Delivery deliver(const std::vector<Item>& items, double now);        // stores goods, no currencies (see `credit`)
    int32_t put(const Item& item, double now, Delivery* told = nullptr); // returns the slot
    /// Adds goods to the first stack with room for all of them, or else to a new stack. With `fillsOthers`, the other
    /// stacks are filled first, and the new one gets the rest; clients do the same for goods that weren't bought. If
    /// nothing would be left for a new stack, the emptiest one gets all of the goods. Returns the slot.
    int32_t putStack(int32_t id, int32_t count, bool fillsOthers = false);
    List<int32_t> adornments() const; // ids of the equipment that his character wears
    int32_t countOf(int32_t id) const;
    void take(int32_t id, int32_t count);
    List<Ref<PropsInfo>>& stacksOf(int32_t id) const; // all materials if `id` is a material, else all props
    /// Removes the weapon in this slot from all packages (sets of weapons that players take into battles).
    void unpack(int32_t slot);

    // --- The lock ------------------------------------------------------------------------------------------------
    struct Lock {
        Password password, answers;
        std::string questions;
        int32_t state = 2; // 1: locked; 2: no lock; 0: no lock either, but clients demand one before a purchase
        int32_t failures = 0;
        double taken = 0; // server time at which the customer service removes the lock
        LASTS(password, answers, questions, state, failures, taken)

        static constexpr int32_t ATTEMPTS = 5; // per day
        bool isOutOfReach() const { return failures >= ATTEMPTS; }
        void opened() { failures = 0, taken = 0; }
    } lock;

    // --- Missions, today's exchanges, the range, crafting --------------------------------------------------------
    std::map<int32_t, Ref<TaskInfo>> missions;
    bool exchanged[6] = {};
    struct Range {
        int32_t bullets = 10, gold = 0, allowance = 50; // `gold`: golden bullets; `allowance`: golden shots left today
        int32_t parts = 0, shots = 0;
        std::map<int32_t, double> cooling; // server time from which each item can be exchanged again
        double coolingUntil(int32_t serial) const {
            const auto found = cooling.find(serial);
            return found == cooling.end() ? 0 : found->second;
        }
        bool take(const Item& item); // adds bullets or weapon parts; false for other items
        LASTS(bullets, gold, allowance, parts, shots, cooling)
    } range;
    std::map<int32_t, int32_t> platformGifts;       // day of the last gift of each kind from the messaging platform
    std::map<int32_t, Ref<MakingProduceData>> jobs; // by crafting slot
    std::map<int32_t, double> jobEnds;
    LASTS(goods, lock, missions, exchanged, range, platformGifts, jobs, jobEnds)

private:
    void addMissions();
    void dress(LoginRe& data, double now);
    void arm(double now);
};

// --- The player's money, part of his login data ------------------------------------------------------------------
/// Adds a currency, experience or medals. False for goods.
bool credit(LoginRe& data, const Item& item);
/// Pays for goods, with the price at `index` of their regular list. Without `regular`, a running special offer replaces
/// that list. False if there is no such price, or too little money.
bool pay(LoginRe& data, const CommodityVO& goods, int32_t index, bool regular);
bool payUpgrade(LoginRe& data, const WeaponVO& weapon); // pays the price of its next level
int32_t memberLevel(const LoginRe& data);               // his membership's level; 0: none

} // namespace qm::sample
