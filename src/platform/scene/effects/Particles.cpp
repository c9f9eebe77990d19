/*
 * Plays particle effects by computing each particle anew from its age in every frame, without
 * storing particles. `ParticleSystem::draw` plays one effect after the other, and
 * `ParticleEffect::play` runs the scripts of all keys that are due. While such a script runs,
 * `ParticlePrototype::create` can turn an age into a billboard and pass it to `show`. There,
 * billboards with the same look gather in `items_` until `flush` sends them to the draw list.
 * `list_`, `effect_` and `running_` are set only during this process, so `create` does nothing
 * outside it.
 */
#include "platform/scene/effects/Particles.h"

#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"
#include "platform/scene/effects/Billboard.h"

// --- ParticleAtlas -----------------------------------------------------------------------------------------------

ParticleAtlas::ParticleAtlas(Ref<TextureRef> colour, Ref<TextureRef> opacity, int columns, int rows, int first,
                             int count, double framesPerSecond, bool loop, double originX, double originY)
    : colour(std::move(colour)),
      opacity(std::move(opacity)),
      columns(std::max(columns, 1)),
      rows(std::max(rows, 1)),
      first(first),
      count(std::max(count, 1)),
      framesPerSecond(framesPerSecond),
      loop(loop),
      originX(originX),
      originY(originY) {}

// --- ParticlePrototype -------------------------------------------------------------------------------------------

ParticlePrototype::ParticlePrototype(double width, double height, Ref<ParticleAtlas> atlas, bool animated,
                                     Material::Factor source, Material::Factor destination, std::vector<Key> keys)
    : atlas(std::move(atlas)),
      width_(width),
      height_(height),
      animated_(animated),
      source_(source),
      destination_(destination),
      keys_(std::move(keys)) {}

double ParticlePrototype::life() const { return keys_.empty() ? 0 : keys_.back().time; }

// Interpolates between the last key at or before `age` and the next one. `age` must be at least
// the first key's time and less than the last's, as `create` ensures; otherwise one of the two
// keys doesn't exist. With keys at 0 and 2, age 0.5 gives a `part` of 0.25.
ParticlePrototype::Key ParticlePrototype::at(double age) const {
    auto next = std::find_if(keys_.begin(), keys_.end(), [age](const Key& key) { return key.time > age; });
    const Key &from = *(next - 1), &to = *next;
    double part = (age - from.time) / (to.time - from.time);
    auto mix = [part](double one, double other) { return one + (other - one) * part; };
    return {age,
            mix(from.rotation, to.rotation),
            mix(from.scaleX, to.scaleX),
            mix(from.scaleY, to.scaleY),
            mix(from.red, to.red),
            mix(from.green, to.green),
            mix(from.blue, to.blue),
            mix(from.alpha, to.alpha)};
}

// With first frame 2.7, age 0.5 and 10 frames per second, the frame is 2 + 5 = 7. Of 6 frames, a
// looping atlas then shows number 1, any other the last, number 5.
int ParticlePrototype::cell(double age, double firstFrame) const {
    double frame = std::max(0.0, std::trunc(firstFrame) + (animated_ ? std::trunc(age * atlas->framesPerSecond) : 0));
    frame = atlas->loop ? std::fmod(frame, atlas->count) : std::min(frame, atlas->count - 1.0);
    return atlas->first + toInt32(frame);
}

void ParticlePrototype::create(ParticleEffect& effect, double age, const Vector3& offset, double rotation, double sizeX,
                               double sizeY, double alpha, double firstFrame) {
    Ref<ParticleSystem> system = effect.system();
    if (!system || !system->list_ || !effect.running_ || keys_.empty() || !atlas) return;
    // The effect's age at which this particle ends: at effect age 3, a particle of age 1 with a
    // life of 2.5 ends at 4.5. This comes before the checks below, so that a particle that isn't
    // visible yet also keeps the effect playing.
    effect.particlesEnd_ = std::max(effect.particlesEnd_, effect.age_ - age + life());
    if (!(age >= keys_.front().time && age < life())) return;
    Key now = at(age);
    if (now.alpha * alpha <= 0) return;

    Billboard picture;
    // Local particles move along with the effect; others stay where the effect was when their key
    // first ran.
    picture.place = (effect.local ? effect.position_ : effect.running_->position) + offset;
    picture.width = width_ * now.scaleX * sizeX, picture.height = height_ * now.scaleY * sizeY;
    picture.rotation = now.rotation + rotation;
    picture.cell = cell(age, firstFrame);
    // Colours may exceed 1, unlike alpha, which is capped below.
    auto factor = [](double number) { return static_cast<float>(std::max(number, 0.0)); };
    picture.colour = {factor(now.red), factor(now.green), factor(now.blue),
                      static_cast<float>(std::min(now.alpha * alpha, 1.0))};
    system->show(picture, *atlas, source_, destination_);
}

// --- ParticleEffect ----------------------------------------------------------------------------------------------

ParticleEffect::ParticleEffect(const Ref<Node3D>& followed, const std::optional<Vector3>& attachOffset)
    : followed_(followed), attachOffset_(attachOffset.value_or(Vector3{})) {}

void ParticleEffect::addKey(double time, Function<void(double, double)> script) {
    keys_.push_back({time, std::move(script)});
}

// Computes the number from the seed and a counter alone, so resetting the counter repeats the
// sequence. The last shift leaves 53 bits, as many as a double holds exactly, and scaling gives a
// result from 0 to just under 1.
double ParticleEffect::random() {
    uint64_t mixed = (uint64_t{seed_} << 32 | drawn_++) + 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    return static_cast<double>((mixed ^ mixed >> 31) >> 11) * 0x1p-53;
}

// Keys due later no longer run, but earlier ones go on, so that their particles can finish.
// Outside a system the limit is -1, which also blocks a key at time 0. `start` doesn't lift the
// limit.
void ParticleEffect::stop() { keysEnd_ = std::min(keysEnd_, system_.alive() ? ageNow() : -1); }

double ParticleEffect::ageNow() const { return static_cast<double>(Clock::runtimeMs() - startedMs_) / 1000; }

void ParticleEffect::start(const Ref<ParticleSystem>& system, uint32_t seed) {
    system_ = system;
    seed_ = seed;
    startedMs_ = Clock::runtimeMs();
    particlesEnd_ = 0;
    for (Key& key : keys_) key.begun = false;
}

bool ParticleEffect::play() {
    age_ = ageNow();
    if (life && age_ >= *life) return false;
    if (Ref<Node3D> node = followed_.lock()) position_ = node->toGlobal().place() + attachOffset_;
    // Scripts run again in every frame and must draw the same random numbers each time, or their
    // particles would jump about.
    drawn_ = 0;
    for (size_t i = 0; i < keys_.size(); ++i) {
        Key& key = keys_[i];
        if (key.time > std::min(age_, keysEnd_)) continue;
        // Remembered from the first run only, so that later movement of the effect doesn't shift
        // particles already released.
        if (!key.begun) key.begun = true, key.position = position_, key.direction = direction_;
        running_ = &key;
        key.script(key.time, age_ - key.time);
    }
    running_ = nullptr;
    // False ends the effect: no keys are left to come and the last particle is over.
    return age_ < std::max(particlesEnd_, keysEnd_);
}

// --- ParticleSystem ----------------------------------------------------------------------------------------------

ParticleSystem& ParticleSystem::instance() { return perWorker<ParticleSystem>(); }

void ParticleSystem::add(const Ref<ParticleEffect>& effect) {
    // An effect that is already in a system keeps its start time and seed.
    if (effect->system_.alive()) return;
    effect->start(Ref(this), ++seeds_);
    effects_.push_back(effect);
    effect->onAdded();
}

void ParticleSystem::remove(const Ref<ParticleEffect>& effect) {
    auto found = std::find(effects_.begin(), effects_.end(), effect);
    if (found == effects_.end()) return;
    Ref<ParticleEffect> kept = effect; // a copy, because the caller's reference may lie in the list
    effects_.erase(found);
    // Cleared before the hook runs, so that `onRemove` can add the effect again.
    kept->system_ = nullptr;
    kept->onRemove();
}

void ParticleSystem::draw(DrawList& list, const Transform&) {
    list_ = &list;
    playing_ = effects_; // a copy, because scripts and hooks may add and remove effects
    for (const Ref<ParticleEffect>& effect : playing_) {
        effect_ = effect.get();
        over_ = true; // stays true if `play` throws, so that the effect is removed
        EventLoop::current().guard([this] { play(); });
        // If a script threw, `play` didn't get to reset this.
        effect_->running_ = nullptr;
        if (over_) EventLoop::current().guard([this] { remove(Ref(effect_)); });
    }
    playing_.clear();
    list_ = nullptr, effect_ = nullptr;
}

void ParticleSystem::play() {
    // Drops billboards left by an effect that threw before its `flush`.
    items_.clear();
    // An effect that another one's script removed in this frame is still in `playing_`; it is
    // neither played nor removed again.
    over_ = effect_->system_.alive() && !effect_->play();
    flush();
}

void ParticleSystem::show(Billboard& picture, const ParticleAtlas& atlas, Material::Factor source,
                          Material::Factor destination) {
    if (!look_) {
        look_ = Material::textured({}, {}, 1, Material::EFFECT);
        look_->opaquePass = false, look_->alphaThreshold = 1.1;
    }
    if (look_->texture != atlas.colour || look_->opacity != atlas.opacity || look_->source() != source ||
        look_->destination() != destination) {
        // The gathered billboards belong to the old look, so they must go out before it changes.
        // Alternating between two looks therefore costs a draw call per change.
        flush();
        look_->texture = atlas.colour, look_->opacity = atlas.opacity;
        look_->blend(source, destination);
    }
    // `Billboard` works in camera space, where the rectangle faces the camera without further
    // rotation.
    picture.place = list_->toCamera().point(picture.place);
    picture.columns = atlas.columns, picture.rows = atlas.rows;
    picture.originX = atlas.originX, picture.originY = atlas.originY;
    for (const DrawList::Vector4& item : picture.items()) items_.push_back(item);
}

void ParticleSystem::flush() {
    if (items_.empty()) return;
    DrawList::Piece piece;
    piece.form = DrawData::Form::sprites;
    piece.items = items_;
    piece.centre = effect_->position_; // one depth for all draw calls of the effect, so that sorting keeps their order
    list_->add(*look_, piece);
    items_.clear();
}
