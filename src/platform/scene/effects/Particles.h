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

/// Cells of a colour texture and its opacity map, numbered row by row, played as frames.
class ParticleAtlas : public Object {
public:
    ParticleAtlas(Ref<TextureRef> colour, Ref<TextureRef> opacity, int columns, int rows, int first = 0, int count = 1,
                  double framesPerSecond = 1, bool loop = false, double originX = 0.5, double originY = 0.5);

    Ref<TextureRef> colour, opacity;
    int columns, rows;
    int first, count;
    double framesPerSecond;
    bool loop;
    double originX, originY; // what of a cell stands on the particle's place, from its top left; it turns about it
    int cellCount() const { return count; }
};

/// What a kind of particle looks like over its life.
class ParticlePrototype : public Object {
public:
    struct Key {
        double time, rotation, scaleX, scaleY, red, green, blue, alpha;
    };
    /// An animated one plays its atlas's frames. The keys are in the order of time.
    ParticlePrototype(double width, double height, Ref<ParticleAtlas> atlas, bool animated, Material::Factor source,
                      Material::Factor destination, std::vector<Key> keys);

    Ref<ParticleAtlas> atlas;
    double life() const; // to the last key

    /// Shows one particle in the present picture; nothing before the first key or from the last on. For an effect's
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

/// A script of keys; the picture is computed anew from its age each time. Classes derive from it and add their keys when
/// they are made.
class ParticleEffect : public Object {
public:
    /// Stays where a followed node is, with the offset in the world's axes; where it was when the node is gone.
    explicit ParticleEffect(const Ref<Node3D>& followed = {}, const std::optional<Vector3>& attachOffset = {});

    /// From its time on the script runs in every picture, with the key's time and the seconds since.
    void addKey(double time, Function<void(double keyTime, double age)> script);
    double lastKeyTime() const { return keys_.empty() ? 0 : keys_.back().time; }
    std::optional<double> life; // seconds; unset: until stopped
    bool local = false;         // all particles move along with the effect; else each key stays where its time came

    const Vector3& position() const { return position_; }
    void setPosition(const Vector3& position) { position_ = position; }
    /// To a script: as it was when the key's time came.
    const Vector3& direction() const { return running_ ? running_->direction : direction_; }
    void setDirection(const Vector3& direction) { direction_ = direction; }

    /// The next value, 0 to below 1, of a sequence that starts again in each picture.
    double random();
    void skipRandom(int count) { drawn_ += static_cast<uint32_t>(count); } // also backwards

    /// Drops the keys to come and lets begun ones finish.
    void stop();
    Ref<ParticleSystem> system() const { return system_.lock(); } // while it is in one

protected:
    virtual void onAdded() {} // its position is set
    virtual void onRemove() {}

private:
    friend class ParticleSystem;
    friend class ParticlePrototype;
    struct Key {
        double time;
        Function<void(double, double)> script;
        bool begun = false;
        Vector3 position{}, direction{}; // when its time came
    };
    void start(const Ref<ParticleSystem>& system, uint32_t seed);
    double ageNow() const;
    bool play(); // false when it is over

    std::deque<Key> keys_; // a script may add some
    Vector3 position_, direction_{0, 0, 1};
    WeakRef<Node3D> followed_;
    Vector3 attachOffset_;
    WeakRef<ParticleSystem> system_;
    int64_t startedMs_ = 0;
    double age_ = 0;
    double keysEnd_ = std::numeric_limits<double>::infinity(); // when it was stopped
    double particlesEnd_ = 0;                                  // when the last of those begun is over
    uint32_t seed_ = 0, drawn_ = 0;
    const Key* running_ = nullptr;
};

/// All particle effects of this worker, as a node of the scene. An effect that throws is reported and dropped.
class ParticleSystem : public Node3D {
public:
    static ParticleSystem& instance();

    void add(const Ref<ParticleEffect>& effect);
    void remove(const Ref<ParticleEffect>& effect);
    const std::vector<Ref<ParticleEffect>>& effects() const { return effects_; }

    /// Whether its geometry (`Geometry::quads`) has not been taken to the render half yet; `uploaded` notes that it was.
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

    // --- During a build ------------------------------------------------------------------------------------------
    DrawList* list_ = nullptr;
    std::vector<Ref<ParticleEffect>> playing_;
    ParticleEffect* effect_ = nullptr;
    bool over_ = false;
    Ref<Material> look_; // of the particles gathered: one draw takes all that follow each other and look alike
    std::vector<DrawList::Vector4> items_;
};
