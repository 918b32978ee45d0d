#include "features/guild/hall/dialogs/guild_board_node_view.h"

#include "engine/scene/scene_object.h"

namespace guild {
namespace {

std::string WithoutEnd(const std::string& message) {
  return message.ends_with(GuildBoardNodeView::kMessageEnd)
             ? message.substr(0, message.size() - GuildBoardNodeView::kMessageEnd.size())
             : message;
}

}  // namespace

void GuildBoardNodeView::Created() {
  inputs[0]->SetCharacterLimit(kMaxLength[0]);
  inputs[0]->SetSubmitButton(*saveButtons[0]);
  inputs[1]->SetCharacterLimit(kMaxLength[1]);
  for (size_t i = 0; i < inputs.size(); ++i) {
    subscriptions << inputs[i]->ObserveText().Subscribe([this](auto) { RefreshButtons(); })
                  << saveButtons[i]->ObserveClick().Subscribe([this, i](auto) { saves.OnNext(static_cast<Text>(i)); });
  }
  for (size_t i = 0; i < placeButtons.size(); ++i) {
    subscriptions << placeButtons[i]->ObserveClick().Subscribe(
        [this, i](auto) { placeTaps.OnNext(static_cast<Place>(i)); });
  }
}

void GuildBoardNodeView::Set(const pmisc::GuildBoard& board, bool isEditor) {
  seq = board.seq();
  saved = {board.title(), WithoutEnd(board.message())};
  for (size_t i = 0; i < inputs.size(); ++i) inputs[i]->SetText(saved[i]);
  ShowAt(Place::GuildTop, board.is_guild_top() != 0);
  ShowAt(Place::GveTop, board.is_gve_top() != 0);
  ShowAt(Place::GuildAnnouncement, board.is_guild_announcement() != 0);
  EnableEdit(isEditor);
}

void GuildBoardNodeView::EnableEdit(bool value) {
  canEdit = value;
  for (const auto& input : inputs) input->SetInteractable(canEdit);
  places->SetActive(canEdit);
  RefreshButtons();
}

void GuildBoardNodeView::SetSaved(Text kind, const std::string& text) {
  const std::string shown = WithoutEnd(text);
  saved[static_cast<size_t>(kind)] = shown;
  inputs[static_cast<size_t>(kind)]->SetText(shown);
  RefreshButtons();
}

void GuildBoardNodeView::RefreshButtons() {
  for (size_t i = 0; i < saveButtons.size(); ++i)
    saveButtons[i]->Object().SetActive(canEdit && IsChanged(static_cast<Text>(i)));
}

}  // namespace guild
