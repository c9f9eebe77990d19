#pragma once
#include "mvc/ui/team/TeamPlayerItemBase.h"

namespace qm {

/// A member in the older list.
class TeamPlayerItem : public TeamPlayerItemBase {
public:
    explicit TeamPlayerItem(const Skin& skin);
    static std::string nameOf(int32_t post);

protected:
    std::string postName(int32_t post) const override { return nameOf(post); }
};

} // namespace qm
