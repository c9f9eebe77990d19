#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class SliderV;

/// A question: a record of `key` (its kind), `type` (its date, in seconds since 1970), `value` (its state) and `id`.
class ChirpQuestionItem : public BaseObject {
public:
    explicit ChirpQuestionItem(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> key, type, value1;
    void setUserData(const Value& question) override;
    void destroy() override;
    RECORD(ChirpQuestionItem, (BaseObject), (key, type, value1))

protected:
    void built() override;

private:
    void onClick();
};

/// A message of the player or of the customer service: a record of `context` and `time`.
class ZuiwenItem : public BaseObject {
public:
    explicit ZuiwenItem(const Skin& skin) : BaseObject(skin, true, true) {}
    Ref<TextField> time, context;
    void setUserData(const Value& message) override;
    RECORD(ZuiwenItem, (BaseObject), (time, context))
};

/// A list with its slider.
class ChirpList : public BaseObject {
public:
    Ref<BaseList> list;
    Ref<SliderV> slider;
    RECORD(ChirpList, (BaseObject), (list, slider))

protected:
    ChirpList(const Skin& skin, int buildLayer) : BaseObject(skin, true, true, buildLayer) {}
    template <class Row>
    void showRowsAs();
    void show(std::vector<Value> rows);

private:
    void onRow(const Ref<BaseObject>& row, int index);

    std::vector<Value> rows_;
};

/// The list of the player's questions. Its user data is a `GchirpQ`.
class ChirpQuestionStatisticsView : public ChirpList {
public:
    explicit ChirpQuestionStatisticsView(const Skin& skin) : ChirpList(skin, 2) {}
    Ref<Sprite> none; // says that there are no questions
    void setUserData(const Value& questions) override;
    RECORD(ChirpQuestionStatisticsView, (ChirpList), (none))

protected:
    void built() override;
};

/// The list of messages about one question. Its user data is a `ChirpDh`.
class ChirpQuestionListView : public ChirpList {
public:
    explicit ChirpQuestionListView(const Skin& skin) : ChirpList(skin, 1) {}
    void setUserData(const Value& dialogue) override;

protected:
    void built() override;
};

} // namespace qm
