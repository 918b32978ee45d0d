#include "features/guild/hall/dialogs/guild_setting_dialog.h"

#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/toggle.h"
#include "features/guild/hall/dialogs/guild_edit_name_dialog.h"
#include "features/guild/hall/dialogs/guild_operation_edit_dialog.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/dropdown_view.h"
#include "ui/dialogs/open_closable.h"

namespace guild {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;
using net::GuildMemberType;
using Permission = net::DungeonGuildDungeonPermission;
using ResetPermission = net::DungeonGuildDungeonResetPermission;

constexpr size_t kIntroductionMaxLength = 80;

GuildMemberType Role() { return schema::Known<GuildMemberType>(GuildUtils::OwnGuild()->role()); }

net::GuildApi::Setting SettingOf(const proto::GuildDetail& detail) {
  const pmisc::Guild& guild = detail.guild();
  using net::GuildJoinType;
  const bool needsApproval = guild.join_type() == static_cast<uint32_t>(GuildJoinType::Approval);
  const bool isForLeaders = guild.dungeon_type() == static_cast<uint32_t>(Permission::MasterAndSubMaster);
  const bool resetsForAll = guild.dungeon_reset_type() == static_cast<uint32_t>(ResetPermission::Everyone);
  return {.joinType = needsApproval ? GuildJoinType::Approval : GuildJoinType::Free,
          .isRecommend = detail.is_recommend() != 0,
          .dungeon = isForLeaders ? Permission::MasterAndSubMaster : Permission::Everyone,
          .dungeonReset = resetsForAll ? ResetPermission::Everyone : ResetPermission::MasterAndSubMaster,
          .playStyle = static_cast<int32_t>(guild.play_style()),
          .recruitmentTarget = static_cast<int32_t>(guild.recruitment_target())};
}

// Returns how long the player will have to wait before joining another guild; none if the request was refused.
Task<std::optional<uint64_t>> NextInterval() {
  const auto penalty = co_await net::GuildMemberApi::PenaltyAsync();
  if (ApiErrorCode::Get(penalty->error()) == ApiErrorCode::None) co_return penalty->next_interval();
  co_await ui::Inform(Term("ServerError/BodyDefault"));
  co_return std::nullopt;
}

}  // namespace

std::string GetIntervalText(uint64_t seconds) {
  if (seconds < 60) return Term("Seconds", seconds);
  return seconds < 3600 ? Term("Minutes", seconds / 60) : Term("Hours", seconds / 3600);
}

const char* DissolutionRefusalTerm(ApiErrorCode::Code code) {
  switch (code) {
    case ApiErrorCode::NoBreakupGuildInGvgError:
      return "Guild/TopDialogDissolutionErrorGvG";
    case ApiErrorCode::GveInSessionError:
      return "GvE/DialogBodyFunctionalLimitation";
    case ApiErrorCode::CannotBreakupGuildInGvgPracticeError:
      return "ServerError/Body18007";
    default:
      return "Guild/TopDialogDissolutionError";
  }
}

const char* LeaveRefusalTerm(ApiErrorCode::Code code) {
  switch (code) {
    case ApiErrorCode::NoAddOrRemoveGuildMemberInGvgError:
      return "Guild/TopDialogLeaveGuildErrorGvG";
    case ApiErrorCode::GveInSessionError:
      return "GvE/DialogBodyFunctionalLimitation";
    default:
      return "Guild/TopDialogLeaveGuildError";
  }
}

Task<GuildSettingResult> GuildSettingDialogView::Ask() {
  return ui::AskClosable<GuildSettingDialogView>([](auto& view) { view.UpdateDialog(); });
}

GuildSettingDialogView::GuildSettingDialogView() = default;
GuildSettingDialogView::~GuildSettingDialogView() = default;

void GuildSettingDialogView::Created() {
  introductionText->SetCharacterLimit(kIntroductionMaxLength);
  RunOn(ObserveCloseClicked(), [this] { return Exit(GuildSettingResult::Closed); });
  RunOn(buttonChangeSymbol->ObserveClick(), [this] { return Exit(GuildSettingResult::ChangesSymbol); });
  RunOn(buttonOk->ObserveClick().Merge(buttonUpdateIntroductionText->ObserveClick()), [this] { return Save(); });
  RunOn(buttonEditName->ObserveClick(), &GuildEditNameDialog::Ask);
  RunOn(buttonMessage->ObserveClick(), [] { return GuildOperationEditDialogView::Open(); });
  RunOn(buttonSubMasterResignation->ObserveClick(), [this] { return ResignAsSubMaster(); });
  RunOn(buttonDissolution->ObserveClick(), [this] { return Dissolve(); });
  RunOn(buttonLeave->ObserveClick(), [this] { return Leave(); });
}

void GuildSettingDialogView::UpdateDialog() {
  shown = SettingOf(*GuildUtils::OwnGuild());
  joinTypeFree->SetOn(shown.joinType == net::GuildJoinType::Free);
  postRecommend->SetOn(shown.isRecommend);
  permissionEveryone->SetOn(shown.dungeon == Permission::Everyone);
  resetPermissionEveryone->SetOn(shown.dungeonReset == ResetPermission::Everyone);
  dropdownPlayStyle->SetValue(shown.playStyle);
  dropdownRecruitmentTarget->SetValue(shown.recruitmentTarget);
  introductionText->SetText(GuildUtils::OwnGuild()->guild().description());
  savedIntroduction = introductionText->String();

  const GuildMemberType role = Role();
  const bool canEdit = HasRight(role, GuildRight::EditSettings);
  settings->SetInteractable(canEdit);
  settings->SetAlpha(canEdit ? 1 : 0.4f);
  readOnlyNote->SetActive(!canEdit);
  buttonUpdateIntroductionText->Object().SetActive(canEdit);
  buttonChangeSymbol->Object().SetActive(canEdit);
  buttonEditName->Object().SetActive(HasRight(role, GuildRight::Rename));
  buttonDissolution->Object().SetActive(HasRight(role, GuildRight::BreakUp));
  buttonSubMasterResignation->Object().SetActive(role == GuildMemberType::SubLeader);
  buttonLeave->Object().SetActive(role == GuildMemberType::Member);
}

// After a refusal the dialog shows the guild's present settings, as others may have changed them.
Task<> GuildSettingDialogView::ReloadAfter(std::string refusal) {
  co_await ui::Inform(std::move(refusal));
  co_await LoadOwnGuild();
  UpdateDialog();
}

// ---- settings

net::GuildApi::Setting GuildSettingDialogView::ChosenSetting(net::GuildApi::Setting latest) const {
  const auto choose = [](auto& setting, auto before, auto chosen) {
    if (chosen != before) setting = chosen;
  };
  choose(latest.joinType, shown.joinType,
         joinTypeFree->IsOn() ? net::GuildJoinType::Free : net::GuildJoinType::Approval);
  choose(latest.isRecommend, shown.isRecommend, postRecommend->IsOn());
  choose(latest.dungeon, shown.dungeon,
         permissionEveryone->IsOn() ? Permission::Everyone : Permission::MasterAndSubMaster);
  choose(latest.dungeonReset, shown.dungeonReset,
         resetPermissionEveryone->IsOn() ? ResetPermission::Everyone : ResetPermission::MasterAndSubMaster);
  choose(latest.playStyle, shown.playStyle, dropdownPlayStyle->Value());
  choose(latest.recruitmentTarget, shown.recruitmentTarget, dropdownRecruitmentTarget->Value());
  return latest;
}

Task<> GuildSettingDialogView::Exit(GuildSettingResult reason) {
  if (introductionText->String() != savedIntroduction && !co_await ui::Confirm(Term("Dialog/CloseUnsaved"))) co_return;
  SendResult(reason);
}

Task<> GuildSettingDialogView::Save() {
  if (!HasRight(Role(), GuildRight::EditSettings)) co_return SendResult(GuildSettingResult::Closed);
  if (introductionText->String() != savedIntroduction && !co_await SaveIntroduction()) co_return;
  const auto latest = SettingOf(*co_await LoadOwnGuild());
  const auto reply = co_await net::GuildApi::UpdateSetting(ChosenSetting(latest));
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None)
    co_return co_await ReloadAfter(Term("Guild/TopDialogSettingUpdateError"));
  audio::SeHelper::Ok();
  SendResult(GuildSettingResult::Closed);
}

Task<bool> GuildSettingDialogView::SaveIntroduction() {
  const std::string text = introductionText->String();
  const char* const fault = text.empty() ? nullptr : FindFaultInText(text, kIntroductionMaxLength);
  if (fault) {
    co_await ui::Inform(Term(fault, kIntroductionMaxLength));
    co_return false;
  }
  const auto reply = co_await net::GuildApi::UpdateDescriptionAsync(text);
  const bool isSaved = ApiErrorCode::Get(reply->error()) == ApiErrorCode::None;
  if (isSaved)
    savedIntroduction = text;
  else
    co_await ReloadAfter(Term("Guild/DialogDescriptionEditError"));
  co_return isSaved;
}

// ---- roles and leaving

Task<> GuildSettingDialogView::ResignAsSubMaster() {
  if (!co_await ui::Confirm(Term("Guild/TopDialogConfirmSubMasterResignation"))) co_return;
  const uint64_t self = app::StoredContext::Instance().Get<puser::Player>()->id();
  const auto reply = co_await net::GuildMemberApi::RoleSetAsync(self, GuildMemberType::Member);
  if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None)
    co_return co_await ReloadAfter(Term("Guild/TopDialogErrorSubMasterResignation"));
  co_await ui::Inform(Term("Guild/TopDialogDoneSubMasterResignation"));
  SendResult(GuildSettingResult::Closed);
}

Task<> GuildSettingDialogView::Dissolve() {
  if (GuildUtils::OwnGuild()->members_size() > 1)
    co_return co_await ui::Inform(Term("Guild/TopDialogErrorDissolutionManyMembers"));
  const auto interval = co_await NextInterval();
  if (!interval) co_return;
  if (!co_await ui::Confirm(*interval == 0 ? Term("Guild/TopDialogConfirmDissolutionNotInterval")
                                           : Term("Guild/TopDialogConfirmDissolution", GetIntervalText(*interval))) ||
      !co_await ui::Confirm(Term("Guild/TopDialogConfirmFinalDissolution")))
    co_return;
  const auto reply = co_await net::GuildApi::BreakupAsync();
  const auto code = ApiErrorCode::Get(reply->error());
  if (code != ApiErrorCode::None) co_return co_await ReloadAfter(Term(DissolutionRefusalTerm(code)));
  co_await ui::Inform(Term("Guild/TopDialogDoneDissolution"));
  SendResult(GuildSettingResult::LeftGuild);
}

Task<> GuildSettingDialogView::Leave() {
  const auto interval = co_await NextInterval();
  if (!interval) co_return;
  if (!co_await ui::Confirm(*interval == 0 ? Term("Guild/TopDialogConfirmLeaveGuildNotInterval")
                                           : Term("Guild/TopDialogConfirmLeaveGuild", GetIntervalText(*interval))))
    co_return;
  const auto reply = co_await net::GuildMemberApi::LeaveAsync();
  const auto code = ApiErrorCode::Get(reply->error());
  if (code != ApiErrorCode::None) co_return co_await ReloadAfter(Term(LeaveRefusalTerm(code)));
  co_await ui::Inform(Term("Guild/TopDialogDoneLeaveGuild"));
  SendResult(GuildSettingResult::LeftGuild);
}

}  // namespace guild
