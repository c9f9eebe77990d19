/*
 * Builds a binary glTF file in memory: JSON text, then one block of raw numbers. Objects are
 * walked down from their roots, where nodes lead to meshes, meshes to accessors and accessors to
 * views into the shared bytes. Each step returns the number by which the step above refers to its
 * result. Skins wait until all nodes have numbers, while clips first get one bare node for each
 * joint they move. `file` joins the collected lists and bytes, so it must run last.
 */
#include "tools/models/writeGltf.h"

#include "platform/core/ByteArray.h"
#include "platform/scene/animation/AnimationClip.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <map>

namespace {

// glTF codes for component types. The one passed to `addAccessor` must fit the element type of its
// vector (float, uint32_t or uint8_t), because values are stored as raw bytes without conversion.
constexpr int FLOAT = 5126, UINT32 = 5125, UINT8 = 5121;

// Rounds to float first, so the text is the shortest that reads back as the same float: a third
// becomes 0.33333334. Minus zero is written as 0.
std::string number(double value) {
    char text[32];
    float single = static_cast<float>(value);
    auto [end, error] = std::to_chars(text, text + sizeof text, single == 0 ? 0.0F : single);
    return {text, end};
}

std::string quoted(std::string_view text) {
    std::string result = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') result += '\\';
        // JSON forbids control characters inside strings, so they are dropped. Without the cast,
        // bytes of non-ASCII UTF-8 letters would be negative where char is signed, and would be
        // dropped too.
        if (static_cast<uint8_t>(c) >= 0x20) result += c;
    }
    return result + '"';
}

std::string field(const char* name, const std::string& value) { return "\"" + std::string(name) + "\":" + value; }

/// The text of a JSON list or object, with the number of its elements.
struct List {
    std::string text;
    int count = 0;
    // Returns the position of the new item, counted from 0, which is the number other parts of the
    // JSON use to refer to it. A list that starts with text must also start with its count, as in
    // `List{text, 1}`, or the next item gets no comma.
    int add(const std::string& item) {
        text += (count ? "," : "") + item;
        return count++;
    }
    std::string array() const { return "[" + text + "]"; }
    std::string object() const { return "{" + text + "}"; }
};

std::string numbers(std::initializer_list<double> values) {
    List list;
    for (double value : values) list.add(number(value));
    return list.array();
}

/// The rotation of a pose, which the file stores as a quaternion.
std::array<double, 4> quaternion(const Pose& pose) {
    // Combines half angles in radians so that the turn about X applies first, then Y, then Z. A
    // quarter turn about X alone gives about 0.707, 0, 0, 0.707, with w last as in glTF.
    double sx = std::sin(pose.rotationX / 2), cx = std::cos(pose.rotationX / 2);
    double sy = std::sin(pose.rotationY / 2), cy = std::cos(pose.rotationY / 2);
    double sz = std::sin(pose.rotationZ / 2), cz = std::cos(pose.rotationZ / 2);
    return {sx * cy * cz - cx * sy * sz, cx * sy * cz + sx * cy * sz, cx * cy * sz - sx * sy * cz,
            cx * cy * cz + sx * sy * sz};
}

// Collects the parts of one file. The lists and bytes only grow and are never reset, so each file
// needs a new Writer.
class Writer {
public:
    std::string model(std::span<const Ref<Node3D>> objects) {
        List top;
        for (const Ref<Node3D>& object : objects) top.add(std::to_string(addNode(*object)));
        // Skins refer to their joints by node numbers, so they are written after all nodes.
        for (const Skin* skin : skins_) addSkin(*skin);
        return file(top);
    }

    std::string animation(std::span<const Ref<AnimationClip>> clips) {
        List top;
        // All joints get their nodes before any clip is written, since channels refer to nodes by
        // number. A joint moved by several clips gets a single node. Both lists grow together
        // here, which keeps a joint's place in `joints_` equal to its node number.
        for (const Ref<AnimationClip>& clip : clips)
            for (const JointTrack& track : clip->tracks())
                if (jointNode(track.joint) < 0) {
                    joints_.push_back(track.joint);
                    top.add(std::to_string(nodes_.add(List{field("name", quoted(track.joint)), 1}.object())));
                }
        for (const Ref<AnimationClip>& clip : clips) addClip(*clip);
        return file(top);
    }

private:
    // --- Data ----------------------------------------------------------------------------------------------------
    int addView(const void* data, size_t size, int target) {
        // The offset is always a multiple of 4, because every call pads the bytes after its own
        // data. glTF needs this alignment for floats and 32-bit indices.
        size_t offset = bytes_.size();
        bytes_.append(static_cast<const char*>(data), size);
        // Rounds up with zero bytes, so 5 becomes 8. The view's `byteLength` still tells the size
        // without padding.
        bytes_.resize((bytes_.size() + 3) / 4 * 4);
        List view;
        view.add(field("buffer", "0"));
        view.add(field("byteOffset", std::to_string(offset)));
        view.add(field("byteLength", std::to_string(size)));
        if (target) view.add(field("target", std::to_string(target)));
        return views_.add(view.object());
    }
    template <class T>
    int addAccessor(const std::vector<T>& values, int each, int component, const char* type, int target,
                    bool range = false) {
        // Reuses equal data: tracks of joints that move alike, and their times.
        std::string key(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(T));
        // Type and target belong to the key because equal bytes can mean different things: 12
        // floats are four VEC3 or three VEC4.
        key += type + std::to_string(target);
        if (auto found = known_.find(key); found != known_.end()) return found->second;
        List accessor;
        accessor.add(field("bufferView", std::to_string(addView(values.data(), values.size() * sizeof(T), target))));
        accessor.add(field("componentType", std::to_string(component)));
        // Counts whole elements, not single numbers: 12 floats with `each` 3 give 4. `each` must
        // therefore agree with `type`.
        accessor.add(field("count", std::to_string(values.size() / static_cast<size_t>(each))));
        accessor.add(field("type", quoted(type)));
        if (range) addRange(accessor, values, static_cast<size_t>(each));
        int index = accessors_.add(accessor.object());
        known_.emplace(std::move(key), index);
        return index;
    }
    template <class T>
    static void addRange(List& accessor, const std::vector<T>& values, size_t each) {
        List low, high;
        // Finds the bounds of each component separately by stepping over whole elements. For 1, 5,
        // 3, 2 with `each` 2, min is [1,2] and max is [3,5]. The second condition keeps empty data
        // from being read.
        for (size_t part = 0; part < each && part < values.size(); ++part) {
            T least = values[part], most = values[part];
            for (size_t i = part; i < values.size(); i += each)
                least = std::min(least, values[i]), most = std::max(most, values[i]);
            low.add(number(static_cast<double>(least))), high.add(number(static_cast<double>(most)));
        }
        accessor.add(field("min", low.array()));
        accessor.add(field("max", high.array()));
    }

    // --- Nodes ---------------------------------------------------------------------------------------------------
    int addNode(const Node3D& node) {
        List children;
        // Children are written first because the parent lists their numbers. A parent with two
        // leaves gets number 2 if the leaves get 0 and 1.
        for (const Ref<Node3D>& child : node.children()) children.add(std::to_string(addNode(*child)));
        List text;
        text.add(field("name", quoted(node.name)));
        if (children.count) text.add(field("children", children.array()));
        if (node.x != 0 || node.y != 0 || node.z != 0)
            text.add(field("translation", numbers({node.x, node.z, -node.y})));
        // The axis of the quaternion turns like a position, while w stays, since the change of
        // axes is itself a pure rotation without mirroring. Without any rotation w is exactly 1,
        // and the field is left out as glTF's default.
        auto [x, y, z, w] = quaternion(node);
        if (w != 1) text.add(field("rotation", numbers({x, z, -y, w})));
        // Scales swap y and z but take no minus sign, since a factor along an axis is the same in
        // both directions.
        if (node.scaleX != 1 || node.scaleY != 1 || node.scaleZ != 1)
            text.add(field("scale", numbers({node.scaleX, node.scaleZ, node.scaleY})));
        if (const Mesh* mesh = dynamic_cast<const Mesh*>(&node); mesh && mesh->geometry)
            text.add(field("mesh", std::to_string(addMesh(*mesh))));
        if (const Skin* skin = dynamic_cast<const Skin*>(&node); skin && !skin->joints().empty()) {
            // The number is given out before the skin is written. It holds because `model` later
            // passes `skins_` to `addSkin` in this same order.
            text.add(field("skin", std::to_string(skins_.size())));
            skins_.push_back(skin);
        }
        int index = nodes_.add(text.object());
        written_.emplace_back(&node, index);
        return index;
    }

    void addSkin(const Skin& skin) {
        List joints;
        std::vector<float> binds;
        for (size_t i = 0; i < skin.joints().size(); ++i) {
            Ref<Node3D> node = skin.jointNode(static_cast<int>(i));
            // Finds the node by identity, not by name. A joint outside the written objects has no
            // number to refer to, so writing stops with an exception.
            auto found = std::find_if(written_.begin(), written_.end(), [&](auto& e) { return e.first == node.get(); });
            if (found == written_.end()) throw ArgumentError("a skin without its joint " + skin.joints()[i].name);
            joints.add(std::to_string(found->second));
            const Transform& t = skin.joints()[i].fromSkin;
            // Lists the matrix column by column, as glTF stores it, so 0, 0, 0, 1 form its bottom
            // row. The axes are turned on both the input and the result side: entries that involve
            // the negated axis once change sign, and where it takes part twice the signs cancel.
            for (double value : {t.a, t.i, -t.e, 0.0, t.c, t.k, -t.g, 0.0, -t.b, -t.j, t.f, 0.0, t.d, t.l, -t.h, 1.0})
                binds.push_back(static_cast<float>(value));
        }
        List text;
        text.add(field("joints", joints.array()));
        text.add(field("inverseBindMatrices", std::to_string(addAccessor(binds, 16, FLOAT, "MAT4", 0))));
        skinTexts_.add(text.object());
    }

    int addMesh(const Mesh& mesh) {
        auto sameShare = [](const Surface& a, const Surface& b) {
            return a.firstIndex == b.firstIndex && a.indexCount == b.indexCount;
        };
        // Meshes that share geometry and split it into the same index ranges share one glTF mesh.
        // Other differences between their surfaces don't matter here, as only the ranges are
        // written.
        for (const auto& [known, index] : shapes_)
            if (known->geometry == mesh.geometry && std::ranges::equal(known->surfaces, mesh.surfaces, sameShare))
                return index;
        const Geometry& geometry = *mesh.geometry;
        List attributes;
        for (const Ref<VertexData>& stream : geometry.streams()) addStream(attributes, *stream);
        List primitives;
        for (const Surface& surface : mesh.surfaces) {
            // Each surface becomes a primitive with its own slice of the indices: `firstIndex` 6
            // and `indexCount` 3 take the entries 6, 7 and 8. The index values stay as they are,
            // because all primitives share the full vertex streams.
            auto first = geometry.indices.begin() + surface.firstIndex;
            std::vector<uint32_t> indices(first, first + surface.indexCount);
            List primitive;
            primitive.add(field("attributes", attributes.object()));
            primitive.add(field("indices", std::to_string(addAccessor(indices, 1, UINT32, "SCALAR", 34963))));
            primitives.add(primitive.object());
        }
        int index = meshes_.add(List{field("primitives", primitives.array()), 1}.object());
        shapes_.emplace_back(&mesh, index);
        return index;
    }
    // Adds one vertex stream under its glTF name. `stream.floats` must match the type chosen here,
    // such as 2 for VEC2. Corner streams have no counterpart in the file and are skipped.
    void addStream(List& attributes, const VertexData& stream) {
        const char *name = nullptr, *type = "VEC3";
        bool turned = false, bytes = false;
        switch (stream.input) {
        case VertexInput3D::position: name = "POSITION", turned = true; break;
        case VertexInput3D::normal: name = "NORMAL", turned = true; break;
        case VertexInput3D::uv: name = "TEXCOORD_0", type = "VEC2"; break;
        case VertexInput3D::lightUv: name = "TEXCOORD_1", type = "VEC2"; break;
        case VertexInput3D::joints: name = "JOINTS_0", type = "VEC4", bytes = true; break;
        case VertexInput3D::weights: name = "WEIGHTS_0", type = "VEC4"; break;
        case VertexInput3D::corner: return;
        }
        int accessor;
        if (bytes) {
            std::vector<uint8_t> numbers;
            // Joint numbers arrive as floats but glTF wants integers, so 3.0 becomes the byte 3.
            // They must lie between 0 and 255.
            for (float value : stream.numbers) numbers.push_back(static_cast<uint8_t>(value));
            accessor = addAccessor(numbers, 4, UINT8, type, 34962);
        } else {
            // Only positions get bounds, which glTF demands for them but not for other attributes.
            accessor = addAccessor(turned ? turnedBack(stream.numbers) : stream.numbers, stream.floats, FLOAT, type,
                                   34962, stream.input == VertexInput3D::position);
        }
        attributes.add(field(name, std::to_string(accessor)));
    }
    /// Turns the scene's x, y, z into the file's x, z, -y.
    static std::vector<float> turnedBack(std::vector<float> values, size_t each = 3) {
        // Works on a copy, so the caller's numbers stay unchanged. 1, 2, 3 becomes 1, 3, -2. With
        // `each` 4 the w of a quaternion is stepped over.
        for (size_t i = 0; i + 2 < values.size(); i += each) {
            float y = values[i + 1];
            // Negating 0 would give minus zero, whose bytes differ from those of 0, and
            // `addAccessor` compares bytes.
            values[i + 1] = values[i + 2], values[i + 2] = y == 0 ? 0 : -y;
        }
        return values;
    }

    // --- Clips ---------------------------------------------------------------------------------------------------
    int jointNode(const std::string& joint) const {
        // The place in `joints_` serves directly as node number, which holds only in animation
        // files, where no other nodes are added. -1 means the joint has no node yet.
        auto found = std::find(joints_.begin(), joints_.end(), joint);
        return found == joints_.end() ? -1 : static_cast<int>(found - joints_.begin());
    }
    void addClip(const AnimationClip& clip) {
        List channels, samplers;
        auto addChannel = [&](int node, const char* path, const JointTrack::Channel& channel, int each,
                              const std::vector<float>& values) {
            // A track may move only some parts of its joint. A channel without times gets neither
            // sampler nor channel, so the clip leaves that part alone.
            if (channel.times.empty()) return;
            List sampler;
            // Times carry their min and max because glTF requires them for sampler inputs. No
            // interpolation is named, which in glTF means linear.
            sampler.add(field("input", std::to_string(addAccessor(channel.times, 1, FLOAT, "SCALAR", 0, true))));
            sampler.add(
                field("output", std::to_string(addAccessor(values, each, FLOAT, each == 4 ? "VEC4" : "VEC3", 0))));
            List target;
            target.add(field("node", std::to_string(node)));
            target.add(field("path", quoted(path)));
            List text;
            // Samplers are numbered within their own clip, so both lists start anew for each clip.
            text.add(field("sampler", std::to_string(samplers.add(sampler.object()))));
            text.add(field("target", target.object()));
            channels.add(text.object());
        };
        for (const JointTrack& track : clip.tracks()) {
            int node = jointNode(track.joint);
            addChannel(node, "translation", track.place, 3, turnedBack(track.place.values));
            addChannel(node, "rotation", track.rotation, 4, turnedBack(track.rotation.values, 4));
            std::vector<float> scales = track.scale.values;
            for (size_t i = 0; i + 2 < scales.size(); i += 3) std::swap(scales[i + 1], scales[i + 2]);
            addChannel(node, "scale", track.scale, 3, scales);
        }
        List text;
        text.add(field("name", quoted(clip.name)));
        text.add(field("channels", channels.array()));
        text.add(field("samplers", samplers.array()));
        animations_.add(text.object());
    }

    // --- The whole file ------------------------------------------------------------------------------------------
    std::string file(const List& top) {
        List scene, text;
        // glTF doesn't allow empty lists, so a scene without nodes has no `nodes` field, and
        // `addList` leaves out empty lists likewise.
        if (top.count) scene.add(field("nodes", top.array()));
        text.add(field("asset", R"({"version":"2.0"})"));
        text.add(field("scene", "0"));
        text.add(field("scenes", "[" + scene.object() + "]"));
        auto addList = [&text](const char* name, const List& list) {
            if (list.count) text.add(field(name, list.array()));
        };
        addList("nodes", nodes_), addList("meshes", meshes_), addList("skins", skinTexts_);
        addList("animations", animations_), addList("accessors", accessors_), addList("bufferViews", views_);
        if (!bytes_.empty()) {
            List buffer{field("byteLength", std::to_string(bytes_.size())), 1};
            text.add(field("buffers", "[" + buffer.object() + "]"));
        }
        std::string json = text.object();
        // Chunks must end on a multiple of 4. JSON is padded with spaces, which parsers ignore,
        // and the count written below includes them.
        json.resize((json.size() + 3) / 4 * 4, ' ');

        ByteArray file;
        file.setEndian(Endian::little);
        file.writeUTFBytes("glTF");
        file.writeUint32(2);
        // The total covers the 12 bytes of the file header and 8 for each chunk header. JSON of
        // 100 bytes with 40 bytes of data gives 20 + 100 + 8 + 40 = 168.
        file.writeUint32(static_cast<uint32_t>(20 + json.size() + (bytes_.empty() ? 0 : 8 + bytes_.size())));
        file.writeUint32(static_cast<uint32_t>(json.size()));
        file.writeUTFBytes("JSON");
        file.writeUTFBytes(json);
        if (!bytes_.empty()) {
            file.writeUint32(static_cast<uint32_t>(bytes_.size()));
            // The explicit length keeps the closing zero byte, which belongs to the four-byte
            // chunk type.
            file.writeUTFBytes(std::string_view("BIN\0", 4));
            file.writeUTFBytes(bytes_);
        }
        return file.toString();
    }

    // The content of the single buffer. Its size stays a multiple of 4, so `file` needs no further
    // padding for this chunk.
    std::string bytes_;
    List nodes_, meshes_, skinTexts_, animations_, accessors_, views_;
    std::map<std::string, int> known_; // accessors by their content
    // Pointers here and in the next two lists are borrowed, so the objects must live until the
    // file is done. Lists are searched in order of writing, so memory addresses don't affect the
    // output.
    std::vector<std::pair<const Node3D*, int>> written_;
    std::vector<const Skin*> skins_;
    std::vector<std::pair<const Mesh*, int>> shapes_;
    std::vector<std::string> joints_; // names of the joints that clips move, in the order of their nodes
};

} // namespace

std::string writeModel(std::span<const Ref<Node3D>> objects) { return Writer().model(objects); }
std::string writeAnimation(std::span<const Ref<AnimationClip>> clips) { return Writer().animation(clips); }
