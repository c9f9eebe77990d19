#pragma once
#include "platform/core/Function.h"
#include "platform/display/skin/Bundle.h"
#include "platform/display/tree/Clip.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Bitmap;

/// What the loaded bundles hold, by name: skins, pictures and raw data. Decoded at first use; each call makes a new
/// instance. A missing name gives an empty reference and a debug line.
class Symbols {
public:
    static Symbols& instance();
    Symbols();
    ~Symbols();

    /// Answers on a later turn; false for bytes that are no bundle.
    void load(std::string_view key, const Ref<ByteArray>& bytes, Function<void(bool)> done);
    void unload(std::string_view key); // clips made from it stop; they stay usable

    bool has(std::string_view name) const;
    Ref<DisplayObject> make(std::string_view name);
    Ref<Clip> clip(std::string_view name);
    Ref<Bitmap> bitmap(std::string_view name); // of a skin: drawn once
    Ref<ByteArray> bytes(std::string_view name);

private:
    struct State;
    std::unique_ptr<State> state_;
};

/// Which of these children a skin lacks, for the tests of its view.
std::vector<std::string> missingChildren(std::string_view symbol, const std::vector<std::string>& names);
