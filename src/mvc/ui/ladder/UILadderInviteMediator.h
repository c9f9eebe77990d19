#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class LadderEvent;

/// Shows the friends who can be invited into a ladder team. `LadderMediator` registers this mediator once the server
/// has sent the friends; closing the popup removes it.
class UILadderInviteMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderInviteMediator";
    UILadderInviteMediator();

protected:
    void open(const Value& body) override; // an `InvTmtRe`: the friends
    void ended() override;

private:
    void onSure(LadderEvent& event);
    void onCancel();
};

} // namespace qm
