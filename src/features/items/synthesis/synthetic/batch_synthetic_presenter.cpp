#include "features/items/synthesis/synthetic/batch_synthetic_presenter.h"

#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/results/batch_result_view.h"
#include "features/items/enhancement/rules/level_up.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "features/items/synthesis/synthetic/synthetic_dialogs.h"
#include "net/api/equipment_api.h"
#include "puser/equipment.pb.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

BatchSyntheticPresenter::BatchSyntheticPresenter(BlacksmithRootBehaviour& blacksmith,
                                                 BlacksmithBatchSyntheticView& view)
    : OperationPresenter(blacksmith), view(view), kind(blacksmith.SubTitle()), filter(list, kind) {
  view.Decision().SetLabel(Term("Blacksmith/SynthesisButtonLabel"));
  view.Decision().SetBoostSource(proto::BoostSourceMain::EquipmentEvolutionSynthesisCost);
  for (size_t i = 0; i < SynthesisGroups::kCount; ++i) ConnectGroup(i);
  subscriptions << list.ObserveChanged().Subscribe([this](auto) { Refresh(); });
  subscriptions << view.ObserveAutoChoiceClicked().Subscribe([this](auto) { ChooseAutomatically(); });
  subscriptions << view.ObserveRemoveAllClicked().Subscribe([this](auto) { Start(); });
  subscriptions << view.ObserveCancelClicked().Subscribe(
      [&blacksmith](auto) { blacksmith.Switch(blacksmith.SubTitle()); });
  RunOn(view.Decision().OnActiveButtonObservable(), [this] { return Decide(); });
}

void BatchSyntheticPresenter::ConnectGroup(size_t index) {
  const auto detailOf = [this, index](EquipmentPtr SynthesisGroup::* slot) {
    return [this, index, slot](rx::Unit) {
      if (const auto piece = groups.All()[index].*slot) list.OpenEquipmentDetailDialog(piece, false);
    };
  };
  const SynthesisGroupView& group = view.Group(index);
  subscriptions << group.ObserveClicked().Subscribe([this, index](auto) { Remove(index); });
  subscriptions << group.ObserveBaseLongPressed().Subscribe(detailOf(&SynthesisGroup::base));
  subscriptions << group.ObserveMaterialLongPressed().Subscribe(detailOf(&SynthesisGroup::material));
}

void BatchSyntheticPresenter::Start() {
  root.SetBaseEquipmentId(0);
  groups = {};
  OfferNext();
}

// ---- the choice

void BatchSyntheticPresenter::OfferNext() {
  view.Decision().SetReady(false);
  if (const auto first = groups.FirstBase()) baseTab = ToInventoryCategory(first->Category());
  const EquipmentPtr waiting = groups.WaitingBase();
  waiting ? OfferMaterials(waiting) : OfferBases();
}

void BatchSyntheticPresenter::OfferBases() {
  const auto isOffered = [this](const LightweightEquipment& piece) {
    return groups.IndexOf(piece.Id()) || (groups.CurrentIndex() < groups.kCount && IsSynthesisBase(piece.User()));
  };
  list.Open({.tabs = groups.FirstBase() ? std::vector{*baseTab} : SyntheticTabs(kind), .selectable = isOffered},
            {.onIconClicked = [this](const EquipmentPtr& piece) { Click(piece); }},
            Term("Blacksmith/LabelPleaseSelectTenGroup"));
  if (baseTab) choice.SetInventoryCategory(*baseTab);
  for (const auto& [base, material] : groups.Complete()) {
    choice.SetChosen(base->Id(), true);
    choice.SetChosen(material->Id(), true);
  }
}

void BatchSyntheticPresenter::OfferMaterials(const EquipmentPtr& base) {
  const auto fits = [this, base](const LightweightEquipment& piece) {
    return IsSynthesisPair(base->User(), piece.User()) && choice.CanConsumable(piece) && !groups.IndexOf(piece.Id());
  };
  list.Open({.tabs = {InventoryCategory::ReinforcedMaterial}, .baseId = base->Id(), .selectable = fits, .listed = fits},
            {.onIconClicked = [this](const EquipmentPtr& piece) { Click(piece); }},
            Term("Blacksmith/InformationMaterial"));
}

void BatchSyntheticPresenter::Click(const EquipmentPtr& piece) {
  if (const auto index = groups.IndexOf(piece->Id())) return Remove(*index);
  if (!groups.WaitingBase() && RefuseAsSyntheticBase(*piece, choice)) return;
  if (AnyEquipRune(piece->User())) return RuneUtil::OpenAlertEquipmentRune();
  PlaySelection(true);
  groups.Add(piece);
  OfferNext();
}

void BatchSyntheticPresenter::Remove(size_t index) {
  PlaySelection(false);
  groups.Remove(index);
  OfferNext();
}

void BatchSyntheticPresenter::ChooseAutomatically() {
  // While a base waits, the list shows only what fits it.
  const SynthesisGroups before = groups;
  const bool hasWaitingBase = groups.WaitingBase() != nullptr;
  if (hasWaitingBase) Remove(groups.CurrentIndex());
  choice.Update();
  EquipmentList candidates;
  for (const auto& entry : choice.Shown()) {
    if (entry.equipment && choice.CanConsumable(*entry.equipment)) candidates.push_back(entry.equipment);
  }
  const auto pairs = PairForSynthesis(std::move(candidates));
  if (pairs.empty()) {
    groups = before;
    if (hasWaitingBase) OfferNext();
    return ui::GeneralMessage::Instance().Post(Term("Blacksmith/BatchSynthesisNoPairs"));
  }
  groups.Assign(pairs);
  OfferNext();
}

// A material may have been locked from its detail dialog.
void BatchSyntheticPresenter::DropInvalidGroups() {
  const auto isGone = [this](const EquipmentPtr& piece) { return piece && !choice.Equipments().Find(piece->Id()); };
  for (size_t i = 0; i < SynthesisGroups::kCount; ++i) {
    const SynthesisGroup& group = groups.All()[i];
    const bool isValid =
        !isGone(group.base) && !isGone(group.material) && (!group.material || choice.CanConsumable(*group.material));
    if (!isValid) Remove(i);
  }
}

void BatchSyntheticPresenter::Refresh() {
  DropInvalidGroups();
  const bool isReady = !groups.Complete().empty();
  view.Show(groups);
  view.Decision().SetDodoCost(groups.GetPrice(), true);
  view.Decision().SetReady(isReady);

  if (!view.Decision().IsDodoCost()) return view.ShowHelp(Term("Blacksmith/EnhancedHelpLackOfDodo"), true);
  if (groups.WaitingBase()) return view.ShowHelp(Term("Blacksmith/BatchSynthesisMaterialSelect"));
  view.ShowHelp(isReady ? Term("Blacksmith/BatchSynthesisDecisionSelect")
                        : Term("Blacksmith/BatchSynthesisBaseSelect"));
}

// ---- the request and its result

engine::Task<> BatchSyntheticPresenter::Decide() {
  EquipmentList bases;
  std::vector<uint64_t> baseIds, materialIds;
  bool isAnyMaterialValuable = false;
  for (const auto& [base, material] : groups.Complete()) {
    bases.push_back(base);
    baseIds.push_back(base->Id());
    materialIds.push_back(material->Id());
    isAnyMaterialValuable |= IsValuableMaterial(material->User());
  }
  const bool isAnyLocked =
      std::ranges::any_of(bases, [](const auto& base) { return base->User().is_protected() != 0; });
  auto question = view.Decision().Confirmation(SyntheticQuestion(kind));
  if (isAnyMaterialValuable) question.attentionBody = Term("Blacksmith/DialogConfirmAttentionEquipment");
  if (!co_await ConfirmSynthesis(std::move(question), isAnyLocked)) co_return;

  RequestLocks locks(choice);
  co_await net::EquipmentApi::Evolution(baseIds, materialIds, false);
  Start();

  const auto result = OpenResult<BlacksmithBatchLevelResultView>();
  co_await result->Play(Term("Blacksmith/SynthesisResult"), bases);
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
