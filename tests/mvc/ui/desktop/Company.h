/*
 * Sets up the friends and chat panels in a hall scene with the time held at NOW, and builds the
 * people that a test then sends as server replies. Ages are reckoned back from NOW, so texts such
 * as "a minute ago" come out the same on every run. The scene state is static, so it is put back
 * to 0 at the end.
 */
#pragma once
#include "constants/SceneStateConstants.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

/// Friends and chat beside an empty hall of the desktop lobby. The test plays the server.
struct Company : DesktopLobby {
    using Scenes = SceneStateConstants;

    Company() {
        loadTexts();
        QMGameEngine::s().serverTime = NOW;
        // Ties NOW to the present local runtime, so that time passed since then can be added to
        // it.
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        player.level = 12;
        Scenes::setState(Scenes::HALL_STATE);
        for (const char* name : {Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW}) send(name);
    }
    ~Company() override {
        Scenes::setState(0);
        Scenes::setFuState(0);
    }

    static Ref<UserID> account(const std::string& aid) {
        auto id = make<UserID>();
        id->aid = aid;
        return id;
    }
    static Ref<PlayerBroadcastInfo> person(const std::string& name, int32_t online = 1, double awayHours = 0) {
        auto entry = make<PlayerBroadcastInfo>();
        entry->aid = account(name + "-0");
        entry->n = name;
        entry->l = 9;
        entry->st = online;
        // Hours become milliseconds: 0.005 hours are 18,000 ms, or 18 seconds before NOW.
        entry->lastlogouttime = NOW - awayHours * 3'600'000;
        return entry;
    }

    static constexpr double NOW = 1'700'000'000'000;
    // Bound before the constructor's body runs, which already sets the level through it.
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
};

} // namespace qm
