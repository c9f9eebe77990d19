#pragma once
#include "battle/render/hud/OverlayUIItem.h"

#include <array>

namespace qm {

/// The bar that fills while the player waits: to be born again, to be vulnerable again, to plant or defuse the bomb.
class ProgressBarView3D2 : public OverlayUIItem {
public:
    static constexpr int32_t REBORN = 1, INVINCIBLE = 2, BOMB = 3;

    void initResource() override;
    void start() override;
    void update() override;
    void render() override;
    void resize() override;

    /// Starts a count-down, in place of a running one. It goes on while the bar is hidden.
    void startCountDown(int32_t status, double seconds);

private:
    void place(bool inMiddle);

    struct Kind {
        Ref<Image2D> bar, caption; // the bomb has no caption
    };
    std::array<Kind, 3> _kinds;
    Kind _kind;
    Ref<Image2D> _frame;
    double _time = 0, _curTime = 0; // ms
    bool _started = false;
};

} // namespace qm
