/*
 * Plays a looping or still picture sequence stretched over the view for a given time. `active`
 * shows the clip and sets the timer, and `update` calls `stop` once the time is used up; `stop`
 * may also end it early.
 */
#include "battle/render/hud/EffectView3D2.h"

#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/MovieClip.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

namespace qm {

void EffectView3D2::initResource() {
    using Atlases = OverlayTextureAtlasManager;
    constexpr double fps = 5;
    const Ref<TextureAtlas> atlas = Atlases::getTextureAtlas(Atlases::FULL_SCREEN_EFFECT);
    std::vector<Ref<Texture2D>> frames = atlas ? atlas->getTextures("effect") : std::vector<Ref<Texture2D>>();
    // Gives the clip at least one frame when the atlas or its sequence is missing.
    if (frames.empty()) frames.push_back(Atlases::texture(Atlases::FULL_SCREEN_EFFECT, "effect1"));
    _clip = make<MovieClip>(frames, fps);
    _root->addChild(_clip);
}

void EffectView3D2::start() {
    Placing::centre(_clip, OverlayConstants::s().VIEW_X / 2.0, OverlayConstants::s().VIEW_Y / 2.0);
    resize();
    // Keeps the clip hidden until `active` is called.
    stop();
}

void EffectView3D2::resize() {
    _clip->setWidth(OverlayConstants::s().VIEW_X);
    _clip->setHeight(OverlayConstants::s().VIEW_Y);
}

void EffectView3D2::active(double time) {
    // A new call replaces the time left rather than adding to it; 2.5 seconds become 2500 ms.
    _timer = std::trunc(time * 1000);
    _clip->visible = true;
    _clip->play();
}

void EffectView3D2::stop() {
    _timer = 0;
    _clip->stop();
    _clip->visible = false;
}

void EffectView3D2::update() {
    OverlayUIItem::update();
    // A timer at zero means that no countdown runs, so an idle view is left alone.
    if (_timer <= 0) return;
    _timer -= OverlayUIManager::instance().deltaTime;
    if (_timer <= 0) stop();
}

} // namespace qm
