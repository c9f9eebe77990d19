#pragma once
#include "battle/logic/model/character/IQMBattleCharacter.h"

#include "constants/BattleConstants.h"

#include <unordered_map>

class Sprite3D;
class Material;
class ParticleEffect;
class SkinCollider;

namespace qm {

class AbilityVO;
class BattleAdornment;
class CharacterVO;
class EvilVO;
class PlayerBattleVO;
class QMBattleAnimation;
class QMBattleBodyAnimation;
class QMBattleBuff;
class QMBattleCharacterAbility;
class QMBattleCharacterMoveAbility;
class QMBattleNameplateHealth;
class QMBattleNetPlayer;
class StateMachine;
class VipVO;

/// The character of every player in a battle: a root model with first-person arms and a third-person body below it, the
/// values of its role, state machines for hands and legs, weapons, abilities and buffs. Monsters have a separate class.
class QMBattleCharacter : public IQMBattleCharacter {
public:
    // --- States of hands and legs --------------------------------------------------------------------------------
    static constexpr const char *STATE_IDLE = "idle", *STATE_RUN = "run", *STATE_JUMP = "jump", *STATE_DIE = "die",
                                *STATE_ATTACK = "attack", *STATE_DEPLOY = "deploy", *STATE_RELOAD = "reload",
                                *STATE_WARMUP = "warmup", *STATE_NOT_HELD = "not_held", *STATE_ATTACKED = "attacked",
                                *STATE_SPECIAL_ATTACK = "special_attack";
    // --- Slots of a package (a set of weapons) -------------------------------------------------------------------
    static constexpr int32_t PACKAGE_SLOT_PRIMARY = 1, PACKAGE_SLOT_SECONDARY = 2, PACKAGE_SLOT_MELEE = 3,
                             PACKAGE_SLOT_GRENADE = 4, PACKAGE_SLOT_BOMB = 5, PACKAGE_SLOT_FLASH = 6,
                             PACKAGE_SLOT_SMOKE = 7, PACKAGE_SLOT_NUM = 7;
    static constexpr double TP_SCALE = 0.93; // scale of the third-person body

    explicit QMBattleCharacter(const Ref<IQMBattlePlayer>& belongTo);
    ~QMBattleCharacter() override;

    // --- Life in the battle --------------------------------------------------------------------------------------
    virtual void init(const Ref<PlayerBattleVO>& playerBattleVO); // called again after a change of type or side
    virtual void update(double deltaTime);                        // `deltaTime`: in units of 50 ms
    void dispose() override;

    // --- Identity; type 1: human, 2 and 3: infected --------------------------------------------------------------
    int32_t type = CharacterConstants::TYPE_HUMAN;
    bool isEvil() const { return CharacterConstants::isEvil(type); }
    int32_t characterRoleID = 0, evilRoleID = 0; // 0: the role that the player has chosen
    Ref<CharacterVO> characterVO;
    Ref<EvilVO> evilVO;
    void changeType(int32_t type);
    void changeRole(int32_t id, int32_t type, int32_t hp, int32_t armor);
    virtual void changeSide();

    // --- Health --------------------------------------------------------------------------------------------------
    int32_t maxHp = 0;
    bool isDead = false;
    void writeHp(int32_t hp); // applies a value from the server, and raises the maximum to it if need be
    void evilAbilityUpgrade(int32_t level, int32_t maxHp, int32_t hp) override;
    void evilHpRecover(int32_t hp);
    void personalRecover(int32_t hp) override;
    double damageProtection = 1; // factor of the damage taken
    double damagePromotion = 0;  // percentage added to the damage dealt
    double baohuwuqi = 0;        // not 0: it keeps its weapon when it dies

    // --- Motion --------------------------------------------------------------------------------------------------
    double speed() const; // world units per 50 ms, with all factors
    double speedPlus = 1; // factor from buffs
    double hangTime = 0;  // duration of a jump, ms
    double squatMoveCoefficient = 0, fallHarmCoefficient = 0, standardBurden = 0;
    double deltaRotZ = 0; // angle from the direction of its view to that of its movement
    double turnAngle = 0, turnDiff = 0;
    double curDeltaX = 0, curDeltaY = 0; // the last input that turns the view
    bool pullByForce = false;            // whether an electric grenade is pulling it
    Vector3 pullDir, pullTarget;
    int32_t pullSpeed = 0;
    std::unordered_map<WeakRef<QMBattleNetPlayer>, double> distancesToOthers; // squared
    void beRepelled(const Vector3& direction);
    void pullBack(double x, double y, double z);
    double getEyeHeight() const;
    double getCurrentSquatHeight() const { return sizeSquatHeight; }
    bool isJumping() const override;
    void setIsJumping(bool jumping);
    bool isMoving() const override;
    void setIsMoving(bool moving);
    bool isSquatingDown() const override;
    void setIsSquatingDown(bool squating);
    Vector3 curMoveSpeed() const override;

    // --- Time for planting and defusing the bomb, in ms ----------------------------------------------------------
    bool hasC4Tool = false;
    int32_t plantTime() const { return hasC4Tool ? 2500 : 5000; }
    int32_t unpackTime() const { return hasC4Tool ? 3500 : 7000; }

    // --- States --------------------------------------------------------------------------------------------------
    // Requests for a new state are ignored if the state machines don't allow the change.
    const std::string& state() const; // the state of the hands
    const std::string& lowerState() const;
    void setState(const std::string& state);
    bool canChangeStateTo(const std::string& state) const;
    bool canChangeLowerStateTo(const std::string& state) const;
    void startIdle() { setState(STATE_IDLE); }
    void startRun() { setState(STATE_RUN); }
    void startLowerIdle();
    void startLowerRun();
    void startJump();
    void startDie();
    virtual void die(const std::string& animType);
    std::string animType() const override { return {}; }

    // --- Clips ---------------------------------------------------------------------------------------------------
    bool attatchedAnimations = false; // whether the clips for the current weapon are loaded for all parts of the body
    void checkAndInitAnimations();
    // Calls for a clip that is already playing are cheap and do nothing, unless they ask to start it again.
    void playAnimation(const std::string& index, double time, bool resetToStart = false, bool loop = false,
                       double fadeTime = 0.1) override;
    void playUpperAnimation(const std::string& type_suffix, const std::string& index, double time, bool reset = false,
                            bool loop = false) override;
    void playLowerAnimation(const std::string& index, double time, bool reset = false, bool loop = false) override;
    void addWeaponAnimation(const std::string& /*clip*/) {}
    /// "_" and the third-person animation name of the current weapon; "" without one.
    const std::string& upperSuffix() const;

    // --- Weapons -------------------------------------------------------------------------------------------------
    int32_t lastWeapon() const { return _lastWeapon; } // slot of the weapon held before
    /// Throwables by package and slot: `weaponClipCapacity` is the maximum, `weaponClipNumber` the number left.
    std::map<int32_t, std::map<int32_t, int32_t>> weaponClipCapacity, weaponClipNumber;
    int32_t curWeaponPacIndex() const override { return 1; }
    int32_t getWeaponIndexById(int32_t wId) const override;
    Ref<QMBattleWeapon> bombWeapon() const override { return {}; }
    virtual Ref<QMBattleWeapon> getWeapon(int32_t /*slot*/) const { return {}; }
    virtual Ref<QMBattleWeapon> getNextWeapon() const { return {}; }
    Ref<QMBattleWeapon> getNextWeaponExceptCurrent() const override { return {}; }
    Ref<QMBattleWeapon> getDiscardWeapon() const override { return {}; }
    void addWeaponClipCapacity(int32_t slot, int32_t n);
    void changeWeapon(int32_t weaponID) override;
    void changePack(int32_t /*prePackIndex*/, int32_t /*nextPackIndex*/) override {}
    int32_t canChangePackgeTo(int32_t /*index*/) override { return 0; }
    void proposeChangeWeapon(int32_t /*weaponId*/) override {}
    void proposeChangeWeaponIndex(int32_t /*weaponIndex*/) override {}
    void proposeChangeWeaponSlot(int32_t /*slot*/) override {}
    void proposeChangeWeaponPack(int32_t /*packIndex*/) override {}
    void proposeDiscardWeapon() override {}
    void setWeaponUsed() override {}
    void createNewThrowingWeapon(const Ref<WeaponVO>& /*weaponVO*/) override {}
    void setupHitPropose(const HitWhats& /*hitWhat*/, int32_t /*attackType*/ = 0) override {}
    void setupShotgunHitPropose(const std::vector<HitWhats>& /*hitWhats*/, int32_t /*attackType*/ = 0) override {}

    // --- Abilities, switched by input actions: "forward", "jump", "normal", "reload", "skill" ... ----------------
    std::vector<int32_t> banAbilities; // ids of the abilities that the next `init` doesn't create
    Ref<QMBattleCharacterAbility> createAbility(const Ref<AbilityVO>& abilityVO);
    Ref<QMBattleCharacterAbility> getAbilityByName(const std::string& name) const;
    Ref<QMBattleCharacterAbility> getAbilityByID(int32_t id) const;
    void turn(bool on, const std::string& action);       // switches the character's own abilities on or off
    void turnAction(bool on, const std::string& action); // switches abilities of character and weapon on or off
    void proposeShot() override;
    void stopShot() override { turnAction(false, ActionConstants::ACTION_NORMAL); }
    void proposeReload() override { turnAction(true, ActionConstants::ACTION_RELOAD); }

    // --- Buffs ---------------------------------------------------------------------------------------------------
    std::vector<Ref<QMBattleBuff>> buffs;
    void addBuff(const Ref<QMBattleBuff>& buff); // restarts the buff if it is already active
    void removeBuff(const Ref<QMBattleBuff>& buff);
    void updateBuff(double deltaTime);

    // --- Bodies --------------------------------------------------------------------------------------------------
    Ref<Node3D> fpModel, tpModel; // first-person arms and third-person body, children of `model`
    Ref<Material> tpMaterial, invincibleMaterial;
    std::vector<Ref<SkinCollider>> tpColliders;
    std::vector<Ref<QMBattleAnimation>> fpAnimation;
    std::vector<Ref<QMBattleBodyAnimation>> tpUpperBodyAnimation, tpLowerBodyAnimation;
    std::string modelEvilName;
    Ref<Sprite3D> nameBoard;
    bool hasReborn = false; // false until the first spawn: neither arms nor body are shown
    virtual bool canBeSeenBehindWall() const { return _canBeSeenBehindWall; }
    virtual void setCanBeSeenBehindWall(bool seen) { _canBeSeenBehindWall = seen; }
    void checkAndInitModels(const Ref<PlayerBattleVO>& playerBattleVO);
    void restoreModel();
    virtual void startInvincibility();
    virtual void endInvincibility();
    void startFlash() { _isFlashing = true; }
    void endFlash();
    virtual void resetNameboard() {}
    virtual void setNameBoardText(const std::string& /*text*/) {}

    bool getRadioGender() const override;
    void painting() override {}
    void playKillSound(int32_t /*status*/, int32_t /*jishacishu*/) override {}

protected:
    // --- Parts of `init`, in this order --------------------------------------------------------------------------
    void initConfig();
    void initAbilities();
    virtual void initModel(const Ref<PlayerBattleVO>& playerBattleVO);
    void initAnimations();
    void initSound();
    virtual void initWeapons(const Ref<PlayerBattleVO>& playerBattleVO);
    void initBonusEffects(const Ref<PlayerBattleVO>& playerBattleVO);
    void initHightLight();
    void initAdornments(const HashMap<Ref<BattleAdornment>>& adornments);
    // --- Disposal ------------------------------------------------------------------------------------------------
    void disposeSound();
    virtual void disposeModel();
    virtual void disposeWeapons() {}
    void disposeAbilities();
    void disposeAdornments();

    // --- Parts of `update`, in this order ------------------------------------------------------------------------
    void updateAnimation();
    void updateSight();
    void updateState(double deltaTime);
    void updateAnimator();
    void updateLowerAnimator();
    void updateAbilities(double deltaTime);
    void updateWeapon(double deltaTime);
    void updatePlugin(double deltaTime);
    void updateVisible();

    // --- Called on entering a state ------------------------------------------------------------------------------
    virtual void onIdle() {}
    virtual void onJump() {}
    virtual void onRun() {}
    virtual void onDie() {}
    virtual void onAttack();
    virtual void onDeploy();
    virtual void onNotHeld() {}
    virtual void onReload();
    virtual void onWarmup() {}
    virtual void onAttacked();

    bool isFollowed() const;    // whether the first-person camera shows its view
    bool isLocalPlayer() const; // whether it belongs to the local player
    Ref<PlayerBattleVO> playerBattleInfo() const;
    void sendHp(bool heal = false) const; // updates the HUD
    void showBodies(bool arms);           // true: shows the arms; false: shows the body with its adornments
    void addEffect(const Ref<ParticleEffect>& effect, const Vector3& offset) const; // `offset`: from its feet
    static void wear(const Ref<Node3D>& body, const Ref<Material>& material);       // sets the material; null: none
    void playDeath(const std::string& animType);                                    // on the third-person body
    void deactiveAbilities();
    static Ref<WeaponVO>* throwableOf(PackageVO& package, int32_t slot); // null if the slot isn't for throwables
    /// Makes each animation use the clip set with this suffix. Returns false if a set isn't loaded, or if there are no
    /// animations.
    template <class Player>
    static bool attach(const std::vector<Ref<Player>>& players, const std::string& suffix) {
        for (const Ref<Player>& player : players)
            if (!player->Attach(player->animationConfig + suffix)) return false;
        return !players.empty();
    }

    int32_t _lastWeapon = 0;
    Ref<QMBattleCharacterMoveAbility> _move; // its move ability; may be null
    Ref<QMBattleNameplateHealth> _nameplate; // the health bar above infected characters

private:
    void buildStates();
    void changeBody(); // removes the weapons and sets the character up again
    void initModels();
    void initFirstPersonModel();
    void initThirdPersonModel();

    Ref<StateMachine> _characterSM, _characterLowerSM;
    double _stateDeployTimer = 0, _beingAttackedTimer = 0; // ms
    std::vector<Ref<QMBattleCharacterAbility>> _abilities; // names and ids are unique

    Ref<Material> _fpMaterial;
    bool _fakeModel = false; // whether a default body is shown because the player's own isn't loaded yet
    bool _inited = false;    // whether the arms and the body for the current role are set up
    bool _canBeSeenBehindWall = false;
    bool _isFlashing = false;
    double _flashTimer = 0; // ms
    int32_t _flashStatus = 0;
    mutable std::string _upperSuffix; // the last result of `upperSuffix`
    std::string _armsSuffix;
};

} // namespace qm
