#pragma once
#include "platform/core/Value.h"

#include <string>
#include <vector>

namespace qm {

/// The relay servers of one channel, each as host:port.
struct ChannelServerUrls {
    std::string MAIN_Z_SERVER_URL;
    std::vector<std::string> BroadcastZserverURL;

    /// The same with the first "*" of each address replaced by the server's own.
    ChannelServerUrls clone(std::string_view uri) const;
    bool operator==(const ChannelServerUrls&) const = default;
};

/// Where the servers of this run are. The start chooses them from the server configuration; the logic worker only knows
/// `res_url`.
///
/// Settings: "server.host" and "resource.host" stand in the built-in configuration, "server.config" replaces it whole;
/// "resource.backup" is the backup root, "whois.url" the geo look-up.
struct ServerConfig {
    static constexpr std::string_view main_logicserver_url = "http://0/"; // before the name of a request
    static constexpr std::string_view SERVER_URL = main_logicserver_url;
    // Channels with a fixed role: the ladder game zone, also the first one connected, and the halls.
    static constexpr int32_t ladderMainZServerId = 0, roomMainZServerId = 1;

    struct Statics {
        std::string res_url, res_url_backup; // resource roots, with "/" at their end
        std::string res_version;
        std::string server_uri = "127.0.0.1";               // of the state server
        int32_t mainZServerId = 0;                          // channel of the state connection
        int32_t battleZServerId = 0;                        // channel of room battles, as the hall says
        std::vector<ChannelServerUrls> channel_server_urls; // by channel number
    };
    static Statics& s();

    // --- The server configuration, a JSON text that may be written with single quotes ----------------------------
    static std::string builtIn();
    /// Takes over one server's entry. Throws `FormatError` when the text is broken or lacks it.
    static void choose(std::string_view configuration, std::string_view editionKey, std::string_view serverKey);
    static void initChannelServerUrls(const Value& entry);

    static std::string backupRoot();
    static std::string WHOIS_SERVER_URL();

    // --- Account ids carry their state server behind the last "-" ------------------------------------------------
    static int32_t getStateServerId(std::string_view aid);
    static std::string appendStateServerId(std::string_view aid);
};

} // namespace qm
