#pragma once
#include "platform/scene/Camera.h"
#include "platform/scene/DrawList.h"

#include <cstring>

/// What a camera wrote, taken apart again. The one made here stands at the origin and looks along +z.
struct Drawn {
    explicit Drawn(Camera& camera) {
        camera.buildDrawUnits();
        ByteArray bytes;
        camera.writeDrawData(bytes);
        bytes.setPosition(0);
        auto read = [&bytes](void* to, size_t size) {
            std::memcpy(to, bytes.readSpan(static_cast<uint32_t>(size)).data(), size);
        };
        DrawData::Header header;
        read(&header, sizeof header);
        units.resize(header.units), numbers.resize(header.numbers);
        for (DrawData::Unit& unit : units) read(&unit, sizeof unit);
        for (float& number : numbers) read(&number, sizeof number);
    }

    /// The items of all units of a form, in the order of drawing.
    std::vector<DrawList::Vector4> items() const {
        std::vector<DrawList::Vector4> all;
        for (const DrawData::Unit& unit : units)
            for (size_t i = 0; i < unit.items; ++i) {
                const float* first = &numbers[unit.first + (DrawData::LOOK + unit.lights + i) * 4];
                all.push_back({first[0], first[1], first[2], first[3]});
            }
        return all;
    }

    std::vector<DrawData::Unit> units;
    std::vector<float> numbers;
};

/// A tree with a camera at the origin that looks along +z; its focal length is 500 pixels.
struct Stage3D {
    Ref<Node3D> root = make<Node3D>();
    Ref<Camera> camera = make<Camera>();
    Stage3D() { root->addChild(camera); }
    Drawn draw() { return Drawn(*camera); }
};
