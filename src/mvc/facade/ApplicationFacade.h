#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// The lobby's registry: its models, mediators and notifications. Lives in the primordial worker only, for the whole
/// run.
///
/// The layers above map the three start-up notifications to their commands with `registerCommand` before `startup`.
class ApplicationFacade : public Facade {
public:
    static constexpr const char* STARTUP_MANAGER = "STARTUP_MANAGER"; // registers the models
    static constexpr const char* STARTUP_UI = "STARTUP_UI";           // then the mediators of the screens
    static constexpr const char* STARTUP_LOAD = "STARTUP_LOAD";       // then loads what the lobby needs, and logs in

    static ApplicationFacade& getInstance();
    /// Once a run, and before the first relay link: the models' handlers must hear the first server message.
    void startup();
};

/// A model of the lobby, for whoever has no getters of his own (`ModelAccess`): `model<RoomProxy>()->leaveRoom()`.
/// Empty until the models are registered.
template <class Model>
Ref<Model> model() {
    return ApplicationFacade::getInstance().retrieveProxy(Model::NAME).template as<Model>();
}

/// Tells whoever listens. Models, mediators and commands have an operation of the same name.
inline void sendNotification(std::string_view name, const Value& body = {}) {
    ApplicationFacade::getInstance().sendNotification(name, body);
}
/// Several, one after the other.
inline void sendNotifications(std::initializer_list<const char*> names, const Value& body = {}) {
    for (const char* name : names) sendNotification(name, body);
}

/// Whether this lobby has the screen of that mediator; of others it only keeps the name.
bool hasScreen(const char* mediator);

} // namespace qm
