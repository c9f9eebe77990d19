#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

class AmbientLight;
class DirectionalLight;
class OmniLight;
class Xml;

namespace qm {

/// The sky around a map.
class SkyboxConfig : public Object {
public:
    explicit SkyboxConfig(std::string key = "") : key(std::move(key)) {}

    std::string key;
    std::vector<std::string> skyboxes; // textures in its package

    std::string version() const;
    std::string materialUrl() const, backupMaterialUrl() const;
};

/// What is known of a battle map before its 3D packages are there. Lengths are in world units, z is up.
class MapConfig : public Object {
public:
    explicit MapConfig(std::string key = "") : key(std::move(key)) {}
    /// Throws when the place on the radar is missing.
    static Ref<MapConfig> valueOfXML(const Xml& map);

    int32_t id = 0;
    std::string key; // names its folder, pictures and texts
    std::string name;

    // --- Its packages: parts of the model, textures, and their shares of the loading progress --------------------
    std::vector<std::string> models, materials;
    double modelWeight = 0, materialWeight = 0;

    // --- Where players are ---------------------------------------------------------------------------------------
    // The collision area is a square around the origin, as high above as below it
    double size = 0, height = 0;
    std::vector<Vector3> team1Borns, team2Borns;
    /// Bomb sites A and B, x, y and z each, and sometimes the radius of both; or empty.
    const std::vector<double>& bombPoints() const { return bombPoints_; }
    void setBombPoints(const std::vector<std::string>& points); // fewer than six change nothing
    /// a to f: the point (x, y) lies at (a x + b y + c, d x + e y + f) on the radar.
    const std::vector<double>& radarMaps() const { return radarMaps_; }
    void setRadarMaps(const std::vector<std::string>& points); // throws unless there are six

    // --- Sky and light -------------------------------------------------------------------------------------------
    Ref<SkyboxConfig> skyboxConfig; // none: the map's own textures hold the sky
    const std::vector<double>& bgColor() const { return bgColor_; }
    void setBgColor(const std::vector<std::string>& components); // black unless there are three
    Ref<AmbientLight> ambient;
    std::vector<Ref<DirectionalLight>> directional;
    std::vector<Ref<OmniLight>> omniLights;   // the first one follows the viewed character
    std::vector<Vector3> highLightsDirection; // of each omni light: where its cover is looked for

    // --- Sounds, as paths in the folder of ambient sounds --------------------------------------------------------
    struct AmbientSoundConf {
        std::string src;
        double volume;
    };
    struct ItemSoundConf {
        std::string src;
        double x, y, z;
        double volume, scale;
    };
    const std::vector<AmbientSoundConf>& getAmbientSoundConf() const { return ambientSounds_; }
    const std::vector<ItemSoundConf>& getItemSoundConf() const { return itemSounds_; }
    void addAmbientSoundConf(std::string src, double volume);
    void addItemSoundConf(std::string src, double x, double y, double z, double volume, double scale);

    // --- Addresses -----------------------------------------------------------------------------------------------
    std::string version() const;
    std::string modelUrl() const, backupModelUrl() const;
    std::string materialUrl() const, backupMaterialUrl() const;
    std::string radarMapUrl() const, radarMapUrl_backup() const;
    std::string tacticsMapUrl() const, tacticsMapUrl_backup() const;
    std::string smallUrl() const, smallUrl_backup() const; // in lists of rooms and maps
    std::string xiankuanUrl() const;                       // outline
    std::string loadingUrl() const, loadingUrl_backup() const;
    std::string inviteFriendBgUrl() const, inviteFriendBgUrl_backup() const; // one for all maps
    std::string challengeUrl() const, challengeUrl_backup() const;

private:
    void readLights(const Xml& lights);
    void readSounds(const Xml& sounds);

    std::vector<double> radarMaps_, bombPoints_, bgColor_;
    std::vector<AmbientSoundConf> ambientSounds_;
    std::vector<ItemSoundConf> itemSounds_;
};

} // namespace qm
