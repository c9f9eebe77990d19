/*
 * Writes small models and clips with the tools' glTF writer, reads them back with ModelParser and
 * AnimationParser and compares names, trees, transforms, vertex numbers and keys. The sources are
 * built by functions, so a test can make a fresh copy to compare with. Further tests edit the
 * bytes of a good file or build one by hand, and the parser must take the changed layout or throw
 * FormatError. They rely on the binary layout: the file's length at byte 8, the JSON part's length
 * at 12, its text from 20 on, padded to four bytes, and then the BIN part with its own length and
 * tag.
 */
#include "platform/core/Errors.h"
#include "platform/scene/animation/AnimationClip.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/parsers/ModelParser.h"
#include "platform/scene/Skin.h"
#include "tools/models/writeGltf.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Each triangle has three vertices of its own, and the places differ from vertex to vertex: (0, 0,
// 10), (1, 1, 9), (2, 4, 8). Numbers that change their order on the way therefore show up in the
// comparison.
Ref<Geometry> triangles(int surfaces, bool skinned) {
    std::vector<uint32_t> indices;
    std::vector<float> places, uvs, normals, joints, weights;
    for (int i = 0; i < surfaces * 3; ++i) {
        float n = static_cast<float>(i);
        indices.push_back(static_cast<uint32_t>(i));
        places.insert(places.end(), {n, n * n, 10 - n});
        uvs.insert(uvs.end(), {n / 10, 0.5F});
        normals.insert(normals.end(), {0, -1, 0});
        // Every vertex hangs on joint 1 by three quarters and on joint 0 by one quarter. A skin
        // that lists a single joint is thus too short for these vertices, which a damaged file
        // below makes use of.
        joints.insert(joints.end(), {1, 0, 0, 0});
        weights.insert(weights.end(), {0.75F, 0.25F, 0, 0});
    }
    Ref<Geometry> geometry = make<Geometry>(indices);
    geometry->addStream(VertexInput3D::position, 3, places);
    geometry->addStream(VertexInput3D::uv, 2, uvs);
    geometry->addStream(VertexInput3D::normal, 3, normals);
    if (!skinned) return geometry;
    geometry->addStream(VertexInput3D::joints, 4, joints);
    geometry->addStream(VertexInput3D::weights, 4, weights);
    return geometry;
}

// A turn goes about two axes, by the full angle about x and by half of it about z, so the rotation
// is not a plain one about a single axis.
Ref<Node3D> nodeAt(const std::string& name, double x, double y, double z, double turn = 0) {
    Ref<Node3D> node = make<Node3D>(name);
    node->x = x, node->y = y, node->z = z, node->rotationX = turn, node->rotationZ = turn / 2;
    return node;
}

Ref<Skin> body() {
    Ref<Node3D> root = nodeAt("Bip001", 0, 2, 95, 0.3), hand = nodeAt("Bip001 R Hand", -70, 1, 50, -1.2);
    // Must come before the joints are listed: the hand's global transform runs through the root,
    // and its inverse would be wrong without it.
    root->addChild(hand);
    // The inverses lead from the skin's space into each joint's own. The skin has no transform
    // itself, so adding the root to it later leaves them valid.
    std::vector<Skin::Joint> joints{{"Bip001", root->toGlobal().inverse()}, {hand->name, hand->toGlobal().inverse()}};
    Ref<Skin> skin = make<Skin>(triangles(1, true), "shangbanshen", joints);
    skin->addChild(root);
    return skin;
}

Ref<Node3D> crate() {
    Ref<Mesh> mesh = make<Mesh>(triangles(2, false), "crate");
    // Two surfaces share one geometry of six indices, three each. The lid below keeps the surfaces
    // its constructor gives it.
    mesh->surfaces = {{0, 3, {}}, {3, 3, {}}};
    mesh->x = 5, mesh->rotationY = 1, mesh->scaleZ = 2;
    mesh->addChild(make<Mesh>(triangles(1, false), "lid"));
    return mesh;
}

// The view carries its length, so zero bytes in the binary part don't end the text.
Ref<ByteArray> bytesOf(const std::string& text) { return make<ByteArray>(std::string_view(text)); }

Ref<ByteArray> modelFile() {
    std::vector<Ref<Node3D>> objects{body(), crate()};
    return bytesOf(writeModel(objects));
}

Ref<ByteArray> clipFile() {
    // Place, rotation and scale each have times and values, three values a time or four for a
    // rotation. Place ends at 0.5 and rotation at 1, so the clip's length has to come from the
    // longest. The second rotation has unit length: 0.36 + 0.64 = 1.
    JointTrack hand{"Bip001 R Hand", {{0, 0.5F}, {1, 2, 3, 4, 5, 6}}, {{0, 1}, {0, 0, 0, 1, 0.6F, 0, 0, 0.8F}}, {}};
    JointTrack root{"Bip001", {}, {}, {{0, 1}, {1, 2, 3, 1, 1, 1}}};
    std::vector<Ref<AnimationClip>> clips{make<AnimationClip>("pao", std::vector{hand, root}),
                                          make<AnimationClip>("tiao", std::vector{root})};
    return bytesOf(writeAnimation(clips));
}

// Writes the tree as one line: the name, the index count of each surface after a slash, then the
// children in brackets. The crate gives crate/3/3(lid/3()).
std::string outline(const Node3D& node) {
    std::string text = node.name;
    if (auto mesh = dynamic_cast<const Mesh*>(&node))
        for (const Surface& surface : mesh->surfaces) text += "/" + std::to_string(surface.indexCount);
    text += "(";
    for (const Ref<Node3D>& child : node.children()) text += outline(*child);
    return text + ")";
}

// The origin and one point on each axis settle an affine transform completely. Comparing points
// rather than angles lets different angles for the same rotation pass.
void expectSame(const Transform& a, const Transform& b) {
    for (const Vector3& point : {Vector3{0, 0, 0}, {10, 0, 0}, {0, 10, 0}, {0, 0, 10}})
        EXPECT_LT((a.point(point) - b.point(point)).length(), 1e-3);
}

std::vector<float> numbersOf(const Mesh& mesh, VertexInput3D input) { return mesh.geometry->stream(input)->numbers; }

} // namespace

TEST(ModelParser, givesBackWhatWasWritten) {
    ModelParser parser;
    parser.parse(modelFile());
    ASSERT_EQ(parser.objects().size(), 2U);
    // The source is built anew, so nothing the writer or the parser did can have touched it.
    Ref<Skin> skin = parser.objects()[0].as<Skin>(), source = body();
    ASSERT_TRUE(skin);
    EXPECT_EQ(outline(*skin), "shangbanshen/3(Bip001(Bip001 R Hand()))");
    EXPECT_EQ(outline(*parser.objects()[1]), "crate/3/3(lid/3())");
    expectSame(parser.objects()[1]->transform(), crate()->transform());

    // Compared exactly, without a tolerance: floats are stored as they are and must not change on
    // the way.
    for (VertexInput3D input : {VertexInput3D::position, VertexInput3D::uv, VertexInput3D::normal,
                                VertexInput3D::joints, VertexInput3D::weights})
        EXPECT_EQ(numbersOf(*skin, input), numbersOf(*source, input));
    for (int joint : {0, 1}) {
        expectSame(skin->jointNode(joint)->toGlobal(), source->jointNode(joint)->toGlobal());
        expectSame(skin->joints()[static_cast<size_t>(joint)].fromSkin,
                   source->joints()[static_cast<size_t>(joint)].fromSkin);
    }
    // Each posed joint joins its present place with the inverse taken at binding. While the two
    // agree they cancel out, and the identity remains.
    std::vector<Transform> posed;
    skin->posed(posed);
    for (const Transform& joint : posed) expectSame(joint, {}); // the file's pose is the bind pose
}

TEST(ModelParser, takesOneMeshAStep) {
    ModelParser steps, whole;
    // Both parsers read the same bytes, so parseStep must not depend on where parse left off in
    // them.
    Ref<ByteArray> file = modelFile();
    whole.parse(file);
    // The file holds three meshes, the body, the crate and its lid, so the third step is the last.
    // Until then no objects are given out, not even finished ones.
    EXPECT_FALSE(steps.parseStep(file));
    EXPECT_FALSE(steps.parseStep(file));
    EXPECT_TRUE(steps.objects().empty());
    EXPECT_TRUE(steps.parseStep(file));
    ASSERT_EQ(steps.objects().size(), whole.objects().size());
    for (size_t i = 0; i < whole.objects().size(); ++i)
        EXPECT_EQ(outline(*steps.objects()[i]), outline(*whole.objects()[i]));
}

/// Modelling programs put skins and their one skeleton side by side below a node of their own.
TEST(ModelParser, givesEachSkinItsOwnJoints) {
    // The writer puts children before their parents: node 0 is the hand, 1 the root joint and 2
    // the skin. The holder added below becomes node 3.
    std::string text = writeModel(body());
    // The skin's node is the last one, with the root joint as its child; a holder takes the joint and the skin.
    auto replace = [&text](const std::string& what, const std::string& with) {
        size_t at = text.find(what);
        ASSERT_NE(at, std::string::npos) << what << text.substr(0, 900);
        text.replace(at, what.size(), with);
    };
    replace(R"({"name":"shangbanshen","children":[1],)", R"({"name":"shangbanshen",)");
    replace(R"("skin":0}])", R"("skin":0},{"name":"Armature","children":[1,2],"scale":[2,2,2]}])");
    replace(R"("scenes":[{"nodes":[2]}])", R"("scenes":[{"nodes":[3]}])");
    // Four bytes of length stand before the BIN tag, so this is where the JSON part ends.
    size_t json = text.find("BIN") - 4; // the JSON part grew: its length and the file's follow
    std::string part = text.substr(20, json - 20);
    // Rounds up to a multiple of four with blanks, which JSON ignores: 901 bytes become 904.
    part.resize((part.size() + 3) / 4 * 4, ' ');
    text = text.substr(0, 20) + part + text.substr(json);
    // Writes the lowest byte first, as the format wants: 1000 becomes E8 03 00 00.
    auto setLength = [&text](size_t at, size_t length) {
        for (size_t i = 0; i < 4; ++i) text[at + i] = static_cast<char>(length >> (8 * i));
    };
    // Both are measured after the text is put together again; lengths from before the edit would
    // get the file refused.
    setLength(8, text.size()), setLength(12, part.size());

    ModelParser parser;
    parser.parse(bytesOf(text));
    ASSERT_EQ(parser.objects().size(), 2U);
    Ref<Skin> skin = parser.objects()[1].as<Skin>();
    ASSERT_TRUE(skin);
    // The skin has the joints below itself again, although the file lists the two side by side.
    EXPECT_EQ(outline(*skin), "shangbanshen/3(Bip001(Bip001 R Hand()))");
    // The root joint stands at z = 95 and the holder doubles it, so its scale must not get lost
    // when the joints move to the skin.
    EXPECT_NEAR(skin->jointNode(0)->toGlobal().place().z, 190, 1e-3);
}

TEST(AnimationParser, givesBackWhatWasWritten) {
    AnimationParser parser;
    Ref<ByteArray> file = clipFile();
    // One clip a step: the file has two, so the second call reports the end.
    EXPECT_FALSE(parser.parseStep(file));
    EXPECT_TRUE(parser.parseStep(file));
    ASSERT_EQ(parser.clips().size(), 2U);
    const AnimationClip& clip = *parser.clips()[0];
    EXPECT_EQ(clip.name, "pao");
    EXPECT_EQ(clip.length(), 1);
    ASSERT_EQ(clip.tracks().size(), 2U);
    EXPECT_EQ(clip.tracks()[0].joint, "Bip001 R Hand");
    EXPECT_THAT(clip.tracks()[0].place.times, ElementsAre(0, 0.5F));
    EXPECT_THAT(clip.tracks()[0].place.values, ElementsAre(1, 2, 3, 4, 5, 6));
    EXPECT_THAT(clip.tracks()[0].rotation.values, ElementsAre(0, 0, 0, 1, 0.6F, 0, 0, 0.8F));
    EXPECT_THAT(clip.tracks()[1].scale.values, ElementsAre(1, 2, 3, 1, 1, 1));
}

TEST(Parsers, refuseDamagedFiles) {
    auto parseModel = [](const std::string& text) { ModelParser().parse(bytesOf(text)); };
    auto parseClips = [](const std::string& text) { AnimationParser().parse(bytesOf(text)); };
    std::string model = modelFile()->toString(), clips = clipFile()->toString();
    // Every cut is shorter than the file. As 7 and 4 have no common divisor, the cuts fall on
    // every offset within a group of four bytes.
    for (size_t length = 0; length < model.size(); length += 7)
        EXPECT_THROW(parseModel(model.substr(0, length)), FormatError) << length;

    // The file is held by reference because its address later tells which of the two parsers to
    // use; a copy would break that.
    struct Case {
        const std::string& file;
        const char *what, *with; // of one length
    };
    for (const Case& c : std::initializer_list<Case>{
             {model, R"("count":3,"type":"VEC3")", R"("count":9,"type":"VEC3")"},     // past the end, or another count
             {model, R"("count":3,"type":"SCALAR")", R"("count":2,"type":"SCALAR")"}, // a part of a triangle
             {model, R"("byteOffset":0)", R"("byteOffset":9999999)"},
             {model, R"("bufferView":0)", R"("bufferView":99)"},
             {model, R"("buffer":0)", R"("buffer":7)"},
             {model, R"("POSITION":0)", R"("POSITION":88)"},
             {model, R"("joints":[1,0])", R"("joints":[1])"}, // vertices follow the second
             {model, R"("joints":[1,0])", R"("joints":[1,77])"},
             {model, R"("children":[0])", R"("children":[1])"}, // a ring
             {model, R"("mesh":0)", R"("mesh":9)"},
             {model, R"("skin":0)", R"("skin":5)"},
             {clips, R"("sampler":0)", R"("sampler":60)"},
             {clips, R"("node":0)", R"("node":9)"},
             {clips, R"("output":1)", R"("output":0)"}, // times for places
         }) {
        std::string text = c.file;
        size_t at = text.find(c.what);
        ASSERT_NE(at, std::string::npos) << c.what;
        // The JSON part keeps its length: what grows takes from the blanks or from the asset's version.
        std::string head = text.substr(20, text.find("BIN") - 24), rest = text.substr(text.find("BIN") - 4);
        // The place was found in the whole file, while the head begins at byte 20.
        head.replace(at - 20, strlen(c.what), c.with);
        head.resize((head.size() + 3) / 4 * 4, ' ');
        text = text.substr(0, 20) + head + rest;
        // Writes both lengths anew, lowest byte first, so that the file is refused for the changed
        // value and not for a length that no longer fits.
        for (size_t i = 0; i < 4; ++i) {
            text[8 + i] = static_cast<char>(text.size() >> (8 * i));
            text[12 + i] = static_cast<char>(head.size() >> (8 * i));
        }
        if (&c.file == &model) EXPECT_THROW(parseModel(text), FormatError) << c.what << " " << c.with;
        else EXPECT_THROW(parseClips(text), FormatError) << c.what << " " << c.with;
    }
}

// 100000 places of three floats take 1.2 MB in the file, but 200 primitives name them, which would
// come to 240 MB once each had its copy. The parser must refuse this, although every single
// reference is valid.
TEST(Parsers, refuseAFileThatNamesTheSameNumbersTooOften) {
    std::string primitives, places(1'200'000, '\0');
    for (int i = 0; i < 200; ++i) primitives += R"({"attributes":{"POSITION":0}},)";
    // Blanks out the comma after the last primitive, which JSON does not allow.
    primitives.back() = ' ';
    std::string head = R"({"asset":{"version":"2.0"},"buffers":[{"byteLength":1200000}],)"
                       R"("bufferViews":[{"buffer":0,"byteLength":1200000}],)"
                       R"("accessors":[{"bufferView":0,"componentType":5126,"count":100000,"type":"VEC3"}],)"
                       R"("meshes":[{"primitives":[)" +
                       primitives + "]}]}";
    head.resize((head.size() + 3) / 4 * 4, ' ');
    ByteArray file;
    // Has to precede the writing of numbers, as glTF stores them with the lowest byte first.
    file.setEndian(Endian::little);
    file.writeUTFBytes("glTF");
    // The version, the length of the file and that of the JSON part. The 28 are 12 bytes of file
    // header and 8 for the head of each of the two parts.
    for (size_t number : {size_t{2}, 28 + head.size() + places.size(), head.size()})
        file.writeUint32(static_cast<uint32_t>(number));
    file.writeUTFBytes("JSON" + head);
    file.writeUint32(static_cast<uint32_t>(places.size()));
    // The tag is BIN and a zero byte; without the explicit length of 4 the string would end before
    // the zero.
    file.writeUTFBytes(std::string("BIN\0", 4) + places);
    // Catches by hand to look at the message too: a FormatError for some other reason must not
    // pass for this one.
    try {
        ModelParser().parse(file.clone());
        ADD_FAILURE() << "read";
    } catch (const FormatError& error) { EXPECT_THAT(error.what(), testing::HasSubstr("room")); }
}
