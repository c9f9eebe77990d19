/*
 * Sends the requests of the shooting range and passes the answers to the caller's callbacks. Most
 * go through handOver, which notes the step in ServerMsgStackInfo and closes the busy display
 * before the callback. buyBullet does the same itself, because it must also deduct the price. The
 * notice of added bullets arrives through a registered handler instead of a callback.
 */
#include "config/PropConfig.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/commodity/Price.h"
#include "zgamenet/logicServerData/ShootingRange.h"

// The shooting range. Replies go to its screen as they are, refusals too.
namespace qm {

namespace {
template <class Reply>
Function<void(Reply&)> handOver(const char* step, const Function<void(Reply&)>& callback) {
    // Keeps the bare pointer step until the answer, so it must point to text that lives that long,
    // such as a literal.
    return [step, callback](Reply& reply) {
        ZNetManager::s().ServerMsgStackInfo = step;
        closeBusy();
        callback(reply);
    };
}
} // namespace

void TaskProxy::getRangeInfo(const Function<void(RIRe&)>& callback) {
    askServer<RIRe>(servletOf<RIRe>(), {}, handOver("RIRe", callback));
}

void TaskProxy::useBullet(bool all, const Function<void(UsBRe&)>& callback) {
    Ref<UsB> request = make<UsB>();
    request->isAll = all;
    askServer<UsBRe>(request, handOver("UsB", callback));
}

void TaskProxy::changeWeapon(int32_t id, const Function<void(UsWpRe&)>& callback) {
    Ref<UsWp> request = make<UsWp>();
    request->id = id;
    askServer<UsWpRe>(request, handOver("UsWp", callback));
}

void TaskProxy::buyBullet(int32_t id, int32_t priceIndex, const Function<void(BuyBRe&)>& callback) {
    Ref<BuyB> request = make<BuyB>();
    request->id = id;
    request->n = priceIndex;
    const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    // The offer price for the index that is sent. An id unknown to PropConfig gets a default
    // Price.
    const Price price = goods ? Price::of(*goods, priceIndex, false) : Price();
    askServer<BuyBRe>(request, guarded(this, [price, callback](BuyBRe& reply) {
                          ZNetManager::s().ServerMsgStackInfo = "BuyB";
                          closeBusy();
                          callback(reply);
                          // The callback has already run, for refusals too and before the money is
                          // deducted. Only status 0 pays, and UPDATE_MONEY follows so that its
                          // listeners read the new balance.
                          if (reply.sts != 0) return;
                          price.pay();
                          sendNotification(Names::UPDATE_MONEY);
                      }));
}

void TaskProxy::showAnno(const Function<void(const List<Ref<LtI>>&)>& callback) {
    askServer<LtRe>(servletOf<LtRe>(), {}, [callback](LtRe& reply) { callback(reply.l); });
}

/// Keeps listening after the reply, because the server sends the same message whenever bullets are added.
void TaskProxy::showShootingRangeTip() {
    // Registered before the request, so that the handler is in place when the answer arrives.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TaskProxy::freeBullets));
    ZNetManager::instance().notifyServer(servletOf<BuRe>());
}

void TaskProxy::freeBullets(const Value& message) {
    // Messages of other types are ignored.
    if (!message.is<BuRe>()) return;
    ZNetManager::s().ServerMsgStackInfo = "BuRe";
    sendNotification(Names::SHOW_SHOOTINGRAGE_TIP, message);
}

} // namespace qm
