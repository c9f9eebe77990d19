/*
 * Turns text descriptions of maps into models, textures, skies and radar pictures. `Sources` reads
 * the texts when a `Scenery` is made: first the looks, then each map's plan along with its signs
 * and light layouts, last the effects. A look joins the roles of a plan's parts to patterns and
 * colours, so several maps can share a plan. The public methods find a part there and compute its
 * mesh or picture on demand. Surfaces and surroundings that several parts share are computed once
 * and kept, guarded for use on several threads.
 */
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
#include <numeric>
#include <sstream>

namespace fs = std::filesystem;

namespace {

uint32_t colourOf(const std::string& hex) { return static_cast<uint32_t>(std::strtoul(hex.c_str(), nullptr, 16)); }

using Faces = std::vector<size_t>; // indices of a part's faces

/// How much of its picture a side shows along one of its lengths: the whole would be stripes on the edge of a pane.
double shareShown(double length, double other) { return length < 16 && length < other / 8 ? length / other : 1; }

// `numbers` are places in `part.faces()` and also index the light map's corners, so both must stem
// from the same list of faces. Each face gets vertices of its own. The streams grow together, one
// entry per corner, and must stay in step.
Ref<Geometry> geometryOf(const PlanPart& part, const Faces& numbers, bool withNormals) {
    std::vector<uint32_t> indices;
    std::vector<float> places, uvs, lightUvs, normals;
    auto add = [](std::vector<float>& to, std::initializer_list<double> values) {
        for (double value : values) to.push_back(static_cast<float>(value));
    };
    const std::vector<const Block::Face*> faces = part.faces();
    for (const size_t number : numbers) {
        const Block::Face* face = faces[number];
        Vector3 right = face->right(), down = face->down();
        if (part.units == 0 && face->corners.size() == 4) { // aligns the picture with slanted edges
            // Takes the first edge or its perpendicular as the picture's horizontal, whichever is
            // closer to the usual `right`. The sign below then turns it to the same side as
            // `right`, so that the order of the corners doesn't turn the picture round.
            const Vector3 edge = (face->corners[1] - face->corners[0]).normalised(), across = edge.cross(face->normal);
            const Vector3 along = std::abs(edge.dot(right)) > std::abs(across.dot(right)) ? edge : across;
            right = along * (along.dot(right) < 0 ? -1 : 1), down = right.cross(face->normal);
        }
        double left = 1e9, far = -1e9, top = 1e9, low = -1e9;
        for (const Vector3& corner : face->corners) {
            left = std::min(left, corner.dot(right)), far = std::max(far, corner.dot(right));
            top = std::min(top, corner.dot(down)), low = std::max(low, corner.dot(down));
        }
        const double wide = far - left, high = low - top;
        // Undersides show only the lowest 30 % of the picture, so that firs have no snow there.
        const double across = shareShown(wide, high),
                     shown = shareShown(high, wide) * (face->normal.z < -0.9 ? 0.3 : 1);
        uint32_t first = static_cast<uint32_t>(places.size() / 3);
        for (size_t i = 0; i < face->corners.size(); ++i) {
            const Vector3& corner = face->corners[i];
            double u = corner.dot(right), v = corner.dot(down);
            add(places, {corner.x, corner.y, corner.z});
            // With `units`, the picture runs on across neighbouring faces: position 256 at 128
            // units a copy is u = 2. Otherwise the face's own extent counts, and v is measured
            // from the lower edge: with `shown` 0.3 and no inset it runs from 0.7 to 1. The edge
            // of a pane, 4 wide and 200 high, shows 4 / 200 = 0.02 of the picture's width.
            if (part.units > 0) add(uvs, {u / part.units, v / part.units});
            else
                add(uvs, {part.inset + (1 - 2 * part.inset) * across * (u - left) / wide,
                          part.inset + (1 - 2 * part.inset) * (1 - shown * (low - v) / high)});
            if (!part.lightMap.corners.empty())
                add(lightUvs, {part.lightMap.corners[number][i].first, part.lightMap.corners[number][i].second});
            if (withNormals) add(normals, {face->normal.x, face->normal.y, face->normal.z});
            // A fan around the first corner: four corners give the triangles 0 1 2 and 0 2 3. This
            // needs convex faces.
            if (i >= 2)
                indices.insert(indices.end(),
                               {first, first + static_cast<uint32_t>(i) - 1, first + static_cast<uint32_t>(i)});
        }
    }
    auto geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(places));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    if (!lightUvs.empty()) geometry->addStream(VertexInput3D::lightUv, 2, std::move(lightUvs));
    if (withNormals) geometry->addStream(VertexInput3D::normal, 3, std::move(normals));
    return geometry;
}

/// Splits a large part into pieces, so that only those in sight are drawn, the nearest first.
std::vector<Faces> tilesOf(const PlanPart& part) {
    constexpr double size = 700;
    Bounds whole = part.blocks.at(0).bounds();
    for (const Block& block : part.blocks) whole.add(block.bounds().low), whole.add(block.bounds().high);
    const Vector3 extent = whole.high - whole.low;
    std::map<std::pair<int, int>, Faces> tiles;
    const std::vector<const Block::Face*> faces = part.faces();
    for (size_t i = 0; i < faces.size(); ++i) {
        Vector3 middle;
        // A face goes as a whole to the tile of its middle. It may reach over the tile's border,
        // but it is neither cut nor drawn twice.
        for (const Vector3& corner : faces[i]->corners) middle += corner * (1.0 / double(faces[i]->corners.size()));
        // The length divided by 700 and rounded is the number of tiles, at least 1: 1500 gives 2,
        // and a middle at 800 falls into tile 1. The limit 0.999 keeps a middle on the far border
        // in the last tile.
        auto place = [](double from, double length) {
            const double count = std::max(1.0, std::round(length / size));
            return static_cast<int>(std::min(from / length, 0.999) * count);
        };
        tiles[{place(middle.x - whole.low.x, extent.x), place(middle.y - whole.low.y, extent.y)}].push_back(i);
    }
    std::vector<Faces> all;
    for (auto& [place, tile] : tiles) all.push_back(std::move(tile));
    return all;
}

struct MapLook {
    std::string plan;
    std::map<std::string, std::pair<std::string, uint32_t>> surfaces; // pattern and colour by `PlanPart::role`
    uint32_t sun = 0xFFF6E0, sky = 0xB8C8DC;
    Vector3 toSun = USUAL_SUN;
    double bright = 1;  // how strong the sun is
    std::string ownSky; // key of the map's own sky, or ""
};

const char* const skyFaces[] = {"skybox_left",  "skybox_right",  "skybox_back",
                                "skybox_front", "skybox_bottom", "skybox_top"};

} // namespace

// `maps`, `plans` and `effects` are filled by the constructor and only read later, so threads use
// them without a lock. Surroundings and lamps point to blocks inside `plans`, which therefore must
// not change afterwards.
struct Scenery::Sources {
    fs::path folder;
    std::map<std::string, MapLook> maps;
    std::map<std::string, SkyLook> skies;
    std::map<std::string, std::string> skyTexts;
    std::map<std::string, Plan> plans;
    std::vector<PlanPart> effects;

    Sources(const fs::path& folder, Letters letters) : folder(folder), letters_(std::move(letters)) {
        std::function<void(const PlanLine&)> read;
        // `read` remembers who reads the current section. The line that opens a section goes to
        // its own reader too, so it can carry pairs itself.
        for (const PlanLine& line : readPlanLines(folder / "maps/looks.txt")) {
            if (!line.isInner) read = readerOf(line);
            else if (read) line.expectWords(0); // an indented line continues the one above with "key=value" pairs
            else line.fail("goes on with nothing");
            read(line);
        }
        for (auto& [key, look] : maps) finish(look);
        effects = readPlan(folder / "effects/effects.txt", "model").parts;
    }

    /// Returns the function that reads this line and those that continue it.
    std::function<void(const PlanLine&)> readerOf(const PlanLine& line) {
        const std::string kind = line.words.empty() ? "" : line.words[0],
                          key = line.words.size() > 1 ? line.words[1] : "";
        if (kind == "every" && line.words.size() == 1) return [this](auto& more) { readSurfaces(more, every_); };
        if (kind == "sky" && line.words.size() == 2) return [this, key](auto& more) { readSky(more, key); };
        if (kind != "map" || line.words.size() != 3) line.fail("every, map KEY PLAN, or sky KEY");
        // A map starts as a copy of what `every` has said so far, so `every` must come first in
        // the text; the map's own pairs then replace the copied ones. The reader may keep a
        // reference because a `std::map` doesn't move its entries when others are added.
        MapLook& look = maps[key] = every_;
        look.plan = line.words[2];
        return [&look](auto& more) { readSurfaces(more, look); };
    }
    /// Draws the map's signs and reads its plan.
    void finish(const MapLook& look) {
        // The text after the slash is drawn: `sign/BAR` asks for BAR. Without a function for
        // letters, a sign is a single pixel.
        for (auto& [role, surface] : look.surfaces) // drawn now, because worker threads can't draw text
            if (const size_t slash = surface.first.find('/'); slash != std::string::npos)
                signs_[surface.first] = letters_ ? letters_(surface.first.substr(slash + 1)) : Pixels{1, 1, {0}};
        if (plans.contains(look.plan)) return;
        Plan& plan = plans[look.plan] = readPlan(folder / "maps" / (look.plan + ".txt"), "part");
        // Faces must be hidden before the light layout is made: `geometryOf` looks up the layout's
        // corners by a face's number in `part.faces()`, and hiding faces later would shift these
        // numbers.
        plan.hideInnerFaces();
        for (PlanPart& part : plan.parts)
            if (!part.isPlain) part.lightMap = LightLayout(part.faces(), 24);
    }
    static void readSurfaces(const PlanLine& line, MapLook& look) {
        for (auto& [key, value] : line.keys) {
            size_t colon = value.find(':');
            // These keys are taken before roles, so no role can be called sun, light, sky, from or
            // bright. Anything else needs a colon: wall=brick:AA5500 gives the role wall the
            // pattern brick and the colour 0xAA5500.
            if (key == "sun") look.sun = colourOf(value);
            else if (key == "light") look.sky = colourOf(value);
            else if (key == "sky") look.ownSky = value;
            else if (key == "from") look.toSun = wayOf(line, value);
            else if (key == "bright") look.bright = line.numberOf(value);
            else if (colon == std::string::npos) line.fail("ROLE=PATTERN:COLOUR");
            else look.surfaces[key] = {value.substr(0, colon), colourOf(value.substr(colon + 1))};
        }
    }
    static Vector3 wayOf(const PlanLine& line, const std::string& value) {
        const std::vector<std::string> way = split(value, ",");
        if (way.size() != 3) line.fail("from=X,Y,Z");
        return {line.numberOf(way[0]), line.numberOf(way[1]), line.numberOf(way[2])};
    }
    void readSky(const PlanLine& line, const std::string& name) {
        SkyLook& look = skies[name];
        // Kept so that `Scenery::text` changes along with the sky.
        skyTexts[name] += line.text;
        const std::pair<const char*, uint32_t*> colours[] = {{"zenith", &look.zenith},
                                                             {"horizon", &look.horizon},
                                                             {"cloud", &look.cloud},
                                                             {"land", &look.land},
                                                             {"sun", &look.sun}};
        const std::pair<const char*, double*> numbers[] = {{"clouds", &look.clouds},
                                                           {"height", &look.sunHeight},
                                                           {"hills", &look.hills},
                                                           {"stars", &look.stars},
                                                           {"peaks", &look.peaks}};
        for (auto& [key, value] : line.keys) {
            bool known = key == "from";
            if (known) {
                // Normalised, z is the sine of the sun's height. Pairs come in alphabetical order,
                // so `height` on the same line overrides the height from `from`.
                const Vector3 sun = wayOf(line, value).normalised();
                look.sunX = sun.x, look.sunY = sun.y, look.sunHeight = sun.z;
            }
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
    const std::pair<std::string, uint32_t>& surfaceOf(const std::string& map, const PlanPart& part) const {
        auto found = look(map).surfaces.find(part.role);
        if (found == look(map).surfaces.end())
            throw ArgumentError("map " + map + " doesn't say what its " + part.role + " is made of");
        return found->second;
    }
    const PlanPart& part(const std::string& map, const std::string& name) const {
        for (const PlanPart& part : plans.at(look(map).plan).parts)
            if (part.name == name) return part;
        throw ArgumentError("map " + map + " has no part " + name);
    }

    // The functions below are called on several threads. Data shared by many parts is computed once.
    BakedLight light(const std::string& map, const PlanPart& part) {
        const MapLook& look = this->look(map);
        std::vector<Lamp> lamps;
        for (const PlanPart* lamp : lampsOf(look.plan)) lamps.push_back({&lamp->blocks, lamp->shines});
        return bakeLight(part.lightMap, part.faces(), surroundings(map), lamps, look.toSun);
    }
    // The order is that of the plan's parts. `light` passes the lamps on in this order, and
    // `texture` calls this again to match each lamp's colour with its share of the light, so both
    // depend on getting the same list.
    std::vector<const PlanPart*> lampsOf(const std::string& plan) const {
        std::vector<const PlanPart*> lamps;
        for (const PlanPart& part : plans.at(plan).parts)
            if (part.shines > 0) lamps.push_back(&part);
        return lamps;
    }
    // The mutex covers just the search for the entry, the entry's flag the slow work: threads that
    // want the same map wait for it, others go on. References to entries stay valid while more are
    // added. If the work throws, the flag stays unset and the next caller tries again.
    const Surroundings& surroundings(const std::string& map) {
        std::unique_lock lock(making_);
        auto& [once, around] = surroundings_[map];
        lock.unlock();
        std::call_once(once, [&, &around = around] {
            std::vector<const Block*> blocks;
            std::unordered_map<const Block*, Ink> colours;
            for (const PlanPart& part : plans.at(look(map).plan).parts)
                if (part.castsShadow())
                    for (const Block& block : part.blocks) {
                        blocks.push_back(&block);
                        colours[&block] = Ink::of(surfaceOf(map, part).second);
                    }
            around = std::make_unique<Surroundings>(BlockTree(std::move(blocks)), std::move(colours));
        });
        return *around;
    }
    // A pattern without a slash is a plain surface. With one it carries text: `sign/BAR` becomes a
    // neon sign, `brick/BAR` letters on brick. The colour belongs to the key, so each colour of a
    // pattern has its own picture. `at` throws for a sign that `finish` didn't draw.
    Pixels surface(const std::pair<std::string, uint32_t>& look) {
        std::unique_lock lock(making_);
        auto& [once, picture] = surfaces_[look];
        lock.unlock();
        std::call_once(once, [&, &picture = picture] {
            const auto& [pattern, colour] = look;
            const size_t slash = pattern.find('/');
            picture = slash == std::string::npos ? surfacePicture(pattern, colour)
                      : pattern.starts_with("sign/")
                          ? neonPicture(signs_.at(pattern), colour)
                          : letteredPicture(signs_.at(pattern), pattern.substr(0, slash), colour);
        });
        return picture;
    }

private:
    const Letters letters_;
    std::map<std::string, Pixels> signs_;
    MapLook every_;
    std::mutex making_;
    std::map<std::string, std::pair<std::once_flag, std::unique_ptr<Surroundings>>> surroundings_;
    std::map<std::pair<std::string, uint32_t>, std::pair<std::once_flag, Pixels>> surfaces_;
};

Scenery::Scenery(const fs::path& sources, Letters letters)
    : sources_(std::make_unique<Sources>(sources, std::move(letters))) {}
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

// Gathers what the map's pictures and models are made from, so that a change in the plan, the
// light, the sky or a surface shows in the text. A new setting in `MapLook` that affects the
// result has to be written here as well.
std::string Scenery::text(const std::string& map) const {
    const MapLook& look = sources_->look(map);
    const Plan& plan = sources_->plans.at(look.plan);
    std::ostringstream text;
    text << plan.text << look.sun << " " << look.sky << " " << skyText(look.ownSky);
    for (const double side : {look.toSun.x, look.toSun.y, look.toSun.z, look.bright}) text << " " << side;
    for (const PlanPart& part : plan.parts) {
        auto& [pattern, colour] = sources_->surfaceOf(map, part);
        text << "\n" << pattern << " " << colour;
    }
    return text.str();
}

std::string Scenery::part(const std::string& map, const std::string& name) const {
    const PlanPart& part = sources_->part(map, name);
    std::vector<Ref<Node3D>> tiles;
    for (const Faces& tile : tilesOf(part)) tiles.push_back(make<Mesh>(geometryOf(part, tile, false), name));
    return writeModel(tiles);
}

// The name decides: `skybox_` at its beginning means a face of the sky, `_l` at its end a light
// map, anything else a part's surface. A part's own name must therefore have neither.
Pixels Scenery::texture(const std::string& map, const std::string& name) const {
    const MapLook& look = sources_->look(map);
    if (name.starts_with("skybox_")) return sky(look.ownSky, name);
    if (name.ends_with("_l")) {
        const PlanPart& part = sources_->part(map, name.substr(0, name.size() - 2));
        const BakedLight light = sources_->light(map, part);
        Pixels pixels{part.lightMap.width, part.lightMap.height, {}};
        // Each light is a colour and the share of it that each pixel receives: sun, sky, then the
        // lamps, which shine in the colour of their surface.
        std::vector<std::pair<Ink, const std::vector<float>*>> lights{{Ink::of(look.sun) * look.bright, &light.sun},
                                                                      {Ink::of(look.sky), &light.sky}};
        const std::vector<const PlanPart*> lamps = sources_->lampsOf(look.plan);
        for (size_t i = 0; i < lamps.size(); ++i)
            lights.emplace_back(Ink::of(sources_->surfaceOf(map, *lamps[i]).second), &light.lamps[i]);
        for (size_t i = 0; i < light.sun.size(); ++i) {
            // Tone mapping: like the eye, it brightens the shade.
            auto seen = [&](double Ink::* channel) {
                // `glow` differs by channel, so it is added apart from the lights, which have one
                // share for all three. The curve below flattens towards 1.1: a sum of 1 gives
                // 0.72, and a quarter of that still 0.25.
                double sum = Ink::of(look.sun).*channel * look.bright * light.glow[i].*channel;
                for (auto& [colour, share] : lights) sum += colour.*channel * (*share)[i];
                return 1.1 * (1 - std::exp(-1.05 * sum));
            };
            pixels.argb.push_back(Ink{seen(&Ink::r), seen(&Ink::g), seen(&Ink::b)}.argb());
        }
        return pixels;
    }
    return sources_->surface(sources_->surfaceOf(map, sources_->part(map, name)));
}

Pixels Scenery::sky(const std::string& key, const std::string& face) const {
    auto look = sources_->skies.find(key);
    if (look == sources_->skies.end()) throw ArgumentError("content/models/maps describes no sky " + key);
    return skyPicture(look->second, face);
}

std::string Scenery::skyText(const std::string& key) const { return sources_->skyTexts[key]; }

/// The map from above, without roofs and whatever else begins above people's heads: rooms and their doors are visible.
Pixels Scenery::plan(const std::string& map, const std::vector<double>& radar) const {
    if (radar.size() != 6) throw ArgumentError("map " + map + " has no place on the radar");
    constexpr double heads = 150, sky = 5000, nothing = -1e9;
    const std::vector<PlanPart>& parts = sources_->plans.at(sources_->look(map).plan).parts;
    std::vector<const Block*> grounds, things;
    // The picture begins at column and row 0 and reaches as far right and down as the ground;
    // other parts don't enlarge it.
    double right = 1, bottom = 1, lowest = sky;
    for (const PlanPart& part : parts) {
        if (!part.isGround()) continue;
        for (const Block& block : part.blocks) {
            grounds.push_back(&block);
            lowest = std::min(lowest, block.bounds().high.z);
            for (const Vector3& corner : {block.bounds().low, block.bounds().high}) {
                right = std::max(right, radar[0] * corner.x + radar[1] * corner.y + radar[2]);
                bottom = std::max(bottom, radar[3] * corner.x + radar[4] * corner.y + radar[5]);
            }
        }
    }
    // Looks straight down from a height of 5000. A hit after 4880 means a top at 120; a distance
    // of 10000 or more counts as no hit.
    auto topAt = [](const BlockTree& blocks, const Vector3& place) {
        double far = blocks.distance({place.x, place.y, sky}, {0, 0, -1});
        return far < 2 * sky ? sky - far : nothing;
    };
    const BlockTree ground(grounds);
    auto floorAt = [&](const Vector3& place) {
        double floor = topAt(ground, place);
        return floor == nothing ? lowest : floor; // ships and the sea have no ground below them
    };
    // Drops what begins 150 or more above the floor at its centre: a ceiling at 200 goes, a wall
    // that stands on the floor stays however high it is. The ground is one of the things too, so
    // that bare floor gets the height 0.
    for (const PlanPart& part : parts)
        for (const Block& block : part.blocks)
            if ((part.castsShadow() || part.shines > 0 || part.isGround()) &&
                block.bounds().low.z < floorAt(block.bounds().centre()) + heads)
                things.push_back(&block);
    const BlockTree all(things);

    int width = static_cast<int>(right), height = static_cast<int>(bottom);
    // The determinant of the radar's turn and scale, by which the way back from pixels to
    // positions divides. It mustn't be 0, so `radar` has to keep both directions apart.
    double whole = radar[0] * radar[4] - radar[1] * radar[3];
    std::vector<double> heights; // above the ground; with an extra column and row, so that all points have neighbours
    for (int y = 0; y <= height; ++y)
        for (int x = 0; x <= width; ++x) {
            // Takes the pixel's centre back to the map. With `radar` 0.1, 0, 50, 0, -0.1, 60
            // column 149 gives px = 99.5 and x = 99.5 * -0.1 / -0.01 = 995.
            double px = x + 0.5 - radar[2], py = y + 0.5 - radar[5];
            Vector3 place{(px * radar[4] - py * radar[1]) / whole, (py * radar[0] - px * radar[3]) / whole};
            // Without a hit the difference is hugely negative and ends as `nothing` too. The
            // margin of 1 keeps floors that come out slightly below 0.
            double above = topAt(all, place) - floorAt(place);
            heights.push_back(above < -1 ? nothing : above);
        }
    return painted(width, height, [&](double u, double v) {
        // A row has width + 1 entries, so `here[1]` is the point to the right and `here[width +
        // 1]` the one below, also at the picture's border.
        const double* here =
            &heights[static_cast<size_t>(v * height) * static_cast<size_t>(width + 1) + static_cast<size_t>(u * width)];
        if (*here == nothing) return Ink{}.faded(0);
        double edge = 0;
        // Two of the four neighbours are enough to find each step once, which keeps the outlines
        // thin. Steps of more than 24 are darkened; a border with empty space isn't.
        for (double beside : {here[1], here[width + 1]})
            if (beside != nothing) edge = std::max(edge, std::abs(*here - beside));
        Ink low = Ink::of(0x33434D), high = Ink::of(0x9FB6C2);
        Ink tint = *here < 2 ? low : mix(Ink::of(0x52697A), high, std::clamp(*here / 300, 0.0, 1.0));
        return mix(tint, Ink::of(0x12191E), edge > 24 ? 0.75 : 0).faded(0.92);
    });
}

// Two effects are built by code, the others come from the effects' text; an unknown name gives an
// empty string, not an error. Effects aren't split into tiles, and they carry normals, which the
// parts of maps don't.
std::string Scenery::effect(const std::string& name) const {
    if (name == "gunlight") return writeModel(tracerModel());
    if (name == "texiao1_tp") return writeModel(muzzleFireModel());
    for (const PlanPart& part : sources_->effects)
        if (part.name == name) {
            Faces all(part.faces().size());
            std::iota(all.begin(), all.end(), 0);
            return writeModel(make<Mesh>(geometryOf(part, all, true), name));
        }
    return {};
}
