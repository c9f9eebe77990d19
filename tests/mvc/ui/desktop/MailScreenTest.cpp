// The mailbox. The test plays the server.
#include "mvc/models/mail/MailProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/mail/MailView.h"
#include "mvc/ui/menu/IMenuView.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Mail.h"

namespace qm {
namespace {

// Opens the mailbox on mails built by `mail` and `attachment`, then reads its rows by their names,
// "mail" and the id.
struct Mailbox : Trade {
    Mailbox() : Trade("desktop") { loadTexts(); }

    // Times are in milliseconds, as the server's clock counts them.
    static constexpr double SECOND = 1000, HOUR = 3600 * SECOND, DAY = 24 * HOUR;
    static Ref<Att> attachment(int32_t id, int32_t taken = 0) {
        const auto made = make<Att>();
        made->id = id;
        made->num = 2;
        made->isRec = taken;
        return made;
    }
    // `age` counts from reading for a read mail and from sending for an unread one, because the
    // time a mail stays depends on which it is. A read mail was sent 20 days ago, so the time
    // since sending can't be mistaken for the time since reading.
    static Ref<Em> mail(int32_t id, bool read, double age, const List<Ref<Att>>& attachments = {}) {
        const auto made = make<Em>();
        made->id = id;
        made->sender = "Ben";
        made->subject = "M" + toText(id);
        made->isRead = read;
        made->st = read ? now - 20 * DAY : now - age;
        made->rt = read ? now - age : 0;
        made->dj = attachments;
        return made;
    }
    // The mails are delivered after the view is up and the clock has moved on, as a server's reply
    // would be. The traffic of opening is dropped.
    void open(const List<Ref<Em>>& mails) {
        send(Names::SHOW_MAIL_VIEW);
        send(Names::RECEIVE_ALL_MAIL);
        clock.advance(1);
        const auto reply = make<RecEmRe>();
        reply->em = mails;
        say(reply);
        asked(), told();
    }
    // The name finds a part inside the button, so the state is read from its parent.
    bool isOff(const std::string& button) { return driver.find(button)->parent().as<Button>()->disable(); }
    bool shows(const std::string& part) { return static_cast<bool>(driver.find(part)); }
    /// The ids from the top.
    std::vector<std::string> rows() {
        // Keyed by height on the stage, the map hands the ids back from the top downwards. It
        // looks for ids 1 to 9, so mails in these tests have to stay in that range.
        std::map<double, std::string> byHeight;
        for (int id = 1; id <= 9; ++id)
            if (const auto row = driver.find("mail" + toText(id)); row) byHeight[row->toStage({}).y] = toText(id);
        std::vector<std::string> ids;
        for (const auto& [y, id] : byHeight) ids.push_back(id);
        return ids;
    }
    // One state for each entry of the mail's attachments, in their order, the empty entry
    // included.
    void answer(const List<int32_t>& states) {
        const auto reply = make<RecAttRe>();
        reply->state = states;
        say(reply);
    }
};

TEST_F(Mailbox, TellsHowLongMailsStay) {
    struct Case {
        bool read;
        double age;
        const char *text, *ticking;
        bool alert, off;
    };
    // Unread mails stay 30 days from sending, read ones 3 days from reading, and the rest is
    // rounded down: half a day after sending, 29.5 days show as 29. Twelve hours after reading,
    // 2.5 days show as 2. The warning sign appears when little time is left and goes once the mail
    // has expired.
    const Case cases[] = {
        {false, 29 * DAY + 23.5 * HOUR, "保存期：30分钟", "29分钟", true, false},
        {false, DAY / 2, "保存期：29天", "", false, false},
        {true, 12 * HOUR, "保存期：2天", "", true, false},
        {true, 2 * DAY + 19.5 * HOUR, "保存期：4小时", "", true, false},
        {true, 3 * DAY - 90 * SECOND, "保存期：1分钟", "已过期", true, false},
        {true, 3 * DAY + SECOND, "保存期：已过期", "", false, true},
    };
    for (const Case& one : cases) {
        open({mail(1, one.read, one.age, {attachment(305)})});
        EXPECT_EQ(text("mail1.txtTime"), one.text);
        EXPECT_EQ(shows("mail1.iconAlert"), one.alert) << one.text;
        EXPECT_EQ(isOff("mail1.btnSee"), one.off) << one.text;
        if (*one.ticking) {
            const double before = QMGameEngine::s().serverTime;
            // Nearly a minute passes on the server while the mailbox stays open, so the rows have
            // to count on by themselves. From 30 minutes it becomes 29; from 90 seconds about 30
            // remain, and less than a full minute already reads as expired.
            QMGameEngine::s().serverTime += 59 * SECOND;
            clock.advance(1000);
            EXPECT_EQ(text("mail1.txtTime"), one.ticking);
            EXPECT_EQ(isOff("mail1.btnDelete"), std::string(one.ticking) == "已过期");
            ui.mailView->refresh({mail(2, true, HOUR)}); // the same row shows another mail
            EXPECT_FALSE(isOff("mail2.btnSee"));
            // The engine is shared by the cases, and the next one measures its ages from `now`
            // again.
            QMGameEngine::s().serverTime = before;
        }
        send(Names::DISPOSE_MAIL_VIEW);
    }
}

TEST_F(Mailbox, WhatComesMeanwhileIsStillNew) {
    open({mail(1, true, HOUR)});
    // Arrives after the list was loaded, so closing this mailbox can't have shown it and must keep
    // the mark. The second opening brings the new mail, and closing then clears it.
    model<MailProxy>()->hasNews = true; // as the server has it told
    send(Names::DISPOSE_MAIL_VIEW);
    EXPECT_TRUE(model<MailProxy>()->hasNews);
    open({mail(1, true, HOUR), mail(2, true, HOUR)});
    send(Names::DISPOSE_MAIL_VIEW);
    EXPECT_FALSE(model<MailProxy>()->hasNews);
}

TEST_F(Mailbox, ReadsAndDeletesAsking) {
    open({mail(1, true, HOUR),
          mail(2, false, DAY, {attachment(305)}),
          {},
          mail(3, false, HOUR),
          mail(4, true, DAY, {attachment(305)}),
          mail(5, true, DAY, {attachment(305, 1)})});
    // The empty entry makes no row, so six entries give five. Unread mails come first, the newer
    // before the older: 3 is an hour old, 2 a day.
    const auto order = rows();
    ASSERT_EQ(order.size(), 5u);
    EXPECT_EQ(order[0], "3");
    EXPECT_EQ(order[1], "2");
    EXPECT_EQ(text("txtUnread") + "/" + text("txtNum"), "2/5");
    EXPECT_TRUE(shows("mail2.iconClose") && shows("mail3.iconCloseNoAtt") && shows("mail4.iconOpen") &&
                shows("mail5.iconOpenNoAtt"));

    // Reading tells the server, lowers the unread count and starts the shorter term: the time left
    // becomes 3 days.
    driver.click("mail3.btnSee");
    EXPECT_EQ(requested<ReE>().eid, 3);
    EXPECT_EQ(text("txtUnread"), "1");
    EXPECT_EQ(text("mailDetail.txtTitle"), "M3");
    EXPECT_TRUE(isOff("btnGetAll")) << "it holds nothing";
    driver.click("mailView.btnClose");
    EXPECT_TRUE(shows("mail3.iconOpenNoAtt"));
    EXPECT_EQ(text("mail3.txtTime"), "保存期：3天") << "from now on";
    asked();
    driver.click("mail3.btnSee");
    EXPECT_THAT(asked(), IsEmpty()) << "it was read before";
    driver.click("mailView.btnClose");

    // Mail 5 is read and its attachment taken, so nothing can be lost and it is deleted without a
    // question.
    driver.click("mail5.btnDelete");
    EXPECT_EQ(requested<DelE>().eid, 5);
    asked();
    // Mail 2 is still unread and mail 4 still holds an attachment; each has its own question, and
    // the request waits for the answer.
    for (const auto& [id, question] : {std::pair(2, "mailTip1"), {4, "mailTip2"}}) {
        driver.click("mail" + toText(id) + ".btnDelete");
        EXPECT_EQ(text("question.txtInfo"), lang(question));
        EXPECT_THAT(asked(), IsEmpty());
        driver.click("question.btnOk");
        EXPECT_EQ(requested<DelE>().eid, id);
        asked();
    }
    // Mail 3 has been read by now but stays on top: neither reading nor deleting sorts the list
    // anew.
    EXPECT_THAT(rows(), ElementsAre("3", "1")) << "the others keep their order";
    EXPECT_EQ(text("txtNum"), "2");
}

TEST_F(Mailbox, GivesAttachmentsOneByOne) {
    // Entry 1 is already taken, entry 2 is empty, and the others can still be taken. Items keep
    // the index of their entry, so the gap at 2 doesn't shift those after it, and item5 asks for
    // index 5.
    const Ref<Em> gifts = mail(
        1, true, HOUR, {attachment(9991), attachment(305, 1), {}, attachment(305), attachment(305), attachment(9992)});
    open({gifts});
    driver.click("mail1.btnSee");
    EXPECT_EQ(text("attachList.item0.txtName"), "金币x2");
    EXPECT_FALSE(shows("attachList.item2")) << "an empty entry";
    driver.click("attachList.item5");
    EXPECT_EQ(requested<RecAtt>().aindex, 5);
    // State 1 marks what was handed over, here entry 5 alone.
    answer({0, -5, 0, 0, 0, 1});
    driver.click("btnGetAll");
    // An index of -1 asks for everything at once.
    EXPECT_EQ(requested<RecAtt>().aindex, -1);
    told();
    // Entry 0 is given now. Entries 3 and 4 get -1, for which there was no room, and -5 stands at
    // the two that were taken before.
    answer({1, -5, 0, -1, -1, -5});

    const std::string full = "SHOW_ALERT_VIEW " + lang("mailTip3");
    // Counts the award and "full" messages since the last look and leaves out other lines.
    const auto news = [&] {
        Lines lines = told();
        std::erase_if(lines, [&](const std::string& line) { return line != full && !line.starts_with("SHOW_AWARD"); });
        return lines.size();
    };
    clock.advance(10);
    EXPECT_EQ(news(), 1u) << "the first at once";
    // Messages come about a second apart: nothing more by 910 ms, the next by 1110 ms. The mailbox
    // closes in between, so the queue has to outlive the view.
    clock.advance(900);
    EXPECT_EQ(news(), 0u);
    send(Names::DISPOSE_MAIL_VIEW);
    clock.advance(200);
    EXPECT_EQ(told(full), true) << "once for both, and though the mailbox has closed";
    clock.advance(3000);
    EXPECT_EQ(news(), 0u);
    // Entry 0 went to the gold and entry 5 to the integral, each once, although the second reply
    // spoke of entry 5 again.
    EXPECT_EQ(player().gold, 1002);
    EXPECT_EQ(player().integral, 1002);
    EXPECT_EQ(gifts->dj.get(3)->isRec, 0) << "it can be taken later";
}

} // namespace
} // namespace qm
