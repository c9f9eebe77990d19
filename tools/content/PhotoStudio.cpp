/*
 * Takes pictures of weapons, clothes, people and whole map scenes from the game's packages. Tables
 * name the models, paints and animation clips; these are read, put together into figures, turned
 * into triangles and photographed with a view that is either fitted to the subject or given by the
 * scene's text. For the same goods and scenes it also lists the files needed and the table values
 * that shape the result, and these lists must keep in step with what the picture methods read.
 * Maps are read once and shared between threads until they are forgotten.
 */
#include "tools/content/PhotoStudio.h"

#include "platform/core/Errors.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/display/skin/Bundle.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tools/models/Mannequin.h"
#include "tools/models/Rig.h"

#include <numbers>

namespace {

using Triangles = PhotoScene::Triangles;

// Takes the content of a package, not its path.
SymbolMap open(const std::string& file) { return Bundle::read(*make<ByteArray>(std::string_view(file))); }

// A missing model is an error, unlike a missing picture in paint below.
Mannequin::Model parse(const SymbolMap& symbols, const std::string& name) {
    auto found = symbols.find(name);
    if (found == symbols.end()) throw Error("a package has no " + name);
    ModelParser parser;
    parser.parse(found->second);
    return parser.objects();
}

// Gives null for a picture that isn't there. The map reader relies on this to leave out parts
// without paint and to do without a light map.
PhotoPaintRef paint(const SymbolMap& symbols, const std::string& name) {
    auto found = symbols.find(name);
    return found == symbols.end() ? PhotoPaintRef() : std::make_shared<PhotoPaint>(found->second->toString());
}

Vector3 vectorOf(const std::string& text) {
    // Exactly three numbers are accepted; "0,-1" throws.
    const Sources::Words words = wordsOf(text, ',');
    if (words.size() != 3) throw FormatError("no x,y,z: " + text);
    return {Sources::number(words[0]), Sources::number(words[1]), Sources::number(words[2])};
}

Ink inkOf(const std::string& hex) { return Ink::of(Sources::colour(hex)); }

/// Aims and zooms the view so that all places fit into the picture, with a margin.
void fill(PhotoView& view, const std::vector<Vector3>& places, const Vector3& way, double margin) {
    // There must be at least one place, or at(0) throws. The way points from the subject to the
    // camera and must not be vertical, as its cross product with the up axis would then be zero.
    Bounds all{places.at(0), places.at(0)};
    for (const Vector3& place : places) all.add(place);
    view.at = all.centre();
    // The distance depends on the size of the subject and stays the same in all rounds; only the
    // aim and the angle are adjusted.
    const double far = (all.high - all.low).length() * 3.2;
    // Moving the aim changes the perspective and so the outline, which is why the fit is repeated.
    for (int round = 0; round < 4; ++round) {
        view.from = view.at + way.normalised() * far;
        const Vector3 ahead = (view.at - view.from).normalised(), right = ahead.cross({0, 0, 1}).normalised(),
                      down = ahead.cross(right);
        double left = 1e9, most = -1e9, top = 1e9, low = -1e9;
        for (const Vector3& place : places) {
            const Vector3 to = place - view.from;
            // Dividing by the depth gives the tangent of the angle to the middle of the picture,
            // so near places count for more than distant ones.
            const double x = to.dot(right) / to.dot(ahead), y = to.dot(down) / to.dot(ahead);
            left = std::min(left, x), most = std::max(most, x), top = std::min(top, y), low = std::max(low, y);
        }
        // Moves the aim to the middle of the outline. A tangent times the distance is a length at
        // the depth of the aim, so this is exact just there and the next round corrects the rest.
        view.at += right * ((left + most) / 2 * far) + down * ((top + low) / 2 * far);
        // The height is converted to the width it would need: in a picture of 400 x 200, a height
        // of 0.2 asks for a width of 0.4. The larger demand wins.
        const double wide = std::max(most - left, (low - top) * view.width / view.height) * (1 + margin);
        // The view wants the full horizontal angle in degrees: a width of 0.5 gives 2 *
        // atan(0.25), about 28 degrees.
        view.wide = 2 * std::atan(wide / 2) * 180 / std::numbers::pi;
    }
}

std::vector<Vector3> placesOf(const std::vector<std::shared_ptr<const Triangles>>& parts) {
    std::vector<Vector3> places;
    for (const auto& part : parts)
        for (const PhotoScene::Corner& corner : part->corners) places.push_back(corner.place);
    return places;
}

} // namespace

// --- People and what they hold -----------------------------------------------------------------------------------

struct PhotoStudio::Cast {
    std::string who, side = "ct", thing;
    std::string wears;                       // a thing to wear, shown on an all grey person; "": none
    std::string trunk, legs = "zhanlidaiji"; // animation clips of the upper body ("": idle) and of the legs
    double after = 0;                        // which moment of the clips is shown, from 0 to 1 (end)
    Transform place;
};

pugi::xml_node PhotoStudio::row(const std::string& goods) const {
    // Unknown goods throw here, so the helpers below always get a real row from it. Attributes
    // that a row lacks read as empty or 0.
    pugi::xml_node row = tables_.root("props/props").find_child_by_attribute("name", goods.c_str());
    if (!row) throw FormatError("there are no goods " + goods);
    return row;
}

static int typeOf(pugi::xml_node row) { return row.attribute("type").as_int(); }
// Type 18 is treated as infected further down: such people have one model for both sides and get
// no rifle.
static bool isPerson(pugi::xml_node row) { return typeOf(row) == 16 || typeOf(row) == 18; }
static bool isWorn(pugi::xml_node row) { return typeOf(row) >= 25 && typeOf(row) <= 30; }

/// The name of a thing's model. Several things may share one model.
static std::string modelOf(pugi::xml_node row) {
    // An empty or missing mc attribute means that the thing has a model of its own name.
    return *row.attribute("mc").value() ? row.attribute("mc").value() : row.attribute("name").value();
}
static std::string folderOf(pugi::xml_node row) { return isWorn(row) ? "assets/adornment/" : "assets/weapon/"; }
static std::string modelFile(pugi::xml_node row) { return folderOf(row) + modelOf(row) + "/" + modelOf(row) + ".reel"; }
// The paint is found by the thing's own name and not by its model's, so things that share a model
// can still look different.
static std::string paintFile(pugi::xml_node row) {
    return folderOf(row) + row.attribute("name").value() + "/material.reel";
}

/// The package that holds a set of clips.
std::string PhotoStudio::packageOf(const std::string& clips) const {
    // Sets that the table doesn't list are found by their name: those that begin with "show" are
    // in one package, all others in another.
    const pugi::xml_node set = tables_.root("anim/animConfig").find_child_by_attribute("value", clips.c_str());
    return set ? set.attribute("reel").value() : clips.starts_with("show") ? "animationShow" : "animationEvil";
}

/// Clip sets for a figure's legs and trunk, which depend on the thing it holds. With empty hands people pose as in the
/// lobby.
PhotoStudio::Clips PhotoStudio::clipsOf(const std::string& who, const std::string& thing) const {
    const pugi::xml_node moves = row(who).child("shuxing");
    // The lobby pose needs the showUpAnim attribute; people without it fall back to the plain
    // clips below.
    if (thing.empty() && moves.attribute("showUpAnim"))
        return {moves.attribute("showLowAnim").value(), moves.attribute("showUpAnim").value()};
    std::string trunk = moves.attribute("tpUpAnim").value();
    // Just the trunk depends on the thing: "a" for the person and "b" for the thing give the set
    // "a_b". The legs keep their set.
    if (!thing.empty()) trunk += std::string("_") + row(thing).child("shuxing").attribute("tpAnim").value();
    return {moves.attribute("tpLowAnim").value(), trunk};
}

std::string PhotoStudio::poseOf(const std::string& who, const std::string& thing) const {
    // Clothes leave the hands empty, so the clips are those of a person without a thing. If
    // nothing is worn, the empty node adds empty words to the text.
    const pugi::xml_node worn = !thing.empty() && isWorn(row(thing)) ? row(thing) : pugi::xml_node();
    const Clips clips = clipsOf(who, worn ? "" : thing);
    return clips.legs + " " + clips.trunk + " " + worn.attribute("type").value() + " " +
           worn.child("shuxing").attribute("anchor").value();
}

std::set<std::string> PhotoStudio::filesOf(const std::string& goods) const {
    const pugi::xml_node row = this->row(goods);
    if (!isPerson(row)) return {modelFile(row), paintFile(row)}; // for clothes, the caller adds the wearer's files
    return {"assets/character/" + goods + "/model.reel", "assets/character/" + goods + "/material.reel"};
}

// Must name the same files that figure() reads. A set is used because legs and trunk often may
// share one package, which is then listed once.
std::set<std::string> PhotoStudio::filesOf(const std::string& who, const std::string& thing) const {
    std::set<std::string> files = filesOf(who);
    if (!thing.empty()) files.merge(filesOf(thing));
    const Clips clips = clipsOf(who, thing);
    for (const std::string& set : {clips.legs, clips.trunk})
        files.insert("assets/animation/" + packageOf(set) + ".reel");
    return files;
}

// Builds the body, adds what is held or worn, plays and poses the clips, and only then takes the
// triangles, since these are fixed in the pose of that moment.
PhotoStudio::Parts PhotoStudio::figure(const Cast& cast) const {
    const pugi::xml_node row = this->row(cast.who);
    const bool infected = typeOf(row) == 18;
    // The side is part of the symbol names: "x" on side "t" has the legs "x_t_tp_low", while an
    // infected "x" has "x_tp_low".
    const std::string side = infected ? "" : cast.side + "_";
    const SymbolMap models = open(read_("assets/character/" + cast.who + "/model.reel")),
                    paints = open(read_("assets/character/" + cast.who + "/material.reel"));
    Ref<Mannequin> figure = make<Mannequin>();
    figure->addBody(parse(models, cast.who + "_" + side + "tp_low"), parse(models, cast.who + "_" + side + "tp_up"));
    PhotoScene::Coat skin{.paint = paint(paints, cast.who + "_material_" + side + "tp_" + cast.who), .lit = true};
    // Gets its paint from the held thing or the clothes below.
    PhotoScene::Coat metal{.lit = true, .gloss = 0.5};

    if (!cast.thing.empty()) {
        const pugi::xml_node thing = this->row(cast.thing);
        const std::string model = modelOf(thing);
        figure->hold(parse(open(read_(modelFile(thing))), model + "_" + model + "_tp"));
        metal.paint = paint(open(read_(paintFile(thing))), cast.thing + "_material_" + cast.thing);
    }
    if (!cast.wears.empty()) {
        const pugi::xml_node worn = this->row(cast.wears);
        const std::string model = modelOf(worn), joint = worn.child("shuxing").attribute("anchor").value();
        const Mannequin::Model things = parse(open(read_(modelFile(worn))), model + "_" + model + "_nan");
        // The joint may belong to any of the three body parts. The clothes are hung on the first
        // part that has it, at the joint of the same name in their own model.
        for (const char* part : {"tou", "shangbanshen", "xiabanshen"})
            if (const Ref<Node3D> onto = figure->root->find(part); onto->find(joint)) {
                Mannequin::join(figure->add(things, things.at(0)->name), joint, onto, joint);
                break;
            }
        metal.paint = paint(open(read_(paintFile(worn))), cast.wears + "_material_" + cast.wears), metal.gloss = 0.1;
        // A picture of a single pixel colours the whole body evenly, so that the clothes stand
        // out.
        skin.paint = std::make_shared<PhotoPaint>(Pixels{1, 1, {0xFF5C6670}});
    }
    // Plays one clip on one body part. The set "x" from the package "p" is the symbol "p_x"; at()
    // throws if it isn't there.
    const auto play = [&](const char* part, const std::string& clips, const std::string& clip) {
        const std::string file = packageOf(clips);
        const SymbolMap moves = open(read_("assets/animation/" + file + ".reel"));
        figure->play(figure->root->find(part).as<Skin>(), moves.at(file + "_" + clips), clip);
    };
    const Clips clips = clipsOf(cast.who, cast.thing);
    const bool shown = clips.legs.starts_with("show"); // in these clips people turn their back to the camera
    // In the lobby clips the legs always stand idle, whatever the cast asks for.
    play("xiabanshen", clips.legs, shown ? "daiji" : cast.legs);
    // A clip chosen by the cast comes first; otherwise the idle clip is used, which has another
    // name for the infected.
    play("shangbanshen", clips.trunk, !cast.trunk.empty() ? cast.trunk : infected ? "pingshi" : "daiji");
    figure->pose(cast.after);
    // The half turn is applied to the figure before its place, so that callers can turn all
    // figures alike.
    figure->root->setTransform(cast.place * turned(0, 0, shown ? 180 : 0));
    // Comes after the pose and before the triangles, so that attached things are photographed
    // where the posed joints are.
    updateAttachPoints(*figure->root);

    Parts parts;
    // Parts keep the order of the children. worn() depends on this: it takes the last part to be
    // the clothes.
    for (const Ref<Node3D>& node : figure->root->children()) {
        const bool isBody = node->name == "tou" || node->name == "shangbanshen" || node->name == "xiabanshen";
        parts.push_back(trianglesOf(*node.as<Skin>(), isBody ? skin : metal));
    }
    return parts;
}

/// Reads the line of a scene that describes one figure: name and side, held thing, distances ahead and to the right,
/// then options: "nan_lieying/t bq_yuanzheng 300 -80 turn=20 does=daiji/zhanlidaiji after=0.5"
PhotoStudio::Cast PhotoStudio::castOf(const Sources::Words& line) {
    // Without a slash the whole word is the name. A "-" stands for empty hands, and a line without
    // a second word throws. The distances are left to scene(), which knows the camera.
    Cast cast{.who = line[0].substr(0, line[0].find('/')), .thing = line.at(1) == "-" ? "" : line[1]};
    if (line[0].ends_with("/t")) cast.side = "t";
    // "does=daiji" sets the trunk alone and the legs keep their default; "does=daiji/x" sets both.
    if (const Sources::Words moves = wordsOf(Sources::value(line, "does"), '/'); !moves.empty()) {
        cast.trunk = moves[0];
        if (moves.size() > 1) cast.legs = moves[1];
    }
    cast.after = Sources::value(line, "after", 0.0);
    return cast;
}

// --- Weapons and people by themselves ----------------------------------------------------------------------------

/// A view with the lights of a photo studio.
static PhotoView studioView(int width, int height) {
    PhotoView view{.width = width, .height = height};
    view.toSun = {-0.8, 0.35, 0.75};
    view.sun = Ink::of(0xFFF4E0) * 0.85, view.sky = Ink::of(0xDCE8FF) * 0.8, view.ground = Ink::of(0xB0B8C8) * 0.3;
    return view;
}

// Photographs a thing by itself, without a person. It uses the "_fp" model, where figure() uses
// "_tp" for the same thing in someone's hand.
Pixels PhotoStudio::thing(const std::string& name, int width, int height) const {
    const WorkerStatics statics;
    const pugi::xml_node row = this->row(name);
    const std::string model = modelOf(row);
    const PhotoScene::Coat coat{
        .paint = paint(open(read_(paintFile(row))), name + "_material_" + name), .lit = true, .gloss = 0.5};
    constexpr int blade = 10;
    PhotoScene scene;
    for (const Ref<Node3D>& object : parse(open(read_(modelFile(row))), model + "_" + model + "_fp")) {
        if (!object->name.starts_with("qiang")) continue; // leaves out the muzzle flash
        if (object->name == "qiang_l") object->setTransform(moved({-10, 14, -14}));
        // Replaces the transform set in the line above, should both apply.
        if (typeOf(row) == blade) object->setTransform(turned(66, 0, 0)); // lays knives flat: pictures are wide
        scene.all.push_back(trianglesOf(*object.as<Skin>(), coat));
    }
    PhotoView view = studioView(width, height);
    // Seen almost from the side and slightly from above, with 12 % of space to spare.
    fill(view, placesOf(scene.all), {-1, -0.34, 0.2}, 0.12);
    return takePhoto(scene, view);
}

Pixels PhotoStudio::worn(const std::string& name, int width, int height) const {
    const WorkerStatics statics;
    constexpr int waist = 28, leg = 29, back = 30;
    const int type = typeOf(row(name));
    Cast cast{.who = wearer, .wears = name};
    // Turns the wearer so that the place of the thing faces the camera, which stands on the
    // negative y side: 205 degrees for waist and back, 70 for a leg and 25 for the rest.
    cast.place = turned(0, 0, type == waist || type == back ? 205 : type == leg ? 70 : 25);
    PhotoScene scene{.all = figure(cast)};
    PhotoView view = studioView(width, height);
    // Fits the view to the clothes alone; the margin of a half lets some of the wearer show around
    // them.
    fill(view, placesOf({scene.all.back()}), {0, -1, 0.1}, 0.5);
    return takePhoto(scene, view);
}

// The rifle is held only in whole pictures of people who aren't infected. Portraits and the
// infected have empty hands.
std::string PhotoStudio::thingOf(const std::string& who, bool whole) const {
    return !whole || typeOf(row(who)) == 18 ? "" : "bq_yuanzheng";
}

Pixels PhotoStudio::person(const std::string& name, int width, int height, bool whole) const {
    const WorkerStatics statics;
    Cast cast{.who = name, .thing = thingOf(name, whole)};
    cast.place = turned(0, 0, 18);
    if (!cast.thing.empty()) cast.trunk = "pao", cast.after = 0.1; // a pose in which the rifle doesn't hide the face
    PhotoScene scene{.all = figure(cast)};
    PhotoView view = studioView(width, height);
    view.toSun = {-0.7, -1, 0.45}, view.sun = view.sun * 0.88; // low, so that it lights faces below the brims of caps
    std::vector<Vector3> places = placesOf(scene.all);
    if (cast.thing.empty()) // ignores what sticks out sideways, such as a spider's legs, so that the head is large
        std::erase_if(places, [](const Vector3& place) { return std::abs(place.x) > 36; });
    // Measured after the places at the sides are gone, so that something tall but far out doesn't
    // count as the top of the head.
    const double top = std::ranges::max(places, {}, &Vector3::z).z;
    // Keeps the upper 120 units for a whole picture and 58 for a portrait: with the top at 150,
    // places from 30 or from 92 upwards. This affects the framing alone; the rest of the body is
    // still there and runs out of the picture.
    std::erase_if(places, [&](const Vector3& place) { return place.z < top - (whole ? 120 : 58); });
    fill(view, places, {0, -1, 0.06}, 0.03);
    return takePhoto(scene, view);
}

// --- On maps -----------------------------------------------------------------------------------------------------

static std::string skyFile(const Tables& tables, const std::string& map) {
    // Maps that name no sky have its pictures in their own paint package.
    const pugi::xml_node row = tables.root("roomConfig").child("maps").find_child_by_attribute("key", map.c_str());
    const std::string sky = row.child("skybox").attribute("key").value();
    return sky.empty() ? "assets/map/" + map + "/material.reel" : "assets/skybox/" + sky + "/material.reel";
}

// Lists what map() and figure() will read for this photo. Files that several figures share, or a
// sky from the map's own package, appear once.
std::set<std::string> PhotoStudio::filesOf(const Sources::Block& photo) const {
    const std::string map = Sources::value(photo.head, "map");
    std::set<std::string> files{"assets/map/" + map + "/" + map + ".reel", "assets/map/" + map + "/material.reel",
                                skyFile(tables_, map)};
    for (const Sources::Words& line : photo.lines) {
        const Cast cast = castOf(line);
        files.merge(filesOf(cast.who, cast.thing));
    }
    return files;
}

// Returns a map without figures, read at the first call. The reference holds until forget() is
// called for this map.
const PhotoScene& PhotoStudio::map(const std::string& key) {
    // The lock covers just the search in the table. Reading takes place after it is released,
    // under the entry's own flag, so different maps can be read at the same time while callers for
    // the same map wait for one reading. The pointer keeps an entry in its place when the table
    // grows.
    std::unique_lock lock(making_);
    std::unique_ptr<Map>& map = maps_[key];
    if (!map) map = std::make_unique<Map>();
    Map& found = *map;
    lock.unlock();
    std::call_once(found.read, [&] {
        const SymbolMap models = open(read_("assets/map/" + key + "/" + key + ".reel")),
                        paints = open(read_("assets/map/" + key + "/material.reel"));
        for (const auto& [name, model] : models) {
            // Cuts off the map's name and the underscore: "m1_box_t" on the map "m1" becomes
            // "box_t".
            const std::string part = name.substr(key.size() + 1);
            if (part.starts_with("shengcun")) continue; // only there in the survival mode
            // The endings carry meaning: a part that ends with "_t" is marked clear, and the
            // picture with "_l" added is its light map, which may be missing.
            const PhotoScene::Coat coat{.paint = paint(paints, key + "_material_" + part),
                                        .lightMap = paint(paints, key + "_material_" + part + "_l"),
                                        .clear = part.ends_with("_t")};
            if (!coat.paint) continue;
            for (const Ref<Node3D>& tile : parse(models, name))
                found.scene.all.push_back(trianglesOf(*tile.as<Mesh>(), coat));
        }
        const SymbolMap sky = open(read_(skyFile(tables_, key)));
        // The order fixes the index of each side in the sky: left is 0 and top is 5.
        const char* const sides[] = {"left", "right", "back", "front", "bottom", "top"};
        for (size_t i = 0; i < std::size(sides); ++i)
            for (const auto& [name, picture] : sky)
                if (name.ends_with(std::string("_skybox_") + sides[i])) found.scene.sky[i] = paint(sky, name);
    });
    return found.scene;
}

/// Fades a picture to a colour. "bottom,151b22,0.5,0.9": the fade runs downwards, begins at 50 % of the height and is
/// complete at 90 %. "all,151b22,0,0.12": tints the whole picture by 12 %.
static void fade(Pixels& pixels, const std::string& text) {
    const Sources::Words words = wordsOf(text, ',');
    if (words.size() != 4) throw FormatError("fade=SIDE,COLOUR,FROM,TO, not " + text);
    const std::string& side = words[0];
    const double from = Sources::number(words[2]), to = Sources::number(words[3]);
    const Ink colour = inkOf(words[1]);
    for (size_t i = 0; i < pixels.argb.size(); ++i) {
        // Measures at the middle of a pixel: in a picture 4 wide, the first column is at 0.125.
        const double x = (static_cast<int>(i) % pixels.width + 0.5) / pixels.width,
                     y = (static_cast<int>(i) / pixels.width + 0.5) / pixels.height;
        // Runs from 0 to 1 towards the named side. A name other than left, right or top runs
        // downwards.
        const double way = side == "left" ? 1 - x : side == "right" ? x : side == "top" ? 1 - y : y;
        const Ink ink = Ink::of(pixels.argb[i]);
        // For "all" the last number is the strength everywhere, and the third is read but not
        // used.
        pixels.argb[i] = mix(ink, colour, side == "all" ? to : rise(from, to, way)).argb();
    }
}

/// The colours and directions of a map's sun and sky, from the table of maps.
static pugi::xml_node lightsOf(const Tables& tables, const std::string& map) {
    return tables.root("roomConfig").child("maps").find_child_by_attribute("key", map.c_str()).child("lights");
}

// Joins the photo's own words with the table values for poses and light, so that a change to one
// of these in the tables changes the text even though the photo's lines stay the same.
std::string PhotoStudio::textOf(const Sources::Block& photo) const {
    const pugi::xml_node lights = lightsOf(tables_, Sources::value(photo.head, "map"));
    std::string text = join(photo.head, " ");
    for (const Sources::Words& line : photo.lines) {
        const Cast cast = castOf(line);
        text += "\n" + join(line, " ") + " " + poseOf(cast.who, cast.thing);
    }
    return text + "\n" + lights.child("directional").text().get() + " " + lights.child("ambient").text().get();
}

// Destroys the entry, and with it the scene that map() has handed out by reference. No photo of
// this map may be in the making. The next call of map() reads the files anew.
void PhotoStudio::forget(const std::string& map) {
    const std::lock_guard lock(making_);
    maps_.erase(map);
}

Pixels PhotoStudio::scene(const Sources::Block& photo) {
    const WorkerStatics statics;
    const Sources::Words& head = photo.head;
    const std::string key = Sources::value(head, "map");
    // Reports a misspelt key instead of quietly using a default.
    Sources::checkKeys(head, "map from at wide lean sharp shade sun sky bright soft lamp edge fade");
    const PhotoScene& ground = map(key);
    // A copy, since figures are added to it and the shared map must stay empty of people. The
    // parts are held by shared pointers, so their triangles aren't copied.
    PhotoScene scene = ground;

    // The third word of the head is the size, such as "800x450".
    const Sources::Words size = wordsOf(head.at(2), 'x');
    PhotoView view{.width = static_cast<int>(Sources::number(size.at(0))),
                   .height = static_cast<int>(Sources::number(size.at(1)))};
    view.from = vectorOf(Sources::value(head, "from")), view.at = vectorOf(Sources::value(head, "at"));
    view.wide = Sources::value(head, "wide", 60), view.lean = Sources::value(head, "lean", 0);
    view.sharp = Sources::value(head, "sharp", 0), view.shade = Sources::value(head, "shade", 0.5);
    const pugi::xml_node lights = lightsOf(tables_, key);
    const std::vector<std::string> sun = split(lights.child("directional").text().get(), ","),
                                   sky = split(lights.child("ambient").text().get(), ",");
    // The heading without its slope, so that distances to figures are measured along the ground
    // even if the camera looks down. Looking along (0, 1), right is (1, 0). A camera straight
    // above its aim has no heading.
    const Vector3 flat{view.at.x - view.from.x, view.at.y - view.from.y}, ahead = flat.normalised(),
                                                                          right{ahead.y, -ahead.x};
    // The table holds the way the light travels; the view wants the way back to its source.
    view.toSun = {-toNumber(sun.at(0)), -toNumber(sun.at(1)), -toNumber(sun.at(2))};
    if (const std::string lamp = Sources::value(head, "lamp"); !lamp.empty()) { // its direction: right, ahead, up
        // The lamp is given relative to the camera: "1,0,0" lights from the right wherever the
        // camera looks.
        const Vector3 way = vectorOf(lamp);
        view.toSun = right * way.x + ahead * way.y + Vector3{0, 0, way.z};
        view.isLamp = true;
    }
    view.edge = inkOf(Sources::value(head, "edge", "000000"));
    // The photo's own colour takes precedence over the table's, whose first two characters are
    // skipped. The table's value is evaluated either way, so the lights need all four parts even
    // if the photo sets its sun.
    view.sun = inkOf(Sources::value(head, "sun", sun.at(3).substr(2))) * Sources::value(head, "bright", 0.9);
    view.sky = inkOf(Sources::value(head, "sky", sky.at(0).substr(2))) * Sources::value(head, "soft", 0.6);
    // Light from below follows the sky: with the default soft of 0.6 it has 0.21 of the sky's
    // colour.
    view.ground = view.sky * 0.35;

    // Figures stand at a distance ahead of the camera and to its right, and face it.
    for (const Sources::Words& line : photo.lines) {
        Sources::checkKeys(line, "turn does after below");
        Cast cast = castOf(line);
        const Vector3 spot = view.from + ahead * Sources::number(line.at(2)) + right * Sources::number(line.at(3));
        // Searches the map alone and not the growing scene, so a figure can't end up on top of
        // another. Unless below= is given, the height passed is 20 under the camera: 130 for a
        // camera at 150.
        const auto floor = floorAt(ground, spot.x, spot.y, Sources::value(line, "below", view.from.z - 20));
        if (!floor) throw FormatError(head[1] + " has no ground for " + line[0]);
        // Figures look along negative y by themselves. The angle of the camera's right turns them
        // to face it: 0 when it looks along y, -90 when it looks along x. The turn option is added
        // to that.
        cast.place =
            moved({spot.x, spot.y, *floor}) *
            turned(0, 0, Sources::value(line, "turn", 0.0) + std::atan2(right.y, right.x) * 180 / std::numbers::pi);
        for (const auto& part : figure(cast)) scene.all.push_back(part);
    }
    Pixels pixels = takePhoto(scene, view);
    // Goes through all words since fade= may occur more than once; the fades are laid over each
    // other in the order of the text.
    for (const std::string& word : head)
        if (word.starts_with("fade=")) fade(pixels, word.substr(5));
    return pixels;
}
