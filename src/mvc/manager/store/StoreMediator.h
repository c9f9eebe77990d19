#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

class BaseObject;
class CharacterVO;
class CommodityVO;
class Question;
class StoreEvent;

/// Sells what the open store offers: asks for how long, tests the balance, buys, and offers to wear a new character.
class StoreMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "StoreMediator";
    StoreMediator();

    std::vector<std::string> listNotificationInterests() override;
    void handleNotification(const Notification& notification) override;
    void onRegister() override;
    void onRemove() override;

private:
    void initStore();

    void onRequest(StoreEvent& event);
    void openDesktopPanel(const Ref<StoreEvent>& request);
    void openPanel(const Ref<BaseObject>& panel);
    void closePanel();

    void onBuy(StoreEvent& event);
    void onBought(const Ref<CommodityVO>& goods, const Ref<CommodityVO>& item);
    void offerToWear(const Ref<CharacterVO>& character);
    void wear(const Ref<CharacterVO>& character);

    bool open_ = false;
    Ref<BaseObject> panel_;
    Ref<Question> question_;
};

} // namespace qm
