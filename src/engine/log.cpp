#include "engine/log.h"

#include <algorithm>
#include <atomic>
#include <iostream>
#include <mutex>
#include <shared_mutex>
#include <utility>

#include "engine/errors.h"
#include "engine/log_time.h"
#include "engine/values/date_time.h"

namespace engine {
namespace {

using Hear = std::function<void(const LogEntry&)>;

struct Listeners {
  std::shared_mutex calling;  // held shared while listeners are called
  std::mutex guard;
  std::vector<std::shared_ptr<Hear>> all;
  int captures = 0;
};

Listeners& Listening() {
  static Listeners listeners;
  return listeners;
}

// Set while this thread calls listeners, as a listener may itself log or be destroyed then.
thread_local bool isCallingListeners = false;

struct CallingListeners {
  const bool before = std::exchange(isCallingListeners, true);
  ~CallingListeners() { isCallingListeners = before; }
};

std::atomic<uint64_t> loggedFrame = 0;

constexpr std::string_view kNames[] = {"error", "assert", "warning", "info", "exception"};

}  // namespace

std::string LogTime() {
  return DateTime::UtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff") + " " + std::to_string(loggedFrame);
}

void SetLoggedFrame(uint64_t frame) { loggedFrame = frame; }

void Log(LogType type, std::string_view text) {
  const LogEntry entry{type, std::string(text)};
  std::vector<std::shared_ptr<Hear>> hearing;
  std::shared_lock calling(Listening().calling, std::defer_lock);
  if (!isCallingListeners) calling.lock();
  {
    const std::lock_guard lock(Listening().guard);
    hearing = Listening().all;
    if (Listening().captures == 0)
      std::clog << LogTime() << ' ' << kNames[static_cast<int>(type)] << ": " << text << '\n';
  }
  const CallingListeners mark;
  for (const auto& hear : hearing) (*hear)(entry);
}

void LogException(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
  } catch (const Error& e) {
    Log(LogType::Exception, std::string(e.what()) + " (thrown at" + e.origin.Text() + ")");
  } catch (...) {
    Log(LogType::Exception, Describe(error));
  }
}

LogListener::LogListener(Hear hear) : hear(std::make_shared<Hear>(std::move(hear))) {
  const std::lock_guard lock(Listening().guard);
  Listening().all.push_back(this->hear);
}

LogListener::~LogListener() {
  {
    const std::lock_guard lock(Listening().guard);
    std::erase(Listening().all, hear);
  }
  // Wait until no other thread is calling the listener.
  if (!isCallingListeners) const std::unique_lock wait(Listening().calling);
}

struct LogCapture::State {
  std::mutex guard;
  std::vector<LogEntry> entries;
};

LogCapture::LogCapture()
    : state(std::make_shared<State>()), listener([state = state](const LogEntry& entry) {
        const std::lock_guard lock(state->guard);
        state->entries.push_back(entry);
      }) {
  const std::lock_guard lock(Listening().guard);
  ++Listening().captures;
}

LogCapture::~LogCapture() {
  const std::lock_guard lock(Listening().guard);
  --Listening().captures;
}

bool LogCapture::IsAnyActive() {
  const std::lock_guard lock(Listening().guard);
  return Listening().captures > 0;
}

std::vector<LogEntry> LogCapture::Entries() const {
  const std::lock_guard lock(state->guard);
  return state->entries;
}

bool LogCapture::Contains(std::string_view text) const {
  const std::lock_guard lock(state->guard);
  return std::ranges::any_of(state->entries, [&](const LogEntry& e) { return e.text.find(text) != std::string::npos; });
}

}  // namespace engine
