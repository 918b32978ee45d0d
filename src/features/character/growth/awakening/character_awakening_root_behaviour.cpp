/*
 * Runs the awakening scene, which switches between the list and the page of one piece. The member
 * `piece` decides which of them Reload refreshes, and each change of the stored data leads there.
 * Awakening and resetting ask the player first, then send the request. While an awakening plays,
 * Reload is held back so that the page doesn't show the new level ahead of the result.
 */
#include "features/character/growth/awakening/character_awakening_root_behaviour.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/stored_data/stored_context.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "net/api/job_api.h"
#include "proto/equipment.pb.h"
#include "scene/navigation/scene.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/messages/shown_view.h"

namespace character {
namespace {

void OpenPieceDetails(const items::EquipmentPtr& piece) {
  audio::SeHelper::Ok();
  items::EquipmentDetailDialog().Open(piece, {.editable = true});
}

// Items that went to the presents are appended to those that reached the inventory. The two
// summaries aren't merged, so an item found in both is listed twice.
common::Bonuses ReturnedItems(const proto::EquipmentAwakeningResetResult& reply) {
  auto all = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply.inventory_receive_list());
  const auto presents = common::BonusFactory::CreateBonusListSummaryByRewardInfoList(reply.present_receive_list());
  all.insert(all.end(), presents.begin(), presents.end());
  return all;
}

}  // namespace

engine::Task<> CharacterAwakeningRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr auto kTutorial = proto::FunctionalTutorialID::EquipmentAwakening;
  const auto& stored = app::StoredContext::Instance();
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = app::Term("Awakening/SceneName"), .type = common::ContentType::Awakening, .help = kTutorial});

  // The selection keeps references to the repository and the states, so both have to exist before
  // it.
  owned.emplace(stored);
  states.emplace(stored);
  selection.emplace(*awakeningSelectionView, *owned, *states);
  selection->SetOnLongPressed(OpenPieceDetails);
  subscriptions << selection->ObserveSelected().Subscribe([this](const items::EquipmentPtr& chosen) {
    audio::SeHelper::Ok();
    EnterDetail(chosen);
  });
  subscriptions << stored.ObserveStoredDataDelta().Subscribe([this](const auto&) { Reload(); });
  ConnectDetail();
  // Needs the repository and the selection, and may open the page at once, so it comes after
  // everything is connected.
  SceneParameterUpgrade(*scene.GetOrMakeArg<scene::BlacksmithSceneParameter>());
  scene.Run(scene::TutorialContext::LaunchIfNotDone(kTutorial));
  return engine::Finished();
}

void CharacterAwakeningRootBehaviour::ConnectDetail() {
  const UpgradeAwakeningView& view = *upgradeEquipmentView;
  // The handlers read `piece` at the time of the tap, so one connection serves every piece the
  // page shows.
  subscriptions << view.ObserveIconClicked().Subscribe([this](auto) { OpenPieceDetails(piece); });
  subscriptions << view.ObserveOnClickRecipeDetail().Subscribe(
      [this](auto) { AwakeningEffectListView::Open(piece->User()); });
  RunOn(view.AwakenButton().OnActiveButtonObservable(), [this] { return Awaken(); });
  RunOn(view.ObserveOnClickAwakeningReset(), [this] { return Reset(); });
}

void CharacterAwakeningRootBehaviour::SceneParameterUpgrade(scene::BlacksmithSceneParameter& parameter) {
  using Menu = scene::BlacksmithSceneParameter::SubTitleType;
  const auto base = parameter.subTitle == Menu::UpgradeAwakening ? owned->Find(parameter.baseEquipmentId) : nullptr;
  // Without a request for this page, or when the piece isn't found, the scene stays on the list.
  if (!base) return;
  // Done before the check below, so that a piece without awakening steps still brings up the tab
  // of its category.
  selection->SelectCategory(base->Category());
  if (!AwakeningSelectionController::IsListed(*base)) return;
  parameter.subTitle = Menu::None;  // coming back to the scene shows the list
  EnterDetail(base);
}

void CharacterAwakeningRootBehaviour::EnterSelection() {
  // Cleared before Reload, which takes the list for the current page only when there is no piece.
  piece = nullptr;
  upgradeEquipmentView->Object().SetActive(false);
  awakeningSelectionView->Object().SetActive(true);
  Reload();
}

void CharacterAwakeningRootBehaviour::EnterDetail(items::EquipmentPtr chosen) {
  piece = std::move(chosen);
  awakeningSelectionView->Object().SetActive(false);
  upgradeEquipmentView->Object().SetActive(true);
  // Back leads from the page to the list.
  header->BackButton().AddInteruptAction([this] { EnterSelection(); });
  Reload();
}

// Does nothing while an awakening is played; KeepPage catches up on the skipped refresh at its
// end.
void CharacterAwakeningRootBehaviour::Reload() {
  if (IsDestroyed() || isAwakening) return;
  if (!piece) return selection->ShowList();
  upgradeEquipmentView->Show(*piece, states->GetEquipmentState(piece->Id()));
}

// Holds back Reload for as long as the returned guard lives. The guard refers to the scene weakly,
// because the scene may be gone when it ends.
rx::Guard CharacterAwakeningRootBehaviour::KeepPage() {
  isAwakening = true;
  return rx::Guard([self = engine::Weak(*this)] {
    if (!self) return;
    // Has to be cleared first, or the Reload that follows would return at once.
    self->isAwakening = false;
    self->Reload();
  });
}

// Asks for the price, sends the request, plays the effect and then shows the result. Declining the
// question leaves the page untouched.
engine::Task<> CharacterAwakeningRootBehaviour::Awaken() {
  // Holds the earlier record, which the result compares with the new one after the request.
  const auto before = piece->SharedUser();
  const auto question = app::Term("Awakening/LabelMakeConfirm", items::EquipmentName(*before));
  if (!co_await ui::AskForPrice(upgradeEquipmentView->AwakenButton().Confirmation(question))) co_return;

  // Declared before the result view, so it is destroyed after it: the page is refreshed once the
  // result is gone.
  const auto page = KeepPage();
  std::optional lock(app::LockInput());
  // The total has to be taken before the request changes the piece; the result shows it beside the
  // new total.
  const uint32_t powerBefore = TotalFightingPower();
  co_await net::AwakeningApi::CharacterAwakening(before->id());
  const auto after = items::FindUserEquipment(before->id());
  co_await upgradeEquipmentView->PlayLevelUp(after->awakening());

  const ui::ShownView<items::EquipmentResultView> result(
      scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog));
  co_await result->Play({.caption = app::Term("Awakening/Result"),
                         .before = *before,
                         .after = *after,
                         .numbers = {app::Term("Level", before->awakening()), app::Term("Level", after->awakening())},
                         .power = {powerBefore, TotalFightingPower()}});
  // Input is locked from the request until the result has played, and must be free again for the
  // tap awaited next.
  lock.reset();
  co_await result->WaitForTap();
}

// Asks twice: the first dialog shows the items that come back, the second confirms the price in
// orbs. Refusing either one sends nothing.
engine::Task<> CharacterAwakeningRootBehaviour::Reset() {
  const auto record = piece->SharedUser();
  const AwakeningReset reset = AwakeningReset::Of(*record);
  if (!co_await AwakeningResetConfirmDialogView::Ask(reset)) co_return;
  const ui::PriceQuestion question{
      .body = app::Term("Awakening/LabelAwakeningResetConfirm", items::EquipmentName(*record)),
      .payment = {.currency = app::Currency::BlueOrb, .price = reset.blueOrbs}};
  if (!co_await ui::AskForPrice(question)) co_return;

  // Reload isn't held back here, so a change of the stored data refreshes the page even before the
  // returned items are shown.
  const auto reply = co_await net::AwakeningApi::CharacterAwakeningResetLevel(record->id());
  const common::Bonuses returned = ReturnedItems(*reply);
  // A reset that gives nothing back opens no dialog for items.
  if (returned.empty()) co_return;
  co_await common::ItemGet::Open(returned, {.title = app::Term("Default/ItemGet"),
                                            .rewardDeliveryType = master::RewardDeliveryType::MaxAsPresent});
}

}  // namespace character
