#include "world/chat/chat_log.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "engine/text/format.h"
#include "net/chat/chat_category.h"
#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "proto/stored_data.pb.h"
#include "world/database.h"
#include "world/people.h"

namespace world {
namespace {

using net::ChatCategory;

constexpr size_t kPageSize = 30;
constexpr size_t kKeptPosts = 200;  // per channel

// Returns the numbers in a channel's name: 3 and 5 for "dm_3_5".
std::vector<uint64_t> NumbersIn(std::string_view channel) {
  std::vector<uint64_t> numbers;
  for (size_t split = channel.find('_'); split != channel.npos; split = channel.find('_', split + 1)) {
    uint64_t number = 0;
    std::from_chars(channel.data() + split + 1, channel.data() + channel.size(), number);
    numbers.push_back(number);
  }
  return numbers;
}

// Returns the name under which the sample lines for this kind of channel are stored.
std::string KindOf(const std::string& channel) {
  const auto category = net::FindChatCategory(channel);
  return category == ChatCategory::World ? "world" : category == ChatCategory::Beginner ? "beginner" : "";
}

bool IsIn(const proto::ChatPost& post, const std::string& channel) { return post.message().channel() == channel; }

// Updates the categories of unread channels in the client's data.
void UpdateUnreadCategories(const zuzoderaz::Channel& unread, proto::StoredData& data) {
  std::set<uint64_t> categories;
  for (const auto& channel : unread.channels())
    categories.insert(static_cast<uint64_t>(net::ToSubscriptionCategory(net::ChannelToCategory(channel))));
  data.mutable_chat_unread_categories()->mutable_list()->Assign(categories.begin(), categories.end());
}

}  // namespace

void ForgetUnread(Records& player, const std::string& channel) {
  if (std::ranges::count(player.Read<zuzoderaz::Channel>().channels(), channel) == 0) return;  // copies no record
  auto& unread = *player.Get<zuzoderaz::Channel>().mutable_channels();
  unread.erase(std::remove(unread.begin(), unread.end(), channel), unread.end());
  UpdateUnreadCategories(player.Get<zuzoderaz::Channel>(), player.Get<proto::StoredData>());
}

uint64_t LastDeletedPost(const Records& player, const std::string& channel) {
  const auto& deleted = player.Read<zuzoderaz::ChatMessageList>().list();
  const auto found = std::ranges::find(deleted, channel, &zuzoderaz::ChatMessage::channel);
  return found == deleted.end() ? 0 : found->id();
}

void SetLastDeletedPost(Records& player, const std::string& channel, uint64_t id) {
  if (id <= LastDeletedPost(player, channel)) return;
  auto& deleted = *player.Get<zuzoderaz::ChatMessageList>().mutable_list();
  const auto known = std::ranges::find(deleted, channel, &zuzoderaz::ChatMessage::channel);
  auto& last = known == deleted.end() ? *deleted.Add() : *known;
  last.set_channel(channel);
  last.set_id(id);
}

uint64_t ChatLog::Add(const proto::ChatPost& post) {
  const std::string& channel = post.message().channel();
  Begin(channel);
  auto& posts = *shared.Get<proto::ChatMessageListResponse>().mutable_messages();
  uint64_t id = posts.empty() ? 1 : posts.rbegin()->message().id() + 1;
  // Posts that a reader has deleted may have had higher numbers, and be gone.
  for (const uint64_t reader : Audience(channel))
    if (const Records* const player = database.FindPlayer(reader))
      id = std::max(id, LastDeletedPost(*player, channel) + 1);
  auto& added = *posts.Add();
  added = post;
  added.mutable_message()->set_id(id);

  const auto isThere = [&](const auto& each) { return IsIn(each, channel); };
  if (std::ranges::count_if(posts, isThere) > static_cast<ptrdiff_t>(kKeptPosts))
    posts.erase(std::ranges::find_if(posts, isThere));
  return id;
}

// Adds the sample lines to an empty channel, with dates in the last hours.
void ChatLog::Begin(const std::string& channel) {
  constexpr int64_t kSecondsBetween = 11 * 60;
  const auto* const lines = FindLines(channel);
  if (!lines || LatestPost(channel) != 0) return;
  auto& posts = *shared.Get<proto::ChatMessageListResponse>().mutable_messages();
  uint64_t id = posts.empty() ? 0 : posts.rbegin()->message().id();
  int64_t age = lines->message_size() * kSecondsBetween;
  for (const auto& line : lines->message()) {
    auto& post = *posts.Add();
    *post.mutable_user() = Describe(line.uid());
    auto& message = *post.mutable_message();
    message.set_id(++id);
    message.set_channel(channel);
    message.set_uid(line.uid());
    message.set_type(std::max(line.type(), 1u));
    message.set_message(line.message());
    message.set_attachment(line.attachment());
    message.set_posted_at(engine::Format("{0:x}", unixNow - age));
    age -= kSecondsBetween;
  }
}

proto::ChatMessageListResponse ChatLog::Page(uint64_t reader, const std::string& channel,
                                             std::span<const uint32_t> types, uint64_t oldestId) {
  Begin(channel);
  const Records& player = *database.FindPlayer(reader);
  const auto& blocked = player.Read<proto::StoredData>().block().list();
  const uint64_t lastDeleted = LastDeletedPost(player, channel);
  const auto& posts = shared.Read<proto::ChatMessageListResponse>().messages();
  proto::ChatMessageListResponse page;
  for (auto post = posts.rbegin(); post != posts.rend() && page.messages_size() < int(kPageSize); ++post) {
    const bool isWanted = types.empty() || std::ranges::count(types, post->message().type()) > 0;
    const bool isOlder = oldestId == 0 || post->message().id() < oldestId;
    const bool isVisible = post->message().id() > lastDeleted && !blocked.contains(post->message().uid());
    if (IsIn(*post, channel) && isWanted && isOlder && isVisible) *page.add_messages() = *post;
  }
  return page;
}

uint64_t ChatLog::LatestPost(const std::string& channel) const {
  const auto& posts = shared.Read<proto::ChatMessageListResponse>().messages();
  const auto latest = std::find_if(posts.rbegin(), posts.rend(), [&](const auto& post) { return IsIn(post, channel); });
  return latest == posts.rend() ? 0 : latest->message().id();
}

void ChatLog::Remove(const std::string& channel) {
  auto& posts = *shared.Get<proto::ChatMessageListResponse>().mutable_messages();
  posts.erase(std::remove_if(posts.begin(), posts.end(), [&](const auto& post) { return IsIn(post, channel); }),
              posts.end());
  // Delete the sample lines, too, or they would return.
  auto& lines = *shared.Get<proto::ChatActivityRequest>().mutable_list();
  lines.erase(std::remove_if(lines.begin(), lines.end(), [&](const auto& each) { return each.channel() == channel; }),
              lines.end());
}

const proto::ChatActivity* ChatLog::FindActivity(std::string_view name) const {
  const auto& all = shared.Read<proto::ChatActivityRequest>().list();
  const auto found = std::ranges::find(all, name, &proto::ChatActivity::channel);
  return found == all.end() ? nullptr : &*found;
}

const proto::ChatActivity* ChatLog::FindLines(const std::string& channel) const {
  const auto* const own = FindActivity(channel);
  return own ? own : FindActivity(KindOf(channel));
}

const proto::ChatActivity* ChatLog::FindLaterLines(const std::string& channel) const {
  const auto* const later = FindActivity(KindOf(channel) + " later");
  return later ? later : FindLines(channel);  // saved worlds of older versions have no later lines
}

proto::ChatUser ChatLog::Describe(uint64_t playerId) const {
  proto::ChatUser user;
  Records* const player = database.FindPlayer(playerId);
  if (!player) return user;
  const auto& data = player->Read<proto::StoredData>();
  user.set_nickname(data.player().nickname());
  user.set_job_id(data.player().job_id());
  user.set_job_level(CurrentJobLevel(data));
  user.set_favorite_equipment(FavoriteEquipment(data));
  user.set_max_job_level(HighestJobLevel(data));
  return user;
}

// Compares whole names, not just their numbers: otherwise players could open any number of channels, such as
// "world_1a".
bool ChatLog::Admits(uint64_t playerId, const std::string& channel) const {
  if (channel.starts_with("_badge_")) return channel == engine::Format("_badge_{0}", playerId);
  const auto category = net::FindChatCategory(channel);
  const auto numbers = NumbersIn(channel);
  Records* const player = database.FindPlayer(playerId);
  if (!category || numbers.empty() || !player) return false;
  const auto& data = player->Read<proto::StoredData>();
  switch (*category) {
    case ChatCategory::World:
    case ChatCategory::Beginner:
      return 1 <= numbers[0] && numbers[0] <= net::kWorldChannels + net::kBeginnerChannels &&
             channel == net::WorldChannel(static_cast<int>(numbers[0]));
    case ChatCategory::Guild:
      return data.guild_info().guild_id() != 0 && channel == net::GuildChannel(data.guild_info().guild_id());
    case ChatCategory::Direct: {
      if (numbers.size() != 2 || !std::ranges::count(numbers, playerId)) return false;
      const uint64_t partner = numbers[0] == playerId ? numbers[1] : numbers[0];
      if (partner == playerId || channel != net::DirectChannel(playerId, partner)) return false;
      Records* const other = database.FindPlayer(partner);
      return other && !other->Read<proto::StoredData>().block().list().contains(playerId) &&
             !data.block().list().contains(partner);
    }
    case ChatCategory::Group:
      return channel == net::GroupChannel(static_cast<uint32_t>(numbers[0])) &&
             std::ranges::count(Audience(channel), playerId) > 0;
    default:
      return database.isInRoom(playerId, channel);
  }
}

std::vector<uint64_t> ChatLog::Audience(const std::string& channel) const {
  const auto category = net::FindChatCategory(channel);
  if (category == ChatCategory::Direct) return NumbersIn(channel);
  std::vector<uint64_t> members;
  if (category != ChatCategory::Group) return members;
  for (const auto& member : shared.Read<zuzoderaz::ChatGroupMemberList>().list()) {
    if (member.chat_group_id() == NumbersIn(channel).at(0) && !member.is_invite()) members.push_back(member.uid());
  }
  return members;
}

void ChatLog::MarkUnread(uint64_t playerId, const std::string& channel) {
  Records* const player = database.FindPlayer(playerId);
  if (!player) return;
  auto& unread = player->Get<zuzoderaz::Channel>();
  if (std::ranges::count(unread.channels(), channel) > 0) return;
  unread.add_channels(channel);
  UpdateUnreadCategories(unread, player->Get<proto::StoredData>());
}

}  // namespace world
