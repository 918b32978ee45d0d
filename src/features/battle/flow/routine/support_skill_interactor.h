// Artillery and cheers that a guild war sends into its battles.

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

  virtual rx::Disposable BindOnSupport() = 0;  // listens to the war until disposed
  virtual rx::Observable<Invocation> ObserveSupportSkill() = 0;
};

// The master client forwards each firing to the battle server, which answers everybody.
class SupportSkillInteractor final : public ISupportSkillInteractor {
 public:
  explicit SupportSkillInteractor(rx::Observable<SupportSkillData> skillEvent) : skillEvent(std::move(skillEvent)) {}

  rx::Disposable BindOnSupport() override;
  rx::Observable<Invocation> ObserveSupportSkill() override;

 private:
  rx::Observable<SupportSkillData> skillEvent;
};

// For all other battles: a firing is logged as an error.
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
