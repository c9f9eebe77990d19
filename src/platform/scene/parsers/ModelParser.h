#pragma once
#include "platform/core/ByteArray.h"

#include <memory>
#include <vector>

class AnimationClip;
class Node3D;

// Both read glTF binary. The file's (x, y, z) becomes (x, -z, y), so what faces +z there faces -y here. Materials,
// pictures, lights and cameras of the file are ignored. Damaged files throw.

/// Meshes, skins and plain nodes with their names; each primitive is a surface without material.
class ModelParser : public Object {
public:
    ModelParser();
    ~ModelParser() override;

    void parse(const Ref<ByteArray>& bytes);
    /// One mesh at most each time; true once all is there. Other bytes than before start anew.
    bool parseStep(const Ref<ByteArray>& bytes);
    /// The top nodes of the file, with all below them.
    const std::vector<Ref<Node3D>>& objects() const { return objects_; }

private:
    struct Work;
    std::unique_ptr<Work> work_;
    std::vector<Ref<Node3D>> objects_;
};

/// The file's named animations as clips.
class AnimationParser : public Object {
public:
    AnimationParser();
    ~AnimationParser() override;

    void parse(const Ref<ByteArray>& bytes);
    bool parseStep(const Ref<ByteArray>& bytes);
    const std::vector<Ref<AnimationClip>>& clips() const { return clips_; }

private:
    struct Work;
    std::unique_ptr<Work> work_;
    std::vector<Ref<AnimationClip>> clips_;
};
