#include "features/battle/commands/sequences/support_skill_presenter.h"

#include "engine/log.h"
#include "engine/rx/time.h"
#include "engine/text/format.h"
#include "features/battle/flow/stage/support_skill_play_data.h"
#include "features/battle/state/rules/team_data.h"
#include "master/look_up.h"
#include "pmaster/skill.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

const SupportSkillSequenceData* FindSupportSequence(int32_t skillId) {
  const auto skill = master::Find<pmaster::ActiveSkill>(static_cast<uint32_t>(skillId));
  const auto group = skill ? master::Find<pmaster::ActiveSkillGroup>(skill->active_skill_group_id()) : nullptr;
  if (!group) return nullptr;  // the hits are shown without a sequence
  const auto& settings = SupportSkillPlayData::Settings();
  const auto state = schema::Member<SupportSkillState>(group->state_num());  // only support skills have such a state
  return state ? settings.GetSequenceData(settings.GetStateToIndex(*state)) : nullptr;
}

template <class Effect>
const Effect* FindEffectData(const std::vector<Effect>& list, int index, std::string_view kind) {
  if (index >= 0 && index < std::ssize(list)) return &list[static_cast<size_t>(index)];
  engine::LogError(engine::Format("SupportSkillUser {0} Over EffectDataCount index({1}) >= dataList({2})", kind, index,
                                  list.size()));
  return nullptr;
}

}  // namespace

SupportSkillUser::SupportSkillUser(const SupportSkillSequenceData* data, const StageEffectInteractor& stageEffect,
                                   bool isOwn, SequenceEffects& effects, messages::SkillInvokeResponse invocation,
                                   std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits)
    : response(std::move(invocation)),
      onHits(std::move(onHits)),
      sequence(stageEffect, effects, {.isAllyMember = isOwn}, std::move(targets)) {
  if (data) AddCommands(*data);
}

void SupportSkillUser::AddCommands(const SupportSkillSequenceData& data) {
  for (const auto& [command, time, cue, index] : data.commandList) {
    switch (command) {
      case SupportSkillCommand::None:
        break;
      case SupportSkillCommand::Hit:
        sequence.Add(time, [this] { OnHit(); });
        break;
      case SupportSkillCommand::PlaySE:
        if (cue.empty()) {
          engine::LogError("SupportSkillCommand PlaySE id is null or empty");
        } else {
          sequence.AddSound(time, cue);
        }
        break;
      case SupportSkillCommand::PlayEffectTarget:
        if (const auto* effect = FindEffectData(data.playEffectTargetDataList, index, "PlayTargetEffect")) {
          sequence.AddTargetEffect(time, *effect);
        }
        break;
      case SupportSkillCommand::PlayEffectStage:
        if (const auto* effect = FindEffectData(data.playEffectStageDataList, index, "PlayStageEffect")) {
          sequence.AddStageEffect(time, *effect);
        }
        break;
    }
  }
}

bool SupportSkillUser::UpdateSequence(float dt) {
  sequence.Update(dt);
  if (!sequence.IsCompleted()) return false;
  if (hitIndex < response.skillUnits.size()) LogHitCount("not enough");
  while (hitIndex < response.skillUnits.size()) OnHit();
  return true;
}

void SupportSkillUser::OnHit() {
  if (hitIndex >= response.skillUnits.size()) return LogHitCount("Invalid");
  onHits(response.skillUnits[hitIndex++].hitEffects);
}

void SupportSkillUser::LogHitCount(std::string_view problem) const {
  engine::LogError(engine::Format("SupportSkillUser {0} hit track count. skill id:{1}. {2}/{3}", problem,
                                  response.skillId, hitIndex, response.skillUnits.size()));
}

SupportSkillPresenter::SupportSkillPresenter(const StageEffectInteractor& stageEffect, int ownTeam)
    : stageEffect(stageEffect), ownTeam(ownTeam) {
  subscriptions << rx::EveryFrame().Subscribe([this](rx::Unit) {
    const auto dt = static_cast<float>(engine::FrameLoop::Current().Time().delta);
    users.remove_if([dt](SupportSkillUser& user) { return user.UpdateSequence(dt); });
  });
}

void SupportSkillPresenter::Invoke(const messages::SkillInvokeResponse& response,
                                   std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits) {
  const bool isOwn = TeamData::IdToTeamNo(response.id) == TeamData::AllyGimick + ownTeam;
  users.emplace_back(FindSupportSequence(response.skillId), stageEffect, isOwn, effects, response, std::move(targets),
                     std::move(onHits));
}

}  // namespace battle
