#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/TextFormat.h"

#include <string_view>

class Bitmap;

/// Clears a bitmap and draws a line of text into it, with its top left at `at`. Returns the text's width. `rim`: width
/// of the letters' black outline in pixels. For a few letters faster than a text field, because it doesn't use the GPU.
double drawLetters(Bitmap& into, std::string_view text, const TextFormat& format, Point at, double rim);
