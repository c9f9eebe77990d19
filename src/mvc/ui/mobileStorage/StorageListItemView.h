/*
 * Declares one row of the storage list: its skin parts, five action buttons and the goods it
 * stands for. StorageListView.cpp names this class as its list's renderer, so a row is created
 * without goods and gets them afterwards through setUserData, which may give it others later.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class PicContainer;
class TextButton;

/// One of the player's goods, with what can be done with it.
class StorageListItemView : public BaseObject {
public:
    StorageListItemView() : BaseObject("ui.mobile.storageItemView", true, true) {}
    void setUserData(const Value& commodity) override;

    Ref<PicContainer> pic;
    Ref<TextField> itemName, itemRelayTime;
    Ref<TextButton> loadBtn, unloadBtn, renewBtn, repairButton, destroyButton;
    Ref<Clip> itemBg;
    RECORD(StorageListItemView, (BaseObject),
           (pic, itemName, itemRelayTime, loadBtn, unloadBtn, renewBtn, repairButton, destroyButton, itemBg))

protected:
    void built() override;

private:
    void showTime();
    void showButtons();
    void onLoad();
    void onUnload();
    void onRepair();
    void onDestroy();

    Ref<CommodityVO> commodity_;
};

} // namespace qm
