#pragma once
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/PopupMediator.h"

namespace qm {

class ActivityProxy;

/// The activity centre. What its pages ask for goes to the model by here, and what the model answers to them.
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
