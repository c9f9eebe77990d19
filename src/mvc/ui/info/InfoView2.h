#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class BuffList;
class Button;
class DropList2;
class ModelView;
class PicContainer;
class PlayerHistoryItem;
class PlayerVO;
class Progress;
class SliderV;
class TextMask;
struct BattleRecord;

/// A player's profile: his figure, level, career and recent battles. In his own profile he also chooses his
/// title and sees his buffs, whose tiles send "REMOVE" (`BuffEvent`).
class InfoView2 : public BaseObject {
public:
    static constexpr const char *CLOSE = "CLOSE", *TITLE_SET = "TITLE_SET";
    InfoView2(const Ref<PlayerVO>& player, const std::string& weapon); // the weapon in the figure's hands
    ~InfoView2() override;

    std::string current_title; // the title chosen last, as a language key; "" for none

    void setHistorys(const List<Ref<BattleRecord>>& battles);
    void showBuff();

    Ref<Button> btnClose, btnLevel;
    Ref<DropList2> dropChar, dropTitle;
    Ref<BuffList> buffList;
    Ref<BaseList> list;
    Ref<SliderV> scrollBar;
    Ref<Progress> barLv;
    Ref<PicContainer> iconLv;
    Ref<TextMask> txtTitle;
    Ref<Sprite> role; // the background of the figure
    Ref<TextField> txtName, txtTeam, txtLv, txtProgress, txtHistory, txtDataT, txtModeT, txtModeT2, txtKillT2, txtWinT2,
        txtWinRateT2;
    Ref<TextField> txtKillT, txtKill, txtDeadT, txtDead, txtKillRateT, txtKillRate, txtWinT, txtWin, txtFailT, txtFail,
        txtWinRateT, txtWinRate, txtBombKillT, txtBombKill, txtKnifeKillT, txtKnifeKill, txtCritT, txtCrit, txtHitHeadT,
        txtHitHead;
    RECORD(InfoView2, (BaseObject),
           (btnClose, btnLevel, dropChar, dropTitle, buffList, list, scrollBar, barLv, iconLv, txtTitle, role, txtName,
            txtTeam, txtLv, txtProgress, txtHistory, txtDataT, txtModeT, txtModeT2, txtKillT2, txtWinT2, txtWinRateT2,
            txtKillT, txtKill, txtDeadT, txtDead, txtKillRateT, txtKillRate, txtWinT, txtWin, txtFailT, txtFail,
            txtWinRateT, txtWinRate, txtBombKillT, txtBombKill, txtKnifeKillT, txtKnifeKill, txtCritT, txtCrit,
            txtHitHeadT, txtHitHead))

protected:
    void built() override;

private:
    bool isOwn() const;
    void showRole();
    void showWho();
    void showLevel();
    void showData();
    void showTitle();
    void onTitle(int entry);
    void onRow(const Ref<PlayerHistoryItem>& row, int index);

    Ref<PlayerVO> player_;
    std::string weapon_;
    Ref<ModelView> figure_;
    List<Ref<BattleRecord>> battles_;
};

} // namespace qm
