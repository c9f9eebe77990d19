#pragma once
#include "mvc/base/ModelAccess.h"
#include "platform/core/Function.h"
#include "platform/core/List.h"

namespace qm {

class BaseObject;
class CharacterVO;
class CommodityVO;
class Question;
class StoreEvent;

/// Buys goods, one purchase at a time: asks how many the player wants or for how long, checks the balance, buys, and
/// offers to play as a newly bought character.
class Purchase : public Object, ModelAccess {
public:
    /// `question`: shared with the owner, so that only one question is open at a time.
    explicit Purchase(const Ref<Question>& question) : question_(question) {}

    /// Opens the desktop lobby's panel, after the player has entered the warehouse's password if need be. `list`: the
    /// player can step through the weapons among these goods in the panel.
    void ask(const Ref<CommodityVO>& goods, bool original, const List<Ref<CommodityVO>>& list = {});
    /// Shows a panel that sends "BUY" and "CANCEL".
    void open(const Ref<BaseObject>& panel);
    void close();

    /// Called after a purchase, with the catalogue's entry and the new item (null for props).
    Function<void(const Ref<CommodityVO>&, const Ref<CommodityVO>&)> onBought;

private:
    void showPanel(const Ref<CommodityVO>& goods, bool original, const List<Ref<CommodityVO>>& list);
    void onBuy(StoreEvent& event);
    void bought(const Ref<CommodityVO>& goods, const Ref<CommodityVO>& item);
    void offerToWear(const Ref<CharacterVO>& character);
    void wear(const Ref<CharacterVO>& character);

    Ref<BaseObject> panel_;
    Ref<Question> question_;
};

} // namespace qm
