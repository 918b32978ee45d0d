/*
 * Carries out a character's commands by passing them on to the model's components or to its state
 * machine. Effect locations and the cutscene camera come from the component reference, colours and
 * emission go to the mesh renderers, and super armour and speed go to the machine. The constructor
 * throws if the model lacks either component.
 */
#include "figures/actions/model_command_provider.h"

#include "figures/actions/state_machine.h"
#include "figures/models/character_component_reference.h"
#include "figures/models/foot_to_ground.h"
#include "figures/models/mesh_renderer_controller.h"

namespace figures {

ModelCommandProvider::ModelCommandProvider(engine::SceneObject& model, StateMachine& machine)
    : parts(model.Get<CharacterComponentReference>()),
      renderers(model.Get<MeshRendererController>()),
      machine(machine) {
  if (!parts || !renderers)
    throw engine::ArgumentError(model.Name() + " is no character model; get one from a composer.", "model");
}

SharedParameters* ModelCommandProvider::GetSharedParameters() { return &machine.Shared(); }

CharacterEffectLocation* ModelCommandProvider::GetCharacterEffectLocation() { return &parts->GetEffectLocation(); }

CharacterResidentEffectView* ModelCommandProvider::GetCharacterResidentEffect() {
  return parts->GetCharacterResidentEffect();
}

CutsceneCameraAnimator* ModelCommandProvider::GetCutsceneCameraAnimator() { return parts->GetCutsceneCameraAnimator(); }

engine::MeshCollider* ModelCommandProvider::GetFootMeshCollider() {
  // The search starts at the object of the parts and goes up through its parents. Without such a
  // component the result is null.
  const auto* const feet = parts->Object().GetInParents<FootToGround>();
  return feet ? feet->groundCollider.Get() : nullptr;
}

void ModelCommandProvider::ChangeColor(const engine::Color& color) {
  if (machine.TimeScale() > 0) renderers->ChangeColorImmediate(color);
}

void ModelCommandProvider::Flash(const engine::Color& color, float time) {
  if (machine.TimeScale() > 0) renderers->ChangeColor(color, time / machine.TimeScale(), false);
}

void ModelCommandProvider::Dissolve(int materialNo, float time) {
  if (machine.TimeScale() > 0) renderers->Dissolve(materialNo, time / machine.TimeScale());
}

// An alpha has no duration to scale, so this also works while the time scale is 0.
void ModelCommandProvider::Fade(int materialNo, float alpha) { renderers->Fade(materialNo, alpha); }

void ModelCommandProvider::SetEmission(float min, float max, float rate) {
  renderers->ChangeEmisstionParamater(min, max, rate);
}

void ModelCommandProvider::ReSetEmission() { renderers->RestoreEmissionDefaults(); }

void ModelCommandProvider::ExecuteSuperArmorCommand(bool isOn) { machine.ExecuteSuperArmorCommand(isOn); }
float ModelCommandProvider::GetTimeScale() { return machine.TimeScale(); }
void ModelCommandProvider::SetTimeScale(float scale) { machine.SetTimeScale(scale); }

}  // namespace figures
