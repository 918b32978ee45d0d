/*
 * Decides which feature tutorial is due by combining the stored player data, the master rows and
 * the unlock checks that higher layers put into Surroundings. The queries first rule out players
 * in the first tutorials, then look at the recorded step, and evaluate the unlock condition last.
 * A condition that can't be evaluated counts as locked, so one bad row doesn't stop the search.
 */
#include "scene/tutorials/tutorial_context.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "master/queries/owned.h"
#include "master/queries/presentation.h"
#include "pmaster/condition.pb.h"
#include "puser/player.pb.h"
#include "scene/surroundings.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace scene {
namespace {

using app::StoredContext;

// Also false as long as no player is stored.
bool IsFirstPlayOver() {
  const auto player = StoredContext::Instance().Get<puser::Player>();
  return player && app::IsTutorialDone(*player);
}

bool CheckUnlockable(const pmaster::FunctionalTutorial& tutorial) {
  // The positions are the values of type(), from Custom = 0 to Help = 5, so the order must stay.
  enum Type { Custom, Dungeon, Stage, FunctionalUnlock, Guide, Help };
  constexpr uint32_t kStartedByTheirScreens[] = {31, 32, 33, 34, 59};
  switch (tutorial.type()) {
    case Custom:
      if (tutorial.id() == proto::FunctionalTutorialID::ImportantMission) return true;
      // These ids are locked without a log entry. Other custom ids leave the switch and reach the
      // throw, which IsUnlocked() logs and turns into false.
      if (std::ranges::count(kStartedByTheirScreens, tutorial.id()) > 0) return false;
      break;
    case Dungeon:
      return Surroundings::Instance().isDungeonUnlocked(tutorial.value1());
    case Stage:
      return master::IsStageCleared(StoredContext::Instance(), tutorial.value1());
    case FunctionalUnlock: {
      // A value without a matching member gives an empty result and counts as locked.
      const auto content = schema::Member<client::ContentType::Enum>(tutorial.value1());
      return content && Surroundings::Instance().isContentUnlocked(*content);
    }
    case Guide:
    case Help:
      return false;
  }
  throw engine::InvalidOperation("Invalid tutorial type.");
}

// A row that this client doesn't support stays locked.
bool IsUnlocked(const pmaster::FunctionalTutorial& tutorial) {
  try {
    return CheckUnlockable(tutorial);
  } catch (const std::exception&) {
    schema::LogLeftOut(&tutorial);
    return false;
  }
}

const pmaster::FunctionalTutorial& Get(TutorialContext::Id id) {
  const auto tutorial = master::TutorialMaster::FindByPk(id);
  if (!tutorial) throw engine::ArgumentNull("tutorial");
  return *tutorial;
}

uint32_t StepOf(uint32_t id) {
  return app::GetFunctionalTutorialStep(StoredContext::Instance(), static_cast<TutorialContext::Id>(id));
}

}  // namespace

master::RowPtr<pmaster::FunctionalTutorial> TutorialContext::TryGetUnlocked(
    bool (*canLaunch)(const pmaster::FunctionalTutorial&)) {
  if (!IsFirstPlayOver() || Surroundings::Instance().isInPartyRoom()) return nullptr;
  for (const auto* const tutorial : master::TutorialMaster::AllByOrdered()) {
    // Step 0 means not started, so a tutorial left at step 1 isn't offered here, though
    // ShouldPlayTutorial() can still return true for it.
    if (StepOf(tutorial->id()) == 0 && IsUnlocked(*tutorial) && canLaunch(*tutorial)) return tutorial;
  }
  return nullptr;
}

master::RowPtr<pmaster::FunctionalTutorial> TutorialContext::TryGetRorizTutorial() {
  constexpr uint32_t kLastStep = 6;
  // Steps 0 to 6 still return the tutorial, so it can resume on a later visit; from step 7 on the
  // result is null.
  if (!IsFirstPlayOver() || Surroundings::Instance().isInPartyRoom() ||
      StepOf(proto::FunctionalTutorialID::Roriz) > kLastStep)
    return nullptr;
  const auto tutorial = master::TutorialMaster::FindByPk(proto::FunctionalTutorialID::Roriz);
  return tutorial && IsUnlocked(*tutorial) ? tutorial : nullptr;
}

// Unlike the queries above, this ignores party rooms. An id without a row makes Get() throw, but
// only if the first two checks pass.
bool TutorialContext::ShouldPlayTutorial(Id tutorial) {
  return IsFirstPlayOver() && !app::IsFunctionalTutorialDone(StoredContext::Instance(), tutorial) &&
         IsUnlocked(Get(tutorial));
}

engine::Task<> TutorialContext::LaunchIfNotDone(Id tutorial) {
  if (app::IsFunctionalTutorialDone(StoredContext::Instance(), tutorial)) return engine::Finished();
  return Surroundings::Instance().launchCarousel(tutorial);
}

}  // namespace scene
