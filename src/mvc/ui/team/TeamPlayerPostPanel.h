#pragma once
#include "mvc/ui/team/TeamPostPanel.h"
#include "uikit/component/DropListCustom.h"

namespace qm {

struct MIf;

/// A post in the menu, with how many hold it.
class PostDropItem : public DropList2Item {
public:
    explicit PostDropItem(const Skin& skin) : DropList2Item(skin) {}
    void setUserData(const Value& post) override;
};

/// A member's post: gives another one, dismisses, hands the clan over. Its user data is an `MIf`.
class TeamPlayerPostPanel : public TeamPostPanel {
public:
    explicit TeamPlayerPostPanel(const Skin& skin) : TeamPostPanel(skin) {}
    void setUserData(const Value& member) override;

protected:
    void built() override;

private:
    void manage(int32_t oper);
    Ref<MIf> _member;
};

} // namespace qm
