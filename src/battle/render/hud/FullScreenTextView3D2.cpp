/*
 * Draws the large notices of a battle, each driven by its own timer. The show methods only store a
 * picture, a type or a time; update() counts the timers down and sets _needRender, and render()
 * rebuilds the batch from whatever is still active. Sliding tips wait in a list and run one at a
 * time. Rows for streaks go another way: updateKills() gathers them into two batches of their own,
 * which start() must have created.
 */
#include "battle/render/hud/FullScreenTextView3D2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/BattleConstants.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

using Atlases = OverlayTextureAtlasManager;
static double elapsed() { return OverlayUIManager::instance().deltaTime; }
static Point middle() { return {OverlayConstants::s().VIEW_X / 2.0, OverlayConstants::s().VIEW_Y / 2.0}; }

// Centres the picture on its own position, so x and y set later mean its middle.
Ref<Image2D> FullScreenTextView3D2::picture(const std::string& name) {
    const Ref<Image2D> image = Atlases::picture(Atlases::GAME_INFORMATION, name);
    Placing::centre(image);
    return image;
}

// Returns true also for the frame in which the time reaches 0. That frame still sets _needRender,
// so the expired picture gets cleared from the batch.
bool FullScreenTextView3D2::passes(double& time) {
    if (time <= 0) return false;
    time = std::max(0.0, time - elapsed());
    return _needRender = true;
}

// --- What it is made of ------------------------------------------------------------------------------------------

FullScreenTextView3D2::Look FullScreenTextView3D2::look() const {
    return {"BioTimeCount",        "Text_EvilFound", "Text_BioStart", "Text_KillAllZombie",
            "Text_TransformHuman", "Text_HumanWin",  "Text_ZombieWin"};
}

void FullScreenTextView3D2::initResource() {
    _tipBg = picture("CommonTipBg");
    _tipImages = {{"ui.battle.Last1m", picture("CommonLast1min")},
                  {"ui.battle.Last10pSelf", picture("CommonLast10Self")},
                  {"ui.battle.Last10pEnemy", picture("CommonLast10Enemy")}};
    _endImages = {picture("Draw"), picture("Success"), picture("Failed")};
    PictureSet freeze;
    freeze.load(Atlases::GAME_INFORMATION, "FreezeTime", true);
    // Loads FreezeTime0, FreezeTime1 and so on until a number is missing, so a gap in the
    // numbering ends the list. The index in the list equals the number in the name.
    for (int32_t i = 0; const Ref<Image2D> image = freeze.find("FreezeTime" + toText(i)); ++i)
        _freezeImages.push_back(image);
    _killImage = Atlases::picture(Atlases::GAME_INFORMATION, "KillBg");

    // The names come from a virtual method, so a subclass can swap these pictures and keep the
    // loading code.
    const Look names = look();
    _countPrefix = names.countPrefix;
    _startCountNumbers.load(Atlases::GAME_INFORMATION, _countPrefix, true);
    _startCountDownTip1 = picture(names.found);
    _startCountDownTip2 = picture(names.begins);
    _humanTip = picture(names.humanTip);
    _evilTip = picture(names.evilTip);
    _humanWinImage = picture(names.humanWin);
    _zombieWinImage = picture(names.zombieWin);
}

void FullScreenTextView3D2::start() {
    _killImages = make<QuadBatch>();
    _killTexts = make<QuadBatch>();
    _root->addChild(_killImages);
    _root->addChild(_killTexts);
    for (const Ref<Image2D>& image : _freezeImages) image->scaleX = image->scaleY = 1.3;
    // The qualified call runs this class's layout even when a subclass overrides resize(), whose
    // own pictures may not be ready yet.
    FullScreenTextView3D2::resize();
}

void FullScreenTextView3D2::resize() {
    auto place = [](const Ref<Image2D>& image, double y) {
        image->x = middle().x;
        image->y = y;
    };
    place(_tipBg, 300);
    for (const Ref<Image2D>& image : _endImages) place(image, middle().y);
    for (const Ref<Image2D>& image : _freezeImages) place(image, middle().y * 0.8);
    for (const auto& [name, image] : _startCountNumbers) place(image, middle().y);
    for (const Ref<Image2D>& image : {_startCountDownTip1, _startCountDownTip2, _humanWinImage, _zombieWinImage})
        place(image, middle().y - 200);
    for (const Ref<Image2D>& image : {_humanTip, _evilTip}) place(image, middle().y - 100);
    _needRender = true;
}

// --- What is shown -----------------------------------------------------------------------------------------------

void FullScreenTextView3D2::addTip(const std::string& type) { _playList.push_back(type); }

void FullScreenTextView3D2::showEndTip(int32_t type) {
    if (type < 0 || type >= static_cast<int32_t>(_endImages.size())) return;
    _endImage = _endImages[static_cast<size_t>(type)];
    _endTime = 0;
}
void FullScreenTextView3D2::showFreezeTime(double ms) { _freezeTime = ms; }
void FullScreenTextView3D2::showCountDown(double ms) { _startCountDownTimer = ms; }

void FullScreenTextView3D2::showChangeTypeTip(int32_t type) {
    constexpr double life = 5000;
    _type = type;
    _showTypeTimer = life;
}
void FullScreenTextView3D2::showWin(int32_t type) {
    constexpr double life = 3000;
    _winType = type;
    _winTimer = life;
}

// --- Its course --------------------------------------------------------------------------------------------------

void FullScreenTextView3D2::update() {
    updateTip();
    if (_endImage) {
        // The alpha starts at 1, falls to 0 after about 1571 ms and is back at 1 after about 3142
        // ms.
        _endImage->alpha = std::abs(std::cos(_endTime / 1000));
        _endTime += elapsed();
        _needRender = true;
    }
    // Keeps the time as it was before this frame's deduction for render(). The exchange returns
    // the value shown last frame, so one more redraw follows after the freeze has ended and
    // removes its number.
    if (std::exchange(_freezeShown, _freezeTime) > 0) _needRender = true;
    passes(_freezeTime);
    updateKills();
    passes(_startCountDownTimer);
    passes(_showTypeTimer);
    passes(_winTimer);
    OverlayUIItem::update();
}

void FullScreenTextView3D2::updateTip() {
    // Takes a new tip only when none is sliding. An unknown key is dropped here, and the next one
    // is tried in the next frame.
    if (!_showImage) {
        if (_playList.empty()) return;
        const auto tip = _tipImages.find(_playList.back());
        _showImage = tip == _tipImages.end() ? Ref<Image2D>() : tip->second;
        _playList.pop_back();
        if (!_showImage) return;
        // Starts just beyond the right edge: half the width is added because x is the middle of
        // the picture.
        _showImage->x = OverlayConstants::s().VIEW_X + _showImage->width() / 2;
        _showImage->y = _tipBg->y;
        _showStatus = Slide::in;
        _showTime = 0;
    }
    _needRender = true;
    switch (_showStatus) {
    case Slide::in:
        // At 5 units per ms, a frame of 16 ms moves the tip by 80 units. The max() stops it
        // exactly at the centre, even after a long frame.
        _showImage->x = std::max(middle().x, _showImage->x - _showV * elapsed());
        if (_showImage->x <= middle().x) _showStatus = Slide::hold;
        return;
    case Slide::hold:
        _showTime += elapsed();
        if (_showTime >= _showTimeMax) _showStatus = Slide::out;
        return;
    case Slide::out:
        _showImage->x -= _showV * elapsed();
        // The tip is gone when its right edge has passed 0. Clearing the pointer lets the next
        // call take another tip from the list.
        if (_showImage->x <= -_showImage->width() / 2) _showImage = nullptr;
        return;
    }
}

void FullScreenTextView3D2::render() {
    _quadBatch->reset();
    if (_showImage) {
        addImage(_tipBg);
        addImage(_showImage);
    }
    addImage(_endImage);
    if (_freezeShown > 0 && !_freezeImages.empty())
        addImage(_freezeImages[std::min(static_cast<size_t>(toInt32(_freezeShown / 1000)), _freezeImages.size() - 1)]);
    if (_startCountDownTimer > 0) renderCountDown();
    if (_showTypeTimer > 0) addImage(_type == CharacterConstants::TYPE_HUMAN ? _humanTip : _evilTip);
    if (_winTimer > 0 && (_winType == 1 || _winType == 2)) addImage(_winType == 1 ? _humanWinImage : _zombieWinImage);
}

void FullScreenTextView3D2::renderCountDown() {
    constexpr double soon = 5000;
    // Rounds down, so 4200 ms show the number 4 and the last second shows 0.
    addImage(_startCountNumbers.find(_countPrefix + toText(std::floor(_startCountDownTimer / 1000))));
    addImage(_startCountDownTimer > soon ? _startCountDownTip1 : _startCountDownTip2);
}

// --- Streaks -----------------------------------------------------------------------------------------------------

KillListItem::KillListItem(const Ref<Image2D>& killImage)
    : killer(make<BitmapText>(16)), killCnt(make<BitmapText>(16)), dead(make<BitmapText>(16)), _killImage(killImage) {}

// The order matters: each text begins where the one before it ends, so the texts must be set
// before the row is placed.
void KillListItem::setPosition(double x, double y) {
    ListItem2::setPosition(x, y);
    Placing::left(killer, x, y);
    Placing::left(killCnt, killer->x + killer->width(), y);
    Placing::left(dead, killCnt->x + killCnt->width(), y);
}
void KillListItem::renderImages() {
    _images->reset();
    if (!_visible) return;
    // The background begins 30 units left of the killer's name.
    Placing::left(_killImage, _x - 30, _y);
    _images->addImage(*_killImage);
}
void KillListItem::renderTexts() {
    _texts->reset();
    if (!_visible) return;
    for (const Ref<BitmapText>& text : {killer, killCnt, dead}) addBitmapText(text);
}

void FullScreenTextView3D2::showContinueKill(const std::string& killer, int32_t kill, const std::string& dead) {
    constexpr double life = 5000;
    // Reuses a row whose time has run out before making a new one. Either way the row ends up
    // last, so the newest streak is drawn lowest.
    const auto free = std::ranges::find_if(_kills, [](const Ref<KillListItem>& item) { return item->life <= 0; });
    if (free == _kills.end()) _kills.push_back(make<KillListItem>(_killImage));
    else std::rotate(free, std::next(free), _kills.end());
    KillListItem& item = *_kills.back();
    item.life = life;
    item.killer->setText(killer);
    // Streaks of 5 to 9 share one text, 10 has its own, and longer ones share a third. Below 5 the
    // victim's name takes the place of the streak text.
    item.killCnt->setText(kill > 10 ? "已经主宰了比赛！" : kill == 10 ? "十杀！" : kill >= 5 ? "五杀！" : "");
    item.dead->setText(kill < 5 ? dead : "");
}

void FullScreenTextView3D2::updateKills() {
    constexpr double left = 50, step = 55;
    _killImages->reset();
    _killTexts->reset();
    double line = middle().y;
    for (const Ref<KillListItem>& item : _kills) {
        // In its last frame passes() still returns true with a life of 0, so the life is tested as
        // well: the row hides at once, while _needRender is set. Hidden rows use no line, so those
        // below move up by 55.
        item->setVisible(passes(item->life) && item->life > 0);
        if (!item->visible()) continue;
        item->setPosition(left, line);
        _killImages->addQuadBatch(item->images());
        _killTexts->addQuadBatch(item->texts());
        line += step;
    }
}

} // namespace qm
