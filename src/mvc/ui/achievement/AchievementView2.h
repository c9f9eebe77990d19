#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ScrollListV;
class TextButton;
struct Achi;

/// The achievements by category, with the player's progress as of opening the view. Sends "close".
class AchievementView2 : public BaseObject {
public:
    explicit AchievementView2(const HashMap<Ref<Achi>>& progress)
        : BaseObject("ui.AchievementView", true, true), progress_(progress) {}

    Ref<TextButton> btnTitle;
    Ref<TextField> txtAchieveT, txtAchieve;   // how many the player has
    Ref<TextField> txtAchPointT, txtAchPoint; // the points for them
    Ref<Button> btnClose;
    Ref<ScrollListV> achTitleList, achList; // categories, and the achievements of the chosen one

    double height() const override; // doesn't depend on the lists' lengths
    void dispose();

    RECORD(AchievementView2, (BaseObject),
           (btnTitle, txtAchieveT, txtAchieve, txtAchPointT, txtAchPoint, btnClose, achTitleList, achList))

protected:
    void built() override;

private:
    void showType(int index);

    HashMap<Ref<Achi>> progress_;
};

} // namespace qm
