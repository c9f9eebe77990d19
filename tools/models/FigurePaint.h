#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>
#include <vector>

class Sources;
struct SurfacePatch;

/// Paints the texture of a figure or of something worn, with folds, seams, faces and baked light. First packs the
/// patches (the sides of tubes, unrolled flat) into the texture. `colours`: name of a "colours" block in the sources.
/// `face`: name of a "face" block to use instead of the one that the patches name, or "".
Pixels paintFigure(const Sources& sources, const std::string& colours, const std::vector<SurfacePatch*>& patches,
                   int side, const std::string& face = "");
