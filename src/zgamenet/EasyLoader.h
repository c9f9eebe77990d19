#pragma once
#include "platform/services/UrlLoader.h"

namespace qm {

/// Loads one text and calls back once.
class EasyLoader : public UrlLoader {
public:
    /// `completeFunc` reads the answer from `text()` of the event's target.
    void loadAndProcess(const Ref<UrlRequest>& request, EventHandler completeFunc, Function<void()> onErrFunc = {});

private:
    void completed(Event& event);
    void failed(ErrorEvent& event);
    void end();

    EventHandler completeFunc_;
    Function<void()> onErrFunc_;
};

} // namespace qm
