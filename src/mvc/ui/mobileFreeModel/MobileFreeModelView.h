#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class ChannelItemView;
class RecommentItem;
class TextButton;
struct ChannelInfo;

/// The free and the infection channels, and a recommended weapon.
class MobileFreeModelView : public BaseObject {
public:
    static constexpr std::string_view viewName = "MobileFreeModelView";
    MobileFreeModelView() : BaseObject("ui.mobile.freeModelView", true, true) {}

    // `his`: the channels of one kind, in the server's order. The view hides the buttons for which there is no channel.
    void setFreeModel(const List<Ref<ChannelInfo>>& his);
    void setEvilModel(const List<Ref<ChannelInfo>>& his);

    Ref<ChannelItemView> freeModel0, freeModel1, freeModel2, freeModel3, freeModel4, freeModel5;
    Ref<ChannelItemView> evilModel0, evilModel1, evilModel2, evilModel3, evilModel4, evilModel5;
    Ref<TextField> freeModelTitle, evilModelTitle;
    Ref<TextButton> freeRecommend, evilRecommend;
    Ref<RecommentItem> recommendItem0, recommendItem1, recommendItem2; // only the first one is in use
    RECORD(MobileFreeModelView, (BaseObject),
           (freeModel0, freeModel1, freeModel2, freeModel3, freeModel4, freeModel5, evilModel0, evilModel1, evilModel2,
            evilModel3, evilModel4, evilModel5, freeModelTitle, evilModelTitle, freeRecommend, evilRecommend,
            recommendItem0, recommendItem1, recommendItem2))

protected:
    void built() override;

private:
    void onFreeRecommend();
    void onEvilRecommend();
    void recommend(const std::string& id);
};

} // namespace qm
