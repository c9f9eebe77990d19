/*
 * Keeps the loaded bundles and makes clips, pictures and bytes from their symbols. A lookup goes
 * through `State::find`, which classifies a symbol when it is first found; layout and pixels
 * follow when something needs them and are then kept in the symbol. Skins refer to other symbols
 * by name, and `Source` and the `SkinMaker` callbacks resolve these names in the skin's own bundle
 * before the others. Callers get new clips or clones, so the kept bitmap and bytes stay with the
 * bundle. Unloading a bundle drops all that was kept for it.
 */
#include "platform/display/skin/Symbols.h"

#include "platform/core/Log.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/skin/SkinMaker.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/EventLoop.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int mostPixelsASide = 4096; // for a skin that is drawn into a bitmap

enum class SymbolKind { unread, skin, picture, data };

// `kind` decides which fields count: `lines` and `place` are set for skins, while `part` and
// `bitmap` stay empty until `laidOut` and `bitmapOf` fill them.
struct Symbol {
    Ref<ByteArray> bytes;
    SymbolKind kind = SymbolKind::unread;
    std::vector<SkinLine> lines; // for a skin: the single line that defines the symbol
    int place = 0;               // index of this symbol if that line defines several
    std::optional<SkinPart> part;
    Ref<Bitmap> bitmap;

    bool isPictureSkin() const { return kind == SymbolKind::skin && lines.front().word(0) == "bitmap"; }
};

struct LoadedBundle {
    std::string key;
    std::map<std::string, Symbol, std::less<>> symbols;
    std::optional<SkinStyle> style;
    std::vector<WeakRef<Clip>> clips; // clips with several frames; `unload` stops them

    void keep(const Ref<Clip>& clip) {
        // Dead clips are removed only when the next `push_back` would have to grow the vector, so
        // that not every new clip costs a pass over the list.
        if (clips.size() == clips.capacity()) std::erase_if(clips, [](auto& c) { return !c.alive(); });
        clips.push_back(clip);
    }
};

/// Finds out from a symbol's bytes whether it is a skin, a picture or other data.
void read(std::string_view name, Symbol& symbol) {
    if (symbol.kind != SymbolKind::unread) return;
    // Set before anything can fail: a symbol without bytes, or a skin that doesn't parse, stays
    // `data` and isn't read or reported again.
    symbol.kind = SymbolKind::data;
    if (!symbol.bytes) return;
    auto view = symbol.bytes->view();
    std::string_view text(reinterpret_cast<const char*>(view.data()), view.size());
    if (text.starts_with("\x89PNG") || text.starts_with("\xFF\xD8\xFF")) {
        symbol.kind = SymbolKind::picture;
    } else if (text.starts_with("symbol ") || text.starts_with("bitmap ")) {
        try {
            symbol.lines = parseSkin(text);
        } catch (const FormatError& error) {
            Log::warning("skin " + std::string(name) + ", " + error.what());
            return;
        }
        symbol.kind = SymbolKind::skin;
        // The text begins with "symbol " or "bitmap " without indentation, so `parseSkin` has
        // returned at least one line and `front()` exists.
        auto names = expandNames(symbol.lines.front().word(1));
        auto found = std::find(names.begin(), names.end(), name);
        // For the pattern "ui.vip.l{1..10}", the symbol "ui.vip.l3" gets place 2. A name that the
        // pattern doesn't contain gets 0.
        symbol.place = found == names.end() ? 0 : static_cast<int>(found - names.begin());
    }
}

} // namespace

struct Symbols::State {
    std::vector<std::unique_ptr<LoadedBundle>> bundles;

    // The pointers are borrowed from the bundle. They hold until it is unloaded, so a `Found` must
    // not be kept beyond the current call.
    struct Found {
        LoadedBundle* bundle = nullptr;
        Symbol* symbol = nullptr;
        explicit operator bool() const { return symbol != nullptr; }
    };
    /// Finds a symbol. `home`: the bundle whose skin refers to the symbol; it is searched before the others.
    Found find(std::string_view name, LoadedBundle* home = nullptr);
    Found need(std::string_view name);

    const SkinPart& laidOut(std::string_view name, Found found);
    Ref<Clip> makeClip(std::string_view name, Found found);
    const Ref<Bitmap>& bitmapOf(std::string_view name, Found found);

    struct Source;
};

/// Looks up what the skins of one bundle refer to: first in this bundle, then in the others.
struct Symbols::State::Source : SkinSource {
    Source(State& state, LoadedBundle& home) : state(state), home(home) {}

    SkinSource::Symbol symbol(std::string_view name) override {
        Found found = state.find(name, &home);
        // Pictures and data give an empty result here, just like a missing name.
        if (!found || found.symbol->kind != SymbolKind::skin) return {};
        return {&found.symbol->lines.front(), found.symbol->place};
    }
    Rect picture(std::string_view name) override {
        Found found = state.find(name, &home);
        if (!found || found.symbol->kind != SymbolKind::picture) return {};
        return state.bitmapOf(name, found)->bounds();
    }
    const SkinStyle& style() override {
        if (!home.style) {
            // The default style is stored before the parsing, so after a `FormatError` the
            // defaults remain and the faulty text isn't parsed again for each skin.
            home.style.emplace();
            try {
                if (Found found = state.find("style", &home); found && found.symbol->bytes)
                    home.style = SkinStyle(parseSkin(found.symbol->bytes->toString()));
            } catch (const FormatError& error) { fault("style", 0, error.what()); }
        }
        return *home.style;
    }
    void fault(std::string_view symbol, int line, std::string_view what) override {
        Log::debug("skin " + std::string(symbol) + ", line " + std::to_string(line) + ": " + std::string(what));
    }

    State& state;
    LoadedBundle& home;
};

// The home bundle is searched again in the loop, which does no harm, as it had no match. Among the
// others, the bundle loaded first wins.
Symbols::State::Found Symbols::State::find(std::string_view name, LoadedBundle* home) {
    auto in = [&](LoadedBundle& bundle) -> Found {
        auto symbol = bundle.symbols.find(name);
        if (symbol == bundle.symbols.end()) return {};
        read(name, symbol->second);
        return {&bundle, &symbol->second};
    };
    if (home)
        if (Found found = in(*home)) return found;
    for (auto& bundle : bundles)
        if (Found found = in(*bundle)) return found;
    return {};
}

Symbols::State::Found Symbols::State::need(std::string_view name) {
    Found found = find(name);
    if (!found) Log::debug("no symbol " + std::string(name));
    return found;
}

const SkinPart& Symbols::State::laidOut(std::string_view name, Found found) {
    // The layout is made once per symbol, with the symbol's own bundle as home, even if a skin in
    // another bundle asked for it.
    if (!found.symbol->part) {
        Source source(*this, *found.bundle);
        found.symbol->part = layOutSkin(source, name);
    }
    return *found.symbol->part;
}

Ref<Clip> Symbols::State::makeClip(std::string_view name, Found found) {
    const SkinPart& part = laidOut(name, found);
    SkinMaker maker;
    // These callbacks refer to local variables, so `maker` must not outlive this call.
    maker.picture = [&](std::string_view picture) {
        Found pixels = find(picture, found.bundle);
        return pixels ? bitmapOf(picture, pixels) : Ref<Bitmap>();
    };
    maker.made = [&](const Ref<Clip>& clip) { found.bundle->keep(clip); };
    return maker.clip(part);
}

const Ref<Bitmap>& Symbols::State::bitmapOf(std::string_view name, Found found) {
    Symbol& symbol = *found.symbol;
    if (symbol.bitmap) return symbol.bitmap;
    // An empty bitmap is stored first. It is the result for data and for skins of unfit size, and
    // a skin whose drawing asks for its own picture finds a bitmap here instead of starting over
    // without end.
    symbol.bitmap = ::make<Bitmap>();
    if (symbol.kind == SymbolKind::picture) {
        symbol.bitmap = ::make<Bitmap>(decodePixels(symbol.bytes->view()));
    } else if (symbol.kind == SymbolKind::skin) {
        Rect size = laidOut(name, found).place.outward();
        // A side of exactly 4096 pixels is still drawn; beyond that, or with an empty area, the
        // empty bitmap stays.
        if (size.empty() || std::max(size.width, size.height) > mostPixelsASide) return symbol.bitmap;
        symbol.bitmap = ::make<Bitmap>(static_cast<int>(size.width), static_cast<int>(size.height));
        draw(*symbol.bitmap, *makeClip(name, found));
    }
    return symbol.bitmap;
}

Symbols& Symbols::instance() { return perWorker<Symbols>(); }
Symbols::Symbols() : state_(std::make_unique<State>()) {}
Symbols::~Symbols() = default;

void Symbols::load(std::string_view key, const Ref<ByteArray>& bytes, Function<void(bool)> done) {
    bool whole = false;
    try {
        auto bundle = std::make_unique<LoadedBundle>();
        bundle->key = key;
        // The new bundle is filled completely before the old one with the same key goes. If
        // reading throws, the old one stays loaded.
        for (auto& [name, data] : Bundle::read(*bytes)) bundle->symbols[name].bytes = data;
        unload(key);
        state_->bundles.push_back(std::move(bundle));
        whole = true;
    } catch (const Error& error) { Log::warning("bundle " + std::string(key) + ": " + error.what()); }
    // Posted after success and failure alike, so `done` never runs inside `load`.
    EventLoop::current().post([done, whole] { done(whole); });
}

void Symbols::unload(std::string_view key) {
    auto& bundles = state_->bundles;
    auto found = std::find_if(bundles.begin(), bundles.end(), [&](auto& bundle) { return bundle->key == key; });
    if (found == bundles.end()) return;
    // The clips must be stopped before `erase`, because the list of them is destroyed with the
    // bundle. An unknown key changes nothing.
    for (auto& clip : (*found)->clips)
        if (auto alive = clip.lock()) alive->stop();
    bundles.erase(found);
}

// Unlike `need`, this doesn't log a missing name, but it does classify the symbol when it finds
// one.
bool Symbols::has(std::string_view name) const { return static_cast<bool>(state_->find(name)); }

Ref<DisplayObject> Symbols::make(std::string_view name) {
    State::Found found = state_->need(name);
    if (!found || found.symbol->kind == SymbolKind::data) return {};
    // A skin that begins with "bitmap" is handed out as a flat picture; one that begins with
    // "symbol" becomes a clip. `isPictureSkin` may read `lines` only because its first check makes
    // sure that the symbol is a skin.
    if (found.symbol->kind == SymbolKind::picture || found.symbol->isPictureSkin())
        return ::make<Picture>(state_->bitmapOf(name, found)->clone());
    return state_->makeClip(name, found);
}

Ref<Clip> Symbols::clip(std::string_view name) {
    State::Found found = state_->need(name);
    // "bitmap" skins are accepted, too, and give a clip here; pictures and data give null.
    if (!found || found.symbol->kind != SymbolKind::skin) return {};
    return state_->makeClip(name, found);
}

Ref<Bitmap> Symbols::bitmap(std::string_view name) {
    State::Found found = state_->need(name);
    if (!found || found.symbol->kind == SymbolKind::data) return {};
    return state_->bitmapOf(name, found)->clone();
}

Ref<ByteArray> Symbols::bytes(std::string_view name) {
    State::Found found = state_->need(name);
    // Works for every kind of symbol, as the raw bytes are kept after decoding.
    return found && found.symbol->bytes ? found.symbol->bytes->clone() : Ref<ByteArray>();
}

std::vector<std::string> missingChildren(std::string_view symbol, const std::vector<std::string>& names) {
    // If the skin itself is missing, all the names are returned.
    auto skin = Symbols::instance().clip(symbol);
    std::vector<std::string> missing;
    for (const std::string& name : names)
        if (!skin || !skin->child(name)) missing.push_back(name);
    return missing;
}
