#pragma once
#include "mvc/base/ModelAccess.h"

namespace qm {

class HallMediator;
class LoginMediator;
class RegsiterMediator;
class RoomMediator;

/// Base of the lobby's models. Each registers under its class name, which it keeps in `NAME`.
class BaseProxy : public Proxy, protected ModelAccess {
public:
    explicit BaseProxy(std::string name = "", Value data = {}) : Proxy(std::move(name), std::move(data)) {}

protected:
    // Four mediators that a model may need before their screen has opened: asking makes them. None asks for now, as
    // models speak to screens by notifications.
    template <class M = LoginMediator>
    static Ref<M> loginMediator() {
        return mediator<M>("LoginMediator");
    }
    template <class M = RegsiterMediator>
    static Ref<M> regMediator() {
        return mediator<M>("RegsiterMediator");
    }
    template <class M = HallMediator>
    static Ref<M> hallMediator() {
        return mediator<M>("HallMediator");
    }
    template <class M = RoomMediator>
    static Ref<M> roomMediator() {
        return mediator<M>("RoomMediator");
    }

private:
    template <class M>
    static Ref<M> mediator(const char* name) {
        return logicMediator(name, [] { return make<M>(); }).template as<M>();
    }
    static Ref<Mediator> logicMediator(const char* name, Function<Ref<Mediator>()> maker); // in mvc/ui/
};

} // namespace qm
