#include "features/items/enhancement/inheritance/inheritance_presenter.h"

#include "features/character/stats/rules/parameter_factory.h"
#include "features/home/review/rules/app_review.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/enhancement/enhance/enhancement_preview.h"
#include "features/items/enhancement/rules/enhancement.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "net/api/equipment_api.h"
#include "pmaster/item.pb.h"

namespace items {

using app::Term;

InheritancePresenter::InheritancePresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithInheritanceView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::Enhancement, Term("Blacksmith/EnhancedHelpBase")),
      view(view) {
  subscriptions << view.ObserveSourceClicked().Subscribe([this](auto) {
    PlaySelection(false);
    choice.ClearEquipmentSelection();
  });
}

void InheritancePresenter::PickBase(const LightweightEquipment& piece) {
  root.SetBaseEquipmentId(piece.Id());
  PlaySelection(true);
  root.Switch(SubTitleType::Enhancement);
}

void InheritancePresenter::SetupMaterialItem(Record base) {
  const Filter<LightweightEquipment> isSource = [base](const auto& piece) {
    return CanInheritFrom(*base, piece.User());
  };
  list.Open(
      {.tabs = kEnhanceTabs,
       .baseId = base->id(),
       .selectable = isSource.Merge([this](const LightweightEquipment& piece) { return choice.CanConsumable(piece); }),
       .listed = isSource,
       .selectMax = 1,
       .takesRunes = true},
      {.onIconClicked = [this](const EquipmentPtr& piece) { ToggleMaterial(*piece); },
       .onChangeCategory =
           [this](InventoryCategory tab) {
             if (tab != InventoryCategory::Inheritance) root.Switch(SubTitleType::Enhancement);
           }},
      Term("Blacksmith/InformationInheritance"));
  choice.SetInventoryCategory(InventoryCategory::Inheritance);
}

void InheritancePresenter::ShowPreview(const puser::Equipment& base) {
  const EquipmentList chosen = choice.ChosenEquipments();
  const puser::Equipment* const source = chosen.empty() ? nullptr : &chosen.front()->User();
  const auto item = InheritItem();
  const uint32_t owned = item ? OwnedQuantity(item->id()) : 0;
  view.Show(source, item, owned);
  StatusRows rows = EnhancementRows(base, source ? source->enhancement() : base.enhancement());
  if (!source) {
    for (StatusRow& row : rows) row.after = "-";
  }
  view.ShowStatus(rows);

  view.Decision().SetDodoCost(InheritCost());
  view.Decision().SetReady(source && owned >= kRequiredInheritItemCount);
  if (owned < kRequiredInheritItemCount) return ShowHelp({}, {Term("Blacksmith/InheritHelpLackOfMaterials")});
  ShowHelp(Term("Blacksmith/EnhancedHelpSelectedInherit"));
}

engine::Task<> InheritancePresenter::Decide() {
  const Record before = Base();
  const Record source = FindUserEquipment(engine::At(choice.ChosenIds(), 0));
  auto question = view.Decision().Confirmation(Term("Blacksmith/DialogConfirmInheritEnhanced", EquipmentName(*before)));
  const std::string name = EquipmentName(*source);
  question.attentionBody = AnyEquipRune(*source) ? Term("Blacksmith/DialogConfirmAttentionInheritRunes", name)
                                                 : Term("Blacksmith/DialogConfirmAttentionInherit", name);
  if (!co_await ui::AskForPrice(question)) co_return;

  RequestLocks locks(choice);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::EquipmentApi::EnhanceInherit(before->id(), source->id());
  const Record after = FindUserEquipment(before->id());
  home::AppReview::CheckWeaponLevel(before->enhancement(), after->enhancement());
  const auto result = OpenResult<EquipmentResultView>();
  co_await result->Play({Term("Blacksmith/EnhancedSuccess"),
                         *before,
                         *after,
                         {EnhancementText(before->enhancement()), EnhancementText(after->enhancement())},
                         {powerBefore, character::TotalFightingPower()},
                         {EnhancedPowerRow(*before, *after)}});
  locks.ReleaseInput();
  co_await result->WaitForTap();
  root.Switch(SubTitleType::Enhancement);
}

}  // namespace items
