// The root of the battle screen: it holds every view, slides the menus in and out and plays the banners. It is a canvas
// of its own: `Build<BattleUIView>()`.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class RectTransform;
}  // namespace engine

namespace ui {
class GeneralMessageView;
}

namespace common {
class DeviceStatus;
}

namespace social {
class SimpleChat;
}

namespace battle {

class AppearBossNameView;
class BattleAdvView;
class BattleArenaUIView;
class BattleBasicTimeLimitView;
class BattleFailureView;
class BattleFieldGimickStatusView;
class BattleHeroUIView;
class BattleOptionView;
class BattlePlayerProfileView;
class BattleStageInfoView;
class BattleTimeElapsedView;
class BattleTreasureUIView;
class DamageLabelListView;
class DamageRankingView;
class DamageReserveLabelListView;
class EntryStageNameView;
class FadingText;
class IntrudeMessageView;
class MenuTween;
class PartyBonusView;
class PlayerCommandViewController;
class PlayerStatusView;
class PossessionView;
class PotionMenuViewController;
class ScreenFadeView;
class ScreenFlashView;
class StatusBossRootView;
class SubStatusEnemyDeckView;
class SubStatusEnemyView;
class SubStatusPlayerView;

class BattleUIView : public engine::Component {
 public:
  BattleUIView();
  ~BattleUIView() override;

  // The whole screen with its origin in the middle: the space of the sub-status views' positions.
  engine::RectTransform& UiContainer() const;

  battle::PlayerStatusView& PlayerStatusView() const;
  // For a party of eight.
  const engine::RefList<battle::PlayerStatusView>& PlayerOthersStatusViews() const { return playerOthersStatusViews; }
  const engine::RefList<SubStatusPlayerView>& SubStatusPlayerViews() const { return subStatusPlayerViews; }
  const engine::RefList<SubStatusEnemyView>& SubStatusEnemyViews() const { return subStatusEnemyViews; }
  const engine::RefList<SubStatusEnemyDeckView>& SubStatusEnemyDeckViews() const { return subStatusEnemyDeckViews; }
  battle::StatusBossRootView& StatusBossRootView() const;
  battle::BattlePlayerProfileView& BattlePlayerProfileView() const;

  battle::PlayerCommandViewController& PlayerCommandViewController() const;
  battle::PotionMenuViewController& PotionMenuViewController() const;
  battle::PossessionView& PossessionView() const;
  DamageLabelListView& DamageLabelList() const;
  DamageReserveLabelListView& DamageReserveLabelList() const;
  ScreenFadeView& ScreenFade() const;
  ScreenFlashView& ScreenFlash() const;
  BattleBasicTimeLimitView& BattleTimeLimitView() const;
  battle::BattleTimeElapsedView& BattleTimeElapsedView() const;
  battle::BattleHeroUIView& BattleHeroUIView() const;
  battle::BattleTreasureUIView& BattleTreasureUIView() const;
  battle::BattleFieldGimickStatusView& BattleFieldGimickStatusView() const;
  battle::BattleArenaUIView& BattleArenaUIView() const;

  BattleOptionView& OptionView() const;
  BattleStageInfoView& StageInfo() const;
  battle::BattleFailureView& BattleFailureView() const;
  BattleAdvView& BattleAdv() const;
  EntryStageNameView& EntryStageName() const;
  AppearBossNameView& AppearBossName() const;
  battle::PartyBonusView& PartyBonusView() const;
  ui::GeneralMessageView& WaitForOtherPlayers() const;
  battle::IntrudeMessageView& IntrudeMessageView() const;
  battle::DamageRankingView& DamageRankingView() const;

  // Advances the cast and break gauges by battle-logic seconds.
  void UpdateGauges(float dt);

  // Shows the two buttons of a repeat battle while `isActive` holds. Without this call they stay hidden.
  void BindBattleAround(const rx::Observable<bool>& isActive, std::function<void()> openDialog,
                        std::function<void()> enterLowBatteryMode);
  void SetLowBatteryMode(bool enable);

  // Hidden until then.
  void ShowDeviceStatus();
  void ShowChat();

  // A request for the state that the menus are in already is ignored, unless forced.
  engine::Task<> PlayMenuObjectsAnimation(bool isEnter, bool isForce = false);
  void SkipMenuObjectsAnimation(bool isEnter, bool isForce = false);
  void HideMenu();

  // The menus slide in, then the banner plays.
  engine::Task<> PlayArenaStart();
  engine::Task<> PlayStartWave();
  engine::Task<> PlayNextWave();
  engine::Task<> PlayStartEventWave();
  engine::Task<> PlayNextEventWave();
  engine::Task<> PlayStartRareWave();
  engine::Task<> PlayNextRareWave();

  engine::Task<> PlayVictory();  // leaves the menus as they are
  engine::Task<> PlayDefeat();

 private:
  void Attached(bool isCopy) override;
  void Created() override;
  void Started() override;
  engine::Task<> PlayWaveBanner(std::string text, const char* color);
  engine::Task<> PlayBanner(FadingText& banner, std::string text, const char* color);

  engine::RefList<MenuTween> menuTweens;
  engine::Ref<FadingText> waveBanner;
  engine::Ref<FadingText> victoryEffect;
  engine::Ref<battle::PlayerStatusView> playerStatusView;
  engine::RefList<battle::PlayerStatusView> playerOthersStatusViews;
  engine::RefList<SubStatusPlayerView> subStatusPlayerViews;
  engine::RefList<SubStatusEnemyView> subStatusEnemyViews;
  engine::RefList<SubStatusEnemyDeckView> subStatusEnemyDeckViews;
  engine::Ref<battle::StatusBossRootView> statusBossRootView;
  engine::Ref<BattleOptionView> optionView;
  engine::Ref<BattleStageInfoView> stageInfo;
  engine::Ref<BattleAdvView> battleAdvView;
  engine::Ref<EntryStageNameView> entryStageNameView;
  engine::Ref<AppearBossNameView> appearBossNameView;
  engine::Ref<battle::BattleFailureView> battleFailureView;
  engine::Ref<engine::Button> battleAroundButton;
  engine::Ref<engine::Button> lowBatteryButton;
  engine::Ref<battle::PartyBonusView> partyBonusView;
  engine::Ref<ui::GeneralMessageView> waitForOtherPlayers;
  engine::Ref<battle::IntrudeMessageView> intrudeMessageView;
  engine::Ref<battle::DamageRankingView> damageRankingView;
  engine::Ref<battle::BattlePlayerProfileView> battlePlayerProfileView;
  engine::Ref<battle::PlayerCommandViewController> playerCommandViewController;
  engine::Ref<battle::PotionMenuViewController> potionMenuViewController;
  engine::Ref<battle::PossessionView> possessionView;
  engine::Ref<DamageLabelListView> damageLabelList;
  engine::Ref<DamageReserveLabelListView> damageReserveLabelList;
  engine::Ref<ScreenFadeView> screenFade;
  engine::Ref<ScreenFlashView> screenFlash;
  engine::Ref<common::DeviceStatus> deviceStatus;
  engine::Ref<social::SimpleChat> simpleChat;
  engine::Ref<BattleBasicTimeLimitView> battleTimeLimitView;
  engine::Ref<battle::BattleTimeElapsedView> battleTimeElapsedView;
  engine::Ref<battle::BattleHeroUIView> battleHeroUIView;
  engine::Ref<battle::BattleTreasureUIView> battleTreasureUIView;
  engine::Ref<battle::BattleFieldGimickStatusView> battleFieldGimickStatusView;
  engine::Ref<battle::BattleArenaUIView> battleArenaUIView;
  bool isEnterMenuObjectAnimation = false;
};

}  // namespace battle
