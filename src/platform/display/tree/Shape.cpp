/*
 * Passes each change of its drawing on as a size change.
 */
#include "platform/display/tree/Shape.h"

Shape::Shape() : graphics_([this] { sizeChanged(); }) {}
