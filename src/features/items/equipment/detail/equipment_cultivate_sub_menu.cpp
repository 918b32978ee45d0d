#include "features/items/equipment/detail/equipment_cultivate_sub_menu.h"

#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/theme.h"
#include "features/common/unlocks/content_transition.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "scene/back_key_event.h"

namespace items {
namespace {

using common::ContentType;
using SubTitleType = scene::BlacksmithSceneParameter::SubTitleType;

constexpr struct CultivateEntry {
  ContentType::Enum contentType;
  SubTitleType subTitle;
  const char* term;
  const char* glyph;
} kCultivateEntries[] = {
    {ContentType::LevelUp, SubTitleType::LevelUp, "CharacterTop/MenuLevelUp", "arrow_up"},
    {ContentType::RankUp, SubTitleType::RankUp, "CharacterTop/MenuRankUp", "star"},
    {ContentType::Proficiency, SubTitleType::Enhancement, "CharacterTop/MenuEnhancement", "hammer"},
    {ContentType::LimitExceeded, SubTitleType::LimitBreak, "CharacterTop/MenuLimitBreak", "gem"},
    {ContentType::SkillUp, SubTitleType::SkillLvUp, "CharacterTop/MenuSkillLevelUp", "book"},
    {ContentType::ChangeLatentAbility, SubTitleType::OptionChange, "CharacterTop/MenuOptionChange", "dice"},
    {ContentType::Synthetic, SubTitleType::UnitSynthetic, "CharacterTop/MenuSynthesis", "flask"},
    {ContentType::Rune, SubTitleType::RuneAttach, "CharacterTop/MenuRunes", "rune"},
    {ContentType::Awakening, SubTitleType::UpgradeAwakening, "CharacterTop/MenuAwakening", "summon"},
};

// Accessories have a synthesis of their own.
SubTitleType SubTitleFor(const CultivateEntry& entry, const LightweightEquipment& equipment) {
  const bool isAccessorySynthesis =
      entry.subTitle == SubTitleType::UnitSynthetic && IsAccessoryCategory(equipment.Category());
  return isAccessorySynthesis ? SubTitleType::EquipmentSynthetic : entry.subTitle;
}

void JumpToCultivation(ContentType::Enum content, SubTitleType subTitle, uint64_t equipmentId) {
  const auto arg = std::make_shared<scene::BlacksmithSceneParameter>();
  arg->baseEquipmentId = equipmentId;
  arg->subTitle = subTitle;
  common::ContentTransition::Jump(content, arg);
}

}  // namespace

void EquipmentCultivateSubMenuNodeView::Show(const std::string& name, engine::SpritePtr glyph, bool canEnable,
                                             bool isLocked) {
  const engine::Color color = engine::ThemeColor(canEnable && !isLocked ? "text" : "rarityNone");
  label->SetText(name);
  label->SetColor(color);
  icon->SetSprite(std::move(glyph));
  icon->SetColor(color);
  button->SetInteractable(canEnable && !isLocked);
  lockButton->Object().SetActive(isLocked);
}

void EquipmentCultivateSubMenuView::Created() {
  subscriptions << openButton->ObserveClick().Subscribe([this](auto) { Switch(true); });
  subscriptions << closeButton->ObserveClick().Merge(backgroundButton->ObserveClick()).Subscribe([this](auto) {
    Switch(false);
  });
}

rx::Disposable EquipmentCultivateSubMenuView::Connect(const LightweightEquipment& equipment, bool enableMenu) {
  const bool isOffered = enableMenu && !IsStylishEquipment(equipment.Category());
  Switch(false);
  Object().SetActive(isOffered);
  if (!isOffered) return {};

  const auto taps = std::make_shared<rx::CompositeDisposable>();
  nodes->ForEach(kCultivateEntries, [&](EquipmentCultivateSubMenuNodeView& node, const CultivateEntry& entry) {
    const SubTitleType subTitle = SubTitleFor(entry, equipment);
    node.Object().SetName(engine::EnumName(subTitle));
    node.Show(app::Term(entry.term), engine::Glyph(entry.glyph), CanEnableSubmenu(equipment.User(), subTitle),
              common::ContentLock::IsLock(entry.contentType));
    *taps << node.ObserveTap().Subscribe(
        [&entry, subTitle, id = equipment.Id()](auto) { JumpToCultivation(entry.contentType, subTitle, id); });
  });
  return rx::Disposable([taps, view = engine::Weak<EquipmentCultivateSubMenuView>(this)] {
    taps->Dispose();
    if (view) view->Switch(false);
  });
}

void EquipmentCultivateSubMenuView::Switch(bool isOpen) {
  constexpr double kFadeSeconds = 0.15;
  menu->SetActive(isOpen);
  openButton->Object().SetActive(!isOpen);
  for (engine::SceneObject* const covered : Object().Parent()->Children()) {
    if (covered != &Object()) covered->GetOrAdd<engine::CanvasGroup>().SetInteractable(!isOpen);
  }
  fading.Clear();
  backKey.Clear();
  if (!isOpen) return;
  backKey = scene::BackKeyEvent::RedirectTo(*closeButton);
  auto& group = menu->GetOrAdd<engine::CanvasGroup>();
  group.SetAlpha(0);
  fading =
      engine::Tween::FromTo(0.f, 1.f, kFadeSeconds, [&group](float alpha) { group.SetAlpha(alpha); }).Play().Owned();
}

}  // namespace items
