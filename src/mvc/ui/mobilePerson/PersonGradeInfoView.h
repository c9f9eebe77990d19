/*
 * Declares the list of recent battles and its row type. The view holds the records and the rows
 * receive them one at a time.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
struct BattleRecord;

/// A recent battle.
class PersonGradeInfoItem : public BaseObject {
public:
    explicit PersonGradeInfoItem(const Skin& skin) : BaseObject(skin, true, true) {}
    void setUserData(const Value& record) override;

    // `model` shows the mode of the battle, and `statics` its outcome, in the colour that goes
    // with it.
    Ref<TextField> model, result, killNum, statics;

    RECORD(PersonGradeInfoItem, (BaseObject), (model, result, killNum, statics))
};

/// A player's recent battles.
class PersonGradeInfoView : public BaseObject {
public:
    explicit PersonGradeInfoView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setRecords(const List<Ref<BattleRecord>>& records);

    Ref<BaseList> listContainer;

    RECORD(PersonGradeInfoView, (BaseObject), (listContainer))

protected:
    void built() override;

private:
    void onRow(const Ref<PersonGradeInfoItem>& row, int index);
    // `onRow` indexes into this, so the length of `listContainer` must match its size.
    List<Ref<BattleRecord>> records_;
};

} // namespace qm
