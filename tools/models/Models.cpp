#include "tools/models/Models.h"

#include "platform/scene/animation/AnimationClip.h"
#include "tools/models/ColourSheet.h"
#include "tools/models/FigurePaint.h"
#include "tools/models/Movements.h"
#include "tools/models/Painting.h"
#include "tools/models/Sculpture.h"
#include "tools/models/Sources.h"
#include "tools/models/writeGltf.h"

#include <algorithm>
#include <deque>

struct Models::Look {
    const Sources::Words* line = nullptr;
    std::string part; // the part of the figure, such as "tp_low"
};

Models::Models(const std::filesystem::path& folder) : sources_(std::make_unique<Sources>(folder)) {}
Models::~Models() = default;

std::string Models::text() const {
    std::string text = sources_->text();
    for (const auto& [name, other] : likes_) text += name + " " + other + "\n";
    return text;
}

std::string Models::described(const std::string& kind, const std::string& name) const {
    if (sources_->find(kind, name)) return name;
    auto like = likes_.find(name);
    return like != likes_.end() && sources_->find(kind, like->second) ? like->second : std::string();
}

static Ref<Skin> skinOf(const Sculpture& sculpture, const std::string& name, const Rig& rig) {
    Ref<Skin> skin = make<Skin>(sculpture.geometry(true), name, rig.binds());
    skin->addChild(rig.nodes()[0]);
    return skin;
}

std::string Models::model(const std::string& holder, const std::string& member) const {
    if (std::string clips = this->clips(member); !clips.empty()) return clips;
    Objects objects;
    if (holder == "doll") {
        objects = doll(member);
    } else if (Look look = this->look(holder, member); look.line) {
        objects = figure(look, look.part);
    } else if (std::string shape = described("shape", holder); !shape.empty()) {
        if (member.ends_with("_fp")) objects = ownWeapon(shape);
        if (member.ends_with("_tp")) objects = shownWeapon(shape);
        if (member.ends_with("_nan") || member.ends_with("_nv")) objects = worn(shape);
    }
    return objects.empty() ? std::string() : writeModel(objects);
}

// --- Clips -------------------------------------------------------------------------------------------------------

/// The file with a set of clips, or "" if no "set" block describes it. `member` consists of that block's name and the
/// kind of weapon held.
std::string Models::clips(const std::string& member) const {
    std::string best;
    for (const std::string& name : sources_->names("set"))
        if (member.starts_with(name) && name.size() > best.size()) best = name;
    if (best.empty()) return {};
    const Sources::Words& set = sources_->at("set", best).head;
    std::string held = Sources::value(set, "held", std::string(member).substr(best.size()));
    Movements movements(*sources_, held);
    return writeAnimation(
        movements.clips(Sources::value(set, "moves", best), wordsOf(Sources::value(set, "rigs"), ',')));
}

// --- Figures -----------------------------------------------------------------------------------------------------

/// Finds the source line that describes a figure. Characters have one line for each side, "ct" and "t"; all other
/// figures have a single line, "-".
Models::Look Models::look(const std::string& holder, const std::string& member) const {
    bool monster = holder.starts_with("NPC");
    std::string name = monster ? member : holder.substr(0, holder.find("_material"));
    std::string block = described("figure", name);
    if (block.empty()) return {};
    std::string side = member.starts_with("ct_") ? "ct" : member.starts_with("t_") ? "t" : "-";
    for (const Sources::Words& line : sources_->at("figure", block).lines)
        if (line[0] == side || monster)
            return {&line, monster ? "all" : side == "-" ? member : member.substr(side.size() + 1)};
    return {};
}

/// The parts of a figure that share a texture, each with the name and the rig of its skin.
struct Models::Dressed {
    static constexpr int SIDE = 512; // the texture's size, of a whole figure as of one arm
    struct Part {
        const char* name;
        const Rig* rig;
        Sculpture sculpture;
    };
    std::deque<Part> parts;

    std::vector<SurfacePatch*> patches() {
        std::vector<SurfacePatch*> all;
        for (Part& part : parts)
            for (SurfacePatch& patch : part.sculpture.patches()) all.push_back(&patch);
        return all;
    }
};

/// With `arm`: only that arm, as the player sees his own. Without it: the whole figure, as other players see it.
Models::Dressed Models::dress(const Look& look, const std::string& arm) const {
    const std::string kind = Sources::value(*look.line, "rigs");
    Dressed dressed;
    auto add = [&](const char* name, const char* key, const std::string& rigName) {
        const Rig& rig = sources_->rig(kind + rigName);
        Sculpture& sculpture = dressed.parts.emplace_back(name, &rig).sculpture;
        for (const std::string& shape : wordsOf(Sources::value(*look.line, key), ','))
            sculpt(*sources_, shape, rig, sculpture, rigName == "arm.l");
    };
    if (!arm.empty()) add(arm == "arm.l" ? "zuoshou" : "youshou", "arm", arm);
    else add("xiabanshen", "low", "low"), add("shangbanshen", "up", "up"), add("tou", "head", "head");
    return dressed;
}

Models::Objects Models::figure(const Look& look, const std::string& part) const {
    const bool isOwn = part.starts_with("fp");
    Dressed dressed = dress(look, part == "fp1" ? "arm.r" : isOwn ? "arm.l" : "");
    layOut(dressed.patches(), Dressed::SIDE);
    Objects skins;
    for (const auto& [name, rig, sculpture] : dressed.parts) {
        const bool isLower = std::string_view(name) == "xiabanshen";
        if (isOwn || part == "all" || isLower == (part == "tp_low")) skins.push_back(skinOf(sculpture, name, *rig));
    }
    return skins;
}

/// Hit boxes: one round each bone of a body, each named after the part of the body that it belongs to.
Models::Objects Models::doll(const std::string& member) const {
    bool upper = member.ends_with("up");
    const Sources::Block& body = sources_->at("doll", member.substr(0, member.find('_')));
    Objects boxes;
    for (const Sources::Words& line : body.lines) {
        if ((line[0] == "low") == upper) continue;
        const Rig& rig = sources_->rig(line[0]);
        Sculpture sculpture;
        for (size_t i = 1; i < line.size(); ++i) sculpt(*sources_, line[i], rig, sculpture);
        for (size_t i = 0; i < rig.joints.size(); ++i) {
            auto [low, high] = sculpture.around(static_cast<int>(i));
            const Rig::Joint& joint = rig.joints[i];
            if (low.x > high.x || (line[0] == "head" && joint.name != "Bip001 Head")) continue;
            Vector3 middle = (low + high) * 0.5, half = (high - low) * 0.5;
            Sculpture box;
            box.tube(
                {}, {{{middle.x, middle.y, low.z}, half.x, half.y}, {{middle.x, middle.y, high.z}, half.x, half.y}}, 4);
            const char* part = line[0] == "head" ? "tou" : upper ? "shangbanshen" : "xiabanshen";
            boxes.push_back(skinOf(box, part, Rig{{{joint.name, -1, joint.bind}}}));
        }
    }
    return boxes;
}

// --- Weapons -----------------------------------------------------------------------------------------------------

static Vector3 vectorOf(const Sources::Words& words, size_t first) {
    auto n = [&](size_t i) { return i < words.size() ? Sources::number(words[i]) : 0; };
    return {n(first), n(first + 1), n(first + 2)};
}

/// Muzzle flash: one picture across the barrel and two along it, visible from both sides.
static Ref<Geometry> flame(const Vector3& muzzle) {
    std::vector<float> places, uvs, normals, joints, weights;
    std::vector<uint32_t> indices;
    auto add = [&](const Vector3& middle, const Vector3& right, const Vector3& down) {
        uint32_t first = static_cast<uint32_t>(places.size() / 3);
        Vector3 normal = down.cross(right).normalised();
        for (auto [u, v] : {std::pair{-1.0, -1.0}, {1.0, -1.0}, {-1.0, 1.0}, {1.0, 1.0}}) {
            Vector3 place = middle + right * u + down * v;
            for (double part : {place.x, place.y, place.z}) places.push_back(static_cast<float>(part));
            for (double part : {normal.x, normal.y, normal.z}) normals.push_back(static_cast<float>(part));
            for (double part : {u, v}) uvs.push_back(static_cast<float>(part / 2 + 0.5));
            joints.insert(joints.end(), {1, 0, 0, 0}), weights.insert(weights.end(), {1, 0, 0, 0});
        }
        for (uint32_t corner : {0U, 2U, 1U, 1U, 2U, 3U, 0U, 1U, 2U, 1U, 3U, 2U}) indices.push_back(first + corner);
    };
    add(muzzle + Vector3{0, -3, 0}, {-11, 0, 0}, {0, 0, -11});
    add(muzzle + Vector3{0, -8, 0}, {0, -13, 0}, {0, 0, -7});
    add(muzzle + Vector3{0, -8, 0}, {0, -13, 0}, {-7, 0, 0});
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(places));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    geometry->addStream(VertexInput3D::normal, 3, std::move(normals));
    geometry->addStream(VertexInput3D::joints, 4, std::move(joints));
    geometry->addStream(VertexInput3D::weights, 4, std::move(weights));
    return geometry;
}

/// A weapon in first person, with its moving parts and its muzzle flash.
Models::Objects Models::ownWeapon(const std::string& shape) const {
    const bool pair = !sources_->said(shape, "pair").empty();
    const Sources::Words muzzle = sources_->said(shape, "muzzle"), flies = sources_->said(shape, "flies");
    Objects skins;
    auto add = [&](const std::string& hand, const char* joint) {
        Rig rig = sources_->rig("weapon");
        Sculpture sculpture(Sculpture::HARD);
        sculpt(*sources_, shape, rig, sculpture);
        rig.joints[0].name = joint;
        skins.push_back(skinOf(sculpture, "qiang" + hand, rig));
        if (!flies.empty()) skins.back()->setTransform(moved(vectorOf(flies, 1)));
        if (muzzle.empty()) return;
        Vector3 place = vectorOf(muzzle, 1);
        Rig fire{{rig.joints[0], {"huoyan", 0, moved(place)}}};
        Ref<Skin> skin = make<Skin>(flame(place), hand == "_l" ? "texiao_l" : "texiao", fire.binds());
        skin->addChild(fire.nodes()[0]);
        skins.push_back(skin);
    };
    add(pair ? "_r" : "", "lianjiedian");
    if (pair) add("_l", "lianjiedian_l");
    return skins;
}

/// A weapon as other players see it. The "lies" line of its shape gives the model's position and rotation. Without that
/// line, the model is placed so that it also rests on the ground when the weapon is dropped.
Models::Objects Models::shownWeapon(const std::string& shape) const {
    const bool pair = !sources_->said(shape, "pair").empty();
    const Sources::Words muzzle = sources_->said(shape, "muzzle"), lies = sources_->said(shape, "lies");
    Objects skins;
    auto add = [&](const char* name, const char* joint, const Vector3& aside) {
        const Rig& rig = sources_->rig("weapon");
        Sculpture sculpture(Sculpture::HARD);
        sculpt(*sources_, shape, rig, sculpture, false, false);
        auto [low, high] = sculpture.around();
        // A dropped weapon is turned on its side: -x then points up and x = 0 is the ground, so no x may be above 0.
        Vector3 middle = (low + high) * 0.5;
        Vector3 turn = vectorOf(lies, 4);
        Transform place = lies.empty() ? moved(Vector3{-high.x, -middle.y, 150 - middle.z} + aside)
                                       : moved(vectorOf(lies, 1)) * turned(turn.x, turn.y, turn.z);
        sculpture.shift(place);
        sculpture.follow(0);
        Rig hand{{{joint, -1, place * rig.joints[0].bind}}};
        if (!muzzle.empty()) hand.joints.push_back({"texiaodian", 0, place * moved(vectorOf(muzzle, 1))});
        Ref<Skin> skin = make<Skin>(sculpture.geometry(true), name, Rig{{hand.joints[0]}}.binds());
        skin->addChild(hand.nodes()[0]);
        skins.push_back(skin);
    };
    add("qiang", "Bip001 R Hand", {});
    if (pair) add("qiang_l", "Bip001 L Hand", {0, 5, -11});
    return skins;
}

// --- What is worn ------------------------------------------------------------------------------------------------

static constexpr int WORN_SIDE = 256; // the texture's size

static std::vector<SurfacePatch*> patchesOf(Sculpture& sculpture) {
    std::vector<SurfacePatch*> patches;
    for (SurfacePatch& patch : sculpture.patches()) patches.push_back(&patch);
    return patches;
}

/// The model of something worn, such as a backpack. The "worn" line of its shape names the rig and the joint that it
/// hangs on.
Models::Objects Models::worn(const std::string& shape) const {
    const Sources::Words where = sources_->said(shape, "worn");
    if (where.size() < 3) return {};
    const Rig& rig = sources_->rig(where[1]);
    Sculpture sculpture;
    sculpt(*sources_, shape, rig, sculpture);
    sculpture.follow(0);
    layOut(patchesOf(sculpture), WORN_SIDE);
    const Rig::Joint& joint = rig.joints[static_cast<size_t>(rig.at(where[2]))];
    return {skinOf(sculpture, shape, Rig{{{joint.name, -1, joint.bind}}})};
}

// --- Textures ----------------------------------------------------------------------------------------------------

/// Tones bright colours down. Battles light a player's own arms twice, and in the sun the folds of bright sleeves would
/// vanish.
static Pixels toned(Pixels pixels) {
    for (uint32_t& argb : pixels.argb) {
        const Ink ink = Ink::of(argb);
        const double brightest = std::max({ink.r, ink.g, ink.b, 0.5});
        argb = (ink * (1 - 0.5 * (brightest - 0.5) / brightest)).argb();
    }
    return pixels;
}

Pixels Models::texture(const std::string& holder, const std::string& member) const {
    if (Look look = this->look(holder, member); look.line) {
        const bool isOwn = look.part.starts_with("fp");
        Dressed dressed = dress(look, isOwn ? "arm.r" : "");
        const Pixels pixels = paintFigure(*sources_, Sources::value(*look.line, "colours"), dressed.patches(),
                                          Dressed::SIDE, Sources::value(*look.line, "face"));
        return isOwn ? toned(pixels) : pixels;
    }
    if (!holder.ends_with("_material")) return {};
    const std::string shape = described("shape", member);
    uint32_t sum = 0;
    for (char c : member) sum = sum * 31 + static_cast<uint8_t>(c);
    const std::string colours = sources_->find("colours", member) ? member : "finish." + std::to_string(sum % 7);
    if (shape.empty()) return colours == member ? colourSheet(*sources_, colours) : Pixels{};
    if (const Sources::Words where = sources_->said(shape, "worn"); !where.empty()) {
        Sculpture sculpture;
        sculpt(*sources_, shape, sources_->rig(where.at(1)), sculpture);
        return paintFigure(*sources_, colours, patchesOf(sculpture), WORN_SIDE);
    }
    return colourSheet(*sources_, colours);
}
