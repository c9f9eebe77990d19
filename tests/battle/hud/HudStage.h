/*
 * Sets up a battle with a real GPU context, texts, tables and packed pictures, so that tests can
 * look at the pixels of the HUD. The constructor fills the shared singletons first and starts the
 * HUD last. A test then calls `enter`, changes the state, lets time pass with `step`, and looks
 * with `picture` or `shot`. Time is the test's own clock, so nothing moves on between steps.
 * Content is found relative to the working directory, and the packed pictures through CONTENT_DIR.
 */
#pragma once
#include "battle/render/manager/OverlayUIManager.h"
#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "config/RoomConfig.h"
#include "constants/OverlayConstants.h"
#include "platform/display/skin/Symbols.h"
#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/gpu/Target.h"
#include "platform/layer2d/Layer2D.h"
#include "platform/render/View3D.h"
#include "tests/battle/render/PlayedBattle.h"
#include "tests/platform/gpu/Pictures.h"
#include "tools/content/Tables.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace qm {

/// The HUD of a battle with its pictures, over a dark ground. The test plays all else: it fills the battle's state and
/// calls the HUD's operations, and `shot` leaves a picture in the folder that SHOTS names.
struct HudStage : PlayedBattle {
    HudStage() {
        Value texts = Value::record();
        for (const auto& [key, text] : tables.texts) texts.set(key, text);
        for (const auto& file : std::filesystem::directory_iterator("content/lang")) addTexts(file.path(), texts);
        LanManager::instance().setText(texts);
        PropConfig::fill(table("props/props"));
        RoomConfig::fill(table("roomConfig"));
        for (const char* package : {"assets_static_atf", "assets_weapon_atf"}) load(package);

        GpuStage& gpu = GpuStage::instance();
        // The GPU stage outlives a single test, so the context is asked for only once and then
        // shared.
        if (!gpu.context()) gpu.requestContext("baseline");
        clock.advance(1);
        QMGameEngine::s().gpuStage = Ref<GpuStage>(&gpu);
        hud().start(stage);
        clock.advance(1);
    }

    static OverlayUIManager& hud() { return OverlayUIManager::instance(); }

    /// Of a kind that `QMBattleInfoManager` names; `room` says more if it is filled before.
    void enter(int32_t battleType = 0, int width = 1280, int height = 720) {
        // The size is settled before the battle begins, so the HUD is laid out for it from the
        // start.
        resize(width, height);
        // A mode that the test has filled before is kept, except for its map, which is replaced in
        // either case.
        if (!room->mode) room->mode = make<RoomSetVO>();
        room->mode->map = RoomConfig::instance().maps.getValue("gongdi");
        begin(BattleInitData::INIT_BATTLE, battleType);
    }
    void resize(int width, int height) {
        stage->resize(width, height);
        render().onResize();
    }

    // 33 ms is about one frame at thirty a second.
    void step(int64_t ms = 33) {
        clock.advance(ms);
        hud().update();
    }

    /// As the player sees it now.
    Bitmap picture() {
        constexpr uint32_t top = 0x2A3440, bottom = 0x14181C;
        const Ref<GpuContext>& context = GpuStage::instance().context();
        // Done for each picture, so the back buffer follows the latest `resize`.
        context->configureBackBuffer(stage->stageWidth(), stage->stageHeight());
        const Ref<Target>& target = context->backPicture();
        {
            // The block ends `into` before the layer draws, so the ground is finished and lies
            // beneath the HUD.
            Quads::Into into(GpuDevice::instance().quads(), target);
            Quad ground = Quad::of({0, 0, double(target->width()), double(target->height())});
            // The first two corners get the lighter colour and the other two the darker one, which
            // gives a gradient from top to bottom.
            for (size_t i = 0; i < 4; ++i) ground.corners[i].tint = Tint::of(i < 2 ? top : bottom);
            GpuDevice::instance().quads().add({}, ground);
        }
        hud().layer()->nextFrame();
        Bitmap picture(target->width(), target->height());
        GpuDevice::instance().read(*target, picture);
        return picture;
    }
    void shot(const std::string& name) {
        const char* folder = std::getenv("SHOTS");
        // Without SHOTS nothing is drawn or written, and the test runs on. The folder must exist
        // already, since opening the stream does not create it.
        if (!folder) return;
        const Ref<ByteArray> png = pngOf(picture());
        std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary)
            .write(reinterpret_cast<const char*>(png->data()), png->length());
    }

    Tables tables{"content/tables"};

private:
    // Each line is split at its first " = ", so "a = b = c" gives the key "a" and the text "b =
    // c". Lines without one are skipped.
    static void addTexts(const std::filesystem::path& file, Value& texts) {
        std::ifstream in(file);
        for (std::string line; std::getline(in, line);)
            if (const size_t at = line.find(" = "); at != std::string::npos)
                texts.set(line.substr(0, at), line.substr(at + 3));
    }
    // The tables are pugixml trees while the configurations take an `Xml`, so the tree goes
    // through text. The raw format adds no indentation or line breaks.
    Xml table(const std::string& path) {
        std::ostringstream text;
        tables.root(path).print(text, "", pugi::format_raw);
        return Xml::parse(text.str());
    }
    /// Out of the packed content.
    void load(const std::string& package) {
        namespace fs = std::filesystem;
        for (const auto& file :
             fs::directory_iterator(fs::path(std::getenv("CONTENT_DIR")) / "mobile/tempResource1/assets/effect")) {
            // The dot belongs to the test: without it a longer package name with the same
            // beginning would match too. The first file that fits is used.
            if (!file.path().filename().string().starts_with(package + ".")) continue;
            std::ifstream in(file.path(), std::ios::binary);
            const std::string bytes{std::istreambuf_iterator<char>(in), {}};
            bool done = false;
            Symbols::instance().load(package, make<ByteArray>(std::string_view(bytes)), [&done](bool) { done = true; });
            // Loading ends in a callback, so both clocks have to run: the test's clock advances,
            // and the real sleep gives other threads time. This goes on for at most 5000 rounds.
            for (int i = 0; i < 5000 && !done; ++i) {
                clock.advance(1);
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            }
            return;
        }
        ADD_FAILURE() << "no package " << package;
    }
};

} // namespace qm
