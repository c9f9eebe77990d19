/*
 * Checks the link to a helper program on the same machine: how its stream is cut into replies,
 * what a reply changes, and how weapons map to its kinds. The first test talks over a real
 * loopback connection, where nothing arrives unless the event loop is turned. The others hand
 * texts straight to the shared configuration.
 */
#include "config/CustomSocket.h"
#include "config/GameBoxConfig.h"
#include "config/PropConfig.h"
#include "hub/PreLoader.h"
#include "platform/data/Xml.h"

#include "tests/platform/services/TurnUntil.h"

#include <gmock/gmock.h>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

using namespace qm;
using testing::ElementsAre;

TEST(GameBoxLink, AReplyInTwoPiecesIsOne) {
    int listening = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // The port is still 0, so the system picks a free one; getsockname then reads it back for the
    // link to connect to.
    bind(listening, reinterpret_cast<sockaddr*>(&address), size);
    getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
    listen(listening, 1);

    std::vector<std::string> replies;
    bool closed = false;
    auto link = make<CustomSocket>([&](const std::string& text) { replies.push_back(text); }, [&] { closed = true; });
    link->connect("localhost", ntohs(address.sin_port));
    ASSERT_TRUE(turnUntil([&] { return link->connected(); }));
    int other = accept(listening, nullptr, nullptr);
    auto sendText = [other](std::string_view text) {
        send(other, text.data(), text.size(), 0);
        for (int i = 0; i < 5; ++i) EventLoop::current().turn(20);
    };
    // The piece breaks off inside a string that holds a brace and an escaped quote. Neither may
    // end the object, so nothing is reported until the outer brace closes.
    sendText(R"({"kill":"}\"{)");
    EXPECT_THAT(replies, ElementsAre());
    sendText(R"(","model":{}})");
    sendText("rubbish");
    EXPECT_THAT(replies, ElementsAre(R"({"kill":"}\"{","model":{}})", "rubbish"));
    // The open brace makes this one longer than the limit, so waiting for its end has to stop and
    // the text is handed on.
    sendText("{" + std::string(CustomSocket::replyLimit, ' ')); // no object is that long
    EXPECT_TRUE(turnUntil([&] { return replies.size() > 2; }));
    close(other);
    close(listening);
    EXPECT_TRUE(turnUntil([&] { return closed; }));
}

TEST(GameBox, OnlyARealReplyCounts) {
    GameBoxConfig& box = GameBoxConfig::instance();
    // A reply that can't be read throws before anything is changed, so both flags stay false.
    EXPECT_THROW(box.onReply("rubbish"), FormatError);
    EXPECT_FALSE(PreLoader::s().isFB);
    EXPECT_FALSE(box.open);

    box.onReply(R"({"kill":"gb_"})");
    EXPECT_TRUE(PreLoader::s().isFB);
    EXPECT_EQ(box.getKillIconPrefix(), "gb_");
    // A prefix that isn't a text counts as none, and the earlier one doesn't stay.
    box.onReply(R"({"kill":0})");
    EXPECT_EQ(box.getKillIconPrefix(), "");
    box.onClose();
    EXPECT_FALSE(PreLoader::s().isFB);
    EXPECT_TRUE(box.gbSettings.none());
}

TEST(GameBox, WeaponTypesMapToTheBoxesKinds) {
    PropConfig::fill(
        Xml::parse("<r><i id='9' type='1'/><i id='11' type='3'/><i id='1' type='1'/><i id='2' type='2'/>"
                   "<i id='3' type='19'/><i id='4' type='5'/><i id='5' type='4'/><i id='6' type='8'/></r>"));
    // The id finds the type and the type gives the kind, but 9 has a kind of its own: 1 shares its
    // type and gets 106. The unknown 99 falls back to 100.
    for (auto [id, kind] :
         {std::pair(9, 107), {11, 105}, {1, 106}, {2, 104}, {3, 101}, {4, 102}, {5, 100}, {6, 111}, {99, 100}})
        EXPECT_EQ(GameBoxWeaponType::getTypeById(id), kind) << id;
}
