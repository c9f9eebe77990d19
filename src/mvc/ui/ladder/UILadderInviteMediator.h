#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

class LadderEvent;

/// The choice of friends for a ladder team. The ladder's logic registers it when it asks who there is; it ends with its
/// popup.
class UILadderInviteMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UILadderInviteMediator";
    UILadderInviteMediator();

protected:
    void open(const Value& body) override; // `InvTmtRe`
    void ended() override;

private:
    void onSure(LadderEvent& event);
    void onCancel();
};

} // namespace qm
