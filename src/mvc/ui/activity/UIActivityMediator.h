#pragma once
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/PopupMediator.h"

namespace qm {

class ActivityProxy;

/// The activity centre. Passes the requests of its pages to the model, and the model's answers back to them.
class UIActivityMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIActivityMediator";
    UIActivityMediator();

protected:
    void open(const Value& body) override;
    void ended() override;
    void handle(const Notification& notification) override;

private:
    void askMakeUp(int32_t day);
    void tellFull();
    void onInstalled();

    Ref<Question> question_ = make<Question>();
};

} // namespace qm
