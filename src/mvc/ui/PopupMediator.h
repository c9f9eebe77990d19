#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/UIManager.h"

#include <utility>

namespace qm {

/// Opens and closes one modal popup. Listens to the notification that shows the popup, the one that closes it, and
/// "DISPOSE_ALL_POPUP", so that no popup covers a battle. A derived mediator only provides its own name, those of the
/// two notifications, the slot that holds the view, and `open()`. The slot is a member of `UIManager` if other classes
/// need the view, else of the mediator. Define the constructor in the source file, where the classes are known:
///
///     UIMailMediator::UIMailMediator()
///         : PopupMediator(NAME, {Names::SHOW_MAIL_VIEW, Names::DISPOSE_MAIL_VIEW}, &UIManager::mailView,
///                         Logic::of<MailMediator>()) {}
class PopupMediator : public BaseMediator {
public:
    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

protected:
    struct Doors {
        const char *show, *dispose;
    };
    /// The logic mediator, which exists as long as the popup is open.
    struct Logic {
        const char* name;
        Function<Ref<Mediator>()> maker;
        template <class M>
        static Logic of() {
            return {M::NAME, [] { return make<M>(); }};
        }
    };
    /// `others`: names of further notifications to receive; `handle` is called for them.
    template <class Owner, class View>
    PopupMediator(const char* name, Doors doors, Ref<View> Owner::* slot, Logic logic = {},
                  std::vector<std::string> others = {})
        : BaseMediator(name),
          doors_(doors),
          logic_(std::move(logic)),
          others_(std::move(others)),
          closeView_([this, slot] { uiManager().closePopup(owner<Owner>().*slot); }) {}

    /// Called for each notification that shows the popup, even if the popup is open already. Must put the view into its
    /// slot, then call `add`.
    virtual void open(const Value& body) = 0;
    void add(const Ref<BaseObject>& view);
    /// Called after each notification that closes the popup, even if the popup wasn't open.
    virtual void ended() {}
    /// Called for the notifications in `others`.
    virtual void handle(const Notification&) {}

    void close();

private:
    template <class Owner>
    Owner& owner() {
        if constexpr (std::is_same_v<Owner, UIManager>) return uiManager();
        else return static_cast<Owner&>(*this);
    }

    Doors doors_;
    Logic logic_;
    std::vector<std::string> others_;
    Function<void()> closeView_;
};

} // namespace qm
