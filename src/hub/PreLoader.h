#pragma once
#include "platform/core/ByteArray.h"

#include <string>

namespace qm {

/// The start-up facts of each worker. The start itself is in `startup/`.
struct PreLoader {
    static constexpr std::string_view VERSION = "0.2.24";

    struct Statics {
        std::string LANGUAGE = "chs"; // of the built-in start-up texts
        int32_t PLATFORM = -1;        // edition id; the start-up handler sets it before anything reads it
        std::string userAgent, osVersion;
        std::string InnerSID = "0"; // inner server id: the first part of most statistics keys
        std::string EntryID = "0";
        bool isMC = false;       // came with the portal's micro client
        bool isFB = false;       // came through the game-box client
        bool isInvite = false;   // came by an invitation link
        bool sharedState = true; // local storage works
        double PluginMinorVersion = 0;
        Ref<ByteArray> mainReelBytes; // the application's own bytes: the logic worker is made from them
        int32_t startTime = 0;        // runtime timer when the start-up handler ran
    };
    static Statics& s();
    static bool chatBox(); // the game-box client has switched chat on
};

} // namespace qm
