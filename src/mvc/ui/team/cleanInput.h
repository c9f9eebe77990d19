#pragma once
#include "config/ShieldConfig.h"
#include "platform/display/tree/TextField.h"

namespace qm {

/// Makes the field an input whose text loses forbidden words and markup as it is typed. A view's handler may hear
/// "change" as well.
inline void takeCleanText(const Ref<TextField>& input, int longest) {
    input->setEditable(true);
    input->setSelectable(true);
    input->setMaxChars(longest);
    input->addEventListener("change", guarded(input.get(), [input = input.get()] {
                                const std::string typed = input->text(), clean = ShieldConfig::replace(typed);
                                if (clean != typed) input->setText(clean); // only then, because it moves the caret
                            }));
}

} // namespace qm
