#include "mvc/ui/alert/Question.h"

#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

void Question::ask(const std::string& text, const Function<void()>& onOk, const std::string& okLabel,
                   const std::string& cancelLabel) {
    if (isOpen()) return;
    alert_ = make<AlertView>(text, onOk, okLabel, bind(this, &Question::close), cancelLabel);
    alert_->name = "question"; // lets test scripts tell the question's buttons from those of the screen below
    UIManager::instance().addPopup(alert_);
}

void Question::close() { UIManager::instance().closePopup(alert_); }

} // namespace qm
