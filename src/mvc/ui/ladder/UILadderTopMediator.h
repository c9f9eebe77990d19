#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the ladder's full ranking.
class UILadderTopMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderTopMediator";
    UILadderTopMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
