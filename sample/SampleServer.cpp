/*
 * Opens the channels' relays and the web server, and connects their events to the world, which
 * holds the state they share. A request travels from a client's link through its relay to
 * `answers`, while movements from the broadcast relays update the world's places and views. The
 * order in `start` matters: the ports are known only once the channels are open, and both the
 * server list and the client's settings are built from them. When a link closes, the player is
 * taken out of whatever depended on it.
 */
#include "sample/SampleServer.h"

#include "platform/core/Log.h"
#include "platform/data/Json.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/Battle.h"
#include "sample/Catalogue.h"
#include "sample/Ladder.h"
#include "sample/Resources.h"
#include "sample/Squads.h"
#include "zgamenet/logicServerData/MessageAliases.h"

namespace qm::sample {

namespace {

constexpr std::string_view HOST = "localhost";
// The channels' ports, as built into clients: the main relay's and, for battle channels, the broadcast relay's.
constexpr SampleServer::Channel USUAL[] = {{1930}, {1931}, {1932, 1901}, {1933, 1904}, {1934, 1907}};
// The first entries of USUAL, which have no broadcast port. The server list skips this many
// channels, so the lobby channels must stay in front.
constexpr size_t LOBBY_CHANNELS = 2;

// Gives "localhost:1932" for 1932, and an empty address for 0, the broadcast port of a lobby
// channel.
std::string at(int port) { return port ? std::string(HOST) + ":" + toText(port) : ""; }

} // namespace

SampleServer::SampleServer(Options options) : options_(std::move(options)) { registerAliases(); }
// Defined here because the header only declares `Resources`, and std::unique_ptr needs the
// complete type to delete it.
SampleServer::~SampleServer() = default;

void SampleServer::start() {
    for (const Channel& usual : USUAL) openChannel(usual.port, usual.broadcastPort);
    // The port really opened, which differs from the usual one if that was taken.
    world.ladderPort = channels.front().port;
    world.toFighter = guarded(this, [this](int32_t id, const Ref<ByteArray>& message) {
        for (auto& relay : broadcastRelays) relay->send(id, message);
    });
    if (options_.content.empty()) return;
    loadCatalogue(options_.content);
    // Must follow the opening of the channels, because `serverList` reads their ports and the web
    // server keeps the text as it is now.
    resources_ = std::make_unique<Resources>(options_.content, serverList());
    // Checks on each call, since `dispose` removes the web server while this function stays set.
    world.newForms = guarded(this, [this] { return resources_ ? resources_->takeForms() : std::vector<Form>(); });
}

void SampleServer::dispose() {
    resources_.reset();
    for (auto& [port, relay] : world.relays) relay->dispose();
    for (auto& relay : broadcastRelays) relay->dispose();
}

void SampleServer::openChannel(int mainPort, int broadcastPort) {
    Ref<RelayHost> relay = make<RelayHost>();
    relay->onLink = guarded(this, [this](const Ref<RelayLink>& link) { world.playerOf(link); });
    relay->onClosed = guarded(this, [this](const Ref<RelayLink>& link) {
        Ref<Player> player = world.byBroadcastId(link->broadcastId);
        // The closing link is still among the player's links here, so a count of 1 means that none
        // will be left. This is why `linkEnded` comes after these tests.
        const bool last = player && player->links.size() == 1 && player->links.front() == link;
        const bool fromBattle = player && player->battleLink == link;
        // Losing only the battle link ends the fight of a player who has entered, but he keeps his
        // room, ladder place and squad.
        if (last || (fromBattle && hasEntered(world, player))) loseFighter(world, player);
        if (last) {
            leaveRoom(world, player);
            Ladder::of(world).leave(player);
            Squads::of(world).lose(player);
        }
        world.linkEnded(link);
        if (fromBattle) tellWhoIsReady(world, player);
    });
    relay->onRequest = guarded(this, [this](const Ref<RelayLink>& link, const std::string& servlet,
                                            const Value& message) { answers.answer(world, link, servlet, message); });
    // Holds the port that `listen` returns, not the wanted one, and the relay is filed under the
    // same number.
    Channel& channel = channels.emplace_back(Channel{listen(relay, mainPort)});
    world.relays[channel.port] = relay;
    if (!broadcastPort) return;
    const Ref<BroadcastRelay> movements = broadcastRelays.emplace_back(make<BroadcastRelay>());
    movements->onMoved = guarded(this, [this](int32_t id, const Vector3& place, const Vector3& view) {
        world.places.insert_or_assign(id, place);
        world.views.insert_or_assign(id, view);
    });
    channel.broadcastPort = listen(movements->host(), broadcastPort);
}

/// Listens at the usual port, or at any free one if that is taken. Returns the port.
int SampleServer::listen(const Ref<RelayHost>& host, int usualPort) const {
    // A scripted network gets the usual port without a fallback, so tests can rely on the number.
    if (options_.net) {
        host->listen(options_.net, at(usualPort));
        return usualPort;
    }
    try {
        return host->listen(usualPort);
    } catch (const IoError&) { return host->listen(); }
}

std::string SampleServer::config() const {
    std::string lines = "server.config=" + serverConfiguration() + "\n";
    if (resources_) {
        lines += "resource.host=" + resources_->address() + "\n";
        lines += "extension.configVersion=" + resources_->version() + "\n";
        lines += "whois.url=" + resources_->address() + "/Whois/geo\n";
        lines += "statistics.url=" + resources_->address() + "/ZDBService/ZDBService\n";
        lines += "service.url=" + resources_->address() + "\n";
        lines += "service.key=" + resources_->serviceKey() + "\n";
        lines += "service.marking=" + std::string(HOST) + "\n";
    }
    return lines + "relay.key." + std::string(HOST) + "=" + RelayHost::publicKey() + "\n";
}

std::string SampleServer::serverConfiguration() const {
    Value entry = Value::record({{"uri", HOST}, {"ver", "version"}});
    entry.set("res", resources_ ? resources_->address() + "/mobile/tempResource1/" : "");
    for (size_t i = 0; i < channels.size(); ++i) {
        Value channel = Value::record({{"mxs", at(channels[i].port)}, {"txs1", at(channels[i].broadcastPort)}});
        // Numbers follow the order of opening: the first channel is "chn0", with "localhost:1930"
        // as `mxs` if that port was free, and an empty `txs1`.
        entry.set("chn" + toText(static_cast<uint64_t>(i)), channel);
    }
    return json::write(Value::record({{"test", Value::record({{"test1", entry}})}}));
}

/// Returns the server list for clients, compressed. It names one server, with all channels that carry battles.
std::string SampleServer::serverList() const {
    std::string modes;
    for (size_t i = LOBBY_CHANNELS; i < channels.size(); ++i)
        modes += "<channel mxs=\"*:" + toText(channels[i].port) + "\" txs1=\"*:" + toText(channels[i].broadcastPort) +
                 "\"/>";
    // With the five usual channels, two of them lobbies, this is "3", and the first listed channel
    // is the one with usual ports 1932 and 1901.
    const std::string count = toText(static_cast<uint64_t>(channels.size() - LOBBY_CHANNELS));
    const ByteArray text("<zserver><limits max_zserver_num_per_server=\"" + count +
                         "\"/><modes><mode type=\"online_mode\">" + modes +
                         "</mode></modes><groups><group><server uri=\"" + std::string(HOST) +
                         "\" mode_type=\"online_mode\" battle_server_id=\"1\" state_server_id=\"1\" name=\"港湾-\" "
                         "show=\"false\"/></group></groups></zserver>");
    // Compression changes the bytes in place, so it needs a copy of the constant text.
    Ref<ByteArray> packed = text.clone();
    packed->deflate();
    return packed->toString();
}

} // namespace qm::sample
