#pragma once
#include "platform/loop/EventDispatcher.h"
#include "platform/sound/SoundClip.h"

#include <vector>

class UrlLoader;

/// A sound of the interface, loaded from its address from creation on. Each play sounds by itself, with the volume it
/// began with, and goes on when the object is gone. Sends "open" and "progress", then "complete" or "ioError", which
/// may be ignored: a sound that failed to load stays silent.
class StreamedSound : public EventDispatcher {
public:
    explicit StreamedSound(const std::string& url);
    ~StreamedSound() override;

    double bytesLoaded() const;
    double bytesTotal() const; // 0: unknown

    /// `loops` rounds after the first, each from `startMs` on; volume 0 to 1. During loading it starts when the bytes
    /// are there.
    void play(double startMs = 0, int loops = 0, double volume = 1);

private:
    struct Play {
        double startMs;
        int loops;
        double volume;
        int stops;
    };
    void passOn(Event& event) { dispatchEvent(Ref(&event)); }
    void onComplete();
    void onError();
    void start(const Play& play);

    Ref<UrlLoader> loader_;
    Ref<SoundClip> clip_;
    std::vector<Play> waiting_;
};
