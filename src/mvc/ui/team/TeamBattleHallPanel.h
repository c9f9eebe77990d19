#pragma once
#include "mvc/manager/team/SquadSize.h"
#include "platform/core/PerWorker.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// The clan's squads, of the size that `type` says. Its user data is a list of `SdIf`.
class TeamBattleHallPanel : public BaseObject {
public:
    explicit TeamBattleHallPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    static constexpr SquadSize TYPE_THREE = SquadSize::THREE, TYPE_SIX = SquadSize::SIX;
    struct Statics {
        SquadSize type = TYPE_THREE;
    };
    static Statics& s() { return perWorker<Statics>(); }

    void setEnable(bool on) { _enable = on; } // asks for the list again and again
    bool enable() const { return _enable; }

private:
    bool _enable = false;
};

} // namespace qm
