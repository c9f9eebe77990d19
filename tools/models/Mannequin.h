#pragma once
#include "platform/core/ByteArray.h"
#include "platform/scene/Skin.h"

class ClipSwitch;

/// A person or monster put together from several skins (meshes that joints bend), such as legs, head and weapon. Each
/// skin plays its own clips, and can be attached to a joint of another skin.
class Mannequin : public Object {
public:
    using Model = std::vector<Ref<Node3D>>; // all objects of a file
    Ref<Node3D> root = make<Node3D>();

    /// Takes the named skin out of a model; throws when there is none.
    Ref<Skin> add(const Model& model, const std::string& skin);
    /// Adds legs, trunk and head, as other players see them.
    void addBody(const Model& lower, const Model& upper);
    /// Puts a weapon, or a pair of weapons, into the figure's hands.
    void hold(const Model& things);

    /// Plays a clip of the file `movements`, in a loop.
    void play(const Ref<Skin>& skin, const Ref<ByteArray>& movements, const std::string& clip, double speed = 1);
    void step();            // advances all clips by real time
    void pose(double part); // shows all clips at this share of their length, 0 to 1

    static void join(const Ref<Skin>& skin, const std::string& own, const Ref<Node3D>& onto, const std::string& joint);

private:
    struct Player {
        Ref<Skin> skin;
        Ref<ClipSwitch> clips;
        std::vector<Ref<Node3D>> joints;
    };
    std::vector<Player> players_;
};
