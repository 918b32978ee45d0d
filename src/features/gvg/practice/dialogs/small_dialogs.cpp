#include "features/gvg/practice/dialogs/small_dialogs.h"

#include "features/guild/hall/rules/guild_utils.h"
#include "ui/dialogs/open_closable.h"

namespace gvg {

using engine::Task;

// ---- the filter

Task<std::optional<TrainingConditions>> GvGTrainingConditionFilterDialogView::Ask(std::shared_ptr<GvGTraining> training,
                                                                                  TrainingConditions current) {
  return ui::AskClosable<GvGTrainingConditionFilterDialogView>(
      [=](auto& view) { view.conditions->Setup(training->Info().reply, current, true); });
}

void GvGTrainingConditionFilterDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << buttonCancel->ObserveClick().Subscribe([this](auto) { SendResult(); })
                << buttonDecide->ObserveClick().Subscribe([this](auto) { SendResult(conditions->Chosen()); });
}

// ---- the password

Task<std::string> GvGTrainingPasswordInputDialogView::Ask() {
  return ui::AskClosable<GvGTrainingPasswordInputDialogView>([](auto&) {});
}

void GvGTrainingPasswordInputDialogView::Created() {
  inputPassword->SetSubmitButton(*buttonMatchRequest);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << buttonCancel->ObserveClick().Subscribe([this](auto) { SendResult(); })
                << buttonMatchRequest->ObserveClick().Subscribe([this](auto) { SendResult(inputPassword->String()); })
                << inputPassword->ObserveText().Subscribe(
                       [this](const std::string& text) { buttonMatchRequest->SetInteractable(!text.empty()); });
}

// ---- past battles

Task<> GvGTrainingHistoryDialogView::Open(std::shared_ptr<const proto::GvgHistoryList> history) {
  co_await ui::ShowClosable<GvGTrainingHistoryDialogView>([=](auto& view) {
    const auto& battles = history->list();
    view.rootEmptyList->SetActive(battles.empty());
    view.rows.emplace(*view.scrollList);
    view.rows->SetList({battles.begin(), battles.end()}, [](auto& row, const proto::GvgHistory& battle) {
      row.Setup(battle, SidesOf(battle, guild::GuildUtils::OwnGuildId()));
    });
  });
}

}  // namespace gvg
