#pragma once
#include "platform/core/PerWorker.h"
#include "platform/core/Value.h"

namespace qm {

class CustomSocket;

/// The link to the game-box client on the player's computer, which chooses looks for battles. The logic worker's one
/// only has the settings.
class GameBoxConfig {
public:
    static constexpr int port = 4444;

    static GameBoxConfig& instance();
    ~GameBoxConfig();
    static void initGameBoxConfig(); // opens the link, but not for invited guests
    void onReply(const std::string& text);
    void onClose();
    void init(); // applies the settings

    /// As the client sent them; none without a link. "kill": prefix of the kill icons; "model": ids of "weapon" and
    /// "role"; "blood". 0 chooses nothing.
    Value gbSettings;
    bool open = false; // there have been settings

    void setKill(std::string prefix) { killIconPrefix_ = std::move(prefix); }
    std::string getKillIconPrefix() const { return open ? killIconPrefix_ : ""; }
    bool chatOpen() const { return open && chatOpen_; }

private:
    Ref<CustomSocket> socket_;
    std::string killIconPrefix_;
    bool chatOpen_ = false; // no client switches it on
};

/// The kinds of weapons that the game-box client tells apart.
struct GameBoxWeaponType {
    static constexpr int32_t NORMAL_GUN = 100, BAYONET_GUN = 101, SNIPE = 102;
    static constexpr int32_t SINGLE_SHOTGUN = 103, CONTNS_SHOTGUN = 104;
    static constexpr int32_t DOUBLE_GUN = 105, PISTOL = 106, DOUBLE_PISTOL = 107;
    static constexpr int32_t MELEE = 108, GRENADE = 109, BOMB = 110, FLASH = 111, SMOG = 112;

    static int32_t getTypeById(int32_t id); // of a weapon
};

} // namespace qm
