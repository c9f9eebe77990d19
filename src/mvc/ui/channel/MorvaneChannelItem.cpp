/*
 * Shows one channel entry: its name, a text for how crowded it is, and a coloured bar. Setting the
 * data stores the index and redraws name and crowd, while selection is kept apart and shows as a
 * glow. A double click can send a join event, depending on the stored index.
 */
#include "mvc/ui/channel/MorvaneChannelItem.h"

#include "config/LanManager.h"
#include "mvc/events/ChannelEvent.h"
#include "mvc/ui/channel/crowd.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm {

RECORD_TABLE(MorvaneChannelItem)

void MorvaneChannelItem::built() {
    BaseObject::built();
    childPointer = false;
    handCursor = doubleClick = true;
    // The resting place of the mask. showCrowd() moves the bar, so each shift has to be measured
    // from here, or the shifts would add up.
    barX_ = bar->x();
    addEventListener("rollOut", bind(this, &MorvaneChannelItem::glow));
    addEventListener("doubleClick", bind(this, &MorvaneChannelItem::onDoubleClick));
}

// Infection channels are numbered from 1 and the others by their index: index 3 uses "number_4" if
// `evil`, otherwise "number_3".
void MorvaneChannelItem::setData(const Ref<ChannelInfo>& data, const std::string& type, int32_t index, bool evil) {
    index_ = index;
    if (!evil && index == 0) txtName->setText(text("fresherChannel"));
    else txtName->setText(type + text("number_" + toText(evil ? index + 1 : index)));
    // Without data the channel counts as having no players. The state text is emptied afterwards
    // because showCrowd() has just written one.
    showCrowd(data ? data->pN : 0);
    if (!data) txtState->setText("");
}

/// Shows how full the channel is, by a bar in the colour of its level. `bar` is only the mask of the coloured bar: the
/// further left the mask lies, the less of the colour shows.
void MorvaneChannelItem::showCrowd(int32_t players) {
    const Crowd crowd = Crowd::of(players);
    txtState->setText(text(crowd.text()));
    // With a share of 0.25 and a bar 100 wide, the mask moves 75 to the left of its resting place,
    // which leaves a quarter of the colour in view.
    bar->setX(barX_ - (1 - crowd.share) * bar->width());
    const Ref<Sprite> colours[] = {barBlue, barGreen, barAmber, barRed};
    // All colours let go of the mask first, because they share the one `bar` and an entry may
    // change its level between calls. The level then serves as index into this array, so it must
    // lie between 0 and 3.
    for (const auto& colour : colours) {
        colour->setMask({});
        colour->setVisible(false);
    }
    colours[crowd.level]->setMask(bar);
    colours[crowd.level]->setVisible(crowd.share > 0);
}

void MorvaneChannelItem::setSelected(bool on) {
    selected_ = on;
    glow();
}

void MorvaneChannelItem::glow() {
    if (selected_) setFilters({Filter::glow(0xF2A93B, 0.9, 8, 8)});
    else setFilters({});
}

void MorvaneChannelItem::onDoubleClick() {
    // Just the entry at index 1 reacts, and it sends hall number 2; double clicks on other entries
    // do nothing.
    constexpr int32_t quickHall = 2;
    if (index_ + 1 == quickHall) dispatchEvent(make<ChannelEvent>(ChannelEvent::JOIN_CHANNEL, true, false, quickHall));
}

void MorvaneChannelItem::destroy() {
    removeEventListener("rollOut", bind(this, &MorvaneChannelItem::glow));
    removeEventListener("doubleClick", bind(this, &MorvaneChannelItem::onDoubleClick));
    BaseObject::destroy();
}

} // namespace qm
