#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class LadderEvent;

/// Shows the friends who can be invited into a ladder team. The ladder's logic registers this mediator when the server
/// has sent them; it is removed when its popup closes.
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
