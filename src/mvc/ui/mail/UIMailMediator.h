#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the mailbox.
class UIMailMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMailMediator";
    UIMailMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
