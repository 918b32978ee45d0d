#include "features/guild/hall/top/guild_join_request_dialog.h"

#include "engine/ui/input_field.h"
#include "features/guild/hall/rules/guild_texts.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace guild {

engine::Task<std::optional<std::string>> GuildJoinRequestDialogView::Ask() {
  return ui::AskClosable<GuildJoinRequestDialogView>([](auto&) {});
}

GuildJoinRequestDialogView::GuildJoinRequestDialogView() = default;
GuildJoinRequestDialogView::~GuildJoinRequestDialogView() = default;

void GuildJoinRequestDialogView::Created() {
  inputText->SetCharacterLimit(kJoinRequestTextMaxLength);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  RunOn(buttonOk->ObserveClick(), [this] { return Confirm(); });
}

engine::Task<> GuildJoinRequestDialogView::Confirm() {
  const std::string comment = inputText->String();
  constexpr size_t kMost = kJoinRequestTextMaxLength;
  if (const char* const fault = FindFaultInText(comment, kMost)) co_return co_await ui::Inform(app::Term(fault, kMost));
  SendResult(comment);
}

}  // namespace guild
