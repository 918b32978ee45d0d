// Turns the taps of the main deck screen into edits and requests, and shows the deck that the server holds.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/decks/edit/deck_edit_context.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"

namespace character {

class MainDeckEditView;
struct DeckEditEvent;
struct DeckRename;

class MainDeckEditController : public engine::TaskOwner {
 public:
  MainDeckEditController(MainDeckEditView& view, const DeckEditContext& context, std::function<void()> openSubDeck);

  // Called at each visit of the screen. Marks newly opened positions, and remembers them as seen.
  void Enter();

 private:
  void FollowDeck();
  void ConnectSlots();
  void ConnectDeckChoice();
  void ConnectFooter();

  void OpenEquipmentSelection(const DeckEditEvent& slot);
  void OpenSubDeck();
  void Copy();
  engine::Task<> PasteAsync();
  engine::Task<> ChangeIndexAsync(uint32_t index);
  engine::Task<> StepAsync(int step);
  engine::Task<> EditNameAsync(DeckRename rename);
  engine::Task<> EditRecommendAsync(RecommendData data);
  engine::Task<> ReleaseAllAsync();
  std::shared_ptr<const puser::JobDeckGroup> CurrentGroup() const;

  MainDeckEditView& view;
  const DeckEditContext& context;
  const DeckRepository& decks;
  const MainDeckEditor editor;
  const std::function<void()> openSubDeck;
  rx::ReactiveProperty<uint32_t> copyIndex;  // 0 while nothing is copied
  rx::SerialDisposable dialog;
};

}  // namespace character
