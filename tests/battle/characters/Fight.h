/*
 * Sets up a small battle and reads from outside what its characters are doing. The constructor
 * lets the players join but doesn't start, so a test can still change players, packages or
 * content; begin then starts the battle, places everyone and drops the messages of the start.
 * After that a test acts through own and other, lets time pass with battle.step, and checks clips,
 * state or the messages told.
 */
#pragma once
#include "battle/logic/assets/QMAsset.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/model/animation/QMBattleBodyAnimation.h"
#include "battle/logic/model/character/QMBattleNetCharacter.h"
#include "battle/logic/model/weapon/QMBattleWeapon.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/Skin.h"
#include "tests/battle/SampleBattle.h"

namespace qm {

/// The local player (1), an enemy (2) and a partner (3) on open ground, alive.
class Fight : public testing::Test {
protected:
    // The values 1, 2 and 3 are the bids that joining hands out, so the constructor has to let the
    // enemy join before the partner.
    enum { LOCAL = SampleBattle::LOCAL, ENEMY, PARTNER };
    static constexpr Vector3 HERE{-790, -1300, 10};

    Fight() {
        battle.join(2);
        battle.join(1);
    }
    void begin() {
        battle.playOnServer();
        for (int32_t bid : {LOCAL, ENEMY, PARTNER}) battle.bear(bid, HERE + Vector3{0, 400.0 * (bid - 1), 0});
        own().rotateZ = own().targetRotationZ = 180; // towards them
        battle.step(20);                             // all stand, with their weapons drawn
        battle.forget();
    }

    QMBattleLocalCharacter& own() { return *SampleBattle::controller().localPlayer->localCharacter(); }
    QMBattleNetCharacter& other(int32_t bid) {
        return *SampleBattle::controller().getNetPlayerByBid(bid)->netCharacter();
    }
    /// Nobody's eyes are the camera's: all bodies show.
    void lookFromOutside() {
        SampleBattle::battle().cameraController->setCameraType(QMBattleCameraController::HOVER);
        battle.step();
    }

    /// What a player plays of a set of clips, or "".
    template <class Player>
    static std::string clipOf(const Player& player, const std::string& suffix = {}) {
        // Finds the name backwards: each clip of the set is asked which clip its switch has active
        // on this skin, and the one that is active itself gives its name. The suffix selects
        // another set of the same player, such as the one for deaths.
        const Ref<Skin>& skin = player->skinAttached();
        for (const auto& [name, record] :
             QMAsset::s().animationDictioanry.getValue(player->animationConfig + suffix).values())
            if (record->anim->clipSwitch()->activeClip(skin) == record->anim) return name;
        return {};
    }
    // The set depends on the weapon in hand, so this needs one; it can't be used for the infected
    // or just after a throw.
    static std::string armsClip(const QMBattleCharacter& character) {
        return clipOf(character.fpAnimation.at(0), "_" + character.currentWeapon->vo()->fpAnim);
    }
    static std::string upperClip(const QMBattleCharacter& character) {
        return clipOf(character.tpUpperBodyAnimation.at(0), character.upperSuffix());
    }
    static std::string lowerClip(const QMBattleCharacter& character) {
        return clipOf(character.tpLowerBodyAnimation.at(0));
    }

    SampleBattle battle;
};

} // namespace qm
