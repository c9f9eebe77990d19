/*
 * Opens reward boxes and exchanges cards for prizes, and applies the server's answers to the
 * player and the warehouse. selectBox and convert both pass a won prize to book, which stores and
 * logs it, and change the player's gold or cards only once the server has agreed. checkCard
 * fetches the card count afresh and overwrites the one kept locally.
 */
#include "mvc/models/survivalbox/SurvivalProxy.h"

#include "config/LanManager.h"
#include "config/PropLogVO.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/survival/SurvivalVO.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Survival.h"

namespace qm {

std::string SurvivalProxy::book(const Ref<WeaponInfo>& weapon, const Ref<PropsInfo>& item, int32_t slot) {
    const Ref<PropLogVO> log = make<PropLogVO>(PropLogVO::LOG_TYPE_2);
    Ref<CommodityVO> won;
    // A weapon takes precedence: if both are given, item is ignored. won stays null if neither is
    // given or the warehouse returns nothing; the log is then sent without a name and the result
    // is "".
    if (weapon) won = warehouseProxy()->grantWeapon(weapon, slot, true);
    else if (item) won = warehouseProxy()->grantCounted(item, slot, true);
    // The log entry has the form name:count, so three pieces end in ":3"; a weapon counts as 1.
    if (won) log->name.push_back(won->displayName() + ":" + toText(weapon ? 1 : item->num));
    sendNotification(Names::ADD_PROP_LOG, log);
    return won ? text(won->name) : "";
}

void SurvivalProxy::selectBox(int32_t index, int32_t type, int32_t flag, const OnRewards& callback) {
    Ref<OpenPveBox> request = make<OpenPveBox>();
    request->idx = index;
    request->type = type;
    request->flag = flag;
    askOnce<OpenPveBoxRe>(request, guarded(this, [this, flag, callback](OpenPveBoxRe& reply) {
                              constexpr int32_t opened = 0, full = 1, tooPoor = 2;
                              if (reply.sts == full) {
                                  refuse("wh_limit");
                              } else if (reply.sts == tooPoor) {
                                  refuse("youxibi_shortage");
                              } else if (reply.sts == opened) {
                                  // Deducted only after the box has opened, so a refusal costs
                                  // nothing: 12000 gold becomes 7000. Boxes with another flag
                                  // leave the gold alone.
                                  if (flag == 1) QMGameEngine::s().chaPlayer->gold -= SPECIAL_PRICE;
                                  book(reply.wp, reply.dj, reply.slot);
                                  callback(reply.rwds);
                              }
                          }));
}

void SurvivalProxy::convert(const Ref<ConvertReward>& cr, const Function<void()>& callback) {
    Ref<PveCrdExg> request = make<PveCrdExg>();
    request->id = cr->id;
    askServer<PveCrdExgR>(request, guarded(this, [this, cr, callback](PveCrdExgR& reply) {
                              constexpr int32_t exchanged = 0, tooFew = 1, full = 2;
                              if (reply.rt == tooFew) {
                                  refuse("no_pc");
                              } else if (reply.rt == full) {
                                  refuse("wh_limit");
                              } else if (reply.rt == exchanged) {
                                  // Booked before the callback, so that the caller finds the prize
                                  // and the lowered card count in place; the name is kept for the
                                  // toast at the end.
                                  const std::string name = book(reply.wp, reply.dj, reply.slot);
                                  QMGameEngine::s().chaPlayer->pveCard -= cr->cost;
                                  callback();
                                  showToast("conver_s", name);
                              }
                          }));
}

void SurvivalProxy::checkCard(const Function<void(const List<int32_t>&)>& callback) {
    askServer<PveCrt>("GetPveCarnet", {}, [callback](PveCrt& reply) {
        QMGameEngine::s().chaPlayer->pveCard = reply.num;
        callback(reply.rwdF);
    });
}

} // namespace qm
