#pragma once
#include "platform/core/Ref.h"

class Skin;

namespace qm {

/// Gives muzzle fire its look: its skins come without one.
class BaseSpark : public Object {
public:
    virtual void generateSkin(const Ref<Skin>& /*skin*/) {}
};

} // namespace qm
