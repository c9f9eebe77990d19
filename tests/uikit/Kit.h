/*
 * Gives display tests a stage of 800 by 600, a clock they advance themselves, and skins built from
 * a few lines of text. The text passes through addSkin(), which loads it as a symbol, and skin()
 * returns a clip of it. The pointer helpers act directly on the stage's input.
 */
#pragma once
#include "platform/core/ByteArray.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/skin/Symbols.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::IsEmpty;

namespace qm {

/// A stage, a player, and skins written in the test.
struct Kit : testing::Test {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(800, 600);
    // Takes the stage and the clock, so it must stay below them: members are built in order of
    // declaration.
    UiDriver driver{stage, &clock};

    /// "100x20 frames=4\n  txtLabel text *x*": what follows the name of a symbol.
    static void addSkin(const std::string& name, const std::string& lines) {
        SymbolMap symbols{
            {"style", make<ByteArray>(std::string_view("colour ink 101010\nsize body 20\ntext ink body"))}};
        symbols[name] = make<ByteArray>(std::string_view("symbol " + name + " " + lines));
        Symbols::instance().load(name, Bundle::write(symbols), [](bool) {});
    }
    static Ref<Clip> skin(const std::string& lines) {
        // The counter gives each call its own symbol name, so a later skin does not replace an
        // earlier one.
        static int count = 0;
        const std::string name = "skin" + std::to_string(++count);
        addSkin(name, lines);
        return Symbols::instance().clip(name);
    }
    // Runs before the members of a derived fixture are built, and their skins may already name
    // button.
    Kit() { addSkin("button", "60x20 frames=4\n  - box *x*\n  txtLabel text *x*"); }

    void move(double x, double y) { stage->input().move({x, y}); }
    void click(double x, double y) {
        move(x, y);
        if (stage->input().isStray({x, y})) clock.advance(Input::DOUBLE_CLICK_MS + 1); // as a person looks first
        stage->input().press();
        stage->input().release();
    }
    static Ref<Sprite> box(double width, double height) {
        auto made = make<Sprite>();
        made->graphics().fill(0);
        made->graphics().rect({0, 0, width, height});
        made->graphics().endFill();
        return made;
    }
    /// Notes what a callback was given.
    std::vector<int> heard;
    // The callback keeps a pointer to the fixture, so it must not be called after the test has
    // ended.
    Function<void(int)> note() {
        return [this](int value) { heard.push_back(value); };
    }
};

} // namespace qm
