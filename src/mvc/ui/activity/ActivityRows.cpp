/*
 * Provides two kinds of list rows: an activity's name with a mark for new ones, and a top payer.
 * The payer's row makes its text fields in code, and `setUserData` fills them from a `PPy`, whose
 * `index` must hold the rank by then.
 */
#include "mvc/ui/activity/ActivityRows.h"

#include "config/LanManager.h"
#include "loading/LoadManager.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Activity.h"

namespace qm {

// --- Names of activities -----------------------------------------------------------------------------------------

void ItemActivity::setIsNew(bool on) {
    // Stops when nothing changes. As `isNew_` starts as false, a row that is never new doesn't
    // load the mark.
    if (std::exchange(isNew_, on) == on) return;
    if (!mark_) {
        mark_ = LoadManager::getMC("local.IconNew2");
        mark_->pointer = mark_->childPointer = false;
        mark_->setX(content->width() - mark_->width()); // it marks the upper right corner
        add(mark_);
    }
    mark_->setVisible(on);
}

// --- Top payers --------------------------------------------------------------------------------------------------

void ChargeRankItem::built() {
    BaseObject::built();
    constexpr double letters = 20, rank = 44, charge = 116;
    const auto field = [this](const char* part, double x, double width, TextAlign align) {
        auto text = make<TextField>(
            "", TextFormat{.font = "Microsoft Yahei", .size = letters, .colour = 0xFFFFFF, .align = align});
        text->name = part;
        text->setX(x);
        text->setWidth(width);
        text->setHeight(HEIGHT);
        add(text);
        return text;
    };
    // The three columns fill the row exactly: 44 + 204 + 116 = 364.
    txtRank = field("txtRank", 0, rank, TextAlign::centre);
    txtName = field("txtName", rank, WIDTH - rank - charge, TextAlign::left);
    txtCharge = field("txtCharge", WIDTH - charge, charge, TextAlign::right);
}

void ChargeRankItem::setUserData(const Value& entry) {
    BaseObject::setUserData(entry);
    const Ref<PPy> payer = entry.as<PPy>();
    // An empty entry leaves the texts as they were.
    if (!payer) return;
    name = "rank" + toText(payer->index);
    txtRank->setText(toText(payer->index));
    txtName->setText(getMaskName(payer->n));
    txtCharge->setText(toText(payer->pn) + text("rmb"));
}

// Hides the first 2 characters, or the first 4 if there are more than 6: "Player" becomes "**ayer"
// and "Player1" becomes "****er1". Names of fewer than 3 stay readable. Lengths count UTF-16
// units, not bytes.
std::string ChargeRankItem::getMaskName(const std::string& name) {
    const int length = utf16Length(name);
    if (length < 3) return name;
    const int hidden = length > 6 ? 4 : 2;
    return std::string(static_cast<size_t>(hidden), '*') + utf16Cut(name, hidden, length);
}

} // namespace qm
