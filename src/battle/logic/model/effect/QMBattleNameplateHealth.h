#pragma once
#include "battle/logic/model/effect/QMBattleNameplate.h"

class Material;

namespace qm {

/// A nameplate with a health bar, which fills and empties smoothly, and blinks while the character heals.
class QMBattleNameplateHealth : public QMBattleNameplate {
public:
    void init() override;
    void update(double deltaTime) override;
    void dispose() override;
    void resize(double dis) override;

    void setBloodWidth(double share);               // `share`: filled part of the bar, 0 to 1
    void setBloodMaterial(const std::string& name); // `name`: name of an effect texture
    bool wink() const { return wink_; }
    void setWink(bool wink);

private:
    void blink(double deltaTime);
    void fill(double deltaTime);

    Ref<Sprite3D> bar_;
    Ref<Material> red_, green_;
    bool wink_ = false;
    double winkTime_ = 0, fillTime_ = 0;         // milliseconds
    double target_ = 1, current_ = 1, last_ = 1; // filled part of the bar, 0 to 1
    double barWidth_ = 128, barHeight_ = 20;
};

} // namespace qm
