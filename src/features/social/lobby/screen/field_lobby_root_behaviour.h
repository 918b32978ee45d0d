// The scene "field_lobby", in which a party gathers before a battle.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/dungeons/stages/start/around_button_view.h"
#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"
#include "features/guild/gve/info_window/gve_lobby_counter_view.h"
#include "features/social/lobby/field_lobby_scene.h"
#include "features/social/lobby/raids/raid_presenter.h"
#include "features/social/lobby/screen/lobby_battle_start_button_view.h"
#include "scene/args/field_args.h"
#include "scene/navigation/root_behaviour.h"

namespace social {

class LobbyInteractor;

// A player who returns from a battle without a party, such as after giving up, or has no try left for a raid, continues
// to the screen before the lobby.
class LobbyScene : public scene::Scene {
 public:
  using Scene::Scene;
  std::optional<scene::TransitionArg> Branch() override;
  void Visited(const scene::FieldLobbyArgs& args);  // call it if there is a party
};

class FieldLobbyRootBehaviour : public scene::RootBehaviour {
 public:
  FieldLobbyRootBehaviour();
  ~FieldLobbyRootBehaviour() override;

  void ShowStage(const LobbyDungeon& dungeon);
  void SetWait(bool isWaiting) { waitMessage->SetActive(isWaiting); }
  // `canChoose` lets the leader choose the stage.
  void Show(const LobbyRoom& room, const LobbyDungeon& dungeon, bool canChoose, bool canStart);

  FieldLobbyScene& Stage() const { return *lobbyScene; }
  LobbyBattleStartButtonView& StartButton() const { return *startButtonView; }
  dungeons::AroundButtonView& AroundButton() const { return *aroundButtonView; }
  RaidPresenter::Views RaidViews() const {
    return {*raidInfoView, *damageRankingView, *rescueRequestObject, *rescueFukidashi};
  }
  rx::Observable<rx::Unit> ObserveDungeonSelect() const { return dungeonSelect->ObserveClick(); }

 private:
  engine::Task<> StartAsync(scene::Scene& scene) override;
  void Destroyed() override;

  engine::Ref<FieldLobbyScene> lobbyScene{this, "lobbyScene"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::Text> stageNameText{this, "stageNameText"};
  engine::Ref<dungeons::DungeonBattleStartCostView> startCostView{this, "startCostView"};
  engine::Ref<engine::Button> dungeonSelect{this, "dungeonSelect"};
  engine::Ref<guild::GvELobbyCounterView> contestView{this, "contestView"};
  engine::Ref<LobbyBattleStartButtonView> startButtonView{this, "startButtonView"};
  engine::Ref<dungeons::AroundButtonView> aroundButtonView{this, "aroundButtonView"};
  engine::Ref<engine::SceneObject> waitMessage{this, "waitMessage"};
  engine::Ref<LobbyRaidBossInfoView> raidInfoView{this, "raidInfoView"};
  engine::Ref<battle::DamageRankingView> damageRankingView{this, "damageRankingView"};
  engine::Ref<engine::SceneObject> rescueRequestObject{this, "rescueRequestObject"},
      rescueFukidashi{this, "rescueFukidashi"};
  engine::Ref<engine::Button> rescueRequest{this, "rescueRequest"};

  std::unique_ptr<LobbyInteractor> interactor;
  rx::SerialDisposable reinforcement;
};

}  // namespace social
