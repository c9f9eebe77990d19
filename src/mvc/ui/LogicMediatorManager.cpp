/*
 * Registers mediators with the facade on demand, so that a proxy can ask for one by name and have
 * it built if it isn't there yet. A name already registered keeps its mediator, and `maker` isn't
 * called.
 */
#include "mvc/ui/LogicMediatorManager.h"

#include "hub/QMGameEngine.h"
#include "mvc/base/BaseProxy.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/core/PerWorker.h"

namespace qm {

LogicMediatorManager& LogicMediatorManager::instance() { return perWorker<LogicMediatorManager>(); }

void LogicMediatorManager::create(const std::string& mediatorName, const Function<Ref<Mediator>()>& maker) {
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    if (facade.hasMediator(mediatorName)) debugLine("[WARNING]:已经有名为" + mediatorName + "的mediator");
    else facade.registerMediator(maker());
}

void LogicMediatorManager::removeMediator(const std::string& mediatorName) {
    ApplicationFacade::getInstance().removeMediator(mediatorName);
}

Ref<Mediator> BaseProxy::logicMediator(const char* name, Function<Ref<Mediator>()> maker) {
    // The mediator that `maker` builds has to carry this `name`, because registration passes no
    // name and the lookup below uses this one.
    LogicMediatorManager::instance().create(name, maker);
    return ApplicationFacade::getInstance().retrieveMediator(name);
}

} // namespace qm
