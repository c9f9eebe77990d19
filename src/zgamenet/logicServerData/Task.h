#pragma once
#include "platform/data/Record.h"

// Missions, login rewards and the exchange of medals (package `task`).
namespace qm {

struct EquipmentInfo;
struct MissionStatus;
struct PropsInfo;
struct TaskInfo;
struct WeaponInfo;

/// Request.
struct GetTasks : Record {
    static constexpr const char* serverletName = "GetQuest";
    RECORD(GetTasks, (Record), ())
};

/// Reply to "GetQuest".
struct GetTasksRe : Record {
    List<Ref<TaskInfo>> tasks;
    RECORD(GetTasksRe, (Record), (tasks))
};

/// A mission.
struct TaskInfo : Record {
    int32_t id = 0; // 5000 to 5999: a daily login reward
    int32_t progress = 0;
    int32_t status = 0; // 1 in progress, 2 reward waiting, 3 reward taken
    RECORD(TaskInfo, (Record), (id, progress, status))
};

/// Request.
struct GetReward : Record {
    static constexpr const char* serverletName = "GainReward";

    int32_t taskID = 0; // mission or activity reward
    int32_t ind = 0;    // choice from 1; 0 for a mission
    RECORD(GetReward, (Record), (taskID, ind))
};

/// Reply to "GainReward". Each list of goods has its slots beside it, index for index.
struct GetRewardRe : Record {
    int32_t status = 0; // 1 taken, 2 not completed, 3 already taken, 5 warehouse full, 6 wrong choice
    List<int32_t> ws;
    List<Ref<WeaponInfo>> w;
    List<int32_t> ds;
    List<Ref<PropsInfo>> d;
    List<int32_t> es;
    List<Ref<EquipmentInfo>> e;
    List<Ref<MissionStatus>> nms;
    RECORD(GetRewardRe, (Record), (status, ws, w, ds, d, es, e, nms))
};

/// Request.
struct GetExchanged : Record {
    static constexpr const char* serverletName = "GetRewardExchanged";
    RECORD(GetExchanged, (Record), ())
};

/// Reply to "GetRewardExchanged": 1 for each kind exchanged today.
struct GetExchangedRe : Record {
    int32_t exp = 0;      // kind 1
    int32_t gold = 0;     // kind 0
    int32_t score = 0;    // kind 2
    int32_t props = 0;    // kind 3
    int32_t material = 0; // kind 4
    int32_t weapon = 0;   // kind 5
    RECORD(GetExchangedRe, (Record), (exp, gold, score, props, material, weapon))
};

/// Request: medals for a kind of goods.
struct Exchange : Record {
    static constexpr const char* serverletName = "ExchangeReward";

    int32_t kind = 0;
    RECORD(Exchange, (Record), (kind))
};

/// Reply to "ExchangeReward"; lists as in GetRewardRe.
struct ExchangeRe : Record {
    int32_t status = 0; // 1 exchanged, 2 too few medals, 3 exchanged today
    List<int32_t> ws;
    List<Ref<WeaponInfo>> w;
    List<int32_t> ds;
    List<Ref<PropsInfo>> d;
    RECORD(ExchangeRe, (Record), (status, ws, w, ds, d))
};

/// Reply.
struct GtNCMIfR : Record {
    static constexpr const char* serverletName = "GetNewCompletedMissionsInfo";

    bool hs = false; // a newly completed mission waits
    RECORD(GtNCMIfR, (Record), (hs))
};

/// Push: missions were completed.
struct MissionComplete : Record {
    int32_t num = 0;
    RECORD(MissionComplete, (Record), (num))
};

/// A mission's progress.
struct MissionStatus : Record {
    int32_t id = 0;
    int32_t pg = 0;
    RECORD(MissionStatus, (Record), (id, pg))
};

} // namespace qm
