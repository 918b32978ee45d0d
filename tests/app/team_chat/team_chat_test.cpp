#include "app/team_chat/team_chat.h"

#include <gtest/gtest.h>

#include "app/team_chat/log_text.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "loopback/http_host.h"
#include "support/real_time.h"

namespace app {
namespace {

TEST(TeamChat, PostsToAChannel) {
  engine::FrameLoop loop;
  loopback::HttpHost server;
  server.On("/api/chat.postMessage", loopback::Answers("{}"));
  EXPECT_THROW(TeamChat({.address = server.Url("/api/"), .token = ""}), engine::ArgumentError);
  const TeamChat chat({.address = server.Url("/api/"), .token = "secret", .userName = "build"});
  const auto post = [&](const std::string& channel) {
    const auto task = chat.Post(channel, "too slow");
    support::StepInRealTime(loop, [&] { return task.IsDone(); });
    return task.Get();
  };
  EXPECT_FALSE(post(""));
  EXPECT_TRUE(post("#client"));
  ASSERT_EQ(server.Calls().size(), 1u);
  EXPECT_EQ(server.Calls()[0].body, "token=secret&channel=%23client&username=build&text=too%20slow");
  EXPECT_EQ(server.Calls()[0].query, "") << "addresses are logged, the token must not be";
}

TEST(TeamChat, FramesMessages) {
  const struct {
    const char* message;
    ChatAttachment attachment;
    const char* json;
  } cases[] = {
      {"one\ntwo", {}, R"([{"fallback":"one\ntwo","text":"one\ntwo"}])"},
      {"one", {.hasTitle = true}, R"([{"fallback":"one","title":"one"}])"},
      {"one\r\ntwo\n3", {.hasTitle = true}, R"([{"fallback":"one\r\ntwo\n3","title":"one","text":"two\n3"}])"},
      {"one\ntwo\n3",
       {.color = "good", .hasTitle = true},
       R"([{"fallback":"one\ntwo\n3","title":"one","text":"two\n3","color":"good"}])"},
      {"",
       {.fields = {{"a", "1"}, {"b", "\"2\""}}},
       R"([{"fallback":"","text":"","fields":[{"title":"a","value":"1"},{"title":"b","value":"\"2\""}]}])"},
  };
  for (const auto& c : cases) EXPECT_EQ(WriteAttachment(c.message, c.attachment), c.json);
}

TEST(LogText, GroupsLines) {
  using enum LogMessage::Type;
  const std::vector<LogMessage> lines = {{"", Title, 0, "Night build"},
                                         {"map", Info, 1, "fine"},
                                         {"map", Warning, 1, "slow"},
                                         {"shop", Error, 2, "broken"},
                                         {"map", Warning, 0, "again"}};
  EXPECT_EQ(ToChatText(lines, Warning), "Night build\n * map:\n    slow\n * shop:\n        `broken`\n * map:\nagain\n");
  const engine::LogCapture log;
  FlushToDebugConsole(lines, Warning);
  FlushToDebugConsole({}, Info);
  ASSERT_EQ(log.Entries().size(), 1u);
  EXPECT_EQ(log.Entries()[0].type, engine::LogType::Error) << "as grave as the gravest";
  EXPECT_TRUE(log.Contains("WARNING: slow"));
}

}  // namespace
}  // namespace app
