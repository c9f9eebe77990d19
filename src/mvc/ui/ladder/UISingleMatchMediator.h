#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

struct GlMInfRe;

/// The ladder's match screen of one player, from the channels or a battle until another screen takes its place.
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
