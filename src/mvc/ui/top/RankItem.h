#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
struct TopInfo;
struct TTopInfo;

/// A place in a ranking of players or clans. `index` is the row's index in the whole ranking.
class RankItem : public BaseObject {
public:
    explicit RankItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setData(const TopInfo& player, int index);
    void setTeamData(const TTopInfo& clan, int index);

    Ref<Clip> bg1, bg2;
    Ref<TextField> txtRank, txtName, txtExp, txtTrend;
    Ref<PicContainer> lv;
    Ref<Clip> rankIcon1, rankIcon2, rankIcon3;
    RECORD(RankItem, (BaseObject), (bg1, bg2, txtRank, txtName, txtExp, txtTrend, lv, rankIcon1, rankIcon2, rankIcon3))

protected:
    void built() override;

private:
    void showRank(int32_t rank, int index);
    void showTexts(const std::string& name, const std::string& value, uint32_t colour);
    void showTrend(int32_t trend);
    void showCrest(const TopInfo* player);
    void placeName(bool clan);

    double nameX_ = 0, nameWidth_ = 0; // place of a name that has a badge beside it
    Ref<Clip> crest_;
};

} // namespace qm
