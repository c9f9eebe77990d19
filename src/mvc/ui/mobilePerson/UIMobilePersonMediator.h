/*
 * Declares the popup mediator of the player's profile, which supplies only the opening step
 * itself.
 */
#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class UIMobilePersonMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMobilePersonMediator";
    UIMobilePersonMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
