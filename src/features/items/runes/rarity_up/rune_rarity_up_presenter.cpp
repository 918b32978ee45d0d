/*
 * Runs the rarity-up screen from the choice of a base to the result. Picking a base stores its id
 * in the root and opens the material list; each change of that list runs Refresh(), which redraws
 * slots, preview, cost and decision button from the current choice. The base is looked up by its
 * id on each use, so it can turn out null between two steps. The decision button and the bulk
 * dialog both end in RarityUp(), which asks for the price, sends the request and calls Start()
 * with the upgraded rune before it plays the result.
 */
#include "features/items/runes/rarity_up/rune_rarity_up_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "features/items/runes/rune_information_dialog.h"
#include "master/queries/boosts.h"
#include "master/queries/runes.h"
#include "net/api/inventory_api.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"

namespace items {

using app::Term;

namespace {

constexpr auto kRuneRarityUpCampaign = proto::BoostSourceMain::RuneRarityUpCost;

const pmaster::RuneRarity& RarityRowOf(const LightweightRune& rune) {
  return *master::RuneRarityMaster::FindByRarity(rune.Master().rarity());
}

}  // namespace

RuneRarityUpPresenter::RuneRarityUpPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithRuneRarityUpView& view)
    : OperationPresenter(blacksmith), view(view) {
  view.Decision().SetLabel(Term("Blacksmith/RuneRarityUpButtonLabel"));
  view.Decision().SetBoostSource(kRuneRarityUpCampaign);
  subscriptions << list.ObserveChanged().Subscribe([this](auto) { Refresh(); });
  subscriptions << view.BaseItem().ObserveRemoveClicked().Subscribe([this](auto) {
    PlaySelection(false);
    SetupBaseSelect();
  });
  subscriptions << view.BaseItem().ObserveLongPress().Subscribe([this](auto) {
    if (const auto base = Base()) OpenInformation(RuneInfomationType::None, {{base}});
  });
  subscriptions << view.ObserveDetailsClicked().Subscribe([this](auto) {
    if (const auto base = Base()) list.KeepDialog(ui::Owned(RuneStatsDialog::Open(base->Master())));
  });
  subscriptions << view.SameRune().OnClickObservable().Subscribe([this](auto) { ClickSlot(SameKind()); });
  subscriptions << view.MaterialRune().OnClickObservable().Subscribe([this](auto) { ClickSlot(MaterialKinds()); });
  subscriptions << view.BulkButton().ObserveClick().Subscribe([this](auto) { OpenBulkDialog(); });
  // The base goes alone into baseRunes and the selected runes into materialRunes. The ids are read
  // when the button is pressed, so they match the choice of that moment.
  RunOn(view.Decision().OnActiveButtonObservable(),
        [this] { return RarityUp({{root.BaseRuneId()}, choice.RuneSelection().GetSelectedRuneIds()}, false); });
}

void RuneRarityUpPresenter::Start() {
  // An id already in the root resumes with that base. Without a base, or with one that has no next
  // rarity, the screen goes to the base list, which also happens after a rarity-up that reached
  // the highest rarity.
  const RunePtr base = Base();
  if (base && NextRarityOf(base->Master())) return SetupMaterialSelect(*base);
  SetupBaseSelect();
}

RunePtr RuneRarityUpPresenter::Base() const { return choice.Runes().Find(root.BaseRuneId()); }

auto RuneRarityUpPresenter::SameKind() const -> RuneKinds {
  return Base() ? RuneKinds{&Base()->Master()} : RuneKinds();
}

auto RuneRarityUpPresenter::MaterialKinds() const -> RuneKinds {
  return Base() ? GetUsableRarityUpMaterials(Base()->Master()) : RuneKinds();
}

// Dereferences `base`, so callers check it for null first. The required quantity depends on the
// rarity of the base.
BulkRarityUpModel RuneRarityUpPresenter::Bulk(const RunePtr& base) const {
  return {base, choice.Runes().GetRunes(), RarityRowOf(*base).rarity_up_required_material_quantity()};
}

// ---- the choice

void RuneRarityUpPresenter::SetupBaseSelect() {
  // The id is cleared before the list opens, so that a Refresh() from here on finds no base and
  // shows the help for choosing one.
  root.SetBaseRuneId(0);
  view.Decision().Reset();
  // Runes without a next rarity are still listed but cannot be selected, while material runes are
  // not listed at all.
  list.Open({.tabs = {InventoryCategory::StackedRune},
             .listedRunes = [](const LightweightRune& rune) { return !IsMaterial(rune.Master()); },
             .selectableRunes = [](const StackedRune& stack) { return NextRarityOf(stack.Master()) != nullptr; }},
            {.onRuneIconClicked = [this](const StackedRune& stack) { PickBase(stack); },
             .onRuneIconLongPressed =
                 [this](const StackedRune& stack) { OpenInformation(RuneInfomationType::RarityUpBsaeSelect, stack); }},
            Term("Blacksmith/InformationBaseRune"));
}

void RuneRarityUpPresenter::SetupMaterialSelect(const LightweightRune& base) {
  // The base is excluded by its id, because CanUseRarityUp() accepts a rune of the same kind and
  // would let the base consume itself. Attached and protected runes are kept out as well.
  const auto fits = [&row = base.Master(), id = base.Id()](const LightweightRune& rune) {
    return rune.Id() != id && !rune.IsEquipped() && !rune.IsProtected() && CanUseRarityUp(row, rune.Master());
  };
  view.Decision().SetReady(false);
  list.Open(
      {.tabs = {InventoryCategory::RuneMaterial},
       .baseRuneId = base.Id(),
       .listedRunes = fits,
       .selectMax = RarityRowOf(base).rarity_up_required_material_quantity()},
      {.onRuneIconLongPressed =
           [this](const StackedRune& stack) { OpenInformation(RuneInfomationType::RarityUpMaterialSelect, stack); }},
      Term("Blacksmith/InformationMaterial"));
}

// Only stores the id and leaves the next step to Start(), so a base that cannot go up leads back
// to the base list.
void RuneRarityUpPresenter::PickBase(const StackedRune& stack) {
  PlaySelection(true);
  root.SetBaseRuneId(stack.GetRune()->Id());
  Start();
}

void RuneRarityUpPresenter::OpenInformation(RuneInfomationType type, const StackedRune& stack) {
  // The stack is captured by value, since the action arrives after this call has returned.
  list.KeepDialog(OpenRuneInformation(type, stack, nullptr, [this, stack](RuneAction action) {
    if (action == RuneAction::Sale) return Run(AskAndSellRunes(stack));
    if (action == RuneAction::Select) return list.OpenRuneQuantitySelectDialog(stack);
    // From these screens only RarityUp is left at this point: ActionsFor() offers Mounting and
    // Extraction for `Attach` alone.
    PickBase(stack);
  }));
}

// Releases the slot's runes, or else asks how many of the first owned kind to take.
void RuneRarityUpPresenter::ClickSlot(const RuneKinds& kinds) {
  BlacksmithRuneSelection& selection = choice.RuneSelection();
  const uint32_t chosenBefore = selection.GetTotalQuantity();
  for (const auto* kind : kinds) selection.SetItemQuantity(kind->id(), 0);
  // A changed total means that this slot had runes to release, and the click ends there. With 3
  // chosen, 2 of them from this slot, the total falls to 1; with none from this slot it stays 3
  // and the quantity dialog follows.
  if (selection.GetTotalQuantity() != chosenBefore) return PlaySelection(false);
  // The kinds form the outer loop, so their order decides and not that of the list: a specific
  // material is offered before the almighty one.
  for (const auto* kind : kinds) {
    for (const auto& entry : choice.Shown()) {
      if (entry.runes && entry.runes->Master().id() == kind->id())
        return list.OpenRuneQuantitySelectDialog(*entry.runes);
    }
  }
}

void RuneRarityUpPresenter::OpenBulkDialog() {
  using Dialog = RuneBulkRarityUpSelectDialogView;
  const RunePtr base = Base();
  if (!base) return;
  // The dialog and its answer share this one model, so the chosen count is turned into ids from
  // the same copies that the slider's limit was computed from.
  const BulkRarityUpModel bulk = Bulk(base);
  list.KeepDialog(ui::OpenChoice<Dialog>(
      [=](Dialog& dialog) { dialog.Setup(base->Master(), bulk, RarityRowOf(*base).rarity_up_cost()); },
      [this, bulk](uint32_t count) { Run(RarityUp(bulk.GetRarityUpData(count), true)); }));
}

// ---- the preview

void RuneRarityUpPresenter::Refresh() {
  const RunePtr base = Base();
  // An id that no longer finds a rune, for example after its sale, leads back to the base list.
  // SetupBaseSelect() sets the id to 0, so this condition does not hold a second time.
  if (!base && root.BaseRuneId() != 0) SetupBaseSelect();
  view.SetHasBase(base != nullptr);
  view.BulkButton().SetInteractable(base && !base->IsEquipped() && Bulk(base).MaxCount() > 0);
  if (!base) {
    view.BaseItem().Unload();
    return view.ShowHelp(Term("Blacksmith/RuneRarityUpHelpBase"));
  }
  // The preview changes only the rune id in a copy of the user data; levels and options stay, and
  // the differences come from the next rarity's row. This needs a base with a next rarity, which
  // Start() checks before it opens the materials.
  puser::Rune after = Clone(base->User());
  after.set_rune_id(NextRarityOf(base->Master())->id());
  view.BaseItem().Load(base->Master());
  view.ShowStatus(RuneChangeRows(base->User(), after));

  // The required material quantity that SetupMaterialSelect() passed to the list as selectMax.
  const uint32_t required = choice.Offer().selectMax;
  // ShowSlot() draws a slot and also returns its amount. With 3 required, 1 copy and 1 material
  // give 2, so the help below reports a lack of runes rather than an unfinished choice.
  const uint32_t available = ShowSlot(view.SameRune(), SameKind()) + ShowSlot(view.MaterialRune(), MaterialKinds());
  view.ShowCount(choice.ChosenCount(), required);
  // The cost has to be set before IsDodoCost() is asked below, as its answer picks the help text.
  view.Decision().SetDodoCost(RarityRowOf(*base).rarity_up_cost());
  view.Decision().SetReady(choice.ChosenCount() == required);
  if (available < required) return view.ShowHelp(Term("Blacksmith/RuneRarityUpHelpLackOfRunes"), true);
  if (!view.Decision().IsDodoCost()) return view.ShowHelp(Term("Blacksmith/EnhancedHelpLackOfDodo"), true);
  view.ShowHelp(Term("Blacksmith/RuneRarityUpHelpSelected"));
}

uint32_t RuneRarityUpPresenter::ShowSlot(MaterialView& slot, const RuneKinds& kinds) {
  using enum MaterialView::State;
  slot.Object().SetActive(!kinds.empty());
  // Besides hiding the slot, this return protects kinds.back() below, which needs at least one
  // entry.
  if (kinds.empty()) return 0;
  uint32_t chosen = 0, owned = 0;
  for (const auto* kind : kinds) {
    chosen += choice.RuneSelection().GetItemQuantity(kind->id());
    owned += choice.RuneSelection().GetSelectableItemQuantity(kind->id());
  }
  slot.Show(*kinds.back());  // the almighty one stands for all materials
  slot.SetCountText(Term("Blacksmith/ChosenOfOwned", chosen, owned));
  // The order of the tests matters: a slot with chosen runes stays Selected even when the choice
  // is full. If the same rune fills the whole choice, the material slot shows NoSelect, provided
  // it owns any.
  slot.SetState(owned == 0 ? Unavailable : chosen > 0 ? Selected : choice.IsFull() ? NoSelect : Focus);
  return owned;
}

// ---- the request and its result

engine::Task<> RuneRarityUpPresenter::RarityUp(RuneRarityUpData data, bool isBulk) {
  // The first base rune stands for all of them in the name, the price and the result, since the
  // other bases of a bulk are copies of it. `baseRunes` must not be empty.
  const RunePtr rune = choice.Runes().Find(engine::At(data.baseRunes, 0));
  const auto count = static_cast<uint32_t>(data.baseRunes.size());
  auto question =
      view.Decision().Confirmation(Term("Blacksmith/DialogConfirmRankup", RuneExtensions::GetName(rune->Master())));
  // The campaign is applied to the whole sum: a cost of 100 for 3 bases goes in as 300.
  question.payment.price = master::BoostMaster::GetBoostValue(app::StoredContext::Instance(), kRuneRarityUpCampaign,
                                                              RarityRowOf(*rune).rarity_up_cost() * count);
  // Only consumed runes are checked for the warning; the bases of a bulk survive the rarity-up.
  if (std::ranges::any_of(data.materialRunes,
                          [this](uint64_t id) { return IsAttentionTarget(choice.Runes().Find(id)->User()); }))
    question.attentionBody = Term("Blacksmith/DialogConfirmAttentionGrownRune");
  if (!co_await ui::AskForPrice(question)) co_return;

  RequestLocks locks(choice);
  // Both values are read ahead of the request, because the result compares them with the state
  // after it.
  const auto before = rune->SharedUser();
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::RuneApi::RarityUp(data.baseRunes, data.materialRunes);
  // Refresh() clears the root's id whenever it does not find the rune, so the id is set again
  // here.
  root.SetBaseRuneId(before->id());
  // Must be fetched before Start(), which clears the id when the new rune has no next rarity;
  // Base() would then return null.
  const RunePtr after = Base();
  Start();

  const auto result = OpenResult<BlacksmithRuneRarityUpResultView>();
  // A bulk of one passes 1, so it is still told apart from a single rarity-up, which passes 0.
  co_await result->Play(*before, *after, {powerBefore, character::TotalFightingPower()}, isBulk ? count : 0);
  // Input is released ahead of the other locks, so that the player can make the tap awaited next.
  locks.ReleaseInput();
  co_await result->WaitForTap();
}

}  // namespace items
