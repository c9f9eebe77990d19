#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BuffList;
class ModelView;

/// The left part of the screens on which players wait for a match: a live picture of the player's own character, and
/// his buffs. A click on a buff sends a bubbling `BuffEvent` "REMOVE".
class MorvaneLadderTopLeftView : public BaseObject {
public:
    explicit MorvaneLadderTopLeftView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(int32_t roleID, const std::string& weaponID, const std::vector<int32_t>& adors);
    void refreshRole(int32_t roleID, const std::string& weaponID); // keeps the adornments
    void showBuff();
    void destroy() override;

    Ref<BuffList> buffList;
    RECORD(MorvaneLadderTopLeftView, (BaseObject), (buffList))

private:
    std::vector<int32_t> adornments_;
    Ref<ModelView> figure_;
};

} // namespace qm
