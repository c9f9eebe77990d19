#include "tools/models/Scenery.h"

#include "platform/core/Errors.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"
#include "tools/models/EffectModels.h"
#include "tools/models/LightBaker.h"
#include "tools/models/Painting.h"
#include "tools/models/Plan.h"
#include "tools/models/SkyPictures.h"
#include "tools/models/Surfaces.h"
#include "tools/models/writeGltf.h"

#include <map>
#include <mutex>

namespace fs = std::filesystem;

namespace {

uint32_t colourOf(const std::string& hex) { return static_cast<uint32_t>(std::strtoul(hex.c_str(), nullptr, 16)); }

Ref<Geometry> geometryOf(const PlanPart& part, bool withNormals) {
    std::vector<uint32_t> indices;
    std::vector<float> places, uvs, lightUvs, normals;
    auto add = [](std::vector<float>& to, std::initializer_list<double> values) {
        for (double value : values) to.push_back(static_cast<float>(value));
    };
    size_t number = 0;
    for (const Block::Face* face : part.faces()) {
        Vector3 right = face->right(), down = face->down();
        double left = 1e9, far = -1e9, top = 1e9, low = -1e9;
        for (const Vector3& corner : face->corners) {
            left = std::min(left, corner.dot(right)), far = std::max(far, corner.dot(right));
            top = std::min(top, corner.dot(down)), low = std::max(low, corner.dot(down));
        }
        uint32_t first = static_cast<uint32_t>(places.size() / 3);
        for (size_t i = 0; i < face->corners.size(); ++i) {
            const Vector3& corner = face->corners[i];
            double u = corner.dot(right), v = corner.dot(down);
            add(places, {corner.x, corner.y, corner.z});
            if (part.units > 0) add(uvs, {u / part.units, v / part.units});
            else
                add(uvs, {part.inset + (1 - 2 * part.inset) * (u - left) / (far - left),
                          part.inset + (1 - 2 * part.inset) * (v - top) / (low - top)});
            if (!part.lightMap.corners.empty())
                add(lightUvs, {part.lightMap.corners[number][i].first, part.lightMap.corners[number][i].second});
            if (withNormals) add(normals, {face->normal.x, face->normal.y, face->normal.z});
            if (i >= 2)
                indices.insert(indices.end(),
                               {first, first + static_cast<uint32_t>(i) - 1, first + static_cast<uint32_t>(i)});
        }
        ++number;
    }
    auto geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(places));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    if (!lightUvs.empty()) geometry->addStream(VertexInput3D::lightUv, 2, std::move(lightUvs));
    if (withNormals) geometry->addStream(VertexInput3D::normal, 3, std::move(normals));
    return geometry;
}

struct MapLook {
    std::string plan, text;
    std::map<std::string, std::pair<std::string, uint32_t>> surfaces; // by role: pattern and colour
    uint32_t sun = 0xFFF6E0, sky = 0xB8C8DC;
    std::string ownSky; // of a map that hangs up its own
};

const char* const skyFaces[] = {"skybox_left",  "skybox_right",  "skybox_back",
                                "skybox_front", "skybox_bottom", "skybox_top"};

} // namespace

struct Scenery::Sources {
    fs::path folder;
    std::map<std::string, MapLook> maps;
    std::map<std::string, SkyLook> skies;
    std::map<std::string, std::string> skyTexts;
    std::map<std::string, Plan> plans;
    std::vector<PlanPart> effects;

    explicit Sources(const fs::path& folder) : folder(folder) {
        for (const PlanLine& line : readPlanLines(folder / "maps/looks.txt")) {
            if (line.words[0] == "every") {
                readSurfaces(line, every_);
                continue;
            }
            if (line.words.size() < 2) line.fail("map KEY PLAN, or sky KEY");
            if (line.words[0] == "map") readMap(line);
            else if (line.words[0] == "sky") readSky(line);
            else line.fail("neither map nor sky");
        }
        effects = readPlan(folder / "effects/effects.txt", "model").parts;
    }

    void readMap(const PlanLine& line) {
        if (line.words.size() != 3) line.fail("map KEY PLAN");
        MapLook& look = maps[line.words[1]] = every_;
        look.plan = line.words[2];
        readSurfaces(line, look);
        if (plans.contains(look.plan)) return;
        Plan& plan = plans[look.plan] = readPlan(folder / "maps" / (look.plan + ".txt"), "part");
        for (PlanPart& part : plan.parts)
            if (!part.isPlain) part.lightMap = LightLayout(part.faces(), 24);
    }
    static void readSurfaces(const PlanLine& line, MapLook& look) {
        look.text += line.text + "\n";
        for (auto& [key, value] : line.keys) {
            size_t colon = value.find(':');
            if (key == "sun") look.sun = colourOf(value);
            else if (key == "light") look.sky = colourOf(value);
            else if (key == "sky") look.ownSky = value;
            else if (colon == std::string::npos) line.fail("ROLE=PATTERN:COLOUR");
            else look.surfaces[key] = {value.substr(0, colon), colourOf(value.substr(colon + 1))};
        }
    }
    void readSky(const PlanLine& line) {
        SkyLook& look = skies[line.words[1]];
        skyTexts[line.words[1]] = line.text;
        const std::pair<const char*, uint32_t*> colours[] = {{"zenith", &look.zenith},
                                                             {"horizon", &look.horizon},
                                                             {"cloud", &look.cloud},
                                                             {"land", &look.land},
                                                             {"sun", &look.sun}};
        const std::pair<const char*, double*> numbers[] = {
            {"clouds", &look.clouds}, {"height", &look.sunHeight}, {"hills", &look.hills}, {"stars", &look.stars}};
        for (auto& [key, value] : line.keys) {
            bool known = false;
            for (auto& [name, into] : colours)
                if (key == name) *into = colourOf(value), known = true;
            for (auto& [name, into] : numbers)
                if (key == name) *into = line.numberOf(value), known = true;
            if (!known) line.fail("skies have no " + key);
        }
    }

    const MapLook& look(const std::string& map) const {
        auto found = maps.find(map);
        if (found == maps.end()) throw ArgumentError("content/models/maps describes no " + map);
        return found->second;
    }
    const PlanPart& part(const std::string& map, const std::string& name) const {
        for (const PlanPart& part : plans.at(look(map).plan).parts)
            if (part.name == name) return part;
        throw ArgumentError("map " + map + " has no part " + name);
    }

    // Both are called on several threads; what many maps share is made once.
    const BakedLight& light(const std::string& plan, const PlanPart& part) {
        std::unique_lock lock(making_);
        auto& [once, light] = lights_[&part];
        lock.unlock();
        std::call_once(once, [&, &light = light] { light = bakeLight(part.lightMap, part.faces(), shades(plan)); });
        return light;
    }
    const BlockTree& shades(const std::string& plan) {
        std::unique_lock lock(making_);
        auto& [once, tree] = shades_[plan];
        lock.unlock();
        std::call_once(once, [&, &tree = tree] {
            std::vector<const Block*> blocks;
            for (const PlanPart& part : plans.at(plan).parts)
                if (part.castsShadow())
                    for (const Block& block : part.blocks) blocks.push_back(&block);
            tree = std::make_unique<BlockTree>(std::move(blocks));
        });
        return *tree;
    }
    Pixels surface(const std::pair<std::string, uint32_t>& look) {
        std::unique_lock lock(making_);
        auto& [once, picture] = surfaces_[look];
        lock.unlock();
        std::call_once(once, [&picture = picture, &look] { picture = surfacePicture(look.first, look.second); });
        return picture;
    }

private:
    MapLook every_;
    std::mutex making_;
    std::map<const PlanPart*, std::pair<std::once_flag, BakedLight>> lights_;
    std::map<std::string, std::pair<std::once_flag, std::unique_ptr<BlockTree>>> shades_;
    std::map<std::pair<std::string, uint32_t>, std::pair<std::once_flag, Pixels>> surfaces_;
};

Scenery::Scenery(const fs::path& sources) : sources_(std::make_unique<Sources>(sources)) {}
Scenery::~Scenery() = default;

std::vector<std::string> Scenery::parts(const std::string& map) const {
    std::vector<std::string> names;
    for (const PlanPart& part : sources_->plans.at(sources_->look(map).plan).parts) names.push_back(part.name);
    return names;
}

std::vector<std::string> Scenery::textures(const std::string& map) const {
    const MapLook& look = sources_->look(map);
    std::vector<std::string> names;
    for (const PlanPart& part : sources_->plans.at(look.plan).parts) {
        names.push_back(part.name);
        if (!part.isPlain) names.push_back(part.name + "_l");
    }
    if (!look.ownSky.empty()) names.insert(names.end(), std::begin(skyFaces), std::end(skyFaces));
    return names;
}

std::string Scenery::text(const std::string& map) const {
    const MapLook& look = sources_->look(map);
    return look.text + sources_->plans.at(look.plan).text + (look.ownSky.empty() ? "" : skyText(look.ownSky));
}

std::string Scenery::part(const std::string& map, const std::string& name) const {
    return writeModel(make<Mesh>(geometryOf(sources_->part(map, name), false), name));
}

Pixels Scenery::texture(const std::string& map, const std::string& name) const {
    const MapLook& look = sources_->look(map);
    if (name.starts_with("skybox_")) return sky(look.ownSky, name);
    if (name.ends_with("_l")) {
        const PlanPart& part = sources_->part(map, name.substr(0, name.size() - 2));
        const BakedLight& light = sources_->light(look.plan, part);
        Pixels pixels{part.lightMap.width, part.lightMap.height, {}};
        Ink sun = Ink::of(look.sun), air = Ink::of(look.sky);
        for (size_t i = 0; i < light.sun.size(); ++i) {
            // As an eye takes it: what lies in the shade is not as dark as its light is weak.
            auto seen = [&](double sunlight, double skylight) {
                return 1.1 * (1 - std::exp(-1.05 * (light.sun[i] * sunlight + light.sky[i] * skylight)));
            };
            pixels.argb.push_back(Ink{seen(sun.r, air.r), seen(sun.g, air.g), seen(sun.b, air.b)}.argb());
        }
        return pixels;
    }
    const std::string& role = sources_->part(map, name).role;
    auto surface = look.surfaces.find(role);
    if (surface == look.surfaces.end())
        throw ArgumentError("map " + map + " doesn't say what its " + role + " is made of");
    return sources_->surface(surface->second);
}

Pixels Scenery::sky(const std::string& key, const std::string& face) const {
    auto look = sources_->skies.find(key);
    if (look == sources_->skies.end()) throw ArgumentError("content/models/maps describes no sky " + key);
    return skyPicture(look->second, face);
}

std::string Scenery::skyText(const std::string& key) const { return sources_->skyTexts[key]; }

Pixels Scenery::plan(const std::string& map, const std::vector<double>& radar) const {
    if (radar.size() != 6) throw ArgumentError("map " + map + " has no place on the radar");
    const BlockTree& blocks = sources_->shades(sources_->look(map).plan);
    double floor = 0, right = 1, bottom = 1;
    for (const PlanPart& part : sources_->plans.at(sources_->look(map).plan).parts) {
        if (part.role != "ground") continue;
        for (const Block::Face* face : part.faces())
            for (const Vector3& corner : face->corners) {
                if (face->normal.z > 0.9) floor = corner.z;
                right = std::max(right, radar[0] * corner.x + radar[1] * corner.y + radar[2]);
                bottom = std::max(bottom, radar[3] * corner.x + radar[4] * corner.y + radar[5]);
            }
    }
    int width = static_cast<int>(right), height = static_cast<int>(bottom);
    double whole = radar[0] * radar[4] - radar[1] * radar[3];
    constexpr double nothing = -1e9;
    std::vector<double> heights; // with one more column and row, to compare with
    for (int y = 0; y <= height; ++y)
        for (int x = 0; x <= width; ++x) {
            double px = x + 0.5 - radar[2], py = y + 0.5 - radar[5];
            Vector3 from{(px * radar[4] - py * radar[1]) / whole, (py * radar[0] - px * radar[3]) / whole, 5000};
            double near = blocks.distance(from, {0, 0, -1});
            heights.push_back(near < 1e8 ? 5000 - near - floor : nothing);
        }
    return painted(width, height, [&](double u, double v) {
        const double* here =
            &heights[static_cast<size_t>(v * height) * static_cast<size_t>(width + 1) + static_cast<size_t>(u * width)];
        if (*here == nothing) return Ink{};
        double edge = std::max(std::abs(*here - here[1]), std::abs(*here - here[width + 1]));
        Ink low = Ink::of(0x33434D), high = Ink::of(0x9FB6C2);
        Ink tint = *here < 2 ? low : mix(Ink::of(0x52697A), high, std::clamp(*here / 300, 0.0, 1.0));
        return mix(tint, Ink::of(0x12191E), edge > 24 ? 0.75 : 0).faded(0.92);
    });
}

std::string Scenery::effect(const std::string& name) const {
    if (name == "gunlight") return writeModel(tracerModel());
    if (name == "texiao1_tp") return writeModel(muzzleFireModel());
    for (const PlanPart& part : sources_->effects)
        if (part.name == name) return writeModel(make<Mesh>(geometryOf(part, true), name));
    return {};
}
