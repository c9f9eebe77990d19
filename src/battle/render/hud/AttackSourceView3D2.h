#pragma once
#include "battle/render/hud/OverlayUIItem.h"

namespace qm {

/// Where a hit came from: an arrow on a ring around the middle, and a pulse over the whole view.
class AttackSourceView3D2 : public OverlayUIItem {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;

    /// `sourceType`: 1 the player himself, 2 another player, 3 a monster. Shows nothing if the attacker is gone.
    void showAttack(int32_t sourceType, int32_t sourceBid);
    void showEvilAttack();                            // shows an attack by one of the first infected
    virtual void setStatus(int32_t /*killStreak*/) {} // colours the edges of the view; free-for-all only

private:
    static constexpr double MAX_LIFE = 1000;
    struct Fading {
        Ref<Image2D> image;
        double life = 0; // ms
    };
    Fading _src, _twinkle, _evilAttack;
};

/// Free-for-all: a streak of kills colours the edges of the view.
class GerenAttackSourceView3D2 : public AttackSourceView3D2 {
public:
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;
    void setStatus(int32_t killStreak) override;

private:
    static constexpr double _timeTotal = 1000;
    Ref<Image2D> _amber, _red, _image; // `_image`: the picture in use, or null
    double _time = 0;
};

} // namespace qm
