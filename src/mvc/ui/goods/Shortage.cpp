/*
 * Chooses the response by currency: `REALMONEY` sends `GOTO_CHARGE`, `GOLD` has a toast of its
 * own, and every other currency shares the second toast.
 */
#include "mvc/ui/goods/Shortage.h"

#include "constants/CommodityConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/vo/commodity/Price.h"

namespace qm {

void tellShortage(const Price& price) {
    if (price.currency == CurrencyTypeConstants::REALMONEY) sendNotification(Names::GOTO_CHARGE);
    else showToast(price.currency == CurrencyTypeConstants::GOLD ? "youxibi_buy_tip" : "jifen_buy_tip");
}

} // namespace qm
