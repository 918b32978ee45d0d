// The one log of the client: written to the terminal and to whoever listens (crash reports, the debug screen, tests).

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

// Any thread may log.
void Log(LogType type, std::string_view text);
inline void LogInfo(std::string_view text) { Log(LogType::Log, text); }
inline void LogWarning(std::string_view text) { Log(LogType::Warning, text); }
inline void LogError(std::string_view text) { Log(LogType::Error, text); }

// Logs a failure that nobody can handle; a cancellation is none and stays silent.
void LogException(const std::exception_ptr& error);

// Hears every entry on the thread that logs it, until destroyed.
class LogListener {
 public:
  explicit LogListener(std::function<void(const LogEntry&)> hear);
  ~LogListener();
  LogListener(const LogListener&) = delete;
  LogListener& operator=(const LogListener&) = delete;

 private:
  std::shared_ptr<std::function<void(const LogEntry&)>> hear;
};

// For tests: keeps what is logged while it lives. That stays off the terminal and fails no test.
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
