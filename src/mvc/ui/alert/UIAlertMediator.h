/*
 * Declares the mediator that owns the alerts and banners on screen. Incoming notifications are
 * matched against a table of names and member functions, which is why the actions share one
 * signature, even those that ignore the body. The references at the end hold what is currently
 * shown, and they also tell the actions whether something is open.
 */
#pragma once
#include "mvc/base/BaseMediator.h"
#include <span>

namespace qm {

class AlertView;
class AwardAlert;
class BaseObject;
class EquipWeaponAlert;
class LadderUnlockAlert;
class MissionCompleteAlert;
class WeaponVO;

/// Shows questions, messages and banners for all models and screens. While a question is open, others are dropped.
class UIAlertMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIAlertMediator";
    UIAlertMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

    // --- Answers to the popup about worn-out weapons, which nothing raises yet: a toast tells of them ------------
    void goToWarehouse();
    // Clears the room's mark of having quit a battle, and leaves the player where he is.
    void stay();

private:
    using Action = void (UIAlertMediator::*)(const Value& body);
    // Pairs a notification's name with the member function that handles it.
    struct Row {
        const char* name;
        Action action;
    };
    static std::span<const Row> rows();

    // --- Weapons -------------------------------------------------------------------------------------------------
    void checkBroken(const Value&);
    void checkExpired(const Value&);
    void offerRenewals();
    void disposeBroken(const Value&);
    void showEquip(const Value& weapon);
    void disposeEquip(const Value&);
    void equip(const Value& weapon);

    // --- Questions and messages ----------------------------------------------------------------------------------
    void showConfirm(const Value& body);
    void showMessage(const Value& text);
    void showOverrideKey(const Value& body);
    void showLastBattle(const Value&);
    void showLastBattleFail(const Value&);
    // Gives `closeAlert` the signature that the table needs.
    void closeQuestion(const Value&) { closeAlert(); }
    void closeAll(const Value&);
    void closeAlert();
    // Pass false if the callbacks don't close the alert themselves.
    void raise(const Ref<AlertView>& alert, bool closesItself = true);

    // --- Banners and awards --------------------------------------------------------------------------------------
    void showMission(const Value&);
    void disposeMission(const Value&);
    void showAward(const Value& body);
    void disposeAward(const Value&);
    void showLadderUnlock(const Value& body);
    void disposeLadderUnlock(const Value&);
    void grantAward(const Value& body);

    // Set while a question or message is open. The three kinds share it, so one blocks the others.
    Ref<AlertView> _alert;
    Ref<EquipWeaponAlert> _equipAlert;
    // The banners' closing notifications empty these three, and a new banner of the same kind
    // replaces the former one.
    Ref<MissionCompleteAlert> _missionAlert;
    Ref<AwardAlert> _awardAlert;
    Ref<LadderUnlockAlert> _ladderUnlockAlert;
};

} // namespace qm
