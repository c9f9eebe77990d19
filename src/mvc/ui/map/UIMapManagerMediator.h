#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the resource manager, and tells it when a download has finished or failed.
class UIMapManagerMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMapManagerMediator";
    UIMapManagerMediator();

protected:
    void open(const Value& body) override;
    void handle(const Notification& notification) override;
};

} // namespace qm
