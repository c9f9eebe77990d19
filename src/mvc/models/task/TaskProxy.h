#pragma once
#include "mvc/base/BaseProxy.h"
#include "platform/data/HashMap.h"

namespace qm {

class PropLogVO;
struct TaskRewardVO;
class TaskVO;
struct BuyBRe;
struct ExchangeRe;
struct GetReward;
struct GetRewardRe;
struct GetTasksRe;
struct LtI;
struct PropsInfo;
struct RIRe;
struct TaskInfo;
struct UsBRe;
struct UsWpRe;
struct WeaponInfo;

/// Missions, activity rewards, the exchange of medals for goods, and the shooting range.
class TaskProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "TaskProxy";
    TaskProxy() : BaseProxy(NAME) {}

    // --- Missions, by id -----------------------------------------------------------------------------------------
    HashMap<Ref<TaskVO>> tasks;
    bool hasNewMision = false; // a reward waits
    int32_t overTasks = 0;     // 1: a completed mission waits to be shown
    void getTasks(const Function<void(int32_t)>& callback);
    void getReward(const Ref<TaskVO>& task, const Function<void(GetRewardRe&)>& callback);
    void checkNewMission();

    // --- Activity rewards, which are no missions -----------------------------------------------------------------
    // Those for logging in day after day have the ids 5001, 5002...
    int32_t loginDays = 1;
    List<int32_t> loginRewards; // `TaskStatus` of each; 0 if the server has sent no status
    /// `choice`: which of several rewards the player takes, counted from 1.
    void getActivityReward(int32_t id, int32_t choice, const Function<void(GetRewardRe&)>& callback);

    // --- Medals for six kinds of goods, each once a day ----------------------------------------------------------
    List<int32_t> exchanged;                                    // by kind: 1 if done today; null until known
    void getExchanged(const Function<void(int32_t)>& callback); // also fetches the missions
    void exchange(int32_t kind, const Function<void(int32_t)>& callback);

    // --- Shooting range ------------------------------------------------------------------------------------------
    void getRangeInfo(const Function<void(RIRe&)>& callback);
    void useBullet(bool all, const Function<void(UsBRe&)>& callback);
    void changeWeapon(int32_t id, const Function<void(UsWpRe&)>& callback);
    void buyBullet(int32_t id, int32_t priceIndex, const Function<void(BuyBRe&)>& callback);
    void showAnno(const Function<void(const List<Ref<LtI>>&)>& callback);
    void showShootingRangeTip();

private:
    void take(const GetTasksRe& reply);
    void takeLoginReward(const TaskInfo& info);
    void findNewMission();
    void claim(const Ref<GetReward>& request, const List<TaskRewardVO>& money, std::string_view otherFailure,
               const Function<void(GetRewardRe&)>& callback);
    void rewarded(const List<TaskRewardVO>& money, GetRewardRe& reply);
    void exchangedFor(int32_t kind, const ExchangeRe& reply);
    std::string giveGoods(const List<Ref<WeaponInfo>>& weapons, const List<int32_t>& weaponSlots,
                          const List<Ref<PropsInfo>>& props, const List<int32_t>& propSlots, PropLogVO* log = nullptr);
    void freeBullets(const Value& message);
};

} // namespace qm
