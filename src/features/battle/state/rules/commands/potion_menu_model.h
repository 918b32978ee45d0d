// The menu for choosing the rank of potions and switching on their automatic use.

#pragma once

#include "engine/rx/property.h"
#include "features/battle/state/rules/commands/potion.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class PotionMenuModel {
 public:
  explicit PotionMenuModel(PotionPackage& package) : package(package) {}

  const PotionPackage& Package() const { return package; }

  void Open() { isOpen = true; }
  void Close() { isOpen = false; }
  // These streams don't emit the initial state.
  rx::Observable<rx::Unit> ObservableOpen() const { return ObserveBecoming(true); }
  rx::Observable<rx::Unit> ObservableClose() const { return ObserveBecoming(false); }

  // Return the input for the server. The setting changes when the server's echo is passed to Apply.
  realtime::messages::PotionSettingInput ToggleAutoInput() const;
  realtime::messages::PotionSettingInput RankInput(int32_t rank) const;
  void Apply(const realtime::messages::PotionSettingInput& echo);  // ignores inputs for another type of potion

 private:
  rx::Observable<rx::Unit> ObserveBecoming(bool open) const;
  realtime::messages::PotionSettingType AutoType() const;
  realtime::messages::PotionSettingType RankType() const;

  PotionPackage& package;
  rx::ReactiveProperty<bool> isOpen;
};

// A row of the menu. The deck must outlive subscriptions to the streams.
class PotionMenuItemModel {
 public:
  PotionMenuItemModel(const PotionPackage& package, const Potion& potion) : package(package), potion(potion) {}

  const PotionData& Data() const { return potion.data; }
  int32_t Rank() const { return potion.data.rank; }
  rx::Observable<bool> ObservableSelectChanged() const;
  rx::Observable<int32_t> ObservableCountChanged() const;  // reads the count in each frame

 private:
  const PotionPackage& package;
  const Potion& potion;
};

}  // namespace battle
