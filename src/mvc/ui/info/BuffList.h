#pragma once
#include "uikit/component/BaseList.h"

namespace qm {

class BuffItem;

/// The player's own buffs, each in a tile of the skin. The list updates itself when their number changes; after any
/// other change, call `showBuff`.
class BuffList : public BaseList {
public:
    explicit BuffList(const Skin& skin = {}) : BaseList(skin) {}

    void showBuff();
    void advance() override;

protected:
    void built() override;

private:
    void onPlace(const Ref<BuffItem>& place, int index);
    int shown_ = 0;
};

} // namespace qm
