/*
 * Puts SDL events into the queue of a real window and checks what its stage and listeners get from
 * them. Pushing only queues an event; it is delivered when the clock is advanced and the loop
 * polls the window, which the fixture has registered as a source. Other tests cover the desktop's
 * file chooser, the frame rate and the closing of the window. The chooser runs as a separate
 * program, so that test waits in real time instead of stepping the clock.
 */
#include "platform/display/input/Window.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/loop/Clock.h"
#include "platform/services/Device.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <SDL2/SDL.h>
#include <thread>

namespace {
struct WindowTest : testing::Test {
    StepClock clock;
    std::shared_ptr<Window> window = std::make_shared<Window>("test", 320, 240);
    Ref<Stage> stage = window->stage();

    WindowTest() { EventLoop::current().addSource(window); }
    // Takes the window out of the loop again, so that the next test's loop turns don't poll it.
    ~WindowTest() override { EventLoop::current().removeSource(window.get()); }

    static void push(uint32_t type, auto fill) {
        // Zeroed first, so whatever the caller doesn't fill in reads as 0. SDL copies the event
        // into its queue, so a local one will do.
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    }
    static void pushKey(SDL_Keycode key) {
        push(SDL_KEYDOWN, [key](SDL_Event& e) { e.key.keysym.sym = key; });
    }
};

TEST_F(WindowTest, TheSystemsEventsReachTheTree) {
    auto button = make<Sprite>();
    button->graphics().fill(0);
    button->graphics().rect({10, 10, 50, 50});
    stage->add(button);
    std::vector<std::string> heard;
    // The key code is appended for keyboard events, so "keyDown87" checks the type and the code in
    // one string.
    for (const char* type : {"mouseDown", "click", "keyDown", "touchBegin", "resize"})
        stage->addEventListener(type, [&heard](Event& e) {
            auto* key = dynamic_cast<KeyboardEvent*>(&e);
            heard.push_back(e.type + (key ? std::to_string(key->code) : ""));
        });
    push(SDL_MOUSEMOTION, [](SDL_Event& e) { e.motion.x = e.motion.y = 20; });
    for (uint32_t type : {SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP})
        push(type, [](SDL_Event& e) { e.button.button = SDL_BUTTON_LEFT; });
    pushKey(SDLK_w);
    // SDL gives finger positions as fractions of the window, so 0.9 is near the right edge.
    push(SDL_FINGERDOWN, [](SDL_Event& e) { e.tfinger.x = 0.9F; });
    SDL_SetWindowSize(GpuDevice::instance().window(), 400, 300);
    clock.advance(40);
    // A press is heard as touchBegin and then mouseDown, from the mouse and the finger alike. The
    // finger is never lifted, so there is one click only.
    EXPECT_EQ(heard, (std::vector<std::string>{"touchBegin", "mouseDown", "click", "keyDown87", "touchBegin",
                                               "mouseDown", "resize"}));
    EXPECT_EQ(stage->stageWidth(), 400);
}

TEST_F(WindowTest, KeysAreKnownByLetterElseByPlaceAndByWhatWasHeldWithThem) {
    std::vector<std::string> heard;
    stage->addEventListener("keyDown", [&heard](Event& e) {
        auto& key = dynamic_cast<KeyboardEvent&>(e);
        heard.push_back((key.ctrlKey ? "ctrl " : "") + std::to_string(key.code));
    });
    // Each row is place, symbol and modifiers. The first has Z where W is on a US keyboard, and
    // the letter wins: 90. The Cyrillic symbols have no Latin letter, so their places decide: 87
    // for W, 191 for the slash. F20 is known by neither and gives 0.
    for (const SDL_Keysym& key : {SDL_Keysym{SDL_SCANCODE_W, SDLK_z, KMOD_CTRL, 0},
                                  {SDL_SCANCODE_W, 0x446, 0, 0}, // "ц"
                                  {SDL_SCANCODE_SLASH, 0x44E, 0, 0},
                                  {SDL_SCANCODE_F20, SDLK_F20, 0, 0}})
        push(SDL_KEYDOWN, [&key](SDL_Event& e) { e.key.keysym = key; });
    clock.advance(40);
    EXPECT_EQ(heard, (std::vector<std::string>{"ctrl 90", "87", "191", "0"}));
}

/// The window system asks the input method about each key while text events are on.
TEST_F(WindowTest, TheInputMethodNeverHearsOfAPassword) {
    auto field = make<TextField>();
    field->setEditable(true);
    field->setPassword(true);
    stage->add(field);
    stage->setFocus(field);
    clock.advance(40);
    const auto isAsked = [] { return SDL_GetEventState(SDL_TEXTINPUT) == SDL_ENABLE; };
    // Pairs each key with the text it types. Shift and the arrow type nothing, so text events must
    // stay off for them.
    for (const auto& [key, letter] : {std::pair(SDLK_a, "a"), {SDLK_LSHIFT, ""}, {SDLK_b, "B"}, {SDLK_LEFT, ""}}) {
        EXPECT_FALSE(isAsked());
        pushKey(key);
        // No loop turn lies between the push and this check, so the switch has to happen while the
        // key is being queued.
        EXPECT_EQ(isAsked(), *letter != 0) << "else the letter would be lost";
        if (*letter) push(SDL_TEXTINPUT, [&letter](SDL_Event& e) { e.text.text[0] = *letter; });
    }
    EXPECT_FALSE(isAsked());
    clock.advance(40);
    EXPECT_EQ(field->text(), "aB");
    field->setPassword(false);
    clock.advance(40);
    EXPECT_TRUE(isAsked());
    // The exchange empties the test's own handle, so it no longer keeps the field once the stage
    // lets go of it.
    stage->remove(std::exchange(field, {}));
    clock.advance(40);
    EXPECT_FALSE(isAsked()) << "without a field, keys are no text";
}

TEST_F(WindowTest, TheDesktopsFileChooserAnswersLater) {
    // A stand-in for the desktop's program.
    const std::string folder = testing::TempDir() + "chooser";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/my face.png") << "pixels";
    // Prints the path only if its second argument is the filter with "*.jpg;*.png" rewritten with
    // spaces. The file's name has a space in it to show that the path is read whole.
    std::ofstream(folder + "/zenity") << "#!/bin/sh\n[ \"$2\" = '--file-filter=Images | *.jpg *.png' ] && echo '"
                                      << folder << "/my face.png'\n";
    std::filesystem::permissions(folder + "/zenity", std::filesystem::perms::owner_all);
    // Copied into a string, since the pointer from getenv may not outlive the setenv below.
    const std::string path = std::getenv("PATH");
    setenv("PATH", (folder + ":" + path).c_str(), 1);

    const auto choose = [] {
        std::string chosen;
        Device::chooseFile("Images", "*.jpg;*.png", [&chosen](const std::string& name, const Ref<ByteArray>& bytes) {
            // Even a cancelled choice leaves ": " here, which ends the waiting loop. Null bytes
            // mean that no chooser could be started.
            chosen = name + ": " + (bytes ? bytes->toString() : "can't ask");
        });
        EXPECT_EQ(chosen, "");
        // Waits at most 500 times 10 ms, about 5 seconds, for the other process.
        for (int i = 0; i < 500 && chosen.empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            EventLoop::current().turn();
        }
        return chosen;
    };
    EXPECT_EQ(choose(), "my face.png: pixels");
    std::ofstream(folder + "/zenity") << "#!/bin/sh\nexit 1\n";
    EXPECT_EQ(choose(), ": ") << "cancelled";
    setenv("PATH", "/nowhere", 1);
    EXPECT_EQ(choose(), ": can't ask");
    // The environment belongs to the whole process, so later tests need the old path back.
    setenv("PATH", path.c_str(), 1);
}

TEST_F(WindowTest, FramesAreNotMadeUp) {
    int frames = 0;
    stage->addEventListener("enterFrame", [&] { ++frames; });
    stage->frameRate = 20;
    clock.advance(0);
    // Drops whatever frame fell due at the start, so that the count covers just the second that
    // follows: 20 frames of 50 ms.
    frames = 0;
    clock.advance(1000);
    EXPECT_EQ(frames, 20);
}

TEST_F(WindowTest, ClosingIsTheBackKeyInTheLobbyAndEndsTheProgramElse) {
    int closed = 0;
    window->onClose = [&closed] { ++closed; };
    // Stands for a lobby that handles the back key. With closeIsBack set, the quit arrives as this
    // key and, being prevented, doesn't reach onClose.
    stage->addEventListener("keyDown", [](Event& e) { e.preventDefault(); });
    auto quit = [this] {
        push(SDL_QUIT, [](SDL_Event&) {});
        clock.advance(40);
    };
    stage->closeIsBack = true;
    quit();
    EXPECT_EQ(closed, 0);
    stage->closeIsBack = false;
    quit();
    EXPECT_EQ(closed, 1);
}
} // namespace
