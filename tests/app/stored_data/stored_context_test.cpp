#include "app/stored_data/stored_context.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "proto/nocontent.pb.h"
#include "proto/stored_data.pb.h"
#include "support/record.h"

namespace app {
namespace {

using testing::ElementsAre;

std::shared_ptr<const proto::StoredData> Delta(const std::string& text) {
  return std::make_shared<proto::StoredData>(Record<proto::StoredData>(text));
}

// Lists the stored jobs' ids and levels: "1:5 2:7".
std::string Levels(const StoredTable<proto::StoredJob>& jobs) {
  std::string text;
  for (const auto& [id, job] : jobs) text += std::to_string(id) + ":" + std::to_string(job->level()) + " ";
  return text;
}

class StoredContextTest : public testing::Test {
 protected:
  std::string Jobs() const { return Levels(stored.Get<proto::StoredJob>()); }
  StoredContext stored;
  rx::CompositeDisposable subscriptions;
};

TEST_F(StoredContextTest, MergesTables) {
  const struct {
    const char* delta;
    const char* jobs;
  } steps[] = {
      {"job { add { key: 1 value { level: 5 } } }", "1:5 "},
      {"job { list { key: 1 value { level: 6 } } list { key: 2 value { level: 7 } } list { key: 3 value {} }"
       "      del: 3 del: 99 add { key: 4 value { level: 8 } } }",
       "1:6 2:7 4:8 "},
      {"job { del: 1 add { key: 1 value { level: 9 } } }", "1:9 2:7 4:8 "},  // `del` is applied before `add`
      {"job {}", "1:9 2:7 4:8 "},                                            // a missing list doesn't empty the table
      {"player { id: 1 }", "1:9 2:7 4:8 "},
      {"job { list { key: 5 value { level: 1 } } }", "5:1 "},
  };
  for (const auto& step : steps) {
    stored.Merge(Delta(step.delta));
    EXPECT_EQ(Jobs(), step.jobs) << step.delta;
  }
}

TEST_F(StoredContextTest, HeldRecordsDontChange) {
  stored.Merge(Delta("player { dodo: 1 } job { add { key: 1 value { level: 5 } } }"));
  const auto player = stored.Get<puser::Player>();
  const auto job = stored.Get<proto::StoredJob>().at(1);
  const auto delta = Delta("player { dodo: 2 } job { add { key: 1 value { level: 6 } } }");
  stored.Merge(delta);
  EXPECT_EQ(player->dodo(), 1u);
  EXPECT_EQ(job->level(), 5u);
}

TEST_F(StoredContextTest, WholeTablesArentCopied) {
  const auto whole = Delta("player { dodo: 2 } job { list { key: 1 value { level: 6 } } }");
  stored.Merge(whole);
  EXPECT_EQ(stored.Get<puser::Player>().get(), &whole->player()) << "taken, not copied";
  EXPECT_EQ(stored.Get<proto::StoredJob>().at(1).get(), &whole->job().list().at(1));
}

TEST_F(StoredContextTest, AddedRecordsDontKeepTheirReply) {
  auto reply = Delta("job { add { key: 2 value { level: 7 } } }");
  const std::weak_ptr kept = reply;
  stored.Merge(std::exchange(reply, nullptr));
  EXPECT_TRUE(kept.expired());
  EXPECT_EQ(Jobs(), "2:7 ");
}

TEST_F(StoredContextTest, EmitsFieldByFieldThenTheWholeDelta) {
  std::vector<std::string> told;
  const auto hear = [&](std::string what) { return [&told, what](const auto&) { told.push_back(what); }; };
  subscriptions << stored.ObserveStoredDataDelta().Subscribe(hear("whole"))
                << stored.ObserveChangedStoredDataDelta<proto::StoredJob>().Subscribe(hear("job delta"))
                << stored.ObserveStoredData<proto::StoredJob>().Subscribe(hear("jobs"))
                << stored.ObserveStoredData<puser::Player>().Subscribe([&](const auto& player) {
                     told.push_back("player " + std::to_string(player->dodo()) + " jobs " + Jobs());
                   });
  stored.Merge(Delta("player { dodo: 3 } job { add { key: 1 value { level: 5 } } }"));
  EXPECT_THAT(told, ElementsAre("player 3 jobs ", "jobs", "job delta", "whole"));

  told.clear();
  stored.Merge(Delta("job {}"));
  EXPECT_THAT(told, ElementsAre("jobs", "job delta", "whole"));

  told.clear();
  subscriptions << stored.ObserveStoredData<proto::StoredJob>().Subscribe(hear("late"))
                << stored.ObserveStoredData<proto::StoredItem>().Subscribe(hear("never came"))
                << stored.ObserveChangedStoredDataDelta<proto::StoredJob>().Subscribe(hear("no replay"));
  EXPECT_THAT(told, ElementsAre("late"));
}

TEST_F(StoredContextTest, FindsTheDeltaInAReply) {
  const auto reply =
      std::make_shared<proto::Nocontent>(Record<proto::Nocontent>("stored_data { generation: 7 player { dodo: 4 } }"));
  stored.Merge(reply);
  EXPECT_EQ(stored.Get<puser::Player>()->dodo(), 4u);
  EXPECT_EQ(stored.Generation(), 7u);
  stored.Merge(std::make_shared<proto::Nocontent>());
  EXPECT_EQ(stored.Generation(), 7u) << "the reply said nothing";
  stored.Merge(Delta("player {}"));
  EXPECT_EQ(stored.Generation(), 0u) << "the delta said 0";

  const auto kept = Delta("generation: 9 player { dodo: 5 } currency { total_orb: 6 }");
  stored.MergeProperty<proto::Currency>(kept);
  EXPECT_EQ(stored.Get<proto::Currency>()->total_orb(), 6u);
  EXPECT_EQ(stored.Get<puser::Player>()->dodo(), 0u);
}

TEST_F(StoredContextTest, FailingObserverDoesntStopTheOthers) {
  int heard = 0;
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe([](const auto&) {
    throw std::runtime_error("x");
  }) << stored.ObserveStoredData<puser::Player>().Subscribe([&](const auto&) { ++heard; });
  const engine::LogCapture log;
  stored.Merge(Delta("player {} job { add { key: 1 value { level: 5 } } }"));
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(Jobs(), "1:5 ");
  EXPECT_TRUE(log.Contains("x"));
}

TEST_F(StoredContextTest, IdsOfAnotherTypeDeleteNothing) {
  const engine::LogCapture log;
  stored.Merge(Delta("condition_progress { add { key: 4294967297 value {} } }"));
  stored.Merge(Delta("condition_progress { del: 1 }"));
  EXPECT_EQ(stored.Get<proto::StoredConditionProgress>().size(), 1u);
  EXPECT_TRUE(log.Contains("StoredConditionProgress"));
}

TEST_F(StoredContextTest, StreamsOutliveTheContext) {
  auto other = std::make_unique<StoredContext>();
  other->Merge(Delta("player { dodo: 3 }"));
  const auto players = other->ObserveStoredData<puser::Player>();
  other = nullptr;
  subscriptions << players.Subscribe([](const auto& player) { EXPECT_EQ(player->dodo(), 3u); });
}

TEST_F(StoredContextTest, OnDestroyCompletesTheStreams) {
  bool completed = false;
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe({}, {}, [&] { completed = true; });
  stored.OnDestroy();
  EXPECT_TRUE(completed);
}

}  // namespace
}  // namespace app
