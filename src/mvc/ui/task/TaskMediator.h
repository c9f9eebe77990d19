#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class BuyPanel2;
class ExchangeEvent;
class Question;
class ShootAwardVO;
class ShootChangeItemVO;
class ShootRewardView;
class ShootingRangeEvent;
class StoreEvent;
class TaskEvent;
struct RIRe;
struct UsBRe;
struct UsWpRe;

/// Ties the missions and the shooting range to their model, while one of the two popups is open.
class TaskMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TaskMediator";
    TaskMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    // --- Missions ------------------------------------------------------------------------------------------------
    void getReward(TaskEvent& event);
    void exchange(ExchangeEvent& event);
    void showGain();

    // --- Bullets -------------------------------------------------------------------------------------------------
    void getRangeInfo();
    void showAnno();
    void useBullet(ShootingRangeEvent& event);
    void fired(const Ref<UsBRe>& reply, bool all);
    int32_t spend(bool all); // returns how many of the bullets were gold
    void receive(const ShootAwardVO& award);
    void stopBullet();
    void refreshRange();

    // --- What they have won --------------------------------------------------------------------------------------
    void getAwardAlert(ShootingRangeEvent& event);
    void showAward(int32_t serial);
    void showAwards(const List<int32_t>& serials);
    static std::vector<Value> composeAwards(const List<int32_t>& serials);
    void closeAwards();
    void alertWarehouseFull();

    // --- Weapon parts --------------------------------------------------------------------------------------------
    void changeWeaponHandler(ShootingRangeEvent& event);
    void changeWeapon(const Ref<ShootChangeItemVO>& item);
    void changed(const Ref<ShootChangeItemVO>& item, int32_t status);

    // --- Gold bullets --------------------------------------------------------------------------------------------
    void buyBulletHandler();
    void buyGoldBullet();
    void buyBullet(StoreEvent& event);
    void closePurchase();

    Ref<RIRe> range_; // shared with the popup, which subtracts spent bullets
    int32_t goldAllowed_ = 0, gold_ = 0, normal_ = 0;

    Ref<BuyPanel2> purchase_;
    Ref<Question> exchange_, full_;
    Ref<ShootRewardView> awards_;
};

} // namespace qm
