#pragma once
#include "platform/display/tree/Sprite.h"

class TextField;

namespace qm {

/// The bar while the program itself is loaded.
class PackageProgress : public Sprite {
public:
    PackageProgress();
    void show(double loaded, double total);
    void centre(const Ref<Stage>& stage);

private:
    Ref<Sprite> fill_;
    Ref<TextField> text_;
};

} // namespace qm
