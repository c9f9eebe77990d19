#pragma once
#include "mvc/models/team/SquadSize.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class ScrollListV;
class TextButton;

/// The clan's squads, of the size that `type` says. Its user data is a list of `SdIf`.
class TeamBattleHallPanel : public BaseObject {
public:
    explicit TeamBattleHallPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    static constexpr SquadSize TYPE_THREE = SquadSize::THREE, TYPE_SIX = SquadSize::SIX;
    static constexpr int32_t REFRESH_INTERVAL = 5000; // ms, after the last answer
    static ChosenSquadSize& s() { return ChosenSquadSize::s(); }

    void setEnable(bool on); // whether to ask for the list regularly
    bool enable() const { return _enable; }
    void tick(uint32_t interval) override;
    void setUserData(const Value& squads) override; // keeps the list's position
    void destroy() override;

    Ref<ScrollListV> list;
    Ref<TextField> txtTip;
    Ref<TextButton> btnJoin;
    RECORD(TeamBattleHallPanel, (BaseObject), (list, txtTip, btnJoin))

protected:
    void built() override;

private:
    bool _enable = false, _paused = false; // `_paused`: waits for an answer
    int32_t _time = 0;                     // ms until the next request
};

} // namespace qm
