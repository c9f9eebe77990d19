#pragma once
#include "battle/render/hud/OverlayUIItem.h"
#include "battle/render/hud/PictureSet.h"

#include <array>
#include <map>

namespace qm {

class PlayerListItem2;
class QMBattleInfoManager;
class QMRenderPlayer;
class RoomVO;

/// All players with their kills and deaths, in the middle of the view while the player asks for it. Two halves, the
/// local player's team above; or one list where nobody's team counts.
class PlayerListView3D2 : public OverlayUIItem {
public:
    explicit PlayerListView3D2(int32_t totalTeams = 2, int32_t maxPlayerCount = 12);

    void initResource() override;
    void start() override;
    void resize() override;
    void update() override;
    void render() override;

    static bool isOpen(); // whether the battle's list shows; items that would cover it fade then

    virtual void updatePlayers(); // reads all players anew
    void updateFPS(int32_t fps);
    using Items = std::vector<Ref<PlayerListItem2>>;
    const Items& usedItems(size_t half) const { return _usedItems.at(half); } // the rows of a half, from the top

    // --- Competition only ----------------------------------------------------------------------------------------
    virtual void updateRaceEliminate(int32_t /*bid*/) {}
    virtual void setAlwaysShow(bool /*on*/) {}

protected:
    // --- What makes each kind of battle's list -------------------------------------------------------------------
    virtual Ref<PlayerListItem2> makeItem() const;
    virtual void initInfoText(double x, double y); // adds the texts below the title, among them the frame rate
    virtual std::string channelText() const;
    std::string infectedChannelText() const; // for infection and survival, whose channels have numbers, not names
    virtual void initHeader(double x, double y);
    virtual void renderBg();
    virtual void passPlayerToItem(const QMRenderPlayer& player, PlayerListItem2& item, const Ref<Image2D>& aceImage,
                                  bool isLocal);

    // --- For them ------------------------------------------------------------------------------------------------
    static const QMBattleInfoManager& battle();
    static Ref<RoomVO> room(); // may be empty
    static std::string lan(std::string_view key);
    static Ref<Image2D> picture(const std::string& name);
    double left() const { return -_width / 2; }
    double top() const { return -_height / 2; }
    void setIcon(const std::string& name); // sets the mode's icon and its caption
    void addInfo(const std::string& text, double x, double y);
    void addRoomName(double x, double y);
    void addFps(double x, double y);
    enum class Align { left, middle };
    void addHeading(const std::string& text, double x, double y, Align align = Align::left);
    void addStripes(int32_t count);

    const int32_t _totalTeams, MAX_PLAYER_COUNT;
    static constexpr int32_t MAX_PLAYER_HALF_COUNT = 6;
    static constexpr uint32_t _infoColor = 0xC3BCB8, _headerColor = 0xFFEBC0, _color = 0xC3BCB8, _selfColor = 0xFFFF00;
    static constexpr double _infoSize = 16, _headerSize = 14;

    Ref<Image2D> _bgImage, _borderImage, _iconImage, _iconTextImage;
    Ref<QuadBatch> _imagesQuadBatch, _textsQuadBatch; // pictures and texts of the rows
    bool _needRenderBg = true;

private:
    Items& half(int32_t team);
    size_t halfSize() const;
    Ref<PlayerListItem2> takeItem(const std::string& key, const QMRenderPlayer& player);
    void fill(PlayerListItem2& item, const QMRenderPlayer& player);
    void updateLocalPlayer(const QMRenderPlayer& player);
    void updateListed();
    void addOthers();
    void sortAndNumber(Items& items) const;
    Ref<Image2D> aceOf(const QMRenderPlayer& player) const;
    void placeTitles();

    double _width = 0, _height = 0; // of the background
    Ref<Image2D> _itemBgImage, _itemBgSelfImage, _ctTitleImage, _tTitleImage;
    Ref<Image2D> _deadIconImage, _revengeImage, _aceGoldIconImage, _aceGrayIconImage;
    PictureSet _vipIconImages, _ladderIconImages, _rankIconImages;
    Ref<BitmapText> _fps;

    std::array<Items, 2> _usedItems;                              // the rows of both halves, in their order
    std::map<std::string, Ref<PlayerListItem2>> _dictPlayerItems; // by relay address; "localplayer" for the local one
    Items _usableItems;
    Ref<PlayerListItem2> _localPlayerItem;
    int32_t _localTeamId = -1; // the team in the upper half; -1 before the first reading
    int32_t curNum = 10;       // frames since the players were read
};

} // namespace qm
