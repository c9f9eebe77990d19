#pragma once
#include "battle/logic/controller/QMBattleController.h"
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <array>
#include <map>
#include <optional>
#include <vector>

namespace qm {

struct BattleBeginState;
struct C4Sync;
struct DiscardWeaponRe;
struct DiscardedWeaponsSync;
struct PickUpWeaponRe;
class QMBattleBomb;
class QMBattleLocalWeapon;
class QMBattleMissile;
class QMBattleNetPlayer;
class QMBattleNetWeapon;
class QMBattleWeapon;
class QMDiscardedWeapon;

/// The weapons that nobody holds: on the ground, in flight, and the bomb. The server decides what lies on the ground:
/// dropping and picking up are requests, and nothing changes before its broadcast.
class QMBattleWeaponController : public QMBattleController {
public:
    static constexpr int32_t MAX_NUM_PACKAGES = 5, MAX_NUM_WEAPONS = 5;
    static constexpr double DROPDOWN_DISTANCE = 50, MIN_DISCARD_DISTANCE = 200, CHECK_TIME = 5;
    enum DropKind { PLAIN = 0, EXCHANGE = 1, ON_DEATH = 2, BOMB_DROPPED = 3, BOMB_PLANTED = 4 };

    QMBattleWeaponController();
    ~QMBattleWeaponController() override;
    void init(const Ref<BattleBeginState>& battleBeginState);
    void update(double deltaTime);
    void dispose();

    // --- Requests of the local player ----------------------------------------------------------------------------
    void discardWp(bool doPickUp = false, int32_t pickUpId = -1, bool dead = false, bool plantC4 = false);
    void pickUpWp(int32_t id);
    /// The first weapon on the ground that is within reach and has the same slot as the weapon in hand.
    Ref<QMDiscardedWeapon> getPickableWeapon() const;

    // --- From the server -----------------------------------------------------------------------------------------
    void handleDiscardWpBro(const Ref<DiscardWeaponRe>& data);
    void handlePickUpBro(const Ref<PickUpWeaponRe>& data);
    void handleWpSync(const Ref<DiscardedWeaponsSync>& data);
    void handleC4Sync(const Ref<C4Sync>& data);

    // --- On the ground, by the server's ids ----------------------------------------------------------------------
    void addDiscardedWeapon(int32_t id, const Ref<QMDiscardedWeapon>& weapon);
    void deleteDiscardedWeapon(int32_t id);
    void clearDiscardedWeapons();
    Ref<QMDiscardedWeapon> getWeaponById(int32_t id) const;
    const std::map<int32_t, Ref<QMDiscardedWeapon>>& discardedWeapons() const { return discardedWeapons_; }

    // --- The local player's first loadout, given back at each rebirth --------------------------------------------
    // By package and slot, both from 1, as in the character's `weaponList`
    using Loadout = std::map<int32_t, std::map<int32_t, Ref<QMBattleWeapon>>>;
    void backUpOriginalWeaponList(const Loadout& weaponList);
    void recoverFromChange();
    void clearChangeRecord();

    // --- In flight -----------------------------------------------------------------------------------------------
    // Throwing weapons: adding one twice or removing one that isn't there does nothing. Removed local and net ones go
    // back to their pools.
    void addLocalThrowingWeapon(const Ref<QMBattleLocalWeapon>& weapon);
    void removeLocalThrowingWeapon(const Ref<QMBattleLocalWeapon>& weapon);
    void addNetThrowingWeapon(const Ref<QMBattleNetWeapon>& weapon);
    void removeNetThrowingWeapon(const Ref<QMBattleNetWeapon>& weapon);
    void addThrowingWeapon(const Ref<QMBattleWeapon>& weapon);
    void removeThrowingWeapon(const Ref<QMBattleWeapon>& weapon);
    Ref<QMBattleMissile> popMissile(int32_t type);
    void pushMissile(const Ref<QMBattleMissile>& missile);
    void addMissile(const Ref<QMBattleMissile>& missile);
    void removeMissile(const Ref<QMBattleMissile>& missile);

    const Ref<QMBattleBomb>& bomb() const { return bomb_; }

private:
    struct Rounds {
        int32_t clip, spare, launcher;
    };
    using Slots = std::array<std::array<int32_t, MAX_NUM_WEAPONS + 1>, MAX_NUM_PACKAGES + 1>; // -1: nothing
    static int32_t& at(Slots& slots, int32_t package, int32_t slot);

    // --- Dropping ------------------------------------------------------------------------------------------------
    void discardDead(const Ref<QMBattleWeapon>& weapon);
    DropKind dropKind(const Ref<QMBattleWeapon>& weapon, bool doPickUp, bool plantC4) const;
    void requestDiscard(const Ref<QMBattleWeapon>& weapon, const Vector3& place, DropKind kind, int32_t nextWeapon,
                        int32_t pickUpId) const;

    // --- What the server has decided -----------------------------------------------------------------------------
    void checkDiscardedWeaponPickable(double deltaTime);
    Ref<QMDiscardedWeapon> lay(int32_t id, int32_t wid, const Vector3& place);
    void syncBomb(int32_t holder, const Vector3& place, int32_t state);
    void applyLocalDrop(const DiscardWeaponRe& data, const QMDiscardedWeapon& dropped);
    void localPickUpWeaponOnGround(int32_t id, int32_t wid, const Rounds& rounds);
    void netPickUpWeaponOnGround(int32_t id, int32_t wid, const Ref<QMBattleNetPlayer>& player);
    void localSetNewWeapon(int32_t wid, int32_t slot, int32_t package, const std::optional<Rounds>& rounds = {});

    std::map<int32_t, Ref<QMDiscardedWeapon>> discardedWeapons_;
    Slots originalWeapons_{}, changeRecord_{};
    double checkTimer_ = 0;

    std::vector<Ref<QMBattleLocalWeapon>> localThrowing_;
    std::vector<Ref<QMBattleNetWeapon>> netThrowing_;
    std::vector<Ref<QMBattleWeapon>> throwing_;
    std::map<int32_t, std::vector<Ref<QMBattleMissile>>> idleMissiles_; // by type
    std::vector<Ref<QMBattleMissile>> missiles_;
    Ref<QMBattleBomb> bomb_;
};

} // namespace qm
