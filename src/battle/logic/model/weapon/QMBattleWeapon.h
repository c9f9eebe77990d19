#pragma once
#include "battle/logic/model/weapon/IQMBattleWeapon.h"
#include "platform/scene/Vector3.h"
#include "zgamenet/zgame/executor/io/rpc/RPCBattle.h"

class Material;
class Skin;

namespace qm {

class AbilityVO;
class BoxWeaponVO;
class QMBattleAnimation;
class QMBattleSpeedBuff;
class QMBattleWeaponAbility;

/// A weapon in a character's hands: models, ammunition, crosshair and abilities.
class QMBattleWeapon : public Object, public IQMBattleWeapon, public IRPCWeapon {
public:
    explicit QMBattleWeapon(const Ref<QMBattleCharacter>& holdBy);
    ~QMBattleWeapon() override;

    // --- Life cycle ----------------------------------------------------------------------------------------------
    void init(const Ref<WeaponVO>& weaponVO) override;
    void active() override;
    void deactive() override;
    void dispose() override;
    void update(double deltaTime) override;
    virtual void resetState() { restoreAmmo(); }

    // --- Holder and weapon ---------------------------------------------------------------------------------------
    Ref<QMBattleCharacter> holdBy() const override { return _holdBy.lock(); }
    void setHoldBy(const Ref<QMBattleCharacter>& holder) override;
    int32_t holdByBid() const override { return _holdByBid; }
    const Ref<WeaponVO>& vo() const override { return _vo; }
    void setVo(const Ref<WeaponVO>& weaponVO) override { _vo = weaponVO; }
    const Ref<ShowWeaponVO>& voShow() const override { return _voShow; }
    const Ref<QMWeaponSound>& weaponSound() const override { return _weaponSound; }
    /// The weapon's sound as an object of class `Sound`; null if it has another class.
    template <class Sound>
    Ref<Sound> soundAs() const {
        return _weaponSound.template as<Sound>();
    }
    int32_t slot = 0; // the weapon's slot in the holder's package (a set of weapons)

    // --- Abilities -----------------------------------------------------------------------------------------------
    Ref<QMBattleWeaponAbility> createAbility(const Ref<AbilityVO>& abilityVO);
    Ref<QMBattleWeaponAbility> getAbilityByID(int32_t id) const;
    Ref<QMBattleWeaponAbility> getAbilityByName(std::string_view name) const;
    const std::vector<Ref<QMBattleWeaponAbility>>& abilities() const { return _abilities; }
    void turn(bool on, const std::string& action = {});
    void attackOnce(int32_t type = 0) override;
    void fireStopOnce() override {}
    void reloadStopOnce() override {}
    virtual bool checkIfCanFire() { return true; }
    virtual bool checkIfCanReload() { return true; }
    virtual int32_t getCurrentSpecialStat() { return 0; }
    int32_t fireTurn = 0;       // hand that fires: 1 right, 2 left; 0: not a pair of weapons
    int32_t runningFireCnt = 0; // shots of the current burst so far

    // --- Ammunition ----------------------------------------------------------------------------------------------
    int32_t clipBulletsNumber = 1, remainingBulletsNumber = 1; // remaining rounds exclude those in the clip
    int32_t clipCapacity = 0;
    void restoreAmmo();
    /// Shows the rounds in the clip (`cb`) and in reserve (`rb`) on the HUD if the camera follows the holder. The local
    /// player's numbers are also sent to the other players.
    void showBullets(int32_t cb, int32_t rb) override;

    // --- Crosshair -----------------------------------------------------------------------------------------------
    void showSight(int32_t index = -1);
    void hideSight();
    void resetSight();
    double posture() const; // widening of the crosshair by the holder's movement
    void postureExpand(double expandingMultiple) override { _postureMultiple = expandingMultiple; }
    void runningFireExpand(double expandingMultiple) override;

    // --- Animations ----------------------------------------------------------------------------------------------
    void playAnimation(const std::string& anim, double time, bool resetToStart = false, bool loop = false,
                       double fadeTime = 0.1) override;
    void setAnimationTime(double time) override;
    void setAnimationTimePercent(double time);
    void updateAnimation() override;
    bool checkAndInitAnimations(); // returns whether all animations are loaded
    void disposeAnimation();

    // --- Models --------------------------------------------------------------------------------------------------
    const Ref<Node3D>& model() const override { return _model; }
    const Ref<Node3D>& bulletModel() const override { return _bulletModel; }
    void updateModelPosition() override;
    bool updatePosition = true; // whether the model follows the holder
    void initFirstPersonModel(const std::string& name);
    void initThirdPersonModel(const std::string& name);
    void restoreModel();
    void resetAttachPoint(); // attaches `fpModel` and `tpModel` to the holder's hands
    virtual void updateBulletEffect() {}
    bool fakeModel = false; // whether another weapon's model is shown until its own is loaded
    Ref<WeaponVO> fakeModelVO;
    /// The names of the animation sets for arms (`fpAnim`) and body (`tpAnim`) that match the model now shown.
    const std::string &fpAnim() const, &tpAnim() const;
    Ref<Node3D> fpModel, tpModel;
    Ref<Skin> fpFireModel, fpLeftFireModel; // muzzle flashes
    Ref<Skin> tpFireModel;
    void showMuzzleFire(bool left, const std::string& clip); // shows a muzzle flash in first-person view
    void hideMuzzleFire();                                   // hides the flash once it has been seen for a frame
    Ref<QMBattleAnimation> fpAnimation, fpFireEffectAnimation, fpLeftFireEffectAnimation;

    // --- Calls of other players ----------------------------------------------------------------------------------
    int32_t rpcID() const override;
    Ref<IRPCAbility> rpcAbility(int32_t id) const override;
    void setBullets(int32_t clip, int32_t remaining) override;

protected:
    virtual void playFireAnimation();
    double sightSize() const; // size of the crosshair at rest
    void resetFrontSight(double size, double restoreRate, double attackInterval);
    virtual void initSound();
    virtual void initSlot();
    bool isFollowed() const; // whether the first-person camera shows its holder's view
    bool isLocal() const;
    void takeHolderBid();

    int32_t _holdByBid = 0;
    Ref<QMWeaponSound> _weaponSound;
    Ref<Node3D> _model; // the parent of `fpModel` and `tpModel`
    Ref<Node3D> _bulletModel;
    bool _inited = false;                   // whether the models were built
    double _oriSize = -1, _currentSize = 0; // sizes of the crosshair: `_oriSize` at rest, `_currentSize` now

private:
    void initVOShow();
    void initModel();
    void initModels();
    void buildModels(const std::string& shownId, const std::string& ownId);
    int32_t standByID() const;
    void initAbilities();
    void initBurden();
    void addFirstPersonSkin(const Ref<Skin>& skin, const Ref<Material>& material);
    void addSpark(const Ref<Skin>& skin);
    Ref<QMBattleAnimation> newAnimation(const Ref<Skin>& skin) const;
    void addMuzzlePoint();
    static void attachFirstPerson(Skin& skin, const Ref<Node3D>& arms);
    static void attachThirdPerson(Skin& skin, const Ref<Node3D>& body);
    void updateSight(double deltaTime);

    WeakRef<QMBattleCharacter> _holdBy;
    Ref<WeaponVO> _vo;
    Ref<BoxWeaponVO> _voBoxSpecial; // appearance set by the game-box client, a separate program; may be null
    Ref<WeaponVO> _voBoxOrigin;
    Ref<ShowWeaponVO> _voShow;
    std::vector<Ref<QMBattleWeaponAbility>> _abilities;
    Ref<QMBattleSpeedBuff> _burdenSpeedBuff;
    Ref<QMBattleAnimation> _fpLeftAnimation;
    bool _attatchedAnimations = false;
    bool _fireShown = false, _leftFireShown = false;

    /// Every `_attackInterval` ms, the crosshair narrows by the share `_restoreRate` of its size at rest.
    double _restoreRate = -1, _attackInterval = 0;
    double _postureMultiple = 0, _runningFireMultiple = 0;
    bool _runningFireExpanding = false;
};

} // namespace qm
