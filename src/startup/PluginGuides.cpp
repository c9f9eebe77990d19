/*
 * Shows a page of help in place of the game. The base class puts up a waiting text as soon as it
 * is on the stage and calls begin(), where each guide writes its text and loads its pictures; a
 * picture that arrives replaces the text or becomes buttons. Both guides leave negative numbers in
 * the local record "pluginupdate", from which a later start of the program can tell that a guide
 * was shown.
 */
#include "startup/PluginGuides.h"

#include "constants/LanguageConstants.h"
#include "hub/PreLoader.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "platform/loop/Clock.h"
#include "platform/services/Calendar.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/PageBridge.h"
#include "platform/services/UrlLoader.h"
#include "startup/LoaderParameters.h"
#include "util/JavaScriptManager.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

// --- What both have ----------------------------------------------------------------------------------------------

PluginGuide::PluginGuide() : waiting_(make<TextField>("", TextFormat{.size = 24, .colour = 0x999999, .bold = true})) {
    waiting_->name = "txtWait";
    waiting_->setMultiline(true);
    waiting_->setAutoSize(AutoSize::centre);
}

void PluginGuide::onStage(Stage&) {
    // Being put on the stage again must not add the text a second time or repeat begin() with its
    // counting and loading.
    if (std::exchange(begun_, true)) return;
    add(waiting_);
    place([this](double width, double height) {
        waiting_->setPosition((width - waiting_->width()) / 2, (height - waiting_->height()) / 2);
    });
    begin();
}

// Needs the stage, so it can be called from begin() on but not from a constructor. Each call adds
// one more resize listener, which stays; once the guide has left the stage, the check inside makes
// it do nothing.
void PluginGuide::place(Function<void(double, double)> put) {
    auto now = guarded(this, [this, put] {
        if (stage()) put(stage()->stageWidth(), stage()->stageHeight());
    });
    stage()->addEventListener("resize", now);
    Function<void()> atOnce = now;
    atOnce();
}

void PluginGuide::write(const std::string& text) {
    waiting_->setText(waiting_->text() + text);
    // Longer text has another size, so it is centred anew; place() would do that only at the next
    // resize.
    waiting_->setPosition((stage()->stageWidth() - waiting_->width()) / 2,
                          (stage()->stageHeight() - waiting_->height()) / 2);
}

void PluginGuide::load(const std::string& file, Function<void(const Ref<Bitmap>&)> done) {
    auto loader = make<UrlLoader>();
    loader->addEventListener(UrlLoader::COMPLETE, guarded(this, [done](Event& event) {
                                 Pixels pixels = decodePixels(event.target.as<UrlLoader>()->data()->view());
                                 // Pixels without a width count as not loaded: done isn't called
                                 // and the waiting text stays.
                                 if (pixels.width > 0) done(make<Bitmap>(std::move(pixels)));
                             }));
    // The root must bring its own slash at the end. If it is absent or no web address, only the
    // relative path "assets/updatePlugin/..." is left.
    loader->load(LoaderParameters::address("resbackup") + "assets/updatePlugin/" + file);
}

void PluginGuide::showPage(const Ref<Bitmap>& page) {
    waiting_->leaveParent();
    auto picture = make<Picture>(page);
    // At the bottom, because the buttons are loaded separately and may be there before the page.
    addAt(picture, 0);
    place([picture](double width, double height) {
        picture->setPosition((width - picture->width()) / 2, (height - picture->height()) / 2);
    });
}

// --- A runtime that is too old -----------------------------------------------------------------------------------

void PluginUpdateGuide::begin() {
    recommendBrowser();
    // Before the waiting text is written, since write() appends: the line about the browser comes
    // first.
    if (PreLoader::s().sharedState) countShowing();
    write(LanguageConstants::getText(LanguageConstants::KEY_Wait));
    load("guide.jpg", [this](const Ref<Bitmap>& page) { showPage(page); });
    load("button.png", [this](const Ref<Bitmap>& face) { addButtons(face); });
}

void PluginUpdateGuide::recommendBrowser() {
    const std::string agent = PageBridge::call("window.navigator.userAgent.toString").toText();
    if (agent.empty()) return RuntimeDataCollector::count(Code::EXTERNAL_INTERFACE_ERROR, PreLoader::s().InnerSID);
    // The first name found decides: browsers carry each other's.
    constexpr std::pair<std::string_view, bool> browsers[] = {
        {"Safari", false}, {"Firefox", true}, {"Chrome", false}, {"MSIE", true}};
    // An agent with both "Chrome" and "Safari" stops at "Safari" and gets the alert; one with
    // "Firefox" but no "Safari" returns without it. An agent with none of the names gets the
    // alert, too.
    for (auto [name, serves] : browsers) {
        if (agent.find(name) == std::string::npos) continue;
        if (serves) return;
        break;
    }
    JavaScriptManager::call("alert", LanguageConstants::getText(LanguageConstants::KEY_RecommendedBrowser));
}

/// Counts below 0 how often it was shown; 1 since a start that went well.
void PluginUpdateGuide::countShowing() {
    auto record = LocalStorage::open("pluginupdate");
    const int32_t shown = record->get("vercheck").toInt32();
    // The first showing finds no entry and stores -1; the second finds -1, stores -2 and also
    // writes the line below. A 1 left by a successful start is kept, so later showings aren't
    // counted.
    if (!record->has("vercheck") || shown < 0) {
        record->set("vercheck", shown - 1);
        record->flush();
    }
    if (shown < 0) write(LanguageConstants::getText(LanguageConstants::KEY_RecommendedBrowser) + "\n");
    record->close();
}

void PluginUpdateGuide::addButtons(const Ref<Bitmap>& face) {
    const Calendar today = Calendar::local(double(Clock::wallMs()));
    // Taken when the buttons are made: a click after midnight still counts for this day.
    const std::string day = PreLoader::s().InnerSID + "." + toText(today.month) + "." + toText(today.day);
    constexpr std::pair<const char*, double> buttons[] = {{"ax", 104}, {"pl", 163}}; // and how far below the middle
    for (auto [name, below] : buttons) {
        auto button = make<Sprite>();
        button->name = name;
        button->graphics().fill(face);
        button->graphics().rect({0, 0, 105, 24});
        button->addEventListener(
            "click", [key = day + "." + name] { RuntimeDataCollector::count(Code::DOWNLOAD_PLUGINPLAYER, key); });
        add(button);
        place([button, down = below](double width, double height) {
            // On a stage of 1000 x 600 both buttons stand at x 337, "ax" at y 404 and "pl" at 463.
            button->setPosition(width / 2 - 163, height / 2 + down);
        });
    }
}

// --- The hardware's help is off ----------------------------------------------------------------------------------

void PluginSetGuide::begin() {
    if (PreLoader::s().sharedState) {
        auto record = LocalStorage::open("pluginupdate");
        // Written only when absent, so a 1 from a successful start isn't turned back and the same
        // player isn't counted twice.
        if (!record->has("hwcheck")) {
            record->set("hwcheck", -1);
            record->flush();
        }
        record->close();
    }
    write("loading...");
    load("HWguide.jpg", [this](const Ref<Bitmap>& page) { showPage(page); });
}

} // namespace qm
