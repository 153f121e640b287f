#pragma once

#include <exception>
#include <memory>
#include <vector>

#include "engine/object/String.h"

/// The base of everything that is thrown. Errors are values: `throw FormatError("...")`, `catch (const Error&)`.
class Error : public std::exception {
public:
    explicit Error(const String& message);

    /// `inner` is usually `std::current_exception()`.
    Error(const String& message, std::exception_ptr inner);

    String GetMessage() const { return _message; }
    std::exception_ptr GetInner() const { return _inner; }

    /// The calls that led here, innermost first, one a line.
    String GetStackText() const;

    /// Puts the calls of a script or a patch in front of the native ones.
    void PrependStackText(const String& calls);

    /// "Class: message", followed by the same of each inner error.
    String ToString() const;

    const char* what() const noexcept override { return _message.Str().c_str(); }

private:
    String _message;
    std::exception_ptr _inner;
    String _foreignCalls;
    std::vector<void*> _returnAddresses;
};

/// Something was read through a link that is not set. The game stops at the first log line that tells of one.
class NullReference : public Error {
public:
    explicit NullReference(const String& message = "NullReferenceException: the reference is not set to an object")
        : Error(message) {}
};

class InvalidCast : public Error {
public:
    using Error::Error;
};

class IndexOutOfRange : public Error {
public:
    using Error::Error;
};

class KeyNotFound : public Error {
public:
    using Error::Error;
};

/// A call was given a value that it cannot work with.
class ArgumentError : public Error {
public:
    using Error::Error;
};

/// A text or a file is not written the way its reader expects.
class FormatError : public Error {
public:
    using Error::Error;
};

/// A class has no field or method of the name asked for, or no overload that fits.
class MissingMember : public Error {
public:
    using Error::Error;
};
