/*
 * Works out where the servers and resources of this run are. builtIn supplies a configuration
 * text, choose parses such a text, picks one entry by edition and server key and stores its
 * resource root, version and channel addresses in the per-worker statics. The other methods read
 * single addresses from the settings or attach and read the state server number of an account id.
 */
#include "config/ServerConfig.h"

#include "config/ZServerConfig.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/services/Settings.h"

namespace qm {

namespace {

// Channels 0 and 1 carry the lobby, 2 to 4 battles.
constexpr std::string_view BUILT_IN =
    "{'test':{'test1':{'uri':'SERVER_HOST','res':'RESOURCE_HOST/mobile/tempResource1/','ver':'version',"
    "'chn0':{'mxs':'SERVER_HOST:1930','txs1':'','txs2':'','txs3':''},"
    "'chn1':{'mxs':'SERVER_HOST:1931','txs1':'','txs2':'','txs3':''},"
    "'chn2':{'mxs':'SERVER_HOST:1932','txs1':'SERVER_HOST:1901','txs2':'SERVER_HOST:1902','txs3':'SERVER_HOST:1903'},"
    "'chn3':{'mxs':'SERVER_HOST:1933','txs1':'SERVER_HOST:1904','txs2':'SERVER_HOST:1905','txs3':'SERVER_HOST:1906'},"
    "'chn4':{'mxs':'SERVER_HOST:1934','txs1':'SERVER_HOST:1907','txs2':'SERVER_HOST:1908','txs3':'SERVER_HOST:1909'}"
    "}}}";

std::string resourceHost() { return Settings::text("resource.host").value_or("http://localhost"); }

// Goes one level down; a key that is absent or holds something other than a record throws, with
// the key in the message.
Value member(const Value& of, std::string_view key) {
    if (!of[key].isRecord()) throw FormatError("the server configuration has no \"" + std::string(key) + "\"");
    return of[key];
}

} // namespace

ServerConfig::Statics& ServerConfig::s() { return perWorker<Statics>(); }

ChannelServerUrls ChannelServerUrls::clone(std::string_view uri) const {
    // With the uri "host", "*:1930" becomes "host:1930"; an address without a star stays as it is.
    auto placed = [uri](std::string address) {
        size_t star = address.find('*');
        return star == std::string::npos ? address : address.replace(star, 1, uri);
    };
    ChannelServerUrls copy{placed(MAIN_Z_SERVER_URL), {}};
    for (const std::string& address : BroadcastZserverURL) copy.BroadcastZserverURL.push_back(placed(address));
    return copy;
}

std::string ServerConfig::builtIn() {
    // A configuration from the settings is returned untouched: the host placeholders are replaced
    // only in the built-in text.
    if (auto given = Settings::text("server.config")) return *given;
    std::string text = replaceAll(BUILT_IN, "SERVER_HOST", Settings::text("server.host").value_or("localhost"));
    return replaceAll(text, "RESOURCE_HOST", resourceHost());
}

void ServerConfig::choose(std::string_view configuration, std::string_view editionKey, std::string_view serverKey) {
    // Every single quote becomes a double one before parsing, so no value may contain an
    // apostrophe. Parsing and both look-ups come before the first assignment, so a throw leaves
    // the former choice in place.
    Value entry = member(member(json::parse(replaceAll(configuration, "'", "\"")), editionKey), serverKey);
    s().res_url = entry["res"].toText();
    s().res_version = entry["ver"].toText();
    initChannelServerUrls(entry);
}

void ServerConfig::initChannelServerUrls(const Value& entry) {
    s().server_uri = entry["uri"].toText();
    s().channel_server_urls.clear();
    // The place in the vector is the channel number, so numbers must run from 0 without a gap:
    // with chn0, chn1 and chn3 the loop ends at 2 and stores two channels.
    for (int32_t number = 0;; ++number) {
        Value channel = entry["chn" + toText(number)];
        if (!channel.isTrue()) return;
        // Of the broadcast addresses just txs1 is taken; when it is empty, the list still has one,
        // empty, entry.
        s().channel_server_urls.push_back({channel["mxs"].toText(), {channel["txs1"].toText()}});
    }
}

std::string ServerConfig::backupRoot() {
    return Settings::text("resource.backup").value_or(resourceHost() + "/mobile/tempResource/");
}

std::string ServerConfig::WHOIS_SERVER_URL() {
    return Settings::text("whois.url").value_or("http://localhost:8666/Whois/geo");
}

int32_t ServerConfig::getStateServerId(std::string_view aid) {
    // "abc-12" gives 12. When there is no "-", rfind returns npos, and adding 1 wraps to 0.
    return toInt32(aid.substr(aid.rfind('-') + 1)); // without a "-": all of it
}

std::string ServerConfig::appendStateServerId(std::string_view aid) {
    return std::string(aid) + "-" + toText(ZServerConfig::stateServerId());
}

} // namespace qm
