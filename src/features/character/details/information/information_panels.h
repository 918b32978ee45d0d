// The panels of the player information dialog.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"
#include "ui/lists/recycle_prefab.h"

namespace app {
class StoredContext;
}
namespace proto {
class GuildDetail;
}  // namespace proto

namespace character {

class JobListNodeView : public engine::Component {
 public:
  void Show(const PlayerJob& job);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> levelText{this, "levelText"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
};

// Its badge says that a job can be learned.
class JobListView : public engine::Component {
 public:
  void SetJobs(const std::vector<PlayerJob>& all);

 private:
  engine::Nested<ui::RecyclePrefab<JobListNodeView>> jobs{this, "jobs"};
  engine::Ref<engine::SceneObject> badgeObject{this, "badgeObject"};
};

class GuildView : public engine::Component {
 public:
  void SetState(bool isOpened, bool isJoined);
  void SetGuildDetail(const proto::GuildDetail& detail);
  void SetRanking(uint32_t rank);  // 0: not ranked

 private:
  engine::Ref<engine::SceneObject> joinedRoot{this, "joinedRoot"}, notJoinedRoot{this, "notJoinedRoot"};
  engine::Ref<engine::SceneObject> notOpenedRoot{this, "notOpenedRoot"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIconView{this, "guildSymbolIconView"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, levelText{this, "levelText"};
  engine::Ref<engine::Text> rankingText{this, "rankingText"}, memberText{this, "memberText"};
  engine::Ref<engine::Slider> experienceSlider{this, "experienceSlider"};
};

// Its badge says that a battle can be fought there now.
class ArenaRankView : public engine::Component {
 public:
  void SetArena(const app::StoredContext& stored);
  void SetRanking(uint32_t place);  // 0: none

 private:
  engine::Ref<dungeons::DungeonArenaRankIconView> arenaRankIconView{this, "arenaRankIconView"};
  engine::Ref<engine::Text> arenaRankingText{this, "arenaRankingText"};
  engine::Ref<engine::SceneObject> badgeObject{this, "badgeObject"};
};

}  // namespace character
