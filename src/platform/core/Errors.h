#pragma once
#include <stdexcept>
#include <string>

/// Base of everything the client throws. The message alone may become a statistics key: it names what went wrong,
/// never where; the place of the throw belongs in the log.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// An empty reference was reached through.
struct NullReference : Error {
    NullReference() : Error("null reference") {}
};
/// A value of another class was expected.
struct TypeError : Error {
    using Error::Error;
};
/// An index or a position past the end.
struct RangeError : Error {
    using Error::Error;
};
struct ArgumentError : Error {
    using Error::Error;
};
/// Input that can't be read.
struct FormatError : Error {
    using Error::Error;
};
struct IoError : Error {
    using Error::Error;
};
