/*
 * Answers developers' queries about the state of the render side as text. `getDebugInfo()` tries
 * three kinds in turn: fixed questions that must match exactly, questions followed by a number,
 * and "-debuginfo", which passes a command on to the render thread. The first two are tables of
 * texts and functions, so a new query takes one more row. An empty result means that there is no
 * answer, and the console then writes none.
 */
#include "hub/QMDebugInfo.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "loading/Mesh3DLoadThread.h"
#include "platform/core/Text.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/Clock.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

using Answer = std::optional<std::string>;

// Needs the render thread to exist already: the reference is taken without a check.
QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
Mesh3DLoadThread& loader() { return Mesh3DLoadThread::instance(); }
std::string yesNo(bool on) { return on ? "true" : "false"; }

// The stage, its context and the driver's text are tested in this order, since each is reached
// through the one before. If one is lacking there is no answer, rather than an empty one.
Answer driver() {
    const Ref<GpuStage>& gpu = QMGameEngine::s().gpuStage;
    if (!gpu || !gpu->context() || gpu->context()->driverText().empty()) return {};
    return gpu->context()->driverText();
}

// A blank precedes each id, so the list also begins with one. Without ids the result is an empty
// text, which still counts as an answer.
std::string listed(const Mesh3DLoadThread::Ids& ids) {
    std::string all;
    for (const std::string& id : ids) all += " " + id;
    return all;
}

// May be null, so the two functions below show 0 in place of the session's values.
Ref<ZGameSession> session() { return ZNetManager::instance().gameSession(); }
std::string lastStatusUnit() {
    return "send: " + toText(session() ? session()->lastSendBcTime : 0) + " now: " + toText(Clock::runtimeMs());
}
std::string broadcastBytes() {
    return "su: " + toText(session() ? session()->broadcastSULength : 0) +
           " rpc: " + toText(session() ? session()->broadcastRPCLength : 0);
}

// The answer is a function, so its value is read when the question is asked and not when the table
// is built.
struct Question {
    std::string_view text;
    Answer (*answer)();
};
constexpr Question questions[] = {
    {"-render", driver},
    {"-browser", []() -> Answer { return PreLoader::s().userAgent; }},
    {"-os", []() -> Answer { return PreLoader::s().osVersion; }},
    {"-servertime", []() -> Answer { return "last rtt" + toText(QMGameEngine::s().lastRtt); }},
    {"-achirunning", []() -> Answer { return "Achi running: " + yesNo(loader().isRunningAchi()); }},
    {"-animrunning", []() -> Answer { return "Achi running: " + yesNo(loader().isRunningAnim()); }},
    {"-normalrunning", []() -> Answer { return "Achi running: " + yesNo(loader().isRunningNormal()); }},
    {"-maprunning", []() -> Answer { return "Achi running: " + yesNo(loader().isRunningMap()); }},
    {"-skyboxrunning", []() -> Answer { return "Achi running: " + yesNo(loader().isRunningSkybox()); }},
    {"-animresourceready", []() -> Answer { return "animresourceready: " + yesNo(render().animationResourceReady); }},
    {"-achiloadcount",
     []() -> Answer {
         return "Achi load count: " + toText(loader().achiLoadcount()) +
                ", error count: " + toText(loader().loadAchiErrorCount());
     }},
    {"-isinbattle", []() -> Answer { return "Is in battle: " + yesNo(render().inBattle); }},
    {"-tobeloadmesh3dall", []() -> Answer { return listed(loader().toBeLoadedMesh3Ds); }},
    {"-loadedmesh3dall", []() -> Answer { return listed(loader().loadedMesh3Ds); }},
    {"-connection", []() -> Answer { return ZNetManager::instance().getZServerStatus(); }},
    {"-sutime", []() -> Answer { return lastStatusUnit(); }},
    {"-broadcastlength", []() -> Answer { return broadcastBytes(); }},
    {"-renderflag", []() -> Answer { return toText(render().renderFlag()); }},
};

std::string whether(bool there, const std::string& what, const std::string& place) {
    return what + (there ? " is in " : " is not in ") + place + "!";
}

/// A developer's query with a number, such as "-wpasset 12": `text`, a blank and the number, which is `least` or more.
struct NumberQuestion {
    // Only the beginning of the query is compared with this text.
    std::string_view text;
    // A smaller number gets no answer.
    int32_t least;
    std::string (*answer)(const std::string& number);
};
// Some of these texts also begin a fixed question, as "-loadedmesh3d" does with
// "-loadedmesh3dall". The fixed questions are tried first, and a query without a second word is
// passed over here.
constexpr NumberQuestion numberQuestions[] = {
    {"-wpasset", 1,
     [](const std::string& n) {
         return whether(QMRenderAssetsManager::instance().weaponAssets.holdsValue(n), "Asset " + n, "render");
     }},
    {"-chaasset", 1,
     [](const std::string& n) {
         return whether(QMRenderAssetsManager::instance().characterAssets.holdsValue(n), "Asset " + n, "render");
     }},
    {"-loadedmesh3d", 1,
     [](const std::string& n) { return whether(loader().loadedMesh3Ds.contains(n), "Mesh3D " + n, "loadedmesh3d"); }},
    {"-tobeloadmesh3d", 1,
     [](const std::string& n) {
         return whether(loader().toBeLoadedMesh3Ds.contains(n), "Mesh3D " + n, "tobeloadmesh3d");
     }},
    {"-discardedweapon", 0,
     [](const std::string& n) {
         // Outside a battle this call does nothing. The answer only repeats the number and doesn't
         // confirm that the command went out.
         render().discardedWeapons(toInt32(n));
         return "op: " + n;
     }},
};

} // namespace

// Returns the first answer found. A fixed question that matches but has no answer, such as
// "-render" without a GPU context, falls through the later steps and ends without one.
std::optional<std::string> QMDebugInfo::getDebugInfo(const std::string& query) {
    for (const Question& question : questions)
        if (query == question.text)
            if (Answer answer = question.answer()) return answer;

    const std::vector<std::string> words = split(query, " ");
    for (const NumberQuestion& question : numberQuestions) {
        if (!query.starts_with(question.text) || words.size() != 2) continue;
        // The number is turned back into text, because the look-ups go by text ids. "-wpasset 12"
        // gives the words "-wpasset" and "12"; 12 is at least 1, so the id "12" is looked up.
        // "-wpasset 0" is below the limit and the search goes on.
        if (int32_t number = toInt32(words[1]); number >= question.least) return question.answer(toText(number));
    }
    if (query.starts_with("-debuginfo") && words.size() >= 2) {
        // The second word is the command and the rest are its parameters: "-debuginfo uishow true"
        // calls `handleDebugInfo("uishow", {"true"})`. Two words are enough and leave the
        // parameters empty.
        render().handleDebugInfo(words[1], {words.begin() + 2, words.end()});
        // A blank, not an empty result, tells the caller that the query was recognised. It is
        // returned outside a battle too, where the command is ignored.
        return " ";
    }
    return {};
}

} // namespace qm
