/*
 * Runs one load with a pair of callbacks, one for the answer and one for both kinds of error;
 * either outcome takes all three listeners off again and empties the callback it used.
 */
#include "zgamenet/EasyLoader.h"

#include "platform/core/Log.h"

namespace qm {

void EasyLoader::loadAndProcess(const Ref<UrlRequest>& request, EventHandler completeFunc, Function<void()> onErrFunc) {
    completeFunc_ = std::move(completeFunc);
    onErrFunc_ = std::move(onErrFunc);
    addEventListener(COMPLETE, bind(this, &EasyLoader::completed));
    addEventListener(IO_ERROR, bind(this, &EasyLoader::failed));
    addEventListener(SECURITY_ERROR, bind(this, &EasyLoader::failed));
    load(request);
}

void EasyLoader::completed(Event& event) {
    // The listeners go before the callback runs, so a callback that starts another load here keeps
    // its new ones.
    end();
    std::exchange(completeFunc_, {})(event);
}

void EasyLoader::failed(ErrorEvent& event) {
    std::exchange(onErrFunc_, {})();
    Log::debug(event.type + "Handler: " + event.text);
    end();
}

void EasyLoader::end() {
    removeEventListener(COMPLETE, bind(this, &EasyLoader::completed));
    removeEventListener(IO_ERROR, bind(this, &EasyLoader::failed));
    removeEventListener(SECURITY_ERROR, bind(this, &EasyLoader::failed));
}

} // namespace qm
