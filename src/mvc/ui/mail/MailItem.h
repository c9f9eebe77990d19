#pragma once
#include "uikit/component/BaseObject.h"

class Timer;

namespace qm {

class TextButton;
struct Em;

/// A mail in the list: whether it is new, what it holds, and how long it stays.
class MailItem : public BaseObject {
public:
    MailItem() : BaseObject("ui.MailItem", true, true) {}

    Ref<Clip> iconClose, iconCloseNoAtt, iconOpen, iconOpenNoAtt; // one shows
    Ref<TextField> txtName, txtTitle, txtTime;
    Ref<Clip> iconAlert; // warns that attachments are about to expire
    Ref<TextButton> btnSee, btnDelete;
    Ref<Clip> bg1, bg2;

    void setUserData(const Value& mail) override;
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    void destroy() override;

    RECORD(MailItem, (BaseObject),
           (iconClose, iconCloseNoAtt, iconOpen, iconOpenNoAtt, txtName, txtTitle, txtTime, iconAlert, btnSee,
            btnDelete, bg1, bg2))

protected:
    void built() override;

private:
    struct KeepTime {
        std::string text;
        bool threeDays = false, countdown = false, expired = false;
    };
    KeepTime keepTime() const;
    void onTick();
    void showAlert(const KeepTime& left);
    void send(const std::string& notification);

    Ref<Em> mail_;
    Ref<Timer> timer_; // started when the row shows a mail in its last hour
    bool selected_ = false;
};

} // namespace qm
