#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// The clan battles' page of the channel list. Its user data is an `EtBgtR`. It isn't drawn yet.
class TeamBattleSelectView : public BaseObject {};

} // namespace qm
