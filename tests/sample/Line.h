/*
 * Joins a test to one relay over the scripted network: messages are decoded on arrival and kept in
 * order, and each call moves the step clock on, so that an answer can be in the list when the call
 * returns.
 */
#pragma once
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "znet/ZNetSocketManagerFactory.h"

namespace qm::sample {

/// A client's link to one relay, with all that it hears.
struct Line : Object {
    Line(StepClock& clock, const std::string& server) : clock(clock) {
        link->addEventListener(IZNetSocketManager::NOTIFY, bind(this, &Line::hear));
        link->init("rtmfp://" + server, "");
        clock.advance(200);
    }
    void hear(ZNetSocketManagerServerNotificationEvent& event) { heard.push_back(CompressUtil::decode(event.data[0])); }
    void tell(const std::string& servlet, const Value& message = {}) {
        link->notifyServer("http://0/" + servlet, message);
        clock.advance(50);
    }
    template <class Message>
    Ref<Message> last() const {
        // Goes from the newest to the oldest, so a repeated question yields its latest answer.
        for (size_t at = heard.size(); at-- > 0;)
            if (Ref<Message> message = heard[at].as<Message>()) return message;
        return {};
    }

    StepClock& clock;
    Ref<IZNetSocketManager> link = ZNetSocketManagerFactory::getZNetSocketManager();
    std::vector<Value> heard;
};

} // namespace qm::sample
