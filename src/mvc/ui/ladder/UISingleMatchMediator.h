#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

struct GlMInfRe;

/// Opens and closes the ladder's match screen for a single player.
class UISingleMatchMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UISingleMatchMediator";
    UISingleMatchMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void show();
    void standingCame(const Ref<GlMInfRe>& reply);
    void build(const Ref<GlMInfRe>& reply);
    void dispose();
};

} // namespace qm
