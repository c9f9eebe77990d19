#pragma once
#include "platform/core/Function.h"
#include "platform/scene/DrawList.h"
#include "platform/scene/Material.h"
#include "platform/scene/Node3D.h"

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
    double originX, originY;
    int cellCount() const { return count; }
};

/// What a kind of particle looks like over its life.
class ParticlePrototype : public Object {
public:
    struct Key {
        double time, rotation, scaleX, scaleY, red, green, blue, alpha;
    };
    ParticlePrototype(double width, double height, Ref<ParticleAtlas> atlas, bool animated, Material::Factor source,
                      Material::Factor destination, std::vector<Key> keys);

    Ref<ParticleAtlas> atlas;
    double life() const; // to the last key

    /// Shows one particle in the present picture; nothing before the first key or from the last on. Called by an
    /// effect's scripts.
    void create(ParticleEffect& effect, double age, const Vector3& offset, double rotation = 0, double sizeX = 1,
                double sizeY = 1, double alpha = 1, double firstFrame = 0);

private:
    double width_, height_;
    bool animated_;
    Material::Factor source_, destination_;
    std::vector<Key> keys_;
    Ref<Material> material_;
};

/// A script of keys; the picture is computed anew from its age each time. Classes derive from it and add their keys when
/// they are made.
class ParticleEffect : public Object {
public:
    explicit ParticleEffect(Ref<Node3D> followed = {}, std::optional<Vector3> attachOffset = {});

    /// From its time on the script runs in every picture, with the key's time and the seconds since.
    void addKey(double time, Function<void(double keyTime, double age)> script);
    std::optional<double> life; // seconds; unset: until stopped
    bool local = false;         // all particles move along with the effect; else each key stays where its time came

    const Vector3& position() const { return position_; }
    void setPosition(const Vector3& position) { position_ = position; }
    Vector3 direction{0, 0, 1};

    /// The next value, 0 to below 1, of a sequence that starts again in each picture.
    double random();
    void skipRandom(int count); // also backwards

    /// Drops the keys to come and lets begun ones finish.
    void stop();
    const Ref<ParticleSystem>& system() const { return system_; } // while it is in one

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
        Vector3 position, direction; // when its time came
    };
    std::vector<Key> keys_;
    Vector3 position_;
    bool follows_ = false;
    WeakRef<Node3D> followed_;
    Vector3 attachOffset_;
    Ref<ParticleSystem> system_;
    double begun_ = 0, age_ = 0;
    double particlesEnd_ = 0; // when the last of those begun is over
    uint32_t seed_ = 0, drawn_ = 0;
    const Key* running_ = nullptr;
    bool stopped_ = false;
};

/// All particle effects of this worker, as a node of the scene.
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
    std::vector<Ref<ParticleEffect>> effects_;
    bool needsUpload_ = true;
};
