#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/scene/Vector3.h"

#include <string_view>
#include <vector>

class Node3D;

namespace qm {

class QMBattleCamera;
class QMBattleCharacter;
class QMBattleFirstPersonCamera;
class QMBattleHoverCamera;
class QMBattleNetPlayer;
class ToolConfig;

/// The battle's two cameras: one sees through a character's eyes, the other hovers around a teammate or the place where
/// the player died.
class QMBattleCameraController : public QMBattleController {
public:
    static constexpr std::string_view FIRSTPERSON = "firstperson", HOVER = "hover";

    QMBattleCameraController();
    ~QMBattleCameraController() override;
    void init(const Ref<ToolConfig>& config);
    void reset();
    void update(double deltaTime);
    void buildDrawUnits(); // for all that the camera sees, except a body in which it stands
    void dispose();

    // --- Which camera --------------------------------------------------------------------------------------------
    void setCameraType(std::string_view type);
    bool isHovering() const;
    Ref<QMBattleCamera> currentCamera;
    Ref<QMBattleFirstPersonCamera> firstpersonCamera;
    Ref<QMBattleHoverCamera> hoverCamera;

    // --- Whom it follows -----------------------------------------------------------------------------------------
    Ref<QMBattleCharacter> fpTarget() const; // whom the first-person camera follows
    void setFistPersonTarget(const Ref<QMBattleCharacter>& player);
    Ref<QMBattleNetPlayer> hoverTarget() const { return _hoverTarget.lock(); }
    bool onChangeHoverTarget(); // to the next living partner
    void relocateHoverCamera(const Vector3& pos);
    void resetHoverCamera();

    // --- Settings ------------------------------------------------------------------------------------------------
    void onResize();
    void resetResolution(int32_t viewLevel, double width, double height);
    void setQuality(int32_t quality);
    void setBrightness(int32_t brightness);

private:
    void followHoverTarget();
    std::vector<Ref<Node3D>> watchedBody() const;
    void guardPose();
    void sendStatus();

    WeakRef<QMBattleNetPlayer> _hoverTarget;
    std::vector<WeakRef<QMBattleNetPlayer>> _hoverTargets; // partners to watch next
    int32_t _statusCount = 1;
};

} // namespace qm
