#pragma once
#include "platform/display/skin/SkinLayout.h"

#include <functional>

class Bitmap;

/// Creates display objects from laid-out skins.
struct SkinMaker {
    std::function<Ref<Bitmap>(std::string_view)> picture;
    std::function<void(const Ref<Clip>&)> made; // called for each clip with several frames

    Ref<Clip> clip(const SkinPart& part) const;

private:
    Ref<DisplayObject> object(const SkinPart& part) const;
    Ref<DisplayObject> text(const SkinPart& part) const;
};
