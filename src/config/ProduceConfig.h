/*
 * Holds the recipes by id, each with references to its product, design paper and materials as the
 * goods catalogue had them when the recipe was read.
 */
#pragma once
#include "platform/core/PerWorker.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

class CommodityVO;

struct ProduceMaterialInfo {
    ProduceMaterialInfo(int32_t id, int32_t num);
    Ref<CommodityVO> material;
    // 0 if the recipe's text gives no count.
    int32_t num;
};

/// A recipe. Goods that the catalogue lacks are none.
class ProduceInfo : public Object {
public:
    // `minutes` is multiplied by 60 for `time`: 90 becomes 5400.
    ProduceInfo(uint32_t id, int32_t itemId, int32_t paperId, std::string_view materials, uint32_t cost, uint32_t limit,
                uint32_t minutes);

    Ref<CommodityVO> item, desginPaper;
    std::vector<ProduceMaterialInfo> materials;
    uint32_t cost; // game coins
    uint32_t limit;
    uint32_t time; // seconds
    uint32_t id;
};

struct ProduceConfig {
    struct Statics {
        // The key is the id as `toText` writes it.
        HashMap<Ref<ProduceInfo>> produces;
    };
    static Statics& s() { return perWorker<Statics>(); }
    static void fill(const Xml& file);
};

} // namespace qm
