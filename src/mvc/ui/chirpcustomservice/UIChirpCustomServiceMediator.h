#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the customer service. Also closes the popup above it that shows the messages about a question.
class UIChirpCustomServiceMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIChirpCustomServiceMediator";
    UIChirpCustomServiceMediator();

protected:
    void open(const Value& body) override;
    void ended() override { closeDialogue(); }
    void handle(const Notification&) override { closeDialogue(); }

private:
    static void closeDialogue();
};

} // namespace qm
