#pragma once
#include "uikit/component/GlowButton.h"

namespace qm {

class PicContainer;
class RoomVO;

/// A row in a hall's list of rooms. Sends an event when the pointer enters it, and another on a double click.
class MorvaneHallItem : public GlowButton {
public:
    explicit MorvaneHallItem(const Skin& skin) : GlowButton(skin, true, true) {}
    void setData(const Ref<RoomVO>& room, int32_t index);
    void setSelected(bool on) override;
    void destroy() override;

    Ref<TextField> txtIndex, txtName, txtMode, txtMap, txtNum, txtState;
    Ref<PicContainer> flag, allow; // icons: has a password; can't be joined during a battle
    /// Marks. `balance1`: the sides are kept balanced; each of the others shows the only kind of weapon allowed.
    Ref<Sprite> dao, shoulei, juji, shouqiang, balance1;
    Ref<Sprite> chosen;
    RECORD(MorvaneHallItem, (BaseObject),
           (txtIndex, txtName, txtMode, txtMap, txtNum, txtState, flag, allow, dao, shoulei, juji, shouqiang, balance1,
            chosen))

protected:
    void built() override;

private:
    void showMarks();
    void showState();
    void showName();
    void onHover();
    void onOut();
    void onDoubleClick();

    Ref<RoomVO> room_;
    int32_t index_ = -1;
    bool isUnderPointer_ = false;
    Ref<PicContainer> member_;  // the owner's VIP icon
    Ref<BaseObject> wholeName_; // covers a truncated name, to show the whole one as a tip
    double nameX_ = 0, nameWidth_ = 0;
};

} // namespace qm
