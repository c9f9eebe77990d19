#pragma once
#include "platform/services/ServiceEvents.h"

namespace qm {

/// The progress of a loader or of one of its items, sent as "progress". Loaders send it a last time as "complete".
class BulkProgressEvent : public ProgressEvent {
public:
    static constexpr std::string_view PROGRESS = "progress";
    static constexpr std::string_view COMPLETE = "complete";

    explicit BulkProgressEvent(std::string_view type, bool bubbles = true, bool cancelable = false);
    Ref<Event> clone() const override { return make<BulkProgressEvent>(*this); }

    void setInfo(int32_t bytesLoaded, int32_t bytesTotal, int32_t bytesTotalCurrent, int32_t itemsLoaded,
                 int32_t itemsTotal, double weightPercent);

    std::string name; // same as `type`
    int32_t bytesTotalCurrent = 0;
    int32_t itemsLoaded = 0, itemsTotal = 0;

    // --- Loaded shares, clamped to 0 to 1 ------------------------------------------------------------------------
    double percentLoaded() const; // by bytes
    double weightPercent() const; // by the items' weights; shown by loading screens
    double ratioLoaded() const;   // by the number of items
    void setPercentLoaded(double share), setWeightPercent(double share), setRatioLoaded(double share);

    std::string loadingStatus() const; // all figures as text, for logs

private:
    double percentLoaded_ = 0, weightPercent_ = 0, ratioLoaded_ = 0;
};

} // namespace qm
