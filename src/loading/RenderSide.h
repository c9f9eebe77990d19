#pragma once
#include "platform/core/ByteArray.h"
#include "platform/core/Value.h"

namespace qm {

class BulkLoader;
struct LogicCmdBundle;

/// The store of 3D assets, as seen by the code that loads them. It finds the loaders' items by their ids.
class IRenderAssets : public Object {
public:
    virtual void setLoader(const Ref<BulkLoader>&) {} // for assets that all battles share
    virtual void setAnimLoader(const Ref<BulkLoader>&) {}
    virtual void setAchiLoader(const Ref<BulkLoader>&) {}
    virtual void setMapLoader(const Ref<BulkLoader>&) {}
    virtual void setSkyboxLoader(const Ref<BulkLoader>&) {}
    virtual void setMonsterLoader(const Ref<BulkLoader>&) {}
    virtual void setEvilLoader(const Ref<BulkLoader>&) {}
    virtual void setUiLoader(const Ref<BulkLoader>&) {}

    // --- From the shared loader, once a run ----------------------------------------------------------------------
    virtual void parseDoll() {}
    virtual void parseEffectModels() {}
    virtual void parseEffectTextures() {}
    virtual bool parseShowAnimations() { return false; } // for previews
    /// Reads the battles' animations from the animation loader.
    virtual void parseAnimations() {}

    // --- One of the goods from the appearance loader; true when it was taken -------------------------------------
    // They may throw
    virtual bool parseCharacter(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseWeapon(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseAdornment(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseBoxWeapon(const std::string& /*id*/, bool /*force*/) { return false; }

    virtual bool holdsMap(const std::string& /*key*/) const { return false; }
};

/// Runs a battle's render side. This is as much of it as its loaders and the lobby's models see.
class IRenderThread : public Object {
public:
    bool inBattle = false;                // from the logic worker's first word to the end of the battle
    bool inBattleWithoutWinLoose = false; // in a battle that isn't decided yet
    /// A record of all that the logic worker reads its tables from: documents, texts and row files, by table.
    Value XMLsToLogic;
    /// Moves the ids that the render side wants to those that are to be loaded, and starts loading when none runs.
    virtual void loadResource(bool /*showProgress*/ = false) {}

    // --- What the servers say of a battle ------------------------------------------------------------------------
    virtual void sendCmdToLogic(const Ref<LogicCmdBundle>&) {} // at once
    virtual void addOneSerMsg(const Ref<ByteArray>&) {}        // with the next step: a message of the battle's server
    virtual void renamePlayer(int32_t /*bid*/, const std::string& /*name*/) {}
};

/// The render side puts itself in here when it starts. Before that, and in tests, these do nothing.
struct RenderSide {
    Ref<IRenderAssets> assets = make<IRenderAssets>();
    Ref<IRenderThread> thread = make<IRenderThread>();
    static RenderSide& s();
};

} // namespace qm
