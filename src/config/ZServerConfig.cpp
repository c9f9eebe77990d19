/*
 * Works out from the server list which battle servers and name prefixes apply to the player's own
 * state server, and answers lookups from that per-worker state. Modes supply address templates,
 * which are filled in with each battle server's uri. The group that holds the player's server
 * provides the rest, or a default does when no group matches. Both lookups go by position, so the
 * order of servers in a group matters.
 */
#include "config/ZServerConfig.h"

#include "hub/QMGameEngine.h"
#include "platform/core/PerWorker.h"
#include "platform/data/Xml.h"
#include "zgamenet/logicServerData/Battle.h"

namespace qm {

namespace {

using Channels = ZServerConfig::Channels;

int32_t integer(const Xml& element, std::string_view name) { return toInt32(element.attr(name)); }

Channels channelsOf(const Xml& mode) {
    Channels channels;
    for (const Xml& channel : mode.children()) channels.push_back({channel.attr("mxs"), {channel.attr("txs1")}});
    return channels;
}

Channels getChannelServerUrls(const std::string& mode, const std::string& uri) {
    Channels channels = ZServerConfig::s().channelModes.getValue(mode);
    // The list is a copy, so the templates in channelModes stay reusable for the next server.
    for (ChannelServerUrls& channel : channels) channel = channel.clone(uri);
    return channels;
}

/// Reads one group; true when the player's own state server belongs to it.
bool readGroup(const Xml& group) {
    ZServerConfig::Statics& config = ZServerConfig::s();
    bool found = false;
    std::vector<Channels> battleServers;
    std::vector<std::string> names;
    for (const Xml& server : group.children()) {
        std::string uri = server.attr("uri");
        names.push_back(server.attr("name"));
        if (integer(server, "battle_server_id") > 0)
            battleServers.push_back(getChannelServerUrls(server.attr("mode_type"), uri));
        // Names and battle servers are collected from the whole group; only what follows is
        // specific to the player's own server.
        if (uri != ServerConfig::s().server_uri) continue;
        debugLine("find " + uri);
        found = true;
        config._stateServerId = integer(server, "state_server_id");
        if (server.attr("show").find("true") == std::string::npos) continue;
        debugLine("show is true");
        config.showPrefix = true;
    }
    // Nothing was stored for a group without the player's server, so the next one starts afresh.
    if (!found) return false;
    config.battle_channel_server_urls = battleServers;
    config.prefix_server = names;
    return true;
}

} // namespace

ZServerConfig::Statics& ZServerConfig::s() { return perWorker<Statics>(); }

void ZServerConfig::initialize(const Xml& list) {
    std::vector<Xml> parts = list.children();
    parts.resize(3); // limits, modes, groups; an absent one reads as empty
    s().maxZServerNumPerServer = integer(parts[0], "max_zserver_num_per_server");
    debugLine("max zservernum per server is " + toText(s().maxZServerNumPerServer));
    // Modes must be read before groups, because readGroup looks up their templates.
    for (const Xml& mode : parts[1].children()) s().channelModes.push(mode.attr("type"), channelsOf(mode));
    // The first matching group wins and skips the defaults below.
    for (const Xml& group : parts[2].children())
        if (readGroup(group)) return;

    debugLine("load default ZserverConfig");
    s().battle_channel_server_urls = {getChannelServerUrls("online_mode", ServerConfig::s().server_uri)};
    s()._stateServerId = 1;
}

ChannelServerUrls ZServerConfig::getBattleServerChannelUrls(int32_t xid) {
    int32_t limit = s().maxZServerNumPerServer;
    if (limit <= 0 || xid < 0) return {};
    // Relay ids number the channels server by server: with a limit of 10, id 23 is channel 3 of
    // server 2, both counted from 0.
    size_t server = static_cast<size_t>(xid / limit), channel = static_cast<size_t>(xid % limit);
    const auto& servers = s().battle_channel_server_urls;
    return server < servers.size() && channel < servers[server].size() ? servers[server][channel] : ChannelServerUrls();
}

std::string ZServerConfig::getServerChanelName(int32_t sid) {
    const auto& names = s().prefix_server;
    // Ids start at 1, positions at 0, so id 1 reads the first name.
    return sid >= 1 && static_cast<size_t>(sid) <= names.size() ? names[static_cast<size_t>(sid) - 1] : "";
}

std::string ZServerConfig::bareServerName(int32_t sid) {
    std::string name = getServerChanelName(sid);
    // "S1-" becomes "S1"; only one dash is removed.
    if (name.ends_with('-')) name.pop_back();
    return name;
}

std::string ZServerConfig::getNewNickNameWithStateServerPrefix(int32_t sid, const std::string& n) {
    // An empty nickname stays empty instead of turning into a bare prefix.
    return s().showPrefix && !n.empty() ? getServerChanelName(sid) + n : n;
}

std::string ZServerConfig::getNewNickName(const PlayerName& playerName) {
    return s().showPrefix ? getServerChanelName(playerName.sid) + playerName.n : playerName.n;
}

} // namespace qm
