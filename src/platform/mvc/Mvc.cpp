/*
 * Routes named notifications between models, mediators and commands within one worker.
 * Constructing a `Facade` records it in per-worker storage, and the static `sendNotification` of
 * the other classes finds it there, so a facade must be alive before they are called. A send
 * passes the watcher, then the mediators subscribed to the name, then the command mapped to it.
 * Handlers may change the registries in the middle of a send, which is why it works on copies.
 */
#include "platform/mvc/Mvc.h"

#include "platform/core/PerWorker.h"

#include <algorithm>

namespace {
struct CurrentFacade {
    // Weak, so this record doesn't keep the facade alive; its owner must hold it for as long as
    // `current` is called.
    WeakRef<Facade> facade;
};
} // namespace

Facade::Facade() { perWorker<CurrentFacade>().facade = Ref(this); }
Facade& Facade::current() { return *perWorker<CurrentFacade>().facade.lock(); }

void Proxy::sendNotification(std::string_view name, const Value& body) {
    Facade::current().sendNotification(name, body);
}
void Mediator::sendNotification(std::string_view name, const Value& body) {
    Facade::current().sendNotification(name, body);
}
void Command::sendNotification(std::string_view name, const Value& body) {
    Facade::current().sendNotification(name, body);
}

// --- Models ------------------------------------------------------------------------------------------------------

void Facade::registerProxy(const Ref<Proxy>& proxy) {
    // Stored before `onRegister`, so that the proxy can already be retrieved there. An older proxy
    // of the same name is replaced without its `onRemove`.
    proxies_[proxy->proxyName] = proxy;
    proxy->onRegister();
}

Ref<Proxy> Facade::retrieveProxy(const std::string& name) const {
    auto found = proxies_.find(name);
    return found == proxies_.end() ? Ref<Proxy>() : found->second;
}

Ref<Proxy> Facade::removeProxy(const std::string& name) {
    // This reference keeps the proxy alive after the erase, for `onRemove` and for the caller.
    Ref<Proxy> proxy = retrieveProxy(name);
    proxies_.erase(name);
    if (proxy) proxy->onRemove();
    return proxy;
}

// --- Mediators ---------------------------------------------------------------------------------------------------

void Facade::registerMediator(const Ref<Mediator>& mediator) {
    if (!mediators_.emplace(mediator->mediatorName, mediator).second) return;
    for (const std::string& name : mediator->listNotificationInterests()) {
        auto& observers = observers_[name];
        // A name listed twice by the mediator subscribes it once, otherwise it would get the
        // notification twice.
        if (std::find(observers.begin(), observers.end(), mediator) == observers.end()) observers.push_back(mediator);
    }
    mediator->onRegister();
}

Ref<Mediator> Facade::retrieveMediator(const std::string& name) const {
    auto found = mediators_.find(name);
    return found == mediators_.end() ? Ref<Mediator>() : found->second;
}

Ref<Mediator> Facade::removeMediator(const std::string& name) {
    Ref<Mediator> mediator = retrieveMediator(name);
    if (!mediator) return {};
    for (auto& [notification, observers] : observers_) std::erase(observers, mediator);
    mediators_.erase(name);
    mediator->onRemove();
    return mediator;
}

// --- Commands and notifications ----------------------------------------------------------------------------------

void Facade::registerCommand(const std::string& name, Function<Ref<Command>()> maker) {
    commands_[name] = std::move(maker);
}
void Facade::removeCommand(const std::string& name) { commands_.erase(name); }

void Facade::sendNotification(std::string_view name, const Value& body) {
    const Notification notification{std::string(name), body};
    watcher(notification);
    if (auto found = observers_.find(notification.name); found != observers_.end()) {
        // Copied, because a handler that registers or removes a mediator changes the list, which
        // would break a loop over the original.
        const std::vector<Ref<Mediator>> subscribed = found->second;
        for (auto& mediator : subscribed) mediator->handleNotification(notification);
    }
    // Looked up only after the mediators ran, so a mapping that one of them added or removed
    // already counts.
    if (auto found = commands_.find(notification.name); found != commands_.end()) {
        const Function<Ref<Command>()> maker = found->second;
        maker()->execute(notification);
    }
}
