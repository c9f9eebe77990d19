#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class InviteEvent;

/// Lives as long as the popup of a received invitation.
class ReInviteMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ReInviteMediator";
    ReInviteMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onSure(InviteEvent& event);
};

} // namespace qm
