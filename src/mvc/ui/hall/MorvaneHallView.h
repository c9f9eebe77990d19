#pragma once
#include "mvc/ui/hall/IHallView.h"
#include "mvc/ui/hall/RoomOrder.h"
#include "uikit/component/BaseObject.h"

#include <array>
#include <optional>

namespace qm {

class BaseList;
class CreateRoomEvent;
class CreateRoomView2;
class MorvaneHallItem;
class SliderV;
class TextButton;

/// The rooms of a hall, sorted by any column, with buttons that enter or create a room.
class MorvaneHallView : public BaseObject, public IHallView {
public:
    explicit MorvaneHallView(bool isEvilChannel)
        : BaseObject("ui.morvane.HallView", true, true), _isEvilChannel(isEvilChannel) {}

    void updateRooms(const List<Ref<RoomVO>>& rooms) override;
    void initView() override {}
    void destroy() override;

    Ref<BaseList> list;
    Ref<SliderV> slider;
    Ref<TextButton> btnCreate, btnEnter, btnTrain;
    Ref<TextButton> btnIdT, btnNameT, btnModeT, btnMapT, btnPlayerT, btnStatusT;
    Ref<TextField> txtIdT, txtNameT, txtModeT, txtMapT, txtPlayerT, txtStatusT;
    Ref<TextField> txtNone; // says that there are no rooms
    Ref<Clip> order;        // at the header that the rooms are sorted by: frame 1 ascending, 2 descending
    RECORD(MorvaneHallView, (BaseObject),
           (list, slider, btnCreate, btnEnter, btnTrain, btnIdT, btnNameT, btnModeT, btnMapT, btnPlayerT, btnStatusT,
            txtIdT, txtNameT, txtModeT, txtMapT, txtPlayerT, txtStatusT, txtNone, order))

protected:
    void built() override;

private:
    // --- The list ------------------------------------------------------------------------------------------------
    std::array<Ref<TextButton>, RoomOrder::COLUMNS> headers() const;
    void onRow(const Ref<MorvaneHallItem>& row, int32_t index);
    void onLeave();
    void sortBy(int32_t column);
    void arrange(const List<Ref<RoomVO>>& rooms);
    Ref<RoomVO> chosenRoom() const; // null if none is chosen

    // --- Into a room ---------------------------------------------------------------------------------------------
    void onEnter();
    void onTrain();
    void onCreate();
    void onCreated(CreateRoomEvent& event);
    void closeDialog();

    bool _isEvilChannel;
    List<Ref<RoomVO>> _rooms; // as shown
    std::optional<RoomOrder> _order;
    Ref<CreateRoomView2> _dialog;
};

} // namespace qm
