// The client's log. Entries are written to the terminal and passed to listeners, such as the crash reporter and tests.

#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

struct LogEntry {
  LogType type;
  std::string text;
};

// Writes a log entry; may be called on any thread.
void Log(LogType type, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogType::Log, text); }
inline void LogWarning(std::string_view text) { Log(LogType::Warning, text); }
inline void LogError(std::string_view text) { Log(LogType::Error, text); }

// Logs an exception that nothing else can handle. Cancelled isn't logged.
void LogException(const std::exception_ptr& error);

// Receives every log entry, on the thread that logs it, until the listener is destroyed.
class LogListener {
 public:
  explicit LogListener(std::function<void(const LogEntry&)> hear);
  ~LogListener();
  LogListener(const LogListener&) = delete;
  LogListener& operator=(const LogListener&) = delete;

 private:
  std::shared_ptr<std::function<void(const LogEntry&)>> hear;
};

// For tests: captures log entries while it exists. They aren't written to the terminal, and errors among them don't
// fail the test.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  std::vector<LogEntry> Entries() const;
  bool Contains(std::string_view text) const;
  static bool IsAnyActive();

 private:
  struct State;
  std::shared_ptr<State> state;
  LogListener listener;
};

}  // namespace engine
