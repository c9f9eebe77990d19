/*
 * Adapts the common score board to single battles, infection, mutation and survival, mostly by
 * exchanging its pictures after the base class has loaded its own. The infection board also counts
 * living humans and zombies on each update and draws one small picture for each below the board.
 * The survival board replaces the base class's drawing with the current round out of the target,
 * and adds the rule's name once in start.
 */
#include "battle/render/hud/ScoreBoardVariants.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/LanManager.h"
#include "constants/BattleConstants.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

static Ref<Image2D> picture(const char* name) {
    return OverlayTextureAtlasManager::picture(OverlayTextureAtlasManager::GAME_INFORMATION, name);
}

void GerenScoreBoardView3D2::initResource() {
    ScoreBoardView3D2::initResource();
    setPictures("TopBgNormal", "Text_Yours", "Text_High");
}

// --- Infection and mutation --------------------------------------------------------------------------------------

void EvilScoreBoardView3D2::initResource() {
    ScoreBoardView3D2::initResource();
    setPictures("TopBgBio", "Text_Human", "Text_Zombie");
    _humanImage = picture("BioHumanCount");
    _zombieImage = picture("BioZombieCount");
}
void BianyiScoreBoardView3D2::initResource() {
    ScoreBoardView3D2::initResource();
    setPictures("TopBgBianyi", "BianyiHuman", "BianyiZombie");
    _humanImage = picture("BianyiHumanCount");
    _zombieImage = picture("BianyiZombieCount");
}

void EvilScoreBoardView3D2::showScoreBoard(int32_t /*team*/, const std::string& target, const std::string& mode) {
    // The team passed in is ignored: humans are side 1 and everything else is side 2, as changeTo
    // last set it.
    ScoreBoardView3D2::showScoreBoard(_isHuman ? 1 : 2, target, mode);
}

void EvilScoreBoardView3D2::changeTo(int32_t characterType) {
    _isHuman = characterType == CharacterConstants::TYPE_HUMAN;
    _team = _isHuman ? 1 : 2;
    _needRender = true;
}

void EvilScoreBoardView3D2::update() {
    updateHumanAndZombieCounts();
    ScoreBoardView3D2::update();
}

// Counts anew from zero each time, so deaths and changes of character need no separate
// bookkeeping. With `clear` the counts stay at zero, but the redraw is still requested, so the
// rows vanish.
void EvilScoreBoardView3D2::updateHumanAndZombieCounts(bool clear) {
    _humanCount = _zombieCount = 0;
    _needRender = true;
    if (clear) return;
    auto count = [this](const Ref<QMRenderPlayer>& player) {
        // This also covers an empty localPlayer, which is passed in below unchecked.
        if (!player || player->hp <= 0) return;
        // Each comparison adds 0 or 1. A character that is neither human nor evil enters neither
        // count.
        _humanCount += player->characterType == CharacterConstants::TYPE_HUMAN;
        _zombieCount += CharacterConstants::isEvil(player->characterType);
    };
    const QMBattleInfoManager& info = BattleLink::info();
    for (const std::string& key : info.netPlayers.keys()) count(info.netPlayers.getValue(key));
    count(info.localPlayer);
}

void EvilScoreBoardView3D2::render() {
    ScoreBoardView3D2::render();
    // The player's own kind stands on the left: humans for team 1, zombies for team 2.
    const double humans = _team == 2 ? 1 : -1;
    addRow(_humanImage, _humanCount, humans);
    addRow(_zombieImage, _zombieCount, -humans);
}

/// Draws `image` `count` times side by side, from the middle outwards. `side`: 1 to the right, -1 to the left.
void EvilScoreBoardView3D2::addRow(const Ref<Image2D>& image, int32_t count, double side) {
    constexpr double start = 75;
    const double width = image->width();
    for (int32_t i = 0; i < count; ++i) {
        // For pictures 20 wide, the left edges lie at 75, 95 and so on to the right, or at -95,
        // -115 to the left. The extra width in the left case keeps both rows 75 from the middle.
        // One picture object serves the whole row, moved before each addImage.
        Placing::left(image, side > 0 ? start + width * i : -start - width * (i + 1), _height + 35);
        addImage(image);
    }
}

// --- Survival ----------------------------------------------------------------------------------------------------

void SurvivalScoreBoardView3D2::initResource() {
    ScoreBoardView3D2::initResource();
    _bgImage = picture("TopBgSuvival");
}

void SurvivalScoreBoardView3D2::start() {
    ScoreBoardView3D2::start();
    const Ref<RoomVO> room = BattleLink::info().roomVO();
    // Without a room or mode, the round target keeps its earlier value and no rule text is added.
    if (!room || !room->mode) return;
    _roundTarget = toText(room->mode->winTarget);

    struct Difficulty {
        const char* key;
        uint32_t colour;
    };
    static constexpr Difficulty difficulties[] = {
        {"rule_PSEasy", 0x97AB93}, {"rule_PSNormal", 0xA5C2C9}, {"rule_PSHard", 0xFDD467}};
    const auto rule = make<BitmapText>(16, 0x000000);
    // The room holds the rule as displayed text, so it is compared with the text for each key, not
    // with the key itself. A rule that matches none keeps the colour given above.
    for (const auto& [key, colour] : difficulties)
        if (room->mode->winRule == text(key)) rule->setColour(colour);
    rule->setText(room->mode->winRule);
    addBitmapText(rule);
    Placing::middle(rule, 0, 70);
}

void SurvivalScoreBoardView3D2::render() {
    // The base class's render is not called, so the batch has to be emptied here.
    _quadBatch->reset();
    addImage(_bgImage);
    // Round 3 of 10 is drawn as "3/10", centred.
    addImageNumber(0, 35, toText(_round) + "/" + _roundTarget, _bigNumbers, Align::center);
}

void SurvivalScoreBoardView3D2::updateScoreBoard(int32_t team1Cnt, int32_t /*team2Cnt*/, int32_t /*time*/) {
    // In survival the first team's count carries the round; the other two values are not used.
    _round = team1Cnt;
    _needRender = true;
}

} // namespace qm
