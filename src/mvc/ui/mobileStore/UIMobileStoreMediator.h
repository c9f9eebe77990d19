/*
 * Turns two notifications into opening and closing, where `open` only asks for data and `showView`
 * follows when the reply has come.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the store.
class UIMobileStoreMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileStoreMediator";
    UIMobileStoreMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void open();
    void showView();
    void disposeView();
};

} // namespace qm
