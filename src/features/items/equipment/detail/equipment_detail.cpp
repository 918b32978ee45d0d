#include "features/items/equipment/detail/equipment_detail.h"
#include "features/character/details/full_view_equipment_dialog.h"

#include "audio/sound.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/items/equipment/boosts/equipment_boost_dialogs.h"
#include "features/items/equipment/detail/equipment_cultivate_sub_menu.h"
#include "features/items/equipment/detail/equipment_detail_view.h"
#include "features/items/equipment/detail/equipment_information.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "net/api/equipment_api.h"
#include "net/api/job_api.h"
#include "net/errors/api_error_code.h"
#include "pmaster/equipment.pb.h"
#include "proto/nocontent.pb.h"
#include "puser/equipment.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/messages/general_message.h"

namespace items {
namespace {

class EquipmentDetailPresenter : public engine::TaskOwner {
 public:
  EquipmentDetailPresenter(EquipmentDetailView& view, const EquipmentRuneRepository& runes, EquipmentPtr equipment,
                           EquipmentDetail::Options options);

 private:
  void ShowPiece(const EquipmentRuneRepository& runes);
  engine::Task<> SwitchProtection();
  engine::Task<> RemoveFromDecks();
  void OpenBoosts();

  const engine::Weak<EquipmentDetailView> view;
  const EquipmentPtr equipment;
  const EquipmentDetail::Options options;
  EquipmentInformation information;
  bool isProtected = equipment->User().is_protected() != 0;
  rx::SerialDisposable dialog;
};

bool PortraysCharacter(const LightweightEquipment& equipment) {
  return equipment.Category() == proto::EquipmentGroupCategory::Weapon ||
         equipment.Category() == proto::EquipmentGroupCategory::Armor;
}

EquipmentDetailPresenter::EquipmentDetailPresenter(EquipmentDetailView& view, const EquipmentRuneRepository& runes,
                                                   EquipmentPtr equipment, EquipmentDetail::Options options)
    : view(view), equipment(equipment), options(std::move(options)), information(view.Information(), equipment, runes) {
  ShowPiece(runes);
  RunOn(view.ProtectSwitch().ObserveClick(), [this] { return SwitchProtection(); });
  RunOn(view.DeleteOrganizationButton().ObserveClick(), [this] { return RemoveFromDecks(); });
  subscriptions << view.BoostButton().ObserveClick().Subscribe([this](auto) { OpenBoosts(); });
  subscriptions << view.MaxParameterButton().ObserveClick().Subscribe(
      [this](auto) { dialog = ui::Owned(EquipmentDetailDialog::OpenMaxGrowth(this->equipment->Master())); });
  subscriptions << view.FullViewButton().ObserveClick().Subscribe(
      [this](auto) { dialog = character::FullViewEquipmentDialog::Create(this->equipment); });
  subscriptions << view.CultivateSubMenu().Connect(*equipment, this->options.enableMenu);
}

void EquipmentDetailPresenter::ShowPiece(const EquipmentRuneRepository& runes) {
  using Size = common::EquipmentIconSize;
  const Size size = PortraysCharacter(*equipment) ? options.characterImageSize : Size::M;
  view->SetEquipment(*equipment, size);
  view->SetProtect(isProtected);
  view->ProtectSwitch().Object().SetActive(options.editable);
  view->FullViewButton().Object().SetActive(size == Size::XL && !options.isForceHideFullViewButton);
  view->DeleteOrganizationButton().Object().SetActive(options.isShowDeleteOrganization);
  view->MaxParameterButton().Object().SetActive(options.isShowMaxParameter &&
                                                !IsStylishEquipment(equipment->Category()));
  view->BoostButton().Object().SetActive(EquipmentBoostUtil::ContainsEquipmentBoost(equipment->Master().id()));

  view->SetPower(0);
  subscriptions << runes.ObserveRunes(equipment->User()).Subscribe([this](const RuneTable& table) {
    if (view) view->SetPower(character::ParameterFactory::CreateByEquipment(equipment->User(), table).Power());
  });
}

engine::Task<> EquipmentDetailPresenter::SwitchProtection() {
  constexpr int kSwitchSound = 96;
  audio::Sound::Instance().PlayInBuildSE(kSwitchSound);
  const auto request = isProtected ? net::EquipmentApi::Unlock : net::EquipmentApi::Lock;
  co_await request(equipment->Id());
  isProtected = !isProtected;
  if (view) view->SetProtect(isProtected);
  // Call copies, since the caller may dispose this presenter in its handler.
  if (const auto tell = options.onProtectionChanged) tell(EquipmentPtr(equipment));
}

engine::Task<> EquipmentDetailPresenter::RemoveFromDecks() {
  if (!co_await ui::Confirm(app::Term("CharacterTop/DeleteOrganizationConfirmDialog"))) co_return;
  const auto reply = co_await net::DeckApi::JobDeckEquipmentRemoveAll(equipment->Id());
  const auto error = net::ApiErrorCode::Get(reply->error());
  if (error == net::ApiErrorCode::CharacterTopDeleteOrganizationError)
    ui::OpenOk(app::Term("CharacterTop/DeleteOrganizationCanNotRemoveAllDialog"));
  if (error != net::ApiErrorCode::None) co_return;
  ui::GeneralMessage::Instance().PostFront(app::Term("CharacterTop/DeleteOrganizationSuccess"));
  if (const auto tell = options.onDoneDeleteOrganization) tell(EquipmentPtr(equipment));
}

void EquipmentDetailPresenter::OpenBoosts() {
  const uint32_t limitBreak = equipment->User().limit_break();
  EquipmentBoostList boosts = EquipmentBoostUtil::FindRunning(equipment->Master().id());
  std::erase_if(boosts, [limitBreak](const EquipmentBoost& boost) { return boost.limit != limitBreak; });
  dialog = ui::Owned(EquipmentBoostDetailDialog::Open(boosts, limitBreak));
}

}  // namespace

rx::Disposable EquipmentDetail::Connect(EquipmentPtr equipment, Options options) const {
  auto presenter = std::make_shared<EquipmentDetailPresenter>(view, equipmentRuneRepository, std::move(equipment),
                                                              std::move(options));
  return rx::Disposable([presenter = std::move(presenter)]() mutable { presenter.reset(); });
}

}  // namespace items
