/*
 * Fills a progress event from a loader's raw counts and turns them into shares for display and
 * logs. `setInfo` stores the counts and passes three shares through setters, which drop values
 * that aren't finite. The getters clamp on reading, and `loadingStatus` builds its text from the
 * clamped values.
 */
#include "loading/BulkProgressEvent.h"

#include "loading/BulkLoader.h"

#include <cmath>

namespace qm {

namespace {
// A NaN would pass through `std::clamp` unchanged and reach the readers, so it becomes 0 here.
// Infinity becomes 0, too, not 1.
double sound(double share) { return std::isfinite(share) ? share : 0; }
} // namespace

BulkProgressEvent::BulkProgressEvent(std::string_view type, bool bubbles, bool cancelable)
    : ProgressEvent(0, 0), name(type) {
    this->type = name;
    this->bubbles = bubbles;
    this->cancelable = cancelable;
}

void BulkProgressEvent::setInfo(int32_t loaded, int32_t total, int32_t totalCurrent, int32_t loadedItems,
                                int32_t allItems, double weighted) {
    bytesLoaded = loaded;
    bytesTotal = total;
    bytesTotalCurrent = totalCurrent;
    itemsLoaded = loadedItems;
    itemsTotal = allItems;
    setWeightPercent(weighted);
    // A total of 0 or less gives the share 0 instead of a division by zero.
    setPercentLoaded(total > 0 ? bytesLoaded / bytesTotal : 0);
    // Without the cast this would be an integer division: 3 of 4 items would give 0 instead of
    // 0.75.
    setRatioLoaded(allItems != 0 ? double(loadedItems) / allItems : 0);
}

double BulkProgressEvent::percentLoaded() const { return std::clamp(percentLoaded_, 0.0, 1.0); }
double BulkProgressEvent::weightPercent() const { return std::clamp(weightPercent_, 0.0, 1.0); }
double BulkProgressEvent::ratioLoaded() const { return std::clamp(ratioLoaded_, 0.0, 1.0); }
// The setters keep finite values outside the range: 1.2 is stored as it is, and only the getter
// makes 1 of it.
void BulkProgressEvent::setPercentLoaded(double share) { percentLoaded_ = sound(share); }
void BulkProgressEvent::setWeightPercent(double share) { weightPercent_ = sound(share); }
void BulkProgressEvent::setRatioLoaded(double share) { ratioLoaded_ = sound(share); }

std::string BulkProgressEvent::loadingStatus() const {
    auto figure = [](std::string_view label, double value) { return std::string(label) + ": " + toText(value); };
    return "BulkProgressEvent " +
           join({figure("bytesLoaded", bytesLoaded), figure("bytesTotal", bytesTotal),
                 figure("itemsLoaded", itemsLoaded), figure("itemsTotal", itemsTotal),
                 figure("bytesTotalCurrent", bytesTotalCurrent),
                 figure("percentLoaded", BulkLoader::truncateNumber(percentLoaded())),
                 figure("weightPercent", BulkLoader::truncateNumber(weightPercent())),
                 figure("ratioLoaded", BulkLoader::truncateNumber(ratioLoaded()))},
                ", ") +
           ";";
}

} // namespace qm
