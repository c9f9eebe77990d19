#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class AlertView;

/// Asks the player whether to join a ladder team. The ladder model registers this mediator for each invitation; it is
/// removed when its popup closes.
class UILadderReInviteMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderReInviteMediator";
    UILadderReInviteMediator();

protected:
    void open(const Value& body) override; // the inviter's name
    void ended() override;

private:
    void onYes();
    void onNo();

    Ref<AlertView> ladderReInviteView;
};

} // namespace qm
