#include "features/gvg/practice/dialogs/create_room_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "proto/stored_data.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace gvg {

using app::Term;
using engine::Task;

Task<> GvGTrainingCreateRoomDialogView::Open(std::shared_ptr<GvGTraining> training) {
  co_await ui::ShowClosable<GvGTrainingCreateRoomDialogView>([=](auto& view) { view.Setup(training); });
}

void GvGTrainingCreateRoomDialogView::Created() {
  for (auto* const field : {&*inputFieldRoomName, &*inputFieldPassword}) field->SetSubmitButton(*buttonCreate);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << buttonCancel->ObserveClick().Subscribe([this](auto) { SendResult(); })
                << inputFieldRoomName->ObserveText().Subscribe([this](const auto&) { UpdateButton(); })
                << inputFieldPassword->ObserveText().Subscribe([this](const auto&) { UpdateButton(); });
  RunOn(buttonCreate->ObserveClick(), [this] { return Create(); });
}

void GvGTrainingCreateRoomDialogView::Setup(std::shared_ptr<GvGTraining> value) {
  training = std::move(value);
  const auto guild = app::StoredContext::Instance().Get<proto::GuildInfo>();
  inputFieldRoomName->SetText(Term("GvGTraining/DefaultRoomName", guild->guild_name()));
  inputFieldPassword->SetText("");
  const auto& choices = training->Info().reply;
  conditions->Setup(choices, DefaultConditions(choices), false);
}

void GvGTrainingCreateRoomDialogView::UpdateButton() {
  buttonCreate->SetInteractable(!inputFieldRoomName->String().empty() && !inputFieldPassword->String().empty());
}

Task<> GvGTrainingCreateRoomDialogView::Create() {
  const std::string name = inputFieldRoomName->String();
  if (!app::TextVerifierWithCanNotUse::IsValidText(name))
    co_return co_await ui::Inform(Term("GvGTraining/RoomNameErrorCanNotUseCharacter"));
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(name))
    co_return co_await ui::Inform(Term("GvGTraining/RoomNameErrorNGWordName"));
  if (!co_await ui::Confirm(Term("GvGTraining/ConfirmMessageCreateRoom"))) co_return;
  if (!co_await training->RequestCreateRoom(conditions->Chosen(), name, inputFieldPassword->String())) co_return;
  ui::OpenOk(Term("GvGTraining/CompleteMessageCreateRoom"));
  SendResult();
}

}  // namespace gvg
