/*
 * Keeps the state of the player's titles up to date and reports what changes. The constructor
 * subscribes to progress, the clock, the stored titles and the player's active title; their
 * callbacks change states through Update, which emits the events. TotalBuff and VisibleTitles read
 * the states at the time of the call.
 */
#include "features/social/titles/rules/player_titles.h"

#include <set>

#include "app/clock/app_date_time.h"
#include "app/stored_data/table_changes.h"
#include "proto/stored_data.pb.h"

namespace social {

using common::AssignmentOpeningState;
using common::AssignmentRewardingState;
using common::AssignmentWorkingAvailability;

PlayerTitleRepository::PlayerTitleRepository(const app::StoredContext& stored,
                                             const rx::Observable<engine::DateTime>& clock)
    : progress(stored) {
  for (const auto& category : PlayerTitleDefinitionRepositoryByMaster::Instance().GetCategories()) {
    PlayerTitleCategory& added = categories.emplace_back(&category);
    for (const PlayerTitleDefinition* const definition : category.titles) {
      // The callback below keeps a reference to this entry, so entries must stay in place and must
      // not be erased while it is subscribed.
      PlayerTitle& title = titles.try_emplace(definition->id, *definition).first->second;
      added.titles.push_back(&title);
      const common::AssignmentCondition& condition = definition->assignment->condition;
      subscriptions << progress.ObserveCurrentProgress(condition.progressKey)
                           .Subscribe([this, &title, &condition](uint32_t value) {
                             Update(title, [&](auto& state) {
                               state.assignment.workingState = condition.GetWorkingState(value);
                             });
                           });
    }
  }

  // Opens titles at once, without waiting for the clock's next value.
  OpenTitles(app::AppDateTime::Now());
  subscriptions << clock.Subscribe([this](engine::DateTime now) { OpenTitles(now); });
  subscriptions << app::ObserveTableChanges<proto::StoredTitle>(stored).Subscribe([this](const auto& change) {
    // Added titles come first, because their bonus is compared with the previous total.
    std::set<uint32_t> put;
    for (const auto& record : change.put) {
      put.insert(record->id());
      SetRewarding(record->id(), AssignmentRewardingState::Rewarded);
    }
    for (const uint32_t id : change.removed) SetRewarding(id, AssignmentRewardingState::NotRewarded);
    // A full replacement lists what the player has: if 1, 2 and 3 were got and it puts 2 and 3,
    // then 1 goes back to not rewarded.
    if (!change.replacesAll) return;
    for (const auto& [id, title] : titles) {
      if (!put.contains(id)) SetRewarding(id, AssignmentRewardingState::NotRewarded);
    }
  });
  // Without a player the id is 0, which leaves no title active.
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe(
      [this](const auto& player) { SetActive(player ? player->title_id() : 0); });
}

// Applies a change to a copy of the state and stores it only if it differs, so repeated values
// cause no events. Observers of changed, achieved and gained are called after the new state is
// stored.
template <class Change>
void PlayerTitleRepository::Update(PlayerTitle& title, const Change& change) {
  const PlayerTitleState before = title.State();
  PlayerTitleState after = before;
  change(after);
  if (after == before) return;

  // The totals are calculated only while somebody listens for gains, as PlayerTitleSceneRoot::Get
  // does during its request.
  const bool isGain = after.IsGot() && !before.IsGot() && gained.HasObservers();
  // Must be read before the state is stored, as TotalBuff counts got titles: with Attack +60
  // before and +100 after, the gain is +40.
  const auto buffBefore = isGain ? TotalBuff() : PlayerTitleBuff();
  title.state = after;
  changed.OnNext({});
  if (after.CanGet() && !before.CanGet()) achieved.OnNext(&title.Definition());
  if (isGain) gained.OnNext({&title.Definition(), character::Subtract(TotalBuff().details, buffBefore.details)});
}

void PlayerTitleRepository::SetRewarding(uint32_t titleId, AssignmentRewardingState value) {
  const auto found = titles.find(titleId);
  // Stored ids without a definition are ignored.
  if (found == titles.end()) return;
  Update(found->second, [value](auto& state) { state.assignment.rewarding = value; });
}

void PlayerTitleRepository::SetActive(uint32_t titleId) {
  // A switch from 3 to 8 changes two states; for the others Update sees no difference.
  for (auto& [id, title] : titles) Update(title, [&](auto& state) { state.isActive = id == titleId; });
  const auto found = titles.find(titleId);
  active = found == titles.end() ? nullptr : &found->second.Definition();
}

// An opened title stays open.
void PlayerTitleRepository::OpenTitles(engine::DateTime now) {
  for (auto& [id, title] : titles) {
    const common::AssignmentDefinition& assignment = *title.Definition().assignment;
    Update(title, [&](auto& state) {
      if (assignment.openingPeriod.Contains(now)) state.assignment.opening = AssignmentOpeningState::Opened;
      if (assignment.workingPeriod.Contains(now))
        state.assignment.workingAvailability = AssignmentWorkingAvailability::Available;
    });
  }
}

PlayerTitleBuff PlayerTitleRepository::TotalBuff() const {
  std::vector<PlayerTitleBuff> buffs;
  for (const auto& [id, title] : titles) {
    if (title.State().IsGot()) buffs.push_back(title.Definition().Buff());
  }
  return Sum(buffs);
}

bool PlayerTitleRepository::CanGetAny() const {
  return std::ranges::any_of(titles, [](const auto& entry) { return entry.second.State().CanGet(); });
}

std::vector<const PlayerTitle*> VisibleTitles(const PlayerTitleCategory& category) {
  std::vector<const PlayerTitle*> visible;
  std::ranges::copy_if(category.titles, std::back_inserter(visible),
                       [](const PlayerTitle* title) { return title->State().IsVisible(); });
  // The sort is stable, so titles of equal rank keep the category's order. Active comes first,
  // then gettable, got and the rest: got A, gettable B and active C become C, B, A.
  std::ranges::stable_sort(visible, {}, [](const PlayerTitle* title) {
    const PlayerTitleState& state = title->State();
    return state.isActive ? 0 : state.CanGet() ? 1 : state.IsGot() ? 2 : 3;
  });
  return visible;
}

}  // namespace social
