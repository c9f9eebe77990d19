#pragma once
#include "platform/display/tree/Clip.h"

#include <array>
#include <map>

namespace qm {

/// The keys and mouse buttons that the training course asks for, and the rewards that flash up. All lie on the stage
/// itself, below the menu of the escape key. A movement or weapon key shows together with its group, any other key
/// alone.
class TrainUI : public Object {
public:
    static constexpr int KEYS = 11;
    static constexpr std::array REWARDS{"gb1000", "gb200", "exp200"};

    explicit TrainUI(const Ref<Sprite>& stage);
    ~TrainUI() override;

    // --- Keys, by their codes; others are ignored ----------------------------------------------------------------
    void showKey(int32_t code); // marks it as the key to press, and shows its group
    void pressKey(int32_t code);
    void releaseKey(int32_t code); // the change is only drawn at the next `pressKey`
    void hideAllKeys();

    // --- Clips by their names in the skin ------------------------------------------------------------------------
    void show(const std::string& name); // plays the clip from its first frame
    void hide(const std::string& name);

    void layOut(double stageWidth, double stageHeight);

private:
    enum Look { NONE = -1, PLAIN, DUE, HELD };
    struct Key {
        std::array<Ref<Clip>, 3> clips; // indexed by `Look`
        Look look = NONE;
    };

    Key* keyOf(int32_t code);
    void showAllKeys();
    void takeOffKeys();
    void addTimeclipUI(const Ref<Clip>& clip) const;
    static void removeTimeclipUI(const Ref<Clip>& clip);
    Ref<Clip> clip(const std::string& name) const;

    const WeakRef<Sprite> _stage;
    std::map<std::string, Ref<Clip>, std::less<>> _clips;
    std::array<Key, KEYS> _keys;
};

} // namespace qm
