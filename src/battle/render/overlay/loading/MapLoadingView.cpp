/*
 * Draws a bar for the download share of the loading progress and writes the same share as text
 * into the owner's field.
 */
#include "battle/render/overlay/loading/MapLoadingView.h"

#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Progress.h"

namespace qm {

static Ref<Sprite> plainBar() {
    auto bar = make<Sprite>();
    bar->graphics().fill(0xFDBA18);
    bar->graphics().rect({0, 0, 714, 10});
    return bar;
}

MapLoadingView::MapLoadingView(const Ref<TextField>& textView)
    : BaseObject(nullptr, false), _progressBar(make<Progress>(plainBar())), _textView(textView) {
    _progressBar->setValue(0);
    add(_progressBar);
}
MapLoadingView::~MapLoadingView() = default;

void MapLoadingView::showPercent(int32_t percent, const std::string&) {
    constexpr double first = 76, span = 14; // percent: the part of the battle's loading bar that downloads fill
    // Stretches 76 to 90 over the whole bar: 83 gives 7 / 14 = 0.5, written as 50%. The text reads
    // the value back from the bar, so both agree.
    _progressBar->setValue((percent - first) / span);
    _textView->setText("下载中...(" + toText(toInt32(std::round(_progressBar->value() * 100))) + "%)");
}

void MapLoadingView::destroy() {
    _progressBar->destroy();
    BaseObject::destroy();
}

} // namespace qm
