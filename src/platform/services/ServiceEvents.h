/*
 * Events that carry the results of services to listeners. Each class hands its type string to
 * `Event`, keeps its data in public fields and overrides `clone` to copy itself as its own class,
 * so the fields survive when only an `Event` is known. A new subclass needs its own `clone` for
 * that.
 */
#pragma once
#include "platform/loop/Event.h"

#include <cstdint>

/// "progress": so many bytes are there; a total of 0 is unknown.
class ProgressEvent : public Event {
public:
    static constexpr std::string_view PROGRESS = "progress";

    ProgressEvent(double loaded, double total) : Event(std::string(PROGRESS)), bytesLoaded(loaded), bytesTotal(total) {}
    // A double holds whole byte counts exactly up to 2^53. Test the total for 0 before dividing by
    // it.
    double bytesLoaded, bytesTotal;
    Ref<Event> clone() const override { return make<ProgressEvent>(*this); }
};

class HttpStatusEvent : public Event {
public:
    static constexpr std::string_view HTTP_STATUS = "httpStatus";

    explicit HttpStatusEvent(int code) : Event(std::string(HTTP_STATUS)), status(code) {}
    int status;
    Ref<Event> clone() const override { return make<HttpStatusEvent>(*this); }
};

/// "ioError", "securityError" and other failures, with a text for people.
class ErrorEvent : public Event {
public:
    static constexpr std::string_view IO_ERROR = "ioError";
    static constexpr std::string_view SECURITY_ERROR = "securityError";

    // The caller picks the type here, as several failures share this class.
    ErrorEvent(std::string_view type, std::string message) : Event(std::string(type)), text(std::move(message)) {}
    std::string text;
    Ref<Event> clone() const override { return make<ErrorEvent>(*this); }
};

/// "status": what a native extension reports.
class StatusEvent : public Event {
public:
    static constexpr std::string_view STATUS = "status";

    StatusEvent(std::string what, std::string detail)
        : Event(std::string(STATUS)), code(std::move(what)), level(std::move(detail)) {}
    std::string code, level;
    Ref<Event> clone() const override { return make<StatusEvent>(*this); }
};
