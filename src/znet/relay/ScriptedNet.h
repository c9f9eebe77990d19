#pragma once
#include "znet/Wire.h"

#include <map>

/// Links within the process and on the loop's clock, for tests. What goes wrong is up to the relays' `RelayFaults`; a
/// place where none listens never answers.
///
///     auto net = make<ScriptedNet>();
///     relay->listen(*net, "localhost:1930");
///     net->use();
class ScriptedNet : public Object {
public:
    /// The factory makes links on this net from now on.
    void use();

    void listen(const std::string& address, Function<void(const Ref<Wire>&)> accepted);
    void stopListening(const std::string& address) { relays_.erase(address); }
    Ref<Wire> dial(const std::string& host, int port);

private:
    std::map<std::string, Function<void(const Ref<Wire>&)>> relays_;
};
