#pragma once
#include "platform/layer2d/QuadBatch.h"

namespace qm {

class BitmapText;

/// A row of a list on the HUD. When the list renders, it appends the `images()` of all rows to one batch and their
/// `texts()` to another. Each call of `images()` or `texts()` draws the row again.
class ListItem2 : public Object {
public:
    ListItem2();

    const QuadBatch& images();
    const QuadBatch& texts();

    virtual void setPosition(double x, double y);
    bool visible() const { return _visible; }
    virtual void setVisible(bool on);

protected:
    virtual void renderImages() {} // empties `_images`, then fills it if the row is visible
    virtual void renderTexts() {}
    void addBitmapText(const Ref<BitmapText>& text); // adds a copy of the text as it is now

    const Ref<QuadBatch> _images, _texts;
    bool _visible = false;
    double _x = 0, _y = 0;
};

} // namespace qm
