/*
 * Checks how models, textures and animations get from loaded packages to the logic worker. The
 * fixture registers goods in the configuration, load() puts matching members into a package in
 * memory, and the tests then ask the assets manager to parse them. No real worker listens:
 * bundles() empties the queue to it, and sent() turns the commands into short texts. Since both
 * take away what they return, each check sees only what was sent since the one before.
 */
#include "battle/protocol/LogicCtrlCmdData.h"
#include "battle/protocol/RenderCtrlCmdData.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "config/AnimConfig.h"
#include "config/PropConfig.h"
#include "loading/LoadManager.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/AnimVO.h"
#include "platform/display/skin/Symbols.h"
#include "platform/render/TextureResource.h"
#include "PlayedBattle.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

/// Goods come out of packages and go to the logic worker, which the test plays.
struct Packages : PlayedBattle {
    Packages() {
        // The two weapons share shape and animation and differ in their name, hence only in the
        // texture they need.
        for (auto [id, name] : {std::pair{11, "ya"}, {12, "yb"}}) {
            auto weapon = make<WeaponVO>();
            weapon->id = id;
            weapon->name = name;
            weapon->mc = "shape";
            weapon->fpAnim = weapon->tpAnim = "bq";
            PropConfig::instance().weapons.push(toText(id), weapon);
        }
        auto character = make<CharacterVO>();
        character->id = 21;
        character->name = "cha";
        PropConfig::instance().characters.push("21", character);
        for (const char* name : {"bq", "tpUpAnim1_bq"}) {
            auto row = make<AnimVO>(Xml::parse("<a value='" + std::string(name) + "' reel='bq'/>"));
            AnimConfig::s().anims.push(name, row);
        }
        assets().setAchiLoader(LoadManager::createLoader("packages"));
        // Throws away what the start itself has sent.
        bundles();
    }
    static QMRenderAssetsManager& assets() { return QMRenderAssetsManager::instance(); }

    // Each member holds "bytes of" and its name, so a test can tell which one arrived. The package
    // is named after the first member, so the list must not be empty.
    void load(const std::vector<std::string>& members) {
        SymbolMap symbols;
        for (const std::string& member : members) symbols[member] = make<ByteArray>("bytes of " + member);
        bool done = false;
        Symbols::instance().load(members.front(), Bundle::write(symbols), [&done](bool) { done = true; });
        // Loading finishes in a later turn of the clock, and the bound keeps a failed load from
        // hanging the test.
        for (int i = 0; i < 1000 && !done; ++i) clock.advance(1);
        ASSERT_TRUE(done);
    }
    void loadCharacter(const std::vector<std::string>& sides) {
        std::vector<std::string> members;
        for (const std::string& side : sides) {
            // Six members per side; for "ct" they run from cha_ct_fp1 to cha_material_ct_tp_cha.
            for (const char* part : {"_fp1", "_fp2", "_tp_up", "_tp_low"}) members.push_back("cha_" + side + part);
            for (const char* part : {"_fp_", "_tp_"}) members.push_back("cha_material_" + side + part + "cha");
        }
        load(members);
    }

    /// What has gone to the logic worker.
    std::vector<Ref<LogicCtrlCmd>> bundles() {
        std::vector<Ref<LogicCtrlCmd>> all;
        while (const Ref<LogicCmdBundle> next = bundle())
            for (const Ref<LogicCtrlCmd>& command : next->ctrlCmds.items()) all.push_back(command);
        return all;
    }
    std::vector<std::string> sent() {
        std::vector<std::string> all;
        for (const Ref<LogicCtrlCmd>& command : bundles()) {
            // An animation reads "10 bq", a weapon with both models "11 models", and one whose
            // models went out earlier just "11".
            std::string line = toText(command->type);
            if (auto animation = command->data.as<AnimationData>()) line += " " + animation->name;
            if (auto weapon = command->data.as<WeaponModelData>())
                line += weapon->fpModel && weapon->tpModel ? " models" : "";
            all.push_back(line);
        }
        return all;
    }
};

TEST_F(Packages, AWeaponsModelAndAnimationsAreSentOnce) {
    load({"shape_shape_fp", "shape_shape_tp", "yb_material_yb", "bq_weapon_bq", "bq_fpAnim1_bq", "bq_fpAnim2_bq",
          "bq_tpUpAnim1_bq"});
    EXPECT_FALSE(assets().parseWeapon("99", false)) << "nobody knows it";
    EXPECT_FALSE(assets().parseWeapon("11", false)) << "its texture is missing";
    // The animations do not wait for the texture: they have gone out although the weapon was
    // refused.
    EXPECT_THAT(sent(), ElementsAre("10 bq", "10 fpAnim1_bq", "10 fpAnim2_bq", "10 tpUpAnim1_bq"));
    EXPECT_TRUE(assets().parseWeapon("12", false));
    EXPECT_THAT(sent(), ElementsAre("11 models"));
    load({"ya_material_ya"});
    EXPECT_TRUE(assets().parseWeapon("11", false));
    // The shared shape went with weapon 12, so weapon 11 follows without models. A further call
    // succeeds but sends nothing.
    EXPECT_THAT(sent(), ElementsAre("11"));
    EXPECT_TRUE(assets().parseWeapon("11", false));
    EXPECT_THAT(sent(), IsEmpty());

    // Also forgets what was sent, so the same weapon must bring its models again.
    assets().disposeAll3DResources();
    load({"shape_shape_fp", "shape_shape_tp", "ya_material_ya"});
    EXPECT_TRUE(assets().parseWeapon("11", false));
    EXPECT_EQ(sent().front(), "11 models") << "the next battle has another logic worker";
}

TEST_F(Packages, AnIncompleteCharacterIsNotSent) {
    loadCharacter({"ct"});
    EXPECT_FALSE(assets().parseCharacter("21", false));
    EXPECT_THAT(bundles(), IsEmpty());
    // The failed attempt leaves no entry behind that could block the second one, made when the
    // other side has been loaded.
    EXPECT_FALSE(assets().characterAssets.containsKey("21"));
    loadCharacter({"t"});
    EXPECT_TRUE(assets().parseCharacter("21", false));
    const auto commands = bundles();
    ASSERT_EQ(commands.size(), 1U);
    const auto data = commands.front()->data.as<CharacterModelData>();
    EXPECT_EQ(data->tTpLowModel->toString(), "bytes of cha_t_tp_low");
    // The sides have different textures, and a valid texture has an id other than 0.
    EXPECT_NE(data->ctFpTextureID, data->tFpTextureID);
    EXPECT_NE(data->ctTpTextureID, 0);
}

TEST_F(Packages, DuringABattleGoodsWaitTheirTurn) {
    load({"shape_shape_fp", "shape_shape_tp", "yb_material_yb", "bq_weapon_bq"});
    begin();
    bundles();
    // Succeeds as before, but in a battle the goods are queued, and each call of
    // oneAssetPerFrame() lets one go. The weapon goes ahead of its animation.
    EXPECT_TRUE(assets().parseWeapon("12", false));
    EXPECT_THAT(sent(), IsEmpty());
    assets().oneAssetPerFrame();
    EXPECT_THAT(sent(), ElementsAre("11 models"));
    assets().oneAssetPerFrame();
    EXPECT_THAT(sent(), ElementsAre("10 bq"));
    // The queue is empty by now, and the call must put up with that.
    assets().oneAssetPerFrame();
}

TEST_F(Packages, DrawsWhatTheLogicWorkerAsksFor) {
    begin();
    int32_t sync = 0;
    // Plays the worker's request and returns the texture id from the reply with the same bid, or
    // -1 if none came. The reply is looked for only after a frame and two passes.
    const auto ask = [&](int32_t type, int32_t bid = 0) {
        BitmapTextureUploadData request;
        request.type = type;
        request.bid = bid;
        assets().uploadBitmapTexture(request);
        frame(sync++);
        pass(2);
        for (const Ref<LogicCtrlCmd>& command : bundles())
            if (auto reply = command->data.as<BitmapTextureUploadDataRe>(); reply && reply->bid == bid)
                return reply->textureID;
        return -1;
    };
    const auto isThere = [](int32_t id) { return bool(Registry<TextureResource>::instance().get(id)); };
    const int32_t mask = ask(BitmapTextureUploadData::TYPE_PAINTMASK);
    const int32_t board = ask(BitmapTextureUploadData::TYPE_NAMEBOARD_2, OTHER);
    EXPECT_GT(ask(BitmapTextureUploadData::TYPE_NAMEBOARD_1, 5), 0) << "of nobody";
    // A type nobody knows is still answered, with 0 for no texture; silence would have given -1.
    EXPECT_EQ(ask(17), 0);
    EXPECT_TRUE(isThere(mask) && isThere(board));
    // Gives up the name boards alone; the paint mask has to outlive them.
    assets().disposeNameBoardBitmapTexture();
    EXPECT_TRUE(isThere(mask));
    EXPECT_FALSE(isThere(board));
}

} // namespace
} // namespace qm
