#include "features/items/blacksmith/blacksmith_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "audio/bgm_helper.h"
#include "engine/task/waits.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/items/blacksmith/menu/blacksmith_menu_presenter.h"
#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/results/equipment_result_view.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "proto/stored_character.pb.h"
#include "ui/buttons/help_button.h"
#include "ui/resident_view.h"
#include "ui/touch/screen_tap.h"

namespace items {

BlacksmithRootBehaviour::BlacksmithRootBehaviour() = default;
BlacksmithRootBehaviour::~BlacksmithRootBehaviour() = default;

engine::Task<> BlacksmithRootBehaviour::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(
      scene, *headerMenuView,
      {.title = app::Term("Blacksmith/Blacksmith"), .type = client::ContentType::CorpsManagement});

  arg = scene.GetOrMakeArg<scene::BlacksmithSceneParameter>();
  scene.SetArg(arg);
  SetBaseEquipmentId(arg->baseEquipmentId);
  SetBaseRuneId(arg->baseRuneId);
  possessionEquipment->Setup(TutorialOfScene(scene.Name()));

  const BlacksmithSceneType family = GetSceneType(arg->subTitle);
  menuPresenter = std::make_unique<BlacksmithMenuPresenter>(*menuView, family, baseEquipmentId);
  subscriptions << menuPresenter->ObserveSubTitleChanged().Subscribe([this](const auto* tab) { ShowTab(*tab); });
  // The operation ends with the scene, earlier than this object: no reply may resume it once its views are gone.
  scene.Subscriptions() << [self = engine::Weak(this)] {
    if (self) self->EndOperation();
  };
  {
    const rx::Guard listWaits = possessionEquipment->Model().SuspendUpdate();  // the icons are made in the next frame
    SetSubTitle(menuPresenter->ContainsSubTitle(arg->subTitle) ? arg->subTitle : GetNodeList(family).front().titleType);
    co_await engine::NextFrame();
  }
  co_await engine::NextFrame();             // the list is filled now
  ui::ResidentView<EquipmentResultView>();  // loads the result view while the screen is still masked
}

void BlacksmithRootBehaviour::SetBaseEquipmentId(uint64_t id) {
  arg->baseEquipmentId = FindUserEquipment(id) ? id : 0;
  baseEquipmentId = arg->baseEquipmentId;
}

void BlacksmithRootBehaviour::SetBaseRuneId(uint64_t id) {
  arg->baseRuneId = app::StoredContext::Instance().Get<proto::StoredRune>().contains(id) ? id : 0;
}

void BlacksmithRootBehaviour::SetSubTitle(SubTitleType menu) { menuPresenter->SetSubTitle(menu); }

void BlacksmithRootBehaviour::SetSubTitle(SubTitleType menu, uint64_t baseId) {
  if (!menuPresenter->ContainsSubTitle(menu)) return;
  menu == SubTitleType::RuneRarityUp ? SetBaseRuneId(baseId) : SetBaseEquipmentId(baseId);
  SetSubTitle(menu);
}

void BlacksmithRootBehaviour::ShowTab(const BlacksmithTab& tab) {
  if (arg->subTitle == SubTitleType::RuneRarityUp && tab.titleType != arg->subTitle) SetBaseRuneId(0);
  arg->subTitle = tab.titleType;
  // The tabs of the synthesis are named after the equipment, so the header names the operation.
  const bool isSynthesis = GetSceneType(tab.titleType) == BlacksmithSceneType::Synthetic;
  headerMenuView->SetSceneName(isSynthesis ? app::Term("SolicitSynthesisLabel") : tab.tabName);
  headerMenuView->HelpButton().SetFunctionalTutorialId(tab.tutorialId);
  Switch(tab.titleType);
}

// The list is closed too, since its offer and handlers point into the presenter.
void BlacksmithRootBehaviour::EndOperation() {
  operation.presenter.reset();
  possessionEquipment->Close();
}

void BlacksmithRootBehaviour::Switch(SubTitleType menu) {
  EndOperation();
  if (operation.view) operation.view->Destroy();
  operation = BuildOperation(menu, *this, *subRoot);
  if (operation.presenter) operation.presenter->Start();
}

PossessionEquipment& BlacksmithRootBehaviour::Possession() const { return *possessionEquipment; }

ui::ScreenTap& BlacksmithRootBehaviour::ScreenTap() const { return *screenTap; }

}  // namespace items
