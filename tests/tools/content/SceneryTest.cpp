/*
 * Checks the packed resources for whole maps with free paths, sensible lights, seamless skies, and
 * complete effects and HUD atlases. Packed turns a plain name into a versioned file by way of the
 * version lists; pictureOf and modelOf then decode single members and record a failure instead of
 * stopping. Map gathers the triangles of a map's models, complains about faulty ones while it is
 * built, and afterwards answers where there is ground and where a body would be stopped. The tests
 * read the same room configuration and hold its rows against those helpers.
 */
#include "tools/content/ResourceTree.h"

#include "platform/core/ByteArray.h"
#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/data/Json.h"
#include "platform/data/Xml.h"
#include "platform/display/skin/Bundle.h"
#include "platform/gpu/Bitmap.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/parsers/ModelParser.h"
#include "platform/scene/Skin.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

/// The tree that the build has packed, asked as the client asks.
struct Packed {
    // CONTENT_DIR has to be set before a Packed is made, since the result of getenv goes into the
    // path as it is.
    fs::path root = fs::path(std::getenv("CONTENT_DIR")) / "mobile/tempResource1";

    Ref<ByteArray> file(const std::string& address) const {
        return make<ByteArray>(std::string_view(readFile(root / address)));
    }
    // Finds its version through versions(), which itself reads a config. The fixed version of the
    // list of lists ends that circle. The name "challenge/challenge" is looked up as
    // "challenge_challenge", but keeps its slash in the file's path. A name that is not listed
    // throws.
    Xml config(const std::string& name) const {
        std::string key = replaceAll(name, "/", "_");
        std::string version = name == "versionversion" ? "2" : versions("versionversion").at(key);
        auto bytes = file("config.version/" + name + "." + version + ".qmdt");
        // Configs lie there compressed and must be inflated before they are parsed.
        bytes->inflate();
        return Xml::parse(bytes->toString());
    }
    // Nothing is kept between calls, so each one reads and parses the list anew. Of two rows with
    // one key, the later wins.
    std::map<std::string, std::string> versions(const std::string& list) const {
        std::map<std::string, std::string> found;
        for (const Xml& row : config(list).children()) found[row.attr("key")] = row.attr("value");
        return found;
    }
    SymbolMap package(const std::string& path) const { return Bundle::read(*file(path)); }
    // The version comes from the list called "version", and a name that is missing there throws
    // out of the test.
    SymbolMap named(const std::string& name) const {
        return package("assets/effect/" + name + "." + versions("version").at(name) + ".reel");
    }
};

// Uses EXPECT because ASSERT cannot be used in a function that returns a value. Callers get empty
// pixels for a missing member and go on, so that one run reports several gaps.
Pixels pictureOf(const SymbolMap& package, const std::string& member) {
    auto found = package.find(member);
    EXPECT_NE(found, package.end()) << member;
    if (found == package.end() || !found->second) return {};
    Pixels pixels = decodePixels(found->second->view());
    EXPECT_FALSE(pixels.argb.empty()) << member;
    return pixels;
}

// An exception from the parser becomes a failure that names the member. The caller then gets
// whatever objects the parser holds, perhaps none, and has to check before it takes one.
std::vector<Ref<Node3D>> modelOf(const SymbolMap& package, const std::string& member) {
    auto found = package.find(member);
    EXPECT_NE(found, package.end()) << member;
    if (found == package.end()) return {};
    ModelParser parser;
    EXPECT_NO_THROW(parser.parse(found->second)) << member;
    return parser.objects();
}

// Carries its box along, because the searches below ask very many triangles about one point and
// the box answers for most of them cheaply.
struct Triangle {
    Vector3 a, b, c;
    Bounds bounds;

    Triangle(const Vector3& a, const Vector3& b, const Vector3& c) : a(a), b(b), c(c), bounds{a, a} {
        bounds.add(b);
        bounds.add(c);
    }
    // The box, widened by the distance, can only rule a triangle out. What passes it is measured
    // exactly, and a point at just the given distance is not within.
    bool isWithin(double distance, const Vector3& point) const {
        const auto& [low, high] = bounds;
        return point.x > low.x - distance && point.x < high.x + distance && point.y > low.y - distance &&
               point.y < high.y + distance && point.z > low.z - distance && point.z < high.z + distance &&
               distanceTo(point) < distance;
    }

private:
    // The point is dropped onto the triangle's plane. If its foot is inside, the height over the
    // plane is the distance, otherwise that to the nearest edge. For the corners (0,0,0), (10,0,0)
    // and (0,10,0), the point (2,2,5) is 5 away by its height, and (-6,0,8) is 10 away from the
    // first corner.
    double distanceTo(const Vector3& point) const {
        Vector3 normal = (b - a).cross(c - a).normalised();
        Vector3 foot = point - normal * (point - a).dot(normal);
        bool isInside = true;
        double near = 1e9;
        for (auto [from, to] : {std::pair{a, b}, {b, c}, {c, a}}) {
            Vector3 edge = to - from;
            // The normal comes from the same order of corners as the edges, so the sign holds
            // whichever way the triangle is wound.
            isInside = isInside && edge.cross(foot - from).dot(normal) >= 0;
            // The clamp keeps the nearest place on the edge itself. Without it the distance would
            // be to the endless line, and points beyond a corner would seem nearer than they are.
            double part = std::clamp((point - from).dot(edge) / edge.dot(edge), 0.0, 1.0);
            near = std::min(near, (point - from - edge * part).length());
        }
        return isInside ? (point - foot).length() : near;
    }
};

/// A map with what stops a person.
struct Map {
    // One named model of the map. Its tiles are thrown together, so that box and triangles speak
    // for the whole.
    struct Piece {
        std::string name;
        Bounds bounds;
        std::vector<Triangle> triangles;
    };
    std::vector<Piece> pieces;

    // Loads and checks in one go, so making a Map is already a test of its row. The folder carries
    // the version and the files in it do not: gongdi at version 3 would be read from
    // assets/map/gongdi.3/gongdi.reel.
    Map(const Packed& packed, const Xml& row) {
        std::string key = row.attr("key"),
                    folder = "assets/map/" + key + "." + packed.versions("mapVersion").at(key) + "/";
        SymbolMap models = packed.package(folder + key + ".reel"), materials = packed.package(folder + "material.reel");
        // Filled before the models are read, because each model is checked against it, both for
        // its own texture and for the one with _l at the end.
        std::set<std::string> textures;
        for (const std::string& name : split(row.child("materials").attr("values"), " ")) {
            textures.insert(name);
            pictureOf(materials, key + "_material_" + name);
        }
        for (const std::string& name : split(row.child("models").attr("values"), " ")) {
            EXPECT_TRUE(textures.contains(name)) << key << ": no texture for " << name;
            // Bounds turned inside out, to be set by the first triangle. A piece without triangles
            // keeps them and is passed over by obstacle().
            Piece piece{name, {{1e9, 1e9, 1e9}, {-1e9, -1e9, -1e9}}, {}};
            for (const Ref<Node3D>& object : modelOf(models, key + "_" + name)) { // large parts lie there in tiles
                auto mesh = object.as<Mesh>();
                EXPECT_TRUE(mesh) << name;
                if (!mesh) continue;
                // Triangles are taken from the bare geometry too, so a mesh with a place of its
                // own would be tested where it does not stand.
                EXPECT_EQ(Pose::of(mesh->transform()), Pose())
                    << name << ": the map's tree tests boxes without their place";
                // A second texture of that name needs its own coordinates on the mesh.
                if (textures.contains(name + "_l")) EXPECT_TRUE(mesh->geometry->stream(VertexInput3D::lightUv)) << name;
                add(piece, *mesh);
            }
            expectOutsides(piece);
            pieces.push_back(std::move(piece));
        }
    }

    static void add(Piece& piece, const Mesh& mesh) {
        auto& indices = mesh.geometry->indices;
        // Three indices make a triangle, and one or two left over at the end are ignored.
        for (size_t i = 0; i + 2 < indices.size(); i += 3) {
            Triangle t{mesh.geometry->position(indices[i]), mesh.geometry->position(indices[i + 1]),
                       mesh.geometry->position(indices[i + 2])};
            piece.bounds.add(t.bounds.low);
            piece.bounds.add(t.bounds.high);
            piece.triangles.push_back(t);
        }
    }

    /// Body by body, whose triangles share corners. What nobody sees of them is missing, so that a few may look odd.
    static void expectOutsides(const Piece& piece) {
        // Corners closer than 0.01 count as shared, whatever their indices, since vertices may be
        // doubled where colours or edges change.
        auto touches = [](const Triangle& one, const Triangle& other) {
            for (const Vector3& a : {one.a, one.b, one.c})
                for (const Vector3& b : {other.a, other.b, other.c})
                    if ((a - b).length() < 0.01) return true;
            return false;
        };
        int bodies = 0, odd = 0;
        auto body = piece.triangles.begin();
        while (body != piece.triangles.end()) {
            Bounds bounds = body->bounds;
            auto end = body + 1;
            // A body grows as long as the next triangle in the list touches one that it already
            // has. This relies on the order in the list: a triangle that touches none of them
            // begins a new body, even if a later one would have joined the two.
            for (; end != piece.triangles.end() && std::any_of(body, end, [&](auto& t) { return touches(t, *end); });
                 ++end)
                bounds.add(end->bounds.low), bounds.add(end->bounds.high);
            // The first sum is six times the volume enclosed, negative when the faces look
            // inwards. The second tells whether they look up on the whole. A closed box of 10 by
            // 10 by 10 turned inside out gives -6000 and 0, and so is odd.
            double volume = 0, above = 0;
            for (; body != end; ++body) {
                const Vector3 a = body->a - bounds.centre(), b = body->b - bounds.centre(),
                              c = body->c - bounds.centre();
                volume += a.dot(b.cross(c)), above += (b - a).cross(c - a).z;
            }
            // A body that looks upwards is let off, because an open one, such as ground without
            // its underside, may well have a negative volume.
            ++bodies, odd += volume < -1 && above < 1;
        }
        // Up to a quarter may be odd: 2 of 8 pass, 3 of 8 do not, and a piece of a single body has
        // none to spare.
        EXPECT_LE(odd * 4, bodies) << piece.name << " is seen from inside";
    }

    /// What a body would touch that stands there; none when it can.
    std::string obstacle(double x, double y, double floor) const {
        // Half the breadth of the body, used as the radius of three balls one over the other. They
        // reach from 16 to 164 over the floor, so that a kerb lower than 16 stops nobody.
        constexpr double width = 24;
        for (const Piece& piece : pieces) {
            // These names are no hindrance here. Of them, only the ones with wuxing are left out
            // in hasFloor() as well, so the others still count as ground.
            if (piece.name.find("wuxing") != std::string::npos || piece.name.find("dianzhui_marks") == 0) continue;
            if (piece.name.starts_with("shengcun")) continue;
            // Passes over whole pieces by their box seen from above, before any triangle is asked.
            if (x < piece.bounds.low.x - width || x > piece.bounds.high.x + width) continue;
            if (y < piece.bounds.low.y - width || y > piece.bounds.high.y + width) continue;
            // The heights are the outer loop, so the piece named is the first that is touched at
            // all, not the nearest.
            for (double height : {40.0, 90.0, 140.0})
                for (const Triangle& triangle : piece.triangles)
                    if (triangle.isWithin(width, {x, y, floor + height})) return piece.name;
        }
        return {};
    }
    // Ground is any triangle less than 1 from the point. Its slope is not asked, so the edge of a
    // wall would do as well.
    bool hasFloor(double x, double y, double floor) const {
        for (const Piece& piece : pieces)
            if (piece.name.find("wuxing") == std::string::npos)
                for (const Triangle& triangle : piece.triangles)
                    if (triangle.isWithin(1, {x, y, floor})) return true;
        return false;
    }
    // Walks the way and asks for ground and free room at each place. A single point is a way too
    // and is tested once; an empty way tests nothing.
    void expectFree(const std::string& what, std::vector<Vector3> way) const {
        for (size_t i = 0; i < way.size(); ++i) {
            // The last point has no next one and takes itself, which makes a step of no length and
            // a single test.
            Vector3 step = way[std::min(i + 1, way.size() - 1)] - way[i];
            // Rounded down, so the places lie at least 60 apart on longer stretches: 200 is cut
            // into 3 parts of about 67, and 119 stays whole. The end of a stretch is tested as the
            // beginning of the next.
            int steps = std::max(1, static_cast<int>(step.length() / 60));
            for (int k = 0; k < steps; ++k) {
                // The height is interpolated as well, so ground between two points must follow the
                // straight line to within 1.
                Vector3 at = way[i] + step * (double(k) / steps);
                EXPECT_TRUE(hasFloor(at.x, at.y, at.z)) << what << ": no ground at " << at.x << " " << at.y;
                EXPECT_EQ(obstacle(at.x, at.y, at.z), "") << what << " at " << at.x << " " << at.y;
            }
        }
    }
};

// Fewer than three parts throw, and any after the third are ignored.
Vector3 pointOf(const std::string& text) {
    auto parts = split(text, ",");
    return {toNumber(parts.at(0)), toNumber(parts.at(1)), toNumber(parts.at(2))};
}

// The way round that people of the challenges run.
const std::vector<Vector3> roundWay = {
    {-591, 1296, 0},  {617, 1385, 0},   {1559, 1413, 0},  {1806, 1002, 0},  {1694, -740, 0},   {1692, -1035, 0},
    {1562, -1198, 0}, {1284, -1382, 0}, {273, -1478, 0},  {-781, -1470, 0}, {-1138, -1465, 0}, {-1519, -1341, 0},
    {-1646, -811, 0}, {-1648, 1154, 0}, {-1494, 1312, 0}, {-1127, 1446, 0}, {-803, 1469, 0},   {-591, 1296, 0}};

} // namespace

TEST(Scenery, mapsHaveAllPartsAndFreePaths) {
    Packed packed;
    const Xml stages = packed.config("challenge/challenge");
    for (const Xml& row : packed.config("roomConfig").child("maps").children()) {
        std::string key = row.attr("key");
        SCOPED_TRACE(key);
        Map map(packed, row);
        // Looks for the text anywhere in a piece's name, so one piece is enough for each rule.
        const auto has = [&](const char* rule) {
            return std::ranges::any_of(map.pieces,
                                       [&](auto& piece) { return piece.name.find(rule) != std::string::npos; });
        };
        EXPECT_TRUE(has("ground") || has("floor")) << "its radar is empty";
        for (const char* rule : {"chuanqiang", "dianzhui", "wuxing", "ladder_00_t", "fence_t"})
            EXPECT_TRUE(has(rule)) << "nothing called " << rule;
        if (key == "xinshouyindao") {
            // Two ways instead of one, so that the stretch from y -420 to y -600 between them is
            // not walked.
            map.expectFree("the training", {{-3765, 2023, -732}, {-3900, 1100, -732}, {-4155, -420, -732}});
            map.expectFree("the training", {{-4155, -600, -732},
                                            {-4155, -1070, -732},
                                            {-1550, -990, -732},
                                            {-110, -940, -732},
                                            {1310, -940, -732},
                                            {3200, -1350, -732}});
            // This map is judged by those two ways alone; neither team places nor stages are
            // looked up for it.
            continue;
        }
        for (const char* team : {"team1", "team2"})
            for (const Xml& born : row.child("teambattle").children(team)) map.expectFree(team, {pointOf(born.text())});
        for (const Xml& stage : stages.children()) {
            // Stages name their map by its id, not by the key that the files go by.
            if (stage.attr("mapId") != row.attr("id")) continue;
            SCOPED_TRACE("stage " + stage.attr("id"));
            // Walked anew for each stage on this map, so that a failure is reported under the
            // stage's number.
            map.expectFree("the way round", roundWay);
            map.expectFree("where robots' enemies begin", {{-787, -1549, 0}});
            map.expectFree("the player", {pointOf(stage.attr("bornPs"))});
            for (const Xml& round : stage.child("rounds").children())
                for (const std::string& place : split(round.attr("enemyPs"), " "))
                    map.expectFree("a foe", {pointOf(place)});
        }
    }
}

/// In the open, where the player's own hands take the ambient light twice and the one over him shines with double
/// force.
TEST(Scenery, lightsAreNeitherTooDarkNorTooBright) {
    for (const Xml& row : Packed().config("roomConfig").child("maps").children()) {
        Xml lights = row.child("lights");
        // Lights are lists parted by commas, and a field is picked by its place in the list. A
        // list that is too short throws.
        auto field = [&](const char* light, size_t number) {
            return toNumber(split(lights.child(light).text(), ",").at(number));
        };
        // Field 0 holds a packed colour, of which only the red byte is taken, as a share from 0 to
        // 1.
        double above = (toUint32(field("omni", 0)) >> 16 & 0xFF) / 255.0;
        // With an ambient share of 0.3, a directional one of 0.5 and a red of 128, this is 0.6 +
        // 0.5 + 1.004 = 2.104, just within the limits.
        double all = 2 * field("ambient", 1) + field("directional", 4) + 2 * above;
        EXPECT_GT(all, 1) << row.attr("key");
        EXPECT_LT(all, 2.2) << row.attr("key");
    }
}

/// Players' hands darken where a shadow is seen on the ground, because both are reckoned from the sun's direction.
TEST(Scenery, shadowsOnHandsComeFromTheSunsDirection) {
    for (const Xml& row : Packed().config("roomConfig").child("maps").children()) {
        // Reads three fields in a row from the given place on, because the two lights keep their
        // vectors at different places.
        auto direction = [&](const char* light, size_t first) {
            auto fields = split(row.child("lights").child(light).text(), ",");
            return Vector3{toNumber(fields.at(first)), toNumber(fields.at(first + 1)), toNumber(fields.at(first + 2))};
        };
        const Vector3 cover = direction("omni", 3);
        // Both are brought to length 1, so the product is the cosine of the angle between them.
        // Below -0.99 they point against each other to within about 8 degrees.
        EXPECT_LT(cover.normalised().dot(direction("directional", 0).normalised()), -0.99) << row.attr("key");
        // Needs the vector at its full length, which is why it is not normalised when it is read.
        EXPECT_GT(cover.length(), 1000) << row.attr("key") << ": it ends there";
    }
}

TEST(Scenery, robotsPathsAreFree) {
    Packed packed;
    for (const Xml& row : packed.config("roomConfig").child("maps").children()) {
        if (row.attr("key") != "gongdi") continue;
        Map map(packed, row);
        std::vector<Vector3> path;
        for (const Xml& point : packed.config("mapxml/gongdi").children()) {
            // An element called n ends one path and begins the next. Without the clearing, the end
            // of one would be joined to the start of the other and the ground between them tested
            // too.
            if (point.name() == "n") {
                map.expectFree("a robot's path", path);
                path.clear();
            } else {
                path.push_back({toNumber(point.attr("x")), toNumber(point.attr("y")), toNumber(point.attr("z"))});
            }
        }
        // No n needs to follow the last path, so it is tested here. If one did, the way is empty
        // and nothing happens.
        map.expectFree("a robot's path", path);
    }
}

TEST(Scenery, skiesHaveNoSeams) {
    Packed packed;
    auto versions = packed.versions("skyboxVersion");
    for (const Xml& sky : packed.config("roomConfig").child("skyboxes").children()) {
        std::string key = sky.attr("key");
        SymbolMap faces = packed.package("assets/skybox/" + key + "." + versions.at(key) + "/material.reel");
        auto face = [&](const char* name) { return pictureOf(faces, key + "_skybox_" + name); };
        // Round the horizon, each picture's right edge meets the next one's left.
        std::vector<Pixels> round{face("front"), face("right"), face("back"), face("left")};
        Pixels top = face("top");
        // Only has to be there and decode; its edges are not compared.
        face("bottom");
        // The width of the top serves for all faces, as width and as height. The indices below
        // hold only for square pictures of one size.
        const size_t side = static_cast<size_t>(top.width);
        // On the whole: a mountain's outline may run between two points.
        auto expectAlike = [&](const Pixels& one, size_t first, size_t step, const Pixels& next, size_t nextFirst) {
            // Each colour by itself: the differences along the edge are averaged, and the mean has
            // to stay below 4 of 255.
            for (int shift : {0, 8, 16}) {
                int sum = 0;
                for (size_t i = 0; i < side * step; i += step)
                    sum += std::abs(int(one.argb[first + i] >> shift & 0xFF) -
                                    int(next.argb[nextFirst + i] >> shift & 0xFF));
                EXPECT_LT(sum / double(side), 4) << key;
            }
        };
        // A step of one whole row walks down a column. With a side of 4, pixels 3, 7, 11 and 15
        // meet 0, 4, 8 and 12 of the next picture, and the fourth picture meets the first again.
        for (size_t i = 0; i < 4; ++i) expectAlike(round[i], side - 1, side, round[(i + 1) % 4], 0);
        // A step of 1 walks along a row: the lowest one of the top against the highest one of the
        // front.
        expectAlike(top, (side - 1) * side, 1, round[0], 0);
    }
}

TEST(Scenery, effectsHaveTheirModelsAndPictures) {
    Packed packed;
    SymbolMap models = packed.named("effectReel"), textures = packed.named("battleEffectReel");
    for (const Xml& effect : packed.config("effect/effect").children()) {
        std::string name = effect.attr("name");
        auto objects = modelOf(models, "effect_" + name + "_effect");
        // Has to stop the test here, since the first object is taken without a further look.
        ASSERT_EQ(objects.size(), 1u) << name;
        ASSERT_TRUE(objects[0].as<Mesh>()) << name;
        // Holds both ways: the muzzle's effect needs the name on its mesh and on something found
        // from there, and no other effect may have both.
        EXPECT_EQ(objects[0]->name == "gunlight" && objects[0]->find("gunlight"), name == "gunlight");
        // What follows is asked of this one effect only, the one that has to be a skin with three
        // surfaces.
        if (name != "texiao1_tp") continue;
        auto fire = objects[0].as<Skin>();
        ASSERT_TRUE(fire);
        EXPECT_EQ(fire->surfaces.size(), 3u);
        EXPECT_EQ(fire->firstJoint(), "Bone049");
    }
    EXPECT_EQ(textures.size(), 46u);
    // The number alone would not show a broken picture, so each member is decoded as well.
    for (auto& [member, bytes] : textures) pictureOf(textures, member);
    SymbolMap paints = packed.named("painting");
    for (const char* name : {"painting010", "painting011", "painting012"})
        pictureOf(paints, std::string("painting_") + name);
}

TEST(Scenery, particlesStayWithinTheirAtlasCells) {
    Packed packed;
    Pixels opacity = pictureOf(packed.named("battleEffectReel"), "battleEffect_particleEffectOp");
    // A run of cells in an atlas cut into grid by grid squares, numbered from 0 along the rows
    // from the top.
    struct Cells {
        int grid, first, count;
    };
    for (auto [grid, first, count] :
         {Cells{32, 0, 33}, {32, 33, 3},  {32, 37, 3},   {32, 41, 24},  {32, 65, 1},   {32, 68, 6},   {32, 80, 16},
          {32, 112, 8},     {32, 120, 8}, {32, 144, 16}, {32, 176, 16}, {32, 208, 16}, {32, 240, 16}, {32, 272, 16},
          {32, 304, 16},    {16, 208, 8}, {16, 224, 8},  {16, 240, 2},  {16, 243, 8},  {8, 40, 8}})
        for (int cell = first; cell < first + count; ++cell) {
            // In a sheet 1024 wide, a grid of 32 makes cells of 32 pixels. Cell 33 is then the
            // second of the second row, with left and top both 32.
            int side = opacity.width / grid, left = cell % grid * side, top = cell / grid * side;
            double inner = 0, edge = 0;
            for (int y = 0; y < side; ++y)
                for (int x = 0; x < side; ++x) {
                    // Opacity is kept in the colour of this picture, so the lowest byte is read
                    // and not the alpha.
                    double alpha = opacity.argb[static_cast<size_t>((top + y) * opacity.width + left + x)] & 0xFF;
                    // The outermost ring of pixels is judged apart from the rest: the inside must
                    // show something above 60, while the ring must stay below 40.
                    bool isEdge = x == 0 || y == 0 || x == side - 1 || y == side - 1;
                    (isEdge ? edge : inner) = std::max(isEdge ? edge : inner, alpha);
                }
            EXPECT_GT(inner, 60) << "nothing in cell " << cell << " of " << grid;
            // An arc leaves its cell through the lower edge, where it begins.
            if (cell != 65) EXPECT_LT(edge, 40) << "cell " << cell << " of " << grid << " runs into the next";
        }
}

TEST(Scenery, theHudHasAllItsPictures) {
    // Names that each atlas must have, parted by spaces. Of numbered series often just the ends
    // are listed, such as Time0 and Time9.
    const std::map<std::string, std::string> names = {
        {"fullScreenEffect",
         "aimCrossGreen aimCrossRed aimCross0 attackSource attackTwinkle c4 evilAttackIcon flashbang red tool amber "
         "flashbang_amber effect1"},
        {"radarAndMap",
         "arrow bag bomb_area_a bomb_area_b buttonBack directionBack directionBackButton directionBar exist map "
         "normal playerList radar_c4_drop radar_c4_holder radar_c4_planted radar_mask_bg radar_mask_pointer "
         "radar_spot_red radarYourself reloadBullets rightMouse squat teammate_ct_attack teammate_ct_normal "
         "teammate_ct_outsight teammate_death teammate_t_attack teammate_t_normal teammate_t_outsight "
         "masterWeapon secondMasterWeapon knife bomb C4 flashBomb box_1 gongdi xinshouyindao"},
        {"gameInformation",
         "0 9 BianyiHuman BianyiHumanCount BianyiZombie BianyiZombieCount BioAbilityBerserker BioAbilityBerserkerCD "
         "BioAbilityBugGrenade BioAbilityBugGrenadeCD BioHumanCount BioHumanLevel0 BioHumanLevel9 BioHumanLevelBG "
         "BioHumanLevelMax BioHumanLevelX BioJumpTip BioKillIcon BioRadarBG BioZombieCount Change_Bg_Left "
         "Change_Bg_Mid "
         "Change_Bg_Right Change_Evil_Bg Change_Invalid Change_Select Change_SelectBg Change_Skill_Bg Change_Title "
         "CommonAceGoldBig CommonAceGrayBig CommonBottomBg CommonKillTen CommonLast10Enemy CommonLast10Self "
         "CommonLast1min "
         "CommonNumberIconArmor CommonNumberIconHealth CommonNumberIconMoney CommonTipBg CommonNumberSizeBig0 "
         "CommonNumberSizeBig9 CommonNumberSizeBigDiv CommonNumberSizeMid0 CommonNumberSizeMid9 CommonNumberSizeSmall0 "
         "CommonNumberSizeSmall9 CommonNumberSizeSmallDiv Damage_BarBg Damage_Icon_Highlight Damage_Icon_Normal Draw "
         "Failed "
         "Success heal healBG Kill_Bg Kill_Border KillBg killcount_baotou killcount_cqbaotou killcount_cqjisha "
         "killcount_daosha killcount_leisha new_baiyinbaotou new_chuangqiangbaotou new_commonKillOne new_revenge "
         "PlayerRankBg "
         "Radar_Bianyi Radar_Point_Bianyi RadarPointHumanFlag1 RadarPointHumanFlag3 Text_Bianyi_Evil_Start "
         "Text_BianyiEvilFound Text_BianyiHumanWin Text_BianyiStart Text_BianyiTransformHuman Text_BianyiZombieWin "
         "Text_BioStart Text_CT_new Text_EvilFound Text_High Text_Human Text_HumanWin Text_KillAllZombie Text_T_new "
         "Text_TransformHuman Text_Yours Text_Zombie Text_ZombieWin Time0 Time9 TimeColon TopBgBianyi TopBgBio "
         "TopBgNormal "
         "TopBgSuvival kill1 kill6 new_huangjinbaotou new_chuanqiangjisha Skill_Icon_SpeedUp Skill_Icon_SpeedUp_CD "
         "Skill_Icon_Shield Skill_Icon_Shield_CD Damage_Bar_1 FreezeTime0 FreezeTime5 BioTimeCount0 BioTimeCount9 "
         "BianyiTimeCount9 Kill_Icon_CK Kill_Icon_Infect Kill_Icon_Melee Kill_Text_CK Kill_Text_Infect Kill_Text_Melee "
         "Change_Select_1 Change_Select_4 Change_Evil_Avatar_3001"},
        {"sniperAimingCross", "sniperAimCross sniperAimCrossBlack"},
        {"topPanel",
         "bar_c4 bar_frame bar_invincible bar_reborn evil evil_icon evil_text mother_icon ladder ladder_level1 "
         "ladder_level7 "
         "ladder_text race race_text single single_text team_battle team_battle_text player_tab_ace_gold "
         "player_tab_ace_gray "
         "player_tab_bg player_tab_border player_tab_dead_icon player_tab_item_bg player_tab_item_self_bg "
         "player_tab_revenge_icon player_tab_title_ct player_tab_title_t survival_box_bg survival_box_line "
         "survival_box_line_bg survival_box_line_level survival_property_bar survival_property_bar_frame "
         "survival_property_text TechStatistic_survival_1 TechStatistic_survival_4 TechStatistic_survival_bg "
         "TechStatisticBg "
         "TechStatisticItemBg TechStatisticStar_new text_c4 text_invincible text_reborn VIP1_1 VIP1_5 VIP2_1 VIP3_1 "
         "VIP4_5 "
         "r_lb r_b3 r_b2 r_b1 r_b0 r_xs r_zs r_ss r_sw r_zw r_shw r_sx r_zx r_shx r_dx r_sj r_zj r_shj r_ys"},
        {"weapon", "baotou cqbaotou cqjisha daosha kill2 kill10 leisha select kill_zisha kill_paw bottom_bq_yuanzheng "
                   "kill_bq_yuanzheng"}};
    Packed packed;
    SymbolMap fixed = packed.named("assets_static_atf"), weapons = packed.named("assets_weapon_atf");
    for (auto& [atlas, list] : names) {
        // The weapon atlas lies in a package of its own, and the package's name is also the
        // beginning of its members' names.
        std::string package = atlas == "weapon" ? "assets_weapon_atf" : "assets_static_atf";
        const SymbolMap& symbols = atlas == "weapon" ? weapons : fixed;
        Pixels sheet = pictureOf(symbols, package + "_" + atlas + "Atf");
        std::map<std::string, Rect> pictures;
        for (const Xml& picture : Xml::parse(symbols.at(package + "_" + atlas + "Xml")->toString()).children())
            pictures[picture.attr("name")] = {toNumber(picture.attr("x")), toNumber(picture.attr("y")),
                                              toNumber(picture.attr("width")), toNumber(picture.attr("height"))};
        for (const std::string& name : split(list, " ")) EXPECT_TRUE(pictures.contains(name)) << atlas << " " << name;
        // Goes through what the atlas itself lists, so pictures that are not named above are
        // checked too.
        for (auto& [name, place] : pictures) {
            // Must stop the test before any pixel is read, because a rectangle that reaches beyond
            // the sheet would lead the index below out of its array.
            ASSERT_LE(place.x + place.width, sheet.width) << name;
            ASSERT_LE(place.y + place.height, sheet.height) << name;
            // One pixel that is not wholly clear is enough and ends both loops. A rectangle
            // without width or height counts as empty.
            bool isSeen = false;
            for (int y = 0; y < int(place.height) && !isSeen; ++y)
                for (int x = 0; x < int(place.width) && !isSeen; ++x)
                    isSeen =
                        sheet.argb[static_cast<size_t>((int(place.y) + y) * sheet.width + int(place.x) + x)] >> 24 != 0;
            EXPECT_TRUE(isSeen) << atlas << " " << name << " is empty";
        }
    }
    // These two stand alone, without a list of rectangles, so they only have to be there and
    // decode.
    for (const char* mask : {"radarShaderMaskAtf", "barShaderMaskAtf"})
        pictureOf(fixed, std::string("assets_static_atf_") + mask);
}
