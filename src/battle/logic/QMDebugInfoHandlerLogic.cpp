// What developers' commands do in the logic worker.
#include "battle/protocol/QMDebugInfoHandler.h"

#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/buff/QMBattleBuff.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/QMBattle.h"
#include "hub/QMGameEngine.h"
#include "platform/core/Text.h"
#include "platform/scene/Camera.h"

#include <algorithm>
#include <cmath>

namespace qm {
namespace {

void describeCamera(const QMBattleCamera& camera) {
    debugLine("defaultFov: " + toText(camera.defaultFov) + "\t" + toText(camera.sFov) + "\t" +
              toText(camera.viewLevel()) + "\t width: " + toText(camera.camera()->viewWidth) +
              "\t height: " + toText(camera.camera()->viewHeight));
}

/// Shows the view of the next living player; after the last one, that of the local player again.
void nextTarget(QMBattle& battle) {
    // Without a current target there is nothing to move on from, and the view stays.
    const Ref<QMBattleCharacter> target = battle.cameraController->fpTarget();
    if (!target) return;
    // Holds only net players with hp above 0, in the order of netPlayers. With A, B and C living,
    // repeated commands show A, B, C, the local player, then A again.
    std::vector<Ref<QMBattleCharacter>> living;
    for (const auto& [xid, player] : battle.playerController->netPlayers)
        if (player->character()->hp > 0) living.push_back(player->character());
    // With no other player alive the view stays where it is, even if its target has died.
    if (living.empty()) return;
    auto next = std::ranges::find(living, target);
    // The target isn't in the list if it is the local player or has died since it was chosen; both
    // cases start again at the first living player.
    if (next == living.end()) next = living.begin();
    else ++next;
    // Stepping on from the last entry gives the end of the list, which stands for the local player
    // and must not be dereferenced.
    battle.cameraController->setFistPersonTarget(
        next == living.end() ? battle.playerController->localPlayer->character() : *next);
}

} // namespace

void QMDebugInfoHandler::handleDebugInfoInLogic(const std::string& info, const std::vector<std::string>& paras) {
    const Ref<QMBattle> battle = QMBattle::getInstance();
    // Checked before the command is looked at, because the local character is dereferenced below
    // for all commands.
    if (!battle->playerController || !battle->playerController->localPlayer) return;
    const QMBattleCharacter& local = *battle->playerController->localPlayer->character();
    const auto& others = battle->playerController->netPlayers;
    const Ref<QMBattleCamera>& camera = battle->cameraController->currentCamera;

    // A command with the wrong number of parameters matches no branch and is dropped without a
    // message.
    if (info == "setnameboard" && paras.size() == 1) {
        for (const auto& [xid, player] : others) player->character()->setNameBoardText(paras[0]);
    } else if (info == "camera") {
        describeCamera(*camera);
    } else if (info == "fov" && paras.size() == 1) {
        // Text that is not a number gives NaN, which would spoil the camera's projection, so it is
        // dropped.
        if (const double fov = toNumber(paras[0]); !std::isnan(fov)) camera->setFov(fov);
    } else if (info == "setCamera") {
        nextTarget(*battle);
    } else if (info == "gettypes") {
        for (const auto& [xid, player] : others)
            debugLine("name: " + player->name() + " type: " + toText(player->character()->type) +
                      " hasreborn: " + (player->character()->hasReborn ? "true" : "false"));
    } else if (info == "getspeed") {
        debugLine("local speed: " + toText(local.speed()));
    } else if (info == "getbuffs") {
        for (const Ref<QMBattleBuff>& buff : local.buffs) debugLine("local buff: " + Value(buff).typeName());
    }
}

} // namespace qm
