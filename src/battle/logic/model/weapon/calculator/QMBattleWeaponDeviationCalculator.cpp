/*
 * Turns a shot's number within a burst into the direction of its bullet or pellets, and into the
 * kick of the view left in `rotx` and `rotz`. After init, the first patterned shot draws a whole
 * pattern from the weapon's tables, and later shots look up their entry until refreshDeviateCache
 * marks it stale. The kick methods split each entry between view and bullet. Callers read `rotx`,
 * `rotz` and `reachMaxDy` after each shot, since the next one overwrites them.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponDeviationCalculator.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponFireAbility.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "mvc/vo/ability/AbilityVO.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Errors.h"
#include "platform/scene/Camera.h"
#include "platform/services/Random.h"

namespace qm {

namespace {
constexpr int32_t TABLE_SIZE = 30, CYCLE = 12; // rows of recoil tables; longer bursts repeat the last `CYCLE` rows
constexpr double RANGE = 20000;
constexpr double DAMPING = 0.4; // factor on recoil and deviation, except for shotguns

double between(double low, double high) { return low + Random::random() * (high - low); }

/// The table's number at an index; for indexes beyond the end, its last number.
double at(const std::vector<double>& table, int32_t index) {
    return table.empty() ? 0 : table[std::min(static_cast<size_t>(index), table.size() - 1)];
}

void setDirection(Vector3& direction, double yaw, double pitch) {
    // The pitch is measured from the z axis: 0 points straight up, and -pi/2 with yaw 0 gives (0,
    // RANGE, 0). Adding to a negative pitch therefore lifts the shot.
    direction = Vector3{std::sin(yaw) * std::sin(pitch), -std::cos(yaw) * std::sin(pitch), std::cos(pitch)} * RANGE;
}

const Camera& view() { return *QMBattle::getInstance()->cameraController->currentCamera->camera(); }
} // namespace

QMBattleWeaponDeviationCalculator::QMBattleWeaponDeviationCalculator() = default;
QMBattleWeaponDeviationCalculator::~QMBattleWeaponDeviationCalculator() = default;

void QMBattleWeaponDeviationCalculator::init(const Ref<QMBattleWeaponFireAbility>& fireAbility) {
    _ability = fireAbility;
    _vo = castTo<FireAbilityVO>(fireAbility->vo);
    // Shots count from 1, so a clip of 30 needs 31 entries. At least one entry remains, because
    // draw always writes entry 0.
    CACHE_SIZE = std::max(_vo->clipCapacity, 0) + 1;
    refreshDeviateCache();
}

void QMBattleWeaponDeviationCalculator::dispose() {
    _dxCache.clear();
    _dyCache.clear();
    _fCache.clear();
}

const FrontSightVO& QMBattleWeaponDeviationCalculator::sight() const {
    // The ability is held weakly, so it must still be alive whenever a shot is calculated.
    return *_ability.lock()->weapon()->vo()->frontSight;
}

// --- The pattern -------------------------------------------------------------------------------------------------

void QMBattleWeaponDeviationCalculator::refreshDeviateCache() { _isStale = true; }

void QMBattleWeaponDeviationCalculator::draw() {
    // Clears the mark at once, so the pattern stays the same until the next refresh.
    if (!std::exchange(_isStale, false)) return;
    const WeaponCoefficientVO& control = *_vo->weaponCoefficients;
    const double amount = control.basicalQuantity;
    const size_t size = static_cast<size_t>(CACHE_SIZE);
    _dxCache.assign(size, 0);
    _dyCache.assign(size, 0);
    _fCache.assign(size, 1);

    // Entry 0 is the start from which the sideways drift adds up. It takes the table's values
    // without the random factors used below.
    _fCache[0] = Random::random() <= at(_vo->rate, 0) ? 1 : -1;
    _dxCache[0] = GeometryUtil::adjustToOne(at(_vo->dx, 0) * amount);
    _dyCache[0] = GeometryUtil::adjustToOne(at(_vo->dy, 0) * amount);
    keepMaxima(0);

    double side = 1;
    for (size_t i = 1; i < size; ++i) {
        // Rows past the table's end fall back into its last 12: entry 30 uses row 18, 41 uses 29,
        // and 42 uses 18 again.
        int32_t row = static_cast<int32_t>(i);
        while (row >= TABLE_SIZE) row -= CYCLE;
        // The rate is the chance that the drift keeps its direction; otherwise it turns round.
        _fCache[i] = Random::random() <= at(_vo->rate, row) ? _fCache[i - 1] : -_fCache[i - 1];
        _dxCache[i] = drift(i, row, side);
        // Beyond the sideways limits the step is taken the other way, and `side` stays turned for
        // the following shots. The second value gets a new random factor and isn't checked again.
        if (_dxCache[i] > control.x_max || _dxCache[i] < control.x_min) {
            side = -side;
            _dxCache[i] = drift(i, row, side);
        }
        const double kick = at(_vo->dy, row) * amount * between(control.rand_y_min, control.rand_y_max);
        _dyCache[i] = GeometryUtil::adjustToOne(control.overallControlY * kick);
        keepMaxima(i);
    }
}

double QMBattleWeaponDeviationCalculator::drift(size_t index, int32_t row, double side) const {
    const WeaponCoefficientVO& control = *_vo->weaponCoefficients;
    const double step = at(_vo->dx, row) * control.basicalQuantity * between(control.rand_x_min, control.rand_x_max);
    // Sideways recoil adds to the previous entry, unlike the upward kick, which stands alone. With
    // a control of 1, a previous 0.1, a step of 0.02 and a direction of -1, the result is 0.08.
    return GeometryUtil::adjustToOne(control.overallControlX * (_dxCache[index - 1] + side * _fCache[index] * step));
}

void QMBattleWeaponDeviationCalculator::keepMaxima(size_t index) {
    _dxCacheMax = std::max(_dxCacheMax, std::abs(_dxCache[index]));
    _dyCacheMax = std::max(_dyCacheMax, std::abs(_dyCache[index]));
}

/// The index of a shot in the spray pattern. Long bursts repeat the pattern's end.
size_t QMBattleWeaponDeviationCalculator::placeOf(int32_t shot, int32_t cycle) const {
    while (shot >= CACHE_SIZE) shot -= cycle;
    // With 31 entries and a cycle of 12, shot 31 uses entry 19 and shot 43 does too. In a pattern
    // shorter than the cycle, the subtraction can go below 0, and the last entry is taken.
    return static_cast<size_t>(shot < 0 ? CACHE_SIZE - 1 : shot);
}

// --- Shots -------------------------------------------------------------------------------------------------------

void QMBattleWeaponDeviationCalculator::calculateDirection(int32_t n, Vector3& ret, bool randomShoot) {
    reachMaxDy = false;
    // Scattered shots set their own kick and use no pattern, so they also skip the damping below.
    if (randomShoot) return scatter(ret);
    draw();
    const size_t shot = placeOf(n, CYCLE);
    const double pitch = view().rotationX + kickUp(_dyCache[shot]) * DAMPING;
    const double yaw = view().rotationZ - kickAside(_dxCache[shot]) * DAMPING;
    // kickUp and kickAside have just written the full kick, so it can be damped only after both
    // calls.
    rotx *= DAMPING;
    rotz *= DAMPING;
    // An arc sine of a value outside -1 to 1 gives NaN, which would spoil the view's rotation.
    if (std::isnan(rotx) || std::isnan(rotz)) throw Error("Error doudong");
    setDirection(ret, yaw, pitch);
}

/// Moves the view up by the recoil, but no further than the crosshair's limit. Returns the rest of the recoil, which
/// moves only the bullet.
double QMBattleWeaponDeviationCalculator::kickUp(double dy) {
    // With a maximum of 0.05 and `s2` of 0.6 the bound is 0.03. A recoil of 0.04 then turns the
    // view by asin(0.03) and the bullet by a further asin(0.01).
    const double bound = _dyCacheMax * sight().s2;
    reachMaxDy = dy > bound;
    rotx = std::asin(reachMaxDy ? bound : dy);
    return reachMaxDy ? std::asin(dy - bound) : 0;
}

/// Does the same as `kickUp` for sideways recoil, in both directions.
double QMBattleWeaponDeviationCalculator::kickAside(double dx) {
    // The bound takes the sign of `dx`, so the rest points the same way: -0.05 with a bound of
    // -0.03 leaves -0.02.
    const double bound = std::copysign(_dxCacheMax * sight().s1, dx);
    const bool beyond = std::abs(dx) > std::abs(bound);
    rotz = -std::asin(beyond ? bound : dx);
    return beyond ? std::asin(dx - bound) : 0;
}

void QMBattleWeaponDeviationCalculator::scatter(Vector3& ret) {
    const auto angle = [] {
        const double off = (Random::random() - 0.5) * 0.1;
        // Pushes the offset away from zero, so its size is between 0.05 and 0.1 and no such shot
        // goes exactly where the holder aims.
        return std::asin(off + (off >= 0 ? 0.05 : -0.05)) * DAMPING;
    };
    const Ref<QMBattleCharacter> holder = _ability.lock()->weapon()->holdBy();
    const double yaw = holder->model->rotationZ - angle();
    const double pitch = -GeometryUtil::toRad(holder->rotateX) - angle();
    rotx = 0.012;
    rotz = 0;
    setDirection(ret, yaw, pitch);
}

void QMBattleWeaponDeviationCalculator::calculateShotGunDirections(int32_t n, int32_t count,
                                                                   std::vector<Vector3>& ret) {
    draw();
    // Tables of up to 16 rows repeat only their last 6 entries.
    const size_t shot = placeOf(n, _vo->dx.size() <= 16 ? 6 : CYCLE);
    const double yaw = view().rotationZ, pitch = view().rotationX + kickUp(_dyCache[shot]);
    // Replaces what kickUp has just set. `rotx` keeps its undamped value.
    reachMaxDy = false;
    rotz = 0;
    // The spread widens up to entry 5: a range of 0.1 and a variety of 0.02 give 0.2 from there
    // on.
    const double spread = _vo->shotgunRange + _vo->shotgunRangeVariety * std::min(static_cast<int32_t>(shot), 5);
    const auto angle = [&] { return std::asin(GeometryUtil::adjustToOne((Random::random() - 0.5) * spread)); };
    for (int32_t i = 0; i < count; ++i) {
        const double aside = angle(), up = angle();
        // `ret` must already hold at least `count` vectors, because `at` throws beyond its end.
        setDirection(ret.at(static_cast<size_t>(i)), yaw + aside, pitch + up);
    }
}

} // namespace qm
