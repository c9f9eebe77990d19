/*
 * Adds a kill banner to this mode's full-screen texts: a background with icon, caption, killer's
 * name and streak number. showImage chooses the kind from weapon and streak, showBanner stores it
 * and starts the timer, update runs the timer down, and render draws the banner while time is
 * left. The name is a text object of its own, so its visibility has to be switched in step with
 * the timer.
 */
#include "battle/render/hud/FullScreenTextView3D2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

// The strings fill Look by position, so their order matters.
FullScreenTextView3D2::Look BianyiFullScreenTextView3D2::look() const {
    return {"BianyiTimeCount",           "Text_BianyiEvilFound", "Text_BianyiStart",    "Text_Bianyi_Evil_Start",
            "Text_BianyiTransformHuman", "Text_BianyiHumanWin",  "Text_BianyiZombieWin"};
}

void BianyiFullScreenTextView3D2::initResource() {
    FullScreenTextView3D2::initResource();
    _killBg = picture("Kill_Bg");
    constexpr const char* atlas = OverlayTextureAtlasManager::GAME_INFORMATION;
    _killIcons.load(atlas, "Kill_Icon_", true);
    _killTexts.load(atlas, "Kill_Text_", true);
    _killNumbers = OverlayTextureAtlasManager::pictures(atlas, "", 0, 9);
}

void BianyiFullScreenTextView3D2::start() {
    FullScreenTextView3D2::start();
    _name = make<BitmapText>();
    addBitmapText(_name);
    // Hidden until the first banner, since render does not control the text's visibility.
    _name->visible = false;
    resize();
}

void BianyiFullScreenTextView3D2::resize() {
    FullScreenTextView3D2::resize();
    _killBg->x = OverlayConstants::s().VIEW_X / 2.0;
    _killBg->y = 200;
}

void BianyiFullScreenTextView3D2::showImage(const std::string& killer, uint32_t /*killerTeam*/,
                                            const std::string& /*dead*/, uint32_t /*deadTeam*/,
                                            const std::string& killWeapon, const std::string& /*killType*/,
                                            int32_t lianshaCount) {
    constexpr int32_t streak = 5;
    constexpr const char* claw = "0";
    // Melee is tested first, so a melee kill in a streak of 7 still shows "Melee", without a
    // number. Other weapons need a streak of 5: weapon "0" then gives "Infect", the rest "CK". A
    // lower streak leaves a running banner alone.
    if (WeaponVO::isMeleeWeapon(toInt32(killWeapon))) showBanner("Melee", killer, 0);
    else if (lianshaCount >= streak) showBanner(killWeapon == claw ? "Infect" : "CK", killer, lianshaCount);
}

void BianyiFullScreenTextView3D2::showBanner(const std::string& kind, const std::string& killer, int32_t count) {
    constexpr double _timeShow = 5000;
    // There is no queue: a new banner replaces the present one and gets the full time.
    _showIcon = kind;
    _liansha = count;
    _name->setText(killer);
    _name->visible = true;
    _timer = _timeShow;
    _needRender = true;
}

void BianyiFullScreenTextView3D2::update() {
    FullScreenTextView3D2::update();
    // Uses the same limit as render, so the name disappears together with the pictures.
    if (passes(_timer)) _name->visible = _timer > 0;
}

void BianyiFullScreenTextView3D2::render() {
    FullScreenTextView3D2::render();
    // The base has drawn by now, so its own texts appear with or without a banner.
    if (_timer <= 0) return;
    addImage(_killBg);
    addAt(_killIcons.find("Kill_Icon_" + _showIcon), 45, 45);
    addAt(_killTexts.find("Kill_Text_" + _showIcon), 245, 58);
    Placing::middle(_name, corner().x + 245, corner().y + 32);
    // A count of 0, as for a melee kill, leaves the number out.
    if (_liansha > 0) addImageNumber(corner().x + 55, corner().y + 20, _liansha, _killNumbers, Align::center);
}

// The banner's parts are placed from this corner. It takes the background's position as its
// middle: 400 wide at x 640, the background has its corner at 440.
Point BianyiFullScreenTextView3D2::corner() const {
    return {_killBg->x - _killBg->width() / 2, _killBg->y - _killBg->height() / 2};
}
void BianyiFullScreenTextView3D2::addAt(const Ref<Image2D>& image, double x, double y) {
    // A kind without a picture leaves out just that part of the banner.
    if (!image) return;
    image->x = corner().x + x;
    image->y = corner().y + y;
    addImage(image);
}

} // namespace qm
