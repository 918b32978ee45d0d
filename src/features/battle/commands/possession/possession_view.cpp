/*
 * Draws the possession slots. Each icon finds the glyph and colour of its charge in a table and
 * remembers the type it shows, while the view picks icons by a checked slot index. A release takes
 * two calls: the reserve step fills the slots with the released types, then OnPossessionRelease
 * starts a task that plays the effects and empties the icons one by one. A sync cancels that task
 * and redraws the slots it is given.
 */
#include "features/battle/commands/possession/possession_view.h"

#include "engine/errors.h"
#include "engine/loop/callback_list.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/theme.h"
#include "features/battle/commands/buttons/command_glow.h"

namespace battle {
namespace {

// The icons also have different shapes, for players who can't distinguish the colours.
struct ChargeLook {
  PossessionType type;
  const char* glyph;
  const char* color;
};
// Rows are found by type, so their order doesn't matter. A type without a row, such as None, makes
// PossessionIconView::Show throw.
constexpr ChargeLook kChargeLooks[] = {{PossessionType::PossessionA, "fire", "attributeFire"},
                                       {PossessionType::PossessionB, "water", "attributeWater"},
                                       {PossessionType::PossessionC, "wind", "attributeWind"}};

}  // namespace

PossessionIconView::PossessionIconView() = default;
PossessionIconView::~PossessionIconView() = default;

void PossessionIconView::Show(PossessionType type) {
  const auto* const look = std::ranges::find(kChargeLooks, type, &ChargeLook::type);
  // Checked before anything changes, so the icon keeps its earlier look and type when this throws.
  if (look == std::end(kChargeLooks)) {
    throw engine::InvalidOperation(
        engine::Format("Invalid possession type color. PossessionType:{0}.", engine::EnumName(type)));
  }
  currentType = type;
  charge->SetSprite(engine::Glyph(look->glyph));
  charge->SetColor(engine::ThemeColor(look->color));
  charge->Object().SetActive(true);
}

void PossessionIconView::Hide() {
  currentType = PossessionType::None;
  charge->Object().SetActive(false);
}

// The type is None as soon as the effect starts, not when it ends.
void PossessionIconView::Release() {
  releaseEffect->Play();
  Hide();
}

void PossessionView::Show() {
  // Clears the icons before the view becomes visible, so no old charge appears.
  for (const auto& icon : icons) icon->Hide();
  Object().SetActive(true);
}

void PossessionView::Hide() { Object().SetActive(false); }

void PossessionView::OnPossessionSync(std::span<const PossessionType> slots) {
  releasing = {};  // cancels the animation, which would clear the new icons at its end
  int index = 0;
  for (const PossessionType type : slots) {
    // Emptied first, so a slot whose type has no icon ends up empty and doesn't keep its old
    // charge.
    OnPossessionRemove(index);
    // The server may send a newer type for which this client has no icon.
    if (type != PossessionType::None) engine::RunContained([&] { OnPossessionAdd(index, type); });
    ++index;
  }
}

void PossessionView::OnPossessionAdd(int index, PossessionType type) { Icon(index).Show(type); }
void PossessionView::OnPossessionRemove(int index) { Icon(index).Hide(); }

void PossessionView::OnPossessionReleaseReserve(std::span<const PossessionType> released) {
  int index = 0;
  for (const PossessionType type : released) {
    // A release must have every slot filled. For A, None, C, slot 0 is drawn and index 1 throws.
    if (type == PossessionType::None) {
      throw engine::InvalidOperation(engine::Format("Abnormal possession type. index:{0}, type:{1}.", index, "None"));
    }
    OnPossessionAdd(index++, type);
  }
}

// Storing the new task also cancels a release that is still running.
void PossessionView::OnPossessionRelease() { releasing = ReleaseInTurn(); }

PossessionIconView& PossessionView::Icon(int index) const {
  if (index >= 0 && static_cast<size_t>(index) < icons.size()) return *icons[static_cast<size_t>(index)];
  throw engine::ArgumentOutOfRange(engine::Format("Index out of range. {0}/{1}.", index, icons.size()));
}

engine::Task<> PossessionView::ReleaseInTurn() {
  for (const auto& icon : icons) {
    icon->Release();
    co_await engine::Seconds(releaseEffectPlaySpan.Get());
  }
}

}  // namespace battle
