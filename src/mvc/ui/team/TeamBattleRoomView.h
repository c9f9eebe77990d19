#pragma once
#include "platform/data/HashMap.h"
#include "mvc/vo/player/PackageVO.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// The squad's room. Its user data is a `JsdR`.
class TeamBattleRoomView : public BaseObject {
public:
    explicit TeamBattleRoomView(const HashMap<Ref<PackageVO>>& /*packages*/)
        : BaseObject("ui.TeamBattleRoomView", true, true) {}
};

} // namespace qm
