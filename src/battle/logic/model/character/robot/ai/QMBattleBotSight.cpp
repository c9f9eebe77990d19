/*
 * Finds enemies in the scene and tests what a robot can see of them. `place` moves an observer
 * node to the robot's position and heading, and `look` tests points from that node, so `place` has
 * to come first whenever the robot has moved or turned. `eachEnemy` supplies the candidates to a
 * callback.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotSight.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/character/robot/ai/QMBattleBotStatus.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/logic/util/QMCullingUtil.h"
#include "platform/scene/Node3D.h"

#include <numbers>

namespace qm {

QMBattleBotSight::QMBattleBotSight() : _observer(make<Node3D>()) {}
QMBattleBotSight::~QMBattleBotSight() = default;

void QMBattleBotSight::place(const QMBattleBotStatus& status) {
    _observer->setPosition({status.posX, status.posY, status.posZ});
    _observer->rotationZ = GeometryUtil::toRad(status.rotZ) + std::numbers::pi;
}

// A point outside the view gives an empty `Seen`. The body is tested only when the head is hidden,
// so `head` and `body` are never both true.
QMBattleBotSight::Seen QMBattleBotSight::look(const Vector3& point) const {
    constexpr int32_t height = 110, width = 84;
    QMCullingUtil& sight = QMCullingUtil::instance();
    Seen seen;
    if (!sight.playerFrustrumTest(*_observer, point, height, width)) return seen;
    seen.head = sight.playerHeadDiscover(*_observer, point, height, width);
    seen.body = !seen.head && sight.playerUpDiscover(*_observer, point, height, width);
    return seen;
}

// `atan2` measures from the x axis, where the heading is 90, hence the added 90: a target along -y
// gives -90 + 90 = 0. Results lie between -90 and 270.
double QMBattleBotSight::headingTo(const Vector3& from, const Vector3& to) {
    return GeometryUtil::toDegree(std::atan2(to.y - from.y, to.x - from.x)) + 90;
}

void QMBattleBotSight::eachEnemy(int32_t team,
                                 const std::function<bool(const Ref<IQMBattlePlayer>&, const Vector3&)>& take) {
    const Ref<QMBattle>& battle = QMBattle::getInstance();
    const QMBattlePlayerController& players = *battle->playerController;
    for (const Ref<Node3D>& child : battle->world->character->children()) {
        const std::string xaddr = child->userData["xaddr"].toText();
        Ref<IQMBattlePlayer> player;
        if (players.isLocalPlayerByXid(xaddr)) player = players.localPlayer;
        else player = players.getNetPlayerByXid(xaddr);
        // Nodes without a matching player or character are skipped, so `take` can use both
        // unchecked.
        if (player && player->team() != team && player->character() && take(player, child->position())) return;
    }
}

} // namespace qm
