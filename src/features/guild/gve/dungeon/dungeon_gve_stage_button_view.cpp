#include "features/guild/gve/dungeon/dungeon_gve_stage_button_view.h"

#include "app/asset_names/asset_names.h"
#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/monster_repository.h"
#include "features/guild/gve/rules/gve_dungeon.h"
#include "master/enumeration_texts.h"

namespace guild {

void DungeonGvEStageButtonView::SetDungeonStage(dungeons::StagePtr value) {
  const auto stage = std::static_pointer_cast<const DungeonGvEStage>(value);
  DungeonStageButtonView::SetDungeonStage(std::move(value));

  const auto boss = stage->Boss();
  monsterView->Object().SetActive(boss != nullptr);
  if (boss) monsterView->Show({boss.get(), false, false});

  const auto& cost = stage->BattleStartCost();
  monsterDetailText->Object().SetActive(!cost.IsFree() && boss);
  if (boss) {
    const common::Monster monster(*boss);
    monsterDetailText->SetText(
        app::Term("GvE/GvEmonsterText", master::Localize(monster.Category()), master::Localize(monster.Race())));
  }
  battleStartCostView->SetBattleStartCost(cost);
  battleStartCostView->Object().SetActive(!cost.IsFree());

  const auto ids = stage->CharacterIds();
  content->SetActive(cost.IsFree() && !ids.empty());
  for (size_t i = 0; i < guests.size(); ++i) {
    guests[i]->Object().SetActive(i < ids.size());
    if (i < ids.size()) guests[i]->SetAssetPath(assets::AssetPath(app::ToCharacterIcon(int(ids[i]))));
  }
}

}  // namespace guild
