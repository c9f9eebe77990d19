/*
 * Builds the whole notice in its constructor: the old rank's picture on the left, the new one on
 * the right, and their names between them. It reads the current player, whose level must therefore
 * be raised before the notice is made.
 */
#include "mvc/ui/result/LevelUpView.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/vo/player/PlayerVO.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

LevelUpView::LevelUpView() {
    constexpr double margin = 10;
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // The old level is taken to be one below the present: at level 12 the left side shows 11.
    const int32_t before = player.level - 1;
    const Ref<DisplayObject> ground = uiPicture("ui.levelup.tip");
    const Ref<DisplayObject> old = uiPicture("ui.level.big." + LevelInfo::getRank(before));
    const Ref<DisplayObject> now = uiPicture(player.bigRankClass());
    const auto oldName = make<VLabel>(0, 0, 14, 0xFFFFFF, text("lvl_" + toText(before)));
    const auto nowName = make<VLabel>(0, 0, 14, 0xFFFFFF, player.rankName());

    old->setPosition(margin, (ground->height() - old->height()) / 2);
    now->setPosition(ground->width() - margin - now->width(), (ground->height() - now->height()) / 2);
    // Both names stand on the old picture's lower edge.
    const double foot = old->y() + old->height();
    oldName->setPosition(old->x() + old->width(), foot - oldName->height());
    nowName->setPosition(now->x() - nowName->width(), foot - nowName->height());
    // The ground goes in first so that the rest lies over it.
    for (const Ref<DisplayObject>& part : std::initializer_list<Ref<DisplayObject>>{ground, old, now, oldName, nowName})
        add(part);
}

} // namespace qm
