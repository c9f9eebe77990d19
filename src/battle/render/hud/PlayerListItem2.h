#pragma once
#include "battle/render/hud/ListItem2.h"

class Image2D;

namespace qm {

/// A player's row of the player list. Its pictures belong to the list, which gives the same ones to many rows.
class PlayerListItem2 : public ListItem2 {
public:
    PlayerListItem2();

    Ref<Image2D> bgImage, ace, ladder, vip, dead, revenge, rank; // each may be missing
    const Ref<BitmapText> rankText, name, corps, kd, ping;       // `rankText`: the place in the list
    int32_t team = 0, killcnt = 0, totaldeath = 0;               // team, kills and deaths when the row was last updated
    void setPosition(double x, double y) override;               // `y`: the middle of the row
    virtual void setColour(uint32_t colour);                     // of its texts
    virtual void reset();

protected:
    void renderImages() override;
    void renderTexts() override;
    void addImage(const Ref<Image2D>& image, double x); // `x`: distance of the picture from the row's left edge

    double corpsX = 560, kdX = 740; // the columns' middles, from the row's left edge
};

} // namespace qm
