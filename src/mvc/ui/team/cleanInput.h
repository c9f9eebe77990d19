#pragma once
#include "config/ShieldConfig.h"
#include "platform/display/tree/TextField.h"

namespace qm {

/// Makes the field an input that removes forbidden words and markup while the player types. The view may add
/// listeners of its own to the field's "change".
inline void takeCleanText(const Ref<TextField>& input, int longest) {
    input->setEditable(true);
    input->setSelectable(true);
    input->setMaxChars(longest);
    input->addEventListener("change", guarded(input.get(), [input = input.get()] {
                                const std::string typed = input->text(), clean = ShieldConfig::replace(typed);
                                if (clean != typed) input->setText(clean); // only if changed: this moves the caret
                            }));
}

} // namespace qm
