/*
 * Lays out a player's row and draws it into the two batches of its base. The texts belong to the
 * row and are moved by `setPosition`; the pictures are shared, so each is moved just before it is
 * copied into the batch. The position must therefore be set before `images()` and `texts()` are
 * called.
 */
#include "battle/render/hud/PlayerListItem2.h"

#include "battle/render/hud/BitmapText.h"
#include "battle/render/hud/Placing.h"
#include "platform/layer2d/Image2D.h"

namespace qm {

PlayerListItem2::PlayerListItem2()
    : rankText(make<BitmapText>()),
      name(make<BitmapText>()),
      corps(make<BitmapText>()),
      kd(make<BitmapText>()),
      ping(make<BitmapText>()) {}

void PlayerListItem2::setPosition(double x, double y) {
    ListItem2::setPosition(x, y);
    Placing::left(rankText, x + 35, y);
    Placing::left(name, x + 185, y);
    Placing::middle(corps, x + corpsX, y);
    Placing::middle(kd, x + kdX, y);
    Placing::left(ping, x + 830, y);
}

void PlayerListItem2::setColour(uint32_t colour) {
    for (const Ref<BitmapText>& text : {rankText, name, corps, kd, ping}) text->setColour(colour);
}

void PlayerListItem2::reset() {
    for (const Ref<BitmapText>& text : {rankText, name, corps, kd, ping}) text->resetText();
}

void PlayerListItem2::addImage(const Ref<Image2D>& image, double x) {
    if (!image) return;
    Placing::left(image, _x + x, _y);
    _images->addImage(*image);
}

void PlayerListItem2::renderImages() {
    // The reset comes before the check, so that a hidden row yields an empty batch instead of its
    // last pictures.
    _images->reset();
    if (!_visible) return;
    // The background goes first, so that the others lie above it.
    addImage(bgImage, 15);
    addImage(ace, 65);
    addImage(ladder, 115);
    addImage(vip, 135);
    addImage(dead, 170);
    addImage(revenge, 310);
    addImage(rank, 375);
}

void PlayerListItem2::renderTexts() {
    _texts->reset();
    if (!_visible) return;
    for (const Ref<BitmapText>& text : {name, corps, kd, ping, rankText}) addBitmapText(text);
}

} // namespace qm
