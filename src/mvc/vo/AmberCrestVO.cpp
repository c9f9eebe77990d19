/*
 * Builds the badge's symbol name from level and flags, then fetches the clip.
 */
#include "mvc/vo/AmberCrestVO.h"

#include "platform/display/skin/Symbols.h"
#include "platform/display/tree/Clip.h"

namespace qm {

std::string AmberCrestVO::assetName() const {
    if (!isAmber || level <= 0) return "";
    // Level 7 with both flags gives "icon.Amber7_high_year".
    return "icon.Amber" + toText(level) + (isHigh ? "_high" : "") + (isYear ? "_year" : "");
}

Ref<Clip> AmberCrestVO::icon() const {
    const std::string name = assetName();
    // Without a name the result is a null Ref, so test it before use.
    return name.empty() ? Ref<Clip>() : Symbols::instance().clip(name);
}

} // namespace qm
