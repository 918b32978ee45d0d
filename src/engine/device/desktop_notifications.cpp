#include "engine/device/desktop_notifications.h"

#include <dbus/dbus.h>

#include <algorithm>
#include <mutex>
#include <span>

#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"

namespace engine {
namespace {

constexpr const char* kService = "org.freedesktop.Notifications";
constexpr const char* kPath = "/org/freedesktop/Notifications";

using Message = std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)>;

Message NewCall(const char* method) {
  return {dbus_message_new_method_call(kService, kPath, kService, method), dbus_message_unref};
}

// Returns null if the service doesn't answer.
Message Ask(DBusConnection& connection, const Message& call) {
  constexpr int kPatience = 3000;  // milliseconds
  return {dbus_connection_send_with_reply_and_block(&connection, call.get(), kPatience, nullptr),
          [](DBusMessage* message) {
            if (message) dbus_message_unref(message);
          }};
}

// Tells whether the service reads texts as markup: other players' messages must not.
bool ReadsMarkup(DBusConnection& connection) {
  const Message reply = Ask(connection, NewCall("GetCapabilities"));
  char** names = nullptr;
  int count = 0;
  if (!reply || !dbus_message_get_args(reply.get(), nullptr, DBUS_TYPE_ARRAY, DBUS_TYPE_STRING, &names, &count,
                                       DBUS_TYPE_INVALID))
    return false;
  const bool hasMarkup = std::ranges::count(std::span(names, size_t(count)), std::string_view("body-markup")) > 0;
  dbus_free_string_array(names);
  return hasMarkup;
}

std::string EscapeMarkup(const std::string& text) {
  std::string escaped;
  for (const char letter : text)
    escaped += letter == '&' ? "&amp;" : letter == '<' ? "&lt;" : letter == '>' ? "&gt;" : std::string(1, letter);
  return escaped;
}

}  // namespace

// Used by workers: the service may take its time, or have to be started first.
class DesktopNotifications::Desktop {
 public:
  Desktop() = default;
  ~Desktop() {
    if (!connection) return;
    dbus_connection_close(connection);
    dbus_connection_unref(connection);
  }
  Desktop(const Desktop&) = delete;
  Desktop& operator=(const Desktop&) = delete;

  void Show(int id, const std::string& appName, const std::string& title, const std::string& text) {
    const std::scoped_lock lock(guard);
    if (!Connect()) return;
    const Message call = NewCall("Notify");
    const std::string shownText = readsMarkup ? EscapeMarkup(text) : text;
    const char *const name = appName.c_str(), *const icon = "", *const summary = title.c_str(),
                      *const body = shownText.c_str();
    const dbus_uint32_t replaced = 0;
    const dbus_int32_t untilItsOwnTime = -1;
    dbus_message_append_args(call.get(), DBUS_TYPE_STRING, &name, DBUS_TYPE_UINT32, &replaced, DBUS_TYPE_STRING, &icon,
                             DBUS_TYPE_STRING, &summary, DBUS_TYPE_STRING, &body, DBUS_TYPE_INVALID);
    DBusMessageIter arguments, list;
    dbus_message_iter_init_append(call.get(), &arguments);
    for (const char* const type : {"s", "{sv}"}) {  // no actions, no hints
      dbus_message_iter_open_container(&arguments, DBUS_TYPE_ARRAY, type, &list);
      dbus_message_iter_close_container(&arguments, &list);
    }
    dbus_message_iter_append_basic(&arguments, DBUS_TYPE_INT32, &untilItsOwnTime);
    const Message reply = Ask(*connection, call);
    dbus_uint32_t number = 0;
    if (reply && dbus_message_get_args(reply.get(), nullptr, DBUS_TYPE_UINT32, &number, DBUS_TYPE_INVALID))
      shown[id] = number;
  }

  void Close(int id) {
    const std::scoped_lock lock(guard);
    const auto known = shown.find(id);
    if (known == shown.end()) return;
    const Message call = NewCall("CloseNotification");
    dbus_message_append_args(call.get(), DBUS_TYPE_UINT32, &known->second, DBUS_TYPE_INVALID);
    dbus_connection_send(connection, call.get(), nullptr);
    dbus_connection_flush(connection);
    shown.erase(known);
  }

 private:
  // Once; a desktop doesn't get the service while it runs.
  bool Connect() {
    if (std::exchange(hasTried, true)) return connection != nullptr;
    // Without an address the library would start a bus that nobody listens to.
    if (!std::getenv("DBUS_SESSION_BUS_ADDRESS")) return false;
    connection = dbus_bus_get_private(DBUS_BUS_SESSION, nullptr);
    if (!connection) return false;
    dbus_connection_set_exit_on_disconnect(connection, false);
    readsMarkup = ReadsMarkup(*connection);
    return true;
  }

  std::mutex guard;
  DBusConnection* connection = nullptr;
  bool hasTried = false, readsMarkup = false;
  std::map<int, dbus_uint32_t> shown;  // the service's numbers
};

DesktopNotifications::DesktopNotifications(std::string appName)
    : appName(std::move(appName)), desktop(std::make_shared<Desktop>()) {
  subscriptions << AppServices().life.ObservePause().Subscribe([this](bool isPaused) { isInBackground = isPaused; });
}
DesktopNotifications::~DesktopNotifications() = default;

int DesktopNotifications::Schedule(const std::string&, const LocalNotification& notification) {
  const int id = ++lastId;
  const auto show = [this, id, title = notification.title, text = notification.text](auto) { Show(id, title, text); };
  // Timers stand still while the computer sleeps, and local time jumps when summer time begins or ends.
  const DateTime due = DateTime::UtcNow() + (notification.fireTime - DateTime::LocalNow());
  const auto isDue = [due](auto) { return DateTime::UtcNow() >= due; };
  waiting[id] = rx::Guard(rx::EveryFrame().Where(isDue).First().Subscribe(show));
  return id;
}

void DesktopNotifications::Show(int id, const std::string& title, const std::string& text) {
  if (!isInBackground) return;
  RunOnWorker([desktop = desktop, id, appName = appName, title, text] { desktop->Show(id, appName, title, text); });
}

void DesktopNotifications::ShowInBackground(const std::string& text) { Show(++lastId, appName, text); }

void DesktopNotifications::CancelDisplayed(int id) {
  RunOnWorker([desktop = desktop, id] { desktop->Close(id); });
}

void DesktopNotifications::CancelAll() {
  waiting.clear();
  for (int id = 1; id <= lastId; ++id) CancelDisplayed(id);
}

}  // namespace engine
