#pragma once
#include "battle/logic/model/ability/QMBattleAbility.h"

namespace qm {

class QMBattleCharacter;
class QMBattleWeapon;

/// Something that a weapon can do. Abilities of the local player's weapons notify the other players when they start and
/// stop.
class QMBattleWeaponAbility : public QMBattleAbility {
public:
    static constexpr const char *AIM = "aim", *FIRE = "fire", *MELEE = "melee", *RELOAD = "reload",
                                *SPECIAL_MELEE = "special_melee", *THROW = "throw_and_explosion", *WARMUP = "warmup",
                                *PLANT = "plant", *MISSILE = "missile";

    /// Creates the ability that the table row names, without calling `init`. Null for unknown names.
    static Ref<QMBattleWeaponAbility> create(const Ref<AbilityVO>& avo, const Ref<QMBattleWeapon>& weapon);

    explicit QMBattleWeaponAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponAbility() override;

    void start() override;
    void stop() override;
    Ref<QMBattleWeapon> weapon() const { return _weapon.lock(); }

protected:
    QMBattleWeapon& held() const { return *_weapon.lock(); }
    Ref<QMBattleCharacter> holder() const; // null while a thrown weapon is in the air
    QMBattleCharacter& hero() const { return *holder(); }
    bool isLocal() const; // whether the local player holds the weapon

    /// Notify the other players if the local player holds the weapon.
    void call(int32_t functionID) const;
    void callEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) const;
    void callReload(int32_t functionID) const;

    /// Play clips: `playHands` on arms and weapon, `playBody` on the upper body while the holder lives.
    void playHands(const std::string& anim, double seconds, bool resetToStart, bool loop = false,
                   double fadeTime = 0.1) const;
    void playBody(const std::string& anim, double seconds, bool reset = false, bool loop = false) const;
    void leaveState(const std::string& state) const;        // makes the holder idle if in this state
    Vector3 place() const;                                  // the weapon's position
    static void countDown(double& timer, double deltaTime); // `timer`: in ms; stops at 0

    // --- Shots requested by other players' clients, maybe before the weapon can fire again -----------------------
    bool delayIfEarly(); // while the weapon can't fire yet, remembers the shot and returns true
    void fireLate();     // fires the remembered shot once the weapon can fire again, even after a call of `stop`
    void forgetCalls();
    bool shotWaits = false; // whether a shot is remembered

private:
    template <class Call>
    Ref<Call> newCall(int32_t functionID) const;

    WeakRef<QMBattleWeapon> _weapon;
};

} // namespace qm
