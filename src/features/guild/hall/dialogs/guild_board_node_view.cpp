#include "features/guild/hall/dialogs/guild_board_node_view.h"

namespace guild {

void GuildBoardNodeView::Created() {
  inputTitle->SetCharacterLimit(kMaxLength[0]);
  inputBody->SetCharacterLimit(kMaxLength[1] + kMessageEnd.size());
  for (const Text kind : {Text::Title, Text::Message}) {
    subscriptions << (*Input(kind))->ObserveText().Subscribe([this](auto) { RefreshButtons(); });
    auto& button = kind == Text::Title ? buttonUpdateTitle : buttonUpdateBody;
    subscriptions << button->ObserveClick().Subscribe([this, kind](auto) { saves.OnNext(kind); });
  }
  engine::Ref<engine::Button>* const buttons[] = {&buttonCheckForGuild, &buttonCheckForGvE, &buttonCheckForAnnounce};
  for (size_t i = 0; i < std::size(buttons); ++i) {
    subscriptions << (*buttons[i])->ObserveClick().Subscribe([this, i](auto) {
      placeTaps.OnNext(static_cast<Place>(i));
    });
  }
}

void GuildBoardNodeView::Set(const pmisc::GuildBoard& board, bool isEditor) {
  seq = board.seq();
  saved = {board.title(), board.message()};
  inputTitle->SetText(board.title());
  inputBody->SetText(board.message());
  ShowAt(Place::GuildTop, board.is_guild_top() != 0);
  ShowAt(Place::GveTop, board.is_gve_top() != 0);
  ShowAt(Place::GuildAnnouncement, board.is_guild_announcement() != 0);
  EnableEdit(isEditor);
}

void GuildBoardNodeView::EnableEdit(bool value) {
  canEdit = value;
  inputTitle->SetInteractable(canEdit);
  inputBody->SetInteractable(canEdit);
  for (auto* const button : {&buttonCheckForGuild, &buttonCheckForGvE, &buttonCheckForAnnounce})
    (*button)->SetInteractable(canEdit);
  RefreshButtons();
}

void GuildBoardNodeView::SetSaved(Text kind, const std::string& text) {
  saved[static_cast<size_t>(kind)] = text;
  (*Input(kind))->SetText(text);
  RefreshButtons();
}

void GuildBoardNodeView::RefreshButtons() {
  buttonUpdateTitle->Object().SetActive(canEdit && IsChanged(Text::Title));
  buttonUpdateBody->Object().SetActive(canEdit && IsChanged(Text::Message));
}

}  // namespace guild
