#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class MapConfig;
class ModeConfig;
class PicContainer;
class PlayerBattleVO;
class RoomSetVO;
class RoomVO;
class TextButton;

/// The room's settings, and buttons for what the player can do in it.
class RoomLeftView : public BaseObject {
public:
    explicit RoomLeftView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(const Ref<RoomVO>& room);
    void setMap(const Ref<RoomSetVO>& mode); // shows the changed settings
    void setSelf(const Ref<PlayerBattleVO>& entry);
    void setChannelName(const std::string& name);

    // --- The action button: gets ready or withdraws, or starts or joins the battle -------------------------------
    void setReadyStatus();
    void setGameBtnTitle();

    Ref<TextField> channelName, roomNum, changeMapTip, gameModel, gameWeapon, gameTarget;
    Ref<PicContainer> roomPicContainer; // a tap by the host switches the map
    Ref<TextButton> createButton, enterButton, quickEnterButton;
    RECORD(RoomLeftView, (BaseObject),
           (channelName, roomNum, changeMapTip, gameModel, gameWeapon, gameTarget, roomPicContainer, createButton,
            enterButton, quickEnterButton))

protected:
    void built() override;

private:
    void setAction(std::string_view key);
    void onAction();
    void onMap();

    Ref<RoomVO> room_;
    Ref<PlayerBattleVO> self_;
    Ref<MapConfig> map_;
    Ref<ModeConfig> mode_;
    std::string action_; // language key of the action button's label
};

} // namespace qm
