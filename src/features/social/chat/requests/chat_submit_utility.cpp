#include "features/social/chat/requests/chat_submit_utility.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_attachment.h"
#include "features/social/chat/rules/chat_post.h"
#include "features/social/chat/rules/world_channels.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "net/api/guild_api.h"
#include "net/chat/realtime_context.h"
#include "proto/nocontent.pb.h"

namespace social {
namespace {

using app::Term;
using guild::GuildUtils;

party::PartyRoomPtr CurrentRoom() { return party::CurrentParty::Get().CurrentRoom(); }

ChatAttachment DescribeRoom() {
  const auto room = CurrentRoom();
  if (!room) throw engine::InvalidOperation("There is no party to describe.");
  const auto& property = room->Property();
  return {
      .partyId = room->Id(), .stageId = property.StageId(), .power = property.Power(), .jobLevel = property.JobLevel()};
}

zuzoderaz::ChatBody Body(ChatType type, const std::string& text, const std::string& attachment = {}) {
  zuzoderaz::ChatBody body;
  body.set_uid(OwnPlayerId());
  body.set_type(static_cast<uint32_t>(type));
  body.set_message(text);
  body.set_attachment(attachment);
  return body;
}

}  // namespace

zuzoderaz::ChatBody ChatSubmitUtility::CreateMessageBody(const std::string& text) {
  return Body(ChatType::Message, text);
}

zuzoderaz::ChatBody ChatSubmitUtility::CreateRecruitChatBody(const std::string& text) {
  return Body(ChatType::PartyRecruit, text, DescribeRoom().ToJson());
}

zuzoderaz::ChatBody ChatSubmitUtility::CreateReinforcementChatBody() {
  ChatAttachment attachment = DescribeRoom();
  attachment.raidId = CurrentRoom()->Property().RaidId();
  attachment.guildId = GuildUtils::OwnGuildId();
  return Body(ChatType::PartyRecruit, Term("Chat/ReinforcementMessage"), attachment.ToJson());
}

std::string ChatSubmitUtility::CreateRecruitMessageString() {
  const auto room = CurrentRoom();
  const bool isLarge = room && room->Property().MaxPlayers() != party::RoomProperty::MaxPlayer4;
  return isLarge ? Term("Party/8PlayerRecruitMessage") : Term("Party/DefaultRecruitMessage");
}

ChatSubmitUtility::Outcome ChatSubmitUtility::SubmitCurrentWorldChat(const zuzoderaz::ChatBody& body) {
  return SubmitChat(net::WorldChannel(std::max(0, WorldChannelSelector::SavedChannelIndex()) + 1), body);
}
ChatSubmitUtility::Outcome ChatSubmitUtility::SubmitGuildChat(const zuzoderaz::ChatBody& body) {
  return SubmitChat(net::GuildChannel(GuildUtils::OwnGuildId()), body);
}
ChatSubmitUtility::Outcome ChatSubmitUtility::SubmitFriendChat(uint64_t playerId, const zuzoderaz::ChatBody& body) {
  return SubmitChat(net::DirectChannel(OwnPlayerId(), playerId), body);
}
ChatSubmitUtility::Outcome ChatSubmitUtility::SubmitGroupChat(uint32_t groupId, const zuzoderaz::ChatBody& body) {
  return SubmitChat(net::GroupChannel(groupId), body);
}

ChatSubmitUtility::Outcome ChatSubmitUtility::SubmitChat(std::string channel, zuzoderaz::ChatBody body) {
  const auto error = co_await net::RealtimeContext::Instance().ChatPublishAsync(channel, body);
  // The guild's counter doesn't matter for the post, so a failed request is ignored.
  if (net::ChannelToCategory(channel) == net::ChatCategory::Guild)
    net::GuildApi::ChatSendCount().InBackground().Forget();
  co_return error;
}

}  // namespace social
