// Commands that change a character's look and visibility.

#include "figures/actions/commands/command.h"
#include "figures/actions/shared_parameters.h"

namespace figures {
namespace {

struct ChangeColorBehaviour : Command {
  engine::Gradient colorGradient;
  DATA_FIELDS(colorGradient)

  void Blend(Provider& character, float progress) override { character.ChangeColor(colorGradient.Evaluate(progress)); }
  // Returns to black, not to the colour that was set before the clip.
  void End(Provider& character) override { character.ChangeColor(engine::kBlack); }
};

struct ChangeEmissionBehaviour : Command {
  engine::Curve emissionCurve = engine::Curve::Linear();
  float emissionMin = 0, emissionMax = 0;
  DATA_FIELDS(emissionCurve, emissionMin, emissionMax)

  void Tick(Provider& character, float progress) override {
    // Runs in Tick, so it applies even while the clip has no weight, unlike the colour above. The
    // bounds stay fixed and the curve moves the rate.
    character.SetEmission(emissionMin, emissionMax, emissionCurve.Evaluate(progress));
  }
  void End(Provider& character) override { character.ReSetEmission(); }
};

// Passes the duration to the character once. The clip's own length plays no part, and its end
// undoes nothing.
struct DissolveBehaviour : Command {
  float time = 0;
  int materialNo = 0;
  DATA_FIELDS(time, materialNo)

  void Begin(Provider& character) override { character.Dissolve(materialNo, time); }
};

struct FadeCharacterBehaviour : Command {
  int materialNo = 0;
  engine::Curve fadeCurve = engine::Curve::EaseInOut(0, 1, 1, 0);
  // With the default curve, which falls from 1 to 0, this leaves the character at alpha 0.
  bool isContinue = true;  // keeps the curve's last value after the clip
  DATA_FIELDS(materialNo, fadeCurve, isContinue)

  void Blend(Provider& character, float progress) override { character.Fade(materialNo, fadeCurve.Evaluate(progress)); }
  void End(Provider& character) override {
    // Takes the value at the curve's end and not at the current progress, so a clip cut short
    // halfway still leaves the final alpha. Without isContinue the alpha goes back to 1.
    character.Fade(materialNo, isContinue ? fadeCurve.Evaluate(fadeCurve.Length()) : 1);
  }
};

struct FlashBehaviour : Command {
  engine::Color color;
  float time = 0;
  DATA_FIELDS(color, time)

  void Begin(Provider& character) override { character.Flash(color, time); }
};

struct DisableClothAnimationBehaviour : Command {
  // The value of isEnabled decides, not the command's name: true switches the cloth on at the
  // start.
  bool isEnabled = false, isContinue = false;
  DATA_FIELDS(isEnabled, isContinue)

  void Begin(Provider& character) override { character.EnableClothAnimation(isEnabled); }
  void End(Provider& character) override {
    // Switches the cloth on whatever isEnabled was, as the earlier setting isn't remembered.
    if (!isContinue) character.EnableClothAnimation(true);
  }
};

struct HideSelfBehaviour : Command {
  bool isContinue = false;
  ModelHideType modelHideType = ModelHideType::SkillSelf;
  DATA_FIELDS(isContinue, modelHideType)

  void Begin(Provider& character) override { character.HideCharacterModel(modelHideType); }
  void End(Provider& character) override {
    // Withdraws just this clip's reason. If the character is also hidden as Dead, removing
    // SkillSelf doesn't bring it back.
    if (!isContinue) character.ShowCharacterModel(modelHideType);
  }
};

struct HideWeaponBehaviour : Command {
  void Begin(Provider& character) override { character.SetWeaponVisibility(false); }
  // Shows the weapon without checking whether it was visible before the clip.
  void End(Provider& character) override { character.SetWeaponVisibility(true); }
};

struct HideCharactersBehaviour : Command {
  HideCharacterFlags flags;
  // Reads the flags straight from the clip's fields, with no nested "flags" entry. It replaces the
  // empty ReadFields of Command, which ReadBehaviour would otherwise call.
  void ReadFields(FieldReader& reader) { flags.ReadFields(reader); }

  void Begin(Provider& character) override {
    // The character's own effects are exempt from hiding. The list is a snapshot taken at the
    // start of the clip, so effects that start later aren't in it, and it is needed only when
    // effects are hidden at all.
    std::vector<engine::VfxInstance*> ownEffects;
    if (const SharedParameters* const shared = character.GetSharedParameters(); shared && flags.hideEffects) {
      for (const PlayingEffectPtr& effect : shared->Effects()) ownEffects.push_back(effect->Instance());
    }
    character.HideCharacters(flags, ownEffects);
  }
  void End(Provider& character) override { character.UnhideCharacters(); }
};

}  // namespace

std::vector<CommandFamily> AppearanceCommands() {
  // Dissolve and FadeCharacter each have a second type name for the same behaviour, so both
  // spellings accept materialNo.
  return {
      Family<ChangeColorBehaviour>("ChangeColor"),
      Family<ChangeEmissionBehaviour>("ChangeEmission"),
      Family<DisableClothAnimationBehaviour>("DisableClothAnimation"),
      Family<DissolveBehaviour>("Dissolve"),
      Family<DissolveBehaviour>("DissolveMaterialNo"),
      Family<FadeCharacterBehaviour>("FadeCharacter"),
      Family<FadeCharacterBehaviour>("FadeCharacterMaterialNo"),
      Family<FlashBehaviour>("Flash"),
      Family<HideCharactersBehaviour>("HideCharacters"),
      Family<HideSelfBehaviour>("HideSelf"),
      Family<HideWeaponBehaviour>("HideWeapon"),
  };
}

}  // namespace figures
