#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;
class TextButton;
struct MIf;
struct PIf;
struct TIfR;
struct TpIfR;

/// The clan's members, with the buttons to leave the clan or to dissolve it. Its user data is a `TIfR`. Derived classes
/// provide the rows.
class TeamPlayerListBase : public BaseObject {
public:
    explicit TeamPlayerListBase(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& detail) override;
    const Ref<TIfR>& teamInfo() const { return _detail; }
    virtual void setTeamPlayer(const Ref<TpIfR>& player); // the player's clan and post; shared with the clan screen
    void addMember(const Ref<PIf>& player);

    Ref<TextButton> btnQuit, btnDismiss;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(TeamPlayerListBase, (BaseObject), (btnQuit, btnDismiss, list, slider))

protected:
    void built() override;
    void show(const List<Ref<MIf>>& members);
    void send(const char* event);

    Ref<TIfR> _detail;
    Ref<TpIfR> _player;
    List<Ref<MIf>> _shown; // members on display: `_detail->pIfs` itself, or a new list, e.g. without those offline
};

} // namespace qm
