#pragma once
#include "battle/protocol/GrenadeFlight.h"
#include "platform/core/Ref.h"

#include <string>

class Node3D;

namespace qm {

class BioGrenadeTraceEffect;
class QMBattleCharacter;
class QMBioGrenadeSound;
class WeaponVO;

/// The projectile that infected characters spit. It flies like a grenade, bounces only off the map, and then bursts.
class QMBattleEvilJetWeapon : public Object {
public:
    QMBattleEvilJetWeapon();
    ~QMBattleEvilJetWeapon() override;

    void initModel(const std::string& id);
    void startThrowing();
    void requestThrowing(); // asks the server for the throw without starting it
    void update(double deltaTime);
    void show();
    void hide();
    void dispose();

    Ref<QMBattleCharacter> holdBy() const { return _holdBy.lock(); }
    void setHoldBy(const Ref<QMBattleCharacter>& holder) { _holdBy = holder; }
    const std::string& modelId() const { return _modelId; }
    const Ref<Node3D>& model() const { return _model; }
    bool isRunning() const { return _isRunning; }

private:
    void explode();
    void harm(const Vector3& point) const; // harms the local player if near

    Ref<Node3D> _model;
    std::string _modelId;
    WeakRef<QMBattleCharacter> _holdBy;
    Ref<WeaponVO> _vo;
    GrenadeFlight _flight;
    double _explosionTimer = 0; // ms since the launch
    bool _isRunning = false;
    Ref<QMBioGrenadeSound> _weaponSound;
    Ref<BioGrenadeTraceEffect> _effect;
};

} // namespace qm
