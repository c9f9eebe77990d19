#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

class Sources;
struct SurfacePatch;

/// The texture of a figure or of what one wears: each patch in its stuff, with folds, seams and faces, and with the light that
/// reaches it. `colours` names a block of the sources, `face` the one that takes the place of a drawn one. The patches get their
/// places in it.
Pixels paintFigure(const Sources& sources, const std::string& colours, const std::vector<SurfacePatch*>& patches,
                   int side, const std::string& face = "");
