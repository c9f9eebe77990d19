/*
 * Runs the desktop hall's room list against made-up rooms and checks sorting, scrolling, choosing,
 * joining and how a row looks. The first test calls the comparator `RoomOrder` directly; the
 * others go through the `HallScreen` fixture, which opens the container and the hall and fills the
 * list with ten rooms. From there a test clicks or turns the wheel by way of `driver` and `stage`,
 * hands the view a fresh list with `updateRooms`, and reads back the top row, the details panel or
 * the request that was sent. Calls to `asked` and `told` between steps drop earlier traffic, so a
 * check sees what its own step caused.
 */
#include "config/MapConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/ui/hall/MorvaneHallItem.h"
#include "mvc/ui/hall/MorvaneHallView.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "zgamenet/logicServerData/Hall.h"

#include <algorithm>

using testing::ElementsAre, testing::Contains, testing::Not;

namespace qm {
namespace {

// Builds a room with its mode and map filled in, since order, rows and details read through those
// nested objects. Player count, places and state belong to the mode, not to the room itself.
Ref<RoomVO> room(int32_t id, const std::string& name, int32_t modeId, int32_t mapId, int32_t players, int32_t places,
                 int32_t state = 1) {
    auto room = make<RoomVO>();
    room->id = id;
    room->name = name;
    room->mode = make<RoomSetVO>();
    room->mode->modeId = modeId;
    room->mode->currentPlayerNum = players;
    room->mode->playerNum = places;
    room->mode->roomState = state;
    room->mode->map = make<MapConfig>();
    room->mode->map->id = mapId;
    return room;
}

TEST(RoomOrder, IsStrictInEachColumn) {
    // The infection's variant has no kind of battle; bombs come after the battles of each for himself.
    const std::vector<Ref<RoomVO>> rooms = {room(1, "b", 2, 7, 9, 10, 2), room(2, "a", 0, 7, 10, 10),
                                            room(3, "a", 14, 2, 3, 10, 2), room(4, "c", 5, 7, 3, 10)};
    // Ties come out by rising number in both directions: rooms 2 and 3 are both named "a" and
    // stand as 2, 3 whether names rise or fall. Descending is therefore not the ascending result
    // reversed. The modes follow a rank of their own, not their numeric ids: 14, 0, 5, 2.
    const struct {
        RoomOrder order;
        std::vector<int32_t> ids;
    } cases[] = {
        {{RoomOrder::NUMBER, false}, {1, 2, 3, 4}},  {{RoomOrder::NUMBER, true}, {4, 3, 2, 1}},
        {{RoomOrder::NAME, false}, {2, 3, 1, 4}},    {{RoomOrder::NAME, true}, {4, 1, 2, 3}},
        {{RoomOrder::MODE, false}, {3, 2, 4, 1}},    {{RoomOrder::MODE, true}, {1, 4, 2, 3}},
        {{RoomOrder::MAP, false}, {3, 1, 2, 4}},     {{RoomOrder::MAP, true}, {1, 2, 4, 3}},
        {{RoomOrder::PLAYERS, false}, {3, 4, 1, 2}}, {{RoomOrder::PLAYERS, true}, {2, 1, 3, 4}},
        {{RoomOrder::STATE, false}, {2, 4, 1, 3}},   {{RoomOrder::STATE, true}, {1, 3, 2, 4}},
    };
    for (const auto& c : cases) {
        auto sorted = rooms;
        // This sort isn't stable, so the expected place of equal rooms can't rest on their order
        // in `rooms`; the comparator has to settle ties itself. It also has to be a strict order,
        // or sorting with it is undefined.
        std::ranges::sort(sorted, [&](const auto& a, const auto& b) { return c.order(*a, *b); });
        std::vector<int32_t> ids;
        for (const auto& one : sorted) ids.push_back(one->id);
        EXPECT_EQ(ids, c.ids) << c.order.column << (c.order.descending ? " descending" : "");
    }
}

// Room i has i players of 10 places, so number 10 alone is full. In the untouched order
// `list.item0` is room 1, and so `list.item2` is room 3.
struct HallScreen : DesktopLobby {
    HallScreen() {
        for (const char* name : {Names::SHOW_CONTAINER_VIEW, Names::SHOW_HALL_ALL}) send(name);
        view = ui.hallView.as<MorvaneHallView>();
        for (int32_t i = 1; i <= 10; ++i) rooms.push(room(i, "room" + toText(i), 0, 1, i, 10));
        view->updateRooms(rooms);
        driver.pause(100);
        told();
    }
    std::string first() const { return view->list->items.front().as<MorvaneHallItem>()->txtIndex->text(); }
    List<Ref<RoomVO>> rooms = List<Ref<RoomVO>>::of();
    Ref<MorvaneHallView> view;
};

TEST_F(HallScreen, KeepsOrderAndPlaceWhenTheListIsTakenAnew) {
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::HALL_STATE);
    EXPECT_EQ(first(), "1");
    driver.click("btnIdT");
    driver.click("btnIdT");
    EXPECT_EQ(first(), "10") << "the second click sorts downwards";
    // One wheel step moves the list on by two rooms: 10 and 9 leave the top and 8 comes first.
    driver.wheel("list", -1);
    EXPECT_EQ(first(), "8");
    shot("hall-sorted");
    view->updateRooms(rooms);
    EXPECT_EQ(first(), "8");
    // Sorting by another column in between makes the next click on the number column start upwards
    // again, instead of turning its last direction round.
    driver.click("btnNameT");
    driver.click("btnIdT");
    // These are rooms 5 and 3, handed over in falling order, so a "3" on top shows that the view
    // has sorted them. Two rows can't keep the scroll offset of ten.
    view->updateRooms(List<Ref<RoomVO>>::of({rooms.get(4), rooms.get(2)}));
    EXPECT_EQ(first(), "3") << "upwards again, and a short list shows from its start";
}

/// Details follow the pointer, the choice doesn't.
TEST_F(HallScreen, JoinsTheRoomThatWasClicked) {
    // The view got these rooms in the fixture's constructor. Setting the owners now still reaches
    // the details, because both lists refer to the same room objects.
    for (const auto& each : rooms.items()) each->mode->ownerName = each->name;
    driver.click("list.item2");
    // The pointer rests on the second row, room 2, while room 3 stays the chosen one.
    stage->input().move(driver.find("list.item1")->toStage({200, 20}));
    EXPECT_EQ(text("hallSetView.txtHost"), "room2");
    // The pointer doesn't move here. Two rooms scroll away beneath it, so the second row now holds
    // room 4 and the details have to follow.
    stage->input().wheel(-1);
    driver.pause(100);
    EXPECT_EQ(text("hallSetView.txtHost"), "room4") << "which the wheel has brought there";
    stage->input().wheel(1);
    driver.pause(100);
    asked();
    driver.click("btnEnter");
    EXPECT_EQ(text("hallSetView.txtHost"), "room3") << "the pointer has left the list";
    EXPECT_THAT(asked(), Contains("FindRoom"));
    EXPECT_EQ(view->list->selectedIndex(), 2);
    send(Names::DISPOSE_LOAD_VIEW);
    asked();
    for (int i = 0; i < 2; ++i) driver.click("list.item3");
    EXPECT_THAT(asked(), Contains("FindRoom")) << "a double click joins, too";
}

TEST_F(HallScreen, TheChosenRoomStaysChosenWhereverItStands) {
    // Presses the enter button and returns the id of the room asked for. The load view is put away
    // afterwards, so the helper can be used several times in one test.
    const auto entered = [this] {
        driver.click("btnEnter");
        const int32_t id = requested<FindRm>().id;
        send(Names::DISPOSE_LOAD_VIEW);
        return id;
    };
    driver.click("list.item2");
    driver.click("btnIdT");
    driver.click("btnIdT"); // downwards
    EXPECT_EQ(entered(), 3);
    // Sorted downwards, the chosen room 3 stands at index 7; room 11 arrives on top and pushes it
    // to index 8. A choice kept as an index would now enter room 4.
    rooms.push(room(11, "new", 0, 1, 1, 10));
    view->updateRooms(rooms);
    EXPECT_EQ(entered(), 3);
    // Drops the requests of the joins above, or the check for no `FindRoom` could meet an old one.
    asked();
    view->updateRooms(List<Ref<RoomVO>>::of({rooms.get(4), rooms.get(1)}));
    driver.click("btnEnter");
    EXPECT_THAT(asked(), Not(Contains("FindRoom"))) << "it is gone: another must be chosen";
    // The list is still sorted downwards, so rooms 5 and 2 stand in that order and the second row
    // is room 2.
    driver.click("list.item1");
    EXPECT_EQ(entered(), 2);
}

TEST_F(HallScreen, TellsWhatItsRoomsAreLike) {
    const auto row = view->list->items.front().as<MorvaneHallItem>();
    // Sixty wide letters overflow the name field, and ten of ten players make the room full.
    const Ref<RoomVO> shown = room(7, std::string(60, 'w'), 0, 1, 10, 10);
    shown->hasPwd = 1;
    const double start = row->txtName->x();
    row->setData(shown, 0);
    EXPECT_TRUE(row->txtName->text().ends_with("..."));
    EXPECT_GT(row->txtName->x(), start) << "after the marks of a password and of a closed door";
    // The state picks the text, while the colour depends on the players first: a full room is
    // 0xFF484D in either state, and only with a free place does the state choose between the other
    // two colours. One row is filled again for each case, so nothing may linger from the room
    // before.
    const struct {
        int32_t players, state;
        const char* text;
        uint32_t colour;
    } states[] = {{9, 1, "hall_wait1", 0x53F62D},
                  {10, 1, "hall_wait1", 0xFF484D},
                  {9, 2, "hall_wait2", 0xFF7800},
                  {10, 2, "hall_wait2", 0xFF484D}};
    for (const auto& c : states) {
        row->setData(room(7, "a", 0, 1, c.players, 10, c.state), 0);
        EXPECT_EQ(row->txtState->text(), c.text);
        EXPECT_EQ(row->txtState->format().colour, c.colour) << c.players << " " << c.state;
    }
}

} // namespace
} // namespace qm
