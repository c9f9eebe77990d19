/*
 * Runs the battle logic in the calling thread and talks to it as the render side would. The
 * constructor publishes three channels as shared properties and then starts the logic; input goes
 * out as bundles, while commands and frames come back on channels of their own. A step moves the
 * clock, sends one bundle, stores the commands that came back in `heard` and decodes one frame.
 * `said` and `errors` both empty that same list, so whatever one call returns or drops is gone for
 * the next.
 */
#pragma once
#include "battle/logic/QMLogicThread.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "battle/protocol/frame/QMStatusDataCollector.h"
#include "battle/protocol/frame/QMUIDataCollector.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/protocol/frame/UIData.h"
#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmd.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Worker.h"
#include "platform/scene/DrawData.h"

#include <cstring>

namespace qm {

/// A logic worker in the test's own thread, with the test at the other ends of its channels. Its clock moves by `step`.
class LogicWorker {
public:
    LogicWorker() {
        const Ref<Worker> here = Worker::current();
        here->setSharedProperty("renderToLogicChannel", bundles_);
        here->setSharedProperty("logicToRenderChannel", commands_);
        here->setSharedProperty("renderDataChannel", frames_);
        QMThreadProxy::instance().startLogicThread();
    }

    // Advancing by 0 gives the logic its turn without letting battle time pass. Replies are
    // appended to `heard` in the order they arrive and pile up over several sends until somebody
    // takes them.
    void send(const Ref<LogicCmdBundle>& bundle) {
        bundles_->send(bundle);
        clock.advance(0);
        while (commands_->messageAvailable()) heard.push_back(commands_->receive().as<RenderCtrlCmd>());
    }
    void send(int32_t type, const Value& data = {}) {
        auto bundle = make<LogicCmdBundle>();
        bundle->ctrlCmds = List<Ref<LogicCtrlCmd>>::of({make<LogicCtrlCmd>(type, data)});
        send(bundle);
    }

    struct Frame {
        int32_t sync = -1;
        bool picture = false;
        int32_t units = 0; // that are drawn
        std::vector<Ref<FrameRecord>> records;
        template <class Kind>
        Ref<Kind> find() const {
            // The first record of the kind wins; a frame with several of them shows just that one,
            // and an empty reference means none.
            for (const Ref<FrameRecord>& record : records)
                if (auto found = record.as<Kind>()) return found;
            return {};
        }
    };
    /// One of 50 ms, with the frame that answers it; its `sync` is -1 when there is none.
    Frame step(const Ref<UserCmd>& input = {}, const Ref<NetCmd>& net = {}, int32_t ms = 50) {
        clock.advance(ms);
        auto bundle = make<LogicCmdBundle>();
        // Counted in frames of 50 ms: 50 gives 1.0 and 100 gives 2.0.
        bundle->deltaTime = ms / 50.0;
        // The number is used up even when no frame answers, so frame numbers stay equal to the
        // count of steps made before.
        bundle->sync = sync_++;
        bundle->userCmd = input;
        bundle->netCmd = net;
        send(bundle);
        const Ref<ByteArray> bytes = frames_->receive().bytes();
        return bytes ? read(*bytes) : Frame{};
    }

    /// The types of all commands, and the texts of errors, since the last call.
    std::vector<std::string> said() {
        std::vector<std::string> all;
        for (const Ref<RenderCtrlCmd>& cmd : std::exchange(heard, {})) {
            const auto error = cmd->data.as<ThrowErrorData>();
            all.push_back(toText(cmd->type) + (error ? " " + error->errorInfo : ""));
        }
        return all;
    }

    /// What failed since the last call of either.
    std::vector<std::string> errors() {
        std::vector<std::string> all = said();
        // A plain command is just its number, such as "12", and has no space; an error is "13 "
        // and its text. The plain ones are dropped here for good.
        std::erase_if(all, [](const std::string& one) { return one.find(' ') == std::string::npos; });
        return all;
    }

    StepClock clock;
    std::vector<Ref<RenderCtrlCmd>> heard;

private:
    static Frame read(ByteArray& bytes) {
        bytes.setEndian(Endian::little);
        bytes.setPosition(0);
        Frame frame;
        frame.sync = bytes.readInt32();
        bytes.readFloat();
        DrawData::Header header;
        // Without a full header or the right tag there is no picture, the position stays put and
        // the records are read from this very place.
        if (bytes.length() - bytes.position() >= sizeof header) {
            std::memcpy(&header, bytes.data() + bytes.position(), sizeof header);
            frame.picture = header.tag == DrawData::TAG;
        }
        if (frame.picture) {
            frame.units = static_cast<int32_t>(header.units);
            // `length` counts from the start of the header, where the position still is.
            bytes.setPosition(bytes.position() + header.length);
        }
        const auto keep = [&](const Ref<FrameRecord>& record) { frame.records.push_back(record); };
        // The three decoders share one position, each going on where the one before stopped, so
        // their order is part of the format.
        QMStatusDataCollector::decode(bytes, keep);
        QMUIDataCollector::decode(bytes, keep);
        QMNetDataCollector::decode(bytes, keep);
        return frame;
    }

    Ref<Channel> bundles_ = Channel::create(Worker::current(), Worker::current()),
                 commands_ = Channel::create(Worker::current(), Worker::current()),
                 frames_ = Channel::create(Worker::current(), Worker::current());
    int32_t sync_ = 0;
};

} // namespace qm
