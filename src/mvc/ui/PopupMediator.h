#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/UIManager.h"

#include <utility>

namespace qm {

/// Opens and closes one modal popup. It hears the notification that shows it, the one that closes it, and
/// "DISPOSE_ALL_POPUP", so that nothing lies over a battle. What a popup's own mediator tells is its names, its slot,
/// and `open()`. Its constructor stands in the source file, where the view's class is known:
///
///     UIMailMediator::UIMailMediator()
///         : PopupMediator(NAME, {Names::SHOW_MAIL_VIEW, Names::DISPOSE_MAIL_VIEW}, &UIManager::mailView,
///                         MailMediator::NAME) {}
class PopupMediator : public BaseMediator {
public:
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

protected:
    struct Doors {
        const char *show, *dispose;
    };
    /// `logic` names the logic mediator that goes with the popup, `others` what else it hears.
    template <class View>
    PopupMediator(const char* name, Doors doors, Ref<View> UIManager::* slot, const char* logic = "",
                  std::vector<std::string> others = {})
        : BaseMediator(name), doors_(doors), logic_(logic), others_(std::move(others)), closeView_([slot] {
              uiManager().closePopup(uiManager().*slot);
          }) {}

    /// Puts the view into its slot, makes its logic mediator, and adds the popup. It may be open already.
    virtual void open(const Value& body) = 0;
    /// After it has been told to close, whether it was open or not.
    virtual void ended() {}
    /// One of the `others`.
    virtual void handle(const Notification&) {}

    void close();

private:
    Doors doors_;
    std::string logic_;
    std::vector<std::string> others_;
    Function<void()> closeView_;
};

} // namespace qm
