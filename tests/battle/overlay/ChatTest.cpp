// The battle's chat, and the choice of a weapon pack.
#include "zgamenet/logicServerData/Chat.h"
#include "battle/protocol/frame/StatusData.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "battle/render/overlay/BattleChatView.h"
#include "battle/render/overlay/PackageView.h"
#include "constants/ChatConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "tests/battle/overlay/OverlayStage.h"
#include "zgamenet/logicServerData/Root.h"

using namespace qm;

namespace {

// Every test here starts in a running battle with a level 5 player. The constructor calls asked()
// last to empty the record of requests, so a later asked() shows only what the test itself caused.
struct Talk : OverlayStage {
    Talk() {
        begin();
        QMGameEngine::s().gameState = "battleState";
        QMGameEngine::s().chaPlayer->level = 5;
        asked();
    }
    BattleChatView& chat() { return *overlay().battleTalkView; }
    std::string lines() { return find(chat())->text(); }
    // The first Enter opens the chat and gives its line the focus, the text goes to whatever has
    // the focus, and the second Enter sends and closes. The chat has to be closed beforehand, or
    // the two Enters swap their parts. An empty line adds nothing, so text kept from earlier is
    // what goes out.
    void say(const std::string& line) {
        driver.key("Enter");
        stage->input().text(line);
        driver.key("Enter");
    }

    // Goes depth first through the sprites and takes the first multiline field, which is the list
    // of lines. Gives an empty Ref if there is none, and lines() dereferences the result unasked.
    static Ref<TextField> find(const Sprite& inside) {
        for (const auto& child : inside.children()) {
            if (const auto field = child.as<TextField>(); field && field->multiline()) return field;
            if (const auto sprite = child.as<Sprite>())
                if (const auto found = find(*sprite)) return found;
        }
        return {};
    }
};

} // namespace

TEST_F(Talk, TheChatGrowsWithTheScreen) {
    // Position and height are read before the resize. The stage is 720 high until then, so the
    // scale is 1080 / 720 = 1.5.
    const Point at{chat().x(), chat().y()};
    const double scale = 1080.0 / stage->stageHeight();
    stage->resize(1920, 1080);
    overlay().onResize();
    EXPECT_NEAR(chat().x(), at.x * scale, 0.01);
    EXPECT_NEAR(chat().y(), at.y * scale, 0.01);
}

TEST_F(Talk, LinesGoOutAndComeIn) {
    // The tag has to appear as plain characters: a player's text is not taken as markup, although
    // the field itself works with markup.
    overlay().updateChatView("<b>here", 1, "Bo");
    EXPECT_NE(lines().find("Bo: <b>here"), std::string::npos) << lines();
    shot("chat-closed");

    driver.key("Enter");
    EXPECT_TRUE(chat().isFocus());
    shot("chat-open");
    // Enter on an empty line only closes the chat; no request goes out.
    driver.key("Enter");
    EXPECT_FALSE(chat().isFocus());
    EXPECT_THAT(asked(), IsEmpty());

    say("two left");
    EXPECT_EQ(requested<Chat>().ct, "two left");
    EXPECT_NE(lines().find("Ada: two left"), std::string::npos);
    asked();
    // Five seconds after the first line the next one is refused with a notice. Another 3001 ms
    // later the empty say() sends the refused text, which has stayed in the line.
    clock.advance(5000);
    say("again");
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_NE(lines().find("发言过于频繁"), std::string::npos);
    clock.advance(3001);
    say("");
    EXPECT_EQ(requested<Chat>().ct, "again") << "it was kept";
}

TEST_F(Talk, AfterAClickOnATabTheLineTakesWhatIsTyped) {
    driver.key("Enter");
    // The point is in the chat's own coordinates and is converted, so it doesn't depend on where
    // the chat lies. The click comes between opening and typing because it could take the focus
    // from the line.
    stage->input().move(chat().toStage({20, 10}));
    stage->input().press(), stage->input().release();
    stage->input().text("over here");
    driver.key("Enter");
    EXPECT_EQ(requested<Chat>().ct, "over here");
}

/// A friend writes from the lobby: a click on his name answers him, and nobody else.
TEST_F(Talk, PrivateLinesAreAnswered) {
    auto line = make<ChatRe>();
    // The name holds the same '#' that separates name and id in the link. "B#o#bo-0" therefore has
    // to be cut at its last '#'; cut at the first, the id would be "o#bo-0" and the answer would
    // go astray.
    line->tp = ChatConstants::SILIAO, line->f = "B#o", line->ct = "done?";
    line->fid = make<UserID>();
    line->fid->aid = "bo-0";
    facade.sendNotification(Names::GET_CHAT_MSG, line);
    EXPECT_NE(lines().find("B#o对你说: done?"), std::string::npos) << lines();
    const Ref<TextField> field = find(chat());
    EXPECT_NE(field->markup().find("event:B#o#bo-0"), std::string::npos);
    driver.key("Enter"); // opens the chat, so that names can be clicked
    // Stands for the click: a link event carries what follows "event:" in the markup.
    field->dispatchEvent(make<TextEvent>("link", "B#o#bo-0"));
    stage->input().text("soon");
    driver.key("Enter");
    EXPECT_THAT(asked(), ElementsAre("ChatBroadcast"));
    const Chat& sent = *request.as<Chat>();
    // A line without a recipient gives an empty id here, so the comparison fails instead of the
    // test crashing.
    EXPECT_EQ(sent.ct + " " + (sent.tid ? sent.tid->aid : ""), "soon bo-0");

    driver.key("Enter");
    // Another partner is chosen before the redraw. The line already sent must still name B#o, so
    // its recipient has to belong to the line and not come from the current choice.
    field->dispatchEvent(make<TextEvent>("link", "Cy#cy-0"));
    driver.key("Down"); // draws all lines again
    EXPECT_NE(lines().find("你对B#o说: soon"), std::string::npos) << lines();
}

TEST_F(Talk, LongLinesOfOtherPlayersAreTruncated) {
    const auto peer = info().netPlayers.getArray()[0];
    const std::string address = info().netPlayers.getKey(0);
    // The message below claims to be from "Ada", yet "Bo" is expected in front of the line: the
    // name is looked up by the sender's address, not taken from the message.
    peer->playerBattleVo->player->name = "Bo";
    const auto hear = [&](const std::string& content, int32_t status) {
        render().dispatchAppMsg(
            address,
            Value::record({{"data", "battlechatmsg"}, {"content", content}, {"status", status}, {"name", "Ada"}}));
        commands(); // a frame goes by
        pass();
    };
    // A line that another player marks as a system message is not shown at all.
    hear("you are out", ChatConstants::SYS);
    EXPECT_EQ(lines(), "");
    // The line break becomes a space, and 64 characters are left: "a b" is three of them, so 61 of
    // the x's remain and a run of 62 must not be found.
    hear("a\nb" + std::string(100'000, 'x'), ChatConstants::CURRENT);
    EXPECT_NE(lines().find("Bo: a b" + std::string(61, 'x')), std::string::npos) << lines();
    EXPECT_EQ(lines().find(std::string(62, 'x')), std::string::npos);
}

TEST_F(Talk, EscapeClosesTheChatAndKeepsTheText) {
    driver.key("Enter");
    stage->input().text("later");
    render().ioManager->handleInput("27", true);
    EXPECT_FALSE(chat().isFocus());
    EXPECT_FALSE(stage->focus()) << "keys are the battle's again";
    EXPECT_THAT(asked(), IsEmpty());
    // Opens the chat again and sends without typing, which shows that the text outlived Escape.
    say("");
    EXPECT_EQ(requested<Chat>().ct, "later");
}

TEST_F(Talk, DeveloperCommandsShowTheWorkersDebugOutput) {
    // The ten seconds keep each command clear of the limit on frequent lines. Each() also holds
    // for an empty list, so a command that asks the server nothing passes as well.
    auto ask = [this](const std::string& line) {
        clock.advance(10'000);
        say(line);
        EXPECT_THAT(asked(), testing::Each("ServerTime")) << line << " goes to no one else";
    };
    ask("-isinbattle");
    EXPECT_NE(lines().find("Is in battle: true"), std::string::npos) << lines();
    // Switched off first, so that "earlier" is recorded without being shown and can turn up once
    // the output is switched on.
    render().handleDebugInfo("showinchat", {"false"});
    debugLine("earlier");
    EXPECT_EQ(lines().find("earlier"), std::string::npos);
    ask("-debuginfo showinchat true");
    EXPECT_NE(lines().find("earlier"), std::string::npos) << "what there is already comes first";

    QMStatusDataCollector::instance().addStatusData(make<DebugTextData>("of the logic worker"));
    commands(); // brings a frame
    pass();
    EXPECT_NE(lines().find("of the logic worker"), std::string::npos) << lines();

    render().handleDebugInfo("fov", {"70"});
    // What the commands() call above returned was dropped, so this list holds only what is sent
    // after it. Several steps are collected because a command may wait for a later one.
    std::vector<std::string> sent;
    for (int i = 0; i < 3; ++i) // it goes with a step
        for (const auto& one : commands())
            if (one->type == LogicCtrlCmd::TYPE_DEBUGINFO_DATA) sent.push_back(one->data["info"].toText());
    EXPECT_THAT(sent, ElementsAre("showinchat", "fov")) << "the logic worker hears of all";
}

TEST_F(Talk, ScrollsOnceTheLinesDoNotFit) {
    // No expectation follows; the result is judged by the picture, with the chat open.
    for (int i = 0; i < 12; ++i) overlay().updateChatView("line " + toText(i), 2, "Bo");
    driver.key("Enter");
    pass();
    shot("chat-long");
}

TEST_F(Talk, APackIsChosenAmongThoseThereAre) {
    // The packs differ only in their primary weapon. The weapons are looked up by id as text in
    // the table that OverlayStage fills.
    auto pack = [](int32_t primary) {
        auto made = make<PackageVO>();
        made->primaryWeapon = PropConfig::instance().weapons.getValue(toText(primary));
        made->meleeWeapon = PropConfig::instance().weapons.getValue("901");
        made->grenade = PropConfig::instance().weapons.getValue("801");
        return made;
    };
    HashMap<Ref<PackageVO>>& packs = model<RoomProxy>()->currentPackages;
    // The keys leave a gap on purpose: the second item in the list is pack 3, so the choice has to
    // send the pack's key and not its place in the list.
    packs.push("1", pack(305));
    packs.push("3", pack(202));
    info().localPlayer->hp = 100;
    info().localPlayer->characterType = 1;

    // 66 is the key code of B, which opens the choice of packs.
    render().ioManager->handleInput("66", true);
    pass();
    shot("packs");
    driver.click("item2");
    driver.click("btnOk");
    // Other commands go out with the same step, so only the pack changes are picked, and there
    // must be exactly one.
    std::vector<int32_t> chosen;
    for (const auto& one : commands())
        if (one->type == LogicCtrlCmd::TYPE_CAN_CHG_WP_PACK_DATA)
            chosen.push_back(one->data.as<CanChgWpPackData>()->packIndex);
    EXPECT_THAT(chosen, ElementsAre(3));
    driver.absent("btnOk");
}
