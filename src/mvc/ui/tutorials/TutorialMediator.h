#pragma once
#include "mvc/base/BaseMediator.h"

#include <set>

namespace qm {

/// Exists as long as the guide. Saves its steps, continues it when the desktop lobby opens (the mobile one ends it),
/// and reports each step once to the statistics on how far players get.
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
    std::set<int32_t> counted_; // counted steps: those of the guide, and those of joining a room by an invitation link
};

} // namespace qm
