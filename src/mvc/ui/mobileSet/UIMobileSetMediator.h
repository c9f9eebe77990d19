#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the settings of the mobile lobby, and saves each change, in battles too.
class UIMobileSetMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMobileSetMediator";
    UIMobileSetMediator();

protected:
    void open(const Value& body) override;
    void handle(const Notification& change) override;
};

} // namespace qm
