#include "platform/display/input/Window.h"

#include "platform/core/Errors.h"
#include "platform/display/input/FileChooser.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/input/TextInput.h"
#include "platform/display/paint/StagePainter.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/loop/Clock.h"
#include "platform/services/Device.h"

#include <array>
#include <map>
#include <SDL2/SDL.h>

namespace {
/// What the window system offers besides the window: screen size, clipboard, file chooser.
class WindowDesktop : public Device::Desktop {
public:
    Device::Size screenSize() override {
        SDL_DisplayMode mode;
        return SDL_GetDesktopDisplayMode(0, &mode) == 0 ? Device::Size{mode.w, mode.h} : Desktop::screenSize();
    }
    void keepAwake(bool on) override { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }
    void setClipboard(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
    std::string clipboard() override {
        char* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    }
    void chooseFile(const std::string& description, const std::string& patterns, Device::FileChosen done) override {
        auto chosen = std::make_shared<ChosenFile>();
        runAside([=] { *chosen = chooseFileNow(description, patterns); },
                 [chosen, done] {
                     done(chosen->name, chosen->asked ? make<ByteArray>(std::move(chosen->bytes)) : Ref<ByteArray>());
                 });
    }
};

/// A letter of a secret text. Unlike other text events, those that wait aren't lost when text events are switched off.
constexpr uint32_t SECRET_LETTER = SDL_USEREVENT;

/// Whether a key writes something, by itself or with Shift.
bool writes(const SDL_Keysym& key) {
    if ((key.mod & KMOD_CTRL) != 0) return false;
    return (key.sym >= SDLK_SPACE && key.sym < SDLK_SCANCODE_MASK && key.sym != SDLK_DELETE) ||
           (key.sym >= SDLK_KP_DIVIDE && key.sym <= SDLK_KP_PERIOD);
}
} // namespace

struct Window::State {
    State(Window& window, std::string_view title, int width, int height);
    ~State();

    void handle(const SDL_Event& event);
    void compose(const char* text, int caret);
    void handleWindow(const SDL_WindowEvent& event);
    void handleFinger(const SDL_TouchFingerEvent& event);
    void requestClose();
    void follow(); // applies the stage's requests to the window: full screen, cursor, text input
    void fillScreen();
    void followTextInput();
    static int keepSecret(void* state, SDL_Event* event);

    Window& owner;
    SDL_Window* window;
    Ref<Stage> stage;
    double due = 0;
    std::map<SDL_FingerID, int> fingers; // numbers of the fingers that are down, from 1
    std::array<SDL_Cursor*, 3> cursors{};
    Cursor cursor = Cursor::arrow;
    const TextInput* typedInto = nullptr; // the field that got text last, which may be gone
    bool secret = false;                  // whether it is one for a secret text
};

Window::State::State(Window& owner, std::string_view title, int width, int height)
    : owner(owner), window(GpuDevice::instance().window()) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // because the stage itself treats a finger as the pointer
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetWindowTitle(window, std::string(title).c_str());
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
    SDL_SetWindowResizable(window, SDL_TRUE);
    SDL_ShowWindow(window);
    GpuDevice::instance().swap(); // the first picture after a change of size would still be cut to the old one
    SDL_StopTextInput();
    SDL_GetWindowSize(window, &width, &height);
    stage = make<Stage>(width, height);
    for (auto [cursor, system] :
         {std::pair(Cursor::arrow, SDL_SYSTEM_CURSOR_ARROW), std::pair(Cursor::hand, SDL_SYSTEM_CURSOR_HAND),
          std::pair(Cursor::text, SDL_SYSTEM_CURSOR_IBEAM)})
        cursors[static_cast<size_t>(cursor)] = SDL_CreateSystemCursor(system);
    Device::use(std::make_shared<WindowDesktop>());
    SDL_AddEventWatch(keepSecret, this);
}

Window::State::~State() {
    SDL_DelEventWatch(keepSecret, this);
    for (SDL_Cursor* made : cursors) SDL_FreeCursor(made);
}

Window::Window(std::string_view title, int width, int height)
    : state_(std::make_unique<State>(*this, title, width, height)) {}
Window::~Window() = default;

const Ref<Stage>& Window::stage() const { return state_->stage; }

// --- Frames ------------------------------------------------------------------------------------------------------

int64_t Window::nextDue() const { return std::llround(std::ceil(state_->due)); }

void Window::ready() {
    const double now = double(Clock::runtimeMs());
    const double begin = now - state_->due > 1000 / state_->stage->frameRate ? now : state_->due;
    frame();
    state_->due = begin + 1000 / std::max(state_->stage->frameRate, 1.0);
}

void Window::frame() {
    SDL_Event event;
    state_->stage->input().beginFrame();
    while (SDL_PollEvent(&event)) EventLoop::current().guard([&] { state_->handle(event); });
    state_->stage->frame();
    state_->follow();
    if (state_->stage->painter().paint()) GpuDevice::instance().swap();
}

// --- Events of the window system ---------------------------------------------------------------------------------

void Window::State::handle(const SDL_Event& e) {
    Input& input = stage->input();
    const bool isKey = e.type == SDL_KEYDOWN || e.type == SDL_KEYUP; // it may be older than what is held now
    const int keys = isKey ? e.key.keysym.mod : SDL_GetModState();
    input.modifiers = {(keys & KMOD_CTRL) != 0, (keys & KMOD_SHIFT) != 0, (keys & KMOD_ALT) != 0};
    auto button = [&] {
        return e.button.button == SDL_BUTTON_LEFT    ? MouseButton::left
               : e.button.button == SDL_BUTTON_RIGHT ? MouseButton::right
                                                     : MouseButton::middle;
    };
    switch (e.type) {
    case SDL_QUIT: return requestClose();
    case SDL_WINDOWEVENT: return handleWindow(e.window);
    case SDL_MOUSEMOTION:
        return input.move(stage->pointerLocked ? input.position() : Point{double(e.motion.x), double(e.motion.y)},
                          {double(e.motion.xrel), double(e.motion.yrel)});
    case SDL_MOUSEBUTTONDOWN:
        SDL_CaptureMouse(SDL_TRUE); // so that moves outside the window count until the release
        return input.press(button());
    case SDL_MOUSEBUTTONUP: SDL_CaptureMouse(SDL_FALSE); return input.release(button());
    case SDL_MOUSEWHEEL: return input.wheel(e.wheel.y);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: return handleFinger(e.tfinger);
    case SDL_KEYDOWN: {
        const int code = Keys::fromWindow(e.key.keysym.sym, e.key.keysym.scancode);
        if (!input.keyDown(code, e.key.repeat != 0) || code != Keys::BACK) return;
        return owner.close();
    }
    case SDL_KEYUP: input.keyUp(Keys::fromWindow(e.key.keysym.sym, e.key.keysym.scancode)); return;
    case SDL_TEXTINPUT:
    case SECRET_LETTER: return input.text(e.text.text);
    case SDL_TEXTEDITING: return compose(e.edit.text, e.edit.start);
    case SDL_TEXTEDITING_EXT: {
        const std::unique_ptr<char, void (*)(void*)> text(e.editExt.text, SDL_free);
        return compose(text.get(), e.editExt.start);
    }
    default: return;
    }
}

void Window::State::compose(const char* text, int caret) {
    stage->input().compose(text, caret);
    if (*text) SDL_ResetKeyboard(); // some input methods keep releases to themselves from now on
}

void Window::State::handleWindow(const SDL_WindowEvent& e) {
    switch (e.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: return stage->resize(e.data1, e.data2);
    case SDL_WINDOWEVENT_EXPOSED: return stage->painter().repaint();
    case SDL_WINDOWEVENT_LEAVE: return stage->input().leave();
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        stage->displayState = DisplayState::fullScreenInteractive;
        stage->dispatchEvent("activate");
        return;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        stage->displayState = DisplayState::normal;
        stage->dispatchEvent("deactivate");
        return;
    default: return;
    }
}

void Window::State::handleFinger(const SDL_TouchFingerEvent& e) {
    const Point at{e.x * double(stage->stageWidth()), e.y * double(stage->stageHeight())};
    if (e.type == SDL_FINGERDOWN) {
        int id = 1;
        while (std::any_of(fingers.begin(), fingers.end(), [id](auto& f) { return f.second == id; })) ++id;
        fingers[e.fingerId] = id;
        return stage->input().touchBegin(id, at);
    }
    auto found = fingers.find(e.fingerId);
    if (found == fingers.end()) return;
    const int id = found->second;
    if (e.type == SDL_FINGERMOTION) return stage->input().touchMove(id, at);
    fingers.erase(found);
    stage->input().touchEnd(id, at);
}

void Window::State::requestClose() {
    if (stage->closeIsBack && !stage->input().keyDown(Keys::BACK)) return;
    owner.close();
}

void Window::close() {
    if (onClose) onClose();
    else Device::exit(0);
}

// --- Requests of the stage ---------------------------------------------------------------------------------------

void Window::State::follow() {
    if (std::exchange(stage->wantsFullScreen, false) && owner.mayFillScreen) fillScreen();
    if (stage->pointerLocked != (SDL_GetRelativeMouseMode() == SDL_TRUE))
        SDL_SetRelativeMouseMode(stage->pointerLocked ? SDL_TRUE : SDL_FALSE);
    if (stage->cursorVisible != (SDL_ShowCursor(SDL_QUERY) == SDL_ENABLE))
        SDL_ShowCursor(stage->cursorVisible ? SDL_ENABLE : SDL_DISABLE);
    if (Cursor wanted = stage->input().cursor(); wanted != cursor) {
        cursor = wanted;
        SDL_SetCursor(cursors[static_cast<size_t>(cursor)]);
    }
    followTextInput();
}

void Window::State::fillScreen() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") return;
    // If the desktop itself has ended full screen, SDL still believes that it is on and would ignore a new request. So
    // full screen is switched off first.
    SDL_Rect screen{};
    SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window), &screen);
    if (stage->stageWidth() != screen.w || stage->stageHeight() != screen.h) SDL_SetWindowFullscreen(window, 0);
    SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::State::followTextInput() {
    TextInput* text = stage->input().textInput();
    const bool isSecret = text && stage->focus().as<TextField>()->password();
    if (text != typedInto || isSecret != secret) { // what was being composed doesn't go on in another field
        SDL_StopTextInput();
        if (text) SDL_StartTextInput();
        if (isSecret) SDL_EventState(SDL_TEXTINPUT, SDL_DISABLE);
        typedInto = text;
        secret = isSecret;
    }
    if (!text) return;
    const Rect place = stage->focus()->stageMatrix() * text->caretPlace();
    const SDL_Rect pixels{static_cast<int>(place.x), static_cast<int>(place.y), static_cast<int>(place.width),
                          static_cast<int>(place.height)};
    SDL_SetTextInputRect(&pixels);
}

/// The input method would make words of a password. It is asked about each key as long as text events are on, so for a
/// secret text they are on only between a key and its letter.
int Window::State::keepSecret(void* state, SDL_Event* event) {
    const bool isLetter = event->type == SDL_TEXTINPUT;
    if (!isLetter && event->type != SDL_KEYDOWN && event->type != SDL_KEYUP) return 0;
    if (!static_cast<State*>(state)->secret) return 0;
    if (isLetter) event->type = SECRET_LETTER;
    const bool letterFollows = event->type == SDL_KEYDOWN && writes(event->key.keysym);
    SDL_EventState(SDL_TEXTINPUT, letterFollows ? SDL_ENABLE : SDL_DISABLE);
    return 0;
}
