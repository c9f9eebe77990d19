#pragma once
#include "platform/core/Ref.h"

#include <string>

class SkyBox;

namespace qm {

class MapConfig;
class QMAsset;

/// Builds a battle's scene from the assets that the render side has sent: the map, its sky, lights and sounds.
class QMBattleScene : public Object {
public:
    /// `skyboxName`: if empty, the sky is among the map's own textures.
    explicit QMBattleScene(std::string mapName, std::string skyboxName = {});
    ~QMBattleScene() override;

    void init();
    void dispose();
    void update(double /*deltaTime*/) {}

    void addSkybox(), removeSkybox();

private:
    void addMap(const QMAsset& map, const MapConfig& config);
    void makeSkybox(const Ref<QMAsset>& sky);
    void addLights(const MapConfig& config);
    void addSounds(const MapConfig& config);

    std::string mapName_, skyboxName_;
    Ref<SkyBox> skybox_;
};

} // namespace qm
