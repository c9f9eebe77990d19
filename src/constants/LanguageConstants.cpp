/*
 * Looks up built-in messages by key and returns them in the language that PreLoader holds. The
 * texts are compiled in, so a lookup loads no text file. The language is read anew on each call,
 * so a change affects later lookups but not strings already returned.
 */
#include "constants/LanguageConstants.h"

#include "hub/PreLoader.h"

namespace qm {

namespace {

struct BuiltInText {
    // Each row below is filled by position, so the order key, simplified, traditional, english
    // must hold. All four have the same type, and swapped texts would still compile.
    std::string_view key, simplified, traditional, english;
};

constexpr BuiltInText TEXTS[] = {
    {LanguageConstants::KEY_LoadMainReel, "加载主程序", "加載主程式", "loading main program"},
    {LanguageConstants::KEY_LoadMainReelFailed, "主程序加载失败，请清理浏览器缓存后重试!",
     "主程式加載失敗，請清理瀏覽器緩存後重試！", "load failed, please clear your browser cache and try again!"},
    {LanguageConstants::KEY_HardwareFailed,
     "您的硬件条件不足以支撑本游戏的流畅运行，请更新显卡驱动或更换配置更佳的电脑!",
     "您的硬件條件不足以支撐遊戲的流暢運行，請更新顯卡驅動或更換配置更佳的電腦！",
     "Your hardware is not sufficient to support this game to run smoothly, update or replace the graphics card driver "
     "configuration better computer!"},
    {LanguageConstants::KEY_AccountInfoError, "帐号信息错误!", "帳號信息錯誤！", "Account information error!"},
    {LanguageConstants::KEY_AccountInfoOverdue, "帐号信息过期!", "帳號信息過期！", "Account information expired!"},
    {LanguageConstants::KEY_DisconnectFromServer, "由于您网络不稳定或服务器已满，与服务器连接断开!",
     "由於您網絡不穩定或者服務器已滿，與服務器連接斷開！",
     "Because your network is unstable or server is full, the server is disconnected!"},
    {LanguageConstants::KEY_LagToDrop, "您当前的网络不稳定，请检查您的网络，或检查浏览器有无使用加速功能。",
     "您當前的網路不穩定，請檢查您的網路，或檢查流覽器有無使用加速功能。",
     "Your current network instability, please check your network, or check whether the use of browser acceleration."},
    {LanguageConstants::KEY_AccountBeenBanned, "您的账号被查封，请下线!", "您的帳號被查封，請下線！",
     "Your account has been closed down, please offline!"},
    {LanguageConstants::KEY_RecommendedBrowser, "建议您使用IE内核浏览器进行游戏", "建議您使用IE內核瀏覽器進行遊戲",
     "We recommend that you use IE core browser to play this game."},
    {LanguageConstants::KEY_Wait, "请稍候", "請稍候", "Please wait"},
    {LanguageConstants::KEY_HealthTip,
     "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防上当受骗。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。0"
     ".0813.001",
     "0.0813.001", "0.0813.001"},
    {LanguageConstants::KEY_HardwareUnavailable,
     "请检查您的浏览器是否已开启3D加速功能！建议您使用IE内核浏览器进行游戏！",
     "請檢查您的瀏覽器是否已開啟3D加速功能！建議您使用IE內核瀏覽器進行遊戲！",
     "Please check out your browser 3D hardware acceleration is enabled! We recommend that you use IE core browser to "
     "play this game."},
};

} // namespace

// Scans the rows in order and returns a copy from the first whose key matches by content, so a
// second row with the same key would never be reached. Any language other than LAN_CHS and "tw"
// falls back to English: for KEY_Wait, "tw" gives "請稍候" and an unlisted code gives "Please wait".
std::string LanguageConstants::getText(std::string_view key) {
    const std::string& language = PreLoader::s().LANGUAGE;
    for (const BuiltInText& text : TEXTS)
        if (text.key == key)
            return std::string(language == LAN_CHS ? text.simplified
                               : language == "tw"  ? text.traditional
                                                   : text.english);
    // Reached only when no row has the key; the result is the same in every language, and a caller
    // can't tell it from a real text by its type.
    return "unknown";
}

} // namespace qm
