#pragma once
#include "platform/data/Record.h"

// Crafting (package `produce`).
namespace qm {

struct MakingProduceData;
struct PropsInfo;
struct UserID;
struct WeaponInfo;

/// Request.
struct BeginMakeProduce : Record {
    static constexpr const char* servletName = "CraftBegin";

    int32_t f = 0; // recipe id
    RECORD(BeginMakeProduce, (Record), (f))
};

/// Reply to "CraftBegin".
struct BeginMakeProduceRe : Record {
    int32_t r = 0;          // 99 started
    int32_t i = 0;          // crafting slot
    List<int32_t> iv;       // material slots used, index for index with m
    List<Ref<PropsInfo>> m; // materials and counts used
    RECORD(BeginMakeProduceRe, (Record), (r, i, iv, m))
};

/// Request: takes the product.
struct GetProduce : Record {
    static constexpr const char* servletName = "GainCraftedItem";

    int32_t i = 0; // crafting slot
    RECORD(GetProduce, (Record), (i))
};

/// Reply to "GainCraftedItem".
struct GetProduceRe : Record {
    int32_t r = 0; // 99 taken
    int32_t ti = 0;
    int32_t dSlt = 0;
    Ref<WeaponInfo> w; // the product, when a weapon
    Ref<PropsInfo> d;  // the product, when an item or material
    int32_t iv = 0;    // warehouse slot
    RECORD(GetProduceRe, (Record), (r, ti, dSlt, w, d, iv))
};

/// Request: skips crafting time.
struct AccelerateProduce : Record {
    static constexpr const char* servletName = "CraftAccelerate";
    static constexpr int32_t FAIL = 0;
    static constexpr int32_t CRAFT_INVALID_TIME_LENGTH = 12;
    static constexpr int32_t CRAFT_INVALID_SLOT = 13;
    static constexpr int32_t CRAFT_EMPTY_SLOT = 14;
    static constexpr int32_t CRAFT_NO_MONEY = 15;
    static constexpr int32_t CRAFT_ALREADY_FINISHED = 16;

    int32_t i = 0; // crafting slot
    int32_t t = 0; // time to skip
    RECORD(AccelerateProduce, (Record), (i, t))
};

/// Reply to "CraftAccelerate".
struct AccelerateProduceRe : Record {
    int32_t r = 0; // 99 sped up, or one of the constants
    int32_t ti = 0;
    RECORD(AccelerateProduceRe, (Record), (r, ti))
};

/// Request: adds skill points.
struct CraftSkillUp : Record {
    static constexpr const char* servletName = "CraftSkillUp";

    int32_t w = 0; // weapons
    int32_t p = 0; // items
    int32_t m = 0; // materials
    RECORD(CraftSkillUp, (Record), (w, p, m))
};

/// Reply to "CraftSkillUp".
struct CraftSkillUpRe : Record {
    int32_t r = 0; // 99 added
    RECORD(CraftSkillUpRe, (Record), (r))
};

/// Request without a body.
struct GetMakingProduce : Record {
    static constexpr const char* servletName = "GetCraftingList";

    Ref<UserID> a;
    RECORD(GetMakingProduce, (Record), (a))
};

/// Reply to "GetCraftingList".
struct GetMakingProduceRe : Record {
    List<Ref<MakingProduceData>> i;
    RECORD(GetMakingProduceRe, (Record), (i))
};

/// A crafting slot in use.
struct MakingProduceData : Record {
    int32_t i = 0;
    int32_t f = 0;  // recipe id
    int32_t ti = 0; // crafting time in seconds
    RECORD(MakingProduceData, (Record), (i, f, ti))
};

} // namespace qm
