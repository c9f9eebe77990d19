/*
 * Plays the lobby's chat from both ends: lines, prizes and system messages are fed to the panel,
 * and what is typed is checked for what shows, what is refused and what is asked of the server.
 * The views are read back as plain lists of lines, and the private talks as names with marks, so
 * that a test compares a whole view at once. One panel lives through folding and through a battle
 * with its lines and tabs. The clock is moved by hand, because a channel takes a new line only
 * some time after the last.
 */
#include "config/ShootingConfig.h"
#include "constants/ChatConstants.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/talk/MorvaneChatView.h"
#include "mvc/ui/talk/SiliaoButton.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "tests/mvc/ui/desktop/Company.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Chat.h"

using testing::ElementsAre, testing::IsEmpty;

namespace qm {
namespace {

using Kinds = ChatConstants;

struct Talk : Company {
    Talk() {
        send(Names::SHOW_TALK_VIEW);
        panel = ui.talkView.as<MorvaneChatView>();
    }
    // The account is made from the name, so lines under the same name belong to the same talk.
    void hear(int32_t kind, const std::string& from, const std::string& words) {
        auto line = make<ChatRe>();
        line->tp = kind, line->f = from, line->ct = words;
        line->fid = account(from + "-0");
        say(line);
    }
    /// What shows, a text a line, without the channel.
    Lines lines() const {
        Lines found;
        // The closing bracket takes three bytes in UTF-8, hence the 3 that are skipped. Lines
        // without a bracket are left out.
        for (const std::string& line : split(panel->txtLines->text(), "\n"))
            if (const size_t end = line.find("】"); end != std::string::npos) found.push_back(line.substr(end + 3));
        return found;
    }
    void write(const std::string& words) {
        driver.type("txtInput", words);
        driver.key("Enter");
    }
    void talkTo(const std::string& name) { send(Names::SET_SILIAO_HEAD, person(name)); }
    // Gives the visible tabs in their order, with * after the selected one and ! after one that
    // has a new message. A selected tab with news reads as name*!.
    Lines talks() const {
        Lines found;
        for (const auto& row : panel->siliaoTab->items) {
            const auto tab = row.as<SiliaoButton>();
            if (tab->visible())
                found.push_back(tab->n() + (tab->selected() ? "*" : "") + (tab->imgMsg->visible() ? "!" : ""));
        }
        return found;
    }
    Ref<MorvaneChatView> panel;
};

TEST_F(Talk, EachViewShowsItsLines) {
    hear(Kinds::WORLD, "小满", "世界");
    hear(Kinds::CURRENT, "小满", "大厅 <b>&");
    hear(Kinds::F_TEAM, "小满", "战队");
    hear(Kinds::SILIAO, "小满", "私下");
    send(Names::GET_SYS_MSG, "系统<x>");
    auto award = make<ShootAwardVO>();
    ShootingConfig::instance().awards.push("7", award);
    auto win = make<WldMsg>();
    // The name holds characters that markup and links use, and must show as it is. The award is
    // stored under 7, so the same message with 8 finds none and adds no line.
    win->n = "<神#枪>", win->ac = account("gun-0"), win->v = 7;
    send(Names::SYSTEM_CHAT_BC, win);
    win->v = 8;
    send(Names::SYSTEM_CHAT_BC, win);

    const std::string world = "[小满]说：世界", hall = "[小满]说：大厅 <b>&", clan = "[小满]说：战队",
                      own = "[小满]对[你]说：私下", prize = "[<神#枪>]在靶场射中了" + award->name() + "！";
    EXPECT_THAT(lines(), ElementsAre(world, hall, clan, own, "系统<x>", prize));
    shots("chat-all");
    // The views in the order of the tabs: everything, world, hall, clan, private. The system's
    // line shows in the first alone, and the prize also counts as a world line.
    const std::vector<Lines> views = {
        {world, hall, clan, own, "系统<x>", prize}, {world, prize}, {hall}, {clan}, {own}};
    // Runs from tab 4 down to 0, so that the view of everything is open when the loop ends. The
    // count of 25 and 6 lines below relies on it.
    for (size_t tab = 5; tab-- > 0;) {
        driver.click("chatTab.item" + std::to_string(tab));
        EXPECT_EQ(lines(), views[tab]) << tab;
    }
    for (int i = 0; i < 25; ++i) hear(Kinds::CURRENT, "小满", std::to_string(i));
    EXPECT_EQ(lines().size(), 25U + 6) << "what shows stays";
    // Opening a tab builds its view from what the channel has kept: of its 26 lines the last 20
    // remain. The world view is still whole, so lines of the hall do not push out those of others.
    driver.click("chatTab.item2");
    EXPECT_EQ(lines().size(), 20U);
    driver.click("chatTab.item1");
    EXPECT_EQ(lines(), views[1]);
    driver.click("chatTab.item2");
    for (int i = 0; i < 300; ++i) hear(Kinds::CURRENT, "小满", std::to_string(i));
    EXPECT_LE(lines().size(), 100U) << "but not for ever";
    EXPECT_EQ(lines().back(), "[小满]说：299");
}

TEST_F(Talk, LongTalksScrollToTheirEnd) {
    for (int i = 0; i < 19; ++i) hear(Kinds::CURRENT, "小满", "第" + std::to_string(i) + "句");
    const TextField& field = *panel->txtLines;
    const int end = field.lastScrollLine();
    EXPECT_GT(end, 3);
    EXPECT_EQ(field.scrollLine(), end);
    // One notch goes up four lines, and the pause lets the scrolling finish. A new line then takes
    // the view back to the end.
    driver.wheel("txtLines", 1);
    driver.pause(200);
    EXPECT_EQ(field.scrollLine(), end - 4) << "a third of what shows";
    shots("chat-long");
    hear(Kinds::CURRENT, "小满", "又一句");
    driver.pause(200);
    EXPECT_EQ(field.scrollLine(), field.lastScrollLine());
}

/// Refusals in their order, each as a line of the system's.
TEST_F(Talk, NotEverythingIsSent) {
    const auto refused = [&](const char* key) { return qm::text(key); };
    const auto last = [&] { return lines().empty() ? "" : lines().back(); };
    // Blanks alone, or words inside markup, ask nothing of the server. The input is emptied by
    // hand after each, so that nothing is left for the next.
    for (const char* nothing : {"   ", "<b>x</b>"}) {
        write(nothing);
        EXPECT_THAT(asked(), IsEmpty()) << nothing;
        panel->txtInput->setText("");
    }
    player.level = 2;
    write("你好");
    EXPECT_EQ(last(), refused("chat_low_level"));
    player.level = 5;
    // Types nothing and sends what the refusal had left in the input. Enter is pressed twice in
    // all, yet one broadcast goes out.
    write("");
    driver.key("Enter");
    EXPECT_EQ(last(), "[Ada]说：你好") << "what was refused had stayed in the input";
    EXPECT_THAT(asked(), ElementsAre("ChatBroadcast"));
    EXPECT_EQ(requested<Chat>().p, Scenes::HALL_STATE);
    clock.advance(5'000);
    write("再来");
    EXPECT_EQ(last(), refused("chat_too_fast"));

    // World lines wait for nothing, but take a horn from the smallest stack.
    auto& props = model<WarehouseProxy>()->props;
    // Slot 9 holds a single horn and slot 4 holds three, so the horn comes from slot 9, whose
    // entry then disappears.
    for (const auto& [slot, left] : {std::pair(4, 3), {9, 1}}) {
        auto horn = make<PropsVO>();
        horn->id = 2201, horn->slotIndex = slot, horn->remainNum = left;
        props.push(toText(slot), horn);
    }
    driver.click("chatTab.item1");
    // A refused line stays in the input and would be sent in front of the next one.
    panel->txtInput->setText("");
    write("全世界");
    EXPECT_EQ(last(), "[Ada]说：全世界");
    EXPECT_FALSE(props.getValue("9"));
    props = {};
    write("没有喇叭");
    EXPECT_EQ(last(), refused("world_chat_fail"));
    EXPECT_THAT(asked(), ElementsAre("ChatBroadcast"));

    driver.click("chatTab.item3");
    write("有人吗");
    EXPECT_EQ(last(), refused("chatNoTeam"));
    driver.click("chatTab.item2");
    panel->txtInput->setText("");
    clock.advance(3'500);
    write("现在可以");
    EXPECT_EQ(last(), "[Ada]说：现在可以") << "8.5 s after the last one of this channel";
}

TEST_F(Talk, TheChannelIsChosenBesideTheInput) {
    // Presses at a point given relative to the background of the input. A negative y lies above
    // it, where the list opens.
    const auto press = [&](double x, double y) {
        stage->input().move(panel->inputBg->toStage({x, y}));
        stage->input().press();
        stage->input().release();
    };
    press(70, 24); // the present one opens the list
    shots("chat-channels");
    press(70, -37);
    EXPECT_EQ(panel->chatTab->index(), 1);
    player.level = 12;
    stage->input().text("没有喇叭"); // the cursor is in the line
    driver.key("Enter");
    EXPECT_EQ(lines().size(), 1U) << "world lines take one";
}

TEST_F(Talk, TalksAreTabs) {
    // There is room for three tabs, so the fourth talk hides the oldest. A hidden talk is kept: it
    // comes back further down, once another tab is closed.
    for (const char* name : {"甲", "乙", "丙", "十二个字的名字也要能放下"}) talkTo(name);
    EXPECT_THAT(talks(), ElementsAre("乙", "丙", "十二个字的名字也要能放下*"));
    talkTo("ada"); // himself
    write("在吗");
    EXPECT_EQ(requested<Chat>().tid->aid, "十二个字的名字也要能放下-0");
    // News from another talk marks its tab but changes neither the selection nor the lines that
    // show.
    hear(Kinds::SILIAO, "丙", "我在");
    EXPECT_THAT(talks(), ElementsAre("乙", "丙!", "十二个字的名字也要能放下*"));
    EXPECT_THAT(lines(), ElementsAre("[你]对[十二个字的名字也要能放下]说：在吗"));
    shots("chat-talks");

    // The pointer passes a tab: the next line still goes to the same player.
    stage->input().move(panel->siliaoTab->items[0]->toStage({30, 10}));
    driver.click("siliaoTab.item1");
    EXPECT_THAT(lines(), ElementsAre("[丙]对[你]说：我在"));
    driver.click("siliaoTab.item0.btnClose"); // another one's: his goes on
    EXPECT_THAT(talks(), ElementsAre("甲", "丙*", "十二个字的名字也要能放下"));
    // Long enough for the next line not to be refused as too fast.
    clock.advance(10'000);
    write("好");
    EXPECT_EQ(requested<Chat>().tid->aid, "丙-0");
    // Closing the selected tab hands the selection to the one that is left beside it.
    driver.click("siliaoTab.item1.btnClose");
    EXPECT_THAT(talks(), ElementsAre("甲", "十二个字的名字也要能放下*"));
    stage->input().move(panel->btnClose->toStage({18, 18}));
    stage->input().press();
    stage->input().release();
    EXPECT_FALSE(panel->siliaoContainer->visible());
    EXPECT_EQ(panel->chatTab->index(), 0);
}

TEST_F(Talk, FoldedItTellsOfNewTalks) {
    // In the store the chat is folded. A private message then lights the button, and unfolding
    // puts that out; the mark for news stays until the private tab itself is opened.
    Scenes::setFuState(Scenes::STORE_STATE);
    EXPECT_FALSE(panel->chatWnd->visible());
    hear(Kinds::SILIAO, "小满", "在吗");
    clock.advance(400);
    EXPECT_FALSE(panel->btnShow->filters().empty());
    shots("chat-folded");
    driver.click("btnShow");
    EXPECT_TRUE(panel->btnShow->filters().empty());
    EXPECT_TRUE(panel->imgNew->visible());
    shots("chat-large");
    driver.click("chatTab.item4");
    EXPECT_FALSE(panel->imgNew->visible());
    driver.click("btnHide");
    EXPECT_FALSE(panel->chatWnd->visible());
    Scenes::setFuState(0);
    EXPECT_TRUE(panel->chatWnd->visible());
}

TEST_F(Talk, ANameOpensThePlayersMenu) {
    hear(Kinds::CURRENT, "小#满", "你好");
    // The link is cut at its last #, since the name may hold one too: 小#满#acc-0 gives the name 小#满
    // and the account acc-0.
    panel->txtLines->dispatchEvent(make<TextEvent>("link", "小#满#acc-0"));
    // The menu is expected as the topmost child of the stage.
    const Ref<BaseObject> menu = stage->at(stage->count() - 1).as<BaseObject>();
    ASSERT_TRUE(menu);
    const auto player = menu->userData().as<PlayerBroadcastInfo>();
    EXPECT_EQ(player->n + " " + player->aid->aid, "小#满 acc-0");
}

TEST_F(Talk, ABattleEndsNoTalk) {
    talkTo("小满");
    hear(Kinds::SILIAO, "小满", "在吗");
    driver.type("txtInput", "等一");
    send(Names::DISPOSE_TALK_VIEW_NEW);
    EXPECT_FALSE(panel->stage());
    // The panel is off the stage now, but it still has to take lines, from the server as well as
    // from the battle's chat and the system.
    hear(Kinds::SILIAO, "小满", "打完再说");
    const Value answer = Value::record({{"tp", Kinds::SILIAO},
                                        {"ct", "行"},
                                        {"f", player.name},
                                        {"fid", account("ada-0")},
                                        {"tid", "小满-0"},
                                        {"tName", "小满"}});
    send(Names::UPDATE_CHAT_VIEW, answer); // written in the battle's chat
    send(Names::GET_SYS_MSG, "获得经验：120");
    send(Names::SHOW_TALK_VIEW);
    // It must be the same panel, because the lines, the tab and the input live in it.
    EXPECT_EQ(ui.talkView.as<MorvaneChatView>(), panel);
    EXPECT_TRUE(panel->stage());
    EXPECT_THAT(talks(), ElementsAre("小满*!"));
    EXPECT_THAT(lines(),
                ElementsAre("[小满]对[你]说：在吗", "[小满]对[你]说：打完再说", "[你]对[小满]说：行", "获得经验：120"));
    write("会"); // what was typed halfway has waited
    EXPECT_EQ(lines().back(), "[你]对[小满]说：等一会");
    EXPECT_EQ(requested<Chat>().tid->aid, "小满-0");
}

} // namespace
} // namespace qm
