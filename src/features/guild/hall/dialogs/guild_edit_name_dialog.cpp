#include "features/guild/hall/dialogs/guild_edit_name_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "app/text/number_text.h"
#include "engine/text/blank.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/social/profiles/profile_edit_dialog.h"
#include "master/master_util.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace guild {
namespace {

using app::Term;
using net::ApiErrorCode;

engine::TimeSpan NameCoolTime() {
  const auto changed = app::AppDateTime::TryParseDateTime(GuildUtils::OwnGuild()->guild().name_changed_at());
  if (!changed) return {};
  const auto minutes = master::MasterUtil::GetConstantValue<uint32_t>("guild_name_change_time_limit");
  return changed->AddMinutes(minutes) - app::AppDateTime::Now();
}

// Returns the reason why the guild can't change to this name now; empty if it can.
std::string ObjectionTo(const std::string& name, uint32_t price) {
  if (GuildUtils::OwnGuild()->guild().dodo() < price)
    return Term("Configurations/EditGuildName_Error_ByGuildDodoQuantity");
  if (const auto wait = NameCoolTime(); wait > engine::TimeSpan())
    return Term("Configurations/EditGuildName_Error_ByTimeLimitation", social::FormatTimeSpan(wait));
  if (name == GuildUtils::OwnGuild()->guild().name()) return Term("Guild/GuildFormedDialogErrorAlreadyUseName", name);
  return {};
}

}  // namespace

engine::Task<bool> GuildEditNameDialog::Ask() {
  return ui::AskClosable<GuildEditNameDialog>([](auto& view) { view.Setup(); });
}

GuildEditNameDialog::GuildEditNameDialog()
    : price(master::MasterUtil::GetConstantValue<uint32_t>("guild_name_change_need_cost", 1000000)) {}
GuildEditNameDialog::~GuildEditNameDialog() = default;

void GuildEditNameDialog::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  RunOn(buttonEditName->ObserveClick(), [this] { return EditName(); });
  inputFieldGuildName->SetCharacterLimit(kNameMaxLength);
  inputFieldGuildName->SetSubmitButton(*buttonEditName);
}

void GuildEditNameDialog::Setup() {
  const auto guild = GuildUtils::OwnGuild();
  guildNameText->SetText(guild->guild().name());
  guildDodoText->SetText(app::ToCommaString(price));
  guildDodoText->SetColor(engine::ThemeColor(guild->guild().dodo() < price ? "bad" : "text"));
}

engine::Task<> GuildEditNameDialog::EditName() {
  const std::string name(engine::Trim(inputFieldGuildName->String())), old = GuildUtils::OwnGuild()->guild().name();
  if (const char* const fault = FindFaultInName(name)) co_return co_await ui::Inform(Term(fault, kNameMaxLength));
  const std::string question = Term("Configurations/EditGuildName_Confirmation_Body", app::ToCommaString(price),
                                    app::ToCommaString(static_cast<int64_t>(GuildUtils::OwnGuild()->guild().dodo())));
  if (!co_await ui::Confirm(question, Term("Configurations/EditNickname_Confirmation_Yes"),
                            Term("Configurations/EditNickname_Confirmation_No")))
    co_return;
  if (const std::string objection = ObjectionTo(name, price); !objection.empty())
    co_return co_await ui::Inform(objection);

  const auto reply = co_await net::GuildApi::ChangeNameAsync(name);
  const auto code = ApiErrorCode::Get(reply->error());
  if (code == ApiErrorCode::DuplicateGuildNameError)
    co_return co_await ui::Inform(Term("Guild/GuildFormedDialogErrorAlreadyUseName", name));
  if (code != ApiErrorCode::None) co_return co_await ui::Inform(Term("Guild/ErrorChangeName", name));
  co_await ui::Inform(Term("Configurations/EditGuildName_Completed_Body", old, name));
  SendResult(true);
}

}  // namespace guild
