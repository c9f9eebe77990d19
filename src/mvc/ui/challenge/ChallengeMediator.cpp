/*
 * Fetches the stages for the open list and turns the chosen stage into a battle. The view must be
 * in `UIManager` before this mediator is registered, because its listeners are attached at that
 * moment. A start request goes to the server first. Its answer leads to `start`, which builds a
 * room on the client with the player alone in it and begins the battle.
 */
#include "mvc/ui/challenge/ChallengeMediator.h"

#include "config/RoomConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/ChallengeEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/challenge/ChallengeProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/challenge/ChallengeView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Challenge.h"

namespace qm {

std::vector<std::string> ChallengeMediator::listNotificationInterests() { return {Names::INIT_CHALLENGE_DATA}; }

// The name isn't checked, as there is only one interest.
void ChallengeMediator::handleNotification(const Notification&) {
    challengeProxy()->getChallengeList(guarded(this, [](ChlgStaR& stages) {
        // Comes before the check of the view, so the busy indicator goes away even if the list has
        // been closed meanwhile.
        closeBusy();
        if (const Ref<ChallengeView2>& view = uiManager().challengeView) view->showList(stages);
    }));
}

void ChallengeMediator::onRegister() {
    const Ref<ChallengeView2>& view = uiManager().challengeView;
    if (!view) return;
    view->addEventListener("close", bind(this, &ChallengeMediator::onClose));
    view->addEventListener(ChallengeEvent::START_CHALLENGE, bind(this, &ChallengeMediator::onStart));
}

void ChallengeMediator::onClose() { sendNotification(Names::DISPOSE_CHALLENGE_VIEW); }

/// The stage begins even if the list is closed before the server's answer.
void ChallengeMediator::onStart(ChallengeEvent& event) {
    showBusy();
    // The callback holds references to the mediator and the stage, which keep both alive until the
    // answer comes.
    challengeProxy()->startChallenge(event.challenge->id,
                                     [self = Ref(this), challenge = event.challenge] { self->start(challenge); });
}

// The room's single entry: the local player, who is also the host and counts as being in battle
// from the start.
static Ref<PlayerBattleVO> onlyPlayer() {
    const auto entry = make<PlayerBattleVO>();
    entry->status = PlayerBattleVO::INBATTLE;
    entry->index = 1;
    entry->player = QMGameEngine::s().chaPlayer;
    entry->team = PlayerBattleVO::CONQUEROR;
    entry->isHost = true;
    return entry;
}

void ChallengeMediator::start(const Ref<ChallengeLevel>& challenge) const {
    const Ref<RoomProxy> rooms = roomProxy();
    // The proxy and the local variable share one room object, so the lines below fill in the room
    // that the proxy already holds.
    const auto room = rooms->room = make<RoomVO>();
    room->fightType = RoomVO::CHALLENGE;
    room->isHost = true;
    room->mode = make<RoomSetVO>();
    room->mode->map = challenge->map;
    room->mode->invincibleTime = static_cast<int32_t>(RoomConfig::instance().invincibleTime);
    const Ref<PlayerBattleVO> player = onlyPlayer();
    // Clears out the players of an earlier room, so that the local player is the only entry. The
    // key is his `bID` as text.
    rooms->players = {};
    rooms->players.push(toText(player->player->bID), player);

    // Room and players have to be complete by now, since the battle is started from here.
    rooms->regDispatch();
    startBattle(challenge);
}

} // namespace qm
