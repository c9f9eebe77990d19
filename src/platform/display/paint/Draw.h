#pragma once
#include "platform/core/Function.h"
#include "platform/core/Geometry.h"
#include "platform/gpu/Quads.h" // Blend

class Bitmap;
class ByteArray;
class DisplayObject;

/// Shows the object in the bitmap as the screen would, text and filters included, its own origin at `offset`. Its place
/// in its parent does not count.
void draw(Bitmap& into, DisplayObject& object, Point offset = {}, Blend blend = Blend::normal);

/// PNG or JPEG by content. Answers on a later turn; empty for anything else.
void decode(const Ref<ByteArray>& bytes, Function<void(Ref<Bitmap>)> done);
