#pragma once
#include "mvc/base/BaseMediator.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

class CommodityVO;
class Purchase;
class Question;
class WeaponVO;

/// Opens and closes the store of the desktop lobby. In both lobbies this mediator also sells single goods for other
/// screens, asks into which weapon package a new weapon goes, and offers to top up the account when the player lacks
/// paid currency.
class UIStoreMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIStoreMediator";
    UIStoreMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void open(const Value& tabs);
    void showStore(int32_t mainTab, int32_t subTab);
    void disposeStore();

    void askForPackage(const Ref<WeaponVO>& weapon);
    void disposePackageQuestion();

    void buySomething(const Value& wish);
    void onBought(const Ref<CommodityVO>& item);

    void offerRecharge();
    void recharge();
    void closePopups();

    int32_t opening_ = 0; // counts requests to open or close the store, to ignore late answers
    Ref<Question> question_;
    Ref<Purchase> purchase_;
    FunctionObject callback_; // called after a purchase that a screen asked for
};

} // namespace qm
