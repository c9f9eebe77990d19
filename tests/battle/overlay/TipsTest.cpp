// Tips, names and panels that come and go over a battle.
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "battle/protocol/frame/UIRecords.h"
#include "battle/render/model/QMRenderCamera.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/QMBattleBombIconPlanted.h"
#include "battle/render/overlay/QMBattlePointNameWidget.h"
#include "battle/render/overlay/QMBattleTextTipWidget.h"
#include "battle/render/overlay/QMBattleVanishText.h"
#include "battle/render/QMUIDataHandler.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/exercise/UITrainMediator.h"
#include "tests/battle/overlay/OverlayStage.h"
#include "zgamenet/logicServerData/Pve.h"

using namespace qm;

namespace {

// Tests for tips, names and panels. They mostly compare the texts found on a widget, and an empty
// result means either that it has no text or that it is off the stage.
struct Tips : OverlayStage {
    /// The texts of a widget that is on the stage.
    static std::string textOf(const Ref<QMBattleWidget>& widget) {
        std::string all;
        // A widget taken off the stage may still hold its fields, so their texts must not count.
        // Below, only direct children are read.
        if (!widget->stage()) return all;
        for (const auto& child : widget->children())
            if (const auto field = child.as<TextField>()) all += field->text();
        return all;
    }
    static std::string tip() { return textOf(overlay().vanishTextTip); }
};

} // namespace

TEST_F(Tips, FadeAfterTheirTime) {
    overlay().vanishTextTip->show("early", 1000);
    EXPECT_EQ(tip(), "") << "no battle yet";
    begin();
    // The tip stands for its 1000 ms and then fades for about as long again: at 1500 ms it is half
    // gone, hence an alpha near 0.5.
    overlay().vanishTextTip->show("first", 1000);
    clock.advance(1500);
    EXPECT_EQ(tip(), "first");
    EXPECT_NEAR(overlay().vanishTextTip->at(0)->alpha(), 0.5, 0.11);
    // Replaces the fading tip and must bring back full alpha. 900 ms later the first tip's time
    // would be long over, so the text still being there shows that the old timer no longer counts.
    // After 2100 ms the second is gone too.
    overlay().vanishTextTip->show("second", 1000);
    EXPECT_EQ(overlay().vanishTextTip->at(0)->alpha(), 1);
    clock.advance(900);
    EXPECT_EQ(tip(), "second") << "for its own time";
    clock.advance(1200);
    EXPECT_EQ(tip(), "");

    overlay().vanishTextTip->showPic("ui.evil.EvilTip1", 1000);
    overlay().topTextTip->showText("above");
    overlay().bottomTextTip->showText("below", 0x669933);
    overlay().mobileShakeTextTip->showText("aside", 0x00FF00, {Filter::glow(0, 1, 2, 2, 10)}, 20);
    pass();
    shot("tips");
    overlay().topTextTip->closeText();
    EXPECT_EQ(textOf(overlay().topTextTip), "");
    // The bottom tip was never closed by itself, so it is dispose() that has to take it down.
    overlay().dispose();
    EXPECT_EQ(textOf(overlay().bottomTextTip), "");
}

TEST_F(Tips, NameTheKeysToWhoHasThem) {
    begin(BattleInitData::INIT_BATTLE, 6);
    // Takes both tips the whole way from the logic side to the screen: show() collects records,
    // encode() writes them as a frame, and the handler decodes and shows them. The position goes
    // back to 0 in between, or reading would start behind the data.
    const auto tell = [] {
        QMUIDataCollector::show<VanishTextTipShowData>("shengcun_tishi2", "", 500);
        QMUIDataCollector::show<TopTextTipShowData>("shengcun_tishi7");
        const Ref<ByteArray> frame = make<ByteArray>();
        QMUIDataCollector::instance().encode(*frame);
        frame->setPosition(0);
        QMUIDataHandler::instance().decodeAndHandle(*frame);
        return tip() + " " + textOf(overlay().topTextTip);
    };
    EXPECT_EQ(tell(), "生命补给点 购买生命，立即重返战场");
    // The same two text ids now name the keys to press; without keys the wording mentions none.
    QMBattleIOManager::s().hasKeys = true;
    EXPECT_EQ(tell(), "按E键恢复生命 按空格键购买生命，立即重返战场");
}

TEST_F(Tips, TheCoursePicturesKeysAndMouseToWhoHasThem) {
    begin();
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    // The mediator has to be registered and the interface loaded before the records arrive, as
    // these are what make the pictures appear.
    facade.registerMediator(make<UITrainMediator>());
    facade.sendNotification(Names::LOAD_2D_UI);
    // Without keys comes first. The other way round, pictures from the first round could still be
    // on the stage in the second.
    for (const bool has : {false, true}) {
        QMBattleIOManager::s().hasKeys = has;
        QMUIDataCollector::show<TrainShowKeyData>(TrainShowKeyData::CMD_SHOWKEY, 'W');
        QMUIDataCollector::show<TrainUIData>(TrainUIData::CMD_SHOWMOUSELEFT);
        const Ref<ByteArray> frame = make<ByteArray>();
        QMUIDataCollector::instance().encode(*frame);
        frame->setPosition(0);
        QMUIDataHandler::instance().decodeAndHandle(*frame);
        for (const char* picture : {"keyW_blue", "mouseLeftIcon"}) EXPECT_EQ(bool(driver.find(picture)), has);
    }
}

TEST_F(Tips, AFilmEndsByItself) {
    begin();
    overlay().vanishTextTip->showBombSuccess();
    pass(40);
    shot("film");
    EXPECT_TRUE(overlay().vanishTextTip->stage());
    // The text is shown while the film is still running. When the film ends it must remove only
    // itself, not the widget that now carries the text as well.
    overlay().vanishTextTip->show("news", 60'000);
    pass(70);
    EXPECT_EQ(tip(), "news") << "outlasts it";
    overlay().vanishTextTip->clean();
    EXPECT_FALSE(overlay().vanishTextTip->stage());
    // Disposed in the middle of the film, the widget must be left without children.
    overlay().vanishTextTip->showBombFail();
    overlay().dispose();
    EXPECT_EQ(overlay().vanishTextTip->count(), 0) << "the next battle begins without it";
}

TEST_F(Tips, TheNearestPlayerUnderTheCrossHairIsNamed) {
    begin();
    info().camera = make<QMRenderCamera>();
    info().camera->z = 100;
    info().localPlayer->rotateX = -90; // level, towards -y
    const Ref<QMRenderPlayer> other = info().netPlayers.getArray()[0];
    other->visible = true;
    other->hp = info().localPlayer->hp = 100;
    const Ref<QMBattlePointNameWidget>& name = overlay().pointName;
    // Moves the other player and updates by 4, which is enough for the widget to look again, so
    // each call gives the answer for the new place.
    const auto at = [&](double x, double y) {
        other->x = x, other->y = y;
        name->update(4);
        return textOf(name);
    };
    const std::string enemy = "敌人 : Bo";
    // At a distance of 1000 the player is hit 49 to the side and missed at 51, so the limit lies
    // about 50 from his middle.
    EXPECT_EQ(at(49, -1000), enemy);
    EXPECT_EQ(at(51, -1000), "");
    EXPECT_EQ(at(0, 1000), "") << "behind";
    // Takes each of the two in turn: no name is shown if either the one looked at or the one
    // looking is dead. Giving the life back brings the name back, so nothing sticks.
    for (const Ref<QMRenderPlayer>& dead : {other, info().localPlayer}) {
        dead->hp = 0;
        EXPECT_EQ(at(0, -1000), "");
        dead->hp = 100;
        EXPECT_EQ(at(0, -1000), enemy);
    }
    other->isHostPartner = true;
    other->hp = 80;
    EXPECT_EQ(at(0, -1000), "队友 : Bo    生命 80");
    shot("name");
    // The widget looks again once 4 has added up since its last look. 3 + 0.9 = 3.9 keeps the old
    // name although the player is now invisible; another 0.2 makes 4.1 and clears it.
    name->update(3);
    other->visible = false;
    name->update(0.9);
    EXPECT_NE(textOf(name), "") << "looks five times a second";
    name->update(0.2);
    EXPECT_EQ(textOf(name), "");
}

TEST_F(Tips, APlantedBombBlinksInTheColourOfItsTime) {
    begin();
    const Ref<QMBattleBombIconPlanted> icon = QMBattleBombIconPlanted::getInstance();
    overlay().addWidget(icon);
    icon->bombState = QMBattleBombIconPlanted::STATE_PLANTED;
    std::string seen;
    // An update by 20 is one second. Each second adds the letter of the child that is visible, by
    // its index: n for 0, g for 1, a for 2, r for 3. Child 0 shows in the odd seconds; in the even
    // ones it is g up to 18, a from 20 to 34 and r at 36.
    for (int second = 1; second <= 36; ++second) {
        icon->update(20);
        for (int look = 0; look < icon->count(); ++look)
            if (icon->at(look)->visible()) seen += "ngar"[look];
    }
    EXPECT_EQ(seen, "ngngngngngngngngngnananananananananr");
    icon->bombState = QMBattleBombIconPlanted::STATE_REMOVED;
    icon->update(20);
    for (int look = 0; look < icon->count(); ++look) EXPECT_FALSE(icon->at(look)->visible());
}

TEST_F(Tips, TheDeadBuyALifeInASurvivalBattle) {
    begin(BattleInitData::INIT_BATTLE, 6);
    // The tap goes to a fixed point of the 1280 by 720 stage, so a new layout or stage size needs
    // a new point here.
    const auto confirm = [this] {
        overlay().showRebornTip();
        driver.pause(600); // a second tap at once would be the rest of a double one
        driver.finger(1, 575, 480);
        driver.lift(1);
    };
    asked();
    told();
    // One is too little for a life and two are enough. The refusal must stay on this side: a tip,
    // but no request.
    QMGameEngine::s().chaPlayer->realMoney = 1;
    confirm();
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW 点券不足，无法复活"));
    QMGameEngine::s().chaPlayer->realMoney = 2;
    confirm();
    EXPECT_EQ(requested<PveBuyItem>().type, PveBuyItem::LIFE);
    render().ioManager->chatOpen(); // as the logic worker has it when the last life is lost
    overlay().showRebornTip();
    shot("reborn");
    EXPECT_EQ(textOf(overlay().bottomTextTip), "") << "nobody writes";
    // 32 is the space bar, which answers the tip in place of a tap. The focus has to be free
    // afterwards, or the chat would swallow the next key.
    render().ioManager->handleInput("32", true);
    EXPECT_FALSE(stage->focus()) << "the next key is the battle's, too";
}

TEST_F(Tips, LevelUpCountDownAndRecordPanels) {
    begin();
    overlay().showLevelUpView(1, 2, 3, 4, 5);
    shot("level-up");
    overlay().disposeLevelUpView();
    // The argument is the time at which the count began. Set 3.5 seconds back, the picture shows
    // it midway; 7 seconds more bring it to 10.5, past its end.
    overlay().evilCountdown(Clock::runtimeMs() - 3500);
    pass();
    shot("count-down");
    clock.advance(7000);
    pass(5);
    shot("emerging");
    overlay().showChallengeRecord(95, 81);
    pass();
    shot("record");
    const int views = stage->count();
    // A new record replaces the one on show, so the number of views stays the same. After five
    // seconds it removes itself and the count falls by one.
    overlay().showChallengeRecord(81, 80);
    EXPECT_EQ(stage->count(), views);
    clock.advance(5000);
    EXPECT_EQ(stage->count(), views - 1);
}

TEST_F(Tips, KeysAreTaughtInAFirstBattleWhereThereAreKeys) {
    // Set before begin(), since the overlay is set up there.
    QMGameEngine::s().firstBattle = true;
    begin();
    overlay().showKeyLessons();
    driver.absent("keyW_blue");
    // Without keys nothing was taught, and that must not use up the first battle: after dispose()
    // and init() the lessons still come.
    overlay().dispose();
    QMBattleIOManager::s().hasKeys = true;
    overlay().init();
    driver.absent("keyW_blue"); // he doesn't see the battle yet
    overlay().showKeyLessons();
    shot("keys");
    driver.wait("keyW_blue");
    // Pressing the key that is taught moves the lesson on from W to S.
    driver.key("W");
    driver.wait("keyS_blue");
    // Ends the battle in the middle of the lessons. They count as given all the same, so the next
    // init() doesn't bring them back.
    overlay().dispose();
    driver.absent("keyS_blue");
    overlay().init();
    overlay().showKeyLessons();
    driver.absent("keyW_blue"); // the second battle
}
