#include "mvc/ui/store/UIStoreMediator.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/Question.h"

namespace qm {

UIStoreMediator::UIStoreMediator() : BaseMediator(NAME), question_(make<Question>()) {}

std::vector<std::string> UIStoreMediator::listNotificationInterests() { return {ApplicationConstants::GOTO_CHARGE}; }

void UIStoreMediator::handleNotification(const Notification&) {
    question_->ask(LanManager::instance().getText("rmb_buy_tip"), bind(this, &UIStoreMediator::recharge));
}

void UIStoreMediator::recharge() {
    question_->close();
    QMGameEngine::gotoChargeWeb();
}

} // namespace qm
