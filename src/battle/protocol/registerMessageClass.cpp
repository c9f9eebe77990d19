/*
 * Gives the message classes their full names in the worker's alias table and sets up their record
 * tables. A full name is a package prefix followed by the name from the class's own description.
 * Since the two workers know a class by this name, registration has to come before the first
 * message in each of them, and changing a prefix on one side alone would break the exchange.
 */
#include "battle/protocol/registerMessageClass.h"

#include "battle/protocol/LogicCmdBundle.h"
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/RenderCtrlCmd.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "platform/data/Aliases.h"

namespace qm {

// The fold over the comma operator registers the classes one by one, from left to right. Nothing
// is put between prefix and name, so `package` must end in a dot: "quillmere.battle.render.cmd."
// and a described name of NetCmd give "quillmere.battle.render.cmd.NetCmd".
template <class... Classes>
static void add(const std::string& package) {
    (aliases().add<Classes>(package + std::string(Classes::describe().name)), ...);
}

void registerMessageClass() {
    // The package cannot be told from the class name: LogicCmdBundle belongs to the render
    // package, while RenderCtrlCmd belongs to the logic one.
    add<LogicCmdBundle, LogicCtrlCmd, NetCmd, UserCmd>("quillmere.battle.render.cmd.");
    add<ServerConfigData, VersionConfigData, PropConfigData, AnimConfigData, MonsterConfigData, RoomConfigData,
        ChallengeConfigData, PaintConfigData, VipConfigData, MapWayPointConfigData, BoxWeaponConfigData, LanguageData,
        GameBoxConfigData, CharacterModelData, AnimationData, WeaponModelData, AdornmentModelData, MonsterModelData,
        MonsterAnimationData, EvilModelData, EvilAnimationData, EffectModelData, EffectATFData, BoxWeaponModelData,
        MapInitData, SkyboxInitData, BitmapTextureUploadDataRe, HostIDData, RenderModeData, ServerTimeData,
        PlatformData, ToolConfigData, FullScreenData, ResizeData, SoundStopData, BattleInitData, AddPlayerData,
        RemovePlayerData, ChgWpPackData, CanChgWpPackData, PullBackData, AddDebugPlayerData>(
        "quillmere.battle.render.cmd.data.");
    // The call in which a class is listed decides its package. DollModelData stands among the
    // render data in the tables below, yet gets its name here.
    add<DollModelData, RenderCtrlCmd, ThrowErrorData, BitmapTextureUploadData, GeometryUploadData,
        ParticleSystemUploadData, ProgramUploadData, VertexUpdateData, SoundLoadData, MapUploadData, MapDisposeData,
        EvilDisposeData, MonsterDisposeData>("quillmere.battle.logic.cmd.");
}

// A table alone registers no name: DiscardedWeaponData and DebugInfoData have one but are not
// passed to `add`. A class that needs both must be entered in both places.
RECORD_TABLE(LogicCmdBundle)
RECORD_TABLE(LogicCtrlCmd)
RECORD_TABLE(NetCmd)
RECORD_TABLE(UserCmd)
RECORD_TABLE(ServerConfigData)
RECORD_TABLE(VersionConfigData)
RECORD_TABLE(PropConfigData)
RECORD_TABLE(AnimConfigData)
RECORD_TABLE(MonsterConfigData)
RECORD_TABLE(RoomConfigData)
RECORD_TABLE(ChallengeConfigData)
RECORD_TABLE(PaintConfigData)
RECORD_TABLE(VipConfigData)
RECORD_TABLE(MapWayPointConfigData)
RECORD_TABLE(BoxWeaponConfigData)
RECORD_TABLE(LanguageData)
RECORD_TABLE(GameBoxConfigData)
RECORD_TABLE(CharacterModelData)
RECORD_TABLE(AnimationData)
RECORD_TABLE(WeaponModelData)
RECORD_TABLE(AdornmentModelData)
RECORD_TABLE(MonsterModelData)
RECORD_TABLE(MonsterAnimationData)
RECORD_TABLE(EvilModelData)
RECORD_TABLE(EvilAnimationData)
RECORD_TABLE(EffectModelData)
RECORD_TABLE(EffectATFData)
RECORD_TABLE(DollModelData)
RECORD_TABLE(BoxWeaponModelData)
RECORD_TABLE(MapInitData)
RECORD_TABLE(SkyboxInitData)
RECORD_TABLE(BitmapTextureUploadDataRe)
RECORD_TABLE(HostIDData)
RECORD_TABLE(RenderModeData)
RECORD_TABLE(ServerTimeData)
RECORD_TABLE(PlatformData)
RECORD_TABLE(ToolConfigData)
RECORD_TABLE(FullScreenData)
RECORD_TABLE(ResizeData)
RECORD_TABLE(SoundStopData)
RECORD_TABLE(BattleInitData)
RECORD_TABLE(AddPlayerData)
RECORD_TABLE(RemovePlayerData)
RECORD_TABLE(ChgWpPackData)
RECORD_TABLE(CanChgWpPackData)
RECORD_TABLE(PullBackData)
RECORD_TABLE(AddDebugPlayerData)
RECORD_TABLE(DiscardedWeaponData)
RECORD_TABLE(DebugInfoData)
RECORD_TABLE(RenderCtrlCmd)
RECORD_TABLE(ThrowErrorData)
RECORD_TABLE(BitmapTextureUploadData)
RECORD_TABLE(GeometryUploadData)
RECORD_TABLE(ParticleSystemUploadData)
RECORD_TABLE(ProgramUploadData)
RECORD_TABLE(VertexUpdateData)
RECORD_TABLE(SoundLoadData)
RECORD_TABLE(MapUploadData)
RECORD_TABLE(MapDisposeData)
RECORD_TABLE(EvilDisposeData)
RECORD_TABLE(MonsterDisposeData)

} // namespace qm
