#pragma once
#include "battle/render/hud/IOverlayUIItem.h"

#include <string>
#include <vector>

class Image2D;
class QuadBatch;

namespace qm {

class BitmapText;

/// What the items have in common: their own part of the layer, drawn again only when it was asked for.
///
/// Pictures come from `OverlayTextureAtlasManager::picture` once; `render` puts them where they are needed and stamps them
/// by `addImage`, each as often as it likes. Texts are nodes of their own: `addBitmapText` once, then change them.
class OverlayUIItem : public IOverlayUIItem {
public:
    OverlayUIItem();

    void initResource() override {}
    void start() override {}
    void update() override; // renders if `_needRender`; whoever changes all the time sets it before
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
    using Images = std::vector<Ref<Image2D>>;

    /// Stamps it as it stands now; none, or one that is hidden, is passed over.
    void addImage(const Ref<Image2D>& image);
    void addBitmapText(const Ref<BitmapText>& text);
    /// Writes digits with their pictures 0 to 9. Any other character is picture 10, or nothing without one.
    enum class Align { left, center, right };
    double addImageNumber(double x, double y, const std::string& num, const Images& images, Align alien = Align::left);
    double addImageNumber(double x, double y, double num, const Images& images, Align alien = Align::left);

    Ref<Sprite2D> _root;
    Ref<QuadBatch> _quadBatch; // the pictures, behind all else of the root
    bool _needRender = true;
    bool _isHitTest = false;

private:
    bool _canShow = true;
};

} // namespace qm
