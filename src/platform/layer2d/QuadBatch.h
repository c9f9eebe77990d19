#pragma once
#include "platform/gpu/Quads.h"
#include "platform/layer2d/Node2D.h"

#include <vector>

class Image2D;
class Texture2D;

/// Copies of pictures as they stood when they were added, so that one image can stamp many marks. Of any textures,
/// drawn in the order added, moved and turned as a whole.
class QuadBatch : public Node2D {
public:
    void reset();
    void addImage(const Image2D& image);
    void addQuadBatch(const QuadBatch& batch);
    /// All its quads show this page from now on.
    void setTexture(const Ref<Texture2D>& texture);

    bool batchable = true; // a wish; neighbours that share a texture are drawn in one go anyway

    Rect content() const override;
    void draw(Quads& quads, const Matrix& place, double alpha) const override;

private:
    struct Run { // neighbours of one texture
        Ref<Texture> page;
        std::vector<Quad> quads;
    };
    std::vector<Quad>& quadsFor(const Ref<Texture>& page);
    std::vector<Run> runs_;
};
