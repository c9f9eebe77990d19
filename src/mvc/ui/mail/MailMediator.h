/*
 * Declares the link between mailbox and mail model, with one handler for each kind of request.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class Question;
struct Em;

/// Ties the mailbox to its model, while it is open.
class MailMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "MailMediator";
    MailMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRemove() override;

private:
    void receiveAll();
    void read(const Ref<Em>& mail);
    void askToDelete(const Ref<Em>& mail);
    void remove(int32_t id);
    void receiveAttachment(int32_t id, int32_t index);

    // Made once in the constructor and kept, so that `onRemove` can close it.
    Ref<Question> question_;
};

} // namespace qm
