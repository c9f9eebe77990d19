/*
 * Prepares the pictures that stand for players, boxes and the bomb, and works out which marks show
 * and where. `MapMarks` loads the pictures common to both sides in `initResource` and picks those
 * of the player's side in `start`; `updateBoxes` then pairs positions with shared pictures.
 * `BombMarks` stores only pictures: each call of `marks` reads the bomb and its holder afresh.
 * Positions are passed on as they come, without scaling.
 */
#include "battle/render/hud/MapMarks.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/Placing.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderBomb.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

using Atlases = OverlayTextureAtlasManager;

static Ref<Image2D> mark(const std::string& name) {
    const Ref<Image2D> image = Atlases::picture(Atlases::RADAR_AND_MAP, name);
    Placing::centre(image);
    return image;
}

// --- Players and boxes -------------------------------------------------------------------------------------------

void MapMarks::initResource() {
    constexpr double tail = 10; // pixels from the arrow's lower end to its pivot
    yourself = mark("radarYourself");
    // Moves the pivot from the middle down towards the lower edge, so that the arrow turns about
    // its tail: a height of 40 gives a pivot at 30. The horizontal pivot stays as `mark` set it.
    yourself->pivotY = yourself->texture()->height() - tail;
    enemy = mark("radar_spot_red");
    dead = mark("teammate_death");
    _boxImages.load(Atlases::RADAR_AND_MAP, "box_", true);
}

void MapMarks::start() {
    const Ref<QMRenderPlayer>& local = BattleLink::info().localPlayer;
    // Team 1 gets the ct pictures. Every other team, and a missing local player, gets the t
    // pictures.
    const std::string set = local && local->playerBattleVo->team == 1 ? "teammate_ct_" : "teammate_t_";
    normal = mark(set + "normal");
    attack = mark(set + "attack");
    outsight = mark(set + "outsight");
    boxes.clear();
}

void MapMarks::updateBoxes(const std::vector<double>& xs, const std::vector<double>& ys,
                           const std::vector<int32_t>& types) {
    boxes.clear();
    // Stops at the shortest list, so that no index runs past the end of another.
    for (size_t i = 0; i < std::min({xs.size(), ys.size(), types.size()}); ++i)
        if (const Ref<Image2D> image = _boxImages.find("box_" + toText(types[i])))
            boxes.push_back({xs[i], ys[i], image});
}

// --- The bomb ----------------------------------------------------------------------------------------------------

void BombMarks::initResource() {
    _holder = mark("radar_c4_holder");
    _drop = mark("radar_c4_drop");
    _planted = mark("radar_c4_planted");
    _areaA = mark("bomb_area_a");
    _areaB = mark("bomb_area_b");
}

std::vector<BombMarks::Mark> BombMarks::marks() const {
    const QMBattleInfoManager& info = BattleLink::info();
    // Without a bomb not even its sites are marked.
    if (!info.bomb) return {};
    const QMRenderBomb& bomb = *info.bomb;
    std::vector<Mark> marks{{_areaA, bomb.siteA.x, bomb.siteA.y, {}}, {_areaB, bomb.siteB.x, bomb.siteB.y, {}}};
    switch (bomb.state) {
    case QMRenderBomb::STATE_HELD:
        // A holder who is not found or is no partner gets no mark. This is the one mark that takes
        // over a rotation.
        if (const Ref<QMRenderPlayer> holder = info.getNetPlayerByBid(bomb.holder); holder && holder->isHostPartner)
            marks.push_back({_holder, holder->x, holder->y, holder->rotateZ});
        break;
    case QMRenderBomb::STATE_DISCARDED: marks.push_back({_drop, bomb.x, bomb.y, {}}); break;
    case QMRenderBomb::STATE_PLANTED:
    case QMRenderBomb::STATE_REMOVING:
    case QMRenderBomb::STATE_EXPLODING: marks.push_back({_planted, bomb.x, bomb.y, {}}); break;
    default: break;
    }
    return marks;
}

} // namespace qm
