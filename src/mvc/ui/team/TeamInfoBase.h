#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
struct TIfR;

/// The own clan: name, members, places, announcement, and what the player may do with it. Its user data is a `TIfR`.
class TeamInfoBase : public BaseObject {
public:
    explicit TeamInfoBase(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setUserData(const Value& detail) override;
    void setPost(int32_t post); // the player's post, which decides what buttons there are

    Ref<TextField> txtTitle, txtMemberT, txtMember, txtScaleT, txtScale, txtAnnounce;
    Ref<TextButton> btnAnnounce, btnExtend;
    RECORD(TeamInfoBase, (BaseObject),
           (txtTitle, txtMemberT, txtMember, txtScaleT, txtScale, txtAnnounce, btnAnnounce, btnExtend))

protected:
    void built() override;
    /// Whether the post has the right, a `RIGHT_...` of `TeamDutyConfig`.
    virtual bool allows(int32_t post, int32_t right) const = 0;

private:
    Ref<TIfR> _detail;
    int32_t _post = 0;
};

} // namespace qm
