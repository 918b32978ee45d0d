// Exceptions that callers handle separately. All other failures are a std::runtime_error. The text says what was wrong.

#pragma once

#include <array>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// The running calls, so that the log can say where an error was thrown.
class CallStack {
 public:
  CallStack() = default;  // empty
  static CallStack Here();

  // " 0x40fa37c 0x40a3673": addresses in this program. CONTRIBUTING.md says how to turn them into lines.
  std::string Text() const;

 private:
  std::array<void*, 16> calls;
  int count = 0;
};

struct Error : std::runtime_error {
  explicit Error(const std::string& message, CallStack origin = CallStack::Here())
      : std::runtime_error(message), origin(origin) {}
  CallStack origin;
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
  explicit Cancelled(const std::string& reason = "The operation was cancelled.") : Error(reason, CallStack()) {}
};

// Returns an exception's text, for logs and dialogs.
std::string Describe(const std::exception_ptr& error);

}  // namespace engine
