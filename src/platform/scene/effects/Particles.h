#pragma once
#include "platform/core/Function.h"
#include "platform/scene/DrawList.h"
#include "platform/scene/Material.h"
#include "platform/scene/Node3D.h"

#include <deque>
#include <limits>

struct Billboard;
class ParticleEffect;
class ParticleSystem;

/// Animation frames for particles: equal cells of a colour texture and its opacity map, numbered row by row.
class ParticleAtlas : public Object {
public:
    ParticleAtlas(Ref<TextureRef> colour, Ref<TextureRef> opacity, int columns, int rows, int first = 0, int count = 1,
                  double framesPerSecond = 1, bool loop = false, double originX = 0.5, double originY = 0.5);

    Ref<TextureRef> colour, opacity;
    int columns, rows;
    int first, count;
    double framesPerSecond;
    bool loop;
    /// The point of a cell that lies at the particle's position and about which the particle rotates. 0, 0: top left;
    /// 1, 1: bottom right.
    double originX, originY;
    int cellCount() const { return count; }
};

/// The look of a kind of particle over its lifetime.
class ParticlePrototype : public Object {
public:
    struct Key {
        double time, rotation, scaleX, scaleY, red, green, blue, alpha;
    };
    /// `animated`: plays the atlas's frames. Keys must be sorted by time.
    ParticlePrototype(double width, double height, Ref<ParticleAtlas> atlas, bool animated, Material::Factor source,
                      Material::Factor destination, std::vector<Key> keys);

    Ref<ParticleAtlas> atlas;
    double life() const; // seconds up to the last key

    /// Draws one particle in the current frame, unless its age lies outside the keys. To be called by an effect's
    /// scripts.
    void create(ParticleEffect& effect, double age, const Vector3& offset, double rotation = 0, double sizeX = 1,
                double sizeY = 1, double alpha = 1, double firstFrame = 0);

private:
    Key at(double age) const;
    int cell(double age, double firstFrame) const;

    double width_, height_;
    bool animated_;
    Material::Factor source_, destination_;
    std::vector<Key> keys_;
};

/// A particle effect: scripts that compute all particles of a frame from the effect's age. Derived classes add the
/// scripts in their constructors, by `addKey`.
class ParticleEffect : public Object {
public:
    /// Follows a node at a distance of `attachOffset`, in world axes, and stays in place once the node is gone.
    explicit ParticleEffect(const Ref<Node3D>& followed = {}, const std::optional<Vector3>& attachOffset = {});

    /// Runs the script in every frame once the effect is `time` seconds old. The script gets `time` and the number of
    /// seconds since then.
    void addKey(double time, Function<void(double keyTime, double age)> script);
    double lastKeyTime() const { return keys_.empty() ? 0 : keys_.back().time; }
    std::optional<double> life; // seconds until the effect ends; null: it plays until `stop`
    /// Whether particles move with the effect. If not, all particles of a script stay where the effect was when that
    /// script (see `addKey`) first ran.
    bool local = false;

    const Vector3& position() const { return position_; }
    void setPosition(const Vector3& position) { position_ = position; }
    /// The effect's direction. Inside a script: the effect's direction when that script first ran.
    const Vector3& direction() const { return running_ ? running_->direction : direction_; }
    void setDirection(const Vector3& direction) { direction_ = direction; }

    /// The next pseudo-random number, from 0 to below 1. The sequence is the same in every frame.
    double random();
    void skipRandom(int count) { drawn_ += static_cast<uint32_t>(count); } // negative: repeats numbers

    /// Keeps scripts that haven't run yet from starting. The others go on until their last particle has ended.
    void stop();
    Ref<ParticleSystem> system() const { return system_.lock(); } // null while it isn't playing

protected:
    virtual void onAdded() {} // called after it was added to the system
    virtual void onRemove() {}

private:
    friend class ParticleSystem;
    friend class ParticlePrototype;
    struct Key {
        double time;
        Function<void(double, double)> script;
        bool begun = false;
        Vector3 position{}, direction{}; // the effect's, when the script first ran
    };
    void start(const Ref<ParticleSystem>& system, uint32_t seed);
    double ageNow() const;
    bool play(); // returns false when the effect is over

    std::deque<Key> keys_; // a deque, so that keys stay in place when a running script adds others
    Vector3 position_, direction_{0, 0, 1};
    WeakRef<Node3D> followed_;
    Vector3 attachOffset_;
    WeakRef<ParticleSystem> system_;
    int64_t startedMs_ = 0;
    double age_ = 0;
    double keysEnd_ = std::numeric_limits<double>::infinity(); // the effect's age when `stop` was called
    double particlesEnd_ = 0;                                  // the effect's age when its last known particle ends
    uint32_t seed_ = 0, drawn_ = 0;
    const Key* running_ = nullptr;
};

/// All particle effects of this worker thread, as a node of the scene. An effect that throws is reported and dropped.
class ParticleSystem : public Node3D {
public:
    static ParticleSystem& instance();

    void add(const Ref<ParticleEffect>& effect);
    void remove(const Ref<ParticleEffect>& effect);
    const std::vector<Ref<ParticleEffect>>& effects() const { return effects_; }

    /// Whether the particles' geometry must still be sent to the renderer. The sender then calls `uploaded`.
    bool needsUpload() const { return needsUpload_; }
    void uploaded() { needsUpload_ = false; }

protected:
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    friend class ParticlePrototype;
    void play();
    void show(Billboard& picture, const ParticleAtlas& atlas, Material::Factor source, Material::Factor destination);
    void flush();

    std::vector<Ref<ParticleEffect>> effects_;
    uint32_t seeds_ = 0;
    bool needsUpload_ = true;

    // --- While a frame is built ----------------------------------------------------------------------------------
    DrawList* list_ = nullptr;
    std::vector<Ref<ParticleEffect>> playing_;
    ParticleEffect* effect_ = nullptr;
    bool over_ = false;
    Ref<Material> look_; // material of the particles in `items_`, which share a draw call
    std::vector<DrawList::Vector4> items_;
};
