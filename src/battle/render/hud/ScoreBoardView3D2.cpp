/*
 * Draws the two sides' scores, the target and the remaining time from one sprite atlas. The
 * pictures are loaded in initResource and get their pivots in start, so start must run after it.
 * showScoreBoard and updateScoreBoard only store texts and numbers and raise _needRender; render
 * then rebuilds the batch from that state. _team decides which side is drawn on the left, and
 * subclasses swap pictures through setPictures.
 */
#include "battle/render/hud/ScoreBoardView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "constants/OverlayConstants.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/Sprite2D.h"

namespace qm {

using Atlases = OverlayTextureAtlasManager;
static constexpr const char* ATLAS = Atlases::GAME_INFORMATION;

void ScoreBoardView3D2::initResource() {
    setPictures("TopBgNormal", "Text_CT_new", "Text_T_new");
    _smallNumbers = Atlases::pictures(ATLAS, "CommonNumberSizeSmall", 0, 9);
    _bigNumbers = Atlases::pictures(ATLAS, "CommonNumberSizeBig", 0, 9);
    _bigNumbers.push_back(Atlases::picture(ATLAS, "CommonNumberSizeBigDiv"));
    _timeNumbers = Atlases::pictures(ATLAS, "Time", 0, 9);
    _timeNumbers.push_back(Atlases::picture(ATLAS, "TimeColon"));
}

void ScoreBoardView3D2::setPictures(const std::string& background, const std::string& team1, const std::string& team2) {
    _bgImage = Atlases::picture(ATLAS, background);
    _team1Image = Atlases::picture(ATLAS, team1);
    _team2Image = Atlases::picture(ATLAS, team2);
}

void ScoreBoardView3D2::start() {
    resize();
    // A pivot in the middle lets render mirror the background with a negative scaleX without
    // shifting it.
    _bgImage->pivotX = _bgImage->texture()->width() / 2;
    Placing::centre(_team1Image);
    Placing::centre(_team2Image);
    for (const Images* digits : {&_smallNumbers, &_bigNumbers, &_timeNumbers})
        for (const Ref<Image2D>& digit : *digits) digit->pivotY = std::floor(digit->texture()->height() / 2);
}

void ScoreBoardView3D2::resize() { _root->x = OverlayConstants::s().VIEW_X / 2; }

void ScoreBoardView3D2::render() {
    constexpr double label = 182, count = 107;
    // With _team 1, side is -1: team 1's count stands at x -107 and its label at -182, team 2's at
    // 107 and 182. With _team 2 the signs swap and the background is mirrored.
    const double side = _team == 2 ? 1 : -1; // team 1's side: -1 left, 1 right
    _quadBatch->reset();
    _bgImage->scaleX = -side;
    addImage(_bgImage);
    addImageNumber(side * count, _height, _t1Score, _smallNumbers, Align::center);
    addImageNumber(-side * count, _height, _t2Score, _smallNumbers, Align::center);
    _team1Image->x = side * label;
    _team2Image->x = -side * label;
    for (const Ref<Image2D>& image : {_team1Image, _team2Image}) {
        image->y = _height;
        addImage(image);
    }
    addImageNumber(0, _height + 20, _time, _timeNumbers, Align::center);
    addImageNumber(0, _height - 7, _target, _bigNumbers, Align::center);
}

void ScoreBoardView3D2::showScoreBoard(int32_t team, const std::string& target, const std::string& /*mode*/) {
    _team = team;
    _target = target;
    _needRender = true;
}

void ScoreBoardView3D2::updateScoreBoard(int32_t team1Cnt, int32_t team2Cnt, int32_t time) {
    constexpr int32_t byKills = 0;
    const Ref<RoomVO> room = BattleLink::info().roomVO();
    // When kills decide the battle, counts stop at the target: with target "50", 52 kills show as
    // 50. Without a target or a room, the counts stay as they are.
    const bool isHeld = !_target.empty() && room && room->mode && room->mode->currentWinRuleIndex() == byKills;
    const int32_t most = isHeld ? toInt32(_target) : INT32_MAX;
    _t1Score = std::min(team1Cnt, most);
    _t2Score = std::min(team2Cnt, most);
    _time = timeText(time);
    _needRender = true;
}

std::string ScoreBoardView3D2::timeText(int32_t ms) {
    auto twoDigits = [](int32_t number) { return (number < 10 ? "0" : "") + toText(number); };
    // Whole seconds only, the rest is dropped: 125999 ms gives 125 s and so "02:05".
    const int32_t seconds = ms / 1000;
    return twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

// Turns 1 into 2 and 2 into 1, so _team must be one of these.
void ScoreBoardView3D2::swapSide() { _team = 3 - _team; }

} // namespace qm
