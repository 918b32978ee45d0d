/*
 * Draws the page of one piece: its picture and level, the gains of its next awakening step, and
 * the cost. Show sets everything anew, with ShowRequirements handling the part that depends on
 * what the player holds. PlayLevelUp only runs the effect and leaves the displayed level as it is.
 */
#include "features/character/growth/awakening/upgrade_awakening_view.h"

#include "app/stored_data/contents_queries.h"
#include "app/text/number_text.h"
#include "audio/sound.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "features/items/equipment/rules/equipment_information.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "puser/equipment.pb.h"

namespace character {
namespace {

// There are six colours, so the stage has to lie between 0 and 5: stage 0 takes "edge", stage 5
// "rarityLr".
engine::Color AwakeningStageColor(uint32_t level) {
  constexpr const char* kStages[] = {"edge", "rarityR", "rarityHr", "raritySr", "rarityUr", "rarityLr"};
  return engine::ThemeColor(kStages[app::GetAwakeningStage(static_cast<int>(level))]);
}

}  // namespace

void UpgradeAwakeningView::Show(const items::LightweightEquipment& piece, items::EquipmentState state) {
  const puser::Equipment& user = piece.User();
  const uint32_t picture = piece.Master().awakening_resource_id();
  // A piece without a picture of its own for awakening, which has the id 0, shows its large icon.
  deviceAwakeningImage->SetAssetPath(std::to_string(picture != 0 ? picture : piece.Master().icon_xl()));
  bgEffect->SetColor(AwakeningStageColor(user.awakening()));
  equipmentIconView->SetEquipment(piece);
  equipmentIconView->SetEquipmentState(state);
  nameText->SetText(items::EquipmentName(user));
  combatPowerText->SetText(app::ToCommaString(items::FightPoint(user)));
  titleLevelText->SetText(app::Term("Awakening/LabelAwakeningLv", user.awakening()));
  titleNextLevelText->SetText(app::Term("Awakening/LabelAwakeningLv", user.awakening() + 1));
  // At level 0 there is nothing to reset.
  buttonAwakeningReset->SetInteractable(user.awakening() != 0);

  // At the highest level the current step stays.
  const pmaster::EquipmentAwakening& current = items::CurrentAwakening(user);
  const auto next = NextAwakeningStep(user);
  effects->Show(current, next ? *next : current, app::Term("SkillDetail/SupportSkill"));
  ShowRequirements(user);
}

void UpgradeAwakeningView::ShowRequirements(const puser::Equipment& piece) {
  const auto& stored = app::StoredContext::Instance();
  const auto next = NextAwakeningStep(piece);
  // A missing step and a step without a recipe are treated alike: the cost is hidden and the text
  // names the highest level.
  const auto recipe = next ? RecipeOf(*next) : nullptr;
  nextLevel->SetActive(recipe != nullptr);
  materials->Object().SetActive(recipe != nullptr);
  currencyButton->Object().SetActive(recipe != nullptr);
  // The view is reused, and an earlier piece may have left the warning in the "bad" colour.
  // Setting it here covers the early returns below.
  warningText->SetColor(engine::ThemeColor("text"));
  if (!recipe) return warningText->SetText(app::Term("Awakening/LabelMaxAwakeningLevel"));

  const AwakeningFlags flags = EvaluateAwakening(piece, stored);
  materials->Show(GetItemListRecipe(*recipe), Holdings::Of(stored));
  currencyButton->SetLabel(app::Term("Awakening/Awaken"));
  currencyButton->SetBoostSource(proto::BoostSourceMain::EquipmentAwakeningCost);
  currencyButton->SetDodoCost(recipe->dodo());
  currencyButton->SetReady(flags.canAwaken);
  // Rarity comes before the limit break: a piece that lacks both shows only the message about
  // rarity, in the normal colour.
  if (flags.needsRarityUp) return warningText->SetText(app::Term("Awakening/LabelLetUpgradeRarity"));
  // When only materials or money are lacking, the text stays empty and just the button isn't
  // ready.
  if (!flags.needsLimitBreak) return warningText->SetText({});
  warningText->SetText(app::Term("Awakening/LabelLimitBreakRequired", next->unlock_limit_break()));
  warningText->SetColor(engine::ThemeColor("bad"));
}

// Takes the level just reached, whose stage colours the effect. The task ends after 0.7 seconds,
// when the effect is hidden again, so a caller can await it before going on.
engine::Task<> UpgradeAwakeningView::PlayLevelUp(uint32_t level) {
  constexpr int kSound = 20017;
  constexpr double kSeconds = 0.7;
  audio::Sound::Instance().PlaySE(kSound);
  lvUpEffect->SetColor(AwakeningStageColor(level));
  lvUpEffect->Object().SetActive(true);
  co_await engine::Seconds(kSeconds);
  lvUpEffect->Object().SetActive(false);
}

}  // namespace character
