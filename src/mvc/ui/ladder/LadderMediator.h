#pragma once
#include "mvc/ui/alert/Question.h"
#include "mvc/ui/friend/PlayerMenuMediator.h"

class EventDispatcher;

namespace qm {

class BuffEvent;
class LadderEvent;
struct BgMtRe;

/// The logic of both match screens of the ladder: the search, the team, and the start of the battle that is found.
/// Lives as long as the open match screen.
class LadderMediator : public PlayerMenuMediator {
public:
    static constexpr const char* NAME = "LadderMediator";
    LadderMediator() : PlayerMenuMediator(NAME) {}

    void onRegister() override;
    void onRemove() override { _tip->close(); }
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void listenToSingle(const Ref<EventDispatcher>& screen);
    void listenToTeam(const Ref<EventDispatcher>& screen);
    void listenToBoth(const Ref<EventDispatcher>& screen);
    void lockMenu(int32_t tip);
    void unlockMenu();

    // --- The search ----------------------------------------------------------------------------------------------
    void onMatchSingle(LadderEvent& event);
    void searchSingle(int32_t modeId, int32_t mapId);
    void singleAnswered(const BgMtRe& reply);
    void onMatchTeam(LadderEvent& event);
    void teamAnswered(const BgMtRe& reply);
    void onCancelSingle();
    void onCancelTeam();

    // --- The team ------------------------------------------------------------------------------------------------
    void handleTeam(const Notification& notification);
    void memberLeft(const Value& member);
    void onInvite();
    void onKick(LadderEvent& event);
    void onLeave();
    void onReady();
    void onNotReady();
    void onModeMap(LadderEvent& event);

    // --- Into the battle -----------------------------------------------------------------------------------------
    void forgetVisits();
    void startGame();
    void startGuided();

    void onRemoveBuff(BuffEvent& event);
    Ref<Question> _tip = make<Question>();
};

} // namespace qm
