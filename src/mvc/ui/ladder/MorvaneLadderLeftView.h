#pragma once
#include "mvc/ui/ladder/ILadderLeftView.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

class MorvaneLadderLeftTopView;

/// The ladder's ranking, shown beside the ladder page of the channel list.
class MorvaneLadderLeftView : public Sprite, public ILadderLeftView {
public:
    MorvaneLadderLeftView();
    void destroy() override;
    void setTopData(const List<Ref<GldTInf>>& v) override;

    const Ref<MorvaneLadderLeftTopView> topView;
};

} // namespace qm
