#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class Question;
class RaceEvent;

/// Fills the competitions' screen, registers the player for competitions, exchanges points for prizes, and sends his
/// answer to the call to a competition.
class RaceMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "RaceMediator";
    RaceMediator();
    ~RaceMediator() override;

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    // --- The screen ----------------------------------------------------------------------------------------------
    void listenToScreen();
    void load();
    void fill(const Notification& notification);
    void onApply(RaceEvent& event);
    bool isTaken(int32_t race) const;
    void onExchange(RaceEvent& event);
    Ref<Question> question_;

    // --- The call ------------------------------------------------------------------------------------------------
    void listenToDialogs();
    void onAccept();
    void onCancel();
};

} // namespace qm
