/*
 * Throws three jets of blood and leaves stains on the ground beneath them. Each of the three keys
 * computes its drops from the elapsed time and stores no state per drop, so the random draws must
 * keep their order from frame to frame. drops() records in testPos where each jet is, and
 * blood2Ground() later searches downwards from above these places.
 */
#include "battle/logic/model/effect/particles/BloodSplashEffect.h"

#include "battle/logic/controller/QMBattleEffectController.h"
#include "battle/logic/controller/QMBattleGameBoxController.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"

#include <numbers>

namespace qm {

struct BloodSplashEffect::Looks {
    Prototype blood1Prototype, blood2Prototype; // large drops and small ones
};

void BloodSplashEffect::artResourceInit() {
    constexpr Colour blood{49 / 255.0, 11 / 255.0, 10 / 255.0};
    perWorker<Looks>() = {
        prototype(10, cells(41), BLENDED, {{0, 1, blood, 0.5}, {4, 1, blood, 1}, {10, 1, blood, 0.4}}),
        prototype(8, cells(41), BLENDED, {{0, 1, blood, 0.5}, {6, 1, blood, 1}, {24, 1, blood, 0.4}}),
    };
}

bool BloodSplashEffect::isOpen() { return QMBattle::getInstance()->gameboxController->getBloodSwitch(false); }

BloodSplashEffect::BloodSplashEffect(const Ref<Node3D>& matchObject3D, const std::optional<Vector3>& attachPosition)
    : KeyframedEffect(matchObject3D, attachPosition) {
    for (int step : {0, 2, 4}) keyAt(step, &BloodSplashEffect::blood1KeyFrame);
    setLife(4 + 24);
}

void BloodSplashEffect::blood1KeyFrame(double keyTime, double time) {
    // Stains come no sooner than 0.4 s into the effect. The keys run with a `time` of their own,
    // hence the sum with `keyTime`, and stained_ lets only the first call past the threshold leave
    // them. testPos then holds places from earlier calls, as this frame's drops come afterwards.
    double stainsAt = 0.4 + *life * 0.2 * random();
    if (!stained_ && keyTime + time > stainsAt) {
        stained_ = true;
        blood2Ground();
    }
    double reach = 230 * time + 30 * random();
    for (int jet = 0; jet < 3; ++jet) {
        double angle = jet * 2 * std::numbers::pi / 3 + random() - 0.5;
        const Vector3 way{std::cos(angle), std::sin(angle), 0.1 + 0.2 * random()};
        drops(jet, way, reach, time, 4, 0.2, 0.2);
        drops(jet, way, reach, time, 2, 0.8, 0.4);
        drops(jet, way, reach, time, 1, 1.2, 0.8);
    }
}

void BloodSplashEffect::drops(int jet, const Vector3& way, double reach, double time, int count, double size,
                              double more) {
    const Looks& looks = perWorker<Looks>();
    auto drop = [&](const Prototype& kind, double lift) {
        Vector3 place = way + Vector3{0, 0, lift};
        for (double* part : {&place.x, &place.y, &place.z}) *part += 0.3 * (0.5 - random());
        place = place * reach;
        double scale = size + more * random();
        put(kind, time, place, scale, random() * 6.28);
        return place;
    };
    for (int i = 0; i < count; ++i) {
        // The large drops' lift is back at 0 after 4 / 12 = 1/3 s, step 10, where their track
        // ends; that of the small ones turns negative after 3 / 16 s.
        drop(looks.blood1Prototype, 4 * time - 12 * time * time);
        // Overwritten by each small drop, so the last one thrown stands for the whole jet.
        testPos[static_cast<size_t>(jet)] = drop(looks.blood2Prototype, 3 * time - 16 * time * time);
    }
}

void BloodSplashEffect::blood2Ground() {
    const QMBattle& battle = *QMBattle::getInstance();
    for (const Vector3& jet : testPos) {
        Vector3 point, normal;
        bool hit =
            battle.world->getCollider(10, 10, 10)
                ->getCollision(position() + jet + Vector3{0, 0, 400}, {0, 0, -600}, point, normal, battle.world->map);
        // Only surfaces that face upwards get a stain; walls, ceilings and misses are skipped.
        if (hit && normal.z > 0) battle.effectController->addBloodstainEffect(point, normal);
    }
}

} // namespace qm
