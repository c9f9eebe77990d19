#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PersonGradeInfoView;
class PersonStaticsInfoView;
class PicContainer;
class PlayerVO;
class TextButton;
class TextTab;
struct BattleRecord;

/// A player's profile: the career, and the recent battles once the server has sent them.
class MobilePersonView : public BaseObject {
public:
    static constexpr std::string_view viewName = "MobilePersonView";
    MobilePersonView() : BaseObject("ui.mobile.personView", true, true) {}

    Ref<TextField> title, personName;
    Ref<TextTab> toptab;
    Ref<TextButton> vipButton;
    Ref<PicContainer> vipPic;
    Ref<Button> closeButton;
    Ref<PersonStaticsInfoView> staticInfo;
    Ref<PersonGradeInfoView> gradeInfo;

    void setData(const Ref<PlayerVO>& player);
    /// The new records appear when their tab is chosen the next time.
    void setGradeInfo(const List<Ref<BattleRecord>>& records) { records_ = records; }

    RECORD(MobilePersonView, (BaseObject),
           (title, personName, toptab, vipButton, vipPic, closeButton, staticInfo, gradeInfo))

protected:
    void built() override;

private:
    void onTab(int index);

    Ref<PlayerVO> player_;
    List<Ref<BattleRecord>> records_;
};

} // namespace qm
