#include "features/guild/gve/dungeon/dungeon_gve_root_behaviour.h"

#include "features/common/unlocks/rules/monster_repository.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/guild/gve/rules/gve_dungeon.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "scene/navigation/router.h"

namespace guild {

using namespace dungeons;

namespace {

// The picture of the item that the battle costs, or else of the boss.
assets::AssetPath PictureOf(const DungeonGvEStage& stage) {
  if (const auto item = stage.BattleStartCost().Item()) return item->iconAssetPath;
  const auto boss = stage.Boss();
  return boss ? common::Monster(*boss).IconThumbnailAssetPath() : assets::AssetPath();
}

// Mostly the player comes from there. Another visit would lead back to this dungeon.
void GoToTop() {
  constexpr const char* kTop = "gve_top";
  const auto& way = scene::Router::Instance().Histories();
  const bool isBelow = way.size() > 1 && way[way.size() - 2]->name == kTop;
  isBelow ? scene::Transition::Back() : scene::Transition::Jump(kTop);
}

}  // namespace

void DungeonGvERootBehaviour::Created() {
  subscriptions << topButton->ObserveClick().Subscribe([](auto) {
    GoToTop();
  }) << buttonToSearchParty->ObserveClick().Subscribe([this](auto) {
    partySearch.OpenSearch(arg->viewStageId, /*isGuildMemberOnly=*/false);
  }) << ObserveStartConditions().Subscribe([this](auto) {
    const auto stage = areaDetailView->AreaView().SelectedStage();
    buttonToSearchParty->SetInteractable(stage && !IsImpossible(stage->BattleStartCheck()->GetStartCheckResult()));
  });
}

void DungeonGvERootBehaviour::OpenAreas() {
  subscriptions << ObserveOwnGuild().Subscribe([](const auto&) {});  // leads players without a guild home
  if (GuildUtils::OwnGuildId() != 0) OpenTabs(*upperTabButtonGroup);
}

void DungeonGvERootBehaviour::ShowArea(const AreaPtr& area) {
  buttonToSearchParty->Object().SetActive(IsMultiArea(*area));
}

void DungeonGvERootBehaviour::ShowStage(const StagePtr& stage) {
  selectedStageImage->SetAssetPath(PictureOf(static_cast<const DungeonGvEStage&>(*stage)));
  stageNameText->SetText(stage->Name());
}

}  // namespace guild
