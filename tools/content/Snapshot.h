#pragma once
#include "tools/content/SkinSources.h"

class Bitmap;

struct SnapshotOptions {
    bool names = false; // draws boxes and names of the parts over the skin
    int frame = 1;
    uint32_t ground = 0x2A3138; // 0: transparent
};

/// Draws a skin with its sample texts and rows. Null if it has no size.
Ref<Bitmap> snapshot(SkinSources& sources, const std::string& name, const SnapshotOptions& options = {});
void savePng(const Bitmap& bitmap, const std::filesystem::path& file);
