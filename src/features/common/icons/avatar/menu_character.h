// A character that plays its action timelines outside battle: in the lobby, the arena and the gacha's result.
//
//   auto loaded = co_await MenuCharacterCreator::LoadCharacterAsync(composer, parent);
//   character = std::make_unique<MenuCharacterController>(std::move(loaded), options);

#pragma once

#include "figures/actions/state_machine_helper.h"
#include "figures/composers/character_composer.h"
#include "figures/effects/weapon_effect.h"

namespace figures {
class CharacterComponentReference;
class FaceController;
}  // namespace figures

namespace common {

// The states of menu characters: from the entrance to idle. All other changes come from the screen.
class MenuAvatarStateCreator : public figures::IStateCreator {
 public:
  static MenuAvatarStateCreator& Instance();

  std::vector<figures::State> CreateBasic(const figures::StateAssets& assets) override;
  figures::StateTransitions CreateSkillTransition() override { return {}; }
};

struct MenuCharacterStateContext {
  engine::Weak<engine::SceneObject> model;  // hidden until a controller takes it
  std::shared_ptr<figures::StateMachine> stateMachine;
};

struct MenuCharacterCreator {
  // Throws Cancelled if the parent is destroyed while the model loads. The model keeps its assets cached.
  static engine::Task<MenuCharacterStateContext> LoadCharacterAsync(
      figures::ComposerPtr composer, engine::Weak<engine::SceneObject> parent,
      figures::IStateCreator* stateCreator = &MenuAvatarStateCreator::Instance());
};

// Implemented by a screen that timelines can flash, such as the gacha's reveal.
class IStateMachineCommandProviderUI {
 public:
  virtual ~IStateMachineCommandProviderUI() = default;
  virtual void FlashEnable(const engine::Color& color, figures::FadeMode mode) = 0;
  virtual void FlashDisable() = 0;
};

// Shows the model idling, and destroys it with itself.
class MenuCharacterController {
 public:
  struct Options {
    std::optional<figures::WeaponEffectRequest> weapon = {};  // its glow
    bool isBoneControllerEnable = true;
    engine::Weak<IStateMachineCommandProviderUI> uiView = {};  // none: its flashes aren't shown
  };

  MenuCharacterController(MenuCharacterStateContext context, Options options);
  virtual ~MenuCharacterController();

  engine::SceneObject& GetCharacterTransform() const { return *model; }
  figures::CharacterComponentReference& ComponentReference() const;
  figures::StateMachine& StateMachine() const { return *stateMachine; }

  void SetActiveModel(bool isActive);
  void SetTimeScale(float scale);
  float GetTimeScale() const { return stateMachine->TimeScale(); }
  void SetWeaponEffect();
  void ResetWeaponEffect() { weaponEffect.reset(); }

 private:
  void SetUpBones();

  const engine::Weak<engine::SceneObject> model;
  const std::shared_ptr<figures::StateMachine> stateMachine;
  const Options options;
  engine::Weak<figures::FaceController> faceController;
  std::unique_ptr<figures::WeaponEffect> weaponEffect;
};

}  // namespace common
