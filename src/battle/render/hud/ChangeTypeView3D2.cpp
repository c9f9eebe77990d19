/*
 * Shows a panel of roles with a countdown and turns a touch on a cell into a number key.
 * `showList` stores the roles and the time and shows the view, `update` runs the time down and
 * hides the view at its end. `render` lays the cells out around the root's position and records
 * their areas in HUD coordinates, which `getBound` and `onTouch` rely on. So a change of place or
 * of roles has to be followed by a redraw before touches fit again.
 */
#include "battle/render/hud/ChangeTypeView3D2.h"

#include "battle/render/hud/BattleLink.h"
#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/SimpleTouch.h"
#include "battle/render/manager/OverlayTextureAtlasManager.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "constants/OverlayConstants.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/Sprite2D.h"
#include "zgamenet/logicServerData/Evil.h"

namespace qm {

void ChangeTypeView3D2::initResource() { _images.load(OverlayTextureAtlasManager::GAME_INFORMATION, "Change_", true); }

void ChangeTypeView3D2::start() {
    _countDownText = make<BitmapText>();
    _countDownText->setColour(0xA4D9E6);
    addBitmapText(_countDownText);
    resize();
    hide();
}

void ChangeTypeView3D2::resize() {
    _root->x = OverlayConstants::s().VIEW_X / 2.0;
    _root->y = OverlayConstants::s().VIEW_Y - 400;
    _needRender = true;
}

void ChangeTypeView3D2::showList(const Ref<ChangeType>& change, double seconds) {
    _chg = change;
    _timer = seconds * 1000;
    _needRender = true;
    show();
}

void ChangeTypeView3D2::update() {
    OverlayUIItem::update();
    if (_timer <= 0) return;
    _timer -= OverlayUIManager::instance().deltaTime;
    // The countdown text is set while drawing, so a running timer needs a redraw in each update.
    _needRender = true;
    if (_timer <= 0) hide();
}

// --- Drawing -----------------------------------------------------------------------------------------------------

void ChangeTypeView3D2::addAt(const Ref<Image2D>& image, double x, double y) {
    if (!image) return;
    image->x = x;
    image->y = y;
    addImage(image);
}

void ChangeTypeView3D2::render() {
    constexpr double gap = 3, margin = 7;
    _quadBatch->reset();
    const Ref<Image2D> background = find("Evil_Bg"), middle = find("Bg_Mid");
    if (!_chg || !background || !middle) return;
    const Cell first{0, background->width(), background->height(), middle->height() / 2};
    const std::vector<Ref<CharacterRole>> roles = _chg->sks.items();
    const double count = static_cast<double>(roles.size());
    // There is one gap less than there are cells. Four cells 100 wide give 400 + 9 + 14 = 423, and
    // the first centre lies at -211.5 + 7 + 50 = -154.5.
    const double width = count * first.width + (count - 1) * gap + 2 * margin;
    drawPanel(width);

    _listRectangle.clear();
    Cell cell = first;
    cell.x = -width / 2 + margin + first.width / 2;
    for (size_t i = 0; i < roles.size(); ++i, cell.x += first.width + gap) {
        drawCell(*roles[i], static_cast<int32_t>(i) + 1, cell);
        // Cells are placed relative to the root by their centres, while touches come in global
        // coordinates, hence the root's offset and the step back to the corner.
        _listRectangle.push_back(
            {_root->x + cell.x - cell.width / 2, _root->y - cell.height / 2, cell.width, cell.height});
    }
    _rectangle = {_root->x - width / 2, _root->y - first.height / 2, width, first.height};
}

void ChangeTypeView3D2::drawPanel(double width) {
    const Ref<Image2D> left = find("Bg_Left"), middle = find("Bg_Mid"), right = find("Bg_Right"), title = find("Title");
    constexpr double overlap = 1;
    if (left && right) {
        // `inner` is half the width of the middle piece. For a width of 423 and ends 20 wide it is
        // 191.5; the left end is centred at -200.5, so its inner edge at -190.5 covers the seam by
        // 1. If an end is missing, the middle keeps its width.
        const double inner = (width - left->width() - right->width()) / 2;
        addAt(left, -inner + overlap - left->width() / 2, 0);
        addAt(right, inner - overlap + right->width() / 2, 0);
        middle->setWidth(2 * inner);
    }
    addAt(middle, 0, 0);
    const double line = -middle->height() / 2 + 25;
    addAt(title, 0, line);
    // Rounding down makes 9999 ms show as 9, and the last second shows as 0.
    _countDownText->setText("倒计时:" + toText(std::floor(_timer / 1000)));
    _countDownText->x = (title ? title->width() / 2 : 0) + 20;
    _countDownText->y = line;
}

void ChangeTypeView3D2::drawCell(const CharacterRole& role, int32_t number, const Cell& cell) {
    addAt(find("Evil_Bg"), cell.x, 0);
    addAt(find("Evil_Avatar_" + toText(role.r)), cell.x, 0);
    if (const Ref<Image2D> digit = find("Select_" + toText(number))) {
        const double x = cell.x - cell.width / 2 + 16, y = -cell.height / 2 + 16;
        addAt(digit, x, y);
        addAt(find("SelectBg"), x, y);
    }
    addAt(find("Skill_Bg"), cell.x, cell.bottom - 25);
    // Puts a mark 3 from the cell's right edge. Both marks use the same spot, so a role that meets
    // both conditions gets one on the other.
    auto mark = [&](const Ref<Image2D>& image) {
        if (image) addAt(image, cell.x + cell.width / 2 - 3 - image->width() / 2, cell.height / 2 - 18);
    };
    if (role.r == _chg->id) mark(find("Select"));
    if (role.ia == 0) mark(find("Invalid"));
}

// --- The choice --------------------------------------------------------------------------------------------------

void ChangeTypeView3D2::onTouch(SimpleTouch& event) {
    // Set in every phase, although only the start of a touch makes a choice.
    event.isDown = true;
    constexpr int32_t one = '1', most = 4;
    if (event.phase != "began") return;
    const auto cell = std::ranges::find_if(
        _listRectangle, [&event](const Rect& area) { return area.contains({event.globalX, event.globalY}); });
    // For a touch in a gap this is the list's size, so the test for `end()` below must stay. The
    // third cell has index 2 and sends 49 + 2 = 51, the character code of '3'.
    const auto index = static_cast<int32_t>(cell - _listRectangle.begin());
    if (cell != _listRectangle.end() && index < most) BattleLink::handleInput(toText(one + index), true);
}

} // namespace qm
