/*
 * Loads sounds and films as streams, which become `content` once they start, so they can be used
 * before "complete". A sound's stream reports by events, which are passed to the base class. A
 * film's byte counts are polled by a timer, whose ticks report progress, judge when playing can
 * begin and complete the item. Each try opens a new stream.
 */
#include "loading/loadingtypes/StreamItems.h"

#include "loading/BulkLoader.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Timer.h"
#include "platform/services/UrlRequest.h"
#include "platform/sound/StreamedSound.h"

namespace qm {

// --- Sounds ------------------------------------------------------------------------------------------------------

SoundItem::~SoundItem() = default;

void SoundItem::open() {
    sound_ = make<StreamedSound>(url->url);
    sound_->addEventListener(BulkLoader::OPEN, bind(this, &SoundItem::onOpen));
    sound_->addEventListener(BulkLoader::PROGRESS, bind(this, &SoundItem::onBytes));
    sound_->addEventListener(BulkLoader::COMPLETE, bind(this, &SoundItem::complete));
    sound_->addEventListener(ErrorEvent::IO_ERROR, bind(this, &SoundItem::onFailure));
}

void SoundItem::close() {
    cleanListeners();
    sound_ = {};
}

void SoundItem::cleanListeners() {
    if (sound_) sound_->removeAllListeners();
}

void SoundItem::onOpen(Event& event) {
    content = sound_;
    onStarted(event);
}
void SoundItem::onBytes(ProgressEvent& event) { onProgress(event.bytesLoaded, event.bytesTotal); }
void SoundItem::onFailure() { onError("the sound can't be loaded"); }

// --- Films -------------------------------------------------------------------------------------------------------

VideoStream::Statics& VideoStream::s() { return perWorker<Statics>(); }

VideoItem::VideoItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable)
    : LoadingItem(url, std::move(type), std::move(uid), unloadable), ticks_(make<Timer>(33)) {
    // 0 tells `onTick` that the size isn't known yet; with the base's -1 it would never take the
    // size from the stream.
    bytesTotal = 0;
}
VideoItem::~VideoItem() = default;

void VideoItem::takeProps(const Value& props) { pausedAtStart_ = props["pausedAtStart"].isTrue(); }
Value VideoItem::metaData() const { return stream_ ? stream_->metaData() : Value(); }

void VideoItem::open() {
    stream_ = VideoStream::s().maker();
    // Reports the failure from the event loop, after `load` has returned. The item may be stopped
    // by then, hence the check of `isLoading` in `onNotFound`.
    if (!stream_) return EventLoop::current().post(bind(this, &VideoItem::onNotFound));
    stream_->addEventListener(VideoStream::START, bind(this, &VideoItem::onStart));
    stream_->addEventListener(VideoStream::NOT_FOUND, bind(this, &VideoItem::onNotFound));
    ticks_->addEventListener(Timer::TIMER, bind(this, &VideoItem::onTick));
    ticks_->start();
    stream_->play(url->url);
}

void VideoItem::close() {
    cleanListeners();
    if (stream_) stream_->close();
    stream_ = {};
}

void VideoItem::cleanListeners() {
    ticks_->removeAllListeners();
    ticks_->stop();
    if (stream_) stream_->removeAllListeners();
}

void VideoItem::onStart(Event& event) {
    content = stream_;
    if (pausedAtStart_) {
        stream_->pause();
        stream_->seek(0);
    }
    // `onTick` may have reported the start already, so this keeps "open" from going out twice in
    // one try.
    if (status != STATUS_STARTED) onStarted(event);
}

void VideoItem::onNotFound() {
    if (isLoading) onError("no film at " + url->url);
}

void VideoItem::onTick() {
    constexpr int wholeFrom = 8, sizeKnownFrom = 4;
    // Compares the counts stored by an earlier tick. The minimum size keeps 0 of 0 bytes from
    // passing as a finished film.
    if (bytesLoaded == bytesTotal && bytesTotal > wholeFrom) {
        ticks_->stop();
        announce();
        return complete();
    }
    // The first known size counts as the start, even if the stream hasn't sent its own event.
    if (bytesTotal == 0 && stream_->bytesTotal() > sizeKnownFrom) {
        onStart(*make<Event>(std::string(BulkLoader::OPEN)));
        bytesLoaded = toInt32(stream_->bytesLoaded());
        bytesTotal = toInt32(stream_->bytesTotal());
        return;
    }
    double elapsed = double(Clock::runtimeMs() - responseTime) / 1000;
    if (Value about = metaData(); !about.none() && !canBeginPlaying_ && responseTime > 0 && elapsed > 0.1) {
        constexpr double caution = 0.8; // expects the rest to load at 80 % of the speed so far
        // With 200,000 of 1,000,000 bytes after 2 s, the expected speed is 80,000 bytes a second,
        // so 10 s are left. A film of 30 s with 5 s buffered has 25 s to go and can begin. With
        // nothing loaded yet, the comparison fails.
        double timeLeft = (bytesTotal - bytesLoaded) / (bytesLoaded / elapsed * caution);
        if (about["duration"].toNumber() - stream_->bufferLength() > timeLeft) announce();
    }
    onProgress(stream_->bytesLoaded(), stream_->bytesTotal());
}

void VideoItem::announce() {
    // Reached from both the estimate and the completion; the flag lets only the first call send
    // the event.
    if (!std::exchange(canBeginPlaying_, true)) dispatchEvent(BulkLoader::CAN_BEGIN_PLAYING);
}

} // namespace qm
