/*
 * Routes four notifications from the lock's pages to the warehouse proxy, one call for each. It
 * checks nothing itself and relies on the record keys that the pages use.
 */
#include "mvc/ui/warehouse/lock/WarehouseLockMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/warehouse/WarehouseProxy.h"

namespace qm {

// Must list the same names that `handleNotification` tests; a name in only one of the two has no
// effect.
std::vector<std::string> WarehouseLockMediator::listNotificationInterests() {
    return {Names::SET_WAREHOUSELOCK_WORK, Names::UNLOCK_WAREHOUSELOCK_WORK, Names::CHANGEPASSWORD_VIEW,
            Names::DELETEPASSWORD_VIEW};
}

void WarehouseLockMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& typed = notification.body;
    const std::string password = typed["psd"].toText();
    // Passes the whole record, since the questions and answers are needed along with the password.
    if (name == Names::SET_WAREHOUSELOCK_WORK) warehouseProxy()->setWorehousePassword(typed, [] {});
    else if (name == Names::UNLOCK_WAREHOUSELOCK_WORK) warehouseProxy()->unlockWarehouse(password);
    else if (name == Names::CHANGEPASSWORD_VIEW) warehouseProxy()->changepassword(typed["old"].toText(), password);
    else if (name == Names::DELETEPASSWORD_VIEW)
        warehouseProxy()->deletepassword(password, typed["a1"].toText(), typed["a2"].toText());
}

} // namespace qm
