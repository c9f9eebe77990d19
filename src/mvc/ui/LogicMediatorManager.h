#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes the logic mediator of a screen when the screen opens, and removes it when the screen closes. A logic mediator
/// asks the models for what the screen's buttons want; another mediator opens and closes the screen. Only the facade
/// keeps logic mediators. `mediatorName` is the name under which the class registers itself.
class LogicMediatorManager {
public:
    static LogicMediatorManager& instance();

    /// Makes the mediator and registers it. If the name is taken, only logs a warning.
    template <class M>
    void createMediator(const std::string& mediatorName) {
        create(mediatorName, [] { return make<M>(); });
    }
    template <class M, class View>
    void createViewMediator(const std::string& mediatorName, const Ref<View>& view) {
        create(mediatorName, [view] { return make<M>(view); });
    }
    void removeMediator(const std::string& mediatorName);

    void create(const std::string& mediatorName, const Function<Ref<Mediator>()>& maker);
};

} // namespace qm
