#pragma once
#include "battle/logic/model/effect/QMBattleNameplate.h"

class Material;

namespace qm {

/// A plate with a health bar that fills and empties smoothly, and blinks while its owner heals.
class QMBattleNameplateHealth : public QMBattleNameplate {
public:
    void init() override;
    void update(double deltaTime) override;
    void dispose() override;
    void resize(double dis) override;

    void setBloodWidth(double share);               // `share`: of the whole bar
    void setBloodMaterial(const std::string& name); // `name`: of an effect texture
    bool wink() const { return wink_; }
    void setWink(bool wink);

private:
    void blink(double deltaTime);
    void fill(double deltaTime);

    Ref<Sprite3D> bar_;
    Ref<Material> red_, green_;
    bool wink_ = false;
    double winkTime_ = 0, fillTime_ = 0;         // milliseconds
    double target_ = 1, current_ = 1, last_ = 1; // shares of the whole bar
    double barWidth_ = 128, barHeight_ = 20;
};

} // namespace qm
