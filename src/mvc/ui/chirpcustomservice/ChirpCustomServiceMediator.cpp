/*
 * Passes the player's questions and further messages on to the service proxy, and shows in the
 * window what the proxy returns. An outgoing message first goes through checks of its length, its
 * picture and the time since the last attempt; one that fails brings up an alert and is not sent.
 * Replies arrive in callbacks, which look the window up again, because it may have been closed or
 * switched to another page in the meantime.
 */
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceMediator.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/chirpservicce/ChirpServiceProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceView.h"
#include "mvc/ui/chirpcustomservice/ChirpQuestionLists.h"
#include "mvc/ui/chirpcustomservice/ChirpZuiWenView.h"
#include "mvc/ui/UIManager.h"
#include "platform/core/PerWorker.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Chirp.h"

namespace qm {

ChirpCustomServiceMediator::Statics& ChirpCustomServiceMediator::s() { return perWorker<Statics>(); }

std::vector<std::string> ChirpCustomServiceMediator::listNotificationInterests() {
    return {Names::CHIRP_SERVICE_SEND, Names::CHIRP_SERVICE_ZUIWEN_UPDATE, Names::CHIRP_SERVICE_QUESTION_OPEN,
            Names::CHIRP_SERVICE_ZUIWEN_OPEN, Names::CHIRP_SERVICE_QUESTION_DEL};
}

void ChirpCustomServiceMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    if (name == Names::CHIRP_SERVICE_SEND) return ask(body);
    if (name == Names::CHIRP_SERVICE_ZUIWEN_UPDATE) return add(body);
    if (name == Names::CHIRP_SERVICE_QUESTION_OPEN) return showPage(body.toInt32());
    if (name == Names::CHIRP_SERVICE_ZUIWEN_OPEN) return openDialogue(body);
    // Reached by elimination: of the names in listNotificationInterests,
    // CHIRP_SERVICE_QUESTION_DEL is the one without a branch above. A name added there needs its
    // own branch before this line, or it would delete the questions.
    chirpServiceProxy()->delAll();
    showQuestions();
}

// --- Out ---------------------------------------------------------------------------------------------------------

static bool isWithin(const std::string& text, int least, int most) {
    // Counts UTF-16 units, so an emoji outside the basic plane counts as two.
    const int length = utf16Length(text);
    return length >= least && length <= most;
}

// The result is false in every case, so a check can show its reason and fail in one expression.
// `reason` is a text key.
bool ChirpCustomServiceMediator::refuse(const char* reason) {
    const Function<void()> close([] { sendNotification(Names::DISPOSE_ALERT_WINDOW); });
    sendNotification(
        Names::SHOW_ALERT_WINDOW,
        Value::record({{"info", text(reason)}, {"canfunc", FunctionObject(close)}, {"canlabel", text("confirm")}}));
    return false;
}

bool ChirpCustomServiceMediator::mayGo(const std::string& text, const Value& image) {
    constexpr size_t largest = 1'000'000;
    constexpr int64_t wait = 180'000;
    // Length and picture are checked before the clock is touched, so a message refused for either
    // does not restart the wait.
    if (!isWithin(text, 10, 200)) return refuse("chirpcontentlen");
    const auto picture = image.as<ByteArray>();
    if (picture && picture->length() > largest) return refuse("chirpimagelen");
    const int64_t now = Clock::runtimeMs();
    // After an attempt at 0 ms, one at 100,000 is refused and becomes the new start. One at
    // 200,000 is then refused too, as only 100,000 ms have passed; the next can go from 380,000
    // on.
    const std::optional<int64_t> before = std::exchange(s().lastTry, now); // a message sent too early restarts the wait
    return !before || now - *before >= wait || refuse("chirptimelen");
}

void ChirpCustomServiceMediator::ask(const Value& question) {
    const std::string title = question["title"].toText(), text = question["text"].toText();
    // Checked ahead of mayGo, so that a bad title does not restart the wait either.
    if (!isWithin(title, 5, 10)) {
        refuse("chirptitlelen");
        return;
    }
    if (mayGo(text, question["image"]))
        chirpServiceProxy()->send(question["index"].toInt32(), title, text, question["image"].as<ByteArray>());
}

void ChirpCustomServiceMediator::add(const Value& word) {
    const std::string text = word["content"].toText();
    // Shares lastTry with ask, so a further message has to wait after a new question, and the
    // other way round.
    if (mayGo(text, word["image"]))
        chirpServiceProxy()->update(word["id"].toInt32(), text, word["image"].as<ByteArray>(), word["ev"].toInt32());
}

// --- What was asked ----------------------------------------------------------------------------------------------

void ChirpCustomServiceMediator::showPage(int32_t page) {
    const Ref<ChirpCustomServiceView> view = uiManager().chirpService;
    if (!view) return;
    // Page 0 is the form and is shown at once; another page is the list, which appears when its
    // data has arrived.
    if (page != 0) return showQuestions();
    view->chirpfeedback->setVisible(true);
    view->ChirpServiceSend->setVisible(true);
    view->chirpquestion->setVisible(false);
    view->delAllQu->setVisible(false);
}

void ChirpCustomServiceMediator::showQuestions() {
    showBusy();
    chirpServiceProxy()->getQuestInfo([](const Ref<GchirpQ>& questions) {
        closeBusy();
        const Ref<ChirpCustomServiceView> view = UIManager::instance().chirpService;
        constexpr int form = 0;
        // Without this check a late reply would lay the list over the form.
        if (!view || view->tab->index() == form) return; // the player has gone back to the form meanwhile
        view->chirpfeedback->setVisible(false);
        view->ChirpServiceSend->setVisible(false);
        view->chirpquestion->setUserData(questions);
        view->chirpquestion->setVisible(true);
        view->delAllQu->setVisible(true);
    });
}

void ChirpCustomServiceMediator::openDialogue(const Value& question) {
    constexpr const char* kinds[] = {"submitbugchirp", "complainchirp", "gameadvicechirp", "otherchirp"};
    // The kind arrives as text from the clicked row and is read back as a number here. It indexes
    // `kinds`, which must keep the order of the labels in ChirpCustomServiceView::built.
    const int32_t id = question["id"].toInt32(), kind = question["type"].toInt32();
    showBusy();
    chirpServiceProxy()->getDialog(id, [id, kind, kinds](const Ref<ChirpDh>& dialogue) {
        closeBusy();
        UIManager& ui = UIManager::instance();
        // Drops the reply if the service window has closed or a dialogue is already open, as after
        // two quick clicks on a question.
        if (!ui.chirpService || ui.chirpZuiwen) return;
        ui.chirpZuiwen = make<ChirpZuiWenView>();
        if (kind >= 0 && kind < std::ssize(kinds)) ui.chirpZuiwen->zuiwentype->setText(text(kinds[kind]));
        // The dialogue sends this id back with each further message, so that the proxy can tell
        // which question it belongs to.
        ui.chirpZuiwen->id = id;
        ui.chirpZuiwen->questionstatic->setUserData(dialogue);
        ui.addPopup(ui.chirpZuiwen);
    });
}

} // namespace qm
