// An empty stage with decks of sample figures: the player is at the origin, and enemies are in front of them.

#pragma once

#include <gmock/gmock.h>

#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/creation/battle_character_creator.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "figures/models/character_model_utility.h"
#include "figures/sample_figures.h"
#include "figures/time/time_manager.h"

namespace battle {

class SampleStage : private IScreenFlashPresenter, private IStageLocator {
 protected:
  static constexpr char kFireSkill[] = "281070020";
  static constexpr DeckTypes kPlayer{.isAllyMember = true, .isPlayer = true, .isActor = true};

  explicit SampleStage(figures::SampleFigures& client) : client(client) {
    figures::Effect::Instance().LoadRequestBattleCommon();
  }
  ~SampleStage() override {
    supplier.ReleaseAll();
    figures::TimeManager::Reset();
  }

  // Decks of players have two mages, and others have a wolf. Each has 1,000 HP and staggers at a damage of 300.
  static DeckPtr MakeDeck(int16_t id, DeckTypes types) {
    std::vector<CharacterPtr> characters;
    const bool isPlayers = types.isAllyMember || types.isActor;
    for (uint8_t index = 0; index < (isPlayers ? 2 : 1); ++index) {
      CharacterDefinition definition{.id = id, .deckIndex = index, .staggerDamageRate = 0.3f};
      if (isPlayers)
        definition.skills.emplace_back().stateName = kFireSkill;
      else
        definition.types.source = CharacterSource::Monster;
      characters.push_back(std::make_shared<BattleCharacterData>(definition, 1000, 1000));
    }
    return std::make_shared<BattleDeckData>(id, 0, characters, types);
  }

  static figures::ComposerPtr ComposerOf(size_t, const BattleCharacterData& data) {
    using figures::CharacterComposerFactory;
    return data.IsMonster() ? CharacterComposerFactory::CreateFromMonsterId(1)
                            : CharacterComposerFactory::Create(figures::CharacterType::Avatar, 2);
  }

  // Doesn't add it to the supplier.
  ControllerPtr Make(int16_t id, DeckTypes types, glm::vec3 position = glm::vec3(0)) {
    const DeckPtr deck = MakeDeck(id, types);
    const ControllerPtr controller = creator.CreateController(deck);
    auto& parent = engine::SceneObject::Make("slot");
    parent.Transform().SetPosition(position);
    for (const CharacterPtr& data : deck->characters) {
      const auto load = BattleCharacterCreator::LoadResources(ComposerOf(0, *data), data, false);
      EXPECT_TRUE(client.Succeeds(load));
      auto& model = load.Get().modelCreator->Create(&parent);
      figures::CharacterModelUtility::Setup(model, glm::vec3(0), DamageTargetPositionType::Human, data->IsMonster());
      const auto kind = data->IsMonster() ? StateCreator::Kind::Monster : StateCreator::Kind::Human;
      creator.AddCharacter(*controller, {data, model, nullptr, std::make_unique<AllyContactArea>(model, meleePoints)},
                           load.Get(), StateCreator(data, kind), nullptr);
    }
    controller->Initialize();
    controller->SaveInitialOrientation();
    controller->StartWave();
    return controller;
  }

  BattleCharacterController& Join(int16_t id, DeckTypes types, glm::vec3 position) {
    const ControllerPtr controller = Make(id, types, position);
    supplier.Add(controller);
    return *controller;
  }
  BattleCharacterController& Player() { return Join(1, kPlayer, glm::vec3(0)); }
  BattleCharacterController& Enemy(int16_t id = 1001, glm::vec3 position = {0, 0, 8}) { return Join(id, {}, position); }

  static void SetHp(BattleCharacterData& data, int hp) {
    data.hp.SetCurrent(hp);
    data.hp.DisplaySync();
  }

  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 1. / 60) client.loop.Step(1. / 60);
  }

  template <class T>
  std::shared_ptr<std::vector<T>> Collect(const rx::Observable<T>& stream) {
    const auto values = std::make_shared<std::vector<T>>();
    collecting << stream.Subscribe([values](const T& value) { values->push_back(value); });
    return values;
  }

  figures::SampleFigures& client;
  BattleFieldData field{TeamData::Create(), {}, std::vector<WaveData>(1), 1, 0};
  CharacterSupplier supplier{field, 1};
  StageEffectInteractor stageEffect{field, supplier, *this, *this};
  BattleCharacterCreator creator{stageEffect, {}, nullptr};
  const std::shared_ptr<AllyContactPositionData> meleePoints = std::make_shared<AllyContactPositionData>();
  rx::CompositeDisposable collecting;

 private:
  void FlashEnable(const engine::Color&, figures::FadeMode) override {}
  void FlashDisable() override {}
  glm::vec3 GetStageLocation(figures::StageLocationType, bool) const override { return glm::vec3(0); }
  float GetGroundHeight() const override { return 0; }
};

class CharacterStage : public figures::SampleFigures, protected SampleStage {
 protected:
  CharacterStage() : SampleStage(static_cast<figures::SampleFigures&>(*this)) {}
};

MATCHER_P(IsAbout, place, "") { return glm::distance(arg, place) < 0.02f; }

}  // namespace battle
