/*
 * Collects finished quads in runs that share a page and hands each run over as a whole. Places and
 * tints are worked out when something is added, so later changes to the source don't show. The
 * batch's own place and alpha come on top when it is drawn or added to another.
 */
#include "platform/layer2d/QuadBatch.h"

#include "platform/layer2d/Image2D.h"

void QuadBatch::reset() { runs_.clear(); }

std::vector<Quad>& QuadBatch::quadsFor(const Ref<Texture>& page) {
    // Only the last run is compared: pages A, B, A make three runs, because joining the two A's
    // would change what covers what.
    if (runs_.empty() || runs_.back().page != page) runs_.push_back({page, {}});
    return runs_.back().quads;
}

void QuadBatch::addImage(const Image2D& image) { quadsFor(image.texture()->page()).push_back(image.quad()); }

void QuadBatch::addQuadBatch(const QuadBatch& batch) {
    Matrix place = batch.matrix();
    Tint tint = Tint::alpha(batch.alpha);
    // Without the copy, quadsFor and push_back could move the very vectors being read.
    for (const Run& run : std::vector<Run>(batch.runs_)) { // a batch may be added to itself
        std::vector<Quad>& quads = quadsFor(run.page);
        for (Quad quad : run.quads) {
            for (Quad::Corner& corner : quad.corners) {
                Point p = place * Point{corner.x, corner.y};
                corner.x = static_cast<float>(p.x);
                corner.y = static_cast<float>(p.y);
                corner.tint = corner.tint * tint;
            }
            quads.push_back(quad);
        }
    }
}

void QuadBatch::setTexture(const Ref<Texture2D>& texture) {
    // The u and v stored in the quads stay as they are; only the page is exchanged.
    for (Run& run : runs_) run.page = texture->page();
}

Rect QuadBatch::content() const {
    Rect all;
    for (const Run& run : runs_)
        for (const Quad& quad : run.quads) {
            // In a turned or mirrored quad any corner can be the outermost, so all four are
            // compared.
            auto [left, right] =
                std::minmax({quad.corners[0].x, quad.corners[1].x, quad.corners[2].x, quad.corners[3].x});
            auto [top, bottom] =
                std::minmax({quad.corners[0].y, quad.corners[1].y, quad.corners[2].y, quad.corners[3].y});
            all = all.joined(Rect::fromEdges(left, top, right, bottom));
        }
    return all;
}

void QuadBatch::draw(Quads& quads, const Matrix& place, double shownAlpha) const {
    for (const Run& run : runs_) quads.add(run.page, run.quads, place, Tint::alpha(shownAlpha));
}
