#pragma once
#include "config/MapConfig.h"
#include "config/ModeConfig.h"

namespace qm {

/// Maps, game modes and what else a room can be set to. Both workers have one; the schemes are only in the lobby's.
class RoomConfig {
public:
    static RoomConfig& instance();
    /// Reads the room file. A map without its place on the radar ends the reading with an error.
    static void fill(const Xml& file);
    static void fillSchemes(const Xml& file);

    HashMap<Ref<SkyboxConfig>> skyboxes;
    HashMap<Ref<MapConfig>> maps;
    HashMap<Ref<ModeConfig>> modes;

    Ref<MapConfig> mapById(int32_t id) const; // none for unknown ones

    std::vector<std::string> bothTimes; // choices of the seconds until players come back
    uint32_t invincibleTime = 0;        // seconds during which they can't be hit then
    int32_t balanceDiff = 0;            // between the sides

    HashMap<Ref<SchemamapConfig>> schema;   // by label
    std::vector<Ref<MapConfig>> usableMpas; // the maps of all modes in schemes, each once

private:
    void addUsable(const ModeConfig& mode);
};

} // namespace qm
