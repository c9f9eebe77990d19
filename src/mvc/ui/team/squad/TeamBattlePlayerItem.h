#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextLinkButton;

/// A place of a squad in the hall: shows a member (`SdPIf`), a button to join, or nothing.
class TeamBattlePlayerItem : public BaseObject {
public:
    static constexpr uint32_t NORMAL_COLOR = 0xFFFFFF, FIGHT_COLOR = 0x999999;
    explicit TeamBattlePlayerItem(const Skin& skin) : BaseObject(skin, true, true) {}

    void setSid(int32_t squad) { _sid = squad; }
    void setState(int32_t state); // the squad's state; 1: in battle
    void setUserData(const Value& member) override;
    void empty();
    void setDisable(bool on); // true: the place doesn't exist, as in squads of three
    bool disable() const { return _disable; }

    Ref<TextField> txtName;
    Ref<TextLinkButton> btnJoin;
    Ref<Sprite> lock;
    RECORD(TeamBattlePlayerItem, (BaseObject), (txtName, btnJoin, lock))

protected:
    void built() override;

private:
    void showJoin();
    int32_t _sid = 0, _state = 0;
    bool _empty = true, _disable = false;
};

} // namespace qm
