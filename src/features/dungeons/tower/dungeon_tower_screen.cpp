#include "features/dungeons/tower/dungeon_tower_screen.h"

#include "app/context/dungeon_context.h"
#include "audio/bgm_helper.h"
#include "engine/graphics/image_file.h"
#include "engine/io/resources.h"
#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/dungeons/modes/mode_screen.h"
#include "master/summaries/player_summaries.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/dungeon.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"

namespace dungeons {

using app::Term;

namespace {

int RowOf(const DungeonTower& tower, const DungeonTowerFloor& floor) {
  return static_cast<int>(&floor - tower.floors.data());
}

}  // namespace

engine::Task<> DungeonTowerScreen::OpenAsync(scene::Scene& scene, DungeonType type,
                                             proto::FunctionalTutorialID::Enum tutorial) {
  const auto arg = DungeonArgOf(scene, type);
  tower.emplace(FindDungeon(type, arg->contentsId));
  const auto& content = *tower->dungeon.content;
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = content.Name(), .help = tutorial});
  audio::BgmHelper::PlayById(content.Master().bgm_id());
  if (tower->floors.empty()) co_return scene.Run(LeaveClosed(scene));
  entry = DungeonBattleEntry::For(scene);
  RunOn(battleStartButtonView->OnClickStartObservable(), [this] { return StartBattle(); });

  try {
    co_await SyncTop();
  } catch (const engine::Cancelled&) {
    // The tower also opens without its friends and rankings.
  }
  ShowBackgrounds();
  ShowFloors();
  if (tutorial != proto::FunctionalTutorialID::Init) scene.Run(scene::TutorialContext::LaunchIfNotDone(tutorial));
}

engine::Task<> DungeonTowerScreen::ShowFriends(const proto::TowerTopResult& top) {
  const std::map<uint64_t, uint32_t> floors(top.tower().begin(), top.tower().end());
  std::vector<uint64_t> ids;
  for (const auto& [id, floor] : floors) ids.push_back(id);
  const auto summaries =
      co_await master::DatabasePlayerSummary::GetAsync(ids, /*isForceUpdate=*/false, net::RequestOption::InBackground);
  for (const auto& summary : summaries) {
    if (const auto& player = summary->player)
      friends[floors.at(player->player_id())].push_back(assets::ThumbnailPlayerData::From(*player));
  }
}

void DungeonTowerScreen::ShowFloors() {
  const auto fill = [this](engine::SceneObject& object, int index) {
    const auto& floor = engine::At(tower->floors, index);
    auto& cell = *object.Get<DungeonTowerFloorListItemView>();
    cell.SetFloor(floor, friends[floor.number]);
    cell.Follow(selectedFloorNumber, sweptFloorNumber, floor.number,
                [this, number = floor.number] { SelectFloor(number); });
  };
  floorList->UseCells<DungeonTowerFloorListItemView>();
  floorList->ResetList(static_cast<int>(tower->floors.size()), fill);

  const auto& current = tower->CurrentFloor();
  wheel = floorList->Object().Add<ui::RowWheel>();
  wheel->Connect(*floorList, RowOf(*tower, current));
  subscriptions << wheel->ObserveChosen().Subscribe([this](int row) { ShowSelected(engine::At(tower->floors, row)); });
  ShowSelected(current);
}

// Shows the map of each five floors behind them, between the roof and the ground. The last map continues down to the
// first floor. The pictures scroll with the list.
void DungeonTowerScreen::ShowBackgrounds() {
  using enum engine::ImageFit;
  if (tower->backgrounds.empty()) return;
  constexpr size_t kFloors = DungeonTower::kFloorsOfBackground;
  auto& content = floorList->Area().Content()->Object();
  float top = 0;
  const auto show = [&](const std::string& name, float height, engine::ImageFit fit, float share = 1) {
    const std::string picture = "Pictures/Tower/" + name;
    if (engine::LoadResource(picture)) {
      auto& image = engine::Build<engine::RawImage>(&content);
      image.SetTexture(engine::LoadTexture(picture));
      image.SetUVRect({0, 0, 1, share});
      image.SetFit(fit);
      image.Rectangle().SetPlace({{0, 1}, {1, 1}, {0.5f, 1}, {0, -top}, {0, height}});
    }
    top += height;
  };
  const float height = floorList->GetNodeSize();
  const size_t rest = tower->floors.size() % kFloors;
  show("Roof", floorList->StartPadding(), Cover);
  for (const uint32_t mapId : tower->backgrounds) show(std::to_string(mapId), height * float(kFloors), Contain);
  if (rest > 0) show(std::to_string(tower->backgrounds.back()), height * float(rest), Contain, float(rest) / kFloors);
  show("Ground", floorList->EndPadding(), Cover);
}

const DungeonTowerFloor* DungeonTowerScreen::FindFloor(uint32_t number) const {
  const auto found = std::ranges::find(tower->floors, number, &DungeonTowerFloor::number);
  return found == tower->floors.end() ? nullptr : &*found;
}

const DungeonTowerFloor* DungeonTowerScreen::SelectedFloor() const { return FindFloor(selectedFloorNumber.Value()); }

void DungeonTowerScreen::SelectFloor(uint32_t number) {
  const auto* const floor = FindFloor(number);
  if (!floor) return;
  wheel->MoveTo(RowOf(*tower, *floor));
  ShowSelected(*floor);
}

void DungeonTowerScreen::ShowSelected(const DungeonTowerFloor& floor) {
  const auto battles = entry.lock();
  if (!battles) return;  // the player is leaving
  selectedFloorNumber = floor.number;
  currentFloorNumberText->SetText(Term("Tower/FloorNumber", floor.number));
  stageDetailView->SetDungeonStage(floor.stage);
  battleStartButtonView->SetBattleStartCheck(floor.stage->BattleStartCheck());
  if (floor.status != DungeonTowerFloorStatus::Lock) battles->SelectStage(floor.stage);
  ShowFloor(floor);
}

engine::Task<> DungeonTowerScreen::StartBattle() {
  const auto* const floor = SelectedFloor();
  if (!floor) co_return;
  wheel->MoveTo(RowOf(*tower, *floor));  // or the list would select other floors while it turns
  const bool isCleared = floor->status == DungeonTowerFloorStatus::Cleared;
  if (isCleared && AsksForClearedFloors() &&
      !co_await ui::Confirm(Term("Tower/ClearedConfirmation"), Term("Yes"), Term("No")))
    co_return;
  const auto& row = floor->stage->StageMaster();
  app::DungeonContext::Instance().TowerLastEntried(row.area_id(), row.id());
  if (const auto battles = entry.lock()) battles->Start();
}

}  // namespace dungeons
