#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ModelView;
class PlayerVO;

/// A player's figure with weapon and adornments, or a weapon alone. Both can be turned. Lengths are in the units of
/// `ModelView`.
class Role3DView : public BaseObject {
public:
    static constexpr int32_t WEAPON_MODE = 1, ROLE_MODE = 2;

    /// If `frameNum` is above 0, that many frames are rendered once and then played in a loop.
    Role3DView(const Ref<PlayerVO>& player, const std::string& weaponId, int32_t mode = ROLE_MODE,
               int32_t frameNum = 90, int32_t width = 300, int32_t height = 300, double cameraDist = 170,
               double viewScale = 0.55);

    /// `adornments`: their ids, -1 for an empty place. Without headgear, the figure wears that of its team.
    void refreshRole(int32_t roleId, const std::string& weaponId, const std::vector<int32_t>& adornments = {});
    void setTeam(int32_t team); // 1 or 2

    // --- Turning -------------------------------------------------------------------------------------------------
    bool rotate = false;    // whether the model keeps turning by itself
    bool clockwise = false; // direction in which `rotate` turns
    double rotZ() const;    // radians
    void setRotZ(double angle);
    void resetAngle(); // back to the initial angle

    // --- Drawing -------------------------------------------------------------------------------------------------
    void stopRender(); // the last picture stays
    void continueRender();
    void advance() override;
    void destroy() override;

private:
    void dress();

    int32_t _mode, _frameNum, _roleId, _team = 1;
    std::vector<int32_t> _adornments;
    Ref<ModelView> _view;
};

} // namespace qm
