#include "features/gvg/practice/dialogs/search_room_dialog.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/practice/dialogs/small_dialogs.h"
#include "features/gvg/practice/rules/training_conditions.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace gvg {

using app::Term;
using engine::Task;
using guild::GuildUtils;

// ---- a room

void GvGTrainingSearchRoomDialogNodeView::Setup(const proto::GvgPracticeNominate& room) {
  const auto& guild = room.guild_info();
  guildSymbolIcon->Load(assets::GuildSymbolData::FromSummary(guild));
  guildName->SetText(guild.name());
  roomName->SetText(room.gvg_practice_matching().description());
  conditions->SetText(ConditionsText(ConditionsOf(room.gvg_practice_matching())));
  roomValidDate = ValidUntil(room.gvg_practice_matching());
  UpdateRoomReminingTime();
}

void GvGTrainingSearchRoomDialogNodeView::UpdateRoomReminingTime() {
  const auto left = static_cast<int>(std::max(0.0, (roomValidDate - app::AppDateTime::Now()).TotalSeconds()));
  textRoomLimitTime->SetText(engine::Format("{0:00}:{1:00}", left / 60, left % 60));
  const auto role = schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role());
  buttonMatchRequest->SetInteractable(left > 0 && HasRight(role, guild::GuildRight::ArrangePractice));
}

// ---- the dialog

Task<> GvGTrainingSearchRoomDialogView::Open(std::shared_ptr<GvGTraining> training,
                                             std::shared_ptr<GvGTrainingArg> arg) {
  co_await training->UpdateInformation();
  co_await ui::ShowClosable<GvGTrainingSearchRoomDialogView>([=](auto& view) {
    view.training = training;
    view.arg = arg;
    view.Setup();
  });
}

void GvGTrainingSearchRoomDialogView::Created() {
  inputFieldSearchWord->SetSubmitButton(*buttonSearch);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << buttonSearch->ObserveClick().Subscribe([this](auto) {
                     filter.name = inputFieldSearchWord->String();
                     ShowRooms({});
                   });
  RunOn(buttonConditionFilter->ObserveClick(), [this] { return ChangeFilter(); });
  RunOn(buttonReload->ObserveClick(), [this] { return Reload(); });
}

void GvGTrainingSearchRoomDialogView::Setup() {
  rows.emplace(*scrollList);
  rooms = training->Info().OpenRooms(app::AppDateTime::Now());
  glm::vec2 position{};
  if (const auto before = std::exchange(arg->restoreSearchDialog, {})) {
    rooms = before->originalList;
    filter = before->filter;
    position = before->listPosition;
  }
  inputFieldSearchWord->SetText(filter.name);
  ShowRooms(position);
  constexpr double kSecond = 1;
  subscriptions << rx::Interval(kSecond).Subscribe([this](auto) {
    for (const auto& row : rows->GetPairs())
      if (row.view) row.view->UpdateRoomReminingTime();
  });
}

void GvGTrainingSearchRoomDialogView::ShowRooms(glm::vec2 position) {
  const GvgPracticeInfo& info = training->Info();
  const auto [least, most] = std::pair(info.minWaitingMinutes, info.maxWaitingMinutes);
  conditions->SetText(ConditionsText(filter.conditions));
  textRoomNum->SetText(Term("GvGTraining/RoomNumFormat", rooms.size()));
  textWaitTime->SetText(least == most ? Term("GvGTraining/MatchingWaitTime1", least)
                                      : Term("GvGTraining/MatchingWaitTime2", least, most));

  std::vector<Room> shown;
  std::ranges::copy_if(rooms, std::back_inserter(shown), [this](const Room& room) { return filter.Accepts(room); });
  rootEmptyList->SetActive(shown.empty());
  rowSubscriptions.Clear();
  rows->SetList(
      shown, [](auto& view, const Room& room) { view.Setup(room); },
      [this](auto& view, const Room&) {
        const auto roomOf = [this, &view] { return rows->GetPair(view)->model; };
        rowSubscriptions << view.ObserveMatchRequest().Subscribe([=, this](auto) {
          Run(RequestMatch(roomOf()));
        }) << view.ObserveGuildTap().Subscribe([=, this](auto) { Visit(roomOf().guild_info().guild_id()); });
      });
  scrollList->MoveToTargetPosition(position);
}

Task<> GvGTrainingSearchRoomDialogView::Reload() {
  co_await training->UpdateInformation();
  rooms = training->Info().OpenRooms(app::AppDateTime::Now());
  inputFieldSearchWord->SetText(filter.name);  // shows the name that was searched, not text typed since
  ShowRooms({});
}

Task<> GvGTrainingSearchRoomDialogView::ChangeFilter() {
  const auto chosen = co_await GvGTrainingConditionFilterDialogView::Ask(training, filter.conditions);
  if (!chosen) co_return;
  filter.conditions = *chosen;
  ShowRooms({});
}

void GvGTrainingSearchRoomDialogView::Visit(uint64_t guildId) {
  arg->restoreSearchDialog = {rooms, scrollList->GetContentPosition(), filter};
  GuildUtils::JumpGuild(guildId);
}

Task<> GvGTrainingSearchRoomDialogView::RequestMatch(Room room) {
  const TrainingStatus status = training->Status();
  if (status == TrainingStatus::WaitMatchingRandom || status == TrainingStatus::WaitMatchingRoom) {
    if (!co_await ui::Confirm(Term("GvGTraining/ConfirmEntryCancelAndMatchRequest"))) co_return;
    if (!co_await training->RequestCancel()) co_return;
  }
  const std::string password = co_await GvGTrainingPasswordInputDialogView::Ask();
  if (password.empty()) co_return;
  const std::string& listed = room.gvg_practice_matching().password();
  if (listed != kHiddenPassword && listed != password)
    co_return co_await ui::Inform(Term("GvGTraining/InputPasswordErrorDifferent"));
  if (!co_await training->RequestMatch(password, room.guild_info().guild_id())) co_return;
  training->Run(ui::Inform(Term("GvGTraining/CompleteMessageRequestMatch")));  // runs on after the search is closed
  SendResult();
}

}  // namespace gvg
