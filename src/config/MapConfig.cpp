/*
 * Builds a battle map's description from its XML element and composes the addresses of its
 * packages and pictures. `valueOfXML` creates the object and hands lights and sounds to
 * `readLights` and `readSounds`, which parse comma-parted texts through `Fields`, while list
 * attributes are parted at spaces. Texts and the skyboxes of `RoomConfig` are looked up while
 * reading, so both must be loaded earlier. Addresses are not stored in the map but put together on
 * each call from the key, the roots in `ServerConfig` and the version tables.
 */
#include "config/MapConfig.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "platform/scene/Lights.h"

#include <cmath>

namespace qm {

// --- Reading -----------------------------------------------------------------------------------------------------

namespace {

std::vector<double> numbers(const std::vector<std::string>& texts) {
    std::vector<double> list;
    for (const std::string& text : texts) list.push_back(toNumber(text));
    return list;
}

/// An element's text, parted at commas; numbers that are missing are not-a-number.
class Fields {
public:
    explicit Fields(const Xml& element) : parts_(split(element.text(), ",")) {}
    size_t count() const { return parts_.size(); }
    // Past the end the text is empty, where `number` gives not-a-number; neither reads outside the
    // list.
    std::string text(size_t index) const { return index < parts_.size() ? parts_[index] : ""; }
    double number(size_t index) const { return index < parts_.size() ? toNumber(parts_[index]) : NAN; }
    uint32_t colour(size_t index) const { return toUint32(text(index)); }
    // Takes three fields in a row, so `point(3)` reads fields 3, 4 and 5.
    Vector3 point(size_t first) const { return {number(first), number(first + 1), number(first + 2)}; }

private:
    std::vector<std::string> parts_;
};

std::vector<Vector3> points(const std::vector<Xml>& elements) {
    std::vector<Vector3> list;
    // Only the first three fields of an element count; the order of the elements is kept.
    for (const Xml& element : elements) list.push_back(Fields(element).point(0));
    return list;
}

} // namespace

Ref<MapConfig> MapConfig::valueOfXML(const Xml& element) {
    auto list = [&element](std::string_view child, std::string_view attribute) {
        return split(element.child(child).attr(attribute), " ");
    };
    auto map = make<MapConfig>(element.attr("key"));
    map->id = toInt32(element.attr("id"));
    // A key without a text becomes the name itself, as `text` returns the key then.
    map->name = text(map->key);
    map->models = list("models", "values");
    map->materials = list("materials", "values");
    map->modelWeight = toNumber(element.child("models").attr("weight"));
    map->materialWeight = toNumber(element.child("materials").attr("weight"));
    // Throws unless there are six numbers, so a map without them is never returned.
    map->setRadarMaps(list("radarmap", "points"));
    map->setBombPoints(list("bombpoints", "points"));
    map->size = toNumber(element.attr("size"));
    map->height = toNumber(element.attr("height"));
    map->setBgColor(list("bgcolor", "color"));
    map->team1Borns = points(element.child("teambattle").children("team1"));
    map->team2Borns = points(element.child("teambattle").children("team2"));
    map->readLights(element.child("lights"));
    map->readSounds(element.child("sounds"));
    // Resolved once, here: a skybox put into `RoomConfig` later does not reach this map.
    map->skyboxConfig = RoomConfig::instance().skyboxes.getValue(element.child("skybox").attr("key"));
    return map;
}

void MapConfig::readLights(const Xml& lights) {
    Fields all(lights.child("ambient"));
    // The element needs a colour and a number; with fewer than two fields the map gets white light
    // at 1.0.
    ambient = all.count() > 1 ? make<AmbientLight>(all.colour(0), all.number(1)) : make<AmbientLight>(0xFFFFFFu, 1.0);
    for (const Xml& element : lights.children("directional")) {
        Fields fields(element);
        // Fields 0 to 2 are the point for `lookAt`, field 3 is the colour and field 4 the light's
        // second argument.
        auto light = make<DirectionalLight>(fields.colour(3), fields.number(4));
        light->lookAt(fields.number(0), fields.number(1), fields.number(2));
        directional.push_back(light);
    }
    for (const Xml& element : lights.children("omni")) {
        Fields fields(element);
        // Fields 0 to 2 make the light and 3 to 5 its direction. Both lists grow together, so an
        // index means the same light in each.
        omniLights.push_back(make<OmniLight>(fields.colour(0), fields.number(1), fields.number(2)));
        highLightsDirection.push_back(fields.point(3));
    }
}

void MapConfig::readSounds(const Xml& sounds) {
    // Needs a path and a volume; an element with fewer fields is skipped.
    for (const Xml& element : sounds.children("ambient"))
        if (Fields sound(element); sound.count() > 1) addAmbientSoundConf(sound.text(0), sound.number(1));
    // The fields are, in order, path, x, y, z, volume and scale.
    for (const Xml& element : sounds.children("item"))
        if (Fields sound(element); sound.count() > 1)
            addItemSoundConf(sound.text(0), sound.number(1), sound.number(2), sound.number(3), sound.number(4),
                             sound.number(5));
}

void MapConfig::setRadarMaps(const std::vector<std::string>& points) {
    // The six are the coefficients a to f of the radar transform. With 0.5, 0, 100, 0, -0.5, 100
    // the point (20, 40) lies at (110, 80) on the radar.
    if (points.size() != 6) throw FormatError("radar map points error");
    radarMaps_ = numbers(points);
}
void MapConfig::setBombPoints(const std::vector<std::string>& points) {
    // A seventh number, the radius, passes too. With fewer than six, the sites set before stay.
    if (points.size() >= 6) bombPoints_ = numbers(points);
}
void MapConfig::setBgColor(const std::vector<std::string>& components) {
    // Any count but three gives three zeros, so the list has three entries after each call.
    bgColor_ = components.size() == 3 ? numbers(components) : std::vector<double>(3, 0);
}

void MapConfig::addAmbientSoundConf(std::string src, double volume) {
    ambientSounds_.push_back({std::move(src), volume});
}
void MapConfig::addItemSoundConf(std::string src, double x, double y, double z, double volume, double scale) {
    itemSounds_.push_back({std::move(src), x, y, z, volume, scale});
}

// --- Addresses ---------------------------------------------------------------------------------------------------

namespace {

const std::string& mainRoot() { return ServerConfig::s().res_url; }
const std::string& backupRoot() { return ServerConfig::s().res_url_backup; }

/// Pictures lie together in a folder for each kind, packages in one for each map and sky.
std::string picture(const std::string& root, const std::string& folder, const std::string& version,
                    const std::string& file) {
    // `version` is a name to look up here, not the version itself: for key "k", "radarmapPic" at
    // version 7 gives "assets/radarMap.7/k.png" after the root. Nothing is put between root and
    // "assets/", so the root must end in a slash.
    return root + "assets/" + folder + "." + VersionConfig::version(version) + "/" + file;
}
std::string package(const std::string& root, const std::string& kind, const std::string& key,
                    const std::string& version, const std::string& name) {
    // Here `version` is the value itself: key "k" at version 3 gives
    // "assets/map/k.3/material.reel" after the root.
    return root + "assets/" + kind + "/" + key + "." + version + "/" + name + ".reel";
}

} // namespace

// A map's packages are versioned by its key, whereas the pictures of a kind share one version for
// all maps.
std::string MapConfig::version() const { return MapVersionConfig::version(key); }
// The model package is named after the map; the material package in the same folder has the fixed
// name "material".
std::string MapConfig::modelUrl() const { return package(mainRoot(), "map", key, version(), key); }
std::string MapConfig::backupModelUrl() const { return package(backupRoot(), "map", key, version(), key); }
std::string MapConfig::materialUrl() const { return package(mainRoot(), "map", key, version(), "material"); }
std::string MapConfig::backupMaterialUrl() const { return package(backupRoot(), "map", key, version(), "material"); }

std::string MapConfig::radarMapUrl() const { return picture(mainRoot(), "radarMap", "radarmapPic", key + ".png"); }
std::string MapConfig::radarMapUrl_backup() const {
    return picture(backupRoot(), "radarMap", "radarmapPic", key + ".png");
}
std::string MapConfig::tacticsMapUrl() const {
    return picture(mainRoot(), "tactics_map", "tacticsmapPic", key + ".png");
}
std::string MapConfig::tacticsMapUrl_backup() const {
    return picture(backupRoot(), "tactics_map", "tacticsmapPic", key + ".png");
}
std::string MapConfig::smallUrl() const { return picture(mainRoot(), "smallmap", "smallmapPic", key + ".jpg"); }
std::string MapConfig::smallUrl_backup() const {
    return picture(backupRoot(), "smallmap", "smallmapPic", key + ".jpg");
}
// The outline shares folder and version with the loading picture and differs just in the file
// ending, so both change version together.
std::string MapConfig::xiankuanUrl() const { return picture(mainRoot(), "loading_map", "loadingMapPic", key + ".png"); }
std::string MapConfig::loadingUrl() const { return picture(mainRoot(), "loading_map", "loadingMapPic", key + ".jpg"); }
std::string MapConfig::loadingUrl_backup() const {
    return picture(backupRoot(), "loading_map", "loadingMapPic", key + ".jpg");
}
std::string MapConfig::inviteFriendBgUrl() const {
    return picture(mainRoot(), "loading_map", "loadingMapPic", "inviteFriend.jpg");
}
std::string MapConfig::inviteFriendBgUrl_backup() const {
    return picture(backupRoot(), "loading_map", "loadingMapPic", "inviteFriend.jpg");
}
std::string MapConfig::challengeUrl() const {
    // The version goes after the whole folder path, as in "assets/challenge/map.7/k.png" at
    // version 7.
    return picture(mainRoot(), "challenge/map", "challengeMap", key + ".png");
}
std::string MapConfig::challengeUrl_backup() const {
    return picture(backupRoot(), "challenge/map", "challengeMap", key + ".png");
}

// Skies have a version table apart from that of the maps, so the two can change version
// independently.
std::string SkyboxConfig::version() const { return SkyboxVersionConfig::version(key); }
std::string SkyboxConfig::materialUrl() const { return package(mainRoot(), "skybox", key, version(), "material"); }
std::string SkyboxConfig::backupMaterialUrl() const {
    return package(backupRoot(), "skybox", key, version(), "material");
}

} // namespace qm
