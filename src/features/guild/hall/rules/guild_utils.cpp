#include "features/guild/hall/rules/guild_utils.h"

#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "app/ng_words/text_verifier.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/task/waits.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"
#include "features/guild/hall/rules/guild_args.h"
#include "net/errors/api_error_code.h"
#include "net/errors/guild_error_dialog.h"
#include "scene/args/social_args.h"
#include "scene/window/window.h"

namespace guild {

using app::AppDateTime;

namespace {

// The refused request has told the player why.
engine::Task<> GoHomeAfterAlert() {
  co_await engine::FirstOf(scene::Window::Instance().ObserveDialogActiveChanged().Where(std::logical_not()));
  scene::Transition::Jump("field_normal");
}

}  // namespace

bool GuildUtils::IsGuildAdmin(net::GuildMemberType type, bool isMasterOnly) {
  return isMasterOnly ? type == net::GuildMemberType::Leader : type != net::GuildMemberType::Member;
}

uint64_t GuildUtils::OwnGuildId() {
  const auto info = app::StoredContext::Instance().Get<proto::GuildInfo>();
  return info ? info->guild_id() : 0;
}

net::GuildMemberType GuildUtils::OwnRole() {
  return static_cast<net::GuildMemberType>(app::StoredContext::Instance().Get<proto::GuildInfo>()->guild_member_role());
}

bool GuildUtils::IsInGuildOrLeaves() {
  if (OwnGuildId() != 0) return true;
  net::GuildErrorDialog::NoMember([] { scene::Transition::Jump("field_normal"); });
  return false;
}

bool GuildUtils::IsInGuildOrLeaves(const proto::GuildDetail& reply) {
  if (net::ApiErrorCode::Get(reply.error()) == net::ApiErrorCode::None) return true;
  GoHomeAfterAlert().Forget();
  return false;
}

engine::CheckedShared<const proto::GuildDetail> GuildUtils::OwnGuild() {
  return app::GuildContext::Instance().GuildDetail();
}

void GuildUtils::JumpGuild(uint64_t guildId) {
  if (guildId == 0) return;
  if (guildId == OwnGuildId())
    scene::Transition::Jump("guild_joined_top", std::make_shared<GuildJoinedTopArgs>());
  else
    scene::Transition::Jump("guild_notjoined_top", std::make_shared<GuildNotJoinedTopArgs>(guildId));
}

std::optional<engine::DateTime> GuildUtils::WaitsUntil(const proto::GuildPenalty& penalty) {
  const auto left = AppDateTime::TryParseDateTime(penalty.last_leaving_at());
  if (!left) return std::nullopt;
  const auto end = left->AddSeconds(static_cast<double>(penalty.interval()));
  return AppDateTime::Now() > end ? std::nullopt : std::optional(end);
}

std::string GetDateString(const std::string& serverDate) {
  const auto date = AppDateTime::TryParseDateTime(serverDate);
  if (!date) return "";
  const engine::TimeSpan past = AppDateTime::Now() - *date;
  if (past.TotalDays() >= 1) return date->ToString("yyyy/MM/dd");
  if (past.TotalHours() < 1) return app::Term("Guild/HistoryDateMinutesAgo", past.Minutes());
  if (past.Minutes() == 0) return app::Term("Guild/HistoryDateHoursAgo", past.Hours());
  return app::Term("Guild/HistoryDateHoursAndMinutesAgo", past.Hours(), past.Minutes());
}

const char* FindFaultInName(const std::string& name) {
  if (name.empty()) return "Guild/GuildFormedDialogErrorEmptyName";
  if (!app::TextVerifierWithCanNotUse::IsValidText(name)) return "Dialog/ErrorCanNotUseCharacter";
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(name)) return "Dialog/ErrorNGWordName";
  return engine::CountCharacters(name) > GuildUtils::kNameMaxLength ? "Guild/GuildFormedDialogErrorLongName" : nullptr;
}

const char* FindFaultInText(const std::string& text, size_t maxLength) {
  if (engine::CountCharacters(text) > maxLength) return "Guild/DialogDescriptionEditLongText";
  if (text.empty()) return "Guild/NoInputText";
  if (!app::TextVerifierWithCanNotUse::IsValidText(text)) return "Dialog/ErrorCanNotUseCharacter";
  return engine::IsBlank(text) || !app::TextVerifierWithNgWords::Instance().IsValidText(text) ? "Dialog/ErrorNGWordText"
                                                                                              : nullptr;
}

scene::SceneArgPtr GuildRankingArg() {
  const auto arg = std::make_shared<scene::RankingArgs>();
  arg->rankingId = 11;
  arg->bgmCueName = audio::BgmHelper::kGuildCueName;
  return arg;
}

}  // namespace guild
