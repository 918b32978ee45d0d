// The kinds of failure that callers tell apart. Each says what was wrong; anything else is a std::runtime_error.

#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A wrong argument; `parameter` is its name.
struct ArgumentError : Error {
  ArgumentError(std::string_view message, std::string_view parameter)
      : Error(std::string(message) + " (parameter '" + std::string(parameter) + "')"), parameter(parameter) {}
  std::string parameter;
};
struct ArgumentNull : ArgumentError {
  explicit ArgumentNull(std::string_view parameter) : ArgumentError("Value cannot be null.", parameter) {}
};
struct ArgumentOutOfRange : ArgumentError {
  explicit ArgumentOutOfRange(std::string_view parameter)
      : ArgumentError("Value is outside the allowed range.", parameter) {}
  ArgumentOutOfRange(std::string_view message, std::string_view parameter) : ArgumentError(message, parameter) {}
};

struct InvalidOperation : Error {
  using Error::Error;
};
struct KeyNotFound : Error {
  using Error::Error;
};
struct ObjectDisposed : Error {
  using Error::Error;
};
struct FormatError : Error {
  using Error::Error;
};
struct CastError : Error {
  using Error::Error;
};
// Something was used that is missing or destroyed.
struct NullReference : Error {
  using Error::Error;
};

// Whoever waited was told to stop. Not a fault: never logged.
struct Cancelled : Error {
  Cancelled() : Error("The operation was cancelled.") {}
  explicit Cancelled(const std::string& reason) : Error(reason) {}
};

// What a caught error says, for logs and dialogs.
std::string Describe(const std::exception_ptr& error);

}  // namespace engine
