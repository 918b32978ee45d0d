// "arena_top": the player's place in the arena, its ranking, and the way into its battles.

#pragma once

#include "features/character/stats/rules/observable_parameter.h"
#include "features/common/header/header_menu_view.h"
#include "features/dungeons/arena/players/dungeon_arena_rival_select_dialog.h"
#include "features/dungeons/arena/requests/dungeon_arena_model.h"
#include "features/dungeons/arena/rules/dungeon_arena_daily_reward.h"
#include "features/dungeons/arena/screen/dungeon_arena_character_view.h"
#include "features/dungeons/arena/screen/dungeon_arena_ranking_view.h"
#include "features/dungeons/arena/screen/dungeon_arena_top_view.h"
#include "scene/navigation/root_behaviour.h"

namespace battle {
// A declaration is enough, as the class below holds no more than a weak pointer to it.
class ArenaBattleEntryInteractor;
}

namespace dungeons {

// The ranking and profile that reopen when the player returns from a guild or a room.
struct DungeonArenaArgs : scene::SceneArg {
  // OpenProfile sets this if the ranking page was open, so that the same tab returns beneath the
  // profile.
  std::optional<net::ArenaRankingType> ranking;
  std::optional<DungeonArenaRankingPlayerData> profile;
};

// Owns the arena's models and joins them to the views. The models are null until StartAsync has
// made them, and the other methods count on them, so they run after that point.
class DungeonArenaRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ShowModels();
  void ConnectButtons();
  void ShowTeam();
  engine::Task<> RegisterTeam();

  void OpenRanking(net::ArenaRankingType type);
  engine::Task<> OpenProfile(DungeonArenaRankingPlayerData player);
  void OpenBoosts();
  void OpenDailyReward();
  // Gives true if the reward may be received now, be it without a question or after the player
  // agreed.
  engine::Task<bool> ConfirmDailyReward();
  engine::Task<> ReceiveDailyReward();

  void OpenRivalSelect();
  void Fight(const DungeonArenaRival& rival);

  engine::Task<> Arrive();
  engine::Task<> ShowBestOfLastSeason();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<DungeonArenaTopView> topView{this, "topView"};
  engine::Ref<DungeonArenaRankingView> rankingView{this, "rankingView"};
  // Set in StartAsync; ShowTeam and OpenRanking dereference it without a check.
  engine::Weak<DungeonArenaCharacterView> characterView;

  // Shared with the scene, so what is written here remains after this screen.
  std::shared_ptr<DungeonArenaArgs> arg;
  std::unique_ptr<DungeonArenaModel> model;
  // The ranking view keeps a plain pointer to this model, so it mustn't be replaced once Setup has
  // been called.
  std::unique_ptr<DungeonArenaRankingModel> rankingModel;
  // Made once and handed to each opening of the rival selection, so it outlasts the single dialog.
  std::shared_ptr<DungeonArenaRivalSelectModel> rivalModel = std::make_shared<DungeonArenaRivalSelectModel>();
  std::shared_ptr<const DungeonArenaDailyRewardList> dailyRewards;
  std::unique_ptr<character::ObservableParameter> teamParameter;
  uint32_t teamPower = 0;
  // Empty until the ranking has emitted a value, and also when that value is none.
  std::optional<DungeonArenaMyRanking> myRanking;
  std::weak_ptr<battle::ArenaBattleEntryInteractor> battleEntry;  // lives as long as the scene
  // Each holds one subscription or dialog at a time: assigning a new one disposes of the one
  // before.
  rx::SerialDisposable dialog, profileLeft;
};

}  // namespace dungeons
