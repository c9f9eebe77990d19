/*
 * Keeps each worker's scene and overlay and notifies the chat and friend panels. The setters store
 * before they notify, so a listener that reads the state sees the new id.
 */
#include "constants/SceneStateConstants.h"

#include "mvc/facade/ApplicationConstants.h"
#include "platform/core/PerWorker.h"
#include "platform/mvc/Mvc.h"

namespace qm {

namespace {
struct Scenes {
    int32_t state = 0, fuState = 0, sceneChanges = 0;
};

void tellPanels() {
    Facade::current().sendNotification(Names::UPDATA_TALK_STATE);
    Facade::current().sendNotification(Names::UPDATA_FRIEND_STATE);
}
} // namespace

int32_t SceneStateConstants::state() { return perWorker<Scenes>().state; }
int32_t SceneStateConstants::fuState() { return perWorker<Scenes>().fuState; }
int32_t SceneStateConstants::sceneChanges() { return perWorker<Scenes>().sceneChanges; }

void SceneStateConstants::setState(int32_t scene) {
    Scenes& now = perWorker<Scenes>();
    // exchange() yields the old id: going from 0 to 1, 2 and 2 again counts two changes.
    if (std::exchange(now.state, scene) != scene) ++now.sceneChanges;
    // Entering a battle is stored and counted without telling the panels.
    if (scene != BATTLE_STATE) tellPanels();
}

void SceneStateConstants::setFuState(int32_t overlay) {
    Scenes& now = perWorker<Scenes>();
    if (std::exchange(now.fuState, overlay) != overlay) ++now.sceneChanges;
    tellPanels();
}

} // namespace qm
