/*
 * Runs the attach screen of the blacksmith: it lists runes that could go on the chosen piece,
 * previews the piece and sends the player's changes. A tap on a slot or a listed rune opens the
 * information dialog, whose answer goes through Act to the matching task. The attach and detach
 * tasks read the base anew, ask for confirmation and then go through Send, which holds the locks
 * and reports the change in power.
 */
#include "features/items/runes/attach/rune_attach_presenter.h"

#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/equipment/requests/rune_requests.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/runes/rules/rune_mounting.h"
#include "features/items/runes/rune_information_dialog.h"
#include "master/queries/boosts.h"
#include "pmaster/rune.pb.h"
#include "puser/equipment.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

namespace {

// Gives false when the player declines. A cost of 0 leads to a plain question without a price;
// otherwise the price shown is the cost after the campaign's boost has been applied.
engine::Task<bool> ConfirmExtraction(std::string body, uint32_t cost) {
  constexpr auto kCampaign = proto::BoostSourceMain::RuneDetachCost;
  if (cost == 0) co_return co_await ui::Confirm(body);
  const uint32_t price = master::BoostMaster::GetBoostValue(app::StoredContext::Instance(), kCampaign, cost);
  const auto answer = co_await ui::AskForPrice(
      {.body = body, .payment = {.currency = app::Currency::Dodo, .price = price}, .boostCampaign = kCampaign});
  co_return answer.has_value();
}

// Slots count from 0 but the text keys from 1, so slot 0 reads RuneSlotUnlockCondition_1. The last
// slot has a text of its own.
std::string UnlockCondition(int slot) {
  if (slot == kRuneSlotCount - 1) return Term("Blacksmith/ExRuneSlotUnlockCondition");
  return Term(engine::Format("Blacksmith/RuneSlotUnlockCondition_{0}", slot + 1));
}

}  // namespace

RuneAttachPresenter::RuneAttachPresenter(BlacksmithRootBehaviour& blacksmith, BlacksmithRuneAttachView& view)
    : SingleBasePresenter(blacksmith, view, SubTitleType::RuneAttach, Term("Blacksmith/RuneAttachHelpBase")),
      view(view) {
  view.Decision().SetLabel(Term("Blacksmith/OptionalMounting"));
  for (int i = 0; i < kRuneSlotCount; ++i) {
    subscriptions << view.Slot(i).ObserveClick().Subscribe([this](const auto& attached) {
      // The single rune is wrapped as a stack of one, so slots and list share the same dialog. A
      // rune that the repository does not hold opens nothing.
      if (const auto rune = choice.Runes().Find(attached->id())) OpenInformation({{rune}});
    });
    subscriptions << view.Slot(i).ObserveLock().Subscribe(
        [this, i](auto) { list.KeepDialog(ui::Owned(ui::OpenOk(UnlockCondition(i)))); });
  }
  RunOn(view.ObserveDetachAllClicked(), [this] { return ExtractAll(); });
  Run(scene::TutorialContext::LaunchIfNotDone(proto::FunctionalTutorialID::Rune));
}

void RuneAttachPresenter::SetupMaterialItem(Record base) {
  // The test reads the stored base each time, since its slots fill while the list is open.
  const auto fits = [this](const StackedRune& stack) {
    const Record current = Base();
    // Without a base nothing is selectable.
    return current && FindMountingSlot(stack.Master(), *current).has_value();
  };
  const auto open = [this](const StackedRune& stack) { OpenInformation(stack); };
  // Equipped runes and material runes are left out of the list altogether, while loose runes that
  // do not fit the base stay visible but cannot be selected. A click and a long press both open
  // the information dialog.
  list.Open(
      {.tabs = {InventoryCategory::StackedRune},
       .baseId = base->id(),
       .listedRunes = [](const LightweightRune& rune) { return !rune.IsEquipped() && !IsMaterial(rune.Master()); },
       .selectableRunes = fits},
      {.onRuneIconClicked = open, .onRuneIconLongPressed = open}, Term("Blacksmith/InformationRune"));
}

void RuneAttachPresenter::ShowPreview(const puser::Equipment& base) {
  RuneTable attached;
  for (const uint64_t id : GetEquipRuneIds(base)) {
    // Ids that the repository does not know are left out of the table.
    if (const auto rune = choice.Runes().Find(id)) attached[id] = rune->SharedUser();
  }
  view.SetEquipment(base, attached);
  view.ShowStatus({{Term("Blacksmith/Power"), engine::Format("{0:#,0}", FightPoint(base)), {}}});
  // Ready only if the plan differs from an empty one, so that there is something to mount.
  view.Decision().SetReady(PlanOptionalMounting(base, choice.Runes().GetRunes()) != RuneMounting());
  // With no slot open yet, the help tells how to unlock the first one, with the same text as a tap
  // on that slot's lock.
  ShowHelp(RuneSlotNum(base) == 0 ? Term("Blacksmith/RuneSlotUnlockCondition_1")
                                  : Term("Blacksmith/RuneAttachHelpSelected"));
}

void RuneAttachPresenter::OpenInformation(const StackedRune& stack) {
  const Record base = Base();
  if (!base) return;
  // The callback holds a copy of the stack, so it does not depend on the list keeping its own
  // until the player answers.
  list.KeepDialog(OpenRuneInformation(RuneInfomationType::Attach, stack, &*base,
                                      [this, stack](RuneAction action) { Act(action, stack); }));
}

// Mounting and extraction take the first rune of the stack, while a sale is given the whole stack.
// Any action not tested here leads to the rarity screen with the first rune chosen.
void RuneAttachPresenter::Act(RuneAction action, const StackedRune& stack) {
  if (action == RuneAction::Mounting) return Run(Mount(stack.GetRune()));
  if (action == RuneAction::Extraction) return Run(Extract(stack.GetRune()));
  if (action == RuneAction::Sale) return Run(AskAndSellRunes(stack));
  root.SetSubTitle(SubTitleType::RuneRarityUp, stack.GetRune()->Id());
}

// The rune is taken by value so that it stays alive in the coroutine while the player decides. A
// rune with no slot to go to ends the task before any question is asked.
engine::Task<> RuneAttachPresenter::Mount(RunePtr rune) {
  const Record base = Base();
  const auto slot = base ? FindMountingSlot(rune->Master(), *base) : std::nullopt;
  if (!slot) co_return;
  if (!co_await ui::Confirm(Term("Blacksmith/DialogConfirmRuneMounting", RuneExtensions::GetName(rune->Master()))))
    co_return;
  co_await Send([=] { return RuneAttachAPI(base->id(), rune->Id(), *slot); });
}

engine::Task<> RuneAttachPresenter::Extract(RunePtr rune) {
  const Record base = Base();
  // Looks the slot up by the rune's own id, so a rune that is not on the current base is ignored.
  const auto slot = base ? GetEquipRuneSlotIndex(*base, rune->Id()) : std::nullopt;
  if (!slot) co_return;
  const std::string question = Term("Blacksmith/DialogConfirmRuneExtraction", RuneExtensions::GetName(rune->Master()));
  if (!co_await ConfirmExtraction(question, rune->Master().removal_cost())) co_return;
  co_await Send([=] { return RuneDetachAPI(base->id(), *slot); });
}

engine::Task<> RuneAttachPresenter::ExtractAll() {
  const Record base = Base();
  if (!base) co_return;
  // The costs are added up first, so the player answers one question for the whole piece, without
  // a price if the total is 0.
  const uint32_t cost = TotalRemovalCost(*base, choice.Runes().GetRunes());
  if (!co_await ConfirmExtraction(Term("Blacksmith/DialogConfirmRuneAllExtraction"), cost)) co_return;
  co_await Send([=] { return net::EquipmentApi::RuneDetachAll(base->id()); });
}

engine::Task<> RuneAttachPresenter::Decide() {
  const Record base = Base();
  // The plan is made before the question and captured by the request, so what is sent does not
  // change while the dialog is open.
  const RuneMounting plan = PlanOptionalMounting(*base, choice.Runes().GetRunes());
  if (!co_await ui::Confirm(Term("Blacksmith/DialogConfirmOptionalMounting"))) co_return;
  co_await Send([=] { return net::EquipmentApi::RuneAttach(base->id(), plan); });
}

// The request comes as a function so that the call is made only after the locks are in place; they
// last until the coroutine ends.
engine::Task<> RuneAttachPresenter::Send(std::function<net::Call<proto::Nocontent>()> request) {
  const RequestLocks locks(choice);
  // Has to be read before the request, as the message needs both values, for example 1200 before
  // and 1350 after.
  const auto powerBefore = static_cast<int>(character::TotalFightingPower());
  co_await request();
  ui::GeneralMessage::Instance().ChangeFightingPower(powerBefore, static_cast<int>(character::TotalFightingPower()));
}

}  // namespace items
