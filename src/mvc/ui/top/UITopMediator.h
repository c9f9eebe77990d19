#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the rankings.
class UITopMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UITopMediator";
    UITopMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
