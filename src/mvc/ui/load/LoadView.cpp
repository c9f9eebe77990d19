/*
 * Draws a loading animation with an optional text over an unseen layer as large as the stage.
 * `resize()` redraws that layer and places text and animation again; the constructor uses it for
 * the first layout too.
 */
#include "mvc/ui/load/LoadView.h"

#include "constants/AssetsConstants.h"
#include "loading/LoadManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Graphics.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

LoadView::LoadView(const std::string& text)
    : _temp(make<Sprite>()),
      _label(make<VLabel>(0, 0, 14, 0xFFFFFF, text)),
      _loadMC(LoadManager::getObject("ui", "ui.common.LoadMc", std::string(AssetsConstants::RES_UI_KEY))) {
    constexpr double size = 3;
    if (!_loadMC) _loadMC = make<Sprite>(); // the first bundles aren't loaded yet
    _loadMC->setScale(size);
    add(_temp);
    add(_label);
    add(_loadMC);
    resize();
}

void LoadView::resize() {
    Graphics& cover = _temp->graphics();
    // Without this, an earlier and larger rectangle would remain after the stage has shrunk.
    cover.clear();
    cover.fill(0, 0);
    cover.rect({0, 0, UIManager::liveStageWidth(), UIManager::liveStageHeight()});
    layOut();
}

void LoadView::layOut() {
    const bool silent = _label->text().empty();
    const double textWidth = silent ? 0 : _label->width(), textHeight = silent ? 0 : _label->height();
    // Without a text the animation is centred: 100 wide on a stage of 1000, it starts at (1000 -
    // 100) / 2 = 450. With one, it starts 5 after the text's end.
    _label->setPosition((UIManager::liveStageWidth() - _loadMC->width() + textWidth) / 2,
                        (UIManager::liveStageHeight() - _loadMC->height() + textHeight) / 2);
    _loadMC->setPosition(_label->x() + (silent ? 0 : textWidth + 5), _label->y());
}

} // namespace qm
