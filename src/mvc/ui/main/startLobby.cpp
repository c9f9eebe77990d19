/*
 * Prepares shared services each time a lobby opens. Only the first opening registers the mediator
 * for announcements and decides `firstBattle`, so returning from a battle doesn't change that
 * flag.
 */
#include "mvc/ui/main/startLobby.h"

#include "hub/QMGameEngine.h"
#include "loading/FileCacherManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/marquee/UIMarqueeMediator.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

void startLobby() {
    Mesh3DLoadThread::instance().open();
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    if (!facade.hasMediator(UIMarqueeMediator::NAME)) {
        facade.registerMediator(make<UIMarqueeMediator>());
        const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
        // Without a player this is false.
        QMGameEngine::s().firstBattle = player && player->battleCount == 0;
    }
    FileCacherManager::instance().flushSpace();
}

} // namespace qm
