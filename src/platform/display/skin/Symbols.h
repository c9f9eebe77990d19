#pragma once
#include "platform/core/Function.h"
#include "platform/display/skin/Bundle.h"
#include "platform/display/tree/Clip.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Bitmap;

/// The contents of the loaded bundles by name: skins, pictures and raw data. Decoded at first use; each call creates a
/// new instance. Missing names give null and a line in the debug log.
class Symbols {
public:
    static Symbols& instance();
    Symbols();
    ~Symbols();

    /// Loads a bundle. Calls `done` later from the event loop, with false if `bytes` isn't a bundle.
    void load(std::string_view key, const Ref<ByteArray>& bytes, Function<void(bool)> done);
    void unload(std::string_view key); // clips created from it stop playing, but remain usable

    bool has(std::string_view name) const;
    Ref<DisplayObject> make(std::string_view name);
    Ref<Clip> clip(std::string_view name);
    Ref<Bitmap> bitmap(std::string_view name); // a skin is painted only once, then its picture is copied
    Ref<ByteArray> bytes(std::string_view name);

private:
    struct State;
    std::unique_ptr<State> state_;
};

/// Returns those of `names` that aren't children of a skin. For tests of views.
std::vector<std::string> missingChildren(std::string_view symbol, const std::vector<std::string>& names);
