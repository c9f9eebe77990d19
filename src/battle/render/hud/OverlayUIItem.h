#pragma once
#include "battle/render/hud/IOverlayUIItem.h"

#include <string>
#include <vector>

class Image2D;
class QuadBatch;

namespace qm {

class BitmapText;

/// The base of all HUD items. Each has a node of its own on the layer, and is rendered again only on request.
///
/// An item gets its pictures once, from `OverlayTextureAtlasManager::picture`. Its `render` places them and draws them
/// by `addImage`, each as often as it likes. Texts are nodes of their own: add them once by `addBitmapText`, then
/// change them.
class OverlayUIItem : public IOverlayUIItem {
public:
    OverlayUIItem();

    void initResource() override {}
    void start() override {}
    void update() override; // renders if `_needRender` is set; items that change in every frame set it first
    void render() override {}
    void resize() override {}
    void destory() override;

    Ref<Sprite2D> displayObjectContainer() const override { return _root; }
    bool batchable() const override;
    void setBatchable(bool on) override;

    bool canShow() const override { return _canShow; }
    void setCanShow(bool on) override { _canShow = on; }
    bool isShow() const override;
    void show() override; // does nothing while `canShow` is false
    void hide() override;

    bool isHitTest() const override { return _isHitTest; }
    void onTouch(SimpleTouch&) override {}
    std::optional<Rect> getBound() const override { return {}; }

protected:
    using Images = std::vector<Ref<Image2D>>;

    /// Draws the picture as it is now. Does nothing for null or a hidden picture.
    void addImage(const Ref<Image2D>& image);
    void addBitmapText(const Ref<BitmapText>& text);
    enum class Align { left, center, right };
    /// Draws a number by the pictures 0 to 9 of `images`, any other character by picture 10, if there is one. Returns
    /// the width.
    double addImageNumber(double x, double y, const std::string& num, const Images& images, Align alien = Align::left);
    double addImageNumber(double x, double y, double num, const Images& images, Align alien = Align::left);

    Ref<Sprite2D> _root;
    Ref<QuadBatch> _quadBatch; // the pictures, behind all other children of `_root`
    bool _needRender = true;
    bool _isHitTest = false;

private:
    bool _canShow = true;
};

} // namespace qm
