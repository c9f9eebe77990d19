#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <vector>

namespace qm {

class FireAbilityVO;
class FrontSightVO;
class QMBattleWeaponFireAbility;

/// The spray pattern of a gun, chosen at random for each burst. Recoil first moves the view; beyond a limit, it moves
/// only the bullets.
class QMBattleWeaponDeviationCalculator : public Object {
public:
    QMBattleWeaponDeviationCalculator();
    ~QMBattleWeaponDeviationCalculator() override;

    void init(const Ref<QMBattleWeaponFireAbility>& fireAbility);
    void dispose();
    void refreshDeviateCache(); // called after each burst; the next shot then chooses a new pattern

    /// Stores the direction of a burst's n-th shot (from 1) in `ret`, as a vector of length 20000.
    void calculateDirection(int32_t n, Vector3& ret, bool randomShoot);
    void calculateShotGunDirections(int32_t n, int32_t count, std::vector<Vector3>& ret);

    int32_t CACHE_SIZE = 31;

    // --- How the last shot kicks the view, in radians ------------------------------------------------------------
    double rotx = 0, rotz = 0;
    bool reachMaxDy = false;

private:
    void draw();
    double drift(size_t index, int32_t row, double side) const;
    void keepMaxima(size_t index);
    size_t placeOf(int32_t shot, int32_t cycle) const;
    void scatter(Vector3& ret);
    double kickUp(double dy);
    double kickAside(double dx);
    const FrontSightVO& sight() const;

    WeakRef<QMBattleWeaponFireAbility> _ability;
    Ref<FireAbilityVO> _vo;
    bool _isStale = true;
    std::vector<double> _dxCache, _dyCache;
    std::vector<int32_t> _fCache;            // direction of the sideways drift, 1 or -1
    double _dxCacheMax = 0, _dyCacheMax = 0; // largest recoil in all patterns so far
};

} // namespace qm
