#pragma once
#include "platform/core/Geometry.h"
#include "platform/display/tree/TextFormat.h"

#include <string_view>

class Bitmap;

/// Puts a line of text with a black rim into a clear bitmap, its top left at that place; gives the text's width. Faster
/// than a text field for a few letters: the GPU has no part in it.
double drawLetters(Bitmap& into, std::string_view text, const TextFormat& format, Point at, double rim);
