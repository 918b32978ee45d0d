// Exceptions that callers handle separately. All other failures are a std::runtime_error. The text says what was wrong.

#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

struct Error : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// An invalid argument; `parameter` is its name.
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
// An object was used that is missing or destroyed.
struct NullReference : Error {
  using Error::Error;
};

// Thrown in a task that was cancelled. This isn't a fault and never logged.
struct Cancelled : Error {
  Cancelled() : Error("The operation was cancelled.") {}
  explicit Cancelled(const std::string& reason) : Error(reason) {}
};

// Returns an exception's text, for logs and dialogs.
std::string Describe(const std::exception_ptr& error);

}  // namespace engine
