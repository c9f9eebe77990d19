/*
 * Adds a damage display for humans to the bottom bar: a plate, an icon, a clipped bar and a line
 * of text. setDamagePercentage keeps the percentage and sets the clip's width; render picks the
 * icon by that width and writes the text. start creates the clipped sprite, so it has to come
 * before both.
 */
#include "battle/render/hud/BianyiBottomView3D2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "config/LanManager.h"
#include "platform/layer2d/MovieClip.h"
#include "platform/layer2d/Sprite2D.h"
#include "platform/layer2d/TextureAtlas.h"

namespace qm {

void BianyiBottomView3D2::initResource() {
    using Atlas = OverlayTextureAtlasManager;
    EvilBottomView3D2::initResource();
    _radar = picture("Radar_Bianyi");
    _humanPoint = picture("Radar_Point_Bianyi");
    _plate = picture("Damage_BarBg");
    _normal = picture("Damage_Icon_Normal");
    _highlight = picture("Damage_Icon_Highlight");
    const Ref<TextureAtlas> atlas = Atlas::getTextureAtlas(Atlas::GAME_INFORMATION);
    std::vector<Ref<Texture2D>> frames;
    if (atlas) frames = atlas->getTextures("Damage_Bar_");
    // Makes sure that the clip gets at least one frame, even without an atlas or a matching name.
    if (frames.empty()) frames.push_back(Atlas::texture(Atlas::GAME_INFORMATION, "Damage_Bar_1"));
    _damage = make<MovieClip>(frames, 5);
    _text = make<BitmapText>();
}

void BianyiBottomView3D2::start() {
    EvilBottomView3D2::start();
    Placing::centre(_plate);
    _plate->x = _plate->width() / 2 + 50 + _normal->width() / 2;
    _plate->y = -620; // above the movement stick
    const double left = _plate->x - _plate->width() / 2;
    for (const Ref<Image2D>& icon : {_normal, _highlight}) {
        Placing::anchor(icon, 1, 0.5);
        icon->x = left;
        icon->y = _plate->y;
    }
    _bar = make<Sprite2D>();
    _bar->x = left;
    _bar->y = _plate->y - _damage->height() / 2;
    // Width 0 hides the bar until the first percentage arrives.
    _bar->clipRect = Rect{0, 0, 0, _damage->height()};
    _bar->addChild(_damage);
    _root->addChild(_bar);
    _text->y = _plate->y - 50;
    addBitmapText(_text);
}

void BianyiBottomView3D2::setDamagePercentage(double share) {
    constexpr double whole = 90; // percent at which the bar is full
    _percent = share * 100;
    // A share of 0.45 fills half of the bar, and 0.9 or more fills it. The clamp limits the bar
    // alone; the text still shows 120% for 1.2.
    _bar->clipRect->width = isHuman() ? std::clamp(_percent / whole, 0.0, 1.0) * _damage->width() : 0;
}

void BianyiBottomView3D2::render() {
    EvilBottomView3D2::render();
    // The text is not part of the images added below, so it has to be switched before the early
    // return, or it would stay when a human turns.
    _text->visible = isHuman() && _percent != 0;
    if (!isHuman()) {
        _bar->clipRect->width = 0;
        return;
    }
    addImage(_plate);
    addImage(_bar->clipRect->width > 0 ? _highlight : _normal);
    // Rounds to the nearest whole percent: 12.5 becomes 13.
    _text->setText(text("shenghua_evil_tishi9") + toText(std::floor(_percent + 0.5)) + "%");
    // The icon sits to the left of the plate, so the middle of both together is half an icon left
    // of the plate's middle. The width is valid only after setText.
    _text->x = _plate->x - _normal->width() / 2 - _text->width() / 2;
}

void BianyiBottomView3D2::renderRadar() {
    if (_type == CharacterConstants::TYPE_EVIL) EvilBottomView3D2::renderRadar();
}

} // namespace qm
