#pragma once
#include "platform/core/Ref.h"

#include <string>
#include <vector>

class Image2D;
class Texture2D;
class TextureAtlas;

namespace qm {

/// The pictures of the HUD: loaded with the first battle, kept for all.
struct OverlayTextureAtlasManager {
    // Names of atlases.
    static constexpr const char *FULL_SCREEN_EFFECT = "fullScreenEffect", *RADAR_AND_MAP = "radarAndMap",
                                *GAME_INFORMATION = "gameInformation", *SNIPER_AIMING_CROSS = "sniperAimingCross",
                                *TOP_PANEL = "topPanel", *WEAPON = "weapon";

    /// Empty for an unknown name, and while nothing is loaded.
    static Ref<TextureAtlas> getTextureAtlas(const std::string& key);
    /// Never null: until the masks are loaded, a mask that hides everything.
    static Ref<Texture2D> radarMaskTexture(), barMaskTexture();

    // --- Short ways to what items need ---------------------------------------------------------------------------
    /// A missing picture is replaced by a transparent dot.
    static Ref<Texture2D> texture(const std::string& atlas, const std::string& name);
    static Ref<Image2D> picture(const std::string& atlas, const std::string& name);
    /// The pictures whose names are `name` and a number from `first` to `last`.
    static std::vector<Ref<Image2D>> pictures(const std::string& atlas, const std::string& name, int first, int last);

    static void atlasInit(); // reads the atlases that have been loaded since the last call
};

} // namespace qm
