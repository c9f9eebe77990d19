#pragma once
#include "config/ServerConfig.h"
#include "platform/data/HashMap.h"

class Xml;

namespace qm {

struct PlayerName;

/// The server list: which battle servers the player's own state server shares with its group, and how the state servers
/// are called. Before `initialize`, and in the logic worker, it knows none.
struct ZServerConfig {
    using Channels = std::vector<ChannelServerUrls>;
    struct Statics {
        int32_t _stateServerId = 0;
        int32_t maxZServerNumPerServer = 0;
        HashMap<Channels> channelModes;                   // by the mode's name, with "*" for the server
        std::vector<Channels> battle_channel_server_urls; // of the group's battle servers
        std::vector<std::string> prefix_server;           // names of the group's state servers, by id from 1 on
        bool showPrefix = false;                          // they stand before nicknames
    };
    static Statics& s();

    static void initialize(const Xml& list);
    static int32_t stateServerId() { return s()._stateServerId; }

    /// Where a battle takes place, from the relay id that the server gave; without address when there is no such relay.
    static ChannelServerUrls getBattleServerChannelUrls(int32_t xid);

    // --- Names of state servers, alone or before a nickname ------------------------------------------------------
    static std::string getServerChanelName(int32_t sid); // "" when unknown
    static std::string bareServerName(int32_t sid);      // without the dash that joins it to a player's name
    static std::string getNewNickNameWithStateServerPrefix(int32_t sid, const std::string& n);
    static std::string getNewNickName(const PlayerName& playerName);
};

} // namespace qm
