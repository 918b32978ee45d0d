// The commands that only need a model and its state machine. Characters in battles and menus add the others.

#pragma once

#include "figures/actions/command_provider.h"

namespace figures {

class CharacterComponentReference;
class MeshRendererController;
class StateMachine;

class ModelCommandProvider : public IStateMachineCommandProvider {
 public:
  // The model must not outlive the machine.
  ModelCommandProvider(engine::SceneObject& model, StateMachine& machine);

  SharedParameters* GetSharedParameters() override;
  CharacterEffectLocation* GetCharacterEffectLocation() override;
  CharacterResidentEffectView* GetCharacterResidentEffect() override;
  CutsceneCameraAnimator* GetCutsceneCameraAnimator() override;
  engine::MeshCollider* GetFootMeshCollider() override;

  // These three follow the machine's time scale, and do nothing while it is 0.
  void ChangeColor(const engine::Color& color) override;
  void Flash(const engine::Color& color, float time) override;
  void Dissolve(int materialNo, float time) override;

  void Fade(int materialNo, float alpha) override;
  void SetEmission(float min, float max, float rate) override;
  void ReSetEmission() override;

  void ExecuteSuperArmorCommand(bool isOn) override;
  float GetTimeScale() override;
  void SetTimeScale(float scale) override;

 private:
  engine::Weak<CharacterComponentReference> parts;
  engine::Weak<MeshRendererController> renderers;
  StateMachine& machine;
};

}  // namespace figures
