/*
 * Turns each of its two notifications into one call of the mail proxy; as it subscribes to nothing
 * else, whatever isn't `CHIRP_BONDING` must be `CHIRP_RECEIVE`.
 */
#include "mvc/ui/bondingChirp/ChirpMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/mail/MailProxy.h"

namespace qm {

std::vector<std::string> ChirpMediator::listNotificationInterests() {
    return {Names::CHIRP_BONDING, Names::CHIRP_RECEIVE};
}

void ChirpMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::CHIRP_BONDING) mailProxy()->bonding();
    else mailProxy()->receive();
}

} // namespace qm
