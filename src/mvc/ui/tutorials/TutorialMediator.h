#pragma once
#include "mvc/base/BaseMediator.h"

#include <set>

namespace qm {

/// Lives as long as the guide: saves its steps, ends it when the lobby opens, and counts once how far players come.
class TutorialMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "TutorialMediator";
    TutorialMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    static void liftLayer();
    template <class Codes>
    void countOnce(const Codes& codes, int32_t index);
    std::set<int32_t> counted_; // steps of the guide and of the invitation together
};

} // namespace qm
