#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/alert/Question.h"

namespace qm {

class BuffEvent;

/// Connects both screens that show a player's profile, the popup and the mobile screen, to `PlayerProxy`. The mobile
/// screen leaves this mediator registered when it closes.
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
