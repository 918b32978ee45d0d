// The three bosses of a guild dungeon, with marks for defeated bosses and the present one.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/canvas.h"
#include "features/guild/dungeon/rules/dungeon_guild_boss_group.h"

namespace guild {

class DungeonGuildBossIconView : public engine::Component {
 public:
  void SetBossStatus(DungeonGuildBossStatus status);

 private:
  engine::Ref<engine::CanvasGroup> opacity{this, "opacity", engine::OnSelf};
  engine::Ref<engine::SceneObject> activeFrame{this, "activeFrame"}, clearIcon{this, "clearIcon"};
};

class DungeonGuildProgressView : public engine::Component {
 public:
  void SetBossGroup(const BossGroupPtr& group);  // null hides it

 private:
  engine::Ref<DungeonGuildBossIconView> smallBossIconView{this, "smallBossIconView"},
      mediumBossIconView{this, "mediumBossIconView"}, largeBossIconView{this, "largeBossIconView"};
};

}  // namespace guild
