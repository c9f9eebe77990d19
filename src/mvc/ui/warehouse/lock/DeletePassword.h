#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class TextButton;
struct InvL;

/// Removes the lock. The player types the answers to the lock's two security questions, or the password.
class DeletePassword : public BaseObject {
public:
    explicit DeletePassword(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    Ref<InvL> dpchange; // the lock to remove
    int32_t count() const { return _count; }
    void setCount(int32_t left); // attempts left
    void showQuestions();        // shows the questions that the lock was set with
    void wipe();

    Ref<TextField> txtQuestionOne, txtAnswerone, txtQuestiontwo, txtAnswertwo, txtdelete, txtInputpass, txtp,
        txtpromptconut;
    Ref<DropList2> droplist1, droplist2;
    Ref<TextButton> btnDelete;
    RECORD(DeletePassword, (BaseObject),
           (txtQuestionOne, txtAnswerone, txtQuestiontwo, txtAnswertwo, txtdelete, txtInputpass, txtp, txtpromptconut,
            droplist1, droplist2, btnDelete))

protected:
    void built() override;

private:
    void onEdit();
    void onDelete();
    int32_t _count = 0;
};

} // namespace qm
