#pragma once
#include "platform/core/Ref.h"

#include <list>
#include <string>
#include <unordered_map>
#include <vector>

class Texture;
class Texture2D;

namespace qm {

class BitmapText;

/// The letters of all HUD texts, drawn white with a black rim when they are first needed, on one texture. When that is
/// full, a new letter takes the place of the letter that no registered text has needed for longest.
class OverlayBitmapTextManager : public Object {
public:
    static constexpr int BITMAP_WIDTH = 512, BITMAP_CELL_WIDTH = 16, BITMAP_CELL_HEIGHT = 20, TOTAL_WORDS = 800;
    static constexpr int FONT_SIZE = 14, MARGIN = 1; // the font size at scale 1, and the gap between letters

    static OverlayBitmapTextManager& instance();
    OverlayBitmapTextManager();

    /// Registers a text: its letters keep their places on the texture as long as the text contains them.
    void addText(const Ref<BitmapText>& text);
    void fillBitmapText(BitmapText& text); // lays the text out, up to the first letter that finds no place
    void dispose();                        // forgets all texts and letters

    struct BitmapCharLocation {
        std::string key; // character and font
        int x = 0, y = 0;
        double width = 0; // of the letter
        bool isNeeded = true;
    };
    /// Returns where a letter lies on the texture, and draws it there if it is new. Throws when there is no room for a
    /// new letter, because registered texts need all others.
    const BitmapCharLocation& getCharPointInBitmap(const std::string& character, const std::string& font);

private:
    using Order = std::list<BitmapCharLocation>;
    void findNextLocation(BitmapCharLocation& location);
    void countNeeded();
    void need(Order::iterator location);
    void drawChar(const std::string& character, const std::string& font, BitmapCharLocation& location);

    Ref<Texture> page_;
    std::vector<Ref<BitmapText>> texts_;
    Order order_; // least recently needed first
    std::unordered_map<std::string, Order::iterator> locations_;
    int spare_ = 0; // letters at the front of `order_` that no registered text needs: new letters may take their places
};

} // namespace qm
