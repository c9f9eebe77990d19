/*
 * Declares the mediator that turns the show and dispose notifications into two private steps; it
 * keeps no view of its own.
 */
#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Opens and closes the storage.
class UIMobileStorageMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMobileStorageMediator";
    UIMobileStorageMediator() : BaseMediator(NAME) {}

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;

private:
    void showView();
    void disposeView();
};

} // namespace qm
