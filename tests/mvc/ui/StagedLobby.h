#pragma once
#include "mvc/models/login/LoginProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/UIStartupCommand.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Settings.h"
#include "sample/Catalogue.h"
#include "tests/mvc/models/Lobby.h"
#include "tools/content/SkinSources.h"

#include <cstdlib>

namespace qm {

/// One of the two lobbies on a stage: its models, played by the test, with the game's own skins. Texts show their keys.
struct StagedLobby : PlayedLobby {
    explicit StagedLobby(std::string_view lobby) {
        static const SkinSources sources(contentFolder());
        for (const char* bundle : {"uiReel", "VDMobile"})
            Symbols::instance().load(bundle, Bundle::write(sources.pack(bundle)), {});
        ui.setStage(stage);
        stage->add(UIManager::s().UI_CONTAINER);
        Settings::set("lobby", lobby);
        make<UIStartupCommand>()->execute({});
    }
    void send(const char* name, const Value& body = {}) { facade.sendNotification(name, body); }
    std::string text(const std::string& path) const { return driver.find(path).as<TextField>()->text(); }
    bool told(const std::string& line) {
        const Lines lines = Lobby::told();
        return std::ranges::find(lines, line) != lines.end();
    }
    using Lobby::told;
    /// It was last heard of half a minute ago, and asked since.
    static void silenceServer() {
        QMGameEngine::Statics& hub = QMGameEngine::s();
        hub.difBetweenCS = double(Clock::wallMs()) - hub.serverTime - 31'000;
        hub.lastReqTimeLocalTime = hub.heardAt = toInt32(double(Clock::runtimeMs()) - 31'000);
        hub.sendTime = toInt32(double(Clock::runtimeMs()) - 21'000);
        hub.isSendRtt = true;
    }
    /// A picture of the stage, when SHOTS names a folder.
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    UIManager& ui = UIManager::instance();
    Ref<Stage> stage = make<Stage>(1920, 1080);
    UiDriver driver{stage, &clock};
};

struct MobileLobby : StagedLobby {
    MobileLobby() : StagedLobby("mobile") {}
};
struct DesktopLobby : StagedLobby {
    DesktopLobby() : StagedLobby("desktop") {
        stage->add(UIManager::s().ALERT_CONTAINER);
        UIManager::s().ALERT_CONTAINER->add(ui.popupContainer = make<Sprite>());
        ui.onResize();
    }
    /// Pictures at both sizes of the window.
    void shots(const std::string& name) {
        for (const auto& [width, height] : {std::pair(1280, 720), {1920, 1080}}) {
            stage->resize(width, height);
            driver.pause(40);
            shot(name + "-" + std::to_string(width));
        }
    }
};

/// The same with a player who has logged in: what he asks for the sample server answers, by the game's own tables.
struct ServedLobby : DesktopLobby {
    explicit ServedLobby(const std::string& name = "ada") {
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        for (auto& [port, relay] : server->world.relays)
            relay->onRequest = [this](const Ref<RelayLink>& link, const std::string& servlet, const Value& message) {
                server->answers.answer(server->world, link, servlet, message);
            };
        LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
        model<LoginProxy>()->checkPlayer(name, "secret", 0);
        clock.advance(200);
        send(Names::SHOW_CONTAINER_VIEW);
    }
};

} // namespace qm
