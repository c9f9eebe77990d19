#pragma once
#include "platform/core/ByteArray.h"

#include <memory>
#include <vector>

class AnimationClip;
class Node3D;

// The parsers read binary glTF. The file's (x, y, z) becomes (x, -z, y), so models that face +z there face -y here.
// Materials, images, lights and cameras are ignored. Damaged files throw `FormatError`.

/// Reads meshes, skins and plain nodes with their names. Each primitive becomes a surface without material.
class ModelParser : public Object {
public:
    ModelParser();
    ~ModelParser() override;

    void parse(const Ref<ByteArray>& bytes);
    /// Parses one mesh at most, and returns whether all is done. Starts anew if `bytes` is another object than before.
    bool parseStep(const Ref<ByteArray>& bytes);
    /// The file's top nodes, with everything below them.
    const std::vector<Ref<Node3D>>& objects() const { return objects_; }

private:
    struct Work;
    std::unique_ptr<Work> work_;
    std::vector<Ref<Node3D>> objects_;
};

/// Reads the file's named animations as clips.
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
