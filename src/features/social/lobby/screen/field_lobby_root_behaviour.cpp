#include "features/social/lobby/screen/field_lobby_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/text/format.h"
#include "features/battle/hud/ranking/damage_ranking_dialog.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/social/lobby/raids/reinforcement_dialog.h"
#include "features/social/lobby/screen/lobby_interactor.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "master/master_util.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/field_args.h"
#include "scene/navigation/scene_helper.h"

namespace social {
namespace {

// Removes the prefix: "[Town defense]Thunder" shows the contents apart from the stage.
std::string StageTitle(const std::string& name) {
  const size_t end = name.starts_with('[') ? name.find(']') : std::string::npos;
  if (end == std::string::npos) return name;
  return engine::Format("<size=28>{0}</size> {1}", name.substr(0, end + 1), name.substr(end + 1));
}

struct VisitedLobbyArgs : scene::FieldLobbyArgs {
  explicit VisitedLobbyArgs(const FieldLobbyArgs& args)
      : FieldLobbyArgs(args),
        leaving(party::GrpcManager::Instance().Party().EventListener().ObserveLeftRoomAny().Subscribe(
            [this](auto) { hasLeft = true; })) {}

  // The player has left the party; after a lost connection the lobby is kept, because the party returns.
  bool hasLeft = false;
  rx::Guard leaving;
};

// Tells whether a lone player comes from the day's last battle against a raid's boss, so that the lobby has nothing to
// offer.
bool IsRaidDone() {
  const auto& party = party::CurrentParty::Get();
  if (!party.IsForRaid() || party.PlayerCount() > 1) return false;
  const auto& room = party.CurrentRoom()->Property();
  return room.State() == party::RoomProperty::StateBattle && !LobbyDungeon(room.StageId()).IsPlayable(true);
}

}  // namespace

std::optional<scene::TransitionArg> LobbyScene::Branch() {
  if (GetArg()) return {};
  const auto visited = std::dynamic_pointer_cast<VisitedLobbyArgs>(GetHistoryArg());
  const bool isLost = visited && visited->hasLeft && !party::GrpcManager::IsInRoom();
  const bool isLeavingLobby = visited && scene::SceneHelper::IsInLobby();  // that of the next hero stage
  return isLost || isLeavingLobby || IsRaidDone() ? std::optional(scene::TransitionArg{scene::State::Back})
                                                  : std::nullopt;
}

void LobbyScene::Visited(const scene::FieldLobbyArgs& args) { SetArg(std::make_shared<VisitedLobbyArgs>(args)); }

FieldLobbyRootBehaviour::FieldLobbyRootBehaviour() = default;
FieldLobbyRootBehaviour::~FieldLobbyRootBehaviour() = default;

engine::Task<> FieldLobbyRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayById(master::MasterUtil::GetConstantValue<uint32_t>("lobby_bgm_id"));
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = app::Term("Lobby/Title")});
  SetWait(false);
  subscriptions << rescueRequest->ObserveClick().Subscribe(
      [this](auto) { reinforcement = ReinforcementDialogView::Open(); });
  Run(battle::DamageRankingDialogUtil::ShowLatest());
  co_await lobbyScene->StartSceneAsync();

  const auto args = scene.GetOrMakeArg<scene::FieldLobbyArgs>();
  const bool isHero = args->type == scene::FieldLobbyArgs::AutoType::Hero;  // the next hero stage opens another lobby
  interactor = std::make_unique<LobbyInteractor>(party::GrpcManager::Instance().Party(), *this, !isHero);
  header->BackButton().SetBackButtonEvent([this, &scene] {
    if (interactor->CanGoBack()) scene.Done();
  });
  co_await interactor->StartAsync(args);
  if (party::GrpcManager::IsInRoom()) static_cast<LobbyScene&>(scene).Visited(*args);
}

void FieldLobbyRootBehaviour::Destroyed() { interactor.reset(); }

void FieldLobbyRootBehaviour::ShowStage(const LobbyDungeon& dungeon) {
  stageNameText->SetRichText(StageTitle(dungeon.Name()));
  header->SetContentDifficulty(dungeon.Difficulty());
  const auto cost = dungeon.ChallengeRights() ? dungeon.ChallengeRights()->GetStartCost() : nullptr;
  startCostView->Object().SetActive(cost != nullptr);
  if (cost) startCostView->SetBattleStartCost(*cost);
  contestView->Follow(dungeon.ContentsType() == proto::ContentsType::GvE);
}

void FieldLobbyRootBehaviour::Show(const LobbyRoom& room, const LobbyDungeon& dungeon, bool canChoose, bool canStart) {
  dungeonSelect->Object().SetActive(room.isLeader && canChoose);
  startButtonView->Show(room, dungeon, canStart);
  lobbyScene->Show(room.members);
}

}  // namespace social
