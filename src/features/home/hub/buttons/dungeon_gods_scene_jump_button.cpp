#include "features/home/hub/buttons/dungeon_gods_scene_jump_button.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "features/common/unlocks/content_transition.h"
#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/dungeon_args.h"
#include "ui/images/asset_bundle_image.h"
#include "ui/sounds/control_sounds.h"

namespace home {
namespace {

using dungeons::AreaPtr;
using dungeons::DungeonStartCheckResult;

dungeons::DungeonBattleStartCheck& StartCheckOf(const AreaPtr& area) {
  return *area->Stages().front()->BattleStartCheck();
}
bool HasTries(const AreaPtr& area) { return StartCheckOf(area).ChallengeRights()->CurrentCount() != 0; }

std::vector<AreaPtr> FindUnlockedGodsAreas() {
  std::vector<AreaPtr> unlocked;
  for (const auto* const contents : master::ContentsMaster::FindAllByType(proto::ContentsType::Gods)) {
    for (const AreaPtr& area : dungeons::DungeonBaseFinder(dungeons::DungeonType::Gods, contents->id()).Find().areas) {
      if (area->Stages().empty() || !area->Stages().front()->Lock()->IsUnlocked()) continue;
      StartCheckOf(area).SetIgnoreActiveByParty(true);
      unlocked.push_back(area);
    }
  }
  return unlocked;
}

// One with tries left before one without, then the one that opened last.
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

DungeonGodsSceneJumpButton::DungeonGodsSceneJumpButton()
    : button(this, "button"),
      canvasGroup(this, "canvasGroup"),
      enemyImage(this, "enemyImage"),
      remainTimeText(this, "remainTimeText"),
      remainChallengeCountText(this, "remainChallengeCountText") {}
DungeonGodsSceneJumpButton::~DungeonGodsSceneJumpButton() = default;

void DungeonGodsSceneJumpButton::Created() {
  areas = FindUnlockedGodsAreas();
  subscriptions << button->ObserveClick().Subscribe([this](auto) { Jump(); });
  subscriptions << dungeons::DungeonClock::ClockObservable().Subscribe([this](auto) { Refresh(); });
}

void DungeonGodsSceneJumpButton::Refresh() {
  const AreaPtr before = std::exchange(shown, ChooseOpenArea(areas));
  Object().SetActive(shown != nullptr);
  if (!shown) return;

  if (shown != before) enemyImage->SetAssetPath(dungeons::PicturePath(shown->Area().button_resource_id()));
  remainTimeText->SetText(dungeons::DungeonRemainTime(shown->Timer().RemainTime()).GetFormatTimeString());
  const auto result = StartCheckOf(shown).GetStartCheckResult();
  const bool isAboutTries =
      result == DungeonStartCheckResult::Success || result == DungeonStartCheckResult::AllChallengeRightsLackFailure;
  remainChallengeCountText->SetText(isAboutTries ? StartCheckOf(shown).GetConditionText() : "");
  canvasGroup->SetAlpha(CanStart() ? 1 : 0.4f);
}

bool DungeonGodsSceneJumpButton::CanStart() const {
  return shown && StartCheckOf(shown).IsFreePossible() && HasTries(shown);
}

void DungeonGodsSceneJumpButton::Jump() const {
  ui::Play(CanStart() ? ui::SoundEffect::Decide : ui::SoundEffect::Cancel);
  if (!CanStart()) return;
  const auto arg = std::make_shared<scene::DungeonSceneParameter>(shown->Area().contents_id());
  arg->viewAreaId = shown->Id();
  arg->viewStageId = shown->Stages().front()->Id();
  common::ContentTransition::JumpTo("dungeon_gods", arg);
}

}  // namespace home
