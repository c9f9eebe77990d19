/*
 * Fills the worker's room table from two XML files and finds maps by id. fill replaces the shared
 * values, skyboxes, maps and modes; fillSchemes resolves the mode keys of the schemes against
 * those modes, so it has to run after fill, and again after every later fill, because usableMpas
 * goes on holding the former map objects until then.
 */
#include "config/RoomConfig.h"

#include "platform/core/PerWorker.h"
#include "platform/data/Xml.h"

namespace qm {

RoomConfig& RoomConfig::instance() { return perWorker<RoomConfig>(); }

void RoomConfig::fill(const Xml& file) {
    RoomConfig& table = instance();
    Xml common = file.child("common");
    table.bothTimes = split(common.attr("bothTimes"), " ");
    table.balanceDiff = toInt32(common.attr("balanceDiff"));
    table.invincibleTime = toUint32(common.attr("invincibleTime"));

    table.skyboxes = {};
    for (const Xml& element : file.child("skyboxes").children()) {
        auto skybox = make<SkyboxConfig>(element.attr("key"));
        skybox->skyboxes = split(element.attr("value"), " ");
        table.skyboxes.push(skybox->key, skybox);
    }
    table.maps = {};
    for (const Xml& element : file.child("maps").children()) {
        Ref<MapConfig> map = MapConfig::valueOfXML(element);
        table.maps.push(map->key, map);
    }
    table.modes = {};
    for (const Xml& element : file.child("modes").children()) {
        Ref<ModeConfig> mode = ModeConfig::valueOfXML(element);
        table.modes.push(mode->key, mode);
    }
}

void RoomConfig::fillSchemes(const Xml& file) {
    RoomConfig& table = instance();
    table.schema = {};
    table.usableMpas.clear();
    for (const Xml& element : file.child("schemamaps").children()) {
        Ref<SchemamapConfig> scheme = SchemamapConfig::valueOfXML(element);
        table.schema.push(scheme->key, scheme);
        // A key without a mode is passed over, so a scheme may name modes that the room file
        // lacks.
        for (const std::string& key : scheme->refmapName)
            if (Ref<ModeConfig> mode = table.modes.getValue(key)) table.addUsable(*mode);
    }
}

Ref<MapConfig> RoomConfig::mapById(int32_t id) const {
    // The table is keyed by the map's key and not by its id, hence the scan; of equal ids the
    // first wins.
    for (const Ref<MapConfig>& map : maps.getArray())
        if (map->id == id) return map;
    return {};
}

void RoomConfig::addUsable(const ModeConfig& mode) {
    // Keeps the order of first appearance: modes with the maps A, B and then B, C give A, B, C.
    // Empty entries are left out.
    for (const Ref<MapConfig>& map : mode.maps.getArray())
        if (map && std::find(usableMpas.begin(), usableMpas.end(), map) == usableMpas.end()) usableMpas.push_back(map);
}

} // namespace qm
