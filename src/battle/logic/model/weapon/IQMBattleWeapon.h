#pragma once
#include "platform/core/Ref.h"

#include <string>

class Node3D;

namespace qm {

class QMBattleCharacter;
class QMWeaponSound;
class ShowWeaponVO;
class WeaponVO;

/// The public interface of weapons in a character's hands.
class IQMBattleWeapon {
public:
    virtual ~IQMBattleWeapon() = default;

    virtual void init(const Ref<WeaponVO>& weaponVO) = 0;
    virtual void active() = 0;   // called when the holder takes the weapon in hand
    virtual void deactive() = 0; // called when the holder puts the weapon away
    virtual void dispose() = 0;
    virtual void update(double deltaTime) = 0;
    virtual void updateAnimation() = 0;
    virtual void updateModelPosition() = 0;

    virtual void attackOnce(int32_t type = 0) = 0;
    virtual void fireStopOnce() = 0;
    virtual void reloadStopOnce() = 0;
    virtual void playAnimation(const std::string& anim, double time, bool resetToStart = false, bool loop = false,
                               double fadeTime = 0.1) = 0;
    virtual void setAnimationTime(double time) = 0;

    // --- Widening of the crosshair -------------------------------------------------------------------------------
    virtual void postureExpand(double expandingMultiple) = 0;
    virtual void runningFireExpand(double expandingMultiple) = 0;

    virtual Ref<QMBattleCharacter> holdBy() const = 0; // null once the weapon has been thrown
    virtual void setHoldBy(const Ref<QMBattleCharacter>& holder) = 0;
    virtual int32_t holdByBid() const = 0; // id of the last holder
    virtual const Ref<WeaponVO>& vo() const = 0;
    virtual void setVo(const Ref<WeaponVO>& weaponVO) = 0;
    virtual const Ref<ShowWeaponVO>& voShow() const = 0;
    virtual const Ref<Node3D>& model() const = 0;
    virtual const Ref<Node3D>& bulletModel() const = 0; // the model of ejected shells; may be null
    virtual const Ref<QMWeaponSound>& weaponSound() const = 0;
};

} // namespace qm
