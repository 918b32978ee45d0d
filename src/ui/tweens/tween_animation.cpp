#include "ui/tweens/tween_animation.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/camera/camera.h"
#include "engine/random/random.h"
#include "engine/text/characters.h"
#include "engine/tween/shake.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "ui/tweens/tween_target.h"

namespace ui {
namespace {

using engine::Property;
using engine::SceneObject;
using engine::Tween;
using engine::Weak;

float Distance(float a, float b) { return std::abs(a - b); }
float Distance(const glm::vec2& a, const glm::vec2& b) { return glm::distance(a, b); }
float Distance(const glm::vec3& a, const glm::vec3& b) { return glm::distance(a, b); }
float Distance(const engine::Color& a, const engine::Color& b) {
  return glm::distance(glm::vec4(a.r, a.g, a.b, a.a), glm::vec4(b.r, b.g, b.b, b.a));
}
glm::vec4 AsVector(const engine::Rect& r) { return {r.x, r.y, r.width, r.height}; }
float Distance(const glm::vec4& a, const glm::vec4& b) { return glm::distance(a, b); }

// Reads and writes a value of a component that may be destroyed meanwhile.
template <class T, class Part, class Get, class Set>
Property<T> Of(Part& part, Get get, Set set) {
  const Weak<Part> weak = part;
  return {[weak, get]() -> T { return weak ? T(get(*weak)) : T(); },
          [weak, set](const T& value) {
            if (weak) set(*weak, value);
          }};
}

// Creates the tween for an animation's settings.
class Maker {
 public:
  Maker(const TweenAnimationSettings& settings, SceneObject& object, engine::Component* target)
      : s(settings), object(object), target(target) {}

  Tween Make() const;

 private:
  template <class T>
  Tween To(const Property<T>& value, const T& end) const {
    const T now = value.get();
    const T there = s.isRelative ? now + end : end;
    const double seconds = s.isSpeedBased && s.duration > 0 ? Distance(now, there) / s.duration : s.duration;
    if (s.isFrom) return Tween::From(value, there, seconds);
    return s.isRelative ? Tween::By(value, end, seconds) : Tween::To(value, end, seconds);
  }
  Tween Turn(const Property<glm::vec3>& angles) const;
  Tween Write(engine::Text& text) const;
  Tween Punch(const Property<glm::vec3>& value) const;
  Tween Shake(const Property<glm::vec3>& value) const;

  Property<glm::vec3> Place(bool isLocal) const;
  Property<glm::vec3> Angles(bool isLocal) const;
  Property<glm::vec3> Size() const;

  // Returns the target if it is a Part, or the Part on its object.
  template <class Part>
  Part* Get() const {
    auto* const part = dynamic_cast<Part*>(target);
    return part ? part : object.Get<Part>();
  }
  template <class T, class Field>
  Tween ToCamera(Field field, const T& end) const {
    auto* const camera = Get<engine::Camera>();
    if (!camera) return {};
    return To<T>(Of<T>(
                     *camera, [field](const engine::Camera& c) { return T(field(const_cast<engine::Camera&>(c))); },
                     [field](engine::Camera& c, const T& value) { field(c) = value; }),
                 end);
  }

  const TweenAnimationSettings& s;
  SceneObject& object;
  engine::Component* target;
};

Property<glm::vec3> Maker::Place(bool isLocal) const {
  auto* const rectangle = engine::RectTransform::Find(object);
  if (rectangle && !s.useTargetAsV3) {
    return Of<glm::vec3>(
        *rectangle, [](const auto& r) { return glm::vec3(r.AnchoredPosition(), 0); },
        [](auto& r, const glm::vec3& value) { r.SetAnchoredPosition(glm::vec2(value)); });
  }
  if (isLocal) {
    return Of<glm::vec3>(
        object, [](const SceneObject& o) { return o.Transform().LocalPosition(); },
        [](SceneObject& o, const glm::vec3& value) { o.Transform().SetLocalPosition(value); });
  }
  return Of<glm::vec3>(
      object, [](const SceneObject& o) { return o.Transform().Position(); },
      [](SceneObject& o, const glm::vec3& value) { o.Transform().SetPosition(value); });
}

Property<glm::vec3> Maker::Angles(bool isLocal) const {
  if (isLocal) {
    return Of<glm::vec3>(
        object, [](const SceneObject& o) { return o.Transform().LocalAngles(); },
        [](SceneObject& o, const glm::vec3& value) { o.Transform().SetLocalAngles(value); });
  }
  return Of<glm::vec3>(
      object, [](const SceneObject& o) { return o.Transform().Angles(); },
      [](SceneObject& o, const glm::vec3& value) { o.Transform().SetAngles(value); });
}

Property<glm::vec3> Maker::Size() const {
  return Of<glm::vec3>(
      object, [](const SceneObject& o) { return o.Transform().LocalScale(); },
      [](SceneObject& o, const glm::vec3& value) { o.Transform().SetLocalScale(value); });
}

Tween Maker::Turn(const Property<glm::vec3>& angles) const {
  const auto mode = s.optionalRotationMode;
  if (mode == RotationMode::WorldAxisAdd || mode == RotationMode::LocalAxisAdd)
    return Tween::By(angles, s.endValueV3, s.duration);
  if (mode == RotationMode::FastBeyond360 || s.isRelative) return To(angles, s.endValueV3);
  // Rotates each angle by at most half a turn.
  const glm::vec3 now = angles.get(), way = s.endValueV3 - now;
  return To(angles, now + way - 360.f * glm::round(way / 360.f));
}

Tween Maker::Punch(const Property<glm::vec3>& value) const {
  return engine::Punch(s.duration, s.endValueV3, s.optionalInt0, s.optionalFloat0,
                       [value, start = value.get()](const glm::vec3& offset) { value.set(start + offset); });
}

Tween Maker::Shake(const Property<glm::vec3>& value) const {
  return engine::Shake(s.duration, {s.endValueV3, s.optionalInt0, s.optionalFloat0},
                       [value, start = value.get()](const glm::vec3& offset) { value.set(start + offset); });
}

// Returns the random letters for the part of a scrambled text that isn't shown yet.
std::string_view Letters(const TweenAnimationSettings& s) {
  constexpr std::string_view kAll = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
  switch (s.optionalScrambleMode) {
    case ScrambleMode::None:
      return {};
    case ScrambleMode::All:
      return kAll;
    case ScrambleMode::Uppercase:
      return kAll.substr(0, 26);
    case ScrambleMode::Lowercase:
      return kAll.substr(26, 26);
    case ScrambleMode::Numerals:
      return kAll.substr(52);
    case ScrambleMode::Custom:
      return s.optionalString;
  }
  return {};
}

// Replaces the old text by the new one, letter by letter.
Tween Maker::Write(engine::Text& text) const {
  const std::string before = text.String(), after = s.isRelative ? before + s.endValueString : s.endValueString;
  const size_t count = engine::CountCharacters(after);
  const double seconds = s.isSpeedBased && s.duration > 0 ? static_cast<double>(count) / s.duration : s.duration;
  const auto show = [weak = Weak(text), before, after, count, letters = std::string(Letters(s))](double ratio) {
    if (!weak) return;
    const auto shown = static_cast<size_t>(static_cast<double>(count) * std::clamp(ratio, 0.0, 1.0));
    std::string now(engine::FirstCharacters(after, shown));
    if (letters.empty()) {
      now += before.substr(engine::FirstCharacters(before, shown).size());
    } else {
      for (size_t i = shown; i < count; ++i)
        now += letters[static_cast<size_t>(engine::SharedRandom().Next(static_cast<int>(letters.size())))];
    }
    weak->SetText(ratio >= 1 ? after : now);
  };
  return Tween::Over(seconds, show).SetEase(engine::Ease::Linear);
}

Tween Maker::Make() const {
  const auto end = s.useTargetAsV3 && s.endValueTransform ? s.endValueTransform->Transform().Position() : s.endValueV3;
  switch (s.animationType) {
    case AnimationKind::None:
      return {};
    case AnimationKind::Move:
      return To(Place(false), end);
    case AnimationKind::LocalMove:
      return To(Place(true), end);
    case AnimationKind::Rotate:
      return Turn(Angles(false));
    case AnimationKind::LocalRotate:
      return Turn(Angles(true));
    case AnimationKind::Scale:
      return To(Size(), s.optionalBool0 ? glm::vec3(s.endValueFloat) : s.endValueV3);
    case AnimationKind::PunchPosition:
      return Punch(Place(true));
    case AnimationKind::PunchRotation:
      return Punch(Angles(true));
    case AnimationKind::PunchScale:
      return Punch(Size());
    case AnimationKind::ShakePosition:
      return Shake(Place(true));
    case AnimationKind::ShakeRotation:
      return Shake(Angles(true));
    case AnimationKind::ShakeScale:
      return Shake(Size());
    case AnimationKind::Color: {
      auto* const graphic = Get<engine::Graphic>();
      if (!graphic) return {};
      return To(Of<engine::Color>(
                    *graphic, [](const auto& g) { return g.Color(); }, [](auto& g, const auto& c) { g.SetColor(c); }),
                s.endValueColor);
    }
    case AnimationKind::Fade: {
      const auto fade = [&](auto* part, auto get, auto set) { return To(Of<float>(*part, get, set), s.endValueFloat); };
      auto* const asked = dynamic_cast<engine::Graphic*>(target);
      if (auto* const group = asked ? nullptr : Get<engine::CanvasGroup>())
        return fade(group, [](const auto& g) { return g.Alpha(); }, [](auto& g, float a) { g.SetAlpha(a); });
      if (auto* const graphic = asked ? asked : Get<engine::Graphic>())
        return fade(
            graphic, [](const auto& g) { return g.Color().a; },
            [](auto& g, float a) { g.SetColor(g.Color().WithAlpha(a)); });
      return {};
    }
    case AnimationKind::Text: {
      auto* const text = Get<engine::Text>();
      return text ? Write(*text) : Tween();
    }
    case AnimationKind::CameraAspect:
      return ToCamera([](auto& c) -> auto& { return c.aspect; }, s.endValueFloat);
    case AnimationKind::CameraBackgroundColor:
      return ToCamera([](auto& c) -> auto& { return c.background; }, s.endValueColor);
    case AnimationKind::CameraFieldOfView:
      return ToCamera([](auto& c) -> auto& { return c.fieldOfView; }, s.endValueFloat);
    case AnimationKind::CameraOrthoSize:
      return ToCamera([](auto& c) -> auto& { return c.orthographicSize; }, s.endValueFloat);
    case AnimationKind::CameraPixelRect:
    case AnimationKind::CameraRect: {
      auto* const camera = Get<engine::Camera>();
      if (!camera) return {};
      const bool inPixels = s.animationType == AnimationKind::CameraPixelRect;
      return To(Of<glm::vec4>(
                    *camera, [inPixels](const auto& c) { return AsVector(inPixels ? c.PixelRect() : c.viewport); },
                    [inPixels](auto& c, const glm::vec4& v) {
                      const engine::Rect rect{v.x, v.y, v.z, v.w};
                      inPixels ? c.SetPixelRect(rect) : void(c.viewport = rect);
                    }),
                AsVector(s.endValueRect));
    }
    case AnimationKind::UIWidthHeight: {
      auto* const rectangle = engine::RectTransform::Find(object);
      if (!rectangle) return {};
      return To(Of<glm::vec2>(
                    *rectangle, [](const auto& r) { return r.SizeDelta(); },
                    [](auto& r, const glm::vec2& size) { r.SetSizeDelta(size); }),
                s.optionalBool0 ? glm::vec2(s.endValueFloat) : s.endValueV2);
    }
  }
  return {};
}

Tween::Hook All(bool inUse, const EventList& events) {
  if (!inUse || events.empty()) return {};
  return [events] {
    for (const auto& run : events) run();
  };
}

class TweenAdapter : public ITween {
 public:
  explicit TweenAdapter(Tween tween) : tween(std::move(tween)) {}

  float Duration() const override { return static_cast<float>(tween.Duration()); }
  bool IsPlaying() const override { return tween.IsPlaying(); }
  void Rewind() override { tween.Rewind(); }
  void Pause() override { tween.Pause(); }
  void Skip() override { tween.GoTo(tween.Duration()); }
  engine::Task<> Play() override {
    tween.OnComplete({}).Restart();
    auto end = tween.Done();
    end.Forget();
    return end;
  }

 private:
  Tween tween;
};

}  // namespace

void TweenAnimation::SetSettings(TweenAnimationSettings value) {
  settings = std::move(value);
  tween = {};
}

const Tween& TweenAnimation::Tween() {
  if (tween) return tween;
  const TweenAnimationSettings& s = settings;
  engine::Component* const target = s.target.Get();
  SceneObject& object = s.targetIsSelf ? Object() : s.targetGO ? *s.targetGO : target ? target->Object() : Object();
  tween = Maker(s, object, target).Make();
  if (!tween) return tween;

  const bool hasOwnEase = s.animationType >= AnimationKind::Text && s.animationType <= AnimationKind::ShakeScale;
  if (!hasOwnEase || s.easeType != engine::Ease::Unset) tween.SetEase({.ease = s.easeType, .curve = s.easeCurve});
  tween.SetDelay(s.delay)
      .SetLoops(s.loops, s.loopType)
      .SetUpdate(s.updateType, s.isIndependentUpdate ? engine::Clock::Unscaled : engine::Clock::Game)
      .SetTarget(object)
      .OnStart(All(s.hasOnStart, s.onStart))
      .OnPlay(All(s.hasOnPlay, s.onPlay))
      .OnUpdate(All(s.hasOnUpdate, s.onUpdate))
      .OnLoop(All(s.hasOnStepComplete, s.onStepComplete))
      .OnComplete(All(s.hasOnComplete, s.onComplete))
      .OnRewind(All(s.hasOnRewind, s.onRewind));
  if (const auto created = All(s.hasOnTweenCreated, s.onTweenCreated)) created();
  return tween;
}

void TweenAnimation::Enabled() {
  // Skip animations that were added by a preset: the code that applied the preset plays them, and copies of them would
  // move the original's target.
  if (settings->isActive && settings->autoPlay && settings->targetIsSelf && Tween()) engine::Tween(tween).Restart();
}

ITweenPtr AdaptTween(TweenAnimation* animation) {
  const Tween tween = animation ? animation->Tween() : Tween();
  return tween ? std::make_shared<TweenAdapter>(tween) : FakeTween::Instance();
}

ITweenPtr AddTweenByPreset(SceneObject* owner, engine::Component* target, const TweenPreset& preset) {
  if (!preset || !owner) return FakeTween::Instance();
  if (!target) target = VisiblePartOf(*owner);
  if (!target) return FakeTween::Instance();
  auto& animation = owner->Add<TweenAnimation>();
  TweenAnimationSettings settings = *preset;
  settings.target = target;
  settings.targetIsSelf = false;
  settings.targetGO = target->Object();
  animation.SetSettings(std::move(settings));
  return AdaptTween(&animation);
}

}  // namespace ui
