#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class TextButton;
class TopInfoConfig;

/// The rankings of one period, a `TopInfoConfig` as `userData`: five of players, the sixth of clans.
class RankBtns : public BaseObject {
public:
    explicit RankBtns(const Skin& skin) : BaseObject(skin, true, true) {}

    int32_t teamType = 2; // the mode that the clans' button asks for
    void setUserData(const Value& period) override;
    int32_t period() const; // its id; 0 before it is known
    void resetBtns();
    void select(const Ref<TextButton>& ranking); // and the title with it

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
