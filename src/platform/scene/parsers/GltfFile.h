#pragma once
#include "platform/scene/Transform.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace tinygltf {
class Model;
class Node;
} // namespace tinygltf

/// A binary glTF file. Every reference is checked before it is followed; faults throw `FormatError`. Coordinates are in
/// the file's axes unless stated otherwise.
class GltfFile {
public:
    explicit GltfFile(std::span<const uint8_t> bytes);
    ~GltfFile();

    const tinygltf::Model& model() const { return *model_; }

    /// Reads all numbers of an accessor. Throws if its items don't have `each` numbers. Normalised integers become
    /// fractions.
    std::vector<float> floats(int accessor, int each) const;
    std::vector<uint32_t> indices(int accessor) const;

    const tinygltf::Node& node(int index) const;
    Pose pose(int node) const;               // in the scene's axes
    Transform bind(const float* file) const; // a 4x4 matrix of the file, converted to the scene's axes

    /// An element of one of the file's lists; throws `FormatError` if there is none.
    template <class T>
    static const T& at(const std::vector<T>& list, int index) {
        if (index < 0 || static_cast<size_t>(index) >= list.size()) fail("refers to what it doesn't hold");
        return list[static_cast<size_t>(index)];
    }
    [[noreturn]] static void fail(const std::string& what);

private:
    struct Items;
    Items items(int accessor) const;
    std::unique_ptr<tinygltf::Model> model_;
};

/// Converts vectors from the file's axes to the scene's: x, y, z become x, -z, y. `each`: numbers per vector.
void turnAxes(std::vector<float>& numbers, size_t each = 3);
