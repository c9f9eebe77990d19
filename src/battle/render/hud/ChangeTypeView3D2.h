#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"

namespace qm {

struct ChangeType;
struct CharacterRole;

/// The infected roles to choose from. A touch on one of the first four roles sends that role's number key, 1 to 4.
class ChangeTypeView3D2 : public OverlayUIItem {
public:
    ChangeTypeView3D2() { _isHitTest = true; }
    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;
    std::optional<Rect> getBound() const override { return _rectangle; }
    void onTouch(SimpleTouch& event) override;

    void showList(const Ref<ChangeType>& change, double seconds);

private:
    struct Cell {
        double x = 0, width = 0, height = 0; // `x`: the cell's middle
        double bottom = 0;                   // y of the panel's lower edge
    };
    void drawPanel(double width);
    void drawCell(const CharacterRole& role, int32_t number, const Cell& cell);
    void addAt(const Ref<Image2D>& image, double x, double y);
    Ref<Image2D> find(const std::string& name) const { return _images.find("Change_" + name); }

    Ref<ChangeType> _chg;
    double _timer = 0; // ms
    PictureSet _images;
    Ref<BitmapText> _countDownText;
    std::vector<Rect> _listRectangle; // the cells' areas, in the HUD's coordinates
    Rect _rectangle;
};

} // namespace qm
