#pragma once
#include "platform/mvc/Mvc.h"

namespace qm {

/// Makes the logic mediator of a screen when the screen opens, and removes it when the screen closes. A logic mediator
/// calls the models when the screen's buttons are clicked; another mediator opens and closes the screen. The facade
/// stores the logic mediators, not this class. `mediatorName` is the name under which the mediator registers itself.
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
