/*
 * Turns a binary glTF file into scene nodes, in steps that a caller can spread over time.
 * `parseStep` keeps a `Work` between calls, which owns the loaded file and gains one `Shape` per
 * call, in the order of the file's meshes. Once all shapes exist, `TreeBuilder` finds each node's
 * parent, then builds the nodes recursively and gives them the shapes' geometry. Skins whose
 * joints lie elsewhere in the file become top nodes with their own copies of the joints.
 */
#include "platform/scene/parsers/ModelParser.h"

#include "platform/scene/Geometry.h"
#include "platform/scene/parsers/GltfFile.h"
#include "platform/scene/Skin.h"

#include <algorithm>
#include <tiny_gltf.h>

namespace {

/// One mesh of the file, with all primitives joined in one geometry.
class Shape {
public:
    // Joins all primitives first and only then moves the collected lists into the geometry, so
    // `add` can't be called afterwards.
    Shape(const GltfFile& file, const tinygltf::Mesh& mesh) : file_(file) {
        for (const tinygltf::Primitive& primitive : mesh.primitives) {
            // Mode -1 means that the file states none, which counts as triangles.
            if (primitive.mode != -1 && primitive.mode != TINYGLTF_MODE_TRIANGLES) GltfFile::fail("not of triangles");
            add(primitive);
        }
        geometry = make<Geometry>(std::move(indices_));
        geometry->addStream(VertexInput3D::position, 3, std::move(positions_));
        geometry->addStream(VertexInput3D::uv, 2, std::move(uvs_));
        // Left out if no primitive had a second set of coordinates; the list then only holds
        // copies of the first set.
        if (lit_) geometry->addStream(VertexInput3D::lightUv, 2, std::move(lightUvs_));
        geometry->addStream(VertexInput3D::normal, 3, std::move(normals_));
        // `TreeBuilder::mesh` relies on the missing weights stream to tell that a mesh follows no
        // joints.
        if (!skinned_) return;
        geometry->addStream(VertexInput3D::joints, 4, std::move(joints_));
        geometry->addStream(VertexInput3D::weights, 4, std::move(weights_));
    }

    Ref<Geometry> geometry;
    std::vector<Surface> surfaces;
    // One more than the highest joint index in use, to be compared with the size of a skin's joint
    // list.
    size_t jointsNeeded = 0;

private:
    // Appends one primitive. Every list must grow by the same number of vertices, so attributes
    // that the primitive lacks are filled in rather than skipped.
    void add(const tinygltf::Primitive& primitive) {
        // Gives an empty list for a missing attribute. One that is present must match the number
        // of positions.
        auto read = [&](const char* name, int each, size_t count) {
            auto found = primitive.attributes.find(name);
            if (found == primitive.attributes.end()) return std::vector<float>();
            std::vector<float> numbers = file_.floats(found->second, each);
            if (numbers.size() != count * static_cast<size_t>(each)) GltfFile::fail("vertices of different counts");
            return numbers;
        };
        auto places = primitive.attributes.find("POSITION");
        if (places == primitive.attributes.end()) GltfFile::fail("a mesh without places");
        std::vector<float> positions = file_.floats(places->second, 3);
        size_t count = positions.size() / 3;
        // Comes before the normals are worked out, so those from `normalsOf` are already in the
        // scene's axes. Only normals from the file still need turning.
        turnAxes(positions);
        std::vector<uint32_t> triangles = trianglesOf(primitive, count);

        std::vector<float> normals = read("NORMAL", 3, count);
        if (normals.empty()) normals = normalsOf(positions, triangles);
        else turnAxes(normals);
        std::vector<float> uvs = read("TEXCOORD_0", 2, count), lightUvs = read("TEXCOORD_1", 2, count);
        // Missing texture coordinates become zeros.
        uvs.resize(count * 2);
        lit_ = lit_ || !lightUvs.empty();
        // Filled in even while no primitive is lit, because a later one may be, and the stream
        // must then cover the earlier vertices too.
        if (lightUvs.empty()) lightUvs = uvs;
        addJoints(read("JOINTS_0", 4, count), read("WEIGHTS_0", 4, count), count);

        // Taken before the positions are appended, because it is the number of vertices so far.
        // After a primitive of 4 vertices, the triangle 0, 1, 2 of the next one becomes 4, 5, 6.
        // 32 bits suffice, as `GltfFile` limits the items a file may name.
        uint32_t first = static_cast<uint32_t>(positions_.size() / 3);
        // A surface is a start and a length in the joined index list, so it must be noted before
        // this primitive's indices go in.
        surfaces.push_back({static_cast<uint32_t>(indices_.size()), static_cast<uint32_t>(triangles.size()), {}});
        for (uint32_t index : triangles) indices_.push_back(first + index);
        append(positions_, positions), append(normals_, normals), append(uvs_, uvs), append(lightUvs_, lightUvs);
    }

    // Without indices, each three vertices in a row form a triangle: 6 vertices give 0, 1, 2 and
    // 3, 4, 5.
    std::vector<uint32_t> trianglesOf(const tinygltf::Primitive& primitive, size_t count) const {
        std::vector<uint32_t> indices;
        if (primitive.indices >= 0) {
            indices = file_.indices(primitive.indices);
        } else {
            indices.resize(count);
            for (uint32_t i = 0; i < indices.size(); ++i) indices[i] = i;
        }
        if (indices.size() % 3 != 0) GltfFile::fail("a triangle without its third corner");
        // `normalsOf` uses the indices without checks, and after the joining a wrong one could hit
        // a vertex of another primitive.
        for (uint32_t index : indices)
            if (index >= count) GltfFile::fail("a triangle without its vertex");
        return indices;
    }

    // Adds up the normals of the triangles around each vertex, which gives smooth shading where
    // triangles share vertices.
    static std::vector<float> normalsOf(const std::vector<float>& positions, const std::vector<uint32_t>& triangles) {
        std::vector<Vector3> sums(positions.size() / 3);
        auto corner = [&](uint32_t i) { return Vector3{positions[i * 3], positions[i * 3 + 1], positions[i * 3 + 2]}; };
        for (size_t i = 0; i < triangles.size(); i += 3) {
            Vector3 a = corner(triangles[i]), b = corner(triangles[i + 1]), c = corner(triangles[i + 2]);
            // The cross product is as long as twice the triangle's area, so larger triangles count
            // for more. The corners (0, 0, 0), (1, 0, 0), (0, 1, 0) give (0, 0, 1), towards the
            // side from which they run counterclockwise.
            for (size_t k = i; k < i + 3; ++k) sums[triangles[k]] += (b - a).cross(c - a);
        }
        std::vector<float> normals;
        for (const Vector3& sum : sums) {
            Vector3 normal = sum.normalised();
            for (double part : {normal.x, normal.y, normal.z}) normals.push_back(static_cast<float>(part));
        }
        return normals;
    }

    /// Normalises weights to a sum of 1. Vertices without weights follow the first joint.
    void addJoints(std::vector<float> joints, std::vector<float> weights, size_t count) {
        // Either both lists are given or neither is.
        if (joints.empty() != weights.empty()) GltfFile::fail("joints without shares");
        skinned_ = skinned_ || !joints.empty();
        // Fills up with zeros if the primitive has no joints, which the loop below turns into a
        // full share for the first joint.
        joints.resize(count * 4), weights.resize(count * 4);
        for (size_t i = 0; i < weights.size(); i += 4) {
            float sum = 0;
            // Negative weights count as 0. The weights 2, 1, 1, 0 have the sum 4 and become 0.5,
            // 0.25, 0.25, 0.
            for (size_t k = i; k < i + 4; ++k) sum += weights[k] = std::max(weights[k], 0.0F);
            if (!(sum > 0)) sum = weights[i] = 1, joints[i] = 0;
            for (size_t k = i; k < i + 4; ++k) {
                weights[k] /= sum;
                // An index without weight has no effect, so it may be arbitrary in the file. Set
                // to 0, it can neither fail the check below nor raise `jointsNeeded`.
                if (weights[k] == 0) joints[k] = 0;
                if (!(joints[k] >= 0)) GltfFile::fail("a joint below the first");
                jointsNeeded = std::max(jointsNeeded, static_cast<size_t>(joints[k]) + 1);
            }
        }
        append(joints_, joints), append(weights_, weights);
    }

    static void append(std::vector<float>& all, const std::vector<float>& more) {
        all.insert(all.end(), more.begin(), more.end());
    }

    const GltfFile& file_;
    std::vector<uint32_t> indices_;
    std::vector<float> positions_, normals_, uvs_, lightUvs_, joints_, weights_;
    bool lit_ = false, skinned_ = false;
};

/// Creates the scene nodes, after all meshes of the file are parsed.
class TreeBuilder {
public:
    // Keeps references only, so the file and the shapes must outlive the builder. The parents are
    // needed by all that follows.
    TreeBuilder(const GltfFile& file, const std::vector<Shape>& shapes) : file_(file), shapes_(shapes) {
        findParents();
    }

    std::vector<Ref<Node3D>> build() {
        const tinygltf::Model& model = file_.model();
        std::vector<Ref<Node3D>> objects;
        if (!model.scenes.empty()) {
            // Without a default scene the index is -1, and the first scene is taken.
            for (int node : GltfFile::at(model.scenes, std::max(model.defaultScene, 0)).nodes) {
                // Such a node would be built twice, here and as a child.
                if (parent(node) >= 0) GltfFile::fail("a top node below another");
                objects.push_back(tree(node));
            }
        } else {
            // A file without scenes shows every node that has no parent.
            for (size_t i = 0; i < parents_.size(); ++i)
                if (parents_[i] < 0) objects.push_back(tree(static_cast<int>(i)));
        }
        // `tree` fills `lifted_` as it goes, so this must come after the loops.
        objects.insert(objects.end(), lifted_.begin(), lifted_.end());
        return objects;
    }

private:
    // Also limits how deep `tree` and `plainTree` call themselves.
    static constexpr int DEEPEST = 200;
    static constexpr int MOST_NODES = 100'000; // limit for copied joints: a small file could ask for millions

    void findParents() {
        const std::vector<tinygltf::Node>& nodes = file_.model().nodes;
        parents_.assign(nodes.size(), -1);
        for (size_t i = 0; i < nodes.size(); ++i)
            for (int child : nodes[i].children) {
                // Called only for its range check, because the next line uses the index unchecked.
                file_.node(child);
                int& parent = parents_[static_cast<size_t>(child)];
                // With one parent at most per node, the nodes form trees, and `tree` meets none of
                // them by two ways.
                if (parent >= 0) GltfFile::fail("a node in two places");
                parent = static_cast<int>(i);
            }
        // Walks up from each node. In a ring, such as 1 below 2 below 1, the walk never reaches -1
        // and so runs into the limit; 200 nodes above one are still allowed.
        for (int above : parents_)
            for (int depth = 0; above >= 0; above = parent(above))
                if (++depth > DEEPEST) GltfFile::fail("nodes without a top");
    }
    int parent(int node) const { return GltfFile::at(parents_, node); }
    // A node counts as below itself.
    bool isBelow(int node, int top) const {
        while (node >= 0 && node != top) node = parent(node);
        return node >= 0;
    }

    // Joints and nodes must both get their names here, because a `Skin::Joint` carries a name and
    // not a node. A nameless node takes its mesh's name, or one like "node5" if it has no mesh.
    std::string nameOf(int index) const {
        const tinygltf::Node& node = file_.node(index);
        if (!node.name.empty()) return node.name;
        return node.mesh >= 0 ? GltfFile::at(file_.model().meshes, node.mesh).name : "node" + std::to_string(index);
    }

    Ref<Node3D> tree(int index) {
        const tinygltf::Node& source = file_.node(index);
        Ref<Node3D> node;
        if (source.mesh < 0) {
            node = make<Node3D>(nameOf(index));
        } else if (source.skin < 0) {
            node = mesh<Mesh>(index, {});
        } else {
            const tinygltf::Skin& skin = GltfFile::at(file_.model().skins, source.skin);
            Ref<Skin> made = mesh<Skin>(index, jointsOf(skin));
            // If all joints are inside the skin's own branch, the loop over the children below
            // creates them, and no copies are needed.
            if (!std::ranges::all_of(skin.joints, [&](int joint) { return isBelow(joint, index); })) {
                // The skin's joints lie elsewhere in the file, maybe shared by several skins. So the skin gets copies
                // of them. It becomes a top node, because the copies' poses are relative to the file's origin.
                addJoints(*made, skin);
                lifted_.push_back(made);
                // An empty node stays in the skin's place, so that the children below it keep
                // their parent and pose.
                node = make<Node3D>(nameOf(index));
            } else {
                node = made;
            }
        }
        // Assigns only the pose part, so name and mesh stay. A lifted skin doesn't get this pose;
        // the node in its place does.
        static_cast<Pose&>(*node) = file_.pose(index);
        for (int child : source.children) node->addChild(tree(child));
        return node;
    }

    template <class T>
    Ref<T> mesh(int index, std::vector<Skin::Joint> joints) const {
        const Shape& shape = GltfFile::at(shapes_, file_.node(index).mesh);
        Ref<T> mesh;
        if constexpr (std::is_same_v<T, Skin>) {
            // Must come before the joints are cleared, or each skin without weights would fail:
            // its vertices were given joint 0, so `jointsNeeded` is 1.
            if (shape.jointsNeeded > joints.size()) GltfFile::fail("a vertex without its joint");
            // If the vertices have no weights, they follow no joint.
            if (!shape.geometry->stream(VertexInput3D::weights)) joints.clear();
            mesh = make<Skin>(shape.geometry, nameOf(index), std::move(joints));
        } else {
            mesh = make<Mesh>(shape.geometry, nameOf(index));
        }
        mesh->surfaces = shape.surfaces;
        return mesh;
    }

    std::vector<Skin::Joint> jointsOf(const tinygltf::Skin& skin) const {
        if (skin.joints.empty() || skin.joints.size() > DrawData::MAX_JOINTS)
            GltfFile::fail("a skin with " + std::to_string(skin.joints.size()) + " joints");
        std::vector<float> binds;
        if (skin.inverseBindMatrices >= 0) {
            binds = file_.floats(skin.inverseBindMatrices, 16);
            // More matrices than joints are accepted, and the surplus is ignored.
            if (binds.size() < skin.joints.size() * 16) GltfFile::fail("joints without their bind pose");
        }
        std::vector<Skin::Joint> joints;
        for (size_t i = 0; i < skin.joints.size(); ++i)
            joints.push_back({nameOf(skin.joints[i]), binds.empty() ? Transform{} : file_.bind(&binds[i * 16])});
        return joints;
    }

    void addJoints(Skin& made, const tinygltf::Skin& skin) {
        for (int joint : skin.joints) {
            // Joints below another joint of the skin are passed over, because `plainTree` walks
            // down from the upper one.
            bool top = std::ranges::none_of(skin.joints, [&](int o) { return o != joint && isBelow(joint, o); });
            if (!top) continue;
            Transform place;
            // Multiplies the poses from the joint up to its top node: for a joint C below B below
            // A the result is A * B * C.
            for (int above = joint; above >= 0; above = parent(above)) place = file_.pose(above).toTransform() * place;
            Ref<Node3D> root = plainTree(joint);
            // Replaces the joint's own pose, set in `plainTree`, by its full place, since the
            // nodes above it aren't copied.
            root->setTransform(place);
            made.addChild(root);
        }
    }
    Ref<Node3D> plainTree(int index) {
        // Counts over all skins of the file, as each one copies its joints anew.
        if (++made_ > MOST_NODES) GltfFile::fail("too many joints");
        Ref<Node3D> node = make<Node3D>(nameOf(index));
        static_cast<Pose&>(*node) = file_.pose(index);
        for (int child : file_.node(index).children)
            if (file_.node(child).mesh < 0) node->addChild(plainTree(child));
        return node;
    }

    const GltfFile& file_;
    const std::vector<Shape>& shapes_;
    std::vector<int> parents_;
    std::vector<Ref<Node3D>> lifted_;
    int made_ = 0;
};

} // namespace

struct ModelParser::Work {
    explicit Work(const Ref<ByteArray>& bytes) : source(bytes), file(bytes->view()) {}
    // Lets `parseStep` tell whether it is given the same object again.
    Ref<ByteArray> source;
    GltfFile file;
    std::vector<Shape> shapes;
};

// Defined here, where `Work` is a whole type, as its unique_ptr needs.
ModelParser::ModelParser() = default;
ModelParser::~ModelParser() = default;

void ModelParser::parse(const Ref<ByteArray>& bytes) {
    // Drops a parse that `parseStep` left half done, even one of the same bytes.
    work_.reset();
    while (!parseStep(bytes)) {}
}

bool ModelParser::parseStep(const Ref<ByteArray>& bytes) {
    std::unique_ptr<Work> work = std::move(work_); // so that a failed parse leaves nothing behind
    if (!work || work->source != bytes) {
        // Cleared before the file is read, so after a failure `objects` is empty and doesn't show
        // the nodes of an earlier file.
        objects_.clear();
        work = std::make_unique<Work>(bytes);
    }
    const std::vector<tinygltf::Mesh>& meshes = work->file.model().meshes;
    // The step that parses the last mesh goes on to build the nodes: a file with 3 meshes returns
    // false, false, true. One without meshes is done in the first step.
    if (work->shapes.size() < meshes.size()) work->shapes.emplace_back(work->file, meshes[work->shapes.size()]);
    if (work->shapes.size() < meshes.size()) {
        work_ = std::move(work);
        return false;
    }
    // `work` isn't put back, so the file is released on return, and another call with the same
    // bytes parses it again.
    objects_ = TreeBuilder(work->file, work->shapes).build();
    return true;
}
