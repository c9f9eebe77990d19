// What the training course shows over its battle.
#include "battle/render/overlay/EscView2.h"
#include "mvc/ui/exercise/UITrainMediator.h"
#include "mvc/ui/progress/LoadingView.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Clip.h"
#include "tests/mvc/ui/Screens.h"

using namespace qm;

namespace {

// Opens the training mediator and then sends LOAD_2D_UI, which it has to be there to hear. From
// then on the tests speak to it by notifications and read the result from the stage's direct
// children.
struct TrainingScreen : Screens {
    TrainingScreen() {
        open<UITrainMediator>();
        send(Names::LOAD_2D_UI);
    }
    void key(const char* what, int32_t code) { send(what, Value::record({{"key", code}})); }
    /// Names of the clips that stand on the stage, from the bottom.
    std::vector<std::string> clips() const {
        // Children that aren't clips, such as the menu and the tips, are left out, so the lists
        // below hold keys and rewards alone.
        std::vector<std::string> names;
        for (const auto& child : stage->children())
            if (child.as<Clip>()) names.push_back(child->name);
        return names;
    }
};

} // namespace

// One group of keys shows at a time: WASD, the digits 1 to 4, or space. The suffix tells the
// state: _blue for the key being taught, _red for one held down, none for the rest.
TEST_F(TrainingScreen, KeysShowInTheirGroups) {
    key(Names::SHOW_TRAIN_KEY, 'W');
    EXPECT_THAT(clips(), ElementsAre("keyW_blue", "keyA", "keyS", "keyD"));
    key(Names::SHOW_PRESSED_KEY, 'W');
    EXPECT_THAT(clips(), ElementsAre("keyW_red", "keyA", "keyS", "keyD"));
    // Letting go leaves the plain "keyW", not the blue one it had before the press.
    key(Names::DISPOSE_PRESSED_KEY, 'W');
    key(Names::SHOW_PRESSED_KEY, 'A');
    EXPECT_THAT(clips(), ElementsAre("keyW", "keyA_red", "keyS", "keyD"));
    key(Names::SHOW_PRESSED_KEY, '3');
    EXPECT_THAT(clips(), ElementsAre("keyW", "keyA_red", "keyS", "keyD")) << "its group is not shown";
    key(Names::SHOW_TRAIN_KEY, '3');
    EXPECT_THAT(clips(), ElementsAre("key1", "key2", "key3_blue", "key4"));
    key(Names::SHOW_TRAIN_KEY, ' ');
    EXPECT_THAT(clips(), ElementsAre("keySpace_blue"));
    // Code 9 belongs to none of the groups, so asking for it clears the group on show.
    key(Names::SHOW_TRAIN_KEY, 9);
    EXPECT_THAT(clips(), IsEmpty());
    key(Names::SHOW_TRAIN_KEY, ' ');
    send(Names::SHOW_MOUSE_MOVE);
    send(Names::DISPOSE_ALL);
    EXPECT_THAT(clips(), IsEmpty());
    // After DISPOSE_ALL the same request that worked a moment ago must leave the stage empty.
    key(Names::SHOW_TRAIN_KEY, ' ');
    EXPECT_THAT(clips(), IsEmpty()) << "the course is left";
}

TEST_F(TrainingScreen, RewardsFlashUpBelowTheMenu) {
    const auto menu = make<EscView2>(true, false, false, 0);
    stage->add(menu);
    // The same reward twice must leave one clip, the later taking the earlier one's place.
    for (int i = 0; i < 2; ++i) send(Names::SHOW_BONUS, Value::record({{"type", "gb200"}}));
    EXPECT_THAT(clips(), ElementsAre("gb200"));
    // The menu was there first and still has to be the topmost child, so the reward is put in
    // beneath it.
    EXPECT_EQ(stage->at(stage->count() - 1), menu);
    // The pause outlasts the flash, after which the clip must have removed itself.
    driver.pause(3000);
    EXPECT_THAT(clips(), IsEmpty());
}

TEST_F(TrainingScreen, ItsFirstLessonWaitsBehindTheLoadingScreen) {
    const auto loading = make<LoadingView>();
    // Tips and rewards sent while progressView is on the stage must go in below it.
    UIManager::instance().progressView = loading;
    stage->add(loading);
    send(Names::SHOW_TRAIN_MAIN_TIP, Value::record({{"title", "向左移动"}, {"content", "按住 A 键"}}));
    send(Names::SHOW_BONUS, Value::record({{"type", "exp200"}}));
    EXPECT_EQ(stage->at(stage->count() - 1), loading);
    // The UIManager outlives this test, so it must not keep the loading view for the next one.
    UIManager::instance().progressView = {};
}

TEST_F(TrainingScreen, TheListOfExercisesStandsInTheMiddle) {
    send(Names::SHOW_TRAIN_TAB_VIEW);
    const auto list = stage->at(stage->count() - 1).as<Sprite>();
    // The first child is the ground and the second the text, which must lie within it on all four
    // sides.
    const Rect ground = list->at(0)->bounds(*stage), text = list->at(1)->bounds(*stage);
    EXPECT_NEAR(ground.x + ground.width / 2, stage->stageWidth() / 2.0, 1);
    EXPECT_NEAR(ground.y + ground.height / 2, stage->stageHeight() / 2.0, 1);
    EXPECT_TRUE(ground.x < text.x && text.right() <= ground.right());
    EXPECT_TRUE(ground.y < text.y && text.bottom() <= ground.bottom());
}

/// The arrows of the battle stand higher on a wide screen.
TEST_F(TrainingScreen, OnAWidePhoneTheMainTipIsNoLargerAndStandsHigher) {
    // The size is a share of the ground's height at 1920x1080, and top is in stage pixels. A stage
    // 1024 wide gives 1024 / 1920, about 0.53 of that height, while 2340 and 3000 keep the factor
    // at 1.
    const struct {
        int width, height;
        double size, top; // of its ground
    } cases[] = {{1920, 1080, 1, 98}, {2340, 1080, 1, 22.4}, {3000, 1080, 1, 10}, {1024, 768, 1024 / 1920.0, 66.8}};
    double whole = 0;
    for (const auto& c : cases) {
        stage->resize(c.width, c.height);
        send(Names::SHOW_TRAIN_MAIN_TIP, Value::record({{"title", "向左移动"}, {"content", "按住 A 键"}}));
        const Rect ground = stage->at(stage->count() - 1).as<Sprite>()->at(0)->bounds(*stage);
        // The first case sets the measure for the others, so 1920x1080 must stay at the head of
        // the table.
        if (whole == 0) whole = ground.height;
        EXPECT_NEAR(ground.height, c.size * whole, 1) << c.width;
        EXPECT_NEAR(ground.y, c.top, 1) << c.width;
    }
}

TEST_F(TrainingScreen, TipsTakeEachOthersPlace) {
    const int before = stage->count();
    for (const char* title : {"向左移动", "射击训练"})
        send(Names::SHOW_TRAIN_MAIN_TIP, Value::record({{"title", title}, {"content", "瞄准标靶并开火，命中十次"}}));
    send(Names::SHOW_TRAIN_CORNER_TIP, "瞄准之后再开火");
    // Two main tips and one corner tip add two children: the second main tip replaced the first,
    // and the corner has a place of its own.
    EXPECT_EQ(stage->count(), before + 2);
    key(Names::SHOW_TRAIN_KEY, 'W');
    for (const char* name : {Names::SHOW_MOUSE_LEFT, Names::SHOW_TRAIN_TAB_VIEW}) send(name);
    send(Names::SHOW_BONUS, Value::record({{"type", "gb1000"}}));
    shot("training");
    send(Names::DISPOSE_TRAIN_TAB_VIEW);
    send(Names::DISPOSE_MOUSE_LEFT);
    send(Names::SHOW_MOUSE_MOVE);
    shot("training-move");
    // DISPOSE_TRAIN_TAB_VIEW comes a second time here, when the list has already gone, and must
    // change nothing. The count then shows that no tip, key or reward stayed behind.
    for (const char* name : {Names::DISPOSE_MOUSE_MOVE, Names::DISPOSE_TRAIN_MAIN_TIP, Names::DISPOSE_TRAIN_CORNER_TIP,
                             Names::DISPOSE_TRAIN_KEY, Names::DISPOSE_BONUS, Names::DISPOSE_TRAIN_TAB_VIEW})
        send(name);
    EXPECT_EQ(stage->count(), before);
}
