/*
 * Shows a character model with its weapon and adornments, and the player's buffs. initData() works
 * out the adornments once and stores them; refreshRole() then builds the figure from them, and can
 * be called again whenever the weapon changes.
 */
#include "mvc/ui/ladder/MorvaneLadderTopLeftView.h"

#include "battle/render/assets/Model3DViewUtil.h"
#include "config/roleEquip/RoleEquipConfig.h"
#include "mvc/ui/common/components/ModelView.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/info/BuffList.h"

namespace qm {

RECORD_TABLE(MorvaneLadderTopLeftView)

void MorvaneLadderTopLeftView::initData(int32_t roleID, const std::string& weaponID,
                                        const std::vector<int32_t>& adors) {
    constexpr int32_t side = 1;
    // Stored before refreshRole(), which reads them.
    adornments_ = RoleEquipConfig::getAdornments(adors, roleID, side);
    refreshRole(roleID, weaponID);
    showBuff();
}

void MorvaneLadderTopLeftView::refreshRole(int32_t roleID, const std::string& weaponID) {
    constexpr int32_t size = 250;
    constexpr double distance = 170, scale = 0.9, left = 10 * places::SCALE, top = 20 * places::SCALE;
    // The figure is not altered but replaced, so the old one has to leave first or both would be
    // on show.
    if (figure_) figure_->leaveParent();
    figure_ = make<ModelView>(Model3DViewUtil::CHARACTER, toText(roleID), size, size, distance, scale);
    figure_->pointer = figure_->childPointer = false;
    figure_->model->setChaWeaponId(weaponID);
    figure_->model->setAdornments(List<int32_t>::of(adornments_));
    figure_->setPosition(left, top);
    add(figure_);
}

void MorvaneLadderTopLeftView::showBuff() { buffList->showBuff(); }

void MorvaneLadderTopLeftView::destroy() {
    // The figure may be missing if no role was ever shown.
    if (figure_) figure_->leaveParent();
    figure_ = nullptr;
    BaseObject::destroy();
}

} // namespace qm
