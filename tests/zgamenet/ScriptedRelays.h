#pragma once
#include "platform/loop/Clock.h"
#include "znet/relay/RelayHost.h"
#include "znet/relay/ScriptedNet.h"

/// Relays on a scripted net and a stepped clock, by address.
struct ScriptedRelays {
    ScriptedRelays() { net->use(); }
    void open(std::initializer_list<const char*> addresses) {
        for (const char* address : addresses) (hosts[address] = make<RelayHost>())->listen(net, address);
    }
    Ref<RelayHost>& operator[](const char* address) { return hosts.at(address); }

    StepClock clock;
    Ref<ScriptedNet> net = make<ScriptedNet>();
    std::map<std::string, Ref<RelayHost>> hosts;
};
