/*
 * Declares the parts of the competitions' screen that inform the player. Data arrives only for the
 * own record, through `setUserData()`; the notice and the best players get their texts when they
 * are built. The outer panel just holds the other three and has no code of its own.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class Progress;
class TextMask;

/// What the player has reached in competitions. Its user data is a `GPCIRe`.
class RaceSlefPanel : public BaseObject {
public:
    explicit RaceSlefPanel(const Skin& skin) : BaseObject(skin, true, true) {}
    // A null record changes nothing on display. Otherwise all values are replaced together, so a
    // record has to be complete.
    void setUserData(const Value& record) override;

    Ref<TextMask> txtTitle;
    Ref<PicContainer> imgRank;
    Ref<TextField> txtNickName, txtMilitaryRank;
    Ref<TextField> txtLevelTitle, txtLevelValue, txtScoreTitle, txtScoreValue, txtMedalTitle, txtMedalValue,
        txtGloryTitle, txtGloryValue;
    // `levelBar` shows how much of the present level is filled; the others show points out of
    // 99,999.
    Ref<Progress> levelBar, scoreBar, medalBar, gloryBar;
    RECORD(RaceSlefPanel, (BaseObject),
           (txtTitle, imgRank, txtNickName, txtMilitaryRank, txtLevelTitle, txtLevelValue, txtScoreTitle, txtScoreValue,
            txtMedalTitle, txtMedalValue, txtGloryTitle, txtGloryValue, levelBar, scoreBar, medalBar, gloryBar))

protected:
    void built() override;
};

// A notice that is the same for all players. Its text is a language entry, so a new notice means
// changing that entry.
class RaceNoticePanel : public BaseObject {
public:
    explicit RaceNoticePanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextMask> txtTitle;
    Ref<TextField> txtContent;
    RECORD(RaceNoticePanel, (BaseObject), (txtTitle, txtContent))

protected:
    void built() override;
};

/// One of the best players.
class RaceTopItem : public BaseObject {
public:
    explicit RaceTopItem(const Skin& skin) : BaseObject(skin, true, true) {}

    // `built()` sets `txtZone` alone and leaves the other two fields as they are.
    Ref<TextField> txtNickName, txtMilitaryRank, txtZone;
    RECORD(RaceTopItem, (BaseObject), (txtNickName, txtMilitaryRank, txtZone))

protected:
    void built() override;
};

/// The best three players. Nothing fills in their names yet.
class RaceTopPanel : public BaseObject {
public:
    explicit RaceTopPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextMask> txtTitle;
    Ref<RaceTopItem> item0, item1, item2;
    RECORD(RaceTopPanel, (BaseObject), (txtTitle, item0, item1, item2))

protected:
    void built() override;
};

/// The left side of the competitions' screen.
class RaceInfoPanel : public BaseObject {
public:
    explicit RaceInfoPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    // `RaceMediator` reaches through to this panel to hand over the player's record.
    Ref<RaceSlefPanel> selfPanel;
    Ref<RaceNoticePanel> noticePanel;
    Ref<RaceTopPanel> topPanel;
    RECORD(RaceInfoPanel, (BaseObject), (selfPanel, noticePanel, topPanel))
};

} // namespace qm
