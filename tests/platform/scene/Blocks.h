/*
 * Builds closed blocks from two opposite corners, as bare geometry or wrapped in a mesh, so that
 * the place of each face is known beforehand.
 */
#pragma once
#include "platform/scene/Geometry.h"
#include "platform/scene/Mesh.h"

#include <array>

/// A closed solid over a rectangle; each corner of its top has its own height. Faces run counter-clockwise.
inline Ref<Geometry> blockGeometry(const Vector3& low, const Vector3& high, std::array<double, 4> lift = {}) {
    std::vector<float> numbers;
    // Vertices 0 to 3 are the bottom and 4 to 7 the top, each in the order (low x, low y), (high,
    // low), (high, high), (low, high); a lift of {0, 600, 600, 0} thus raises the high x side.
    for (bool bottom : {true, false})
        for (size_t corner = 0; corner < 4; ++corner) {
            double x = corner == 0 || corner == 3 ? low.x : high.x, y = corner < 2 ? low.y : high.y;
            for (double number : {x, y, bottom ? low.z : high.z + lift[corner]})
                numbers.push_back(static_cast<float>(number));
        }
    auto geometry = make<Geometry>(std::vector<uint32_t>{0, 2, 1, 0, 3, 2, 4, 5, 6, 4, 6, 7, 0, 1, 5, 0, 5, 4,
                                                         1, 2, 6, 1, 6, 5, 2, 3, 7, 2, 7, 6, 3, 0, 4, 3, 4, 7});
    geometry->addStream(VertexInput3D::position, 3, std::move(numbers));
    return geometry;
}

inline Ref<Mesh> block(const Vector3& low, const Vector3& high, std::array<double, 4> lift = {}) {
    return make<Mesh>(blockGeometry(low, high, lift));
}
