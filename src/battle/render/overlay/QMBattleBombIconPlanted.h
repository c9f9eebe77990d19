#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

#include <array>

class Picture;

namespace qm {

/// The blinking picture of a planted bomb. Its colour shows how long the bomb has been ticking. Each battle has one
/// such picture.
class QMBattleBombIconPlanted : public QMBattleWidget {
public:
    static constexpr int32_t STATE_INVALID = 0, STATE_HELD = 1, STATE_DISCARDED = 2, STATE_PLANTED = 3,
                             STATE_REMOVING = 4, STATE_REMOVED = 5, STATE_EXPLODING = 6;
    static Ref<QMBattleBombIconPlanted> getInstance();
    QMBattleBombIconPlanted();
    ~QMBattleBombIconPlanted() override;

    int32_t bombState = STATE_INVALID;
    void update(double deltaTime);  // in units of 50 ms
    void flicker(int32_t lastTime); // shows the next picture; `lastTime`: ms since the bomb was planted
    void clear();                   // shows nothing
    void onResize() override;
    void dispose() override;

private:
    enum Look { NORMAL, GREEN, AMBER, RED, LOOKS };
    std::array<Ref<Picture>, LOOKS> _pictures;
    int _currentShow = -1; // the picture that showed last
    double latency = 0;
    int32_t startTime = 0;
};

} // namespace qm
