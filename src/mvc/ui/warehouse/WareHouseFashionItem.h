#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class EquipmentVO;
class PicContainer;

/// The place for an adornment of one type: shows what the character wears there, or an outline of what belongs there. A
/// click takes the adornment off.
class WareHouseFashionItem : public BaseObject {
public:
    explicit WareHouseFashionItem(const Skin& skin) : BaseObject(skin, true, true) {}

    void init(const std::string& label, int32_t type);
    int32_t type() const { return type_; }
    void addFashion(const Ref<EquipmentVO>& item);
    void removeFashion();

    Ref<PicContainer> img;
    Ref<TextField> txtName;
    Ref<Clip> bwMc; // outlines
    Ref<Sprite> iconTimeout;
    RECORD(WareHouseFashionItem, (BaseObject), (img, txtName, bwMc, iconTimeout))

protected:
    using BaseObject::init;
    void built() override;

private:
    void onClick();

    std::string label_;
    int32_t type_ = 0;
    Ref<EquipmentVO> item_;
};

} // namespace qm
