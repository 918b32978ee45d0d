#include "features/battle/state/rules/status/ailment_status.h"

namespace battle {

bool AilmentStatus::IsIllness() const {
  const auto& highest = highestAilment.Value().ailment;
  return highest && highest->isUseIllnessMotion;
}

void AilmentStatus::Reserve(const AilmentDataPtr& data, int32_t remainingCount) {
  reported.insert(data->ailment);
  const auto [known, isNew] = servers.try_emplace(data->ailment, data, remainingCount);
  if (!isNew) {
    // A sync repeats known ailments.
    if (std::exchange(known->second.count, remainingCount) != remainingCount) changed.OnNext({data, remainingCount});
    return;
  }
  pending.insert(data->ailment);
  added.OnNext({data, remainingCount > 1 ? remainingCount : 0});
}

void AilmentStatus::Remove(const AilmentData& data) {
  Drop(data.ailment);
  shownByPriority.erase(data.priority);
  UpdateHighest(false);
}

void AilmentStatus::Sync() {
  for (const auto& [ailment, known] : std::map(servers)) {
    if (!reported.contains(ailment)) Drop(ailment);
  }
  pending.clear();
  reported.clear();
  shownByPriority.clear();
  for (const auto& [ailment, known] : servers) shownByPriority.emplace(known.data->priority, known.data);
  UpdateHighest(false);
}

void AilmentStatus::Show(const std::vector<Ailment>& ailments, bool isMigrated) {
  bool showsMore = false;
  for (const Ailment ailment : ailments) {
    if (pending.erase(ailment) == 0) continue;
    const auto& data = servers.at(ailment).data;
    showsMore |= shownByPriority.emplace(data->priority, data).second;
  }
  if (showsMore) UpdateHighest(isMigrated);
}

void AilmentStatus::Drop(Ailment ailment) {
  pending.erase(ailment);
  if (const auto entry = servers.extract(ailment)) removed.OnNext(entry.mapped().data);
}

void AilmentStatus::UpdateHighest(bool isMigrated) {
  if (shownByPriority.empty()) return highestAilment.Set({});
  highestAilment.Set({shownByPriority.rbegin()->second, isMigrated});
}

rx::Observable<rx::Unit> AilmentStatus::ObserveAdd(Ailment ailment) const {
  return ObserveAdd().Where([ailment](const AilmentCount& entry) { return entry.data->ailment == ailment; }).AsUnit();
}

rx::Observable<rx::Unit> AilmentStatus::ObserveRemove(Ailment ailment) const {
  return ObserveRemove().Where([ailment](const AilmentDataPtr& data) { return data->ailment == ailment; }).AsUnit();
}

rx::Observable<bool> AilmentStatus::ObserveToggle(Ailment ailment) const {
  const auto on = ObserveAdd(ailment).Select([](rx::Unit) { return true; });
  return on.Merge(ObserveRemove(ailment).Select([](rx::Unit) { return false; }));
}

}  // namespace battle
