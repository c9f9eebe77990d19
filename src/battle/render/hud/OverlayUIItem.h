#pragma once
#include "battle/render/hud/IOverlayUIItem.h"

class QuadBatch;

namespace qm {

/// What the items have in common: their own part of the layer, drawn again only when it was asked for.
class OverlayUIItem : public IOverlayUIItem {
public:
    OverlayUIItem();

    void initResource() override {}
    void start() override {}
    void update() override;
    void render() override {}
    void resize() override {}
    void destory() override;

    Ref<Sprite2D> displayObjectContainer() const override { return _root; }
    bool batchable() const override;
    void setBatchable(bool on) override;

    bool canShow() const override { return _canShow; }
    void setCanShow(bool on) override { _canShow = on; }
    bool isShow() const override;
    void show() override; // unless it may not
    void hide() override;

    bool isHitTest() const override { return _isHitTest; }
    void onTouch(SimpleTouch&) override {}
    std::optional<Rect> getBound() const override { return {}; }

protected:
    Ref<Sprite2D> _root;
    Ref<QuadBatch> _quadBatch; // the pictures, behind all else of the root
    bool _needRender = true;
    bool _isHitTest = false;

private:
    bool _canShow = true;
};

} // namespace qm
