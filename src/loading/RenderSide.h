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

    // --- Take the assets of one of the goods from the appearance loader; true on success -------------------------
    // They may throw
    virtual bool parseCharacter(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseWeapon(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseAdornment(const std::string& /*id*/, bool /*force*/) { return false; }
    virtual bool parseBoxWeapon(const std::string& /*id*/, bool /*force*/) { return false; }

    virtual bool holdsMap(const std::string& /*key*/) const { return false; }
};

/// Runs a battle's render side. This interface holds only what the resource loaders and the lobby's models use.
class IRenderThread : public Object {
public:
    bool inBattle = false;                // from the battle's set-up in the logic worker to the battle's end
    bool inBattleWithoutWinLoose = false; // in a battle that isn't decided yet
    /// What the logic worker reads its tables from: a record of XML documents, texts and encoded rows, by table name.
    Value XMLsToLogic;
    /// Queues the assets that the render side needs and starts to load them, unless a load is running already.
    virtual void loadResource(bool /*showProgress*/ = false) {}

    // --- Messages of the servers about a battle ------------------------------------------------------------------
    virtual void sendCmdToLogic(const Ref<LogicCmdBundle>&) {} // sends the bundle at once
    virtual void addOneSerMsg(const Ref<ByteArray>&) {}        // sends a message for the logic worker's next step
    virtual void renamePlayer(int32_t /*bid*/, const std::string& /*name*/) {}
};

/// Where the loaders and models find the render side, which sets both members when it starts. Before that, and in
/// tests, both are placeholders that do nothing.
struct RenderSide {
    Ref<IRenderAssets> assets = make<IRenderAssets>();
    Ref<IRenderThread> thread = make<IRenderThread>();
    static RenderSide& s();
};

} // namespace qm
