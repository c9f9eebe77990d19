#pragma once
#include "mvc/base/BaseMediator.h"

class Event;

namespace qm {

class LadderEvent;
struct CmpRt;

/// Lives as long as a result screen: fills it, answers its buttons, and opens the next screen when it closes.
class ResultMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ResultMediator";
    ResultMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;

private:
    void initResult(const Value& body) const;
    void addScore() const;
    void showRaceResult(const Ref<CmpRt>& result) const;

    // --- The player has read it ----------------------------------------------------------------------------------
    void onClose();    // the screen closed itself
    void closePanel(); // the player pressed the close button
    void onLadderClose();
    void onRaceClose(Event& event);
    void leaveResult() const;
    void leaveRaceResult() const;

    void onAddFriend(LadderEvent& event);
};

} // namespace qm
