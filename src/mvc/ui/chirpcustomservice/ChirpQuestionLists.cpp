/*
 * Shows the player's questions, and the messages about one of them, as lists of rows. Each list
 * view turns the parallel arrays of a reply into one record per index; ChirpList keeps the records
 * and hands them to the rows as the list asks for them. The rows turn codes and times into text,
 * and a click on a question asks for its dialogue.
 */
#include "mvc/ui/chirpcustomservice/ChirpQuestionLists.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/SliderV.h"
#include "uikit/utils/TextFieldUtil.h"
#include "zgamenet/logicServerData/Chirp.h"

#include <array>
#include <cstdio>

namespace qm {

RECORD_TABLE(ChirpQuestionItem)
RECORD_TABLE(ZuiwenItem)
RECORD_TABLE(ChirpList)
RECORD_TABLE(ChirpQuestionStatisticsView)

namespace {

/// A day, "2015-01-31", in local time.
std::string dayOf(const Value& seconds) {
    // Calendar takes milliseconds. 1422662400 seconds is midnight UTC on 2015-01-31, which still
    // gives the 30th in a time zone west of it.
    const Calendar day = Calendar::local(std::trunc(seconds.toNumber()) * 1000);
    // Three ints of up to 11 characters, two hyphens and the final zero need 36 at most.
    std::array<char, 40> text{};
    std::snprintf(text.data(), text.size(), "%04d-%02d-%02d", day.year, day.month, day.day);
    return text.data();
}

/// Shows the name for `code`; the first name stands for the code `first`. An unknown code leaves the text unchanged.
void showName(const Ref<TextField>& field, const Value& code, std::initializer_list<const char*> names, int first) {
    // With `first` 1, code 3 gives place 2, the third name; code 0 gives -1 and is ignored.
    const int place = code.toInt32() - first;
    if (place >= 0 && place < std::ssize(names)) field->setText(names.begin()[place]);
}

} // namespace

// --- Rows --------------------------------------------------------------------------------------------------------

void ChirpQuestionItem::built() {
    BaseObject::built();
    handCursor = true;
    addEventListener("click", bind(this, &ChirpQuestionItem::onClick));
}
void ChirpQuestionItem::destroy() {
    // Must name the same object and method as the registration in built.
    removeEventListener("click", bind(this, &ChirpQuestionItem::onClick));
    BaseObject::destroy();
}

// The field `type` shows the state, and `value1` the date. Kinds are counted from 0 but states
// from 1, hence the different last arguments.
void ChirpQuestionItem::setUserData(const Value& question) {
    BaseObject::setUserData(question);
    showName(key, question["key"], {"提交Bug", "投诉", "游戏建议", "其他"}, 0);
    showName(type, question["value"], {"受理", "受理中", "未受理"}, 1);
    value1->setText(dayOf(question["type"]));
}

void ChirpQuestionItem::onClick() {
    const Value question = userData();
    // The kind changes its name here: `key` in the row's record becomes `type`, which openDialogue
    // reads.
    sendNotification(Names::CHIRP_SERVICE_ZUIWEN_OPEN,
                     Value::record({{"id", question["id"]}, {"type", question["key"].toText()}}));
}

void ZuiwenItem::setUserData(const Value& message) {
    BaseObject::setUserData(message);
    time->setText(dayOf(message["time"]));
    context->setMultiline(true);
    context->setWordWrap(true);
    context->setText(message["context"].toText());
    // Comes last, because it shortens the text that the field already holds.
    TextFieldUtil::truncateToFit2(context);
}

// --- Lists -------------------------------------------------------------------------------------------------------

template <class Row>
void ChirpList::showRowsAs() {
    list->renderHandler = bind(this, &ChirpList::onRow);
    list->setRenderClass(RenderClass::of<Row>());
    list->setSlider(slider);
}

void ChirpList::show(std::vector<Value> rows) {
    // Stored before the length is set, so that onRow finds the new records if the list asks for
    // rows at once.
    rows_ = std::move(rows);
    list->setLength(static_cast<int>(rows_.size()));
}

// An index outside the records, even a negative one, throws instead of reading past the end.
void ChirpList::onRow(const Ref<BaseObject>& row, int index) { row->setUserData(rows_.at(static_cast<size_t>(index))); }

void ChirpQuestionStatisticsView::built() {
    BaseObject::built();
    showRowsAs<ChirpQuestionItem>();
}
void ChirpQuestionStatisticsView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto questions = data.as<GchirpQ>();
    std::vector<Value> rows;
    // The ids set the number of rows, and the other arrays are read at the same index, so they
    // must be as long. Without a reply there are no rows.
    for (int i = 0; questions && i < questions->ids.size(); ++i)
        rows.push_back(Value::record({{"key", questions->types.get(i)},
                                      {"type", questions->times.get(i)},
                                      {"value", questions->status.get(i)},
                                      {"id", questions->ids.get(i)}}));
    // Has to come before the move, which takes the records out of `rows`.
    none->setVisible(rows.empty());
    show(std::move(rows));
}

void ChirpQuestionListView::built() {
    BaseObject::built();
    showRowsAs<ZuiwenItem>();
}
void ChirpQuestionListView::setUserData(const Value& data) {
    BaseObject::setUserData(data);
    const auto dialogue = data.as<ChirpDh>();
    std::vector<Value> rows;
    for (int i = 0; dialogue && i < dialogue->dids.size(); ++i)
        rows.push_back(
            Value::record({{"context", dialogue->contents.get(i)}, {"time", dialogue->create_times.get(i)}}));
    show(std::move(rows));
}

} // namespace qm
