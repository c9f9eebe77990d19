#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class ShootAwardVO;

/// A prize on the board of the shooting range.
class ShootingItem : public BaseObject {
public:
    explicit ShootingItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<PicContainer> bg;
    Ref<TextField> txtName; // stays empty, since a tip shows the name
    Ref<Clip> glowBg;

    void setUserData(const Value& award) override;
    const Ref<ShootAwardVO>& awardVO() const { return award_; }
    bool selected() const override { return glowBg->visible(); }
    void setSelected(bool on) override { glowBg->setVisible(on); }
    bool isNew() const { return isNew_; }
    void setIsNew(bool on);

    RECORD(ShootingItem, (BaseObject), (bg, txtName, glowBg))

protected:
    void built() override;

private:
    Ref<ShootAwardVO> award_;
    Ref<Sprite> badge_;
    bool isNew_ = false;
};

/// The board of the shooting range: sixteen prizes in a ring, of which one glows.
class ShootRotary : public BaseObject {
public:
    static constexpr int32_t SLOTS = 16;
    explicit ShootRotary(const Skin& skin) : BaseObject(skin) {}

    void setUserData(const Value& awards) override; // list of the prizes, by their places
    int32_t selectedIndex() const { return selectedIndex_; }
    void setSelectedIndex(int32_t index); // -1: none

protected:
    void built() override;

private:
    void light(bool on);

    std::vector<Ref<ShootingItem>> items_;
    int32_t selectedIndex_ = -1;
};

} // namespace qm
