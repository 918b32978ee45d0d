#include "features/home/hub/buttons/dungeon_gods_scene_jump_button.h"

#include "engine/ui/text.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/dungeon_args.h"
#include "ui/images/asset_bundle_image.h"

namespace home {
namespace {

using dungeons::AreaPtr;
using dungeons::DungeonStartCheckResult;

dungeons::DungeonBattleStartCheck& StartCheckOf(const AreaPtr& area) {
  return *area->Stages().front()->BattleStartCheck();
}
bool HasTries(const AreaPtr& area) { return StartCheckOf(area).ChallengeRights()->CurrentCount() != 0; }

class GodsStartLock : public common::ILock {
 public:
  explicit GodsStartLock(AreaPtr area) : area(std::move(area)) {}
  bool IsUnlocked() const override { return StartCheckOf(area).IsFreePossible() && HasTries(area); }
  std::string GetConditionText() const override {
    return area->Lock()->IsUnlocked() ? StartCheckOf(area).GetConditionText() : area->Lock()->GetConditionText();
  }

 private:
  AreaPtr area;
};

std::vector<AreaPtr> FindUnlockedGodsAreas() {
  std::vector<AreaPtr> unlocked;
  for (const auto* const contents : master::ContentsMaster::FindAllByType(proto::ContentsType::Gods)) {
    for (const AreaPtr& area : dungeons::FindDungeon(dungeons::DungeonType::Gods, contents->id()).areas) {
      if (area->Stages().empty() || !area->Stages().front()->Lock()->IsUnlocked()) continue;
      StartCheckOf(area).SetIgnoreActiveByParty(true);
      unlocked.push_back(area);
    }
  }
  return unlocked;
}

// Prefers areas with tries left, then the one that opened last.
AreaPtr ChooseOpenArea(const std::vector<AreaPtr>& areas) {
  const auto rank = [](const AreaPtr& area) {
    return std::pair(HasTries(area), area->Timer().GetCurrentPlayableTime().start);
  };
  AreaPtr best;
  for (const AreaPtr& area : areas) {
    if (area->Timer().IsInTime() && (!best || rank(area) > rank(best))) best = area;
  }
  return best;
}

}  // namespace

DungeonGodsSceneJumpButton::DungeonGodsSceneJumpButton() = default;
DungeonGodsSceneJumpButton::~DungeonGodsSceneJumpButton() = default;

void DungeonGodsSceneJumpButton::Created() {
  FieldSceneJumpButton::Created();
  SetSceneName("dungeon_gods");
  areas = FindUnlockedGodsAreas();
  subscriptions << dungeons::DungeonClock::ClockObservable().Subscribe([this](auto) { Refresh(); });
}

void DungeonGodsSceneJumpButton::Refresh() {
  const AreaPtr before = std::exchange(shown, ChooseOpenArea(areas));
  SetActiveButton(shown != nullptr);
  if (!shown) return;

  if (shown != before) ShowArea();
  const auto left = shown->Timer().RemainTime();  // zero for an area that is always open
  remainTimeText->SetText(left > engine::TimeSpan() ? dungeons::DungeonRemainTime(left).GetFormatTimeString() : "");
  const auto result = StartCheckOf(shown).GetStartCheckResult();
  const bool isAboutTries =
      result == DungeonStartCheckResult::Success || result == DungeonStartCheckResult::AllChallengeRightsLackFailure;
  remainChallengeCountText->SetText(isAboutTries ? StartCheckOf(shown).GetConditionText() : "");
  SetLock(std::make_shared<GodsStartLock>(shown));
}

void DungeonGodsSceneJumpButton::ShowArea() {
  const auto contents = master::Find<pmaster::Contents>(shown->Area().contents_id());
  nameText->SetText(contents ? master::MasterUtil::GetText(contents->text_name()) : "");
  enemyImage->SetAssetPath(dungeons::PicturePath(shown->Area().button_resource_id()));
  const auto arg = std::make_shared<scene::DungeonSceneParameter>(shown->Area().contents_id());
  arg->viewAreaId = shown->Id();
  arg->viewStageId = shown->Stages().front()->Id();
  SetSceneArg(arg);
}

}  // namespace home
