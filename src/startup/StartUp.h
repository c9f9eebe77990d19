#pragma once
#include "platform/display/tree/Sprite.h"

namespace qm {

class ResourceDownloadView;
class PackageProgress;

/// What runs first, in every worker. In the primordial one it asks for an update, notes what the page tells
/// (`PreLoader`) and loads the program behind a bar; then it makes `Quillmere` and goes. Settings: "update.url", the
/// version file of the resource package, and "push.key".
class StartUp : public Sprite {
public:
    static void begin(const Ref<Stage>& stage);

    /// A worker that computes a battle has neither stage nor update: it makes the program at once.
    static void beginInBackground();
    /// Whether the runtime, as it names itself ("Linux 11,6,0,0"), is one that the game runs on.
    static bool runtimeServes(std::string_view version);

private:
    // --- The update; what the extension answers ------------------------------------------------------------------
    void checkUpdate();
    void showDownload();
    void hideDownload();
    void centre(); // what shows, on a stage of another size
    void onNoUpdate();
    void onStartUpdate();
    void onProgress(int32_t percent);
    void onUpdateFail();
    void onActivate();

    // --- The facts of this run -----------------------------------------------------------------------------------
    static void noteFacts();
    void readPage();

    // --- The program ---------------------------------------------------------------------------------------------
    void load();
    void onPackageThere();
    void finish();

    Ref<ResourceDownloadView> download_;
    Ref<PackageProgress> progress_;
    bool packageThere_ = false, loading_ = false, finished_ = false;
};

} // namespace qm
