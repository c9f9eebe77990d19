#pragma once
#include "platform/core/Ref.h"

#include <set>
#include <string>

namespace qm {

class MoveToAreaState;
class QMTrain;
class ReturnToAreaState;

/// A part of the training course. In each step `QMTrainStateMachine` calls its `work`, then asks for `nextState`.
class BaseState : public Object {
public:
    /// One state of each kind. They last as long as the worker.
    struct States {
        States();
        ~States();
        Ref<BaseState> STATE_IntroductionState, STATE_MoveLeftState, STATE_MoveRightState, STATE_MoveForwardState,
            STATE_MoveBackState, STATE_MoveAlongLineState, STATE_JumpPassState, STATE_NormalShootState,
            STATE_GrenadeState, STATE_CutState, STATE_OverState;
        Ref<MoveToAreaState> STATE_MoveToArea;
        Ref<ReturnToAreaState> STATE_ReturnToAreaState;
    };
    static const States& s();

    virtual void enter() {}
    virtual void work() {}
    virtual Ref<BaseState> nextState() { return Ref(this); }
    virtual void leave();
    virtual bool isInArea() const { return true; }
    void complete(); // shows the bonus for passing; the first time also counts the pass in the statistics

protected:
    explicit BaseState(std::string code = {}) : _code(std::move(code)) {}

    static QMTrain& training();
    // --- To the screen; texts are language keys ------------------------------------------------------------------
    static void showMainTip(const std::string& title, const std::string& content);
    static void showCornerTip(const std::string& text);
    static void showKey(int32_t keyCode); // shows which key to press
    static void showBonus(const std::string& kind);
    static void command(std::initializer_list<int32_t> commands); // sends commands of `TrainUIData` to the render side
    static void reportStep(int32_t step);

private:
    const std::string _code; // id under which the statistics count players who pass this state; "": none
    std::set<std::string> _usedCode;
};

} // namespace qm
