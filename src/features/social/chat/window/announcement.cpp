#include "features/social/chat/window/announcement.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/scene/scene_object.h"
#include "engine/text/blank.h"
#include "features/social/chat/chat_colors.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/running_announce.h"
#include "proto/user_data.pb.h"
#include "streaming/notify.pb.h"
#include "ui/styles/color_palette.h"

namespace social {
namespace {

using ui::TextColorPalette;

std::string WithoutTrailingSpace(const std::string& text) {
  const size_t end = text.find_last_not_of(" \t\r\n");
  return end == text.npos ? "" : text.substr(0, end + 1);
}

std::optional<Announcement> GuildBoard() {
  const auto guild = app::StoredContext::Instance().Get<proto::GuildInfo>();
  if (!guild || guild->guild_id() == 0 || !guild->guild_board_announcement().is_guild_announcement()) return {};
  const auto& board = guild->guild_board_announcement();
  // The guild's board takes the place of the server's announcements, so the title names it.
  std::string title = app::Term("Guild/GuildInfoBoard");
  if (!engine::IsBlank(board.title())) title += ": " + board.title();
  return Announcement{.type = Announcement::Type::Guild,
                      .title = title,
                      .body = WithoutTrailingSpace(board.message()),
                      .color = TextColorPalette::ToColor(TextColorPalette::ColorName::ChatAnnouncementGuild)};
}

}  // namespace

rx::Observable<std::optional<Announcement>> ObserveAnnouncement() {
  const auto guild = app::StoredContext::Instance().ObserveStoredData<proto::GuildInfo>().AsUnit().StartWith({});
  const auto category = ChannelHolder::Instance().category.Observe();
  return ObserveRunningAnnounce().CombineLatest(guild.CombineLatest(category)).Select([](const auto& latest) {
    if (latest.second.second == net::ChatCategory::Guild) {
      if (auto board = GuildBoard()) return board;
    }
    const auto& announce = latest.first;
    if (!announce) return std::optional<Announcement>();
    return std::optional(Announcement{.title = announce->title(),
                                      .body = announce->message(),
                                      .uri = announce->url(),
                                      .color = AnnounceColor(announce->announcetype())});
  });
}

void ChatAnnouncement::Created() {
  subscriptions << linkButton->ObserveClick().Subscribe([this](auto) {
    if (!engine::IsBlank(uri)) engine::AppServices().system->OpenAddress(uri);
  });
}

void ChatAnnouncement::SetAnnouncement(const std::optional<Announcement>& value) {
  Object().SetActive(value.has_value());
  if (!value) return;
  const bool isFromPlayer = value->type == Announcement::Type::Guild;
  isFromPlayer ? titleText->SetText(value->title) : titleText->SetRichText(value->title);
  isFromPlayer ? bodyText->SetText(value->body) : bodyText->SetRichText(value->body);
  titleText->SetColor(value->color);
  uri = value->uri;
}

}  // namespace social
