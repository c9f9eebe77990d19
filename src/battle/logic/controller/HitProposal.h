#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponHitWhatContent.h"

#include <functional>

namespace qm {

class QMBattleCharacter;
class QMBattleLocalPlayer;
class WeaponVO;
struct BulletHit;
struct HitOne;

/// Computes the hits of the local player's shots and proposes them to the server. A shot goes on through bodies and
/// thin walls, weaker each time, until it has lost everything.
class HitProposal {
public:
    using HitWhat = QMBattleWeaponHitWhatContent;

    explicit HitProposal(QMBattleLocalPlayer& shooter);
    ~HitProposal();

    // --- How this attack works -----------------------------------------------------------------------------------
    double lossRate = 0; // share of the damage that is lost at each thing the shot passes
    std::function<int32_t(const HitWhat& what, const QMBattleCharacter& target, double loss)> damageToCharacter;
    std::function<int32_t(const HitWhat& what, double loss)> damageToMonster;
    std::function<void(const HitWhat& what)> onGround; // called for hits on the map; may be null

    void add(const HitRecords& shot);
    /// Proposes the hits to the server. In battles against robots, and on players that this client simulates, hits
    /// count at once. In training they don't count.
    void send();

    // --- For the functions that compute damage -------------------------------------------------------------------
    const Ref<QMBattleCharacter> character;
    const Ref<WeaponVO> weapon; // the weapon in hand, or null
    double distanceTo(const HitWhat& what) const;
    // Factors for the damage: the character's bonus, his level in infection battles, his upgrades in survival battles
    double promotion() const;
    double evilHarm() const, pveHarm() const;

    /// Damage in whole points: the fraction is cut off after each multiplication.
    struct Damage {
        int32_t value = 0;
        Damage& operator*=(double factor);
        void spread(double domain);
    };
    /// Factors for the damage to each part of a body.
    struct PartBonus {
        double head, body, leg;
        double of(const HitWhat& hit) const;
    };

private:
    Ref<HitOne> hitOn(const HitWhat& what, const char* kind, int32_t target, double loss, int32_t damage) const;
    bool hitCharacter(const HitWhat& what, double loss), hitMonster(const HitWhat& what, double loss);

    QMBattleLocalPlayer& player_;
    const int32_t time_;
    const Ref<BulletHit> normal_, npc_; // hits to propose, and hits that count at once
};

} // namespace qm
