#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct PIf;
struct TpIfR;
struct UserID;

/// The clan's members. Its user data is a `TIfR`.
class TeamPlayerPanel : public BaseObject {
public:
    explicit TeamPlayerPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setTeamPlayer(const Ref<TpIfR>&) {}
    void managerMember(const Ref<UserID>&, int32_t /*oper*/) {} // `MbMg::FIRE`, or a post
    void addMember(const Ref<PIf>&) {}
};

} // namespace qm
