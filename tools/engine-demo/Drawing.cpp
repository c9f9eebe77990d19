/*
 * Draws what a camera sees and returns it as a bitmap. The picture is copied before `present` and
 * the clearing of the context.
 */
#include "tools/engine-demo/Drawing.h"

#include "platform/gpu/GpuStage.h"
#include "platform/render/Uploads.h"
#include "platform/scene/Camera.h"

namespace demo {

Ref<Bitmap> Drawing::draw(Camera& camera) {
    GpuStage& stage = GpuStage::instance();
    stage.visible = true;
    camera.buildDrawUnits();
    takeUploads();
    data_->setPosition(0);
    camera.writeDrawData(*data_);
    view_->renderPrepare(stage);
    // The view reads what the camera just wrote, so the buffer goes back to its start.
    data_->setPosition(0);
    view_->decodeToRender(*data_);
    view_->render();
    Ref<Bitmap> bitmap = make<Bitmap>(width_, height_);
    view_->copyTo(*bitmap);
    stage.visible = false;
    view_->present();
    stage.context()->clear();
    return bitmap;
}

} // namespace demo
