#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class Role3DView;
class TextTab;
class Turning;

/// The player's figure in the store. Wears the goods that he tries on; tabs choose on which of the two sides the figure
/// fights.
class StoreShowView : public BaseObject {
public:
    explicit StoreShowView(const Skin& skin) : BaseObject(skin, true, true) {}

    /// Makes the figure, which holds the given weapon.
    virtual void initData(const std::string& weaponId);

    void changeRole(int32_t roleId);
    void changeWeapon(const std::string& weaponId);
    void updataFashion(const std::vector<int32_t>& adornments);
    void changeWarehouseRole(); // shows the player's own character and weapon, without adornments
    void refreshRole(int32_t roleId, const std::string& weaponId, const std::vector<int32_t>& adornments = {});
    void resetAngle();
    void stopRender();
    void continueRender();
    void destroy() override;

    Ref<Button> btnLeft, btnRight;
    Ref<TextTab> tabRole;
    RECORD(StoreShowView, (BaseObject), (btnLeft, btnRight, tabRole))

protected:
    void built() override;
    Ref<Role3DView> _role;

private:
    void onTeam(int index);

    int32_t _roleId = 0;
    std::string _weaponId;
    std::vector<int32_t> _adornments;
    Ref<Turning> _turning;
};

} // namespace qm
