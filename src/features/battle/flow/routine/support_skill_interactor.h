// Support skills that players outside a guild war's battle use in it.

#pragma once

#include <memory>

#include "engine/rx/observable.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

struct SupportSkillData {
  int32_t team = 0;
  int32_t skillId = 0;
};

class ISupportSkillInteractor {
 public:
  using Invocation = std::shared_ptr<const realtime::messages::SkillInvokeResponse>;
  virtual ~ISupportSkillInteractor() = default;

  virtual rx::Disposable BindOnSupport() = 0;  // follows the war until the result is disposed
  virtual rx::Observable<Invocation> ObserveSupportSkill() = 0;
};

// The master client forwards each support skill to the battle server, which tells all players.
class SupportSkillInteractor final : public ISupportSkillInteractor {
 public:
  explicit SupportSkillInteractor(rx::Observable<SupportSkillData> skillEvent) : skillEvent(std::move(skillEvent)) {}

  rx::Disposable BindOnSupport() override;
  rx::Observable<Invocation> ObserveSupportSkill() override;

 private:
  rx::Observable<SupportSkillData> skillEvent;
};

// For other battles. Logs an error for each support skill.
class NeverSupportSkillInteractor final : public ISupportSkillInteractor {
 public:
  explicit NeverSupportSkillInteractor(rx::Observable<SupportSkillData> skillEvent = {})
      : skillEvent(std::move(skillEvent)) {}

  rx::Disposable BindOnSupport() override;
  rx::Observable<Invocation> ObserveSupportSkill() override;

 private:
  rx::Observable<SupportSkillData> skillEvent;
};

}  // namespace battle
