#pragma once

#include "engine/object/Any.h"

namespace Sutrane::Core {

/// Carries an error of the interpreter's own making past the patch's handlers. Compiled code receives `Real`.
class RuntimeException : public Error {
public:
    RuntimeException() : Error("The interpreter could not go on.") {}

    Any Real;
};

/// A patch does not fit the running program, or is not sound in itself. Nothing of it has been installed.
class PatchError : public Error {
public:
    using Error::Error;
};

class FileNotFound : public Error {
public:
    using Error::Error;
};

class InvalidProgram : public Error {
public:
    using Error::Error;
};

class NotImplemented : public Error {
public:
    using Error::Error;
};

class NotSupported : public Error {
public:
    using Error::Error;
};

class ArrayTypeMismatch : public Error {
public:
    using Error::Error;
};

class Overflow : public Error {
public:
    explicit Overflow(const String& message = "Arithmetic operation resulted in an overflow.") : Error(message) {}
};

class StackOverflow : public Error {
public:
    explicit StackOverflow(const String& message = "The calls are nested too deeply.") : Error(message) {}
};

namespace Internal {

[[noreturn]] inline void throwRuntimeException(const Any& real) {
    RuntimeException wrapper;
    wrapper.Real = real;
    throw wrapper;
}

} // namespace Internal

} // namespace Sutrane::Core
