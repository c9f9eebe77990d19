#pragma once
#include "platform/core/PerWorker.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Settings.h"
#include "sample/SampleServer.h"

#include <cstdlib>
#include <future>

namespace qm {

/// The sample server on a thread of its own, with the resources that the build has packed. This worker's settings lead
/// to it.
class ServerThread {
public:
    /// `time`: of the server's clock; 0: now. `goods`: what players own besides the usual things. `opponents`: whoever
    /// searches a battle alone meets one after a while.
    explicit ServerThread(int32_t battleGoal = 0, double time = 0, std::string goods = "", bool opponents = false)
        : battleGoal_(battleGoal), time_(time), goods_(std::move(goods)), opponents_(opponents) {
        bePatient();
        Settings::addDefaults(config_.get_future().get());
    }
    void setTime(double ms) const {
        thread_.post([ms] { perWorker<Running>().server->world.setTime(ms); });
    }

private:
    /// Sanitizers hold up either end for long.
    static void bePatient() { Settings::set("link.silence", "120000"); }

    struct Running {
        Ref<sample::SampleServer> server =
            make<sample::SampleServer>(sample::SampleServer::Options{std::getenv("CONTENT_DIR"), {}});
    };

    const int32_t battleGoal_;
    const double time_;
    const std::string goods_;
    const bool opponents_;
    std::promise<std::string> config_;
    LoopThread thread_{[this] {
        bePatient();
        perWorker<Running>().server->start();
        perWorker<Running>().server->world.battleGoal = battleGoal_;
        if (time_ > 0) perWorker<Running>().server->world.setTime(time_);
        perWorker<Running>().server->world.furtherGoods = goods_;
        perWorker<Running>().server->world.opponents = opponents_;
        config_.set_value(perWorker<Running>().server->config());
    }};
};

} // namespace qm
