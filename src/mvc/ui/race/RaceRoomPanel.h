#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

#include <set>

class Timer;

namespace qm {

class BaseList;
class RaceEvent;
class RaceInfoVO;
class SliderV;
struct CmpDt;

/// A row of the competitions' list: the heading of a group, or one of the competitions below it. A click on a heading
/// sends "CTRL_LIST", on a competition "UI_RACE" with "CLICK_ROOM_ITEM".
class RaceRoomItem : public BaseObject {
public:
    static constexpr int32_t HEAD = 1, DETAIL = 2;
    explicit RaceRoomItem(const Skin& skin) : BaseObject(skin, true, true) {}

    // --- Set in this order ---------------------------------------------------------------------------------------
    void setFlag(int32_t flag, bool isOpen);
    void setUserData(const Value& race) override; // clears the state
    void setState(const Ref<CmpDt>& state);
    const Ref<CmpDt>& state() const { return state_; }
    void onApplySuccess();

    void setSelected(bool on) override;
    bool selected() const override { return selected_; }

    Ref<Clip> uiGround, uiArrow;
    Ref<BaseObject> itemBg;
    Ref<TextField> txtRoomName, txtBeginTime, txtApplyNum, txtStatus;
    RECORD(RaceRoomItem, (BaseObject), (uiGround, uiArrow, itemBg, txtRoomName, txtBeginTime, txtApplyNum, txtStatus))

protected:
    void built() override;

private:
    void onClick();

    Ref<RaceInfoVO> race_;
    Ref<CmpDt> state_;
    int32_t flag_ = HEAD;
    bool selected_ = false;
};

/// Today's competitions that are still to come, in groups that a click opens and closes.
class RaceRoomPanel : public BaseObject {
public:
    explicit RaceRoomPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    void setRoomState(const List<Ref<CmpDt>>& states);
    void setRaceMode(int32_t id); // a grade; 0: all grades
    void onApplySuccess(int32_t id);
    bool inShow(int32_t id) const;
    void destroy() override;

    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<TextField> txtEmpty;
    RECORD(RaceRoomPanel, (BaseObject), (list, slider, txtEmpty))

protected:
    void built() override;

private:
    using Races = std::vector<Ref<RaceInfoVO>>;
    struct Row {
        Ref<RaceInfoVO> race;
        int32_t flag;
        bool isOpen;
    };

    bool isListed(const RaceInfoVO& race) const;
    void choose();
    Ref<CmpDt> stateOf(int32_t race) const;
    void arrange();
    void render();
    void onRow(const Ref<RaceRoomItem>& row, int index);
    void onGroup(RaceEvent& event);
    void onTick();

    int32_t mode_ = 0;
    Races shown_;                                // what is listed
    std::set<std::pair<int32_t, int32_t>> open_; // unfolded groups: grade, and group within the grade
    std::vector<Row> rows_;
    List<Ref<CmpDt>> states_; // null until the server has sent them
    Ref<Timer> timer_;
};

} // namespace qm
