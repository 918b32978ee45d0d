#include "features/battle/hud/battle_ui_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/commands/potion/potion_menu_view.h"
#include "features/battle/hud/fading_view.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/menu_tween.h"
#include "features/battle/hud/notices/battle_adv_view.h"
#include "features/battle/hud/notices/intrude_message_view.h"
#include "features/battle/hud/notices/party_bonus_view.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/battle/hud/status/battle_player_profile_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/battle_arena_ui_view.h"
#include "features/battle/hud/sub_status/sub_status_boss_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/stage/screen/screen_fade_view.h"
#include "features/battle/stage/screen/screen_flash_view.h"
#include "features/battle/stage/variations/battle_field_gimick_status_view.h"
#include "features/battle/stage/variations/battle_hero_ui_view.h"
#include "features/battle/stage/variations/battle_treasure_ui_view.h"
#include "features/common/header/status/device_status.h"
#include "features/social/chat/simple_chat.h"
#include "ui/messages/general_message_view.h"

namespace battle {

using app::Term;
using engine::Task;

BattleUIView::BattleUIView() = default;
BattleUIView::~BattleUIView() = default;

void BattleUIView::Attached(bool isCopy) {
  if (!isCopy) Object().Add<engine::Canvas>();
}

void BattleUIView::Created() {
  // The first tween moves the option buttons.
  subscriptions << menuTweens[0]->ObserveSlide().Subscribe(
      [this](bool isEnter) { optionView->OnChangeSafeMode(!isEnter); });
  SkipMenuObjectsAnimation(false, true);
}

void BattleUIView::Started() {
  Run(intrudeMessageView->ShowRequests());
  for (uint8_t index = 0; index < playerStatusView->SlotCount(); ++index) {
    subscriptions << playerCommandViewController->ObserveSwitchReserved(index).Subscribe(
        [this, index](bool isReserved) { playerStatusView->Slot(index).SetSwitch(isReserved); });
  }
}

engine::RectTransform& BattleUIView::UiContainer() const { return engine::RectTransform::Of(Object()); }

void BattleUIView::UpdateGauges(float dt) {
  statusBossRootView->UpdateView(dt);
  for (const auto view : subStatusEnemyViews) view->UpdateView(dt);
}

void BattleUIView::BindBattleAround(const rx::Observable<bool>& isActive, std::function<void()> openDialog,
                                    std::function<void()> enterLowBatteryMode) {
  subscriptions << isActive.Subscribe([this](bool active) {
    battleAroundButton->Object().SetActive(active);
    lowBatteryButton->Object().SetActive(active);
  });
  subscriptions << battleAroundButton->ObserveClick().Subscribe([openDialog](auto) { openDialog(); });
  subscriptions << lowBatteryButton->ObserveClick().Subscribe([enterLowBatteryMode](auto) { enterLowBatteryMode(); });
}

void BattleUIView::SetLowBatteryMode(bool enable) { Object().GetOrAdd<engine::Canvas>().SetEnabled(!enable); }
void BattleUIView::ShowDeviceStatus() { deviceStatus->Object().SetActive(true); }
void BattleUIView::ShowChat() { simpleChat->Object().SetActive(true); }

void BattleUIView::ShowProfile(const BattleDeckData& deck) {
  if (!profile) profile = engine::Build<BattlePlayerProfileView>(&Object());
  profile->Show(deck);
}

Task<> BattleUIView::PlayMenuObjectsAnimation(bool isEnter, bool isForce) {
  if (isEnter == isEnterMenuObjectAnimation && !isForce) co_return;
  isEnterMenuObjectAnimation = isEnter;
  constexpr float kReadable = 0.3f;  // the close-up of a death begins right after the blow, whose number stays
  if (!isEnter) damageLabelList->Clear(kReadable);

  std::vector<Task<>> slides;
  for (const auto menu : menuTweens) slides.push_back(menu->PlayMenuTween(isEnter));
  co_await engine::WhenAll(std::move(slides));
}

void BattleUIView::SkipMenuObjectsAnimation(bool isEnter, bool isForce) {
  if (isEnter == isEnterMenuObjectAnimation && !isForce) return;
  isEnterMenuObjectAnimation = isEnter;
  for (const auto menu : menuTweens) menu->SkipMenuTween(isEnter);
}

void BattleUIView::HideMenu() {
  for (const auto menu : menuTweens) menu->SetActive(false);
  damageRankingView->SetActive(false);
}

Task<> BattleUIView::PlayArenaStart() { return PlayWaveBanner(Term("Battle/BannerArenaStart"), "heading"); }
Task<> BattleUIView::PlayStartWave() { return PlayWaveBanner(Term("Battle/BannerStartWave"), "heading"); }
Task<> BattleUIView::PlayNextWave() { return PlayWaveBanner(Term("Battle/BannerNextWave"), "heading"); }
Task<> BattleUIView::PlayStartEventWave() { return PlayWaveBanner(Term("Battle/BannerStartEventWave"), "good"); }
Task<> BattleUIView::PlayNextEventWave() { return PlayWaveBanner(Term("Battle/BannerNextEventWave"), "good"); }
Task<> BattleUIView::PlayStartRareWave() { return PlayWaveBanner(Term("Battle/BannerStartRareWave"), "rarityLr"); }
Task<> BattleUIView::PlayNextRareWave() { return PlayWaveBanner(Term("Battle/BannerNextRareWave"), "rarityLr"); }
Task<> BattleUIView::PlayVictory() { return PlayBanner(*victoryEffect, Term("Battle/BannerVictory"), "warning"); }

Task<> BattleUIView::PlayDefeat() {
  co_await PlayMenuObjectsAnimation(false);
  co_await engine::Seconds(1.3);
}

Task<> BattleUIView::PlayWaveBanner(std::string text, const char* color) {
  co_await PlayMenuObjectsAnimation(true);
  co_await PlayBanner(*waveBanner, std::move(text), color);
}

Task<> BattleUIView::PlayBanner(FadingText& banner, std::string text, const char* color) {
  banner.SetColor(engine::ThemeColor(color));
  banner.Show(std::move(text));
  co_await engine::Until([shown = engine::Weak(&banner)] { return !shown || !shown->IsShown(); });
}

}  // namespace battle
