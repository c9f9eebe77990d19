#pragma once
#include "platform/core/Function.h"
#include "platform/core/Value.h"

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class Facade;

/// A named message to every interested mediator. One body type a name.
struct Notification {
    std::string name;
    Value body;
};

/// A model: a name and its data.
class Proxy : public Object {
public:
    explicit Proxy(std::string name, Value data = {}) : proxyName(std::move(name)), data(std::move(data)) {}
    const std::string proxyName;
    Value data;
    virtual void onRegister() {}
    virtual void onRemove() {}
    static void sendNotification(std::string_view name, const Value& body = {});
};

/// Stands between a view and the rest: hears notifications, and events of its view.
class Mediator : public Object {
public:
    explicit Mediator(std::string name, Ref<Object> view = {}) : mediatorName(std::move(name)), viewComponent(view) {}
    const std::string mediatorName;
    Ref<Object> viewComponent;
    virtual std::vector<std::string> listNotificationInterests() { return {}; }
    virtual void handleNotification(const Notification&) {}
    virtual void onRegister() {}
    virtual void onRemove() {}
    static void sendNotification(std::string_view name, const Value& body = {});
};

class Command : public Object {
public:
    virtual void execute(const Notification& notification) = 0;
    static void sendNotification(std::string_view name, const Value& body = {});
};

/// The registries by name, and the notifications. One a worker. Lookups of unknown names give an empty reference.
class Facade : public Object {
public:
    static Facade& current(); // the one that the worker made last
    Facade();

    void registerProxy(const Ref<Proxy>& proxy);
    Ref<Proxy> retrieveProxy(const std::string& name) const;
    bool hasProxy(const std::string& name) const { return static_cast<bool>(retrieveProxy(name)); }
    Ref<Proxy> removeProxy(const std::string& name);

    /// A taken name is refused: the registered one keeps its subscriptions. Order: store, subscribe, `onRegister`.
    void registerMediator(const Ref<Mediator>& mediator);
    Ref<Mediator> retrieveMediator(const std::string& name) const;
    bool hasMediator(const std::string& name) const { return static_cast<bool>(retrieveMediator(name)); }
    /// Order: unsubscribe, forget, `onRemove`.
    Ref<Mediator> removeMediator(const std::string& name);

    void registerCommand(const std::string& name, Function<Ref<Command>()> maker);
    void removeCommand(const std::string& name);

    /// Runs to the end before it returns; nested sends finish first. Reaches exactly the mediators that were subscribed
    /// when it was sent, in order of registration, also one that is removed meanwhile; then a mapped command. An error
    /// goes to the sender.
    void sendNotification(std::string_view name, const Value& body = {});
    /// Sees each notification before everybody else; for developers and tests.
    Function<void(const Notification&)> watcher;

private:
    std::unordered_map<std::string, Ref<Proxy>> proxies_;
    std::unordered_map<std::string, Ref<Mediator>> mediators_;
    std::unordered_map<std::string, std::vector<Ref<Mediator>>> observers_;
    std::unordered_map<std::string, Function<Ref<Command>()>> commands_;
};
