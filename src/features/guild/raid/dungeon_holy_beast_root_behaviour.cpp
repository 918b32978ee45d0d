#include "features/guild/raid/dungeon_holy_beast_root_behaviour.h"

#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/next_day.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/raid/raid_lobby.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "scene/navigation/transition.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"

namespace guild {

using app::Term;
using dungeons::StageEvent;
using dungeons::StagePtr;
using engine::Task;

namespace {

// "1 × Bone whistle,1 × Ember censer"
std::string CostText(const DungeonHolyBeastStage& stage) {
  std::string text;
  for (const auto& cost : stage.SummoningCost()) {
    if (!cost.ticket) continue;
    text +=
        (text.empty() ? "" : ",") +
        Term("Dungeon/HolyBeastSummoningConfirmation_EachItem", cost.ticket->name, cost.requiredQuantity).ToString();
  }
  return text;
}

}  // namespace

Task<> DungeonHolyBeastRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = dungeons::DungeonArgOf(scene, dungeons::DungeonType::HolyBeast);
  co_await LoadOwnGuild();
  co_await raids.Load();
  dungeon = FindHolyBeasts(0, [this](uint32_t stageId) { return raids.GetByStageId(stageId); });
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.title = dungeon.content->Name(), .help = proto::FunctionalTutorialID::HolyBeast});
  audio::BgmHelper::PlayById(dungeon.content->Master().bgm_id());
  ConnectBack(scene);
  ShowContent();

  RunOn(dungeonView->ObserveStageEvent(), [this](const StageEvent& event) { return Follow(event); });
  subscriptions << dungeonView->ObserveSearchParty().Subscribe([this](auto) {
    if (social::party::GrpcManager::IsInRoom()) return partyMenu.Open();
    if (const auto& stage = dungeonView->SelectedStage()) partyMenu.OpenSearch(stage->Id(), false);
  });
  // A party can't start while members are away from its lobby.
  subscriptions << social::party::GrpcManager::Instance().Party().EventListener().ObserveJoinRoom().Subscribe(
      [](const auto& event) {
        const bool isLeader = social::party::GrpcManager::Instance().Party().IsLeader();
        if (!event.isRejoin && !isLeader) scene::Transition::Jump("field_lobby");
      });
  RunOn(common::ObserveNextDay(), [this] { return raids.Load(net::RequestOption::UntilAnswered); });
  subscriptions << FollowOwnGuild([this] { return raids.Load(net::RequestOption::InBackground); });
}

void DungeonHolyBeastRootBehaviour::ConnectBack(scene::Scene& scene) {
  subscriptions << backCommand.StartScope([&scene] { scene.Done(); });
  header->BackButton().SetBackButtonEvent([this] { back.OnNext({}); });
}

void DungeonHolyBeastRootBehaviour::ShowContent() {
  dungeons::DungeonAreaList list(dungeon.areas);
  list.description = dungeon.content->DetailDescription();
  list.targetAreaId = arg->viewAreaId;
  dungeonView->SetContent(list, backCommand, arg->viewStageId);
}

Task<> DungeonHolyBeastRootBehaviour::Follow(StageEvent event) {
  if (event.kind == StageEvent::Kind::EventToSummon && !co_await Summon(event.stage)) co_return;
  co_await GoToStage(event.stage);
}

Task<bool> DungeonHolyBeastRootBehaviour::Summon(StagePtr stage) {
  if (!GuildUtils::May(GuildRight::SummonBeasts)) {
    co_await ui::Inform(Term("Dungeon/HolyBeastSummoningErrorPermission"));
    co_return false;
  }
  if (!co_await ui::Confirm(
          Term("Dungeon/HolyBeastSummoningConfirmation", CostText(ToHolyBeastStage(stage)), stage->Name())))
    co_return false;
  co_return co_await raids.Summon(stage->Id());
}

Task<> DungeonHolyBeastRootBehaviour::GoToStage(StagePtr stage) {
  if (!co_await raids.Entry(stage->Id()) || !co_await LeadParty()) co_return;
  arg->viewStageId = stage->Id();
  arg->viewAreaId = stage->StageMaster().area_id();
  JumpRaidLobby(stage->Id(), ToHolyBeastStage(stage).RaidBattle()->RaidId());
}

}  // namespace guild
