// The state of the player's titles. A repository follows the stored data as long as it exists:
//
//   const PlayerTitleRepository titles(stored, BadgePolling::Instance().ObserveEverySecond());
//   for (const auto& category : titles.GetCategories())
//     for (const PlayerTitle* title : category.titles) … title->State().CanGet() …

#pragma once

#include <map>

#include "features/common/rewards/rules/assignment_progress.h"
#include "features/social/titles/rules/player_title_definitions.h"

namespace social {

struct PlayerTitleState {
  bool IsGot() const { return assignment.rewarding == common::AssignmentRewardingState::Rewarded; }
  bool CanGet() const { return assignment.CanBeRewarded(); }
  bool IsVisible() const { return IsGot() || assignment.opening == common::AssignmentOpeningState::Opened; }
  // Tells whether the title's counter runs. Ranking titles start at a certain date.
  bool IsWorking() const {
    return !IsGot() && assignment.workingAvailability == common::AssignmentWorkingAvailability::Available;
  }

  bool operator==(const PlayerTitleState&) const = default;

  common::AssignmentState assignment;
  bool isActive = false;  // the title is shown beside the player's name
};

class PlayerTitle {
 public:
  explicit PlayerTitle(const PlayerTitleDefinition& definition) : definition(&definition) {}

  const PlayerTitleDefinition& Definition() const { return *definition; }
  const PlayerTitleState& State() const { return state.Value(); }
  rx::Observable<PlayerTitleState> ObserveState() const { return state; }

 private:
  friend class PlayerTitleRepository;

  const PlayerTitleDefinition* definition;
  rx::ReactiveProperty<PlayerTitleState> state;
};

struct PlayerTitleCategory {
  const PlayerTitleCategoryDefinition* definition;
  std::vector<const PlayerTitle*> titles;
};

// The change of the total bonus by a new title.
struct PlayerTitlePossessionDifference {
  const PlayerTitleDefinition* gainedTitle;
  character::BattleEfficiencyDifference battleEfficiency;
};

class PlayerTitleRepository {
 public:
  PlayerTitleRepository(const app::StoredContext& stored, const rx::Observable<engine::DateTime>& clock);
  PlayerTitleRepository(const PlayerTitleRepository&) = delete;
  PlayerTitleRepository& operator=(const PlayerTitleRepository&) = delete;

  const std::vector<PlayerTitleCategory>& GetCategories() const { return categories; }
  PlayerTitleBuff TotalBuff() const;  // the sum of all titles that the player owns
  bool CanGetAny() const;

  // Emits null if no title is active.
  rx::Observable<const PlayerTitleDefinition*> ObserveActivePlayerTitle() const { return active; }
  // Emits now, and after each change of any title's state.
  rx::Observable<rx::Unit> ObserveChanged() const { return changed.Observe().StartWith(rx::Unit()); }
  // Emits each title that becomes available.
  rx::Observable<const PlayerTitleDefinition*> ObserveAchieved() const { return achieved; }
  rx::Observable<PlayerTitlePossessionDifference> ObservePossessionDifference() const { return gained; }

 private:
  template <class Change>
  void Update(PlayerTitle& title, const Change& change);
  void SetRewarding(uint32_t titleId, common::AssignmentRewardingState value);
  void SetActive(uint32_t titleId);
  void OpenTitles(engine::DateTime now);

  std::map<uint32_t, PlayerTitle> titles;
  std::vector<PlayerTitleCategory> categories;
  common::AssignmentProgressRepositoryByStoredContext progress;
  rx::ReactiveProperty<const PlayerTitleDefinition*> active{nullptr};
  rx::Subject<rx::Unit> changed;
  rx::Subject<const PlayerTitleDefinition*> achieved;
  rx::Subject<PlayerTitlePossessionDifference> gained;
  rx::CompositeDisposable subscriptions;
};

// A tab's titles in display order: the active title, available ones, owned ones, then the rest.
std::vector<const PlayerTitle*> VisibleTitles(const PlayerTitleCategory& category);

}  // namespace social
