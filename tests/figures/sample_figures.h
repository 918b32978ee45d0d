// A fixture with sample art for a few rows of master data, and characters that use it.

#pragma once

#include "assets/content_test.h"
#include "audio/sound.h"
#include "engine/io/files.h"
#include "figures/actions/model_command_provider.h"
#include "figures/actions/state_machine_helper.h"
#include "figures/composers/character_composer.h"
#include "figures/models/character_model_utility.h"
#include "support/master.h"
#include "world/art/figure_art.h"

namespace figures {

// Equipment 1 is a knight, 2 a mage, 3 an archer.
inline constexpr char kSampleTables[] = R"(
  constant { key: "equipment_color_default_texture1" value: "1" }
  constant { key: "loading_timeout" value: "30" } constant { key: "minimum_retry_num" value: "3" }
  april_fool { id: 1 open_date: "1" close_date: "2" } monster_model_variation { model_id: 1300041 variation: 2 }
  equipment { id: 1 equipment_character_id: 1 equipment_category: 1 job_id: 1 icon_m: 740500001 }
  equipment { id: 2 equipment_character_id: 2 equipment_category: 1 job_id: 2 }
  equipment { id: 3 equipment_character_id: 3 equipment_category: 1 job_id: 3 }
  equipment_character { id: 1 weapon_type: 1 weapon_model_id: 1001001 head_model_id: 1013001 upper_body_model_id: 1014001
    lower_body_model_id: 1015001 device_model_id: 1067001 hair_model_id: 1029001 face_model_id: 1028001 }
  equipment_character { id: 2 weapon_type: 7 weapon_model_id: 1007002 head_model_id: 1013002 upper_body_model_id: 1014002
    lower_body_model_id: 1015002 device_model_id: 1067002 hair_model_id: 1029012 face_model_id: 1028002 }
  equipment_character { id: 3 weapon_type: 12 weapon_model_id: 1012001 upper_body_model_id: 1014004 weapon_timeline_type: 2
    lower_body_model_id: 1015004 device_model_id: 1067004 hair_model_id: 1029033 face_model_id: 1028003 }
  monster { id: 1 character_type: 3 model_id: 1300010 size: 2 } monster { id: 2 character_type: 3 model_id: 1300041 size: 4 }
  npc { id: 1 character_type: 2 model_id: 1600070 }
  active_skill_group { id: 1 skill_type: 1 state_num: 2 })";

// A character that returns to Idle after each action except for lying down, and that targets itself.
class SampleCharacter : IStateCreator {
 public:
  SampleCharacter(engine::SceneObject& model, const StateAssets& states) : model(model) {
    CharacterModelUtility::Setup(model, glm::vec3(0), DamageTargetPositionType::Human, false);
    auto& director = model.Add<engine::TimelinePlayer>();
    // Passes this object as the state creator, so the basic states and the skill transition come
    // from the two private overrides below. Their dispatch works here because the constructor body
    // of this class is already running.
    machine = StateMachineHelper::CreateWithSkill(*this, director, states);
    StateMachineHelper::BindTracks(director, nullptr, model, states);
    // Fighter takes a reference to the machine, so the machine has to be created first.
    provider = std::make_shared<Fighter>(model, *machine);
    StateMachineHelper::SetProvider(director, provider);
  }
  // The character owns its scene object although it holds only a reference. The model is destroyed
  // first, then the provider and the machine, and references to the model must not be used
  // afterwards.
  ~SampleCharacter() override { model.Destroy(); }

  // Serves as both the command provider and its own target list, so a skill can run with a single
  // character in the scene. GetSkillTargets returns a pointer to this object, which is valid only
  // as long as the Fighter lives.
  struct Fighter : ModelCommandProvider, ISkillTargets {
    Fighter(engine::SceneObject& model, StateMachine& machine)
        : ModelCommandProvider(model, machine), self{.modelLocator = model.Get<CharacterEffectLocation>()} {}

    void Hit() override { ++hits; }
    const ISkillTargets* GetSkillTargets() override { return this; }
    std::vector<TargetCharacter> UniqueTargets() const override { return {self}; }
    std::vector<TargetCharacter> UniqueEnemyTargets() const override { return {self}; }
    // Ignores its arguments: whatever count or operation types a skill asks for, it gets this one
    // character.
    std::vector<TargetCharacter> ExtractTargets(int, OperationType, std::span<const OperationType>) const override {
      return {self};
    }

    // Built once from the model's effect points, and copied into each list of targets.
    TargetCharacter self;
    // Counts the calls to Hit, so that a test can tell how often an action has struck.
    int hits = 0;
  };

  engine::SceneObject& model;
  std::unique_ptr<StateMachine> machine;
  std::shared_ptr<Fighter> provider;

 private:
  std::vector<State> CreateBasic(const StateAssets& assets) override {
    std::vector<State> states = State::Create(assets, {});
    for (State& state : states) {
      // Dead states keep the transitions that State::Create gave them, so a fallen character isn't
      // sent back to Idle. The others, Idle included, lead to Idle.
      if (!CharacterStateName::IsDeadStateName(state.name)) state.transitions = CreateSkillTransition();
    }
    return states;
  }
  StateTransitions CreateSkillTransition() override { return {{"Idle", StateTransition::Always}}; }
};

struct SampleFigures : assets::ContentTest {
  SampleFigures() {
    // The bundles are made from the same tables that the master member loads, so the model ids in
    // the data and the offered art agree. A new row with a new model needs no separate offer here.
    for (const auto& [id, bundle] : world::MakeFigureBundles(*support::MasterTables(kSampleTables), "data/world/art"))
      Offer(id, bundle);
    // This is the icon_m of equipment 1, which is offered separately from the figure bundles.
    Offer(740500001, R"({ "740500001.texture": { "size": [8, 4] } })");
    Offer(992100000, engine::ReadFile("data/world/resources/992100000.json").value(), "share");
    // Everything has to be offered before it is published, and the list is loaded after that. The
    // sound preload comes last because it relies on the loaded content.
    Publish(1);
    LoadList();
    EXPECT_TRUE(Succeeds(audio::Sound::Instance().Preload()));
  }

  template <class Loader>
  Loader& Loaded(const std::shared_ptr<Loader>& loader) {
    // A failed load marks the test as failed but doesn't leave the function, so the loader is
    // returned in either case.
    EXPECT_TRUE(Succeeds(loader->WaitLoad()));
    // The reference doesn't keep the loader alive. A temporary pointer passed in lasts until the
    // end of the caller's full expression, which is enough for the calls in Spawn.
    return *loader;
  }

  std::unique_ptr<SampleCharacter> Spawn(const ICharacterComposer& composer,
                                         const std::vector<std::string>& skills = {}) {
    // Not every character has unique base states. A null pointer is passed on to the merge and
    // must not reach Loaded, which dereferences it.
    const auto unique = composer.LoadBaseStateUnique();
    StateAssets states = MergeBaseState::Merge(Loaded(composer.LoadBaseState()), unique ? &Loaded(unique) : nullptr);
    // Merges from a copy, so the loader's own set of states stays complete for the next character.
    for (const auto& skill : composer.LoadSkillStates(skills)) states.merge(StateAssets(Loaded(skill).States()));
    // The new model instance passes to the SampleCharacter, which destroys it at its own end.
    return std::make_unique<SampleCharacter>(Loaded(composer.LoadModel()).Create(), states);
  }

  // Initialised before the constructor body runs, so the master data is in place while the content
  // is prepared.
  const support::MasterInTest master{kSampleTables};
};

}  // namespace figures
