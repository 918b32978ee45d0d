#include "features/guild/dungeon/dungeon_guild_progress_view.h"

#include "engine/scene/scene_object.h"

namespace guild {

void DungeonGuildBossIconView::SetBossStatus(DungeonGuildBossStatus status) {
  activeFrame->SetActive(status == DungeonGuildBossStatus::Challenging);
  clearIcon->SetActive(status == DungeonGuildBossStatus::Cleared);
  opacity->SetAlpha(status == DungeonGuildBossStatus::NotRelease ? 0.5f : 1);
}

void DungeonGuildProgressView::SetBossGroup(const BossGroupPtr& group) {
  Object().SetActive(group != nullptr);
  if (!group) return;
  using Size = DungeonGuildBossSizeType;
  smallBossIconView->SetBossStatus(group->GetBossStatusBySize(Size::Small));
  mediumBossIconView->SetBossStatus(group->GetBossStatusBySize(Size::Medium));
  largeBossIconView->SetBossStatus(group->GetBossStatusBySize(Size::Large));
}

}  // namespace guild
