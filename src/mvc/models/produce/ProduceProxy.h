#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class CommodityVO;
struct AccelerateProduceRe;
struct GetProduceRe;
struct MakingProduceData;

/// Crafting: jobs that run on the server, and the points that the player spends on skills.
class ProduceProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ProduceProxy";
    ProduceProxy() : BaseProxy(NAME) {}

    void getMakingProduces(const Function<void(const List<Ref<MakingProduceData>>&)>& callback);
    void make(int32_t id, double cost, const Function<void(const Ref<MakingProduceData>&)>& callback);
    void accelerateProduce(uint32_t t, int32_t i, double cost, const Function<void(AccelerateProduceRe&)>& callback);
    void getProduce(int32_t index, const Ref<CommodityVO>& c, const Function<void(int32_t, GetProduceRe&)>& callback);
    /// Adds points to the skills for weapons, props and materials. `all`: the points left to spend afterwards.
    void upSkill(int32_t wp, int32_t pp, int32_t mp, int32_t all, const Function<void()>& callback);

private:
    void takeMaterial(int32_t slot, int32_t count);
    void collect(const CommodityVO& product, const GetProduceRe& reply);
};

} // namespace qm
