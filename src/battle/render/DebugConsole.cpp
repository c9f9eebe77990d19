/*
 * Puts a developers' console on the `Stage`: a log with an input line below it. A key listener on
 * the `Stage` opens and closes it, and Enter sends the typed line either to the console's own
 * commands or to `QMDebugInfo::getDebugInfo`, whose answer goes to the log. The console is a child
 * of the `Stage` only while it is open, so `parent()` doubles as the open flag. Its texts stay in
 * the fields while it is closed.
 */
#include "hub/QMDebugInfo.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/input/KeyCodes.h"
#include "platform/display/tree/Sprite.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"

namespace qm {

namespace {

constexpr int TILDE = 192;
constexpr double LOG_HEIGHT = 300, INPUT_HEIGHT = 28;

class Console : public Sprite {
public:
    Console() : log_(make<TextField>("", TextFormat{.size = 14, .colour = 0xE9EEF3})), input_(make<TextField>()) {
        name = "debugConsole";
        log_->name = "consoleLog";
        log_->setMultiline(true);
        log_->setWordWrap(true);
        log_->setGround(0x0C1015);
        log_->setHeight(LOG_HEIGHT);
        input_->name = "consoleInput";
        input_->setFormat({.size = 16, .colour = 0xFFFFFF});
        input_->setGround(0x283340);
        input_->setHeight(INPUT_HEIGHT);
        input_->setY(LOG_HEIGHT);
        input_->setEditable(true);
        input_->addEventListener("keyDown", bind(this, &Console::onInputKey));
        add(log_);
        add(input_);
    }

    void start(const Ref<Stage>& stage) {
        // Only a weak reference is kept, so the console doesn't keep the `Stage` alive.
        stage_ = stage;
        stage->addEventListener("keyDown", bind(this, &Console::onStageKey));
    }

private:
    void onStageKey(KeyboardEvent& event) {
        // Opening needs Shift. Once the console is open, the key closes it with or without Shift.
        if (event.code != TILDE || !(event.shiftKey || parent())) return; // without Shift the key shows the tactics map
        event.preventDefault();                                           // the focused field doesn't act on the key
        if (parent()) hide();
        else show();
    }

    void show() {
        const Ref<Stage> stage = stage_.lock();
        // The widths are set at each opening, because the `Stage` may have changed its size since
        // the last one.
        log_->setWidth(stage->stageWidth());
        input_->setWidth(stage->stageWidth());
        stage->add(Ref(this));
        stage->setFocus(input_);
    }

    void hide() {
        leaveParent();
        // Without this, the focus would stay on an input field that is no longer shown.
        if (const Ref<Stage> stage = stage_.lock()) stage->setFocus({});
    }

    void onInputKey(KeyboardEvent& event) {
        if (event.code != Keys::ENTER) return;
        // The line has to be read before the field is emptied.
        const std::string line = input_->text();
        input_->setText("");
        write("> " + line);
        // Only the first word is compared, in lower case, so "HELP me" shows the help. The
        // question below gets the line as typed, and there the case counts: "-Render" is not
        // "-render".
        const std::string command = toLower(split(line, " ").front());
        if (command == "quit") hide();
        else if (command == "help") write("help, quit; everything else is a question: -render, -connection, ...");
        else if (auto answer = QMDebugInfo::getDebugInfo(line)) write(*answer);
    }

    void write(const std::string& line) {
        log_->setText(log_->text() + line + "\n");
        log_->setScroll(1);
    }

    WeakRef<Stage> stage_;
    Ref<TextField> log_, input_;
};

} // namespace

void DebugConsole::startOnStage(const Ref<Stage>& stage) { perWorker<Console>().start(stage); }

} // namespace qm
