#pragma once
#include "platform/core/Ref.h"

/// A place for pixels on a texture that many share.
class AtlasSlot : public Object {};
