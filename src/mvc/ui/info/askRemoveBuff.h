#pragma once
#include "platform/core/Ref.h"

namespace qm {

class Question;

/// Asks the player whether to remove his buff at `index`, and removes it if he agrees.
void askRemoveBuff(const Ref<Question>& question, int32_t index);

} // namespace qm
