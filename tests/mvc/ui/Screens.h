/*
 * Sets up a stage with the lobby's layers, skins and texts, and lets a test act as the rest of the
 * program by sending notifications through the facade. A test opens the mediators it needs, calls
 * listen before the steps whose notifications it wants to see, and then reads told. Time passes
 * through the step clock, which the driver shares. The facade, the UIManager and the symbols are
 * shared by the whole process, while the stage, the driver and told belong to a single test.
 */
#pragma once
#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/Text.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "tools/content/SkinSources.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

using testing::ElementsAre, testing::IsEmpty;

namespace qm {

/// The texts of content/lang; those of the tables are not among them.
inline void loadTexts() {
    Value texts = Value::record();
    for (const auto& file : std::filesystem::directory_iterator(contentFolder() / "lang")) {
        std::ifstream in(file.path());
        // The line is cut at its first " = ", so a later one stays part of the text. Lines without
        // it are skipped.
        for (std::string line; std::getline(in, line);)
            if (const size_t at = line.find(" = "); at != std::string::npos)
                texts.set(line.substr(0, at), line.substr(at + 3));
    }
    LanManager::instance().setText(texts);
}

/// The lobby's layers on a stage, with the game's own skins and texts. Notifications in `told` come with their texts.
struct Screens : testing::Test {
    Screens() {
        loadSkins();
        loadTexts();
        UIManager& ui = UIManager::instance();
        ui.setStage(stage);
        // Later layers lie above earlier ones, so alerts cover the screens and the marquee covers
        // both.
        for (const auto& layer :
             {UIManager::s().UI_CONTAINER, UIManager::s().ALERT_CONTAINER, UIManager::s().MARQUEE_CONTAINER})
            stage->add(layer);
        // Each test gets a new container, so popups left open by an earlier one do not show here.
        ui.popupContainer = make<Sprite>();
        UIManager::s().ALERT_CONTAINER->add(ui.popupContainer);
        // Comes last, when the stage and the container are both in place.
        ui.onResize();
    }

    template <class M>
    Ref<M> open() {
        auto mediator = make<M>();
        facade.registerMediator(mediator);
        return mediator;
    }
    void send(const char* name, const Value& body = {}) { facade.sendNotification(name, body); }

    /// From now on, what is sent under these names.
    void listen(std::vector<std::string> names) {
        // The names are set before registering, because the listener's interests are read from
        // them. It writes into the fixture's own told, which a test may empty at any time to start
        // counting again.
        auto listener = make<Listener>();
        listener->names = std::move(names);
        listener->told = &told;
        facade.registerMediator(listener);
    }
    std::vector<std::string> told;

    /// A picture of the stage, when SHOTS names a folder.
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    // Members are built in the order in which they are declared. The driver takes the stage and
    // the clock, so it has to stand after both.
    StepClock clock;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage, &clock};
    ApplicationFacade& facade = ApplicationFacade::getInstance();

private:
    struct Listener : Mediator {
        Listener() : Mediator("Listener") {}
        std::vector<std::string> listNotificationInterests() override { return names; }
        void handleNotification(const Notification& notification) override {
            // A body that is an object leaves just the notification's name. A text is added after
            // a space, as in "GET_SYS_MSG 获得金币：50".
            const std::string text = notification.body.object() ? "" : notification.body.toText();
            told->push_back(notification.name + (text.empty() ? "" : " " + text));
        }
        std::vector<std::string> names, *told = nullptr;
    };

    static void loadSkins() {
        // Built once for the whole run, while the bundles are loaded into the symbols again for
        // each test.
        static const SkinSources sources(contentFolder());
        for (const std::string& bundle : sources.bundles())
            Symbols::instance().load(bundle, Bundle::write(sources.pack(bundle)), {});
    }
};

} // namespace qm
