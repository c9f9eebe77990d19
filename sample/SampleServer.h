#pragma once
#include "sample/Answers.h"
#include "sample/BroadcastRelay.h"

#include <filesystem>

namespace qm::sample {

class Resources;

/// A server to play against: hands out the resources, accepts clients' links and answers their requests. Runs on the
/// event loop of the thread that starts it. Tests replace its network by a `ScriptedNet`, and step the clock.
class SampleServer : public Object {
public:
    struct Options {
        std::filesystem::path content; // the packed resource tree; without one there is no web server
        Ref<ScriptedNet> net;          // instead of real sockets
    };
    explicit SampleServer(Options options = {});
    ~SampleServer() override;
    void start();
    void dispose();
    /// The settings that a client needs for this server, as lines "key=value".
    std::string config() const;

    World world;
    Answers answers;
    std::vector<Ref<BroadcastRelay>> broadcastRelays;

    struct Channel {
        int port;              // port of its main relay
        int broadcastPort = 0; // port of its broadcast relay; 0: a lobby channel, which has none
    };
    std::vector<Channel> channels; // by number

private:
    int listen(const Ref<RelayHost>& host, int usualPort) const;
    void openChannel(int mainPort, int broadcastPort);
    std::string serverConfiguration() const;
    std::string serverList() const;

    const Options options_;
    std::unique_ptr<Resources> resources_;
};

} // namespace qm::sample
