/*
 * Drives local reminders and the cloud listener against fake device services and then looks at
 * what those services received. Settings, hires and jobs enter as text deltas merged into
 * StoredContext. Once Observation has started, such a merge by itself schedules or cancels
 * reminders and logs events, so the tests mostly merge and count. The server time is set by hand
 * wherever an expiry matters.
 */
#include "app/notifications/local_push_notification.h"

#include "app/app_test.h"
#include "app/clock/app_date_time.h"
#include "app/cloud/cloud_service_listener.h"
#include "app/context/observation.h"
#include "app/stored_data/stored_context.h"
#include "proto/stored_data.pb.h"
#include "support/record.h"

namespace app {
namespace {

void Merge(const std::string& delta) {
  StoredContext::Instance().Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(delta)));
}

class Notifications : public AppTest {
 protected:
  void Send(LocalPushChannel channel) {
    LocalPushNotification::Instance().Send(channel, {}, {}, engine::TimeSpan(1, 0, 0));
  }
  std::vector<std::string> Channels() const {
    std::vector<std::string> channels;
    for (const auto& [id, scheduled] : services.notifications->scheduled) channels.push_back(scheduled.channel);
    return channels;
  }
};

TEST_F(Notifications, ChannelsAreRegisteredOnce) {
  LocalPushNotification::Instance().RegisterChannel();
  LocalPushNotification::Instance().RegisterChannel();
  // Two calls leave two channels in the service, not four.
  EXPECT_EQ(services.notifications->channels.size(), 2u);
}

TEST_F(Notifications, DisabledKindsArentSent) {
  using enum LocalPushChannel;
  LocalPushNotification::Instance().RegisterChannel();
  // A kind is sent only if both push_all and its own flag are set: the second case has both flags
  // but no push_all and sends nothing. Each merge replaces the whole setting, so the flag for
  // PrefixIdentifier2 from the third case is gone in the fourth.
  const struct {
    const char* setting;
    std::vector<std::string> sent;
  } cases[] = {
      {"", {}},
      {"setting { push_roriz_ap_shortage: 1 push_mercenary_contract_expiration: 1 }", {}},
      {"setting { push_all: 1 push_mercenary_contract_expiration: 1 }", {"PrefixIdentifier2"}},
      {"setting { push_all: 1 push_roriz_ap_shortage: 1 }", {"PrefixIdentifier1"}},
  };
  for (const auto& c : cases) {
    // Removes what the previous case scheduled, which Channels would otherwise still list.
    LocalPushNotification::Instance().AllClear();
    Merge(c.setting);
    Send(Roriz);
    Send(Mercenary);
    EXPECT_EQ(Channels(), c.sent) << c.setting;
  }
}

TEST_F(Notifications, FollowChangedSettings) {
  AppDateTime::SyncServerTimeFromUnix("100");
  LocalPushNotification::Instance().RegisterChannel();
  Merge(
      "setting { push_all: 1 push_roriz_ap_shortage: 1 push_mercenary_contract_expiration: 1 }"
      "mercenary_hire { list { key: 1 value { expired_at: 'C8' } } } job { list { key: 1 value { level: 5 } } }");
  Observation::Instance().Start();
  // A second Start must not subscribe again; otherwise the new job level below would be logged
  // twice.
  Observation::Instance().Start();
  Send(LocalPushChannel::Roriz);
  // One reminder comes from Send, the other from the observed hire that is still running.
  EXPECT_EQ(Channels().size(), 2u);
  // Turning push_all off also cancels what was already scheduled.
  Merge("setting { push_all: 0 }");
  EXPECT_EQ(Channels().size(), 0u);
  Merge("setting { push_all: 1 push_mercenary_contract_expiration: 1 }");
  // The hire's reminder is rebuilt from stored data. The other one came from a single Send, so
  // nothing brings it back.
  EXPECT_EQ(Channels(), std::vector<std::string>{"PrefixIdentifier2"}) << "the hire still runs";

  // The highest level starts at 5. Deleting an absent job changes nothing, a second job at level 5
  // only equals the highest, and level 6 exceeds it, which gives the one event.
  for (const char* job : {"del: 9", "add { key: 2 value { level: 5 } }", "add { key: 2 value { level: 6 } }"})
    Merge("job { " + std::string(job) + " }");
  ASSERT_EQ(services.analytics->events.size(), 1u) << "one for each new highest level";
  EXPECT_EQ(services.analytics->events[0].second[0].second, 6);
}

TEST_F(Notifications, RemindOfEndedMercenaryContracts) {
  AppDateTime::SyncServerTimeFromUnix("100");
  LocalPushNotification::Instance().RegisterChannel();
  Merge("setting { push_all: 1 push_mercenary_contract_expiration: 1 }");
  Observation::Instance().Start();
  // Expiry times are read as hexadecimal: '60' is 96, already past at time 100, and 'C8' is 200,
  // still ahead. Three reminders is the limit, so the fourth running hire is logged and not
  // scheduled. Once hires 3 and 4 are deleted, 2 and 5 remain and both get a reminder.
  const struct {
    const char* hires;
    size_t reminders;
    bool isLogged;
  } cases[] = {
      {"list { key: 1 value { expired_at: '60' } } list { key: 2 value { expired_at: 'C8' } }", 1, false},
      {"add { key: 3 value { expired_at: 'C9' } } add { key: 4 value { expired_at: 'CA' } }", 3, false},
      {"add { key: 5 value { expired_at: 'CB' } }", 3, true},
      {"del: 3 del: 4", 2, false},
  };
  for (const auto& c : cases) {
    const engine::LogCapture log;
    // The cases build on each other: every merge changes the hires left by the one before.
    Merge("mercenary_hire { " + std::string(c.hires) + " }");
    EXPECT_EQ(Channels().size(), c.reminders) << c.hires;
    EXPECT_EQ(log.Contains("OverLimitNum"), c.isLogged) << c.hires;
  }
}

TEST_F(Notifications, LinksOpenScenesOfTheGameOnly) {
  CloudServiceListener cloud;
  std::vector<std::string> places;
  const auto listening = cloud.ObserveTransition().Subscribe([&](const auto& place) { places.push_back(place); });
  const engine::LogCapture log;
  // Just the first link is passed on, as the part after its host. Another scheme, the same text
  // further back in a link and an empty link are all dropped.
  for (const char* link :
       {"http://transition/shop/3", "https://transition/shop", "http://evil/?http://transition/x", ""})
    services.links->received.OnNext(link);
  EXPECT_EQ(places, std::vector<std::string>{"shop/3"});
  listening.Dispose();

  services.push->tokenReceived.OnNext("secret");
  EXPECT_EQ(cloud.Token(), "secret");
  // The token must be usable by the app but never appear in the log.
  EXPECT_FALSE(log.Contains("secret"));
  cloud.GetTokenAsync().Forget();
  // A token that has already arrived is reused, so nothing is fetched.
  EXPECT_EQ(services.push->fetches, 0);

  engine::LogError("broken");
  EXPECT_EQ(services.crashes->errors, std::vector<std::string>{"broken"}) << "warnings are no errors";
}

}  // namespace
}  // namespace app
