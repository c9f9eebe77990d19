#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// The resource manager. Tells it how its downloads end.
class UIMapManagerMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMapManagerMediator";
    UIMapManagerMediator();

protected:
    void open(const Value& body) override;
    void handle(const Notification& notification) override;
};

} // namespace qm
