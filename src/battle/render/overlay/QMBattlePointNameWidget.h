#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

class QMRenderPlayer;
class VLabel;

/// The name of the player under the cross-hair; of team mates the health, too.
class QMBattlePointNameWidget : public QMBattleWidget {
public:
    static constexpr uint32_t ENEMY_COLOR = 0xEE3B3B, FRIEND_COLOR = 0xB2DFEE;
    QMBattlePointNameWidget();
    ~QMBattlePointNameWidget() override;

    void update(double deltaTime); // in units of 50 ms
    void hide() { leave(); }
    void onResize() override;

private:
    static Ref<QMRenderPlayer> aimedAt();
    void showName(const QMRenderPlayer& player);

    const Ref<VLabel> _nameLable;
    int32_t checkCount = 0; // ms since the last check
};

} // namespace qm
