#pragma once
#include "mvc/models/Notices.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class LadderVO;
class MapConfig;
class ModeConfig;
class SchemamapConfig;
class TextButton;
struct LadderRewardVO;

/// What both match screens of the ladder have at the right: the choice of a category, of a mode in it and of a map, as
/// far as the player's points allow them, and the search with its time. "Random" is the first entry of each list.
class LadderMatchPanel : public BaseObject {
public:
    void startMatch(int32_t predictTime); // seconds
    void cancelMatch();
    bool isMatching() const { return matching_; }
    void advance() override;
    void destroy() override;

    /// The modes of a category that are open to the player, after the entry "random".
    List<std::string> fixWeapon(const Ref<SchemamapConfig>& _curr) const;
    /// The categories in `_curr` that are open to the player, after the entry "random".
    List<std::string> fixSchema(const KeyOrder& _curr) const;

    Ref<DropList2> btnMode, btnWeapon, btnMap; // category, mode, map
    Ref<TextButton> btnMatch, btnStop, btnShowScore, btnWeaponUp;
    Ref<TextField> txtModeT, txtWeaponT, txtMapT, txtEstimateT, txtEstimate, txtRealT, txtReal;
    RECORD(LadderMatchPanel, (BaseObject),
           (btnMode, btnWeapon, btnMap, btnMatch, btnStop, btnShowScore, btnWeaponUp, txtModeT, txtWeaponT, txtMapT,
            txtEstimateT, txtEstimate, txtRealT, txtReal))

    /// What the lists showed when a panel of the same kind was last closed; "" if none was.
    struct Last {
        std::string _lastMode, _lastWeapon, _lastMap;
    };

protected:
    struct Events {
        const char *match, *stop;
    };
    LadderMatchPanel(const Skin& skin, Last& last, Events events)
        : BaseObject(skin, true, true), last_(last), events_(events) {}

    void built() override;
    static std::string TXT_RANDOM(); // the label of the "random" entry

    // --- What may be chosen --------------------------------------------------------------------------------------
    Ref<LadderVO> level() const; // the player's own
    LadderRewardVO tier() const;
    void findAllowed();
    bool isAllowed(const std::string& mode) const;
    void listenToLists();
    void enableLists(bool on);

    // --- The choice ----------------------------------------------------------------------------------------------
    virtual void onCategory() = 0;
    virtual void chosen() {} // called after each choice
    void setCategory(const std::string& label);
    void setMode(const std::string& name);
    void setMaps(const std::string& mapText, bool resetMapArr = true);
    void chooseNoMap();
    int32_t modeId() const, mapId() const; // -1: any
    void send(const char* event, bool withChoice = false);

    Last& last_;
    Ref<SchemamapConfig> category_;
    Ref<ModeConfig> mode_;
    Ref<MapConfig> map_;

    /// Updates the parts of the screen that look different while a search runs.
    virtual void showSearch(bool on) = 0;

private:
    void onMode();
    void onMap();
    void drawMode();
    bool isTooSoon();
    void onMatch();
    void onStop();
    void showTimes();

    Events events_;
    std::vector<Ref<ModeConfig>> modes_; // allowed ones
    List<std::string> allMaps_;          // maps of the allowed modes

    bool matching_ = false;
    int32_t predicted_ = 0, elapsed_ = 0; // seconds
    int64_t counted_ = 0, clicked_ = -1;  // start of the second being counted, and time of the last click; in ms
    ServerWatch server_;
};

} // namespace qm
