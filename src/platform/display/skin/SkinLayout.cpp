/*
 * Turns a skin symbol into a tree of SkinPart. layOutSkin starts one Layout, which first measures
 * the symbol with ownSize and then places its contents with use: free and arrange give each item a
 * rectangle, and put turns it into parts, going on to nested lines and symbols through putInside
 * and use. Measuring and placing both read nested lines anew through itemsOf and open. That
 * reading is charged to work_, and a FormatError ends the layout when the limit is passed; smaller
 * mistakes go to fault, and the layout goes on.
 */
#include "platform/display/skin/SkinLayout.h"

#include "platform/core/Numbers.h"
#include "platform/core/Text.h"
#include "platform/display/skin/SkinItem.h"
#include "platform/display/text/Markup.h"

#include <algorithm>
#include <cmath>

namespace {

using Parts = std::vector<SkinPart>;
using Items = std::vector<SkinItem>;
constexpr int deepest = 24; // greatest depth of symbols inside symbols
/// Limit for a layout's parts, words and characters together. Symbols inside symbols multiply, so that a few lines
/// could otherwise exhaust the memory. The largest skins reach a tenth of the limit.
constexpr size_t mostWork = 200'000;

bool isLayout(std::string_view kind) { return kind == "row" || kind == "column" || kind == "grid"; }
bool isText(std::string_view kind) { return kind == "text" || kind == "area" || kind == "input"; }
/// Whether items of this kind generate their parts themselves, instead of reading them from nested lines.
bool isSeries(std::string_view kind) { return kind == "digits" || kind == "repeat"; }
bool isDrawing(std::string_view kind) { return kind == "box" || kind == "path"; }

/// Reads a pair of numbers: "12,8", or "12" for both.
Point pairOf(std::string_view text) {
    size_t comma = text.find(',');
    double first = toNumber(text.substr(0, comma));
    return {first, comma == text.npos ? first : toNumber(text.substr(comma + 1))};
}

// One object serves one call of layOutSkin. work_ adds up over measuring and placing and isn't
// reset, so the limit holds for the whole tree rather than for a single symbol.
class Layout {
public:
    explicit Layout(SkinSource& source) : source_(source) {}

    SkinPart symbol(std::string_view name);

private:
    // --- Sizes ---------------------------------------------------------------------------------------------------
    Point ownSize(const SkinItem& item);
    Point ownLayoutSize(const SkinItem& item);
    Point ownSymbolSize(const SkinItem& item);
    Point sizeIn(const SkinItem& item, Point room);

    // --- Places: items become parts in the coordinates of their container ----------------------------------------
    void free(const Items& items, Point room, Parts& out);
    void arrange(const SkinItem& layout, Point room, Parts& out);
    void arrangeLine(const SkinItem& layout, Items& flow, Point room, Parts& out);
    void arrangeGrid(const SkinItem& layout, Items& flow, Point room, Parts& out);

    // --- One item at its place -----------------------------------------------------------------------------------
    void put(const SkinItem& item, const Rect& place, Parts& out);
    void putInside(const SkinItem& item, const Rect& place, Parts& out);
    SkinPart drawing(const SkinItem& item, const Rect& place);
    SkinPart text(const SkinItem& item, const Rect& place);
    SkinPart use(const SkinItem& item, const Rect& place);
    void digits(const SkinItem& item, Parts& out);
    void repeat(const SkinItem& item, Point room, Parts& out);
    void finish(const SkinItem& item, SkinPart& part);
    void readFrames(const SkinItem& item, SkinPart& part);
    void readKeys(const SkinItem& item, SkinPart& part);

    // --- Symbols -------------------------------------------------------------------------------------------------
    Items itemsOf(const std::vector<SkinLine>& lines, const SkinScopeRef& scope);
    void spend(size_t work) {
        work_ += work;
        if (work_ > mostWork) throw FormatError("it asks for too many parts");
    }
    struct Inside {
        SkinItem root;
        Items items;
    };
    Inside open(const SkinItem& user, SkinSource::Symbol found);
    static std::string ownText(const SkinItem& root, SkinSource::Symbol found);
    TextFormat formatOf(const SkinItem& item);
    std::optional<SkinColour> colourOf(const SkinItem& item, std::string_view key);
    void fault(const SkinItem& item, std::string_view what) {
        source_.fault(item.scope->symbol, item.line->number, what);
    }

    SkinSource& source_;
    size_t work_ = 0;
};

// --- Sizes -------------------------------------------------------------------------------------------------------

Point Layout::sizeIn(const SkinItem& item, Point room) {
    // Layouts in the flow and drawings take the whole room if no size is given. Other items fall
    // back to their own size, which is measured only if a direction needs it, because measuring
    // can open nested symbols.
    bool fills = (isLayout(item.kind) && !item.placed) || isDrawing(item.kind);
    bool known = item.width.kind != SkinLength::Kind::own && item.height.kind != SkinLength::Kind::own;
    Point own = known || fills ? Point{} : ownSize(item);
    auto length = [&](const SkinLength& said, const SkinCoordinate& at, double ownLength, double all) {
        if (said.kind == SkinLength::Kind::pixels) return said.value;
        if (!said.isRest() && !fills) return ownLength;
        // An item at x 24 with width "*" gets 296 of a room of 320. At "-16" it gets 304, and
        // SkinCoordinate::in then puts it at 0.
        return std::max(0.0, item.placed ? all - at.value : all);
    };
    return {length(item.width, item.x, own.x, room.x), length(item.height, item.y, own.y, room.y)};
}

Point Layout::ownSize(const SkinItem& item) {
    // "*" counts as the own size here, as the room isn't known yet; drawings and gaps measure 0
    // without a size in pixels.
    Point size;
    if (isLayout(item.kind)) size = ownLayoutSize(item);
    else if (isText(item.kind))
        size = textSize(formatOf(item), item.text.value_or(""), item.kind == "area" ? item.width.value : 0);
    else if (item.kind == "digits")
        size = {pairOf(item.key("cell")).x * utf16Length(item.text.value_or("")), pairOf(item.key("cell")).y};
    else if (!isDrawing(item.kind) && item.kind != "gap") size = ownSymbolSize(item);
    if (item.width.kind == SkinLength::Kind::pixels) size.x = item.width.value;
    if (item.height.kind == SkinLength::Kind::pixels) size.y = item.height.value;
    return size;
}

Point Layout::ownLayoutSize(const SkinItem& item) {
    Point gap = pairOf(item.key("gap")), pad = pairOf(item.key("pad"));
    double sum = 0, longest = 0, widest = 0;
    int count = 0;
    for (const SkinItem& child : itemsOf(item.line->inner, item.scope)) {
        if (child.placed) continue;
        Point size = ownSize(child);
        ++count;
        sum += item.kind == "row" ? size.x : size.y;
        // For a grid, longest ends up as the greatest width and widest as the greatest height,
        // which together make the cell.
        longest = std::max(longest, item.kind == "row" ? size.y : size.x);
        widest = std::max(widest, size.y);
    }
    Point inner;
    if (item.kind == "grid") {
        // Five children in two columns need (5 + 2 - 1) / 2 = 3 rows.
        int columns = std::max(1, toInt32(item.number("n", 1))), rows = (count + columns - 1) / columns;
        inner = {longest * columns + gap.x * (columns - 1), widest * rows + gap.y * std::max(0, rows - 1)};
    } else {
        sum += gap.x * std::max(0, count - 1);
        inner = item.kind == "row" ? Point{sum, longest} : Point{longest, sum};
    }
    return {inner.x + 2 * pad.x, inner.y + 2 * pad.y};
}

Point Layout::ownSymbolSize(const SkinItem& item) {
    SkinSource::Symbol found = source_.symbol(item.kind);
    if (!found.line) {
        Rect picture = source_.picture(item.kind);
        return {picture.width, picture.height};
    }
    // Stops the measuring of a symbol that holds itself; the fault is reported by use, when the
    // symbol is placed.
    if (item.scope->depth > deepest) return {};
    Inside inside = open(item, found);
    Point said{inside.root.width.value, inside.root.height.value}, extent;
    if (said.x > 0 && said.y > 0) return said;
    for (const SkinItem& child : inside.items) {
        Point size = ownSize(child);
        // The distance counts whichever edge it is from: a child 40 wide at "-16" asks for 56, so
        // that it fits with its margin.
        extent = {std::max(extent.x, child.x.value + size.x), std::max(extent.y, child.y.value + size.y)};
    }
    return {said.x > 0 ? said.x : extent.x, said.y > 0 ? said.y : extent.y};
}

// --- Places ------------------------------------------------------------------------------------------------------

void Layout::free(const Items& items, Point room, Parts& out) {
    for (const SkinItem& item : items) {
        Point size = sizeIn(item, room);
        put(item, {item.x.in(room.x, size.x), item.y.in(room.y, size.y), size.x, size.y}, out);
    }
}

void Layout::arrange(const SkinItem& layout, Point room, Parts& out) {
    Items flow, placed;
    for (SkinItem& item : itemsOf(layout.line->inner, layout.scope))
        (item.placed ? placed : flow).push_back(std::move(item));
    if (layout.kind == "grid") arrangeGrid(layout, flow, room, out);
    else arrangeLine(layout, flow, room, out);
    // Placed items follow the flow in out, and their coordinates refer to the whole room, without
    // the padding.
    free(placed, room, out);
}

void Layout::arrangeLine(const SkinItem& layout, Items& flow, Point room, Parts& out) {
    // A row runs along x; for a column the two directions are exchanged.
    bool row = layout.kind == "row";
    auto turned = [&](Point p) { return row ? p : Point{p.y, p.x}; };
    auto along = [&](const SkinItem& item) -> const SkinLength& { return row ? item.width : item.height; };
    auto across = [&](const SkinItem& item) -> const SkinLength& { return row ? item.height : item.width; };
    double gap = pairOf(layout.key("gap")).x;
    Point pad = turned(pairOf(layout.key("pad")));
    Point inner{turned(room).x - 2 * pad.x, turned(room).y - 2 * pad.y};

    std::vector<Point> sizes;
    double left = inner.x - gap * static_cast<double>(flow.empty() ? 0 : flow.size() - 1);
    int sharers = 0;
    for (const SkinItem& item : flow) {
        sizes.push_back(turned(ownSize(item)));
        // Across the line, "*" fills the inner room, and so does a drawing without a size; other
        // items keep their own size and are aligned further below.
        if (across(item).isRest() || (isDrawing(item.kind) && across(item).kind == SkinLength::Kind::own))
            sizes.back().y = inner.y;
        // The height of a wrapped area depends on its width, which ownSize couldn't know for "*".
        // Now the width is fixed, so the text is measured again.
        if (item.kind == "area" && !row && across(item).isRest() && along(item).kind == SkinLength::Kind::own)
            sizes.back().x = textSize(formatOf(item), item.text.value_or(""), inner.y).y;
        if (along(item).isRest()) ++sharers;
        else left -= sizes.back().x;
    }

    // With 300 inside, gap 10 and the widths 100, "*" and "*", there are 300 - 20 - 100 = 180
    // left, so 90 for each "*". If the fixed items are too long already, the share is 0 and the
    // line runs over its end.
    double share = sharers ? std::max(0.0, left / sharers) : 0;
    // The part of the spare room that goes before an item across the line: rows centre it
    // vertically, columns go by their words and otherwise start at the left.
    double lean = row ? 0.5 : layout.has("center") ? 0.5 : layout.has("right") ? 1 : 0;
    double at = pad.x;
    for (size_t i = 0; i < flow.size(); ++i) {
        double length = along(flow[i]).isRest() ? share : sizes[i].x;
        Point from = turned({at, pad.y + (inner.y - sizes[i].y) * lean}), size = turned({length, sizes[i].y});
        put(flow[i], {from.x, from.y, size.x, size.y}, out);
        at += length + gap;
    }
}

void Layout::arrangeGrid(const SkinItem& layout, Items& flow, Point room, Parts& out) {
    int columns = std::max(1, toInt32(layout.number("n", 1)));
    Point gap = pairOf(layout.key("gap")), pad = pairOf(layout.key("pad"));
    Point cell;
    for (const SkinItem& item : flow) {
        Point size = ownSize(item);
        cell = {std::max(cell.x, size.x), std::max(cell.y, size.y)};
        // A single item of width "*" widens the cells of all columns to at least an even share:
        // room 320, pad 10, gap 5 and 3 columns give (320 - 20 - 10) / 3, about 96.7.
        if (item.width.isRest()) cell.x = std::max(cell.x, (room.x - 2 * pad.x - gap.x * (columns - 1)) / columns);
    }
    for (size_t i = 0; i < flow.size(); ++i) {
        double column = static_cast<double>(i % static_cast<size_t>(columns));
        double row = static_cast<double>(i / static_cast<size_t>(columns));
        // The cell is the room here, so "*" fills the cell, and a smaller item sits in its top
        // left corner.
        Point size = sizeIn(flow[i], cell);
        put(flow[i], {pad.x + column * (cell.x + gap.x), pad.y + row * (cell.y + gap.y), size.x, size.y}, out);
    }
}

// --- One item ----------------------------------------------------------------------------------------------------

void Layout::put(const SkinItem& said, const Rect& exact, Parts& out) {
    SkinItem item = said;
    for (auto& [key, value] : source_.style().kind(item.kind)) item.keys.try_emplace(key, value);
    // The edges are rounded rather than the size, so that neighbours still meet: an item from 10.4
    // to 30.8 covers 10 to 31, and the next one starts at 31.
    Rect place = Rect::fromEdges(std::round(exact.x), std::round(exact.y), std::round(exact.right()),
                                 std::round(exact.bottom()));
    if (std::isnan(place.width + place.height)) {
        fault(item, "a place that is no number");
        place = {};
    }
    // The parts from this index on come from this item. It may add several, as an unnamed layout
    // does; all of them get its alpha and marks, but just the first its name and keyframes.
    size_t before = out.size();
    if (item.kind == "gap") return;
    if (isText(item.kind)) {
        out.push_back(text(item, place));
    } else if (isLayout(item.kind) || isSeries(item.kind)) {
        putInside(item, place, out);
    } else if (isDrawing(item.kind) && item.name.empty()) {
        out.push_back(drawing(item, place));
        putInside(item, place, out);
    } else if (isDrawing(item.kind)) {
        SkinPart part;
        part.place = place;
        Items inside = itemsOf(item.line->inner, item.scope);
        // A drawing without fill and edge would show nothing, so it is left out if the clip has
        // other contents.
        if (!item.key("fill").empty() || !item.key("edge").empty() || inside.empty())
            part.inner.push_back(drawing(item, {0, 0, place.width, place.height}));
        free(inside, {place.width, place.height}, part.inner);
        out.push_back(std::move(part));
    } else if (item.has("lying")) {
        // The symbol is laid out with width and height exchanged and then turned: a place of 20 by
        // 100 holds a symbol of 100 by 20.
        out.push_back(use(item, {place.x, place.y, place.height, place.width}));
        out.back().place = place;
        out.back().turn = -90;
    } else {
        out.push_back(use(item, place));
        // In a named item, use has already put the nested lines inside the clip.
        if (item.name.empty()) putInside(item, place, out);
    }
    for (size_t i = before; i < out.size(); ++i) finish(item, out[i]);
    if (out.size() > before) {
        out[before].name = out[before].name.empty() ? item.name : out[before].name;
        readKeys(item, out[before]);
    }
}

/// Lays out the lines inside an item. A named item becomes a clip that holds its children. The children of an unnamed
/// item are added directly to `out`, and so belong to the clip around the item.
void Layout::putInside(const SkinItem& item, const Rect& place, Parts& out) {
    Parts inside;
    if (isLayout(item.kind)) arrange(item, {place.width, place.height}, inside);
    else if (item.kind == "digits") digits(item, inside);
    else if (item.kind == "repeat") repeat(item, {place.width, place.height}, inside);
    else free(itemsOf(item.line->inner, item.scope), {place.width, place.height}, inside);
    if (!item.name.empty()) {
        SkinPart part;
        part.place = place;
        part.inner = std::move(inside);
        out.push_back(std::move(part));
        return;
    }
    for (SkinPart& part : inside) {
        part.place.x += place.x;
        part.place.y += place.y;
        // Keyframes hold positions in the same coordinates as the place, so they must move along.
        for (Clip::Key& key : part.keys) key.x += place.x, key.y += place.y;
        out.push_back(std::move(part));
    }
}

SkinPart Layout::drawing(const SkinItem& item, const Rect& place) {
    SkinPart part;
    part.kind = item.kind == "box" ? SkinPart::Kind::box : SkinPart::Kind::path;
    part.place = place;
    part.fill = colourOf(item, "fill");
    part.edge = colourOf(item, "edge");
    part.thick = item.number("thick", 1);
    part.corner = item.number("corner", 0);
    part.turn = item.number("turn", 0);
    part.text = item.text.value_or("");
    return part;
}

SkinPart Layout::text(const SkinItem& item, const Rect& place) {
    SkinPart part;
    part.kind = SkinPart::Kind::text;
    part.place = place;
    part.format = formatOf(item);
    part.text = item.text.value_or("");
    part.editable = item.kind == "input";
    part.wrap = item.kind == "area" || item.has("lines");
    part.grows = (item.kind == "text" && item.width.kind == SkinLength::Kind::own) ||
                 (item.kind == "area" && item.height.kind == SkinLength::Kind::own);
    part.password = item.has("password");
    part.selectable = item.has("selectable");
    part.maxChars = toInt32(item.number("max", 0));
    part.allowed = item.key("allowed");
    double line = part.format.size + part.format.leading;
    if (part.editable) {
        part.fill = colourOf(item, "fill");
        part.edge = colourOf(item, "edge");
        part.corner = item.number("corner", 0);
        part.inset.x = item.number("inset", 0);
        // A single line of size 16 in a height of 40 gets an inset of 12 above it.
        part.inset.y = part.wrap ? part.inset.x : std::max(0.0, std::round((place.height - part.format.size) / 2));
    } else if (!part.wrap) {
        // The letters are centred without the leading below them.
        part.place.y += std::round((place.height - part.format.size) / 2);
        part.place.height = line;
    }
    return part;
}

/// Lays out text with one character per cell, all cells being of equal size.
void Layout::digits(const SkinItem& item, Parts& out) {
    Point cell = pairOf(item.key("cell"));
    std::string text = item.text.value_or("");
    // putInside moves the parts to the item's place, so positions start at 0. With cells of 20 by
    // 30 and size 18, the third character is at x 40, y 6.
    for (int i = 0, count = utf16Length(text); i < count; ++i) {
        SkinPart part;
        part.kind = SkinPart::Kind::text;
        part.format = formatOf(item);
        part.format.align = TextAlign::centre;
        part.text = utf16Cut(text, i, i + 1);
        double top = std::round((cell.y - part.format.size) / 2);
        part.place = {i * cell.x, top, cell.x, part.format.size};
        out.push_back(std::move(part));
    }
}

/// Lays out copies of a symbol below one another, as many as fit.
void Layout::repeat(const SkinItem& item, Point room, Parts& out) {
    // The copies keep the words, keys and text of this line, which open passes on to the symbol.
    // The size is cleared, as it belongs to the whole series.
    SkinItem row = item;
    row.kind = item.key("of");
    row.width = row.height = {};
    row.placed = false;
    if (row.kind.empty()) return;
    Point size = ownSize(row);
    // A height of 0 would never reach the end of the room. With room 100 and height 30, copies
    // start at 0, 30 and 60.
    for (double y = 0; size.y > 0 && y + size.y <= room.y; y += size.y) {
        spend(1);
        out.push_back(use(row, {0, y, size.x, size.y}));
    }
}

SkinPart Layout::use(const SkinItem& item, const Rect& place) {
    SkinPart part;
    part.place = place;
    SkinSource::Symbol found = source_.symbol(item.kind);
    if (!found.line) {
        part.kind = SkinPart::Kind::picture;
        part.text = item.kind;
        if (source_.picture(item.kind).empty()) fault(item, "no piece or symbol \"" + item.kind + "\"");
        return part;
    }
    if (item.scope->depth > deepest) {
        fault(item, "\"" + item.kind + "\" holds itself");
        return part;
    }
    Inside inside = open(item, found);
    Point room{place.width, place.height};
    free(inside.items, room, part.inner);
    // A line can define several symbols. The third has place 2, so its children show frame 3, or
    // their last one if they have fewer.
    if (found.place > 0)
        for (SkinPart& child : part.inner) child.frame = std::min(found.place + 1, child.frames);
    part.frames = std::max(1, toInt32(inside.root.number("frames", 1)));
    part.frame = std::clamp(toInt32(item.number("frame", found.place + 1)), 1, part.frames);
    part.play = inside.root.has("play") || item.has("play");
    // These lines belong to the user of the symbol, so they are read with the user's scope, not
    // the symbol's. For an unnamed item, put adds them beside the part.
    if (!item.name.empty()) free(itemsOf(item.line->inner, item.scope), room, part.inner);
    return part;
}

/// Applies the keys and words that every kind of line may have, such as "hidden" and `alpha=`.
void Layout::finish(const SkinItem& item, SkinPart& part) {
    part.hidden |= item.has("hidden");
    part.through |= item.has("through");
    // Depth 1 is the symbol that was asked for. Inner items are finished before the ones around
    // them, so the innermost line's number stays.
    if (item.scope->depth == 1 && part.line == 0) part.line = item.line->number;
    double alpha = item.number("alpha", 1);
    // Finishing runs from inside to outside, so alpha multiplies: 0.5 inside an unnamed row of 0.5
    // ends as 0.25. Keyframes made further inside already hold the part's alpha and take the same
    // factor.
    part.alpha *= alpha;
    for (Clip::Key& key : part.keys) key.alpha *= alpha;
    readFrames(item, part);
}

void Layout::readFrames(const SkinItem& item, SkinPart& part) {
    std::string_view on = item.key("on");
    if (on.empty()) return;
    size_t dots = on.find("..");
    // Ranges narrow each other: on=5..20 within an unnamed group with on=1..10 leaves 5 to 10. A
    // single number is both ends.
    part.firstFrame = std::max(part.firstFrame, toInt32(on.substr(0, dots)));
    part.lastFrame = std::min(part.lastFrame, toInt32(dots == on.npos ? on : on.substr(dots + 2)));
}

/// Reads the keyframes of a child's animation from lines "at FRAME [@dx,dy] [WxH] [turn=] [alpha=]". `dx` and `dy` are
/// relative to the child's normal position.
void Layout::readKeys(const SkinItem& item, SkinPart& part) {
    for (const SkinLine& line : item.line->inner) {
        if (line.word(0) != "at") continue;
        // Reading starts at word 1, so the frame's number arrives as the first plain word.
        SkinItem said = readItem(line, item.scope, 1);
        if (said.words.empty() || toInt32(said.words.front()) < 1) {
            fault(said, "\"at\" needs the number of a frame");
            continue;
        }
        // Sizes become factors of the part's size: 160 for a part 320 wide is 0.5. Without a size
        // in pixels, or for a part of size 0, the factor is 1.
        auto scale = [](const SkinLength& length, double own) {
            return length.kind == SkinLength::Kind::pixels && own > 0 ? length.value / own : 1;
        };
        // "-8" was read as 8 from the far edge; for a keyframe it means 8 to the left or up.
        auto offset = [](const SkinCoordinate& c) { return c.from == SkinCoordinate::From::far ? -c.value : c.value; };
        Clip::Key key;
        key.frame = toInt32(said.words.front());
        key.x = part.place.x + offset(said.x);
        key.y = part.place.y + offset(said.y);
        key.scaleX = scale(said.width, part.place.width);
        key.scaleY = scale(said.height, part.place.height);
        key.rotation = said.number("turn", 0);
        key.alpha = part.alpha * said.number("alpha", 1);
        part.keys.push_back(key);
    }
    // A child that appears before its first keyframe starts at its normal position, and moves from there.
    int first = std::max(1, part.firstFrame);
    // For a part shown from frame 3 whose first key is at 10, this adds a key at frame 3. The keys
    // have to be in ascending order, as just the first is compared.
    if (!part.keys.empty() && part.keys.front().frame > first)
        part.keys.insert(part.keys.begin(), {first, part.place.x, part.place.y, 1, 1, 0, part.alpha});
}

// --- Symbols -----------------------------------------------------------------------------------------------------

Items Layout::itemsOf(const std::vector<SkinLine>& lines, const SkinScopeRef& scope) {
    Items items = readItems(lines, scope);
    for (const SkinItem& item : items) spend(1 + item.words.size() + (item.text ? item.text->size() : 0));
    return items;
}

/// The text of the symbol's own line. A line that defines several symbols may give a text for each, separated by "/".
std::string Layout::ownText(const SkinItem& root, SkinSource::Symbol found) {
    std::string text = root.text.value_or("");
    auto parts = split(text, "/");
    // With the names tab0..2 and the text "A/B/C", the symbol at place 1 gets "B". If the counts
    // differ, the slash is taken as part of the text.
    if (parts.size() < 2 || parts.size() != expandNames(found.line->word(1)).size()) return text;
    return parts[static_cast<size_t>(found.place)];
}

// Builds the scope for the symbol's lines, then reads them. For a key given in several places, the
// user's line wins over the symbol's own line, and that over the symbols it extends; text and name
// are set after the keys. The items share this scope, so nested lines read later see the same
// values.
Layout::Inside Layout::open(const SkinItem& user, SkinSource::Symbol found) {
    auto scope = std::make_shared<SkinScope>();
    scope->symbol = found.line->word(1);
    scope->depth = user.scope->depth + 1;
    scope->words = user.words;
    scope->values["number"] = std::to_string(found.place + 1);

    // `from=` names a symbol to extend: its parts come first, and its keys and size are the defaults.
    std::vector<const SkinLine*> symbols{found.line};
    SkinItem root = readItem(*found.line, scope);
    // The bound on the number of symbols ends a chain that leads back to itself. As try_emplace
    // keeps what is there, the symbol nearest to the one asked for wins.
    for (std::string from(root.key("from")); !from.empty() && symbols.size() < deepest;) {
        SkinSource::Symbol base = source_.symbol(from);
        if (!base.line) {
            fault(root, "no piece \"" + from + "\"");
            break;
        }
        symbols.push_back(base.line);
        SkinItem below = readItem(*base.line, scope);
        from = below.key("from");
        for (auto& [key, value] : below.keys) root.keys.try_emplace(key, value);
        if (root.width.kind == SkinLength::Kind::own) root.width = below.width;
        if (root.height.kind == SkinLength::Kind::own) root.height = below.height;
    }

    scope->values.insert(root.keys.begin(), root.keys.end());
    for (auto& [key, value] : user.keys) scope->values[key] = value;
    scope->values["text"] = user.text ? *user.text : ownText(root, found);
    scope->values["name"] = user.name;
    spend(1 + scope->words.size());
    for (auto& [key, value] : scope->values) spend(value.size());
    // With n = 5, last is 4, so that a name such as item0..$last gives n items.
    if (int n = toInt32(scope->value("n"))) scope->values["last"] = std::to_string(n - 1);
    if (source_.samples) scope->values["samples"] = "yes";

    // The symbol's line is read again, because its $words may stand for values that are known only now.
    SkinItem whole = readItem(*found.line, scope);
    for (auto& [key, value] : whole.keys) root.keys[key] = value;
    Inside inside{std::move(root), {}};
    // With `as=KIND`, the symbol's line also describes a part: an item of that kind, which fills the symbol.
    if (std::string_view kind = whole.key("as"); !kind.empty()) {
        whole.kind = kind;
        whole.name.clear();
        whole.width = whole.height = {SkinLength::Kind::rest};
        if (!user.text) whole.text = std::string(scope->value("text"));
        inside.items.push_back(std::move(whole));
        symbols.front() = nullptr; // the nested lines belong to the part, not to the symbol
    }
    // Runs from the most basic symbol to the symbol itself. A null can stand only at the front,
    // which comes last here, so it ends the loop.
    for (auto symbol = symbols.rbegin(); symbol != symbols.rend() && *symbol; ++symbol)
        for (SkinItem& item : itemsOf((*symbol)->inner, scope)) inside.items.push_back(std::move(item));
    return inside;
}

TextFormat Layout::formatOf(const SkinItem& item) {
    const SkinStyle& style = source_.style();
    TextFormat format = style.plainText();
    static constexpr std::string_view others[] = {"hidden", "lines", "lying",      "password",
                                                  "play",   "row",   "selectable", "through"};
    // Words in others are let through without a fault, even though the style doesn't know them.
    for (const std::string& word : item.words)
        if (!style.apply(word, format) && std::ranges::find(others, word) == std::end(others))
            fault(item, "a text can't be \"" + word + "\"");
    format.leading = item.number("leading", format.leading);
    return format;
}

std::optional<SkinColour> Layout::colourOf(const SkinItem& item, std::string_view key) {
    std::string_view word = item.key(key);
    if (word.empty() || word == "none") return {};
    auto colour = source_.style().colour(word);
    if (!colour) fault(item, "the style has no colour \"" + std::string(word) + "\"");
    return colour;
}

SkinPart Layout::symbol(std::string_view name) {
    // A line is made up so that the symbol can be used like a nested one. It lives only during
    // this call, which is enough as parts keep the line's number, not its address. The empty scope
    // has depth 0, so open gives the symbol depth 1, on which finish relies.
    SkinLine line{0, {{"-"}, {std::string(name)}}, {}};
    SkinItem item;
    item.line = &line;
    item.scope = std::make_shared<SkinScope>();
    item.kind = name;
    Point size = ownSize(item);
    SkinPart part = use(item, {0, 0, size.x, size.y});
    return part;
}

} // namespace

Point textSize(const TextFormat& format, std::string_view text, double wrap) {
    TextLayout layout;
    layout.setWrap(wrap);
    for (TextParagraph& paragraph : readPlain(text, format)) layout.append(std::move(paragraph));
    return {layout.width(), layout.height()};
}

SkinPart layOutSkin(SkinSource& source, std::string_view symbol) {
    try {
        return Layout(source).symbol(symbol);
    } catch (const FormatError& error) {
        source.fault(symbol, 0, error.what());
        return {};
    }
}
