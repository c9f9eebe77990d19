#pragma once

/// Codes of the keys that the platform itself acts on. Letters and digits have their ASCII codes, letters as capitals.
namespace Keys {
constexpr int BACKSPACE = 8, TAB = 9, ENTER = 13, SHIFT = 16, CTRL = 17, ALT = 18, CAPS_LOCK = 20, ESCAPE = 27;
constexpr int SPACE = 32, PAGE_UP = 33, PAGE_DOWN = 34, END = 35, HOME = 36;
constexpr int LEFT = 37, UP = 38, RIGHT = 39, DOWN = 40, INSERT = 45, DELETE = 46;
constexpr int F1 = 112;
constexpr int MENU = 16777234, BACK = 16777238, SEARCH = 16777247;

/// Converts the window system's key code to the codes used here; 0 for unknown keys. A key that writes no Latin letter
/// is known by its place, as a scan code.
int fromWindow(int windowKey, int place);
} // namespace Keys
