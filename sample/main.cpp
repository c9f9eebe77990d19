// sample-server --content TREE [--data DIR] [--set key=value ...]: a server to play against on this machine. Prints
// "ready" and the path of a file with the settings that clients need to connect, then runs until a signal ends it. Ends
// with 3 if another server keeps its players in the same storage folder.
//
// Settings: `--set NAME=VALUE`
//   players.last      1: players, with all that they own, are kept in the storage folder until the next run
//   player.goods      "613:1:0 7501:1:30": more goods for new players, by id, count and days
//   world.time        "2026-1-5 12:29:00": the server's clock begins at this local time
//   world.hour        the clock begins at this hour of today, UTC. Without either setting it begins at noon if the
//                     ladder is closed
//   battle.goal       kills or rounds that win every battle, whatever its room says
//   battle.time       seconds after which every battle ends
//   battle.rename     seconds of a battle after which each player is asked for another name
//   battle.opponents  0: residents (the server's own players) don't fight
//   lock.state        0: new players are asked to set a lock before they buy
//   ladder.invite     seconds on the ladder until a resident invites a player into a team; 60 by default, 0: never
//   room.visit        seconds between residents who come into each player's waiting room; 3 by default, 0: none come
//
// Settings for faults:
//   fault.refuse      number of links that each relay refuses
//   fault.delay       ms by which messages are delayed, in each direction
//   fault.lose        share of the messages that may be lost, 0 to 1
//   fault.join        number of joins that each broadcast relay refuses
//   fault.drop        seconds between losses of all broadcast links
//   fault.quit        seconds between orders to all clients in battles to join again
//   fault.pull        seconds between orders to all clients in battles to move to the map's origin
//   fault.answer      "PlayerLogin:3 CreateRoom:126": the next request of each kind is refused with its code
#include "sample/Ladder.h"
#include "sample/Memory.h"
#include "sample/Residents.h"
#include "sample/SampleServer.h"

#include "hub/QMGameEngine.h"
#include "platform/core/Log.h"
#include "platform/core/Text.h"
#include "platform/loop/Clock.h"
#include "platform/services/Calendar.h"
#include "platform/services/Settings.h"
#include "util/DateUtil.h"

#include <csignal>
#include <cstdio>
#include <iostream>
#include <sys/signalfd.h>
#include <thread>
#include <unistd.h>

using namespace qm::sample;

namespace {

std::filesystem::path contentFrom(const std::vector<std::string>& words) {
    if (words.size() != 2 || words[0] != "--content") throw ArgumentError("usage: sample-server --content TREE");
    return words[1];
}

bool isClockSet() { return Settings::text("world.time") || Settings::text("world.hour"); }

void setClock(World& world) {
    constexpr int32_t noon = 12; // UTC
    const Calendar today = Calendar::utc(world.time()), before = Calendar::utc(world.ended);
    const auto setHour = [&](int32_t hour) {
        world.setTime(Calendar::fromUtc(today.year, today.month, today.day, hour));
    };
    if (const auto time = Settings::text("world.time")) world.setTime(qm::DateUtil::str2Time(*time));
    else if (Settings::text("world.hour")) setHour(toInt32(Settings::number("world.hour")));
    else if (today.hour < Ladder::OPENS || today.hour >= Ladder::CLOSES) setHour(noon);
    // On the same day as the last run, the clock never begins before that run's end.
    const bool sameDay =
        std::tie(before.year, before.month, before.day) == std::tie(today.year, today.month, today.day);
    if (!isClockSet() && sameDay && before.hour < Ladder::CLOSES) world.setTime(std::max(world.time(), world.ended));
    qm::QMGameEngine::s().serverTime = world.time(); // decides which offers the goods table shows
    qm::QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
}

/// Calls `act` for every link of the broadcast relays again and again. The setting holds the seconds between the calls.
void repeat(SampleServer& server, const char* setting, void (*act)(BroadcastRelay&, const Ref<RelayLink>&)) {
    const double seconds = Settings::number(setting);
    if (seconds <= 0) return;
    EventLoop::current().every(toInt64(seconds * 1000), guarded(&server, [&server, act] {
                                   for (auto& relay : server.broadcastRelays)
                                       for (auto& link : relay->host()->links()) act(*relay, link);
                               }));
}

void setFaults(SampleServer& server) {
    const RelayFaults faults{toInt32(Settings::number("fault.refuse")), toInt32(Settings::number("fault.delay")),
                             Settings::number("fault.lose")};
    for (auto& [port, relay] : server.world.relays) relay->faults = faults;
    for (const std::string& refusal : splitList(Settings::text("fault.answer").value_or(""), " "))
        server.world.refusals[refusal.substr(0, refusal.find(':'))] = toInt32(refusal.substr(refusal.find(':') + 1));
    for (auto& relay : server.broadcastRelays) {
        relay->host()->faults = faults;
        relay->refuseJoins(toInt32(Settings::number("fault.join")));
    }
    repeat(server, "fault.drop", [](BroadcastRelay&, const Ref<RelayLink>& link) { link->drop(); });
    repeat(server, "fault.quit", [](BroadcastRelay& relay, const Ref<RelayLink>& link) { relay.quit(link); });
    repeat(server, "fault.pull",
           [](BroadcastRelay& relay, const Ref<RelayLink>& link) { relay.pullBack(link, 0, 0, 0); });
}

/// Stops the event loop on signals that end the program, so that players are stored before it ends.
class EndRequest : public LoopSource {
public:
    EndRequest() {
        sigset_t signals;
        sigemptyset(&signals);
        for (const int one : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&signals, one);
        pthread_sigmask(SIG_BLOCK, &signals, nullptr); // threads started later inherit this
        file_ = signalfd(-1, &signals, SFD_CLOEXEC | SFD_NONBLOCK);
    }
    int fileDescriptor() const override { return file_; }
    void ready() override {
        signalfd_siginfo signal;
        if (::read(file_, &signal, sizeof signal) > 0) EventLoop::current().stop();
    }

private:
    int file_;
};

/// Returns null if players aren't to be stored, or if the storage can't be used: the server starts all the same. If
/// another server uses the storage, waits a while, because that one may just be ending, and then throws.
Ref<Memory> memoryOf(World& world, int tries = 50) {
    if (Settings::number("players.last") != 1) return {};
    try {
        return make<Memory>(world);
    } catch (const Memory::InUse&) {
        if (tries == 0) throw;
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return memoryOf(world, tries - 1);
    } catch (const IoError& error) {
        Log::warning("players begin anew, and won't be kept: " + std::string(error.what()));
        return {};
    }
}

/// Returns the path of a temporary file that vanishes when this program ends, even by a crash.
std::string temporaryFile(const std::string& text) {
    std::FILE* file = std::tmpfile();
    if (!file || std::fputs(text.c_str(), file) < 0 || std::fflush(file) != 0)
        throw IoError("no temporary file for the clients' settings");
    return "/proc/" + toText(getpid()) + "/fd/" + toText(fileno(file));
}

void run(const std::vector<std::string>& words) {
    EventLoop::current().addSource(std::make_shared<EndRequest>());
    Ref<SampleServer> server = make<SampleServer>(SampleServer::Options{contentFrom(words), {}});
    server->start();
    const Ref<Memory> memory = memoryOf(server->world);
    setClock(server->world);
    if (memory) {
        memory->keepsTime = !isClockSet();
        memory->recall();
    }
    setFaults(*server);
    server->world.furtherGoods = Settings::text("player.goods").value_or("");
    if (Settings::text("lock.state")) server->world.lockState = toInt32(Settings::number("lock.state"));
    server->world.battleGoal = toInt32(Settings::number("battle.goal"));
    server->world.battleTime = toInt32(Settings::number("battle.time"));
    server->world.renameAfter = Settings::number("battle.rename");
    if (Settings::text("ladder.invite")) server->world.teamOfferMs = toInt64(Settings::number("ladder.invite") * 1000);
    server->world.opponents = Settings::text("battle.opponents") != "0";
    constexpr double visit = 3;
    if (const double seconds = Settings::text("room.visit") ? Settings::number("room.visit") : visit; seconds > 0)
        EventLoop::current().every(toInt64(seconds * 1000),
                                   guarded(server.get(), [&world = server->world] { visitRooms(world); }));

    std::cout << "ready " << temporaryFile(server->config()) << std::endl;
    EventLoop::current().run();
    if (memory) memory->write();
    server->dispose();
}

} // namespace

int main(int count, char** words) {
    Log::nameThread("sample");
    EventLoop loop;
    try {
        run(Settings::start({words + 1, words + count}, "quillmere/server"));
    } catch (const Error& error) {
        constexpr int failed = 1, inUse = 3;
        std::cerr << "sample-server: " << error.what() << "\n";
        return dynamic_cast<const Memory::InUse*>(&error) ? inUse : failed;
    }
}
