#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct GetFriendListInfo;

/// Friends to invite into the room. It isn't drawn yet.
class InviteView2 : public BaseObject {
public:
    void setDataProvider(const List<Ref<GetFriendListInfo>>& /*friends*/) {}
};

} // namespace qm
