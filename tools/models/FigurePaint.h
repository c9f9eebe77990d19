#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

class Sources;
struct SurfacePatch;

/// Paints the texture of a figure or of something worn: materials with folds and seams, faces, and baked light. First
/// it gives each patch (the unrolled side of a tube) its place in the texture. `colours` names a "colours" block of the
/// sources, `face` a "face" block that replaces the one named by the patches.
Pixels paintFigure(const Sources& sources, const std::string& colours, const std::vector<SurfacePatch*>& patches,
                   int side, const std::string& face = "");
