/*
 * Splits the challenge list into a popup and its rows. The popup takes the server's answer and
 * passes the entries on; a row draws one stage and sends an event when its button is pressed.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class ChallengeLevel;
class PicContainer;
class ScrollListV;
class TextButton;
class TextMaskButton;
struct ChlgStaR;

/// A challenge stage and how far the player is with it.
class ChallengeItem : public BaseObject {
public:
    // Uses the skin it is given, while the default constructor takes "ui.TrainItem".
    explicit ChallengeItem(const Skin& skin) : BaseObject(skin, true, true, 2) {}
    ChallengeItem();
    void setUserData(const Value& stage) override;

    // `bg0` shows on a playable row and `bg1` on a locked one. `itemC` is greyed by the lock, and
    // `check` marks the best medal earned.
    Ref<BaseObject> bg0, bg1, itemC, check;
    Ref<PicContainer> picMap;
    // `txtRecord0` to `txtRecord2` show the limits for gold, silver and copper, `txtCurRecord` the
    // player's own time.
    Ref<TextField> txtDifficulty, txtName, txtTarget, txtRecord0, txtRecord1, txtRecord2, txtCurRecord;
    Ref<TextButton> btnEnter;
    Ref<TextMaskButton> iconCompleted;
    RECORD(ChallengeItem, (BaseObject),
           (bg0, bg1, itemC, check, picMap, txtDifficulty, txtName, txtTarget, txtRecord0, txtRecord1, txtRecord2,
            txtCurRecord, btnEnter, iconCompleted))

protected:
    void built() override;

private:
    void showRecord(int32_t seconds);
    void lock(bool on);
    void onEnter();
    // Null while the row has no known stage; the row is then invisible.
    Ref<ChallengeLevel> challenge_;
};

/// The challenge stages.
class ChallengeView2 : public BaseObject {
public:
    ChallengeView2() : BaseObject("ui.TrainView", true, true) {}
    // Also updates the records in the shared stage table.
    void showList(const ChlgStaR& result);
    double height() const override; // doesn't depend on the list's length

    Ref<TextButton> btnTitle;
    Ref<Button> btnClose;
    Ref<ScrollListV> list;
    RECORD(ChallengeView2, (BaseObject), (btnTitle, btnClose, list))

protected:
    void built() override;
};

} // namespace qm
