#pragma once
#include "uikit/component/TextButton.h"

namespace qm {

class BaseList;
class RaceRoomPanel;
class SliderV;
class TextMask;

/// A button that chooses a grade of competitions, such as the masters' grade.
class RaceSelectModeItem : public TextButton {
public:
    using TextButton::TextButton;
    void setSelected(bool on) override; // while selected, the button ignores clicks
};

/// Lets the player choose the grade whose competitions are listed, or all grades. Sends "UI_RACE" with "SELECT_MODE".
class RaceSelectModePanel : public BaseObject {
public:
    explicit RaceSelectModePanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<RaceSelectModeItem> btnAllMode;
    Ref<BaseList> list;
    RECORD(RaceSelectModePanel, (BaseObject), (btnAllMode, list))

protected:
    void built() override;

private:
    void onMode(int index);
    void onAll();
    void choose(int32_t mode);
};

/// A player in the hall of competitions.
class RaceHallItem : public BaseObject {
public:
    explicit RaceHallItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& player) override; // a `PlayerBroadcastInfo`

    Ref<TextField> txtNickName, txtMilitaryRank;
    RECORD(RaceHallItem, (BaseObject), (txtNickName, txtMilitaryRank))
};

/// The players in the hall of competitions. Its user data is a `PlayerBroadcastRe`.
class RaceHallPanel : public BaseObject {
public:
    explicit RaceHallPanel(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& players) override;

    Ref<TextMask> txtTitle;
    Ref<TextField> txtEmpty;
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(RaceHallPanel, (BaseObject), (txtTitle, txtEmpty, list, slider))

protected:
    void built() override;

private:
    void onRow(const Ref<RaceHallItem>& row, int index);
};

/// The list of competitions, the choice of their grade, and the players in the competitions' hall.
class RaceCenterPanel : public BaseObject {
public:
    explicit RaceCenterPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<RaceSelectModePanel> modePanel;
    Ref<RaceRoomPanel> roomPanel;
    Ref<RaceHallPanel> hallPanel;
    RECORD(RaceCenterPanel, (BaseObject), (modePanel, roomPanel, hallPanel))
};

} // namespace qm
