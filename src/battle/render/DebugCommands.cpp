// What developers' commands do on the render side.
#include "battle/protocol/QMDebugInfoHandler.h"
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/OverlayUIManager.h"
#include "battle/render/manager/QMBattleUIManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/QMDebugText.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

namespace {

/// Writes a system message into the battle chat.
void tell(const std::string& line) {
    // The render thread is looked up anew for each line, because `tell` is also handed out as a
    // plain function pointer in `showInChat` and has nowhere to keep it.
    const Ref<QMRenderThread>& render = QMThreadProxy::instance().renderThread();
    constexpr int32_t system = 5;
    if (render->inBattle) render->uiManager->updateChatView(line, system, QMGameEngine::s().chaPlayer->name);
}

void showHud(bool on) {
    if (on) OverlayUIManager::instance().show();
    else OverlayUIManager::instance().hide();
}
void showInChat(bool on) {
    QMDebugText& text = *QMGameEngine::s().debugText;
    // The text that is there at this moment goes to the chat first. After that, `echo` gives
    // `debugText` the way into the chat.
    if (on) tell(text.text());
    text.echo = &tell;
    text.showInChat = on;
}

// One on/off command. `set` is a plain function pointer, so an entry in the table may be a
// function or a lambda without captures.
struct Switch {
    std::string_view command;
    void (*set)(bool on);
};
constexpr Switch switches[] = {
    {"uishow", showHud},
    {"uicanshow", [](bool on) { OverlayUIManager::instance().canShow(on); }},
    {"showinchat", showInChat},
};

} // namespace

// "battleserver" takes no parameter and is therefore tested before the check for exactly one
// "true" or "false". With `info` "uishow" and `paras` {"true"}, the loop calls `showHud(true)`.
void QMDebugInfoHandler::handleDebugInfoInRender(const std::string& info, const std::vector<std::string>& paras) {
    if (info == "battleserver") return tell(toText(QMGameEngine::s().battleServerID));
    if (paras.size() != 1 || (paras[0] != "true" && paras[0] != "false")) return;
    for (const Switch& entry : switches)
        if (info == entry.command) entry.set(paras[0] == "true");
}

} // namespace qm
