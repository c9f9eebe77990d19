#pragma once
#include "loading/loadingtypes/LoadingItem.h"

class StreamedSound;
class Timer;

namespace qm {

/// An item of type "sound". Its content can be played as soon as the item sends "open".
class SoundItem : public LoadingItem {
public:
    using LoadingItem::LoadingItem;
    ~SoundItem() override;
    void cleanListeners() override;
    bool isSound() const override { return true; }
    bool isStreamable() const override { return true; }

protected:
    std::vector<std::string_view> specificAvailableProps() const override { return {"context"}; }
    void open() override;
    void close() override;
    void downloaded(const Ref<ByteArray>&) override {}

private:
    void onOpen(Event& event);
    void onBytes(ProgressEvent& event);
    void onFailure();
    Ref<StreamedSound> sound_;
};

/// A video that plays while it downloads: the interface through which a `VideoItem` uses a video player. Sends "start"
/// or "notFound".
class VideoStream : public EventDispatcher {
public:
    static constexpr std::string_view START = "start", NOT_FOUND = "notFound";

    virtual void play(const std::string& address) = 0;
    virtual void close() = 0;
    virtual void pause() = 0;
    virtual void seek(double seconds) = 0;
    virtual double bytesLoaded() const = 0;
    virtual double bytesTotal() const = 0;
    virtual double bufferLength() const = 0; // seconds
    virtual Value metaData() const = 0;      // a record with "duration" in seconds, or null

    /// `maker` makes the streams. Without a maker no video can be loaded.
    struct Statics {
        Function<Ref<VideoStream>()> maker;
    };
    static Statics& s();
};

/// An item of type "video". Sends "canBeginPlaying" once the rest should download faster than the video plays.
class VideoItem : public LoadingItem {
public:
    VideoItem(const Ref<UrlRequest>& url, std::string type, std::string uid, bool unloadable = false);
    ~VideoItem() override;
    void cleanListeners() override;
    bool isVideo() const override { return true; }
    bool isStreamable() const override { return true; }
    Value metaData() const;

protected:
    std::vector<std::string_view> specificAvailableProps() const override {
        return {"checkPolicyFile", "pausedAtStart"};
    }
    void takeProps(const Value& props) override;
    void open() override;
    void close() override;
    void downloaded(const Ref<ByteArray>&) override {}

private:
    void onStart(Event& event);
    void onNotFound();
    void onTick();
    void announce();
    Ref<VideoStream> stream_;
    Ref<Timer> ticks_;
    bool pausedAtStart_ = false, canBeginPlaying_ = false;
};

} // namespace qm
