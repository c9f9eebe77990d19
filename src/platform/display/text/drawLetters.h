#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/TextFormat.h"

#include <string_view>

class Bitmap;

/// Clears a bitmap and draws a line of text into it, with its top left at `at`. Returns the text's width. `rim`: width
/// of the letters' black outline in pixels. For short texts, this is faster than a text field, which needs the GPU.
double drawLetters(Bitmap& into, std::string_view text, const TextFormat& format, Point at, double rim);
