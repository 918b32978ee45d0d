#include "features/battle/entry/preload/stage_preloader.h"

#include <algorithm>

#include "app/stored_data/equipment_queries.h"
#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/loop/callback_list.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"
#include "figures/actions/state_asset_loader.h"
#include "figures/avatars/avatar_equipment.h"
#include "figures/composers/character_composer.h"
#include "figures/composers/character_icon.h"
#include "figures/composers/character_model_loader.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/monsters.h"
#include "master/queries/skill_types.h"
#include "master/queries/stages.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

using figures::CharacterComposerFactory;
using figures::SkillStateFormatterFactory;
using master::MasterCache;
using Ids = std::vector<uint32_t>;

void AddOnce(Ids& ids, uint32_t id) {
  if (id != 0 && std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

template <class Loader>
engine::Task<> UntilLoaded(std::shared_ptr<Loader> loader) {
  if constexpr (requires { loader->WaitLoad(); }) {
    co_await loader->WaitLoad();
  } else {
    co_await *loader;
  }
}

template <class Loader>
void Hold(Preloads& loads, const std::shared_ptr<Loader>& loader) {
  if (!loader) return;
  loads.steps.push_back(UntilLoaded(loader));
  loads.held.push_back(loader);
}

void PreloadIcon(Preloads& loads, uint32_t iconId) {
  const auto name = std::to_string(iconId);
  Hold(loads, std::make_shared<assets::AsyncLoadingRequest>(
                  assets::AsyncLoadingManager::Instance().Request({.dataPath = name,
                                                                   .names = {name},
                                                                   .scope = assets::Scope::NextScene,
                                                                   .cacheLevel = assets::CacheLevel::Temporary})));
}

void PreloadFigure(Preloads& loads, const figures::ICharacterComposer& composer) {
  Hold(loads, composer.LoadModel());
  Hold(loads, composer.LoadBaseState());
  Hold(loads, composer.LoadBaseStateUnique());
}

void PreloadSkills(Preloads& loads, const figures::ICharacterComposer& composer,
                   const figures::SkillStateFormatter& formatter, const Ids& skillIds) {
  for (const uint32_t id : skillIds) {
    const auto skill = master::Find<pmaster::ActiveSkill>(id);
    const auto group = skill ? master::Find<pmaster::ActiveSkillGroup>(skill->active_skill_group_id()) : nullptr;
    if (group) Hold(loads, composer.LoadSkillState(formatter.Format(*group)));
  }
}

template <class Row>
bool IsAvatarStyle(const Row& row) {
  return figures::TypeOf(row) == figures::CharacterType::Avatar;
}

void PreloadAdvIcons(Preloads& loads, const EntryStage& entry) {
  Ids sequenceIds, characterIds;
  for (const auto* sequence : master::StageSequences(*entry.stage)) AddOnce(sequenceIds, sequence->id());
  if (entry.IsFixedStageSequence()) sequenceIds = {entry.fixedStageSequenceId};
  for (const uint32_t sequenceId : sequenceIds) {
    for (const auto* group : master::PopupScenarioGroupMaster::FindAllStageSequenceId(sequenceId)) {
      for (const auto* line : master::PopupScenarioMaster::FindPopupScenarioGroupIds(group->id())) {
        AddOnce(characterIds, line->character_id());
      }
    }
  }
  for (const uint32_t id : characterIds) Hold(loads, assets::GetAdvIconRequest(id));
}

Ids MonsterIdsOf(const EntryStage& entry) {
  Ids ids;
  if (entry.IsFixedStageSequence()) {
    const auto sequence = master::FirstWith<&pmaster::StageSequence::id>(entry.fixedStageSequenceId);
    for (const auto* row : master::WaveMonsterList(*sequence)) AddOnce(ids, row->monster_id());
    return ids;
  }
  for (const auto* wave : master::WaveList(*entry.stage)) {
    for (const uint32_t id : master::MonsterIds(*wave)) AddOnce(ids, id);
  }
  return ids;
}

void PreloadMonster(Preloads& loads, const pmaster::Monster& monster) {
  const auto composer = CharacterComposerFactory::Create(monster);
  PreloadFigure(loads, *composer);
  if (IsAvatarStyle(monster))
    PreloadSkills(loads, *composer, SkillStateFormatterFactory::Create(monster), master::SkillIds(monster));
}

void PreloadNpc(Preloads& loads, uint32_t id, uint32_t level) {
  if (id == 0) return;
  const auto& npc = *master::Find<pmaster::Npc>(id);
  const auto composer = CharacterComposerFactory::Create(npc);
  PreloadFigure(loads, *composer);
  if (!IsAvatarStyle(npc)) return;
  if (level == 0) level = app::CurrentJob(app::StoredContext::Instance())->level();
  const auto skills = master::NpcLvMaster::FindByIdAndLv(id, level);
  if (skills) PreloadSkills(loads, *composer, SkillStateFormatterFactory::Create(npc), master::SkillIds(*skills));
}

void PreloadStage(Preloads& loads, const EntryStage& entry, const PreloadOptions& options) {
  const auto& stage = *entry.stage;
  Hold(loads, assets::GetStageMapRequest(stage.map_id()));
  PreloadAdvIcons(loads, entry);
  for (const uint32_t id : MonsterIdsOf(entry)) PreloadMonster(loads, *master::Find<pmaster::Monster>(id));
  if (!options.withNpc) return;
  PreloadNpc(loads, stage.npc_id_1(), stage.npc_lv1());
  PreloadNpc(loads, stage.npc_id_2(), stage.npc_lv2());
  PreloadNpc(loads, stage.npc_id_3(), stage.npc_lv3());
  for (const uint32_t id : options.npcIds) PreloadNpc(loads, id, options.npcLevel);
}

Ids WeaponSkillIds(const puser::Equipment& weapon) {
  Ids ids;
  const auto levels = app::GetSkillLevels(weapon);
  for (size_t slot = 0; slot < levels.size(); ++slot) {
    const auto row = MasterCache::GetEquipmentIdAndLv(weapon.equipment_id(), levels[slot]);
    if (row)
      AddOnce(ids, std::array{row->active_skill_id_slot1(), row->active_skill_id_slot2(),
                              row->active_skill_id_slot3()}[slot]);
  }
  return ids;
}

void PreloadCharacter(Preloads& loads, const puser::Equipment& front, figures::AvatarCreateData look) {
  const auto& equipment = *master::Find<pmaster::Equipment>(front.equipment_id());
  const auto weapon = DataTranslator::Weapon(equipment.id(), 0, 0).value();
  const figures::AvatarComposer composer(std::move(look), weapon.type, weapon.timelineType, equipment.icon_m());
  PreloadFigure(loads, composer);
  PreloadSkills(loads, composer, figures::SkillStateFormatter::ForAvatar(weapon.type, equipment.job_id()),
                WeaponSkillIds(front));
  Hold(loads, composer.LoadIcon());
}

// Only these kinds of passive skills are announced during a battle.
bool IsNeedPreloadPassiveSkillType(master::PassiveSkillType type) {
  using enum master::PassiveSkillType;
  return type == ConditionalParamter || type == ConditionalBuffDebuff || type == Switch;
}

void PreloadPlayer(Preloads& loads) {
  const auto& stored = app::StoredContext::Instance();
  const auto deck = app::CurrentJobDeck(stored);
  const auto owned = [&stored](uint64_t id) { return app::FindRecord(stored.Get<proto::StoredEquipment>(), id); };
  int line = 0;
  for (const uint64_t front : {deck->line1_main_front(), deck->line2_main_front(), deck->line3_main_front()}) {
    auto look = figures::AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(*deck, line++,
                                                                                 figures::StoredEquipments(stored));
    if (look) PreloadCharacter(loads, *owned(front), std::move(*look));
  }

  Ids iconIds;
  for (const uint64_t rear : {deck->line1_main_rear(), deck->line2_main_rear(), deck->line3_main_rear()}) {
    if (rear != 0) AddOnce(iconIds, master::Find<pmaster::Equipment>(owned(rear)->equipment_id())->icon_m());
  }
  for (const auto& entry : character::JobSkillPassiveSkill::CreateTable(stored)) {
    const auto skill = master::Find<pmaster::PassiveSkill>(entry.first);
    if (IsNeedPreloadPassiveSkillType(schema::Known<master::PassiveSkillType>(skill->type())))
      AddOnce(iconIds, skill->resource_id());
  }
  for (const uint32_t id : iconIds) PreloadIcon(loads, id);
}

}  // namespace

void StagePreloader::Preload(const EntryStage& stage, const PreloadOptions& options) {
  stageLoads = {};
  engine::RunContained([&] { PreloadStage(stageLoads, stage, options); });
  auto steps = stageLoads.steps;
  if (options.withPlayer) {
    if (!playerLoads) engine::RunContained([this] { PreloadPlayer(playerLoads.emplace()); });
    steps.insert(steps.end(), playerLoads->steps.begin(), playerLoads->steps.end());
  }
  progress.Start(std::move(steps));
}

}  // namespace battle
