#pragma once
#include "mvc/base/BaseMediator.h"
#include "mvc/ui/UIManager.h"

#include <utility>

namespace qm {

/// Opens and closes one modal popup. Listens to the notification that shows the popup, the one that closes it, and
/// "DISPOSE_ALL_POPUP", so that no popup covers a battle. A derived mediator only provides its names, the slot that
/// holds the view, and `open()`. The slot is a member of `UIManager` if others look for the view, else of the mediator.
/// Define the constructor in the source file, where the classes are known:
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
    /// The logic mediator that comes and goes with the popup.
    struct Logic {
        const char* name;
        Function<Ref<Mediator>()> maker;
        template <class M>
        static Logic of() {
            return {M::NAME, [] { return make<M>(); }};
        }
    };
    /// `others`: further notifications that this mediator listens to, for `handle`.
    template <class Owner, class View>
    PopupMediator(const char* name, Doors doors, Ref<View> Owner::* slot, Logic logic = {},
                  std::vector<std::string> others = {})
        : BaseMediator(name),
          doors_(doors),
          logic_(std::move(logic)),
          others_(std::move(others)),
          closeView_([this, slot] { uiManager().closePopup(owner<Owner>().*slot); }) {}

    /// Called by the notification that shows the popup, even if it is open already. Puts the view into its slot, then
    /// calls `add`.
    virtual void open(const Value& body) = 0;
    void add(const Ref<BaseObject>& view);
    /// Called after each notification that closes the popup, even if it wasn't open.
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
