#pragma once
#include "platform/core/Ref.h"

namespace qm {

class Question;

/// Asks whether the player wants to be rid of the buff at this place, and with a yes ends it.
void askRemoveBuff(const Ref<Question>& question, int32_t index);

} // namespace qm
