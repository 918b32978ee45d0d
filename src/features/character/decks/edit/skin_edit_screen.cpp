#include "features/character/decks/edit/skin_edit_screen.h"

#include "audio/se_helper.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/stylish_position.h"
#include "features/items/equipment/sort_dialog.h"
#include "figures/composers/create_character_data.h"
#include "ui/alerts/alert_dialog.h"

namespace character {
namespace {

struct SkinTab {
  SkinPosition position;
  app::LocalizedFormatString title, whenEmpty;
};

const std::array<SkinTab, 5>& SkinTabs() {
  using app::Term;
  using enum figures::StylishFlag::Position;
  static const std::array<SkinTab, 5> tabs{
      {{Costume, Term("EquipmentCostume"), {}},
       {Head, Term("EquipmentStylishHead"), Term("Deck/SkinEmptyStylishHead")},
       {Body, Term("EquipmentStylishBody"), Term("Deck/SkinEmptyStylishBody")},
       {Weapon, Term("EquipmentStylishWeapon"), Term("Deck/SkinEmptyStylishWeapon")},
       {Device, Term("EquipmentStylishDevice"), Term("Deck/SkinEmptyStylishDevice")}}};
  return tabs;
}

// The index of the position's tab.
size_t IndexOf(SkinPosition position) {
  return std::ranges::find(SkinTabs(), position, &SkinTab::position) - SkinTabs().begin();
}

}  // namespace

void SkinEditView::SetDeckLine(const SkinDeckLine& line) {
  for (const SkinPosition position : figures::StylishFlag::Positions) {
    const auto& worn = *line.GetEquipment(position);
    iconViews[static_cast<size_t>(position)]->SetEquipment(worn);
    hiddenMarks[static_cast<size_t>(position)]->SetActive(worn.HasValue() && !line.IsShown(position));
  }
}

void SkinEditView::SetActivePosition(SkinPosition active) {
  for (const SkinPosition position : figures::StylishFlag::Positions)
    iconViews[static_cast<size_t>(position)]->Activate(position == active);
}

rx::Observable<SkinPosition> SkinEditView::ObserveEditFlagClicked() const {
  rx::Observable<SkinPosition> clicks;
  for (const SkinPosition position : figures::StylishFlag::Positions) {
    const auto& icon = *iconViews[static_cast<size_t>(position)];
    clicks = clicks.Merge(icon.ObserveCheckClicked().Select([position](auto) { return position; }));
  }
  return clicks;
}

SkinEditController::SkinEditController(SkinEditView& view, const DeckEditContext& context, int lineIndex)
    : view(view),
      context(context),
      editor(context.decks, lineIndex),
      tabs(view.Tabs()),
      icons(view.List(), context.states) {
  SetUpTabs();
  icons.SetMarker([this](const items::LightweightEquipment& piece) {
    return EquipmentMarks{.isRemovable = editor.IsWorn(piece), .isInteractable = editor.CanEquip(piece)};
  });
  subscriptions << context.decks.ObserveJobDeckChanged().Subscribe([this](const auto&) { ShowLine(); });
  subscriptions << tabs.ObserveTabChanged()
                       .AsUnit()
                       .CombineLatest(context.owned.ObserveEquipments())
                       .Subscribe([this](const auto&) { ShowCandidates(); });
  icons.SetOnLongPressed([this](const auto& piece) { OpenDetail(piece); });
  subscriptions << view.ObserveSortClicked().Subscribe([this](auto) { OpenSort(); });
  RunOn(icons.ObserveSelected(), [this](const items::EquipmentPtr& piece) { return EditAsync(piece); });
  RunOn(view.ObserveEditFlagClicked(), [this](SkinPosition position) { return EditFlagAsync(position); });
  RunOn(view.ObserveResetClicked(), [this] { return ResetAsync(); });
}

SkinEditController::~SkinEditController() {
  if (view) view->Avatar().ClearAvatar();
}

void SkinEditController::SetUpTabs() {
  std::vector<ui::TabNodePtr> nodes;
  for (const SkinTab& tab : SkinTabs()) {
    nodes.push_back(tabs.CreateTabNode(tab.position, tab.title));
    nodes.back()->quantity = static_cast<uint32_t>(editor.Candidates(tab.position).size());
  }
  tabs.Setup(nodes);
}

void SkinEditController::ShowLine() {
  view->SetDeckLine(editor.Line());
  if (!editor.Front()->HasValue()) return view->Avatar().ClearAvatar();
  view->Avatar().LoadAvatar(
      figures::CreateCharacterData::ForAvatar(figures::AvatarEquipment::CreateFromMasterEquipment(editor.Outfit())));
}

void SkinEditController::ShowCandidates() {
  const SkinPosition position = tabs.Selected();
  const auto category = items::ToEquipmentCategory(position);
  view->SetActivePosition(position);
  view->List().SetEmptyMessage(SkinTabs()[IndexOf(position)].whenEmpty);
  const bool isOtherList = std::exchange(listed, position) != position;
  icons.SetList(
      items::EquipmentSort::Sort(editor.Candidates(position), category,
                                 sorts.GetSortCondition(items::ToInventoryCategory(category)), context.states),
      isOtherList);
}

void SkinEditController::OpenDetail(const items::EquipmentPtr& piece) {
  audio::SeHelper::Ok();
  dialog = ui::Owned(items::EquipmentDetailDialog().Open(
      piece,
      {.editable = true, .enableMenu = true, .isForceHideDeleteOrganization = piece->Id() == editor.Front()->Id()}));
}

void SkinEditController::OpenSort() {
  const auto category = items::ToEquipmentCategory(tabs.Selected());
  const auto key = items::ToInventoryCategory(category);
  dialog = ui::Owned(items::SortDialog::Open(sorts.GetSortCondition(key),
                                             items::EquipmentSort::GetValidSortConditions(category),
                                             [this, key](items::SortChoice choice) {
                                               sorts.SetSortCondition(key, choice);
                                               ShowCandidates();
                                             }));
}

engine::Task<> SkinEditController::EditAsync(items::EquipmentPtr piece) {
  audio::SeHelper::Select();
  return ApplyDeckEdit(editor.Edit(piece));
}

// Shows or hides the skin of a position. An empty position opens its tab.
engine::Task<> SkinEditController::EditFlagAsync(SkinPosition position) {
  if (editor.Line().GetEquipment(position)->HasValue()) return ApplyDeckEdit(editor.EditFlag(position));
  tabs.SelectAt(IndexOf(position));
  return engine::Finished();
}

engine::Task<> SkinEditController::ResetAsync() {
  if (editor.Reset().record && !co_await ui::Confirm(app::Term("Deck/AlertResetSkin"))) co_return;
  co_await ApplyDeckEdit(editor.Reset());
}

}  // namespace character
