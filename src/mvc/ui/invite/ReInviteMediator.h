#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class InviteEvent;

/// Handles the player's answer to an invitation into a room. Lives as long as its popup.
class ReInviteMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "ReInviteMediator";
    ReInviteMediator() : BaseMediator(NAME) {}
    void onRegister() override;

private:
    void onSure(InviteEvent& event);
};

} // namespace qm
