#pragma once
#include "mvc/base/ModelAccess.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TutorialAlert0;
class TutorialAlert1;
class TutorialView0;

/// Guides a new player through the lobby. Covers the lobby and blocks all clicks except those on the control that the
/// player should click next. Checks in each frame whether a later step can begin; never goes back.
class TutorialManager : public BaseObject, private ModelAccess {
public:
    enum Step : int32_t {
        STEP_START = 0,
        STEP_FRESHER = 1, // welcomes the player
        STEP_TRAIN = 2,
        STEP_NAME = 3,
        STEP_MATCH = 4, // from here on: a first battle
        STEP_OPENMATCH = 5,
        STEP_BATTLE = 6,
        STEP_MISSIONCOMPLETE = 7,
        STEP_MISSION = 9, // from here on: the first mission's reward
        STEP_AWARD = 10,
        STEP_WAITEQUIP = 11,
        STEP_EQUIP = 12,
        STEP_CLOSEMISSION = 13,
        STEP_LADDER1 = 14, // what the ladder is, in three pages
        STEP_LADDER2 = 15,
        STEP_LADDER3 = 16,
        STEP_FINISH = 17
    };
    struct Statics {
        WeakRef<TutorialManager> instance; // the guide that was made last
        int32_t playerLevelIndex = 1;      // 0 to 2; the robots of the first battle play accordingly
    };
    static Statics& s();

    explicit TutorialManager(int32_t step) : _step(step) {}
    void gotoStep(int32_t step);
    int32_t step() const { return _step; }
    void tick(uint32_t) override;
    void destroy() override;

protected:
    void built() override;
    void init() override;

private:
    void clear();
    void enter();
    int32_t checkStep() const;
    bool waitsInVain() const;

    void openChannels(const char* show); // opens the channel list, and closes the choice of modes, which covers it
    void showAndReport(int32_t index);   // a missing control ends the guide

    // --- What the steps do ---------------------------------------------------------------------------------------
    void askName();
    void waitForMatch();
    void onMatch(Event& event);
    void startBattle();
    void waitForReward();
    void onReward(const Value& message);
    void showPage(int32_t index); // a page about the ladder; a click anywhere opens the next one
    void onPress();

    // --- What they show, at the control's present place; false if the control is missing -------------------------
    enum class Side { LEFT, ABOVE, BELOW };
    bool show();
    void placePages();
    bool pointAt(const Ref<DisplayObject>& control, Side from);
    bool frame(const Ref<DisplayObject>& area);
    bool tell(const char* text, double x, double y);
    bool say(const std::string& text, double x, double y);

    // --- Drawing -------------------------------------------------------------------------------------------------
    void cover(const Rect& hole = {});
    void pointFrom(double x, double y, double angle);
    void hideArrow();

    int32_t _step;
    int64_t _seen = 0, _waited = 0; // time of the last frame; duration of the step, except while popups were open
    Ref<TutorialView0> _levels;
    Ref<TutorialAlert0> _name;
    Ref<TutorialAlert1> _bubble;
    Ref<Clip> _glow, _arrow;
    WeakRef<DisplayObject> _match; // the button that `STEP_OPENMATCH` points at
};

} // namespace qm
