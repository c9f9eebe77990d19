#pragma once
#include "platform/core/Function.h"
#include "platform/core/Geometry.h"
#include "platform/gpu/Quads.h" // Blend

class Bitmap;
class ByteArray;
class DisplayObject;

/// Draws an object into a bitmap as on the screen, with text and filters, and with its origin at `offset`. Its position
/// in its parent is ignored.
void draw(Bitmap& into, DisplayObject& object, Point offset = {}, Blend blend = Blend::normal);

/// Decodes PNG or JPEG data, recognised by its content. Calls `done` later from the event loop, with null if the data
/// is neither.
void decode(const Ref<ByteArray>& bytes, Function<void(Ref<Bitmap>)> done);
