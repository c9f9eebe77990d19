#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
class TopInfoConfig;

/// The buttons that open the rankings of one period: five of players, the sixth of clans. Their user data is a
/// `TopInfoConfig`.
class RankBtns : public BaseObject {
public:
    explicit RankBtns(const Skin& skin) : BaseObject(skin, true, true) {}

    int32_t teamType = 2; // clan ranking that `btn5` opens: 2 for squads of six, 1 for squads of three
    void setUserData(const Value& period) override;
    int32_t period() const; // the period's id; 0 until it is set
    void resetBtns();
    void select(const Ref<TextButton>& ranking); // selects the title button, too

    Ref<TextButton> btnTitle, btn0, btn1, btn2, btn3, btn4, btn5;
    RECORD(RankBtns, (BaseObject), (btnTitle, btn0, btn1, btn2, btn3, btn4, btn5))

protected:
    void built() override;

private:
    std::vector<Ref<TextButton>> rankings() const { return {btn0, btn1, btn2, btn3, btn4, btn5}; }
    void onTitle();
    void onRanking(int which);
    void askPlayers(int32_t category, const Ref<TextButton>& ranking);
    void askClans();

    Ref<TopInfoConfig> period_;
};

} // namespace qm
