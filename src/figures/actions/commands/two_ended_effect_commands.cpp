// Commands that play an effect between the character and each target or a point of the stage.

#include "engine/log.h"
#include "figures/actions/commands/effect_command.h"
#include "figures/effects/effect.h"
#include "figures/models/character_effect_location.h"

namespace figures {
namespace {

using engine::SceneObject;

struct TwoEndedSettings : EffectSettings, TargetFilter {
  bool isReverse = false;  // from the other end to the character

  // Written by hand because there are two bases to read; the settings derived from this struct
  // then name it as their single base.
  void ReadFields(FieldReader& reader) {
    EffectSettings::ReadFields(reader);
    TargetFilter::ReadFields(reader);
    reader.Read("isReverse", isReverse);
  }
};

struct BinderSettings : TwoEndedSettings {
  // First means the first target that FilterTargets() returns.
  enum class TargetSelectionType { All, First };

  std::string senderAttachPointName, receiverAttachPointName;
  LocationType senderEffecLocation = LocationType::EffectSpineCenter, receiverEffecLocation = LocationType::EffectRoot;
  TargetSelectionType targetSelectionType = TargetSelectionType::First;

  DATA_FIELDS_AFTER(TwoEndedSettings, senderAttachPointName, receiverAttachPointName, senderEffecLocation,
                    receiverEffecLocation, targetSelectionType)
};

// Attaches two bind points of the effect to the two bodies.
struct PlayEffectBinderBehaviour : EffectCommand {
  BinderSettings data;
  void ReadFields(FieldReader& reader) { data.ReadFields(reader); }

  void Begin(Provider& character) override {
    if (!BeginOwnRun(character, data)) return;
    // One check before the loop is enough, since the effect and the names of its points are the
    // same for all targets.
    if (!Effect::Instance().IsHasBindAttachPoint(data.effectId, data.senderAttachPointName,
                                                 data.receiverAttachPointName))
      return engine::LogError("PlayEffectBinder Effect" + data.effectId + " dont have BindAttachPoint");

    SceneObject& own = character.GetCharacterEffectLocation()->GetLocation(data.senderEffecLocation);
    for (const TargetCharacter& target : FilterTargets(character, data)) {
      SceneObject& other = target.modelLocator->GetLocation(data.receiverEffecLocation);
      // isReverse swaps the bodies, not the points: the sender's point is then attached to the
      // target and the receiver's to the character.
      if (const PlayingEffectPtr effect = launcher.Play(data))
        effect->SetCustomBinderPrefab(data.senderAttachPointName, data.isReverse ? other : own,
                                      data.receiverAttachPointName, data.isReverse ? own : other);
      // Leaves after the first target even if its effect wasn't shown, so no other target takes
      // its place.
      if (data.targetSelectionType == BinderSettings::TargetSelectionType::First) return;
    }
  }
};

struct AimedSettings : TwoEndedSettings {
  enum class EffectTargetType { Target, Stage };

  LocationType sourceEffecLocation = LocationType::EffectSpineCenter;
  glm::vec3 sourceOffset{0}, sourceEulerAngles{0};
  EffectTargetType effectTargetType = EffectTargetType::Target;
  LocationType targetEffecLocation = LocationType::EffectRoot;
  StageLocationType targetStageEffectLocation = StageLocationType::StageCenter;
  glm::vec3 targetOffset{0};

  DATA_FIELDS_AFTER(TwoEndedSettings, sourceEffecLocation, sourceOffset, sourceEulerAngles, effectTargetType,
                    targetEffecLocation, targetStageEffectLocation, targetOffset)
};

// Plays a copy for each target and updates it every frame.
class AimedEffectCommand : public EffectCommand {
 public:
  void ReadFields(FieldReader& reader) { data.ReadFields(reader); }

 protected:
  // One copy of the effect with the end away from the character. The other end is the character's
  // source point, which all copies share.
  struct FarEnd {
    engine::Weak<CharacterEffectLocation> target;  // null for a point of the stage
    glm::vec3 point{0};                            // keeps the last position when the target is released
    PlayingEffectPtr effect = {};

    // Needs a living instance. Refresh() removes entries without one, so call it before using the
    // places in a frame.
    engine::Transform& Place() const { return effect->Instance()->Object().Transform(); }
  };

  void Launch(Provider& character) {
    // Comes before the early return, so that a run that doesn't start leaves no entries from the
    // previous one.
    ends.clear();
    if (!BeginOwnRun(character, data)) return;
    if (data.effectTargetType == AimedSettings::EffectTargetType::Stage) {
      ends.push_back(
          {nullptr, StagePoint(character, data.targetStageEffectLocation, data.isGround) + data.targetOffset});
    } else {
      for (const TargetCharacter& target : FilterTargets(character, data)) ends.push_back({target.modelLocator});
    }
    // Some of these may be null. Refresh() drops them at once and fills in the targets' points, so
    // every entry that remains after the launch can be placed.
    for (FarEnd& end : ends) end.effect = launcher.Play(data);
    Refresh(character);
  }

  // Removes entries whose effect has ended, and updates the targets of the others.
  void Refresh(Provider& character) {
    std::erase_if(ends, [](const FarEnd& end) { return !end.effect || !end.effect->Instance(); });
    for (FarEnd& end : ends) {
      // Entries for the stage have no target and keep the point set at the launch.
      if (end.target) end.point = PointAt(character, *end.target, data.targetEffecLocation, data.targetOffset, true);
    }
  }

  // Pass false to keep the height of the location even if the effect is set to lie on the ground.
  glm::vec3 SourcePoint(Provider& character, bool mayLieOnGround = true) const {
    return PointAt(character, *character.GetCharacterEffectLocation(), data.sourceEffecLocation, data.sourceOffset,
                   mayLieOnGround);
  }

  static void StandAndLook(engine::Transform& place, const glm::vec3& from, const glm::vec3& at) {
    place.SetPosition(from);
    // If both points are equal there is no direction to look in, and the effect keeps its
    // rotation.
    if (from != at) place.LookAt(at);
  }

  AimedSettings data;
  std::vector<FarEnd> ends;

 private:
  // The ground height replaces y before the offset is added, so the offset still raises the
  // effect: over ground at 0, an upright root at 1.2 with an offset of (0, 0.5, 0) gives 0.5. The
  // offset turns with the location. The character's ground height is used for targets too.
  glm::vec3 PointAt(Provider& character, CharacterEffectLocation& model, LocationType location, const glm::vec3& offset,
                    bool mayLieOnGround) const {
    const engine::Transform& place = model.GetLocation(location).Transform();
    glm::vec3 point = place.Position();
    if (mayLieOnGround && LiesOnGround(data, location)) point.y = character.GetGroundHeight();
    return point + place.TransformDirection(offset);
  }
};

// Stays at one end and keeps facing the other.
class PlayEffectLookAtBehaviour : public AimedEffectCommand {
  void Begin(Provider& character) override {
    Launch(character);
    // The launch doesn't place the effects, so one tick follows at once; otherwise they would stay
    // at their initial place until the next tick.
    Tick(character, 0);
  }

  void Tick(Provider& character, float) override {
    Refresh(character);
    if (ends.empty()) return;
    // Read again on each tick, so the effects follow a moving character as well as a moving
    // target.
    const glm::vec3 source = SourcePoint(character);
    for (const FarEnd& end : ends)
      StandAndLook(end.Place(), data.isReverse ? end.point : source, data.isReverse ? source : end.point);
  }
};

// Moves from one end to the other during the clip and follows a moving target, or stretches between them as a beam.
class PlayEffectProjectileBehaviour : public AimedEffectCommand {
 public:
  DATA_FIELDS_AFTER(AimedEffectCommand, isBeamEffect, moveDelayFrame, speedCurve)

 private:
  void Begin(Provider& character) override {
    // A curve without keys can't describe a movement, so it is replaced by an even one.
    if (speedCurve.Keys().empty()) speedCurve = engine::Curve::Linear();
    Launch(character);
    if (ends.empty()) return;
    // Fixed for the whole run. In reverse it is the destination, so the effect flies to where the
    // character was at the start.
    start = SourcePoint(character);
    lastAim = ends.back().point;
    for (const FarEnd& end : ends) {
      // Null for a reversed effect that comes from the stage. There is no body to face along then,
      // and only the authored angles apply.
      CharacterEffectLocation* const sender =
          data.isReverse ? end.target.Get() : character.GetCharacterEffectLocation();
      const glm::vec3 facing =
          sender ? sender->GetLocation(LocationType::EffectRoot).Transform().Angles() : glm::vec3(0);
      // The effect waits here while moveDelayFrame lasts, because Fly() doesn't touch it before
      // that.
      end.Place().SetPosition(data.isReverse ? end.point : start);
      end.Place().SetAngles(facing + data.sourceEulerAngles);
    }
  }

  void Tick(Provider& character, float progress) override {
    Refresh(character);
    for (const FarEnd& end : ends) {
      if (isBeamEffect)
        HoldBeam(character, end);
      else
        Fly(end, progress);
    }
  }

  // One end of a beam moves and the other is fixed. Normally the beam starts at the character's
  // current source point, at its real height, and points at lastAim. In reverse it starts at the
  // target's current point and points at the fixed start.
  void HoldBeam(Provider& character, const FarEnd& end) const {
    if (data.isReverse) return StandAndLook(end.Place(), end.point, start);
    StandAndLook(end.Place(), SourcePoint(character, false), lastAim);
  }

  void Fly(const FarEnd& end, float progress) const {
    constexpr double kFramesASecond = 60;
    // A delay of 30 frames is 0.5 seconds of clip time. Progress isn't counted anew from there: if
    // it has reached 0.25 by then, a linear curve puts the effect a quarter of the way along.
    if (ClipTime() < moveDelayFrame / kFramesASecond) return;
    const float covered = speedCurve.Evaluate(progress);
    // With the start at z = 0, the point at z = 8 and 0.25 covered, the effect is at 2, or at 6 in
    // reverse. The point is refreshed on each tick, so the path bends towards a moving target.
    end.Place().SetPosition(data.isReverse ? glm::mix(end.point, start, covered) : glm::mix(start, end.point, covered));
  }

  bool isBeamEffect = false;
  int moveDelayFrame = 0;
  engine::Curve speedCurve = engine::Curve::Linear();

  glm::vec3 start{0};
  glm::vec3 lastAim{0};  // the last target's position at the start, at which all beams point
};

}  // namespace

std::vector<CommandFamily> TwoEndedEffectCommands() {
  return {
      Family<PlayEffectBinderBehaviour>("PlayEffectBinder"),
      Family<PlayEffectLookAtBehaviour>("PlayEffectLookAt"),
      Family<PlayEffectProjectileBehaviour>("PlayEffectProjectile"),
  };
}

}  // namespace figures
