/*
 * Translates a key in two attempts: first by the key code that the current layout gives it, then,
 * if that has no translation, by the key's place on an English keyboard. Both attempts go through
 * the same lookup, which computes runs of consecutive codes and searches a table for the rest.
 * Nothing here keeps state, and 0 means that neither attempt knew the key.
 */
#include "platform/display/input/KeyCodes.h"

#include <algorithm>
#include <array>
#include <SDL2/SDL_keycode.h>
#include <string_view>
#include <utility>

namespace {
constexpr auto others = std::to_array<std::pair<int, int>>({
    {SDLK_BACKSPACE, Keys::BACKSPACE},
    {SDLK_TAB, Keys::TAB},
    {SDLK_RETURN, Keys::ENTER},
    {SDLK_KP_ENTER, Keys::ENTER},
    {SDLK_LSHIFT, Keys::SHIFT},
    {SDLK_RSHIFT, Keys::SHIFT},
    {SDLK_LCTRL, Keys::CTRL},
    {SDLK_RCTRL, Keys::CTRL},
    {SDLK_LALT, Keys::ALT},
    {SDLK_RALT, Keys::ALT},
    {SDLK_CAPSLOCK, Keys::CAPS_LOCK},
    {SDLK_ESCAPE, Keys::ESCAPE},
    {SDLK_SPACE, Keys::SPACE},
    {SDLK_PAGEUP, Keys::PAGE_UP},
    {SDLK_PAGEDOWN, Keys::PAGE_DOWN},
    {SDLK_END, Keys::END},
    {SDLK_HOME, Keys::HOME},
    {SDLK_LEFT, Keys::LEFT},
    {SDLK_UP, Keys::UP},
    {SDLK_RIGHT, Keys::RIGHT},
    {SDLK_DOWN, Keys::DOWN},
    {SDLK_INSERT, Keys::INSERT},
    {SDLK_DELETE, Keys::DELETE},
    {SDLK_SEMICOLON, 186},
    {SDLK_EQUALS, 187},
    {SDLK_COMMA, 188},
    {SDLK_MINUS, 189},
    {SDLK_PERIOD, 190},
    {SDLK_SLASH, 191},
    {SDLK_BACKQUOTE, 192},
    {SDLK_LEFTBRACKET, 219},
    {SDLK_BACKSLASH, 220},
    {SDLK_RIGHTBRACKET, 221},
    {SDLK_QUOTE, 222},
    {SDLK_KP_0, 96},
    {SDLK_KP_MULTIPLY, 106},
    {SDLK_KP_PLUS, 107},
    {SDLK_KP_MINUS, 109},
    {SDLK_KP_PERIOD, 110},
    {SDLK_KP_DIVIDE, 111},
    {SDLK_APPLICATION, Keys::MENU},
    {SDLK_MENU, Keys::MENU},
    {SDLK_AC_BACK, Keys::BACK},
    {SDLK_AC_SEARCH, Keys::SEARCH},
});

/// What the keys write on an English keyboard, in the order of their scan codes.
constexpr std::string_view english = "abcdefghijklmnopqrstuvwxyz1234567890\r\x1B\b\t -=[]\\#;'`,./";

int codeOf(int key) {
    if (key >= SDLK_a && key <= SDLK_z) return key - SDLK_a + 'A';
    if (key >= SDLK_0 && key <= SDLK_9) return key;
    if (key >= SDLK_F1 && key <= SDLK_F12) return key - SDLK_F1 + Keys::F1;
    // The keypad's 0 isn't part of this run, because SDL numbers it after the 9. The table has it
    // as 96, just below the 97 for the 1.
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return key - SDLK_KP_1 + 97;
    auto found = std::find_if(others.begin(), others.end(), [key](auto& pair) { return pair.first == key; });
    return found == others.end() ? 0 : found->second;
}
} // namespace

int Keys::fromWindow(int key, int place) {
    const int code = codeOf(key), index = place - SDL_SCANCODE_A;
    // A Cyrillic key with code 1081 at scan code 20 has no code of its own, so index 16 picks 'q',
    // which gives 81. Places outside the string stay 0.
    if (code != 0 || index < 0 || index >= static_cast<int>(english.size())) return code;
    return codeOf(english[static_cast<size_t>(index)]);
}
