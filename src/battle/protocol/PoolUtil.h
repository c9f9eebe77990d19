#pragma once
#include "platform/core/PerWorker.h"
#include "zgamenet/zgame/executor/io/MStatusArray.h"
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm {

struct QMBattleWeaponHitWhatContent;

/// The small records that a battle uses up in large numbers, one stack of each kind: what came back last goes out
/// first, with the values that it came back with. Give each back once, and keep no reference to it.
class PoolUtil {
public:
    static PoolUtil& instance() { return perWorker<PoolUtil>(); }

    Vector3 createVector3D();
    void restoreVector3D(const Vector3& vector) { vectors_.push_back(vector); }

    Ref<QMBattleWeaponHitWhatContent> createHitWhatContent(); // defined with the record
    void restoreHitWhatContent(const Ref<QMBattleWeaponHitWhatContent>& record) { hitWhats_.push_back(record); }

    Ref<MStatusUnit> createMStatusUnit() { return take(monsterUnits_); }
    void restoreMStatusUnit(const Ref<MStatusUnit>& unit) {
        unit->dispose();
        monsterUnits_.push_back(unit);
    }

    Ref<HitGroundContent> createHitGroundContent() { return take(hitGrounds_); }
    void restoreHitGroundContent(const Ref<HitGroundContent>& record) { hitGrounds_.push_back(record); }

    Ref<StatusUnit> createStatusUnit() { return take(units_); }
    void restoreStatusUnit(const Ref<StatusUnit>& unit) { units_.push_back(unit); }

private:
    template <class T>
    static Ref<T> take(std::vector<Ref<T>>& stack) {
        if (stack.empty()) return make<T>();
        Ref<T> last = std::move(stack.back());
        stack.pop_back();
        return last;
    }

    std::vector<Vector3> vectors_;
    std::vector<Ref<QMBattleWeaponHitWhatContent>> hitWhats_;
    std::vector<Ref<MStatusUnit>> monsterUnits_;
    std::vector<Ref<HitGroundContent>> hitGrounds_;
    std::vector<Ref<StatusUnit>> units_;
};

inline Vector3 PoolUtil::createVector3D() {
    if (vectors_.empty()) return {};
    const Vector3 last = vectors_.back();
    vectors_.pop_back();
    return last;
}

} // namespace qm
