// Fakes of all platform services, which the client uses while a FakeServices exists:
//
//   support::FakeServices services;
//   services.device->batteryLevel = 0.2f;
//   …
//   EXPECT_THAT(services.system->opened, ElementsAre("https://…"));

#pragma once

#include <map>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "engine/device/attribution.h"
#include "engine/device/cloud_services.h"
#include "engine/device/device.h"
#include "engine/device/local_notifications.h"
#include "engine/device/operating_system.h"
#include "engine/device/rewarded_video.h"
#include "engine/device/services.h"
#include "engine/device/web_view.h"

namespace support {

// Its fields are the answers.
struct FakeDevice : engine::Device {
  // The getters read these fields at each call, so a test may change an answer at any time and the
  // client gets it at its next question.
  std::string systemDescription = "Android OS 13 / API-33";
  std::string model = "Test Phone";
  std::string name = "phone";
  std::string countryCode = "JP";
  int memoryMegabytes = 4096;
  int processorCount = 8;
  bool hasGpu = true;
  float batteryLevel = 1;
  engine::Reachability reachability = engine::Reachability::LocalNetwork;
  int64_t freeStorageMegabytes = 10000;

  std::string SystemDescription() const override { return systemDescription; }
  std::string Model() const override { return model; }
  std::string Name() const override { return name; }
  std::string CountryCode() const override { return countryCode; }
  int MemoryMegabytes() const override { return memoryMegabytes; }
  int ProcessorCount() const override { return processorCount; }
  bool HasGpu() const override { return hasGpu; }
  float BatteryLevel() const override { return batteryLevel; }
  engine::Reachability Reachability() const override { return reachability; }
  int64_t FreeStorageMegabytes() const override { return freeStorageMegabytes; }
};

// Records requests instead of passing them to a system. The clipboard keeps only the last text
// copied, while opened and toasts keep all of theirs in order.
struct FakeSystem : engine::OperatingSystem {
  std::vector<std::string> opened, toasts;
  std::string clipboard;
  // Only the answer to CanAskForReview: AskForReview counts calls even while this is false.
  bool canAskForReview = false;
  int reviews = 0;

  void Open(const std::string& address) override { opened.push_back(address); }
  // The comma operator discards the new element, so that the call returns true, as if the toast
  // had been shown.
  bool ShowToast(std::string_view text) override { return toasts.emplace_back(text), true; }
  void CopyToClipboard(std::string_view text) override { clipboard = text; }
  bool CanAskForReview() const override { return canAskForReview; }
  void AskForReview() override { ++reviews; }
};

// Holds scheduled notifications without ever showing them: no clock runs here, so an entry stays
// until it is cancelled.
struct FakeNotifications : engine::LocalNotifications {
  struct Scheduled {
    std::string channel;
    engine::LocalNotification notification;
  };
  std::vector<engine::NotificationChannel> channels;
  std::map<int, Scheduled> scheduled;  // by id; cancelled ones are gone
  std::vector<int> cancelledDisplayed;
  // Incremented before use, so the first id is 1. Cancelling doesn't lower it, so ids aren't
  // reused: after 1 and 2 are cancelled, the next is 3.
  int lastId = 0;
  int permissionRequests = 0;
  // Stays Pending until the test sets another value.
  engine::NotificationPermission permission = engine::NotificationPermission::NotRequested;

  void RegisterChannel(const engine::NotificationChannel& channel) override { channels.push_back(channel); }
  int Schedule(const std::string& channel, const engine::LocalNotification& notification) override {
    scheduled[++lastId] = {channel, notification};
    return lastId;
  }
  void CancelScheduled(int id) override { scheduled.erase(id); }
  // Displayed notifications aren't modelled, so this records the id and leaves the scheduled ones
  // alone.
  void CancelDisplayed(int id) override { cancelledDisplayed.push_back(id); }
  void CancelAllScheduled() override { scheduled.clear(); }
  void CancelAll() override { scheduled.clear(); }
  void RequestPermission() override {
    ++permissionRequests;
    permission = engine::NotificationPermission::Pending;
  }
  engine::NotificationPermission Permission() const override { return permission; }
};

struct FakeCrashReporter : engine::CrashReporter {
  // Guards errors alone, for reports from several threads at once. A test that reads errors while
  // other threads may still report must lock it as well; the other fields have no such protection.
  std::mutex guard;
  std::string userId;
  std::map<std::string, std::string> keys;
  std::vector<std::string> lines, errors;

  void SetUserId(std::string_view id) override { userId = id; }
  void SetKey(std::string_view key, std::string_view value) override { keys[std::string(key)] = value; }
  void Log(std::string_view line) override { lines.emplace_back(line); }
  // The second text is dropped, so tests can check only the first.
  void ReportError(std::string_view text, std::string_view) override {
    const std::lock_guard lock(guard);
    errors.emplace_back(text);
  }
};

struct FakeAnalytics : engine::Analytics {
  std::vector<std::pair<std::string, Parameters>> events;
  void LogEvent(std::string_view name, const Parameters& parameters) override { events.emplace_back(name, parameters); }
};

struct FakePushMessages : engine::PushMessages {
  std::string token;
  int fetches = 0;
  // Each call counts, also when the token hasn't changed, so fetches shows whether the client
  // asked again.
  engine::Task<std::string> FetchToken() override { return ++fetches, engine::Finished(token); }
};

struct FakeDynamicLinks : engine::DynamicLinks {
  int forgotten = 0;
  void ForgetLaunchLink() override { ++forgotten; }
};

struct FakeAttribution : engine::Attribution {
  std::vector<engine::AttributionSettings> started;
  // The revenue is nullopt for an event tracked without one, which tells it from a revenue of
  // zero.
  std::vector<std::pair<std::string, std::optional<engine::Revenue>>> events;
  std::string deviceId;
  int permissionRequests = 0;
  // Changes only when the test sets it: RequestTrackingPermission counts the request but, unlike
  // RequestPermission of FakeNotifications, leaves the answer as it was.
  engine::TrackingPermission permission = engine::TrackingPermission::Unknown;

  void Start(const engine::AttributionSettings& settings) override { started.push_back(settings); }
  void Track(std::string_view token, const std::optional<engine::Revenue>& revenue) override {
    events.emplace_back(token, revenue);
  }
  std::string DeviceId() const override { return deviceId; }
  void RequestTrackingPermission() override { ++permissionRequests; }
  engine::TrackingPermission TrackingPermission() const override { return permission; }
};

// A test publishes `received`, `completed`, `closed` and so on in place of the advertising network.
struct FakeRewardedVideo : engine::RewardedVideo {
  std::string placement;
  // Load and Preload only count, so isReady stays false until the test sets it. To play a whole
  // video, a test sets it and then publishes the events itself.
  bool isOffered = true, isReady = false;
  int preloads = 0, loads = 0, shows = 0;

  bool IsOffered() const override { return isOffered; }
  bool IsReady() const override { return isReady; }
  void Preload() override { ++preloads; }
  void Load() override { ++loads; }
  void Show() override { ++shows; }
};

struct FakeWebView : engine::WebView {
  std::vector<std::string> loaded, schemes;
  engine::HttpHeaders headers;
  engine::ScreenArea area;
  // Stays -1 until Show is called, so that a call with 0 seconds can be told from none.
  float shownAfter = -1;

  void Load(std::string_view address) override { loaded.emplace_back(address); }
  void Show(float seconds) override { shownAfter = seconds; }
  void SetArea(const engine::ScreenArea& to) override { area = to; }
  // Replaces the whole set: headers of an earlier call don't remain.
  void SetHeaders(const engine::HttpHeaders& all) override { headers = all; }
  void AddScheme(std::string_view scheme) override { schemes.emplace_back(scheme); }
  // Acts as if a web page had opened that address.
  void Navigate(std::string_view address) { message.OnNext(engine::WebViewMessage::Parse(address)); }
};

class FakeServices {
 public:
  FakeServices();
  ~FakeServices();
  // A copy would restore the services a second time, while the factories would still point to the
  // original object.
  FakeServices(const FakeServices&) = delete;
  FakeServices& operator=(const FakeServices&) = delete;

  // The service table shares these pointers, so a test can change a fake that the client already
  // uses, and a client object that keeps such a pointer keeps its fake alive.
  const std::shared_ptr<FakeDevice> device = std::make_shared<FakeDevice>();
  const std::shared_ptr<FakeSystem> system = std::make_shared<FakeSystem>();
  const std::shared_ptr<FakeNotifications> notifications = std::make_shared<FakeNotifications>();
  const std::shared_ptr<FakeCrashReporter> crashes = std::make_shared<FakeCrashReporter>();
  const std::shared_ptr<FakeAnalytics> analytics = std::make_shared<FakeAnalytics>();
  const std::shared_ptr<FakePushMessages> push = std::make_shared<FakePushMessages>();
  const std::shared_ptr<FakeDynamicLinks> links = std::make_shared<FakeDynamicLinks>();
  const std::shared_ptr<FakeAttribution> attribution = std::make_shared<FakeAttribution>();
  std::vector<std::shared_ptr<FakeRewardedVideo>> videos;  // in the order they were made
  std::vector<std::shared_ptr<FakeWebView>> webViews;

 private:
  // The table that was in use before, held until the destructor puts it back.
  engine::Services previous;
};

}  // namespace support
