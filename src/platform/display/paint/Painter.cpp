#include "platform/display/paint/Painter.h"
#include "platform/display/tree/Graphics.h"

void Painter::bitmap(Raster&, const Bitmap&) {}
void Graphics::paint(Painter&) {}
