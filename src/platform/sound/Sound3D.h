#pragma once
#include "platform/core/Ref.h"

#include <string>

class Node3D;
class SoundRegistry;

/// A sound at a place of the scene, as the logic half sees it: what plays, how loud it is at the listener and from
/// which side it comes. The render half's driver of the same id makes it heard. Each new one is handed out once by
/// `UploadQueues::nextSound`.
class Sound3D : public Object {
public:
    enum State { PLAYING = 1, STOPPED = 2, PAUSED = 3 };

    explicit Sound3D(std::string url, const Ref<Node3D>& listener = {}, double volume = 1, double scaleDistance = 1000);
    ~Sound3D() override;

    const std::string url;
    const int id; // 0 to 32767; used again long after its sound is gone

    double volume;        // at the source; 5 is full at the driver, more ranks higher and carries further
    double scaleDistance; // where a quarter of the volume is left
    double x = 0, y = 0, z = 0;
    WeakRef<Node3D> listener; // without one it is heard at the source
    WeakRef<Node3D> followed; // gives its place to the sound at each update
    bool muted = false;

    /// `loops` more rounds follow the first.
    void play(int loops = 0);
    void stop() { state_ = STOPPED; }
    void pause() { state_ = PAUSED; }
    State state() const { return state_; }
    bool playing() const { return state_ == PLAYING; }
    int loops() const { return loops_; } // of the last play

    /// Hears it from where source and listener are now.
    void update();
    double pan() const { return pan_; } // -1 left to 1 right
    double realVolume() const { return muted ? 0 : realVolume_; }

private:
    Ref<SoundRegistry> registry_; // a sound may outlive the worker's other statics
    State state_ = STOPPED;
    int loops_ = 0;
    double pan_ = 0, realVolume_ = 0;
};
