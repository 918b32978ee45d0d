#include "features/social/chat/chat_colors.h"

#include <algorithm>
#include <array>

#include "app/stored_data/stored_context.h"
#include "features/social/chat/rules/channel_holder.h"
#include "proto/user_data.pb.h"
#include "ui/styles/color_palette.h"

namespace social {

using ui::TextColorPalette;
using enum TextColorPalette::ColorName;

engine::Color ChatCategoryColor(net::ChatCategory category) {
  constexpr std::array kNames = {ChatWorld, ChatBeginner, ChatGuild, ChatPrivate, ChatGroup, ChatParty, ChatGvg};
  return TextColorPalette::ToColor(kNames.at(size_t(category)));
}

engine::Color ChatMessageColor(const zuzoderaz::ChatMessage& message) {
  const auto category = net::ChannelToCategory(message.channel());
  if (category != net::ChatCategory::Gvg) return ChatCategoryColor(category);
  if (message.type() == uint32_t(ChatType::GvgLiveCommentary)) return TextColorPalette::ToColor(ChatGvgLive);
  const auto guild = app::StoredContext::Instance().Get<proto::GuildInfo>();
  const bool isFromMaster = guild && guild->guild_master_id() == message.uid();
  return isFromMaster ? TextColorPalette::ToColor(ChatGvgEx) : ChatCategoryColor(category);
}

engine::Color AnnounceColor(int announceType) {
  constexpr std::array kNames = {InfoLv3, ChatAnnouncement1, ChatAnnouncement2, ChatAnnouncement3};
  return TextColorPalette::ToColor(kNames.at(size_t(std::clamp(announceType, 0, 3))));
}

engine::Color AnnounceFeedColor(int announceType) {
  constexpr std::array kNames = {ChatGvgLive, InfoLv1, InfoLv2, InfoLv3};
  return TextColorPalette::ToColor(kNames.at(size_t(std::clamp(announceType, 0, 3))));
}

}  // namespace social
