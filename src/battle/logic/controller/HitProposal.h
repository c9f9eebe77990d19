#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

#include <functional>

namespace qm {

class QMBattleCharacter;
class QMBattleLocalPlayer;
class WeaponVO;
struct BulletHit;
struct HitOne;

/// Turns what the local player's shots met into hits, and proposes them. A shot goes on through bodies and thin walls,
/// weaker each time, until it has lost everything.
class HitProposal {
public:
    using HitWhat = QMBattleWeaponHitWhatContent;

    explicit HitProposal(QMBattleLocalPlayer& shooter);
    ~HitProposal();

    // --- How this attack works -----------------------------------------------------------------------------------
    double lossRate = 0; // lost to each thing that it passes
    std::function<int32_t(const HitWhat& what, const QMBattleCharacter& target, double loss)> damageToCharacter;
    std::function<int32_t(const HitWhat& what, double loss)> damageToMonster;
    std::function<void(const HitWhat& what)> onGround; // or none

    void add(const HitRecords& shot);
    /// To the server. Where there is none, and for targets that this client simulates, they count at once.
    void send();

    // --- For the damage ------------------------------------------------------------------------------------------
    const Ref<QMBattleCharacter> character;
    const Ref<WeaponVO> weapon; // in hand, or none
    double distanceTo(const HitWhat& what) const;
    double promotion() const; // factors
    double evilHarm() const, pveHarm() const;

    /// Damage is whole: every factor cuts the fraction.
    struct Damage {
        int32_t value = 0;
        Damage& operator*=(double factor);
        void spread(double domain);
    };
    /// What one part of a body takes more or less than another.
    struct PartBonus {
        double head, body, leg;
        double of(const HitWhat& hit) const;
    };

private:
    Ref<HitOne> hitOn(const HitWhat& what, const char* kind, int32_t target, double loss, int32_t damage) const;
    bool hitCharacter(const HitWhat& what, double loss), hitMonster(const HitWhat& what, double loss);

    QMBattleLocalPlayer& player_;
    const int32_t time_;
    const Ref<BulletHit> normal_, npc_; // to propose, and to count at once
};

} // namespace qm
