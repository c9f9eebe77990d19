/*
 * Runs the lobby's models against an in-process server on scripted networking, with a clock that
 * the test moves by hand. The constructor starts the server and brings up the facade; connect()
 * then links the player to the first channel, takeOver() puts the test in the server's place, and
 * say() sends answers over the same links. Requests and notifications are gathered in two separate
 * logs. asked() and told() hand out their log and empty it, so an expectation covers only what
 * came since the previous call.
 */
#pragma once
#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "config/ToolConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ProxyStartupCommand.h"
#include "mvc/models/tool/ToolProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/Clock.h"
#include "sample/SampleServer.h"
#include "zgamenet/ZNetManager.h"
#include "znet/relay/ScriptedNet.h"

#include <gmock/gmock.h>

namespace qm {

/// The lobby's models, linked to a server that the test plays: it sees the requests and sends the answers.
/// Notifications are written down with their bodies: "SHOW_TIP_VIEW j_c_fail".
struct Lobby : testing::Test {
    using Lines = std::vector<std::string>;

    Lobby() {
        PreLoader::s().PLATFORM = 1;
        PreLoader::s().sharedState = false;
        net->use();
        server->start();
        // connect() takes the first entry of this list, so it has to be filled before a test
        // connects.
        for (const auto& channel : server->channels)
            ServerConfig::s().channel_server_urls.push_back({at(channel.port), {at(channel.broadcastPort)}});
        facade.registerCommand(ApplicationFacade::STARTUP_MANAGER, [] { return make<ProxyStartupCommand>(); });
        facade.sendNotification(ApplicationFacade::STARTUP_MANAGER);
        // The proxy is looked up in the facade, so the startup command has to run first.
        model<ToolProxy>()->initData = make<ToolConfig>(); // as the loading does
        // Set last, which keeps the notifications of the startup out of the log.
        facade.watcher = [this](const Notification& notification) { told_.push_back(textOf(notification)); };
    }
    // The facade is a singleton and outlives the fixture, while the watcher holds this; left in
    // place, it would write into a destroyed log.
    ~Lobby() override { facade.watcher = nullptr; }

    // --- The server ----------------------------------------------------------------------------------------------
    void connect() {
        ZNetManager::instance().initStateServerChannelZNet(ServerConfig::s().channel_server_urls[0], {}, {});
        clock.advance(100);
    }
    /// The test answers from now on, apart from moves between the relays.
    void takeOver() {
        for (auto& [port, relay] : server->world.relays)
            relay->onRequest = [this](const Ref<RelayLink>& link, const std::string& servlet, const Value& message) {
                // Moves still get the sample server's own answer and don't appear in asked().
                if (servlet == "PlayerChangeZServer")
                    return server->answers.answer(server->world, link, servlet, message);
                asked_.push_back(servlet);
                request = message;
            };
    }
    // Relays without a link to the player are skipped, so before connect() the message reaches
    // nobody. The step of the clock delivers it before the call returns.
    void say(const Value& message) {
        const std::string self = ZNetManager::instance().selfBroadcastID();
        for (auto& [port, relay] : server->world.relays)
            if (Ref<RelayLink> link = relay->linkOf(self)) link->notify(message);
        clock.advance(1);
    }
    /// A message whose result code is its first member.
    template <class Message>
    void sayCode(int32_t code) {
        Ref<Message> message = make<Message>();
        // The code is set by position, not by name, so reply types may call the field what they
        // like, but it must stay the first one described.
        Message::describe().own[0].set(*message, code);
        say(message);
    }
    Lines asked() {
        clock.advance(1);
        return std::exchange(asked_, {});
    }
    // Read the result before the next request replaces it. The log is left alone: a request looked
    // at here still turns up in the next asked().
    template <class Message>
    const Message& requested() {
        clock.advance(1);
        return *request.as<Message>();
    }
    Value request; // the last one

    // --- The lobby -----------------------------------------------------------------------------------------------
    Lines told() { return std::exchange(told_, {}); }
    template <class P>
    Ref<P> model() {
        return facade.retrieveProxy(P::NAME).template as<P>();
    }
    /// The player's own record, as after a login.
    PlayerVO& logIn(const std::string& account = "ada-0") {
        // Call this after connect(), since bID is taken from the link. The returned reference
        // lasts only until the record is replaced.
        QMGameEngine::s().chaPlayer = make<PlayerVO>();
        PlayerVO& player = *QMGameEngine::s().chaPlayer;
        player.account = account;
        player.name = "Ada";
        player.bID = toInt32(ZNetManager::instance().selfBroadcastID());
        return player;
    }

    StepClock clock;
    // Must stay above server, whose options take it: members are initialised in the order of
    // declaration.
    Ref<ScriptedNet> net = make<ScriptedNet>();
    Ref<sample::SampleServer> server = make<sample::SampleServer>(sample::SampleServer::Options{{}, net});
    ApplicationFacade& facade = ApplicationFacade::getInstance();

private:
    static std::string at(int port) { return "localhost:" + toText(port); }
    // An empty body leaves the bare name, a list gives its length as in "GO_CHANNEL [2]", an
    // object its type name, and a plain value its text as in "LOGIN_RESULT 126".
    static std::string textOf(const Notification& notification) {
        const Value& body = notification.body;
        if (body.none()) return notification.name;
        if (body.isList()) return notification.name + " [" + toText(body.size()) + "]";
        return notification.name + " " + (body.object() ? body.typeName() : body.toText());
    }
    Lines asked_, told_;
};

/// Connected, and played by the test.
struct PlayedLobby : Lobby {
    PlayedLobby() {
        connect();
        takeOver();
        logIn();
        // Throws away what connecting and logging in have reported, so tests start with an empty
        // log.
        told();
    }
};

} // namespace qm
