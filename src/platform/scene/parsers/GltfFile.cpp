/*
 * Loads a binary glTF from memory with tinygltf and hands out its numbers in checked form. The
 * constructor parses the bytes and limits how much the file may ask its readers to copy. `floats`
 * and `indices` both go through `items`, which checks that an accessor lies within its buffer
 * view, so `Items::at` reads without checks of its own. `pose`, `bind` and `turnAxes` convert
 * nodes, matrices and vectors to the scene's axes, while `floats` leaves numbers as they are in
 * the file.
 */
#include "platform/scene/parsers/GltfFile.h"

#include "platform/core/Errors.h"

#include <cmath>
#include <cstring>
#include <limits>
#include <tiny_gltf.h>

using tinygltf::Accessor;

void GltfFile::fail(const std::string& what) { throw FormatError("damaged model file: " + what); }

// --- Reading -----------------------------------------------------------------------------------------------------

/// The number of accessor items that meshes, clips and skins refer to. Items with several users count several times,
/// because each user makes its own copy.
static size_t itemsNamed(const tinygltf::Model& model) {
    size_t sum = 0;
    auto add = [&](int accessor) {
        // References out of range are passed over here, since `items` refuses them when they are
        // read. The cap on each count keeps the sum from overflowing when a file states absurd
        // counts.
        if (accessor >= 0 && static_cast<size_t>(accessor) < model.accessors.size())
            sum += std::min<size_t>(model.accessors[static_cast<size_t>(accessor)].count, UINT32_MAX);
    };
    for (const tinygltf::Mesh& mesh : model.meshes)
        for (const tinygltf::Primitive& primitive : mesh.primitives) {
            add(primitive.indices);
            for (auto& [name, accessor] : primitive.attributes) add(accessor);
        }
    for (const tinygltf::Animation& animation : model.animations)
        for (const tinygltf::AnimationChannel& channel : animation.channels) {
            const tinygltf::AnimationSampler& sampler = GltfFile::at(animation.samplers, channel.sampler);
            add(sampler.input), add(sampler.output);
        }
    // A skin counts once per node that uses it, because its matrices are read anew for each.
    for (const tinygltf::Node& node : model.nodes)
        if (node.skin >= 0) add(GltfFile::at(model.skins, node.skin).inverseBindMatrices);
    return sum;
}

GltfFile::GltfFile(std::span<const uint8_t> bytes) : model_(std::make_unique<tinygltf::Model>()) {
    // The loader takes the length as an unsigned int, so a larger size would be cut off in the
    // cast below.
    if (bytes.size() > std::numeric_limits<int32_t>::max()) fail("too large");
    tinygltf::TinyGLTF loader;
    // Images are ignored, and no other files are read.
    loader.SetImageLoader([](tinygltf::Image*, int, std::string*, std::string*, int, int, const unsigned char*, int,
                             void*) { return true; },
                          nullptr);
    tinygltf::FsCallbacks none{};
    none.FileExists = [](const std::string&, void*) { return false; };
    none.ExpandFilePath = [](const std::string& path, void*) { return path; };
    none.ReadWholeFile = [](std::vector<unsigned char>*, std::string*, const std::string&, void*) { return false; };
    none.WriteWholeFile = [](std::string*, const std::string&, const std::vector<unsigned char>&, void*) {
        return false;
    };
    loader.SetFsCallbacks(none);
    std::string error, warning;
    bool read = false;
    // Exceptions from the loader end in the same `FormatError` as the faults it reports through
    // its result.
    try {
        read = loader.LoadBinaryFromMemory(model_.get(), &error, &warning, bytes.data(),
                                           static_cast<unsigned int>(bytes.size()), "");
    } catch (const std::exception& e) { error = e.what(); }
    if (!read) fail(error.substr(0, error.find('\n')));
    constexpr size_t mostItems = 1 << 24;
    // Must come before any numbers are copied out, because a small file can name one large
    // accessor many times. 20 primitives that share 1,000,000 positions count as 20,000,000 items,
    // above the limit of 16,777,216.
    if (itemsNamed(*model_) > mostItems) fail("more vertices or keys than there is room for");
}

// Defined here because the header only declares `tinygltf::Model`, and the unique_ptr needs the
// whole type to delete it.
GltfFile::~GltfFile() = default;

// --- Numbers -----------------------------------------------------------------------------------------------------

struct GltfFile::Items {
    // Points into a buffer of the model, so it is valid only as long as the `GltfFile`.
    const uint8_t* first = nullptr;
    size_t count = 0, stride = 0;
    int numbers = 0; // per item
    int component = 0;
    bool fractions = false;

    // Reads one number as a double, which holds each of the component types exactly. There is no
    // range check: `item` must be below `count` and `number` below `numbers`.
    double at(size_t item, int number) const {
        const uint8_t* place = first + item * stride;
        auto read = [&]<class T>(T value) -> double {
            // Copied bytewise, because the file may place numbers at unaligned addresses. The
            // argument only selects the type.
            std::memcpy(&value, place + static_cast<size_t>(number) * sizeof(T), sizeof(T));
            if constexpr (std::is_floating_point_v<T>) return static_cast<double>(value);
            double whole = static_cast<double>(value);
            // Signed types reach one step further below zero than above: the byte -128 gives -128
            // / 127, about -1.008, which is raised to -1. An unsigned 255 gives exactly 1.
            return fractions ? std::max(whole / static_cast<double>(std::numeric_limits<T>::max()), -1.0) : whole;
        };
        switch (component) {
        case TINYGLTF_COMPONENT_TYPE_BYTE: return read(int8_t{});
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return read(uint8_t{});
        case TINYGLTF_COMPONENT_TYPE_SHORT: return read(int16_t{});
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return read(uint16_t{});
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return read(uint32_t{});
        // Only float is left here, because `items` refuses the other kinds.
        default: return read(float{});
        }
    }
};

GltfFile::Items GltfFile::items(int index) const {
    const Accessor& accessor = at(model_->accessors, index);
    int size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(accessor.componentType));
    int numbers = tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type));
    // tinygltf knows the sizes of int and double too, but `Items::at` has no case for them and
    // would read them as floats. For unknown kinds the two lookups return -1.
    if (size < 1 || numbers < 1 || accessor.componentType == TINYGLTF_COMPONENT_TYPE_INT ||
        accessor.componentType == TINYGLTF_COMPONENT_TYPE_DOUBLE)
        fail("numbers of an unknown kind");
    if (accessor.sparse.isSparse) fail("sparse numbers aren't read");
    Items items;
    items.count = accessor.count, items.numbers = numbers;
    items.component = accessor.componentType, items.fractions = accessor.normalized;
    size_t each = static_cast<size_t>(size) * static_cast<size_t>(numbers);
    // An accessor without a buffer view has the index -1, which `at` refuses.
    const tinygltf::BufferView& view = at(model_->bufferViews, accessor.bufferView);
    const std::vector<unsigned char>& data = at(model_->buffers, view.buffer).data;
    // The offset is compared first, so that the subtraction after it can't wrap around below zero.
    if (view.byteOffset > data.size() || view.byteLength > data.size() - view.byteOffset ||
        accessor.byteOffset > view.byteLength)
        fail("reaches past its end");
    items.first = data.data() + view.byteOffset + accessor.byteOffset;
    // A stride of 0 means that the items are packed without gaps.
    items.stride = view.byteStride ? view.byteStride : each;
    size_t space = view.byteLength - accessor.byteOffset;
    // The last item needs only its own bytes, not a full stride. With 12-byte items, a stride of
    // 16 and 44 bytes of space, (44 - 12) / 16 = 2 strides fit, so 3 items pass and 4 fail.
    // Dividing avoids the overflow that multiplying a huge count could cause.
    if (items.stride < each || (items.count && (space < each || (items.count - 1) > (space - each) / items.stride)))
        fail("reaches past its end");
    return items;
}

std::vector<float> GltfFile::floats(int accessor, int each) const {
    Items items = this->items(accessor);
    if (items.numbers != each) fail("numbers of another shape than expected");
    std::vector<float> result;
    result.reserve(items.count * static_cast<size_t>(each));
    for (size_t item = 0; item < items.count; ++item)
        for (int number = 0; number < each; ++number) {
            result.push_back(static_cast<float>(items.at(item, number)));
            if (!std::isfinite(result.back())) fail("not a number");
        }
    return result;
}

std::vector<uint32_t> GltfFile::indices(int accessor) const {
    Items items = this->items(accessor);
    bool whole = items.component == TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE ||
                 items.component == TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT ||
                 items.component == TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT;
    // Signed, fractional and floating-point numbers are refused, so the cast from double below is
    // exact.
    if (items.numbers != 1 || !whole || items.fractions) fail("indices that are none");
    std::vector<uint32_t> result(items.count);
    for (size_t item = 0; item < items.count; ++item) result[item] = static_cast<uint32_t>(items.at(item, 0));
    return result;
}

// --- Axes --------------------------------------------------------------------------------------------------------

void turnAxes(std::vector<float>& numbers, size_t each) {
    // Only the first three numbers of each vector change; with `each` = 4 the fourth stays as it
    // is.
    for (size_t i = 0; i + 2 < numbers.size(); i += each) {
        float y = numbers[i + 1];
        // Zero is handled apart, so that it doesn't become -0. (1, 2, 3) becomes (1, -3, 2).
        numbers[i + 1] = numbers[i + 2] == 0 ? 0 : -numbers[i + 2];
        numbers[i + 2] = y;
    }
}

const tinygltf::Node& GltfFile::node(int index) const { return at(model_->nodes, index); }

/// Converts a column-major 4x4 matrix from the file's axes to the scene's.
template <class T>
static Transform inScene(const T* m) {
    // The result is three rows of four numbers with the offset last; the file's bottom row is
    // dropped. Rows and columns are both swapped and negated like the axes, so an offset of (1, 2,
    // 3) at 12 to 14 becomes (1, -3, 2).
    auto n = [m](int i) { return static_cast<double>(m[i]); };
    return {n(0), -n(8), n(4), n(12), -n(2), n(10), -n(6), -n(14), n(1), -n(9), n(5), n(13)};
}

// `file` must point to 16 numbers, which isn't checked here.
Transform GltfFile::bind(const float* file) const { return inScene(file); }

Pose GltfFile::pose(int index) const {
    const tinygltf::Node& node = this->node(index);
    // Returns whether the node states the value at all; an empty list means that it doesn't.
    auto check = [](const std::vector<double>& numbers, size_t count) {
        if (!numbers.empty() && numbers.size() != count) fail("a place of another length than it should have");
        for (double number : numbers)
            if (!std::isfinite(number)) fail("not a number");
        return !numbers.empty();
    };
    // A matrix takes precedence: translation, rotation and scale are then not looked at.
    if (check(node.matrix, 16)) return Pose::of(inScene(node.matrix.data()));
    Pose pose;
    if (check(node.rotation, 4)) {
        // The quaternion's axis turns like any vector, and w keeps its value.
        double x = node.rotation[0], y = -node.rotation[2], z = node.rotation[1], w = node.rotation[3];
        double size = x * x + y * y + z * z + w * w;
        // Dividing by the squared length makes up for quaternions that aren't of length 1. One of
        // all zeros gives s = 0 and so the identity matrix.
        double s = size > 0 ? 2 / size : 0;
        pose = Pose::of({1 - s * (y * y + z * z), s * (x * y - z * w), s * (x * z + y * w), 0, s * (x * y + z * w),
                         1 - s * (x * x + z * z), s * (y * z - x * w), 0, s * (x * z - y * w), s * (y * z + x * w),
                         1 - s * (x * x + y * y), 0});
        // A pure rotation has scale 1, set here exactly so that no rounding from the matrix
        // remains.
        pose.scaleX = pose.scaleY = pose.scaleZ = 1;
    }
    if (check(node.translation, 3))
        pose.x = node.translation[0], pose.y = -node.translation[2], pose.z = node.translation[1];
    // The scales of y and z swap places but keep their signs, because a size along an axis is the
    // same in both directions.
    if (check(node.scale, 3)) pose.scaleX = node.scale[0], pose.scaleY = node.scale[2], pose.scaleZ = node.scale[1];
    return pose;
}
