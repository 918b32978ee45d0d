#include "features/guild/hall/dialogs/guild_operation_edit_dialog.h"

#include "audio/se_helper.h"
#include "engine/ui/input_field.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "net/api/guild_api.h"
#include "net/errors/api_error_code.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace guild {
namespace {

using app::Term;

constexpr size_t kMessageMaxLength = 80;

// An empty text clears the message.
const char* FindFaultInMessage(const std::string& text) {
  return text.empty() ? nullptr : FindFaultInText(text, kMessageMaxLength);
}

}  // namespace

engine::Task<> GuildOperationEditDialogView::Open() {
  co_await LoadOwnGuild();
  co_await ui::ShowClosable<GuildOperationEditDialogView>([](auto& view) { view.Setup(); });
}

GuildOperationEditDialogView::GuildOperationEditDialogView() = default;
GuildOperationEditDialogView::~GuildOperationEditDialogView() = default;

void GuildOperationEditDialogView::Created() {
  inputText->SetCharacterLimit(kMessageMaxLength);
  RunOn(ObserveCloseClicked(), [this] { return Exit(); });
  RunOn(buttonSave->ObserveClick(), [this] { return Save(); });
}

void GuildOperationEditDialogView::Setup() {
  const bool canEdit = GuildUtils::May(GuildRight::EditSettings);
  inputText->SetText(GuildUtils::OwnGuild()->guild().message());
  savedText = inputText->String();
  inputText->SetInteractable(canEdit);
  buttonSave->Object().SetActive(canEdit);
}

engine::Task<> GuildOperationEditDialogView::Exit() {
  if (inputText->String() != savedText && !co_await ui::Confirm(Term("Dialog/CloseUnsaved"))) co_return;
  SendResult();
}

engine::Task<> GuildOperationEditDialogView::Save() {
  const std::string text = inputText->String();
  if (const char* const fault = FindFaultInMessage(text)) co_return co_await ui::Inform(Term(fault, kMessageMaxLength));
  bool isSaved = false;
  if (GuildUtils::May(GuildRight::EditSettings)) {  // the role may have changed since the dialog opened
    const auto reply = co_await net::GuildApi::UpdateMessageAsync(text);
    audio::SeHelper::Ok();
    isSaved = net::ApiErrorCode::Get(reply->error()) == net::ApiErrorCode::None;
  }
  if (!isSaved) co_await ui::Inform(Term("Guild/DialogOperationEditError"));
  SendResult();
}

}  // namespace guild
