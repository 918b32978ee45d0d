/*
 * Swaps or animates the materials of graphics. The grey switch exchanges a graphic's material for
 * one shared grey material and remembers the former one. The animator gives its targets a tagged
 * copy of its material when it starts, then writes curve and gradient values into that copy, so
 * the source material stays unchanged.
 */
#include "ui/effects/material_effects.h"

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace ui {
namespace {

constexpr char kCopyTag[] = "Instantiate";

const engine::MaterialPtr& GrayScaleMaterial() {
  static const engine::MaterialPtr gray = [] {
    auto material = std::make_shared<engine::Material>("GrayScale");
    material->Set("_Desaturation", 1.f);
    return material;
  }();
  return gray;
}

}  // namespace

engine::Graphic& GraphicGrayScale::Target() const { return *engine::Weak(Object().Get<engine::Graphic>()); }

void GraphicGrayScale::ChangeGrayScale() {
  // Without this check, a second call would remember the grey material as the one to restore.
  if (Target().Material() == GrayScaleMaterial()) return;
  targetMaterial = Target().Material();
  Target().SetMaterial(GrayScaleMaterial());
}

void GraphicGrayScale::ChangeDefault() {
  // A material that other code has set in the meantime stays in place.
  if (Target().Material() == GrayScaleMaterial()) Target().SetMaterial(targetMaterial);
}

engine::MaterialPtr UIMaterialAnime::FindSharedCopy() const {
  for (const auto graphic : targetObjects) {
    if (graphic && graphic->Material() && !graphic->Material()->Tag(kCopyTag).empty()) return graphic->Material();
  }
  return nullptr;
}

void UIMaterialAnime::Started() {
  if (!material.Get() || targetObjects.empty()) return SetEnabled(false);
  // The tag lets a later animator find the copy on a common target and write into it instead of
  // replacing it.
  if (multipleUIMaterialAnime) copy = FindSharedCopy();
  if (!copy) {
    copy = std::make_shared<engine::Material>(*material.Get());
    copy->SetTag(kCopyTag, "True");
  }
  for (const auto graphic : targetObjects) {
    if (graphic) graphic->SetMaterial(copy);
  }
  UpdateMaterial(0);
}

void UIMaterialAnime::Enabled() {
  elapsed = 0;
  isFinished = false;
  UpdateMaterial(0);
}

void UIMaterialAnime::Update() {
  if (isFinished) return;
  elapsed += engine::FrameLoop::Current().Time().delta;
  if (elapsed < startTime) return;
  // With startTime 1 and animeTime 2, an elapsed time of 4 gives 1.5 runs: a loop shows share 0.5,
  // Mode::None ends.
  const double runs = (elapsed - startTime) / std::max(animeTime.Get(), 0.001f);
  isFinished = endMode == Mode::None && runs >= 1;
  // The end needs an explicit 1, because fmod turns exactly one run into 0, the start.
  UpdateMaterial(isFinished ? 1 : static_cast<float>(std::fmod(runs, 1)));
}

void UIMaterialAnime::UpdateMaterial(float share) {
  if (!copy) return;
  for (size_t i = 0; i < properties.size(); ++i) {
    const MaterialAnimeProperty& property = properties[i];
    if (property.propertyType == MaterialAnimeProperty::Mode::Color)
      copy->Set(property.propertyName.Get(), property.color->Evaluate(share));
    else
      copy->Set(property.propertyName.Get(), property.curve->Evaluate(share) * property.maxVal);
  }
}

}  // namespace ui
