#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens the player's ladder record.
class UILadderDetailMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderDetailMediator";
    UILadderDetailMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
