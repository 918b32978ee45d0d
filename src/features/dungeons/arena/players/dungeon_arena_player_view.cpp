/*
 * Fills one row with a player's name, job, combat power and weapon icons.
 */
#include "features/dungeons/arena/players/dungeon_arena_player_view.h"

namespace dungeons {

void DungeonArenaPlayerView::Show(const DungeonArenaPlayer& player) {
  const auto& summary = player.playerSummary;
  playerNameText->SetText(summary.nickname());
  job->Setup(summary.job_id(), summary.job_level());
  combatPower->SetValue(summary.power());
  for (size_t line = 0; line < equipmentIcons.size(); ++line) {
    const auto& piece = player.equipments.at(line);
    // Set both ways, so that a view shown again for another player brings back an icon it had
    // hidden for a missing piece.
    equipmentIcons[line]->Object().SetActive(piece != nullptr);
    if (piece) equipmentIcons[line]->SetEquipment(*piece);
  }
}

}  // namespace dungeons
