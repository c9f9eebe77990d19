#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/alert/Question.h"

namespace qm {

class BuffEvent;

/// Connects a player's profile to the player model, both the popup and the mobile screen. The mobile screen leaves this
/// mediator registered when it closes.
class InfoMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "InfoMediator";
    InfoMediator() : BaseMediator(NAME) {}
    void onRegister() override;
    void onRemove() override { question_->close(); } // nobody would handle its answer any more
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void listenToPopup();
    void onTitle();
    void onClose();
    void onRemoveBuff(BuffEvent& event);
    Ref<Question> question_ = make<Question>();
};

} // namespace qm
