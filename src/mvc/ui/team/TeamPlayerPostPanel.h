#pragma once
#include "mvc/ui/team/TeamPostPanel.h"
#include "uikit/component/DropListCustom.h"

namespace qm {

struct MIf;

/// A post in the drop-down list, with the number of members who hold it.
class PostDropItem : public DropList2Item {
public:
    explicit PostDropItem(const Skin& skin) : DropList2Item(skin) {}
    void setUserData(const Value& post) override;
};

/// Gives a member another post, dismisses him, or hands the clan over to him. Its user data is an `MIf`.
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
