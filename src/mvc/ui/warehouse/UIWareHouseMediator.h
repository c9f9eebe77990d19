#pragma once
#include "mvc/base/BaseMediator.h"

#include <span>

namespace qm {

class ChangeNameView;
class PropLogVO;
class PropLogView;

/// Opens and closes the desktop lobby's warehouse and, in both lobbies, three popups: for the lock on the player's
/// goods, for the log of changes to them, and for rename cards.
class UIWareHouseMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIWareHouseMediator";
    UIWareHouseMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showWarehouse(const Value&);
    void disposeWarehouse(const Value&);

    // --- The lock ------------------------------------------------------------------------------------------------
    void showLock(const Value& action);
    void disposeLock(const Value&);
    void showState(const Value&);
    void unlock(const Value&);
    void unlocked(const Value&);
    void showPasswordChange(const Value&);
    void showCount(const Value&);

    // --- Log and names -------------------------------------------------------------------------------------------
    void showChangeName(const Value& card);
    void disposePopups(const Value&);
    void addLog(const Value& entry);
    void showLog(const Value&);
    void disposeLog(const Value&);

    struct Row {
        const char* name;
        void (UIWareHouseMediator::*act)(const Value& body);
    };
    static std::span<const Row> rows();

    static constexpr size_t MAX_LOG = 100;
    std::vector<Ref<PropLogVO>> _log; // the oldest first
    Ref<ChangeNameView> _changeName;
    Ref<PropLogView> _propLog;
};

} // namespace qm
