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

/// Goods or a currency.
struct Item {
    int32_t id = 0, count = 1;
    double days = -1;                                         // of weapons and equipment; -1 for good
    static std::vector<Item> listed(const std::string& text); // "305:1:7 9991:2000"
};

/// What has reached the storehouse, each thing beside its slot, as replies carry it.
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

/// Of what lasts for a time; 0 and -1 are for good.
inline bool hasEnded(double end, double now) { return end > 0 && end <= now; }

/// What a player owns, and how far he is with what brings more.
class Storehouse : public Object {
public:
    static Storehouse& of(Player& player); // a new player finds some things in it
    Storehouse();
    /// Renews what is used up in a day, and hands out what everybody needs.
    void beginDay(LoginRe& data, double now);
    /// New missions come in, and goods that the tables no longer know go.
    void fitTables();

    // --- Goods, in the form in which a login gets them -----------------------------------------------------------
    Ref<RequestInventoryRe> goods;
    bool hasRoomFor(const std::vector<Item>& items) const;
    Delivery deliver(const std::vector<Item>& items, double now);        // currencies go elsewhere: `credit`
    int32_t put(const Item& item, double now, Delivery* told = nullptr); // the slot
    /// Into the first stack that holds them all, or else a new one. The shop leaves other stacks as they are.
    int32_t putStack(int32_t id, int32_t count, bool fillsOthers = false);
    List<int32_t> adornments() const; // that are worn
    int32_t countOf(int32_t id) const;
    void take(int32_t id, int32_t count);
    List<Ref<PropsInfo>>& stacksOf(int32_t id) const; // items or materials
    /// The weapon leaves every package.
    void unpack(int32_t slot);

    // --- The lock ------------------------------------------------------------------------------------------------
    struct Lock {
        Password password, answers;
        std::string questions;
        int32_t state = 2; // removed: else the first purchase would lead to the choice of a password
        int32_t failures = 0;
        double taken = 0; // off by the customer service, from then on
        LASTS(password, answers, questions, state, failures, taken)

        static constexpr int32_t ATTEMPTS = 5; // a day
        bool isOutOfReach() const { return failures >= ATTEMPTS; }
        void opened() { failures = 0, taken = 0; }
    } lock;

    // --- Missions, today's exchanges, the range, crafting --------------------------------------------------------
    std::map<int32_t, Ref<TaskInfo>> missions;
    bool exchanged[6] = {};
    struct Range {
        int32_t bullets = 10, gold = 0, allowance = 50; // gold ones that may be fired today
        int32_t parts = 0, shots = 0;
        std::map<int32_t, double> cooling; // server time, by exchange item
        double coolingUntil(int32_t serial) const {
            const auto found = cooling.find(serial);
            return found == cooling.end() ? 0 : found->second;
        }
        bool take(const Item& item); // adds bullets and parts; false for all else
        LASTS(bullets, gold, allowance, parts, shots, cooling)
    } range;
    std::map<int32_t, int32_t> platformGifts;       // to members of the messaging platform: the day, by kind
    std::map<int32_t, Ref<MakingProduceData>> jobs; // by crafting slot
    std::map<int32_t, double> jobEnds;
    LASTS(goods, lock, missions, exchanged, range, platformGifts, jobs, jobEnds)

private:
    void addMissions();
    void dress(LoginRe& data, double now);
    void arm(double now);
};

// --- The player's money, as the next login tells it --------------------------------------------------------------
/// Adds a currency, experience or medals. False for goods.
bool credit(LoginRe& data, const Item& item);
/// Takes a price from the regular list or the offer's. False when there is no such price, or too little money.
bool pay(LoginRe& data, const CommodityVO& goods, int32_t index, bool regular);
bool payUpgrade(LoginRe& data, const WeaponVO& weapon); // to its next level
int32_t memberLevel(const LoginRe& data);               // of the membership; 0 without

} // namespace qm::sample
