#pragma once
#include "mvc/base/BaseProxy.h"

class StorageRecord;

namespace qm {

class ToolConfig;

/// The player's settings, kept on this device for each account.
class ToolProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "ToolProxy";
    ToolProxy() : BaseProxy(NAME) {}

    Ref<ToolConfig> initData;     // the default settings, from their file
    Ref<ToolConfig> userToolData; // the current settings, shared with a battle; null before the first login

    void getInfo(); // loads the settings once, and applies the sound settings
    void initToolData();
    static void applySound(const ToolConfig& settings);

    // --- Changes go to the storage, and to a running battle ------------------------------------------------------
    void save(const Ref<ToolConfig>& data);
    void saveWithId(int32_t slot, int32_t value); // a slider of the mobile settings, by its id in `KeyCodeUtil`

    // --- Whether activities and the browser hint are shown after the login ---------------------------------------
    bool getShowAct();
    bool getShowBrowserPrompt();
    void saveShowAct(bool flag);
    void saveShowBrowserPrompt(bool flag);

private:
    void load();
    void read(const StorageRecord& stored);
    void write(StorageRecord& stored) const;
};

} // namespace qm
