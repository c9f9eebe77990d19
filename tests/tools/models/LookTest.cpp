/*
 * Draws posed models into pictures for a person to judge; nothing is asserted. Each test builds a
 * Show, which is a studio with lights and the model store, and takes its choices from environment
 * variables with defaults. Skins are loaded, each is posed once by play, then they are hung on
 * each other by joint names. Attachments are settled after that, just before the picture is shot,
 * since they follow from the poses. Figure sets a row of whole figures before a camera without
 * perspective, while Own shows a pair of hands and a weapon with perspective.
 */
#include "tools/models/Models.h"

#include "platform/loop/Clock.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Skin.h"
#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/parsers/ModelParser.h"
#include "tests/platform/render/Studio.h"

#include <gmock/gmock.h>
#include <sstream>

namespace {

struct Show : Studio {
    Show() : Studio(1600, 800) {
        camera->orthographic = true;
        add(make<AmbientLight>(0xFFFFFF, 0.55));
        Ref<DirectionalLight> sun = add(make<DirectionalLight>(0xFFFFFF, 0.7));
        sun->lookAt(-0.6, 1, -1.2);
        models.liken("gun", "weapon.rifle");
    }
    // Without a texture the result is plain grey, so the shape can still be looked at.
    Ref<Material> material(const std::string& holder, const std::string& member) {
        Pixels p = models.texture(holder, member);
        if (p.argb.empty()) return Material::vertexLit(plain(0xFF808080), Material::BODY);
        return Material::vertexLit(texture(Bitmap(p)), Material::BODY);
    }
    // Keeps the order of the model, on which Figure relies when it takes the first and second skin
    // of the upper half. A model that is not there gives a printed line and an empty list.
    std::vector<Ref<Skin>> load(const std::string& holder, const std::string& member, const Ref<Material>& material) {
        ModelParser parser;
        std::string bytes = models.model(holder, member);
        if (bytes.empty()) { printf("nothing for %s %s\n", holder.c_str(), member.c_str()); return {}; }
        parser.parse(make<ByteArray>(std::string_view(bytes)));
        std::vector<Ref<Skin>> skins;
        for (const Ref<Node3D>& object : parser.objects()) {
            Ref<Skin> mesh = object.as<Skin>();
            mesh->setMaterial(material);
            mesh->geometry->requestUpload();
            skins.push_back(mesh);
        }
        return skins;
    }
    // Freezes the skins at a share of the clip's length: 0.5 of a clip of 2 seconds shows it at 1
    // second. The first clip of that name is taken; if there is none, the skins stay as they were
    // loaded and a line is printed.
    void play(const std::vector<Ref<Skin>>& skins, const std::string& holder, const std::string& set, const std::string& name, double part) {
        AnimationParser parser;
        std::string bytes = models.model(holder, set);
        if (bytes.empty()) { printf("no clips %s %s\n", holder.c_str(), set.c_str()); return; }
        parser.parse(make<ByteArray>(std::string_view(bytes)));
        for (auto& clip : parser.clips()) if (clip->name == name) {
            Ref<ClipSwitch> sw = make<ClipSwitch>(); switches.push_back(sw);
            sw->add(clip);
            Ref<AnimationController> controller = make<AnimationController>(sw);
            for (auto& skin : skins) {
                sw->registerSkin(skin);
                sw->activate(skin, clip);
                // The time is set after the clip is made active and before the update, which is
                // what moves the joints.
                clip->setTime(skin, clip->length() * part);
                controller->markUpdated(skin);
                controller->update(skin, skin->descendants());
            }
            return;
        }
        printf("no clip %s in %s\n", name.c_str(), set.c_str());
    }
    Models models{"content/models"};
    // Holds on to the switches of all posed skins for as long as the show lasts.
    std::vector<Ref<ClipSwitch>> switches;
};

} // namespace

// FIG=nan_lieying:ct GUN=weapon.rifle:bq LOW=clip UP=clip: six moments in a row
static std::string env(const char* name, const char* otherwise) { const char* v = getenv(name); return v ? v : otherwise; }

TEST(Look, Figure) {
    Show show;
    std::string fig = env("FIG", "nan_lieying"), side = env("SIDE", "ct_"), gun = env("GUN", "weapon.rifle"), held = env("HELD", "bq");
    std::string low = env("LOW", "zhanlidaiji"), up = env("UP", "daiji"), lowSet = env("LOWSET", "tpLowAnim1"), upSet = env("UPSET", ("tpUpAnim1_" + held).c_str());
    int n = atoi(env("N", "6").c_str());
    double scale = atof(env("SCALE", "0.28").c_str()), from = atof(env("FROM", "0").c_str()), to = atof(env("TO", "1").c_str());
    // With the default scale of 0.28 the picture covers 448 by 224 units.
    show.camera->viewWidth = 1600 * scale, show.camera->viewHeight = 800 * scale;
    double angle = atof(env("ANGLE", "30").c_str()) / 57.3;
    // Walks round the figures on a circle of 600: at 30 degrees the camera stands near x 300, y
    // -520.
    show.camera->x = 600 * sin(angle), show.camera->y = -600 * cos(angle), show.camera->z = 170;
    show.camera->lookAt(0, 0, atof(env("Z", "80").c_str()));
    auto material = show.material(fig + "_material", side + "tp_" + fig);
    show.models.liken("gun", gun);
    auto metal = show.material("gun_material", "gun");
    double span = 1600 * scale / n;
    // Blanks part the names, so two clips in LOW take turns along the row.
    std::vector<std::string> lows, ups;
    { std::stringstream s(low); for (std::string w; s >> w;) lows.push_back(w); }
    { std::stringstream s(up); for (std::string w; s >> w;) ups.push_back(w); }
    // Everything but the materials is loaded anew for each figure, as a skin holds one pose at a
    // time.
    for (int i = 0; i < n; ++i) {
        Ref<Node3D> holder = make<Node3D>();
        auto upper = show.load(fig, side + "tp_up", material);
        auto lower = show.load(fig, side + "tp_low", material);
        auto weapon = gun == "-" ? std::vector<Ref<Skin>>{} : show.load("gun", "gun_tp", metal);
        // With a single clip the row runs through it: 0, 1/6, up to 5/6 for six figures, never
        // quite TO. With several clips, all are shown at FROM.
        double part = lows.size() > 1 || ups.size() > 1 ? from : from + (to - from) * i / n;
        if (low != "-") show.play(lower, "x", lowSet, lows[i % lows.size()], part);
        // Only the first skin is posed. The second follows it through the spine joint to which it
        // is attached below.
        if (up != "-") show.play({upper[0]}, "x", upSet, ups[i % ups.size()], part);
        for (auto& list : {lower, upper, weapon}) for (auto& s : list) holder->addChild(s);
        upper[0]->attach("Bip001", lower[0], "Bip001");
        upper[1]->attach("Bip001 Spine3", upper[0], "Bip001 Spine3");
        // The left hand is tried only if the right one fails, as with the second of a pair.
        for (auto& w : weapon) { w->scaleX = w->scaleY = w->scaleZ = 0.93; if (!w->attach("Bip001 R Hand", upper[0], "Bip001 R Hand")) w->attach("Bip001 L Hand", upper[0], "Bip001 L Hand"); }
        // Centres the row on the origin and lays it square to the camera's direction, so no figure
        // is nearer. For six figures the outer ones stand about 187 units from the middle.
        double off = (i - (n - 1) / 2.0) * span;
        show.add(holder, off * cos(angle), off * sin(angle));
    }
    updateAttachPoints(*show.scene);
    show.shoot(env("OUT", "figure"));
}

TEST(Look, Own) {
    Show show;
    show.view->width = 1600, show.view->height = 1200;
    std::string fig = env("FIG", "nan_lieying"), side = env("SIDE", "ct_"), gun = env("GUN", "weapon.rifle"), held = env("HELD", "bq");
    std::string up = env("OWN", "daiji"); double part = atof(env("FROM", "0").c_str());
    show.camera->orthographic = false; show.camera->fov = 1.5708; show.camera->viewWidth = 1600, show.camera->viewHeight = 1200;
    // A quarter turn about x and a half turn about z, in radians, at a height of 158.4.
    show.camera->near = 1; show.camera->z = 158.4; show.camera->rotationX = -1.5708; show.camera->rotationZ = 3.14159;
    show.models.liken("gun", gun);
    auto material = show.material(fig + "_material", side + "fp_" + fig), metal = show.material("gun_material", "gun");
    material->modelKind = 1, metal->modelKind = 2;
    Ref<Node3D> arms = make<Node3D>();
    auto r = show.load(fig, side + "fp1", material), l = show.load(fig, side + "fp2", material), w = show.load("gun", "gun_fp", metal);
    // These hands have sets of their own and none for a weapon, so the weapon stays unposed.
    bool evil = held == "evil";
    show.play(r, "x", evil ? "evilFpAnim1" : "fpAnim1_" + held, up, part);
    show.play(l, "x", evil ? "evilFpAnim2" : "fpAnim2_" + held, up, part);
    if (!evil) show.play(w, "x", "weapon_" + held, up, part);
    // The hands have to be in here before the weapon is attached, as its joints are looked up
    // under this node.
    for (auto& list : {r, l, w}) for (auto& s : list) arms->addChild(s);
    for (auto& s : w) {
        // The parts whose names start so show only in the one clip, in a plain colour instead of
        // the metal.
        if (s->name.find("texiao") == 0) { if (up != "kaiqiang") { s->visible = false; } else s->setMaterial(Material::textured(show.plain(0xFFFFC040), {}, 0.6)); }
        if (!s->attach("lianjiedian", arms, "Hand003")) s->attach("lianjiedian_l", arms, "Hand021");
    }
    show.add(arms);
    updateAttachPoints(*show.scene);
    show.shoot(env("OUT", "own"));
}
