#include "world/chat/chat_host.h"

#include <algorithm>
#include <cstdlib>

#include "net/chat/chat_category.h"
#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "world/chat/chat_log.h"
#include "world/database.h"

namespace world {
namespace {

constexpr int64_t kSilenceSeconds = 40;  // between two lines of the bots
constexpr int64_t kAnswerMs = 3'000;     // the delay of a bot's answer

zuzoderaz::ChatBody Line(const std::string& text) {
  zuzoderaz::ChatBody body;
  body.set_type(1);
  body.set_message(text);
  return body;
}

bool IsPublic(const std::string& channel) {
  const auto category = net::FindChatCategory(channel);
  return category && net::ToSubscriptionCategory(*category) == net::ChatCategory::World;
}

}  // namespace

ChatHost::ChatHost(Database& database, std::function<int64_t()> clock)
    : database(database),
      now(std::move(clock)),
      lastLineAt(now()),
      relay({.findPlayer = [this](const std::string& token) { return this->database.AccountOfSession(token, now()); },
             .describe = [this](uint64_t playerId) { return Log().Describe(playerId); },
             .now = now,
             .admits = [this](uint64_t playerId, const auto& channel) { return Log().Admits(playerId, channel); },
             .store = [this](const proto::ChatPost& post) { return Store(post); }}) {
  // Parties aren't saved, so nobody can read their posts any more.
  auto& posts = *database.Shared().Get<proto::ChatMessageListResponse>().mutable_messages();
  const auto isOfParty = [](const proto::ChatPost& post) {
    return net::FindChatCategory(post.message().channel()) == net::ChatCategory::Party;
  };
  posts.erase(std::remove_if(posts.begin(), posts.end(), isOfParty), posts.end());
}

ChatLog ChatHost::Log() const { return {database, database.Shared(), now()}; }

void ChatHost::Step(int64_t nowMs) {
  lastStepMs = nowMs;
  while (auto link = socket.Accept()) relay.Accept(std::move(link));
  relay.Step();
  for (const auto& channel : relay.Channels()) {
    if (net::FindChatCategory(channel) == net::ChatCategory::Group) relay.CloseToOthers(channel);
  }

  // The world's clock runs in real time, even in fast tests, whose chats these lines would fill.
  if (std::abs(now() - lastLineAt) >= kSilenceSeconds) SayNextLines();  // the clock may be set back
  const auto due = std::ranges::stable_partition(answers, [=](const Answer& answer) { return answer.dueMs > nowMs; });
  const std::vector<Answer> ripe(due.begin(), due.end());
  answers.erase(due.begin(), due.end());
  for (const auto& answer : ripe) SayNextAnswer(answer);

  // A save writes all records that players share, so a burst of posts is saved at once.
  constexpr int64_t kSavePeriodMs = 1000;
  if (nowMs < nextSaveMs) return;
  nextSaveMs = nowMs + kSavePeriodMs;
  Save();
}

void ChatHost::Finish() {
  for (const auto& answer : std::exchange(answers, {})) SayNextAnswer(answer);
  Save();
}

std::optional<std::set<uint64_t>> ChatHost::Readers(const std::string& channel) const {
  if (IsPublic(channel)) return std::nullopt;
  std::set<uint64_t> readers;
  for (const auto& [id, player] : database.Players())
    if (Log().Admits(id, channel)) readers.insert(id);
  return readers;
}

uint64_t ChatHost::Store(const proto::ChatPost& post) {
  const std::string& channel = post.message().channel();
  const uint64_t id = Log().Add(post);
  onPost(post);
  zuzoderaz::ChatBadge badge;
  badge.set_channel(channel);
  for (const uint64_t listener : Log().Audience(channel)) {
    if (listener == post.message().uid() || relay.IsListening(listener, channel)) continue;
    Log().MarkUnread(listener, channel);
    if (!database.IsBot(listener)) unsavedPlayers.insert(listener);
    relay.Publish("_badge_" + std::to_string(listener), realtime::OpCode::ChatBadge, badge);
  }
  if (!database.IsBot(post.message().uid())) {
    isUnsaved = true;
    PlanAnswer(post.message().uid(), channel);
  }
  return id;
}

void ChatHost::Save() {
  if (!std::exchange(isUnsaved, false) && unsavedPlayers.empty()) return;
  Database::Changes changes{.shared = database.Shared()};
  for (const uint64_t id : std::exchange(unsavedPlayers, {}))
    if (const Records* const player = database.FindPlayer(id)) changes.players[id] = *player;
  database.Store(std::move(changes), Database::IfUnsaved::SaveLater);
}

// Selects the bot who answers: the partner, a member of the group or guild, or one with sample lines for this channel.
void ChatHost::PlanAnswer(uint64_t playerId, const std::string& channel) {
  std::vector<uint64_t> others = Log().Audience(channel);
  if (net::FindChatCategory(channel) == net::ChatCategory::Guild) {
    const auto members = Readers(channel);
    others.assign(members->begin(), members->end());
  }
  if (const auto* const lines = Log().FindLines(channel); lines && others.empty()) {
    for (const auto& line : lines->message()) others.push_back(line.uid());
  }
  std::erase_if(others, [&](uint64_t other) { return other == playerId || !database.IsBot(other); });
  if (!others.empty()) answers.push_back({lastStepMs + kAnswerMs, others[answersSaid % others.size()], channel});
}

void ChatHost::SayNextLines() {
  lastLineAt = now();
  for (const auto& channel : relay.Channels()) {
    const auto* const lines = IsPublic(channel) ? Log().FindLaterLines(channel) : nullptr;
    if (!lines || lines->message().empty()) continue;
    // Starts at a different line after each start of the world.
    auto& said = linesSaid.try_emplace(channel, static_cast<size_t>(now() / kSilenceSeconds)).first->second;
    const zuzoderaz::ChatBody line = lines->message(static_cast<int>(said++ % lines->message_size()));
    if (line.type() <= 1) Say(line.uid(), channel, line.message());  // skip other kinds of posts
  }
}

void ChatHost::SayNextAnswer(const Answer& answer) {
  if (!Log().Admits(answer.playerId, answer.channel)) return;  // the bot may have been blocked or removed meanwhile
  const auto* const lines = Log().FindLines("answer");
  if (!lines || lines->message().empty()) return;
  const std::string text = lines->message(int(answersSaid++ % lines->message_size())).message();
  Say(answer.playerId, answer.channel, text);
  isUnsaved = true;
}

void ChatHost::Say(uint64_t playerId, const std::string& channel, const std::string& text) {
  database.lastSeen[playerId] = now();
  relay.Post(playerId, channel, Line(text));
}

}  // namespace world
