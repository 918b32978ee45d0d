/*
 * Shows arena battles on two tabs that share one scroll list. Setup builds the tabs and starts the
 * load, whose reply is split into two lists. Both a change of tab and the arrival of the reply
 * redraw the list for the tab chosen at that moment.
 */
#include "features/dungeons/arena/players/dungeon_arena_battle_history_dialog.h"

#include "app/text/localized_format_string.h"
#include "net/api/ranking_api.h"

namespace dungeons {

void DungeonArenaBattleHistoryView::Show(const DungeonArenaBattleHistory& battle) {
  winObject->SetActive(battle.win);
  loseObject->SetActive(!battle.win);
  textDate->SetText(battle.battleDate.ToString("yyyy/MM/dd HH:mm"));
  player->Show(battle);
}

rx::Disposable DungeonArenaBattleHistoryDialog::Open() {
  return ui::OpenClosable<DungeonArenaBattleHistoryDialog>([](auto& view) { view.Setup(); });
}

void DungeonArenaBattleHistoryDialog::Setup() {
  std::vector<ui::TabNodePtr> nodes;
  // Attacks come first, so node 0, selected below, matches the initial value of showsAttacks.
  for (const bool isAttacks : {true, false}) {
    const auto name = isAttacks ? app::Term("Dungeon/ArenaAttacks") : app::Term("Dungeon/ArenaDefences");
    subscriptions << nodes.emplace_back(std::make_shared<ui::TabButtonGroupNode>(name))
                         ->onSelect.Subscribe([this, isAttacks](auto) {
                           showsAttacks = isAttacks;
                           ShowList();
                         });
  }
  tabs->Setup(nodes);
  tabs->SelectNode(0);
  Run(Load());
}

engine::Task<> DungeonArenaBattleHistoryDialog::Load() {
  const auto reply = co_await net::ArenaApi::GetBattleHistory();
  const auto attacked = std::make_shared<Battles>(), defended = std::make_shared<Battles>();
  // A record with a nonzero mode goes to the attacks, the others to the defences. Each list keeps
  // the order of the reply.
  for (const auto& record : reply->list()) (record.mode() ? attacked : defended)->emplace_back(record);
  attacks = attacked;
  defences = defended;
  ShowList();
}

void DungeonArenaBattleHistoryDialog::ShowList() {
  // The cell callback holds its own share of this list, so the battles live as long as cells may
  // still be drawn from them. Null means no reply yet and hides the list, while an empty list is
  // shown with no cells.
  const auto battles = showsAttacks ? attacks : defences;
  scrollView->Object().SetActive(battles != nullptr);
  if (!battles) return;
  scrollView->UseCells<DungeonArenaBattleHistoryView>();
  scrollView->ResetList(
      static_cast<int>(battles->size()),
      [battles](engine::SceneObject& cell, int index) {
        cell.Get<DungeonArenaBattleHistoryView>()->Show((*battles)[static_cast<size_t>(index)]);
      },
      {}, true);
}

}  // namespace dungeons
