#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ScaleBar;
class TextButton;
struct TIfR;

/// The own clan: name, level, members, announcement. Its user data is a `TIfR`.
class TeamInfoView2 : public BaseObject {
public:
    explicit TeamInfoView2(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& detail) override;
    void setPost(int32_t post); // the player's: which buttons there are

    Ref<TextField> txtTitle, txtLevel, txtMemberT, txtMember, txtScaleT, txtScale, txtAnnounce;
    Ref<ScaleBar> barLevel;
    Ref<BaseObject> pointer; // how far the clan can get today
    Ref<TextButton> btnAnnounce, btnExtend;
    RECORD(TeamInfoView2, (BaseObject),
           (txtTitle, txtLevel, txtMemberT, txtMember, txtScaleT, txtScale, txtAnnounce, barLevel, pointer, btnAnnounce,
            btnExtend))

protected:
    void built() override;

private:
    void showLevel(const TIfR& clan);

    Ref<TIfR> _detail;
    int32_t _post = 0;
    double _barWidth = 0;
};

} // namespace qm
