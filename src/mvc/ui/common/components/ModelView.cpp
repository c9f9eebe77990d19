/*
 * Renders the model into a bitmap with each `advance`, or repeats a recorded series. `render` sets
 * the resolution from the view's scale on the stage, and `show` undoes that scale, so that the
 * bitmap's pixels match the window's. While the model loads or can't be rendered, the loading
 * animation replaces the picture.
 */
#include "mvc/ui/common/components/ModelView.h"

#include "battle/render/assets/Model3DViewUtil.h"
#include "constants/AssetsConstants.h"
#include "constants/ClassConstants.h"
#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "loading/LoadManager.h"
#include "mvc/ui/common/places.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "platform/gpu/GpuDevice.h"

#include <cmath>

namespace qm {

ModelView::ModelView(int32_t type, const std::string& id, int32_t width, int32_t height, double cameraDist,
                     double viewScale)
    : model(make<Model3DViewUtil>()),
      rotZ(type == Model3DViewUtil::WEAPON ? M_PI / 2 : -M_PI / 2),
      size_{0, 0, double(width), double(height)},
      picture_(make<Picture>()) {
    model->init(type, id, width, height, cameraDist, viewScale);
    add(picture_);
    setScale(places::SCALE);
    setFramed(true);
}
ModelView::~ModelView() = default;

// Drops the earlier series. With 0, the view renders live again.
void ModelView::record(int frames) {
    frames_ = frames;
    next_ = 0;
    recorded_.clear();
}

void ModelView::advance() {
    if (!running || QMGameEngine::s().gameState == GameStateConstants::BattleState) return;
    // With `frames_` = 3, three successful renderings fill the series, then pictures 0, 1, 2, 0
    // and so on are shown without rendering. Failed attempts add nothing.
    if (frames_ > 0 && recorded_.size() == static_cast<size_t>(frames_)) {
        show(recorded_[next_]);
        next_ = (next_ + 1) % recorded_.size();
    } else {
        showLoading(!render());
    }
}

double ModelView::pixelScale() const {
    const Matrix place = stageMatrix();
    // The length of the transformed x axis, which is right for a rotated view too. A scale of 0
    // becomes 1 below, because `show` divides by it.
    const double scale = std::hypot(place.a, place.b);
    return scale > 0 ? scale : 1;
}

/// The factor by which the picture is rendered larger than it is shown: 2 makes the edges smooth. Without a GPU, large
/// pictures get 1, as they would slow down the whole lobby.
int32_t ModelView::fineness() const {
    constexpr int32_t fine = 2;
    constexpr double affordable = 700'000; // pixels
    const double scale = pixelScale() * fine;
    // 273 x 434 at a pixel scale of 1 needs 473,928 pixels when doubled and stays fine; at 1.5 it
    // needs 1,066,338 and counts as large.
    const bool isLarge = size_.width * size_.height * scale * scale > affordable;
    return isLarge && GpuDevice::instance().isSoftware() ? 1 : fine;
}

bool ModelView::render() {
    Ref<Bitmap> picture;
    try {
        model->resolution = pixelScale();
        model->fineness = fineness();
        picture = model->render(0, 0, rotZ);
    } catch (const Error&) {
        return false; // a damaged model file
    }
    // What comes out during loading is neither recorded nor shown.
    if (model->isLoading()) return false;
    constexpr uint32_t ground = 0xFF000000;
    // Opaque black becomes transparent, so that the lobby shows through around the model.
    picture->replace(ground, 0);
    if (frames_ > 0) recorded_.push_back(picture);
    show(picture);
    return true;
}

/// Shows the picture aligned with the window's pixels.
void ModelView::show(const Ref<Bitmap>& picture) {
    const Point corner = toStage({0, 0});
    const double scale = pixelScale();
    picture_->setBitmap(picture);
    // At a pixel scale of 1.5 and a fineness of 2, the picture is shown at 1/3 of its size.
    picture_->setScale(1 / scale / model->fineness);
    // Shifts by the fraction of a pixel: a corner at 10.4 and a scale of 2 give -0.2.
    picture_->setPosition((std::round(corner.x) - corner.x) / scale, (std::round(corner.y) - corner.y) / scale);
}

void ModelView::showLoading(bool on) {
    // `loading_` also tells whether the animation is on, so repeated calls change nothing.
    if (on == static_cast<bool>(loading_)) return;
    if (on) {
        picture_->setBitmap({});
        loading_ = LoadManager::getObject("ui", std::string(ClassConstants::COMMON_LOAD_MC),
                                          std::string(AssetsConstants::RES_UI_KEY));
        if (!loading_) loading_ = make<Sprite>();
        constexpr double large = 2, part = 1 / 3.0;
        const double room = std::min(size_.width, size_.height) * part;
        // In 273 x 434 the animation gets 91 units: one 182 wide is halved, one 20 wide is doubled
        // at most. The check avoids dividing by 0.
        loading_->setScale(loading_->width() > 0 ? std::min(large, room / loading_->width()) : large);
        loading_->setPosition((size_.width - loading_->width()) / 2, (size_.height - loading_->height()) / 2);
        add(loading_);
    } else {
        loading_->leaveParent();
        loading_ = nullptr;
    }
}

} // namespace qm
