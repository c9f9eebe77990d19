/*
 * Extends the common member row by an identity text and an activity bar, and supplies the post
 * names that the base class asks for while filling itself in.
 */
#pragma once
#include "mvc/ui/team/TeamPlayerItemBase.h"

namespace qm {

class ScaleBar;

/// A member with his activity.
class TeamPlayerItem2 : public TeamPlayerItemBase {
public:
    explicit TeamPlayerItem2(const Skin& skin);
    void setUserData(const Value& member) override;

    Ref<TextField> txtActiveLevel;
    Ref<ScaleBar> barActive;
    RECORD(TeamPlayerItem2, (TeamPlayerItemBase), (txtActiveLevel, barActive))

protected:
    std::string postName(int32_t post) const override;
};

} // namespace qm
