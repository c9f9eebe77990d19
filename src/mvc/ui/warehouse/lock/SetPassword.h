#pragma once
#include "platform/data/Record.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class TextButton;

/// The second step of setting a lock: the player chooses two questions and answers them, then types the same answers
/// again to confirm them. Sends "LAST_CLICK" to go back to the first step.
class SetPassword : public BaseObject {
public:
    explicit SetPassword(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    std::string psd; // the new password
    /// The first and the second chosen question, each as the only entry of its drop-down list. Empty while the player
    /// can still choose.
    List<std::string> currentArr, lastArr;
    void initt(); // begins again with the choice of questions
    void wipe();

    Ref<TextField> txtQuestion0, txtAnswer0, prompt1, txtQuestion2, txtAnswer1, prompt2, txtPrompt;
    Ref<DropList2> dropQuestion1, dropQuestion3;
    Ref<TextButton> btnLast, btnFinish0, btnFinish1;
    RECORD(SetPassword, (BaseObject),
           (txtQuestion0, txtAnswer0, prompt1, txtQuestion2, txtAnswer1, prompt2, txtPrompt, dropQuestion1,
            dropQuestion3, btnLast, btnFinish0, btnFinish1))

protected:
    void built() override;

private:
    struct Answers {
        std::string first, second;
    };
    Answers typed() const;
    void onEdit();
    void onChoice();
    void onNext();
    void onComplete();
    void onLast();

    bool _confirms = false;
    // `_remembered`: the latest answers, which `initt` puts back into the text fields. `_chosen`: the answers that the
    // player must repeat to confirm them.
    Answers _remembered, _chosen;
    int _first = 0, _second = 1; // indices of the chosen questions
};

} // namespace qm
