#pragma once
#include "uikit/component/BaseObject.h"

struct KeyboardEvent;

namespace qm {

/// Teaches the keyboard during a battle: one key after the other lights up and is explained until the player has
/// pressed it. The first four steps are the movement keys, which are shown together. Put the new object on the stage,
/// then call `start`.
class KeyTutorial : public BaseObject {
public:
    struct Step {
        int code;         // of the key
        const char* key;  // its name in the skin
        const char* text; // language key
    };
    void start();
    void destroy() override;
    int step() const { return step_; }

protected:
    explicit KeyTutorial(std::vector<Step> steps) : steps_(std::move(steps)) {}
    void built() override;
    virtual Point centre() const = 0;

private:
    static constexpr int movement = 4;
    struct Key {
        Ref<Clip> plain, blue, red; // at rest, to be pressed, held
        void show(const Ref<Clip>& one) const;
    };
    void layOut();
    void showStep();
    void end();
    void onKeyDown(KeyboardEvent& event);
    void onKeyUp(KeyboardEvent& event);

    std::vector<Step> steps_;
    std::vector<Key> keys_; // one for each step
    Ref<TextField> text_;
    int step_ = 0;
};

class FirstBattleTutorialManager : public KeyTutorial {
public:
    FirstBattleTutorialManager();

protected:
    Point centre() const override;
};

/// Teaches the keyboard to a player who came by an invitation.
class InviteTutorialManager : public KeyTutorial {
public:
    InviteTutorialManager();

protected:
    Point centre() const override;
};

} // namespace qm
