/*
 * Holds the codes by which built-in start-up texts are looked up: getText() takes one of the keys
 * and returns the text as a new string.
 */
#pragma once
#include <string>
#include <string_view>

namespace qm {

/// The few texts that are shown before the language files are there, in the language `PreLoader::s().LANGUAGE`.
struct LanguageConstants {
    // The same code that PreLoader's LANGUAGE starts with.
    static constexpr std::string_view LAN_CHS = "chs";

    // In this list each value repeats the constant's name after KEY_. Lookup goes by value, so a
    // misspelt literal still compiles and only shows up as "unknown".
    static constexpr std::string_view KEY_LoadMainReel = "LoadMainReel";
    static constexpr std::string_view KEY_LoadMainReelFailed = "LoadMainReelFailed";
    static constexpr std::string_view KEY_HardwareFailed = "HardwareFailed";
    static constexpr std::string_view KEY_AccountInfoError = "AccountInfoError";
    static constexpr std::string_view KEY_AccountInfoOverdue = "AccountInfoOverdue";
    static constexpr std::string_view KEY_DisconnectFromServer = "DisconnectFromServer";
    static constexpr std::string_view KEY_LagToDrop = "LagToDrop";
    static constexpr std::string_view KEY_AccountBeenBanned = "AccountBeenBanned";
    static constexpr std::string_view KEY_RecommendedBrowser = "RecommendedBrowser";
    static constexpr std::string_view KEY_Wait = "Wait";
    static constexpr std::string_view KEY_HealthTip = "HealthTip";
    static constexpr std::string_view KEY_HardwareUnavailable = "HardwareUnavailable";

    static std::string getText(std::string_view key); // "unknown" for any other key
};

} // namespace qm
