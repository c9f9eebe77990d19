#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the hall of fame.
class UILadderFamousMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderFamousMediator";
    UILadderFamousMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
