#pragma once
#include "battle/logic/model/ability/QMBattleAbility.h"

namespace qm {

class QMBattleCharacter;
class QMBattleWeapon;

/// Something that a weapon can do. Those of the local player's weapons tell the other players when they start and stop.
class QMBattleWeaponAbility : public QMBattleAbility {
public:
    static constexpr const char *AIM = "aim", *FIRE = "fire", *MELEE = "melee", *RELOAD = "reload",
                                *SPECIAL_MELEE = "special_melee", *THROW = "throw_and_explosion", *WARMUP = "warmup",
                                *PLANT = "plant", *MISSILE = "missile";

    /// By the row's name, without `init`; none for an unknown name.
    static Ref<QMBattleWeaponAbility> create(const Ref<AbilityVO>& avo, const Ref<QMBattleWeapon>& weapon);

    explicit QMBattleWeaponAbility(const Ref<QMBattleWeapon>& weapon);
    ~QMBattleWeaponAbility() override;

    void start() override;
    void stop() override;
    Ref<QMBattleWeapon> weapon() const { return _weapon.lock(); }

protected:
    Ref<QMBattleCharacter> holder() const; // or none
    bool isLocal() const;                  // held by the local player
    /// What every call of a weapon's ability names.
    template <class Call>
    Ref<Call> newCall(int32_t functionID) const;
    void sendDamageEffect(const Vector3& startPos, const Vector3& endPos, const Vector3& plane) const;
    void playUpper(const std::string& anim, double seconds, bool resetToStart = false, bool loop = false) const;

private:
    void call(int32_t functionID) const;

    WeakRef<QMBattleWeapon> _weapon;
};

} // namespace qm
