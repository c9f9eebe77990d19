#pragma once
#include "tools/content/SkinSources.h"

class Bitmap;

struct SnapshotOptions {
    bool names = false; // boxes and names over it
    int frame = 1;
    uint32_t ground = 0x2A3138; // 0: transparent
};

/// What a skin looks like, with its sample texts and rows. Empty for one without a size.
Ref<Bitmap> snapshot(SkinSources& sources, const std::string& name, const SnapshotOptions& options = {});
void savePng(const Bitmap& bitmap, const std::filesystem::path& file);
