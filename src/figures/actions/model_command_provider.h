// The answers that follow from a model and its state machine alone. Battle and menu characters add the rest.

#pragma once

#include "figures/actions/command_provider.h"

namespace figures {

class CharacterComponentReference;
class MeshRendererController;
class StateMachine;

class ModelCommandProvider : public IStateMachineCommandProvider {
 public:
  // Destroy the model no later than the machine.
  ModelCommandProvider(engine::SceneObject& model, StateMachine& machine);

  SharedParameters* GetSharedParameters() override;
  CharacterEffectLocation* GetCharacterEffectLocation() override;
  CharacterResidentEffectView* GetCharacterResidentEffect() override;
  CutsceneCameraAnimator* GetCutsceneCameraAnimator() override;
  engine::MeshCollider* GetFootMeshCollider() override;

  // These three follow the machine's time scale, and do nothing while it stands still.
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
