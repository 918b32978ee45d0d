#include "features/battle/flow/routine/skill_invoker.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/battle_field_data.h"

namespace battle {
namespace {

using Hits = std::vector<realtime::messages::HitEffect>;
using realtime::messages::SkillUnit;

bool IsDamage(const realtime::messages::HitEffect& hit) {
  return hit.type == realtime::messages::OperationType::DamageHp;
}

class SkillInvocation {
 public:
  SkillInvocation(std::vector<SkillUnit> allUnits, const BattleFieldData& field, rx::SinkPtr<Hits> sink)
      : units(std::move(allUnits)), sink(std::move(sink)) {
    std::vector<size_t> damaging;
    for (size_t i = 0; i < units.size(); ++i) {
      if (std::ranges::any_of(units[i].hitEffects, IsDamage)) damaging.push_back(i);
    }
    if (damaging.size() < 2) return;
    lastDamage = damaging.back();
    for (const auto& hit : units[damaging.front()].hitEffects) {
      const auto target = IsDamage(hit) ? field.FindCharacter(hit.targetId, hit.targetIndex) : nullptr;
      if (!target) continue;
      target->hp.SetDisapprovalDeath(true);
      heldTargets.push_back(target);
    }
  }

  void OnHit() {
    if (isCompleted) return engine::LogError("Already completed.");
    if (next >= units.size()) return;
    if (next >= lastDamage) ReleaseDeaths();
    sink->OnNext(units[next++].hitEffects);
  }

  void Complete(const std::function<void()>& completed) {
    isCompleted = true;
    completed();
    ReleaseDeaths();
    while (next < units.size()) sink->OnNext(units[next++].hitEffects);
    sink->OnCompleted();
  }

 private:
  void ReleaseDeaths() {
    for (const auto& target : std::exchange(heldTargets, {})) target->hp.SetDisapprovalDeath(false);
  }

  std::vector<SkillUnit> units;
  rx::SinkPtr<Hits> sink;
  std::vector<CharacterPtr> heldTargets;
  size_t lastDamage = 0;
  size_t next = 0;
  bool isCompleted = false;
};

}  // namespace

rx::Observable<Hits> SkillInvoker::InvokeAsObservable(const SkillData& skill, std::vector<SkillUnit> units,
                                                      const BattleFieldData& field, SkillPerformer source) {
  if (skill.hits.size() != units.size()) {
    engine::LogError(engine::Format("Hit count does not match {0} != {1}.", skill.hits.size(), units.size()));
  }
  return rx::Observable<Hits>::Create(
      [units = std::move(units), &field, source = std::move(source)](const rx::SinkPtr<Hits>& sink) {
        const auto invocation = std::make_shared<SkillInvocation>(units, field, sink);
        source.execute([invocation] { invocation->OnHit(); });
        sink->Owns(source.stateChanged.First().Subscribe(
            [invocation, completed = source.completed](rx::Unit) { invocation->Complete(completed); }));
      });
}

}  // namespace battle
