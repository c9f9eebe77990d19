/*
 * Checks the models, clips and textures that the store makes, by the names and measures that the
 * game relies on. Most tests load skins through the fixture, pose them at a share of a clip,
 * attach them by joint names, settle the attachments and then measure places in the world or send
 * a collider through them. Height runs along z and ahead is towards negative y. Other tests skip
 * the store and try the tools beneath it: the reading of shape files, plates and tubes, and the
 * layout of patches in a texture.
 */
#include "tools/models/Models.h"

#include "platform/scene/animation/ClipSwitch.h"
#include "platform/scene/collider/EllipsoidCollider.h"
#include "platform/scene/collider/SkinCollider.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/parsers/ModelParser.h"
#include "platform/scene/Skin.h"
#include "tools/models/Sculpture.h"
#include "tools/models/Sources.h"

#include <gmock/gmock.h>

#include <cstring>
#include <fstream>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

namespace {

using Skins = std::vector<Ref<Skin>>;

struct ModelsTest : testing::Test {
    // The path is relative, as is that of the tables below, so the tests have to run from the
    // folder that holds content.
    Models models{"content/models"};

    // The skins keep the order of the model, so [0] is its first part. The bytes live until the
    // end of the parsing statement, which is as long as the parser needs them.
    Skins load(const std::string& holder, const std::string& member) {
        ModelParser parser;
        parser.parse(make<ByteArray>(std::string_view(models.model(holder, member))));
        Skins skins;
        for (const Ref<Node3D>& object : parser.objects()) skins.push_back(object.as<Skin>());
        return skins;
    }
    std::vector<Ref<AnimationClip>> clips(const std::string& holder, const std::string& member) {
        AnimationParser parser;
        parser.parse(make<ByteArray>(std::string_view(models.model(holder, member))));
        return parser.clips();
    }
    /// Leaves the skin in the pose of a clip at a share of its length.
    void pose(const Ref<Skin>& skin, const std::string& member, const std::string& name, double part) {
        // The set is asked for by its name alone, with no holder.
        for (const Ref<AnimationClip>& clip : clips("", member)) {
            if (clip->name != name) continue;
            Ref<ClipSwitch> all = make<ClipSwitch>();
            all->add(clip);
            all->registerSkin(skin);
            all->activate(skin, clip);
            // Comes after the clip is made active and before the update, which moves the joints.
            // The switch and the controller go when this returns; the pose stays in the skin,
            // where the tests measure it.
            clip->setTime(skin, clip->length() * part);
            Ref<AnimationController> controller = make<AnimationController>(all);
            controller->markUpdated(skin);
            controller->update(skin, skin->descendants());
            return;
        }
        // Leaves this method only: the calling test is marked as failed but runs on with the skin
        // unposed.
        FAIL() << "no clip " << name << " in " << member;
    }

    struct OwnHands {
        Ref<Node3D> scene;
        Ref<Skin> right, left;
        Skins things; // one for each hand, if they hold a pair
    };
    /// The hands of a player with something of a kind, at a share of a clip's length.
    OwnHands hold(const std::string& kind, const std::string& shape, const char* clip, double part) {
        // Both hands come from one figure, so only the clips and the thing differ between kinds.
        OwnHands hands{make<Node3D>(), load("nan_lieying", "ct_fp1")[0], load("nan_lieying", "ct_fp2")[0], {}};
        hands.scene->addChild(hands.right), hands.scene->addChild(hands.left);
        pose(hands.right, "fpAnim1_" + kind, clip, part), pose(hands.left, "fpAnim2_" + kind, clip, part);
        for (const Ref<Skin>& thing : load(shape, shape + "_fp")) {
            if (thing->name.starts_with("texiao")) continue;
            hands.scene->addChild(thing);
            pose(thing, "weapon_" + kind, clip, part);
            // The second attach is tried only if the first fails. So of a pair one hangs from the
            // right hand and the other, which has the joint with _l, from the left.
            EXPECT_TRUE(thing->attach("lianjiedian", hands.scene, "Hand003") ||
                        thing->attach("lianjiedian_l", hands.scene, "Hand021"));
            hands.things.push_back(thing);
        }
        // Only now do the things follow the hands; places in the world read before this would be
        // those of loose parts.
        updateAttachPoints(*hands.scene);
        return hands;
    }
};

// The names in order with a blank between, such as "shangbanshen tou", so one comparison checks
// names, number and order.
std::string list(const Skins& skins) {
    std::string names;
    for (const Ref<Skin>& skin : skins) names += (names.empty() ? "" : " ") + skin->name;
    return names;
}

// The height of the lowest vertex in the present pose. Each vertex has four joint numbers, of
// which only the first is used, without weights; that is near enough for the 3 units that the
// caller allows.
double lowest(const Skin& skin) {
    std::vector<Transform> joints;
    skin.posed(joints);
    std::vector<float> numbers = skin.geometry->stream(VertexInput3D::joints)->numbers;
    double low = 1e9;
    for (uint32_t i = 0; i < skin.geometry->vertexCount(); ++i)
        low = std::min(low, joints[static_cast<size_t>(numbers[i * 4])].point(skin.geometry->position(i)).z);
    return low;
}

/// Of a closed mesh whose faces all look outwards.
double volume(const Geometry& geometry) {
    // Each face spans a tetrahedron with the origin, and the product is six times its signed
    // volume. What lies outside the mesh cancels out, so the origin may be anywhere. Faces that
    // look inwards make the sum negative, so a lower bound on it also checks which way they are
    // wound.
    double six = 0;
    for (size_t i = 0; i + 2 < geometry.indices.size(); i += 3) {
        auto corner = [&](size_t k) { return geometry.position(geometry.indices[i + k]); };
        six += corner(0).dot(corner(1).cross(corner(2)));
    }
    return six / 6;
}

constexpr double SQUAT = 32; // the game puts who squats lower

TEST(Shapes, mistakesAreRefusedWithTheirLine) {
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "shapes";
    std::filesystem::create_directories(folder);
    const struct {
        const char *line, *fault;
    } cases[] = {
        {"rodd metal 0 0 0  0 0 9  1", "things.txt:5: no solid rodd"},
        {"both box metal 5 0 0  1 1 1  repeet=2,0,0,4", "things.txt:5: unknown: repeet=2,0,0,4"},
        {"box mettal 0 0 0  1 1 1", "things.txt:5: no colour mettal"},
        {"plate metal 0 1  0 0  0 9  9 9", "things.txt:5: a plate on a person"},
    };
    for (const auto& one : cases) {
        // The stream is closed at the end of this statement, so the file is complete before
        // Sources reads it. Opening it again empties it for the next case.
        std::ofstream(folder / "things.txt")
            << "rig hand\n  Root - 0 0 0\nshape thing\n  muzzle 0 -40 6\n  " << one.line;
        // Built outside the checked call: the error has to come from finding the rig or from
        // sculpting, not from reading the folder.
        const Sources sources(folder);
        Sculpture sculpture;
        EXPECT_THAT([&] { sculpt(sources, "thing", sources.rig("hand"), sculpture); },
                    testing::ThrowsMessage<FormatError>(testing::HasSubstr(one.fault)));
    }
}

} // namespace

// Skins have to match by name, number and order. A joint may be in any skin of the model, as the
// neck is in only some part of a body.
TEST_F(ModelsTest, holdTheNodesThatTheGameLooksFor) {
    // Lets a holder with a name of the game's stand for a shape, whose members are then asked for
    // by that name, such as qiang_fp.
    models.liken("qiang", "weapon.rifle"), models.liken("shuangqiang", "weapon.pistols");
    struct Case {
        const char *holder, *member, *skins, *joints; // joints: dots for blanks
    };
    for (const Case& c : std::initializer_list<Case>{
             {"nan_lieying", "ct_tp_up", "shangbanshen tou",
              "Bip001 Bip001.Spine1 Bip001.Spine3 Bip001.Head Bip001.R.Hand Bip001.L.Hand jianbu beibu toubu lianbu"},
             {"nv_bailu", "t_tp_low", "xiabanshen", "Bip001 Bip001.Pelvis yaobu tuibu"},
             {"nan_lieying", "t_fp1", "youshou", "Bip001 Hand003"},
             {"nan_lieying", "t_fp2", "zuoshou", "Bip001 Hand021"},
             {"evil_shijia", "tp_up", "shangbanshen tou", "Bip001 Bip001.Spine3"},
             {"evil_shijia", "fp1", "youshou", "Hand003"},
             {"qiang", "qiang_fp", "qiang texiao", "lianjiedian"},
             {"qiang", "qiang_tp", "qiang", "Bip001.R.Hand texiaodian"},
             {"shuangqiang", "shuangqiang_fp", "qiang_r texiao qiang_l texiao_l", "lianjiedian lianjiedian_l"},
             {"shuangqiang", "shuangqiang_tp", "qiang qiang_l", "Bip001.R.Hand Bip001.L.Hand"},
             {"NPC", "beetle_tp", "xiabanshen shangbanshen tou", "Bip001 Bip001.Neck"},
             {"NPC", "mummy_tp", "xiabanshen shangbanshen tou", "Bip001 Bip001.Neck"},
             {"sp_beibao", "sp_beibao_nv", "sp_beibao", "beibu"},
         }) {
        Skins skins = load(c.holder, c.member);
        EXPECT_EQ(list(skins), c.skins) << c.member;
        std::istringstream joints(c.joints);
        // Blanks part the joints in the table, so those within a name are put back only after the
        // split.
        for (std::string joint; joints >> joint;) {
            std::ranges::replace(joint, '.', ' ');
            EXPECT_TRUE(std::ranges::any_of(skins, [&](auto& skin) { return bool(skin->find(joint)); }))
                << c.member << joint;
        }
    }
    // What nobody has comes back empty instead of failing; the check after it guards against a
    // store that answers so to everything.
    EXPECT_EQ(models.model("nobody", "ct_tp_up"), "");
    EXPECT_TRUE(models.texture("nobody_material", "nobody").argb.empty());
    EXPECT_FALSE(models.texture("qiang_material", "qiang").argb.empty());
}

/// The tables say which clips a set has and how long they last.
TEST_F(ModelsTest, haveAllClipsOfTheTables) {
    for (const char* table : {"animConfig", "animEvilConfig", "animNPCConfig"}) {
        pugi::xml_document document;
        ASSERT_TRUE(document.load_file((std::string("content/tables/anim/") + table + ".xml").c_str()));
        // A set names its clips only through a template, so several sets can share one list.
        for (pugi::xml_node set : document.document_element().children()) {
            std::string member = set.attribute("value").value(), package = set.attribute("reel").value();
            // Entries without a value name no set to load.
            if (member.empty()) continue;
            std::map<std::string, double> lengths;
            // A set that is called like its package is a weapon's: bq in bq is asked for as
            // weapon_bq.
            for (const Ref<AnimationClip>& clip : clips(package, member == package ? "weapon_" + member : member))
                lengths[clip->name] = clip->length();
            pugi::xml_node listed =
                document.document_element().find_child_by_attribute("template", "name", set.attribute("like").value());
            for (pugi::xml_node clip : listed.children()) {
                // The number after the comma counts frames, 30 to the second: 45 frames have to
                // last 1.5 seconds.
                double frames = std::atof(std::strchr(clip.text().get(), ',') + 1);
                // Has to come first, as the lookup below would add a missing clip with length 0.
                // It ends the whole test at the first clip that is missing.
                ASSERT_TRUE(lengths.contains(clip.name())) << member << " " << clip.name();
                // The tolerance is less than a third of a frame, so a clip that is one frame short
                // fails.
                EXPECT_NEAR(lengths[clip.name()], frames / 30, 0.01) << member << " " << clip.name();
            }
        }
    }
}

TEST_F(ModelsTest, standOnTheGroundAndAimAhead) {
    models.liken("qiang", "weapon.rifle");
    Ref<Skin> legs = load("nan_lieying", "ct_tp_low")[0], body = load("nan_lieying", "ct_tp_up")[0];
    Ref<Skin> gun = load("qiang", "qiang_tp")[0];
    for (auto [clip, part] : {std::pair{"zhanlidaiji", 0.0}, {"zhanliqianzou", 0.3}, {"xiadundaiji", 0.5}}) {
        // The legs are posed again for each clip, so no pose carries over into the next.
        pose(legs, "tpLowAnim1", clip, part);
        // Feet meet the ground at 0 within 3 units. Squatting ones end near 32 above it, which the
        // game takes off again.
        EXPECT_NEAR(lowest(*legs), std::string_view(clip) == "xiadundaiji" ? SQUAT : 0, 3) << clip;
    }
    pose(legs, "tpLowAnim1", "zhanlidaiji", 0), pose(body, "tpUpAnim1_bq", "daiji", 0);
    Ref<Node3D> scene = make<Node3D>();
    // Each skin comes before the one that carries it. The settling below has to work along the
    // chain from legs to body to gun all the same, or the muzzle would be at the wrong height.
    for (const Ref<Skin>& skin : {gun, body, legs}) scene->addChild(skin);
    ASSERT_TRUE(body->attach("Bip001", legs, "Bip001"));
    ASSERT_TRUE(gun->attach("Bip001 R Hand", body, "Bip001 R Hand"));
    updateAttachPoints(*scene);
    Vector3 muzzle = gun->find("texiaodian")->localToGlobal({}), hand = gun->find("Bip001 R Hand")->localToGlobal({});
    // From the hand to the muzzle; only the direction counts. A y below -0.95 allows about 18
    // degrees off straight ahead.
    Vector3 ahead = (muzzle - hand).normalised();
    EXPECT_LT(ahead.y, -0.95);
    EXPECT_NEAR(muzzle.z, 142, 8); // at the shoulder
    // Bent about its z, the spine leans ahead: its x runs up, its y ahead.
    Transform spine = body->find("Bip001 Spine1")->toGlobal();
    EXPECT_GT(spine.direction({1, 0, 0}).z, 0.95);
    EXPECT_LT(spine.direction({0, 1, 0}).y, -0.95);
}

/// At rest, the line from the thumb's second joint to that of another finger passes through the thing.
TEST_F(ModelsTest, ownHandsCloseRoundWhatTheyHold) {
    struct Case {
        const char *kind, *shape;
        bool isLeftFree = false;
    };
    // In the two cases marked true the left hand has to be empty, so closing on the thing by
    // chance fails as well.
    for (const Case& c : std::initializer_list<Case>{{"bq", "weapon.rifle"},
                                                     {"cd", "weapon.bayonet"},
                                                     {"cf", "weapon.smg"},
                                                     {"sd", "weapon.shotgun"},
                                                     {"jj", "weapon.sniper"},
                                                     {"jq", "weapon.machine"},
                                                     {"sq", "weapon.pistol"},
                                                     {"ss", "weapon.pistols"},
                                                     {"dao", "weapon.knife", true},
                                                     {"sl", "weapon.grenade", true},
                                                     {"c4", "weapon.charge"}}) {
        const OwnHands hands = hold(c.kind, c.shape, "daiji", 0);
        Ref<Node3D> thing = make<Node3D>();
        for (const Ref<Skin>& part : hands.things) {
            const Ref<Mesh> solid = make<Mesh>(part->geometry); // at rest it has the shape in which it was modelled
            // The copies stand where the posed parts are in the world, so the joints' places in
            // the world can be used with them as they are.
            solid->setTransform(part->toGlobal());
            thing->addChild(solid);
        }
        for (const Ref<Skin>& hand : {hands.right, hands.left}) {
            auto joint = [&hand](const char* name) { return hand->find(name)->localToGlobal({}); };
            const Vector3 thumb = joint("thumb tip");
            // So thin that its sweep is nearly a line from the thumb to a finger.
            EllipsoidCollider line(0.1, 0.1, 0.1);
            // One of two fingers is enough, as a trigger finger may lie beside the thing and not
            // round it.
            const bool isHeld = line.getCollision(thumb, joint("index tip") - thumb, thing) ||
                                line.getCollision(thumb, joint("fingers tip") - thumb, thing);
            EXPECT_EQ(isHeld, hand == hands.right || !c.isLeftFree) << c.kind << " " << hand->name;
        }
    }
}

// Takes moments of the reload at which the left hand has the magazine. Seen from the hand its
// place may then not change by more than 1 unit, however far both travel.
TEST_F(ModelsTest, magazinesMoveWithTheHandThatChangesThem) {
    for (auto [kind, shape] : {std::pair{"bq", "weapon.rifle"},
                               {"cf", "weapon.smg"},
                               {"jj", "weapon.sniper"},
                               {"jq", "weapon.machine"},
                               {"sq", "weapon.pistol"}}) {
        std::vector<Vector3> offsets; // of the magazine, from the hand
        for (double part : {0.22, 0.32, 0.42, 0.6, 0.7}) {
            const OwnHands hands = hold(kind, shape, "huanzidan", part);
            // Measured in the hand's own space, so its moves and turns cancel out. Each moment has
            // freshly loaded hands, and the first one gives the offset for the others.
            offsets.push_back(
                hands.left->find("Hand021")->globalToLocal(hands.things[0]->find("danjia")->localToGlobal({})));
        }
        for (const Vector3& offset : offsets) EXPECT_LT((offset - offsets[0]).length(), 1) << kind;
    }
}

/// On its way the game moves a grenade to the side of the hand and up, but not what the infected spit. Both have to lie
/// on the ground that they meet.
TEST_F(ModelsTest, thrownWeaponsAreCentredOnTheirFlightPath) {
    models.liken("lei", "weapon.grenade");
    // The place is how far the game shifts the model: the grenade's shape has to be centred near
    // 35, 0, -10 so that the shift brings it to the origin. The other has to be centred as it is.
    for (auto [name, place] : {std::pair{"lei", Vector3{-35, 0, 10}}, {"sl_chongqun", {}}}) {
        Ref<Node3D> model = make<Node3D>(), hands = make<Node3D>();
        Ref<Skin> thrown = load(name, name + std::string("_fp"))[0], hand = load("nan_lieying", "ct_fp1")[0];
        model->addChild(thrown), hands->addChild(hand);
        ASSERT_TRUE(thrown->attach("lianjiedian", hands, "Hand003"));
        updateAttachPoints(*model);
        // More than 100 up means that it really hangs in the hand, or what follows would prove
        // nothing.
        EXPECT_GT(thrown->find("lianjiedian")->localToGlobal({}).z, 100) << name;
        // Back to its own place in the model, as in flight no hand carries it.
        thrown->clearAttach();
        model->x = place.x, model->y = place.y, model->z = place.z;
        Vector3 centre = thrown->localToGlobal(thrown->geometry->bounds()->centre());
        EXPECT_LT(centre.length(), 4) << name;
    }
}

/// A crouching body with the doll's boxes on its bones.
TEST_F(ModelsTest, hitBoxesEncloseTheBody) {
    for (std::string kind : {"nan", "nv"}) {
        std::string name = kind == "nan" ? "nan_lieying" : "nv_bailu";
        Ref<Skin> legs = load(name, "ct_tp_low")[0], body = load(name, "ct_tp_up")[0];
        pose(legs, "tpLowAnim1", "xiadundaiji", 0), pose(body, "tpUpAnim1_bq", "daiji", 0);
        Ref<Node3D> whole = make<Node3D>();
        // Does what the game does with who squats: the pose has its feet near 32, and this puts
        // them on the ground.
        whole->z = -SQUAT;
        whole->addChild(legs), whole->addChild(body);
        ASSERT_TRUE(body->attach("Bip001", legs, "Bip001"));
        updateAttachPoints(*whole);
        for (const char* half : {"_tp_up", "_tp_low"})
            for (const Ref<Skin>& box : load("doll", kind + half)) {
                Ref<SkinCollider> collider = make<SkinCollider>(box);
                // The body is searched first and the legs only for joints that it lacks. Every box
                // has to find one of them.
                Ref<Node3D> joint = body->find(box->firstJoint());
                collider->bind(joint ? joint : legs->find(box->firstJoint()));
                ASSERT_TRUE(collider->bound()) << box->firstJoint();
                whole->addChild(collider);
            }
        // A ball of radius 1, sent 600 units straight through the figure.
        EllipsoidCollider shot(1, 1, 1);
        auto at = [&](double x, double z) {
            // Emptied before each shot so that a miss gives "" and not the name of the last hit.
            shot.collidedSkinName.clear();
            shot.getCollision({x, 300, z}, {0, -600, 0}, whole); // from behind, where no arm is
            return shot.collidedSkinName;
        };
        EXPECT_EQ(at(0, 108), "tou") << kind;
        EXPECT_EQ(at(0, 70), "shangbanshen") << kind;
        EXPECT_EQ(at(10, 5), "xiabanshen") << kind;
        EXPECT_EQ(at(0, 165), "") << kind; // where a standing one has its head
    }
}

TEST_F(ModelsTest, platesAreClosedAndKeepWithinTheirOutline) {
    using Points = std::vector<Sculpture::Point>;
    // Its area is 10 by 8 less a notch of 6 by 6, so 44, which makes 88 at a width of two.
    const Points hook{{0, 0}, {10, 0}, {10, 8}, {8, 8}, {8, 2}, {2, 2}, {2, 8}, {0, 8}};
    // Its area is 78, so it would fill 156 uncut; the upper limit of 150 shows that the cut and
    // the ground take something off.
    const Points blade{{0, 0}, {3, 0}, {3, 20}, {0, 30, true}, {-0.2, 2, true}};
    struct Case {
        Points outline;
        double cut, ground, least, most; // the volume, two wide
    };
    // The second outline runs the other way round, yet its volume has to be positive: the plate
    // has to turn its faces outwards by itself.
    for (const Case& c : {Case{hook, 0, 0, 87.99, 88.01},
                          {{hook.rbegin(), hook.rend()}, 0.3, 0, 80, 87},
                          {blade, 0.1, 1.2, 110, 150}}) {
        Sculpture sculpture(Sculpture::HARD);
        sculpture.plate({{}, {0, 0}, c.cut}, c.outline, 5, 1, c.ground);
        const Ref<Geometry> geometry = sculpture.geometry(false);
        EXPECT_GT(volume(*geometry), c.least);
        EXPECT_LT(volume(*geometry), c.most);
        auto [low, high] = sculpture.around();
        // How far the outline reaches along y or z. The plate has to reach exactly as far, so
        // cutting its edges may not shrink its silhouette.
        auto across = [&](auto part) {
            auto [least, most] = std::ranges::minmax(c.outline, {}, part);
            return std::invoke(part, most) - std::invoke(part, least);
        };
        EXPECT_DOUBLE_EQ(high.y - low.y, across(&Sculpture::Point::y));
        EXPECT_DOUBLE_EQ(high.z - low.z, across(&Sculpture::Point::z));
    }
}

TEST_F(ModelsTest, surfacesDoNotOverlapInTheTexture) {
    std::vector<SurfacePatch> patches(40);
    std::vector<SurfacePatch*> all;
    for (size_t i = 0; i < patches.size(); ++i) {
        // As 7 and 40 share no factor, the widths are all different, from 3 to 42, and the heights
        // run from 2 to 24. The sizes are mixed but the same on each run.
        patches[i].across = {0, 3.0 + double(i * 7 % 40)}, patches[i].down = {0, 2.0 + double(i * 5 % 23)};
        if (i == 3) patches[i].detail = 2.5;
        // The list points into the vector, which therefore may not grow from here on.
        all.push_back(&patches[i]);
    }
    constexpr int side = 256;
    layOut(all, side);
    // As a share of the texture's side, like the places that the layout gives.
    const double margin = double(PATCH_MARGIN) / side;
    double filled = 0;
    for (const SurfacePatch& one : patches) {
        const double right = one.left + one.width() * one.scale, bottom = one.top + one.height() * one.scale;
        EXPECT_GE(std::min(one.left, one.top), margin);
        EXPECT_LE(std::max(right, bottom), 1 - margin + 1e-9);
        // One scale holds for all, times a patch's own detail: the fourth gets 2.5 times the
        // points for its size.
        EXPECT_DOUBLE_EQ(one.scale, patches[0].scale * one.detail);
        // Counts the margins round a patch too, as they are needed and not wasted.
        filled += (right - one.left + 2 * margin) * (bottom - one.top + 2 * margin);
        for (const SurfacePatch& other : patches) {
            if (&one == &other) continue;
            // Two rectangles are apart if one lies wholly beyond any of the other's four sides,
            // with a margin between.
            const bool apart = other.left >= right + margin || other.top >= bottom + margin ||
                               one.left >= other.left + other.width() * other.scale + margin ||
                               one.top >= other.top + other.height() * other.scale + margin;
            EXPECT_TRUE(apart);
        }
    }
    EXPECT_GT(filled, 0.75);
}

/// What lies ahead, outside or on top on one side does so on the other, however a tube runs.
TEST_F(ModelsTest, mirroredTwinsShareTheirTexture) {
    for (const Vector3& way : {Vector3{-20, 0, 0}, Vector3{0, 20, 0}, Vector3{0, 0, 20}}) {
        Sculpture sculpture;
        for (double side : {-1.0, 1.0}) {
            const Vector3 from{side * 30, 5, 50}, to{side * (30 - way.x), 5 + way.y, 50 + way.z};
            // Said before the second tube, which then uses the first one's patch; that is why one
            // patch is expected for two tubes.
            if (side > 0) sculpture.twin();
            sculpture.tube({}, {{from, 6, 4}, {to, 5, 3}}, 8, 0.8);
        }
        ASSERT_EQ(sculpture.patches().size(), 1U);
        const Ref<Geometry> geometry = sculpture.geometry(false);
        const std::vector<float> uvs = geometry->stream(VertexInput3D::uv)->numbers;
        const std::vector<float> normals = geometry->stream(VertexInput3D::normal)->numbers;
        // The colours of each corner, of which the first column has two: it is the last one, too.
        using Colours = std::set<std::pair<float, float>>;
        // Keyed by the place of a corner in steps of 1/64, without the sign of x, so mirrored
        // corners meet under one key in spite of rounding.
        std::map<std::array<long, 3>, Colours> left, right;
        for (uint32_t i = 0; i < geometry->vertexCount(); ++i) {
            const Vector3 p = geometry->position(i), normal{normals[i * 3], normals[i * 3 + 1], normals[i * 3 + 2]};
            // The way is 20 long, so 14 leaves out normals within about 45 degrees of it. Those on
            // the round side are nearly square to it. The mirrored way differs only in sign, which
            // is dropped.
            if (std::abs(normal.dot(way)) > 14) continue; // of an end
            const std::array key{std::lround(std::abs(p.x) * 64), std::lround(p.y * 64), std::lround(p.z * 64)};
            (p.x < 0 ? left : right)[key].insert({uvs[i * 2], uvs[i * 2 + 1]});
        }
        // Eight corners at each of the two ends.
        EXPECT_EQ(left.size(), 16U);
        EXPECT_EQ(left, right) << way.x << " " << way.y << " " << way.z;
    }
}
