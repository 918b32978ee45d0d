/*
 * Runs the weapon-skill screen from choosing a weapon and a skill to showing the outcome of a try.
 * The optional slot is the central state: while it is empty the skills are listed, and once set it
 * opens the materials and the preview. An item and a weapon copy exclude each other as material.
 * Decide picks the request by which one is chosen, and both ways end in ShowOutcome, which
 * compares the stored weapon with the try recorded before the request.
 */
#include "features/items/synthesis/skills/skill_level_presenter.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "features/items/blacksmith/limit_enhance_confirm_dialog.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "net/api/equipment_api.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/equipment.pb.h"
#include "puser/player.pb.h"
#include "scene/tutorials/tutorial_context.h"

namespace items {

using app::Term;

namespace {

// Without a row the chance is a dash. A bonus that rounds to 0 percent is left out, otherwise
// total, base and bonus are shown. The total need not be their sum: with a full gauge it is 100.
StatusRow ChanceRow(const SkillTry& next) {
  const uint32_t bonus = RateToPercent(next.failureBonus);
  const std::string total = next.row ? engine::Format("{0}%", next.TotalPercent()) : "-";
  if (!next.row || bonus == 0) return {Term("Blacksmith/SuccessRate"), total, {}};
  return {Term("Blacksmith/SuccessRate"),
          Term("Blacksmith/SkillRateParts", next.TotalPercent(), next.BasePercent(), bonus),
          {}};
}

// Returns whether the player has them.
bool AddPointRow(StatusRows& rows, std::string name, uint64_t owned, uint32_t required) {
  // A requirement of 0 adds no row and counts as met, because the amounts are unsigned.
  if (required != 0)
    rows.push_back({std::move(name), app::ToCommaString(owned) + " / " + app::ToCommaString(required), {}});
  return owned >= required;
}

// Ownership comes first, so a slot without stock is Unavailable whatever is chosen. An owned slot
// is Focus until something is chosen, then Selected or NoSelect.
MaterialView::State SkillSlotState(bool isOwned, bool isChosen, bool isAnyChosen) {
  using enum MaterialView::State;
  if (!isOwned) return Unavailable;
  return isChosen ? Selected : isAnyChosen ? NoSelect : Focus;
}

}  // namespace

SkillLevelPresenter::SkillLevelPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithSkillLevelView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::SkillLvUp, Term("Blacksmith/SkillLevelUpHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/SkillLevelUpButtonLabel"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentSkillLvUpCost);
  for (size_t i = 0; i < kWeaponSkillSlotCount; ++i)
    subscriptions << view.Row(i).ObserveClick().Subscribe([this, i](auto) { ChooseSkill(i); });
  for (size_t i = 0; i < view.kItemRarities.size(); ++i) {
    subscriptions << view.ItemSlot(i).OnClickObservable().Subscribe([this, i](auto) {
      if (const auto base = Base()) ClickItem(SlotItem(i, *base));
    });
  }
  // A try takes either an item or a copy, so the item goes before the pieces are dealt with.
  subscriptions << view.EquipmentSlot().OnClickObservable().Subscribe([this](auto) {
    choice.ItemSelection().Clear();
    list.ReleaseOrPointOutPieces();
  });
  subscriptions << view.ObserveBackClicked().Subscribe([this](auto) { ChooseSkill(std::nullopt); });
  subscriptions << view.ObserveDetailClicked().Subscribe([this](auto) { OpenDetail(); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::BlacksmithSkillLevelUp));
}

// ---- the choice

PossessionOffer SkillLevelPresenter::BaseOffer() const {
  PossessionOffer offer = SingleBasePresenter::BaseOffer();
  offer.tabs = {InventoryCategory::Weapon};
  return offer;
}

void SkillLevelPresenter::PickBase(const LightweightEquipment& piece) {
  // The slot belongs to the previous weapon. If it were kept, the new weapon would open with a
  // skill the player never chose.
  slot.reset();
  SingleBasePresenter::PickBase(piece);
}

void SkillLevelPresenter::ChooseSkill(std::optional<size_t> next) {
  PlaySelection(next.has_value());
  // Set before SelectMaterials, so that whatever reads the slot from there on sees the new choice.
  slot = next;
  SelectMaterials();
}

void SkillLevelPresenter::SetupMaterialItem(Record base) {
  const auto skill = ChosenSkill(*base);
  // Also reached after a try has raised the skill to its highest level. Clearing the slot makes
  // ShowPreview return to the list of skills, and the inventory offers weapons again.
  if (!skill || skill->currentLevel >= skill->maxLevel) {
    slot.reset();
    PossessionOffer weapons = BaseOffer();
    weapons.baseId = base->id();
    return list.Open(weapons, {.onIconClicked = [this](const EquipmentPtr& piece) { PickBase(*piece); }},
                     Term("Blacksmith/InformationBase"));
  }
  // Adds the check that IsSkillMaterial leaves out, whether the copy may be consumed. It serves as
  // both filters, so copies that can't be selected aren't listed either.
  const auto fits = [this, base](const LightweightEquipment& piece) {
    return IsSkillMaterial(piece.User(), *base) && choice.CanConsumable(piece);
  };
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial},
             .baseId = base->id(),
             .selectable = fits,
             .listed = fits,
             .items = [base](const MasterItem& item) { return CanUseSkillMaterial(item.row, MasterOf(*base)); },
             .selectMax = 1},
            {.onIconClicked = [this](const EquipmentPtr& piece) { ToggleMaterial(*piece); },
             .onItemClicked = [this](const MasterItem& item) { ClickItem(&item.row); }},
            Term("Blacksmith/InformationMaterial"));
}

void SkillLevelPresenter::ClickItem(const pmaster::Item* item) {
  if (!item) return;
  // Read before the selection changes: a second click on the same item assigns quantity 0 and so
  // takes it back.
  const bool chooses = !choice.ItemSelection().IsSelected(item->id());
  // Drops a chosen copy, as only one material goes into a try.
  choice.ClearEquipmentSelection();
  choice.ItemSelection().Assign({{item->id(), chooses ? 1 : 0}});
  PlaySelection(chooses);
}

// Builds the skills anew from the given record, so the levels are those of that record. An empty
// slot equals no skill's slot and gives nullopt.
std::optional<EquipmentActiveSkill> SkillLevelPresenter::ChosenSkill(const puser::Equipment& base) const {
  for (auto& skill : EquipmentActiveSkill::Create(base)) {
    if (skill.slot == slot) return skill;
  }
  return std::nullopt;
}

const pmaster::Item* SkillLevelPresenter::ChosenItem() const {
  const ItemQuantities& chosen = choice.ItemSelection().Quantities();
  if (chosen.empty()) return nullptr;
  // At most one item is chosen here, so the first entry is the whole choice.
  return master::Find<pmaster::Item>(chosen.begin()->first);
}

// The chosen item takes the slot of its rarity.
const pmaster::Item* SkillLevelPresenter::SlotItem(size_t index, const puser::Equipment& base) const {
  const uint32_t rarity = view.kItemRarities.at(index);
  // The list may offer several items of one rarity. Without this the slot would go on showing the
  // proposal, and clicking it would switch items instead of taking the choice back.
  if (const auto* chosen = ChosenItem(); chosen && chosen->rarity() == rarity) return chosen;
  return GetSkillLevelUpMaterialItem(master::ItemMaster::FindAllByType(proto::ItemCategory::WeaponSkillLevelMaterial),
                                     rarity, MasterOf(base));
}

// Needs a chosen skill, since value() throws on an empty slot; callers check ChosenSkill first.
// With no material the rarity is 0, which leaves the row null but still gives level and skill
// points.
SkillTry SkillLevelPresenter::NextTry(const puser::Equipment& base) const {
  if (const auto* item = ChosenItem()) return {base, slot.value(), item->rarity()};
  const EquipmentList copies = choice.ChosenEquipments();
  return {base, slot.value(), copies.empty() ? 0 : copies.front()->User().rarity()};
}

// ---- the preview

void SkillLevelPresenter::ShowPreview(const puser::Equipment& base) {
  const auto skill = ChosenSkill(base);
  if (!skill) {
    view.ShowSkills(EquipmentActiveSkill::Create(base));
    view.Decision().Reset();
    return ShowHelp(Term("Blacksmith/SkillLevelUpHelpSkill"));
  }
  const SkillTry next = NextTry(base);
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  StatusRows rows{StatusRow::Of(Term("Blacksmith/Level"), next.level, next.level + 1), ChanceRow(next)};
  const bool hasBlue =
      AddPointRow(rows, Term("Blacksmith/BlueSkillPoints"), player->blue_skill_point(), next.bluePoints);
  const bool hasRed = AddPointRow(rows, Term("Blacksmith/RedSkillPoints"), player->red_skill_point(), next.redPoints);
  // False for a certain success, whether it comes from the rates or from a full gauge.
  const bool canFail = next.TotalPercent() < 100;
  view.ShowTry(*skill);
  view.ShowStatus(rows);
  // A full gauge makes the total 100 and canFail false, so it is asked for separately to keep its
  // pity rate. A try that is certain without it passes 0.
  view.FailureRate().ShowFailureRate(next.failureBonus, canFail || next.IsGaugeFull() ? next.PityRate() : 0);
  view.Decision().SetDodoCost(next.row ? next.row->enhancement_cost() : 0, true);
  // A row exists only once a fitting material is chosen, so materials need no check of their own
  // here.
  view.Decision().SetReady(next.row && hasBlue && hasRed);

  std::vector<std::string> shortages;
  // This call also fills the material slots, so it has to run before any of the returns below.
  if (!ShowMaterials(base)) shortages.push_back(Term("Blacksmith/EnhancedHelpLackOfMaterials"));
  if (!hasBlue || !hasRed) shortages.push_back(Term("Blacksmith/SkillLevelUpHelpLackOfSkillPoint"));
  // From here on the row can be dereferenced.
  if (!next.row) return ShowHelp(Term("Blacksmith/SkillLevelUpHelpMaterial"), shortages);
  if (!canFail) return ShowHelp({}, shortages);
  ShowHelp(Term("Blacksmith/WeaponSkillLvUpFailedInfo", RateToPercent(next.row->bonus_rate())), shortages);
}

bool SkillLevelPresenter::ShowMaterials(const puser::Equipment& base) {
  const bool isAnyChosen = choice.ChosenCount() > 0;
  for (size_t i = 0; i < view.kItemRarities.size(); ++i) {
    const pmaster::Item* const item = SlotItem(i, base);
    view.ItemSlot(i).Object().SetActive(item != nullptr);
    if (!item) continue;
    view.ItemSlot(i).Show(*item);
    view.ItemSlot(i).SetInfo(OwnedQuantity(item->id()), 1);
    // SlotItem returns the chosen row itself, so comparing pointers is enough to recognise it.
    view.ItemSlot(i).SetState(SkillSlotState(OwnedQuantity(item->id()) > 0, item == ChosenItem(), isAnyChosen));
  }
  const EquipmentList chosen = choice.ChosenEquipments();
  const auto copies = static_cast<uint32_t>(choice.SelectableEquipments().size());
  // Until a copy is chosen the base stands in for it, being the same weapon.
  view.EquipmentSlot().Show(chosen.empty() ? base : chosen.front()->User(),
                            Term("Blacksmith/LabelEquipmentMaterial", Term("Equipment").ToString()));
  view.EquipmentSlot().SetInfo(copies, 1);
  view.EquipmentSlot().SetState(SkillSlotState(copies > 0, !chosen.empty(), isAnyChosen));
  return !choice.Shown().empty();
}

void SkillLevelPresenter::OpenDetail() {
  const Record base = Base();
  const auto skill = base ? ChosenSkill(*base) : std::nullopt;
  if (!skill) return;
  list.KeepDialog(
      ui::OpenClosable<SkillDetailView>([=](SkillDetailView& dialog) { dialog.Setup(base->equipment_id(), *skill); }));
}

// ---- the request and its result

engine::Task<> SkillLevelPresenter::Decide() {
  const auto skill = ChosenSkill(*Base());
  if (!skill || !NextTry(*Base()).row) return engine::Finished();
  const auto question =
      view.Decision().Confirmation(Term("CharacterTop/DialogConfirmSkillLevelUp", skill->master.name));
  if (const auto* item = ChosenItem()) return TryWithItem(question, *item);
  return TryWithCopy(question, choice.ChosenIds().front());
}

// Takes the question by value because Decide returns the task without awaiting it, and its local
// question is gone by the time the dialog resumes.
engine::Task<> SkillLevelPresenter::TryWithItem(ui::PriceQuestion question, const pmaster::Item& item) {
  const Record base = Base();
  // Recorded before the request, as ShowOutcome needs the old level and pity rate once the weapon
  // has changed.
  const SkillTry next = NextTry(*base);
  const auto repeat = co_await OpenLimitEnhanceConfirmDialog(question, next.TotalPercent(), next.PityRate());
  if (!repeat) co_return;

  // Taken only after the player has agreed, and held until the outcome has been shown.
  RequestLocks locks(choice);
  const auto reply = co_await net::EquipmentApi::WeaponSkillEnhanceMaterial(
      base->id(), item.id(), slot.value() + 1, repeat->untilSuccess, repeat->untilDefinite);
  co_await ShowOutcome(next, repeat->Repeats() ? reply->try_count() : 0, locks);
}

engine::Task<> SkillLevelPresenter::TryWithCopy(ui::PriceQuestion question, uint64_t copyId) {
  const Record base = Base();
  // As with an item, the state before the request is what the outcome is compared with.
  const SkillTry next = NextTry(*base);
  question.attentionBody = Term("Blacksmith/DialogConfirmAttentionEquipment");
  if (!co_await ui::AskForPrice(question)) co_return;

  RequestLocks locks(choice);
  co_await net::EquipmentApi::WeaponSkillEnhanceSynthesis(base->id(), copyId, slot.value() + 1);
  co_await ShowOutcome(next, 0, locks);
}

// The locks stay with the calling coroutine, which awaits this one, so the reference remains valid
// throughout.
engine::Task<> SkillLevelPresenter::ShowOutcome(SkillTry before, uint32_t repeatedTries, RequestLocks& locks) {
  // Read again after the reply. Item and skill must also be read before SelectMaterials, which may
  // clear the slot when the skill has reached its highest level.
  const Record base = Base();
  const pmaster::Item* const item = ChosenItem();
  const EquipmentActiveSkill skill = ChosenSkill(*base).value();
  const bool hasRisen = skill.currentLevel > before.level;
  FailureResult failures{.caption = Term("Blacksmith/EnhancedTries"),
                         .failedCount = hasRisen && repeatedTries > 0 ? repeatedTries - 1 : repeatedTries};
  if (item && failures.failedCount > 0) failures.consumeItems = {{item, failures.failedCount}};
  SelectMaterials();
  // The slot is empty again if the skill is now at its highest level, and then no item is chosen.
  if (slot && item) choice.ItemSelection().SetItemQuantity(item->id(), 1);  // ready for the next try

  if (hasRisen) {
    const auto result = OpenResult<SkillLevelUpResultSuccessView>();
    co_await result->Play(skill, MasterOf(*base));
    // Input stays locked while the result plays and must be released before the wait, or no tap
    // could end it.
    locks.ReleaseInput();
    co_await result->WaitForTap();
    // A rise after failed tries goes on to the page with their count and the items they used.
    if (failures.failedCount == 0) co_return;
  } else {
    failures.caption = Term("Blacksmith/EnhancedFailure");
    failures.speaker = &MasterOf(*base);
    // Read from the updated weapon, so it includes what this failure added, while the pity rate is
    // the one from before the try.
    failures.bonus = GetSkillCorrectionRates(*base).at(skill.slot);
    failures.pityRate = before.PityRate();
    failures.message = Term("CharacterTop/SkillLevelUpFailedInformation", RateToPercent(failures.bonus));
  }
  const auto page = OpenResult<LimitEnhanceFailedCountView>();
  co_await page->Play(failures);
  locks.ReleaseInput();
  co_await page->WaitForTap();
}

}  // namespace items
