#pragma once
#include "platform/core/List.h"
#include "uikit/component/BaseObject.h"

#include <array>

class Timer;

namespace qm {

class BaseList;
class BattleResultVo;
class BitmapTextField;
class Button;
class LevelUpView;
class PicContainer;
class TextButton;
struct PlayerName;

/// A bar that shows a number as up to six parts side by side, with the total.
class MulColorBar : public BaseObject {
public:
    explicit MulColorBar(const Skin& skin) : BaseObject(skin, false, true) {}
    void setNum(int32_t num0, int32_t num1, int32_t num2, int32_t num3, int32_t num4, int32_t num5, int32_t total);
    void setOneNum(int32_t n); // a single part, whose colour tells a gain from a loss

    Ref<BaseObject> bg, bar0, bar1, bar2, bar3, bar4, bar5;
    Ref<TextField> txt0, txt1, txt2, txt3, txt4, txt5, txtTotal;
    RECORD(MulColorBar, (BaseObject),
           (bg, bar0, bar1, bar2, bar3, bar4, bar5, txt0, txt1, txt2, txt3, txt4, txt5, txtTotal))
};

/// A player's row in the result of a ladder match.
class BattleResultItem2 : public BaseObject {
public:
    explicit BattleResultItem2(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& record) override; // null shows an empty row
    void setTitle(const Ref<PlayerName>& mvp, const Ref<PlayerName>& ace, const Ref<PlayerName>& tls);
    const Ref<BattleResultVo>& resultVo() const { return result_; }

    Ref<BaseObject> bg, iconMVP, iconACE, iconTLS;
    Ref<TextField> txtRank, txtName, txtTeam, txtKill, txtDead, txtAssist;
    Ref<PicContainer> iconVip, iconLadder, iconLevel;
    Ref<Button> btnAddFriend;
    RECORD(BattleResultItem2, (BaseObject),
           (bg, iconMVP, iconACE, iconTLS, txtRank, txtName, txtTeam, txtKill, txtDead, txtAssist, iconVip, iconLadder,
            iconLevel, btnAddFriend))

protected:
    void built() override;

private:
    void clear();
    void showTeam(const std::string& team);
    void showLadder(const BattleResultVo& row);
    void onAddFriend();

    Ref<BattleResultVo> result_;
    Ref<BaseObject> teamArea_; // lies over `txtTeam`, with the clan's full name as a tip
};

/// The result of a ladder match: who won, both sides' players, and what the player gained from each source.
class BattleResultView2 : public BaseObject {
public:
    BattleResultView2();
    using Rows = List<Ref<BattleResultVo>>;
    void showLadderResult(const Ref<BattleResultVo>& battleVo, const Rows& leftArr, const Rows& rightArr,
                          int32_t topKillCount, int32_t bottomKillCount);
    double width() const override; // fixed, whatever the view contains
    void destroy() override;

    Ref<BaseList> list0, list1;
    Ref<TextButton> btnClose, txtRankT, txtTitleT, txtLevelT, txtTeamT, txtNameT, txtScoreT;
    Ref<MulColorBar> bar0, bar1, bar2;
    Ref<TextField> txtBar0, txtBar1, txtBar2;
    Ref<TextField> txtBonusBase, txtBonusVip, txtBonusRandom, txtBonusRank, txtBonusBuff, txtBonusAct;
    Ref<BaseObject> txtWin, txtDraw, txtTitle, txtMode, bgRevenge, bgConquer;
    Ref<BitmapTextField> txtScore0, txtScore1;
    RECORD(BattleResultView2, (BaseObject),
           (list0, list1, btnClose, txtRankT, txtTitleT, txtLevelT, txtTeamT, txtNameT, txtScoreT, bar0, bar1, bar2,
            txtBar0, txtBar1, txtBar2, txtBonusBase, txtBonusVip, txtBonusRandom, txtBonusRank, txtBonusBuff,
            txtBonusAct, txtWin, txtDraw, txtTitle, txtMode, bgRevenge, bgConquer, txtScore0, txtScore1))

protected:
    void built() override;

private:
    void onRow(const Ref<BattleResultItem2>& row, const Rows& side, int index) const;
    void onRow0(const Ref<BattleResultItem2>& row, int index) { onRow(row, leftArr_, index); }
    void onRow1(const Ref<BattleResultItem2>& row, int index) { onRow(row, rightArr_, index); }
    void showOutcome();
    void showGains();
    void checkUnlock() const;
    void showLevelUp();

    Ref<BattleResultVo> battleVo_;
    Rows leftArr_, rightArr_;
    Ref<LevelUpView> levelUp_;
    Ref<Timer> levelUpTimer_;
};

} // namespace qm
