/*
 * Sends the crafting requests and repeats their effect on the local copies of money, materials,
 * goods and skill points. A job starts in `make`, which books the price and the materials, may be
 * shortened by `accelerateProduce`, and ends in `getProduce`, which puts the product into the
 * warehouse. Nothing is booked before the server reports success. The prices come from the caller
 * and aren't compared with the reply, so they must match what the server charges.
 */
#include "mvc/models/produce/ProduceProxy.h"

#include "config/ProduceConfig.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Produce.h"

namespace qm {

namespace {
PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
} // namespace

void ProduceProxy::getMakingProduces(const Function<void(const List<Ref<MakingProduceData>>&)>& callback) {
    askServer<GetMakingProduceRe>(servletOf<GetMakingProduce>(), {},
                                  [callback](GetMakingProduceRe& reply) { callback(reply.i); });
}

void ProduceProxy::make(int32_t id, double cost, const Function<void(const Ref<MakingProduceData>&)>& callback) {
    // The `::` is needed: inside this class, plain `make` would find the member function instead
    // of the one that creates objects.
    Ref<BeginMakeProduce> request = ::make<BeginMakeProduce>();
    request->f = id;
    askServer<BeginMakeProduceRe>(request, guarded(this, [this, id, cost, callback](BeginMakeProduceRe& reply) {
                                      if (reply.r == ProtocolConstants::SUCCESS) {
                                          player().gold -= cost;
                                          // The two lists belong together by position: the amount
                                          // at `k` is taken from the slot at `k`. The shorter list
                                          // sets the limit, so three amounts with two slots book
                                          // two, and a null amount is skipped.
                                          for (int32_t k = 0; k < std::min(reply.m.size(), reply.iv.size()); ++k)
                                              if (reply.m.at(k)) takeMaterial(reply.iv.at(k), reply.m.at(k)->num);
                                          Ref<MakingProduceData> job = ::make<MakingProduceData>();
                                          job->f = id;
                                          job->i = reply.i;
                                          if (auto recipe = ProduceConfig::s().produces.getValue(toText(id)))
                                              job->ti = toInt32(recipe->time);
                                          callback(job);
                                      } else {
                                          showToast("m_pd_er");
                                      }
                                      closeBusy();
                                  }));
}

// Takes `count` pieces from the stack in that slot and drops the stack once nothing remains: 5
// less 2 leaves 3, while 5 less 5 removes the entry. A slot without a stack is ignored.
void ProduceProxy::takeMaterial(int32_t slot, int32_t count) {
    const std::string key = toText(slot);
    Ref<PropsVO> stack = warehouseProxy()->materials.getValue(key);
    if (!stack) return;
    stack->remainNum -= count;
    if (stack->remainNum <= 0) warehouseProxy()->materials.remove(key);
}

void ProduceProxy::accelerateProduce(uint32_t t, int32_t i, double cost,
                                     const Function<void(AccelerateProduceRe&)>& callback) {
    Ref<AccelerateProduce> request = ::make<AccelerateProduce>();
    request->i = i;
    request->t = toInt32(t);
    askServer<AccelerateProduceRe>(request, [cost, callback](AccelerateProduceRe& reply) {
        if (reply.r == ProtocolConstants::SUCCESS) {
            // Success returns before `closeBusy`, so the busy display is left to `callback`.
            player().realMoney -= cost;
            return callback(reply);
        }
        closeBusy();
        // An unfinished craft is no success, yet it calls back, without a message and without
        // charging. `callback` must therefore check `r` itself.
        if (reply.r == ProtocolConstants::CRAFT_UNFINISHED) callback(reply);
        else showToast(reply.r == AccelerateProduce::CRAFT_ALREADY_FINISHED ? "acce_pd_c" : "acce_pd_f");
    });
}

void ProduceProxy::getProduce(int32_t index, const Ref<CommodityVO>& c,
                              const Function<void(int32_t, GetProduceRe&)>& callback) {
    Ref<GetProduce> request = ::make<GetProduce>();
    request->i = index;
    askServer<GetProduceRe>(request, guarded(this, [this, index, c, callback](GetProduceRe& reply) {
                                if (reply.r == ProtocolConstants::SUCCESS) {
                                    collect(*c, reply);
                                    return callback(index, reply);
                                }
                                refuse("pd_n_s");
                                // As above, `callback` can run without a product having been
                                // stored; other refusals don't reach it at all.
                                if (reply.r == ProtocolConstants::CRAFT_UNFINISHED) callback(index, reply);
                            }));
}

void ProduceProxy::collect(const CommodityVO& product, const GetProduceRe& reply) {
    if (CommodityVO::isWeapon(product.type)) {
        // A weapon arrives complete in the reply, while other goods are put together below from
        // the product's id and the amount received.
        warehouseProxy()->grantWeapon(reply.w, reply.iv, false);
        return;
    }
    Ref<PropsInfo> counted = ::make<PropsInfo>();
    counted->id = product.id;
    counted->num = reply.d ? reply.d->num : 0;
    warehouseProxy()->grantCounted(counted, reply.iv, false);
}

void ProduceProxy::upSkill(int32_t wp, int32_t pp, int32_t mp, int32_t all, const Function<void()>& callback) {
    Ref<CraftSkillUp> request = ::make<CraftSkillUp>();
    request->w = wp;
    request->p = pp;
    request->m = mp;
    askServer<CraftSkillUpRe>(request, [=](CraftSkillUpRe& reply) {
        if (reply.r != ProtocolConstants::SUCCESS) {
            showToast("up_pd_skill");
            return closeBusy();
        }
        player().weaponPoint += wp;
        player().propPoint += pp;
        player().materialPoint += mp;
        // This total is overwritten, not reduced: with 10 points left and 2, 3 and 1 spent, the
        // caller has to pass 4. The request doesn't carry it.
        player().allProducePoint = all;
        callback();
    });
}

} // namespace qm
