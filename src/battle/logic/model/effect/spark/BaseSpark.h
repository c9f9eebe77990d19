#pragma once
#include "platform/core/Ref.h"

class Skin;

namespace qm {

/// Gives muzzle flashes their materials, because their skins are loaded without any.
class BaseSpark : public Object {
public:
    virtual void generateSkin(const Ref<Skin>& /*skin*/) {}
};

} // namespace qm
