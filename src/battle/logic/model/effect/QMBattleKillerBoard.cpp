/*
 * Keeps up to two signs in the world: one above the player who killed the local player, and one
 * above the leader in free-for-all battles. `show` starts the killer sign, and `update` moves both
 * signs, times and fades the first and looks for the leader anew. The textures arrive later than
 * the sprites: a constructor or `setShowACE` asks for a picture, and the static setters fill it
 * into the material that the sprite already uses. These materials are shared within a worker.
 */
#include "battle/logic/model/effect/QMBattleKillerBoard.h"

#include "battle/logic/assets/QMAssetsManager.h"
#include "battle/logic/controller/QMBattleModeController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/mode/QMBattlePersonalMode.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/player/data/QMBattlePlayerRecord.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/model/player/QMBattleNetPlayer.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Material.h"

#include <tuple>

namespace qm {

namespace {
enum Picture { KILLER = 1, ACE = 2 }; // ids of the pictures that are requested from the render side

/// A picture that the render side creates on request, and the material that shows it.
struct Drawn {
    Ref<TextureRef> texture;
    Ref<Material> material;

    // Returns a material at once, even if its texture has yet to come; `come` puts it in later. A
    // new request is sent only while the texture or the material is missing.
    const Ref<Material>& ask(Picture picture) {
        if (!texture || !material) {
            QMAssetsManager::instance().uploadBitmapTexure(picture);
            material = Material::textured({});
            material->opaquePass = false, material->alphaThreshold = 1.1;
        }
        return material;
    }
    void come(int32_t textureID) {
        texture = make<TextureRef>(textureID);
        if (material) material->texture = texture;
    }
};
struct Pictures {
    Drawn killer, ace;
};

// The sign lasts 100 * 50 ms = 5 seconds and fades during the last one. `update` adds `deltaTime`
// directly, so it must be in the same unit.
constexpr double SHOW_TIME = 100, FADE_TIME = 20; // in units of 50 ms
constexpr double ACE_HEIGHT = 210, ACE_SIZE = 64, ABOVE_ACE = ACE_HEIGHT + ACE_SIZE / 2;
// `originY` of the killer sign if the killer has a name plate, so that the sign appears above the plate. Only teammates
// have name plates; a killer becomes a teammate by infecting the player.
constexpr double ABOVE_NAME = 2.5;

bool everybodyForHimself() {
    return static_cast<bool>(QMBattle::getInstance()->modeController->mode.as<QMBattlePersonalMode>());
}
} // namespace

void QMBattleKillerBoard::setKillerTexture(int32_t textureID) { perWorker<Pictures>().killer.come(textureID); }

void QMBattleKillerBoard::setAceTexture(int32_t textureID) { perWorker<Pictures>().ace.come(textureID); }

QMBattleKillerBoard::QMBattleKillerBoard()
    : killer_(make<Sprite3D>(128, 32, perWorker<Pictures>().killer.ask(KILLER))) {
    killer_->alwaysOnTop = true;
    killer_->perspectiveScale = false;
}

void QMBattleKillerBoard::init() { setShowACE(everybodyForHimself()); }

// `show` must not be called for a killer after this, as it uses the sprite.
void QMBattleKillerBoard::dispose() { killer_ = nullptr; }

// --- The killer --------------------------------------------------------------------------------------------------

void QMBattleKillerBoard::show(const std::string& killerXid) {
    const QMBattle& battle = *QMBattle::getInstance();
    // An id that belongs to no net player takes down the sign that may still be up.
    if (!battle.playerController->isNetPlayerByXid(killerXid)) return hide();
    killerXid_ = killerXid;
    showTime_ = 0;
    // The previous sign may have faded almost to nothing, and the material keeps that alpha.
    killer_->material->alpha = 1;
    battle.world->addObject(killer_);
}

void QMBattleKillerBoard::hide() {
    QMBattle::getInstance()->world->removeObject(killer_);
    showTime_ = 0;
    killerXid_.clear();
}

void QMBattleKillerBoard::update(double deltaTime) {
    if (!killerXid_.empty()) {
        Ref<QMBattleNetPlayer> player = QMBattle::getInstance()->playerController->getNetPlayerByXid(killerXid_);
        // The killer may leave the battle while the sign is up. The leader's sign then waits for
        // the next step.
        if (!player) return hide();
        showTime_ += deltaTime;
        if (showTime_ < SHOW_TIME) {
            const bool isNamed = QMBattle::getInstance()->world->containsObject(player->character()->nameBoard);
            const bool leads = everybodyForHimself() && leader() == player;
            // Above the leader's own sign the height is 210 + 32 = 242, so that the two signs do
            // not cover each other. A name plate takes precedence for `originY`, but not for the
            // height.
            killer_->setPosition(player->character()->model->position() + Vector3{0, 0, leads ? ABOVE_ACE : 200.0});
            killer_->originY = isNamed ? ABOVE_NAME : leads ? 1 : 0.5;
            double left = SHOW_TIME - showTime_;
            // With 10 units left, alpha is 10 / 20 = 0.5.
            if (left <= FADE_TIME) killer_->material->alpha = left / FADE_TIME;
        } else {
            hide();
        }
    }
    if (everybodyForHimself()) {
        setShowACE(true);
        showAce();
    } else {
        hideAce();
    }
}

// --- The leading player ------------------------------------------------------------------------------------------

void QMBattleKillerBoard::setShowACE(bool show) {
    showACE_ = show;
    // The sprite is created on first use and then kept, so the picture is not requested in battles
    // that never show it.
    if (show && !ace_) ace_ = make<Sprite3D>(ACE_SIZE, ACE_SIZE, perWorker<Pictures>().ace.ask(ACE));
}

/// The order of the ranking: more kills, then fewer deaths, then the greater id (compared as text).
static auto rank(const IQMBattlePlayer& player) {
    const QMBattlePlayerRecord& record = *player.playerRecount();
    // Tuples compare from left to right. Deaths are negated so that fewer rank higher: 5 kills and
    // 2 deaths give (5, -2), which beats (5, -3).
    return std::tuple(record.totalKillCnt, -record.totalDeadCnt, player.bid());
}

Ref<QMBattleNetPlayer> QMBattleKillerBoard::leader() const {
    const QMBattlePlayerController& players = *QMBattle::getInstance()->playerController;
    Ref<QMBattleNetPlayer> first;
    for (const auto& [xid, player] : players.netPlayers)
        if (!first || rank(*player) > rank(*first)) first = player;
    // Kills come first in the ranking, so if the best net player has none, no other net player has
    // any.
    if (!first || first->playerRecount()->totalKillCnt == 0 || rank(*players.localPlayer) > rank(*first)) return {};
    return first;
}

void QMBattleKillerBoard::showAce() {
    Ref<QMBattleNetPlayer> player = leader();
    if (!player) return hideAce();
    // Needs the sprite from `setShowACE(true)`, which `update` calls first.
    ace_->setPosition(player->character()->model->position() + Vector3{15, 0, ACE_HEIGHT});
    QMBattle::getInstance()->world->addObject(ace_);
}

void QMBattleKillerBoard::hideAce() {
    if (ace_) QMBattle::getInstance()->world->removeObject(ace_);
}

} // namespace qm
