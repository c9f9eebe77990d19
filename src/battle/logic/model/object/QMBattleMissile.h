#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

class Skin;

namespace qm {

class IQMBattleWeapon;
class QMBattleCharacter;
class QMRegularGrenadeSound;
struct HitOne;

/// The projectile of a rocket launcher. It flies under gravity, and explodes near a participant, on contact with the
/// map, or when its time is up. The weapon controller then keeps it for reuse. Only the shooter's client reports hits.
class QMBattleMissile : public Object {
public:
    explicit QMBattleMissile(int32_t type);
    ~QMBattleMissile() override;
    void init();

    /// Launches the missile. `speed`: in units per 30th of a second. `life`: milliseconds until it explodes.
    void active(const Vector3& position, const Vector3& speed, double life);
    void deactive();
    void update(double deltaTime);

    int32_t type() const { return _type; }
    Ref<Skin> model;
    Ref<IQMBattleWeapon> weapon; // the weapon that launched it; may be null
    Ref<QMBattleCharacter> belongTo;
    double damage = 0;

protected:
    virtual void initModel();
    virtual void updateFly(double deltaTime);
    virtual bool calcPlayers(); // whether another participant is close
    virtual void updateTimer(double deltaTime);
    virtual void explosion();

private:
    static bool inReach(const QMBattleCharacter& character, const Vector3& point, double reach);
    void proposeHits(const Vector3& point);
    void proposeHit(int32_t target, const Vector3& point);

    const int32_t _type;
    std::string _name;
    Ref<QMRegularGrenadeSound> _sound;
    Vector3 _currentSpeed;
    double _explosionTimer = 0;
    bool _isFlying = false, _isActive = false;
    double _range = 10, _damageRange = 200;
};

} // namespace qm
