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

/// A binary glTF file whose every reference is checked before it is followed. All that is wrong throws `FormatError`.
/// Numbers come in the scene's axes where it says so.
class GltfFile {
public:
    explicit GltfFile(std::span<const uint8_t> bytes);
    ~GltfFile();

    const tinygltf::Model& model() const { return *model_; }

    /// All numbers of an accessor, `each` to an item; any other shape throws. Whole numbers that stand for fractions
    /// come as such.
    std::vector<float> floats(int accessor, int each) const;
    std::vector<uint32_t> indices(int accessor) const;

    const tinygltf::Node& node(int index) const;
    Pose pose(int node) const;               // of the scene
    Transform bind(const float* file) const; // sixteen numbers of the file

    /// An element of one of the file's lists.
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

/// x, y, z of the file become x, -z, y.
void turnAxes(std::vector<float>& numbers, size_t each = 3);
