/*
 * Declares the popup mediator of the friends screen, which supplies only the opening step itself.
 */
#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class UIMobileFriendMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UIMobileFriendMediator";
    UIMobileFriendMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
