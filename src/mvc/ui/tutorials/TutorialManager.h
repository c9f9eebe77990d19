#pragma once
#include "mvc/base/ModelAccess.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class TutorialAlert0;
class TutorialAlert1;
class TutorialView0;

/// The guide of a new player. It lies over the lobby and lets only the control through that the player is to press next.
/// Each frame it looks whether that has happened, and never goes back.
class TutorialManager : public BaseObject, private ModelAccess {
public:
    enum Step : int32_t {
        STEP_START = 0,
        STEP_FRESHER = 1, // how well the player plays
        STEP_TRAIN = 2,
        STEP_NAME = 3,
        STEP_MATCH = 4, // a first battle
        STEP_OPENMATCH = 5,
        STEP_BATTLE = 6,
        STEP_MISSIONCOMPLETE = 7,
        STEP_MISSION = 9, // a first reward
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
        WeakRef<TutorialManager> instance; // the one made last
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

    // --- pages
    void showLevels();
    void askName();

    // --- at a control; a missing one ends the guide
    void pointAtMatch();
    void onMatch(Event& event);
    void startBattle();
    void pointAtMissions();
    void pointAtReward();
    void onReward(const Value& message);
    void pointAtEquip();
    void pointAtClose();

    // --- the ladder: each press leads on
    void tellLadder(const char* text, double x, double y);
    void showLadderList();
    void onPress();

    // --- drawing
    void cover(const Rect& hole = {});
    void outline(const Rect& area);
    void say(const std::string& text, double x, double y);
    void pointFrom(double x, double y, double angle);
    void hideArrow();

    int32_t _step;
    int64_t _since = 0; // the step began
    Ref<TutorialView0> _levels;
    Ref<TutorialAlert0> _name;
    Ref<TutorialAlert1> _bubble;
    Ref<Clip> _glow, _arrow;
    WeakRef<DisplayObject> _match; // waits for its press
};

} // namespace qm
