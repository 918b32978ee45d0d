#include "features/battle/characters/presentation/character_status_binder.h"

#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/characters/presentation/character_tap_area.h"
#include "features/battle/flow/members/profile_broker.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/conditions/deck_condition_icon.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/sub_status_boss_view.h"
#include "features/battle/hud/sub_status/sub_status_enemy_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/state/rules/team_data.h"
#include "figures/presets/battle_settings.h"
#include "realtime/messages/profile.h"

namespace battle {
namespace {

using Owner = std::shared_ptr<rx::CompositeDisposable>;

// The binding ends when the character is released, or when the panel is set up for another deck.
template <class Panel>
Owner BindPanel(BattleCharacterController& controller, Panel& panel) {
  const auto owner = std::make_shared<rx::CompositeDisposable>();
  controller.GetModelDisposer() << [owner] { owner->Dispose(); };
  panel.Binding() << [owner] { owner->Dispose(); };
  return owner;
}

// Forwards streams to a view while both the binding and the view exist.
template <class View>
class ViewBinding {
 public:
  ViewBinding(Owner owner, View& view) : owner(std::move(owner)), view(view) {}

  template <class T, class Show>
  void On(const rx::Observable<T>& stream, Show show) const {
    *owner << stream.Subscribe([view = view, show](const T& value) {
      if (view) std::invoke(show, *view, value);
    });
  }
  template <class T, class Show>
  void On(const rx::Subject<T>& subject, Show show) const {
    On(subject.Observe(), show);
  }
  template <class End>
  void OnEnd(End end) const {
    *owner << [view = view, end] {
      if (view) std::invoke(end, *view);
    };
  }

 private:
  Owner owner;
  engine::Weak<View> view;
};

template <class View>
View& ViewAt(const engine::RefList<View>& views, int index, const BattleCharacterController& controller) {
  if (index >= 0 && index < static_cast<int>(views.size())) return *views[index];
  throw engine::ArgumentOutOfRange(engine::Format("Deck {0} needs status view {1}, but the battle screen has only {2}.",
                                                  controller.GetId(), index, views.size()),
                                   "index");
}

glm::vec2 SubStatusPosition(const glm::vec3& world, const engine::RectTransform& container) {
  const glm::vec2 ratio = figures::BattleSettings::Settings().subStatusScreenRangeRatio;
  const engine::Rect screen = container.Rect();
  return engine::Rect::Between(screen.Min() * ratio, screen.Max() * ratio)
      .Clamp(CameraManager::ConvertPositionWorldToScreenLocal(world, container));
}

template <class View>
void BindTapsAndConditions(BattleCharacterController& controller, const Owner& owner, View& view) {
  *owner << view.ObserveClick().Subscribe([&controller](auto) { controller.events.touched.OnNext({}); });

  const ViewBinding binding(owner, view);
  auto icons = std::make_shared<DeckConditionIcon>(*controller.Deck());
  binding.On(icons->ObserveChanged(),
             [icons = icons.get()](View& shown, auto) { shown.SetCondition(icons->IconDatas()); });
  binding.On(icons->ObservePopup(), &View::PopCondition);
  *owner << [icons = std::move(icons)]() mutable { icons.reset(); };
}

void BindBreakGauge(const ViewBinding<SubStatusViewEnemy>& binding, const BreakPoint& gauge) {
  binding.On(gauge.ObserveSubtruct(), [](auto& view, float ratio) { view.SetBreakPoint(ratio, false); });
  binding.On(gauge.ObserveAdd(), [](auto& view, float ratio) { view.SetBreakPoint(ratio, true); });
  binding.On(gauge.ObserveBreak(), [](auto& view, auto) { view.SetBreakState(true); });
  binding.On(gauge.ObserveReturnBreak(), [](auto& view, auto) { view.SetBreakState(false); });
  binding.On(gauge.currentRecoveryTime.Observe(), &SubStatusViewEnemy::SetCurrentRecoveryTime);
}

// A long press on the panel of another player shows their profile. The server is asked for it once.
void BindProfile(BattleCharacterController& controller, const Owner& owner, const PlayerStatusView& status,
                 BattleUIView& uiView) {
  BattleDeckData& deck = *controller.Deck();
  if (deck.IsPlayer() || deck.profile.IsNever()) return;

  const ViewBinding binding(owner, uiView);
  binding.On(MultiplayProfileBroker::ObserveProfile(), [&deck](auto& view, const auto& profile) {
    if (profile->id != deck.id) return;
    deck.profile.profile = profile;
    view.ShowProfile(deck);
  });
  binding.On(status.ObserveLongPress(), [&deck](auto& view, auto) {
    if (deck.profile.IsEmpty())
      MultiplayProfileBroker::RequestProfile(deck.id);
    else
      view.ShowProfile(deck);
  });
}

void BindSlot(BattleCharacterController& controller, const Owner& owner, const BattleCharacterCore& core,
              PlayerCharacterStatusView& slot, DamageReserveLabelListView& labels) {
  const BattleCharacterData& data = core.Data();
  const uint8_t index = data.deckIndex;
  if (core.Icon()) slot.SetCharacterIcon(core.Icon(), data.weapon.bgColor);
  slot.ShowCharacterIcon();

  const ViewBinding binding(owner, slot);
  binding.On(controller.Deck()->activeIndex.Observe().CombineLatest(controller.ObserveTargetSelected()),
             [index](auto& view, const auto& now) { view.EnableTargetIcon(now.first == index && now.second); });
  binding.On(data.hp.ObserveValueChanged(), [&data](auto& view, auto) { view.SetHp(data.hp); });
  binding.On(controller.events.bossTarget, [](auto& view, auto) { view.PlayBossTarget(); });
  binding.On(controller.events.reserveDamageLabel, [index, &labels](auto& view, const auto& label) {
    if (label.first == index) labels.Play(label.second, view.GetDamageLabelPosition());
  });
}

}  // namespace

CharacterStatusBinder::CharacterStatusBinder(BattleUIView& uiView, const CharacterSupplier& supplier,
                                             BossHateTargetPresenter& bossHate, BattleVariationOption option,
                                             bool isGvg)
    : uiView(uiView), supplier(supplier), bossHate(bossHate), option(option), isGvg(isGvg) {}

void CharacterStatusBinder::Bind(const ControllerPtr& controller) const {
  const BattleDeckData& deck = *controller->Deck();
  if (!deck.types.isAllyMember) return BindEnemy(*controller);
  BindToPlayerUI(*controller, StatusViewOf(*controller),
                 ViewAt(uiView.subStatusPlayerViews, deck.Index(), *controller));
}

// The local player has a separate panel, so the indices of the other allies are shifted.
PlayerStatusView& CharacterStatusBinder::StatusViewOf(const BattleCharacterController& ally) const {
  if (ally.IsPlayer()) return *uiView.playerStatusView;
  const int index = ally.Deck()->Index();
  const bool isAfterPlayer = BattleDeckData::IdToIndex(supplier.PlayerCharacterId()) <= index;
  return ViewAt(uiView.playerOthersStatusViews, isAfterPlayer ? index - 1 : index, ally);
}

// Returns the index of a boss among the bosses, or of another enemy among all enemies.
int CharacterStatusBinder::IndexInTeam(const BattleCharacterController& enemy) const {
  int index = 0;
  for (const DeckPtr& deck : supplier.GetTeam(TeamData::IdToTeamNo(enemy.GetId())).Decks()) {
    if (deck->id == enemy.GetId()) break;
    if (deck->IsBoss() || !enemy.Data().IsBoss()) ++index;
  }
  return index;
}

void CharacterStatusBinder::BindEnemy(BattleCharacterController& enemy) const {
  const int index = IndexInTeam(enemy);
  if (enemy.Data().IsBoss()) {
    BindDataToUI(enemy, uiView.statusBossRootView->Setup(index, enemy.Data()));
    bossHate.Bind(index, enemy);
  } else if (isGvg && !enemy.Deck()->IsMonster()) {
    // Opponents keep the panel of their own place when others come and go.
    BindDataToUI(enemy, ViewAt(uiView.subStatusEnemyDeckViews, enemy.Deck()->Index(), enemy).Setup(*enemy.Deck()));
  } else {
    BindDataToUI(enemy, ViewAt(uiView.subStatusEnemyViews, index, enemy).Setup(enemy.Data()));
  }
}

void CharacterStatusBinder::BindCharacterDataToUI(BattleCharacterController& controller, const Owner& owner,
                                                  SubStatusView& view) const {
  CharacterTapArea::Of(uiView.UiContainer().Object()).Add(controller.weak_from_this());
  const ViewBinding binding(owner, view);
  const auto showUnlessCutIn = [&controller](auto& shown, bool) {
    shown.SetActive(controller.IsInformationUiVisible() && !controller.IsPlayingSkillCutin());
  };
  binding.On(controller.ObserveInformationUiVisibilityChanged(), showUnlessCutIn);
  binding.On(controller.ObservePlayingSkillCutIn().Skip(1), showUnlessCutIn);
  binding.On(controller.ObserveTargetSelected(), &SubStatusView::EnableTargetIcon);
  binding.On(controller.ObserveStatusPosition(),
             [&container = uiView.UiContainer()](auto& shown, const glm::vec3& world) {
               shown.SetPosition(SubStatusPosition(world, container));
             });
  binding.On(controller.events.fateCount, &SubStatusView::PlayFateCount);
  binding.On(controller.events.statusMessage, &SubStatusView::SetStatusMessage);
  binding.OnEnd([](SubStatusView& shown) {
    shown.SetActive(false);
    shown.Dispose();
  });

  // Damage labels don't depend on the panel, which another opponent may take over.
  controller.GetModelDisposer() << controller.events.damageLabel.Observe().Subscribe(
      [&controller, labels = engine::Weak(*uiView.damageLabelList)](const DamageLabel& label) {
        const glm::vec3 spine = controller.GetLocation(figures::LocationType::EffectSpineCenter).Transform().Position();
        if (labels) labels->Play(label, spine, controller.ModelParent(), controller.CharacterSize());
      });
}

void CharacterStatusBinder::BindToPlayerUI(BattleCharacterController& controller, PlayerStatusView& status,
                                           SubStatusPlayerView& subStatus) const {
  status.Setup(*controller.Deck());
  subStatus.Setup(*controller.Deck());
  if (!controller.Options().isShowUI) return;

  const Owner floatingOwner = BindPanel(controller, subStatus);
  BindCharacterDataToUI(controller, floatingOwner, subStatus);
  const ViewBinding floating(floatingOwner, subStatus);
  floating.On(controller.events.passiveSkillMessage, &SubStatusPlayerView::PopPassiveSkillMessage);
  floating.On(controller.events.balloonMessage, &SubStatusPlayerView::SetBalloonMessage);

  status.SetActive(true);
  const Owner owner = BindPanel(controller, status);
  const ViewBinding panel(owner, status);
  panel.OnEnd([](PlayerStatusView& shown) { shown.SetActive(false); });
  panel.On(controller.events.passiveSkillNotification, [](auto& shown, const PassiveSkillNotice& notice) {
    shown.PopPassiveSkillNotification(notice.passiveId, notice.equipmentId);
  });
  BindTapsAndConditions(controller, owner, status);
  BindProfile(controller, owner, status, uiView);
  for (const auto& core : controller.Characters())
    BindSlot(controller, owner, *core, status.Slot(core->Data().deckIndex), *uiView.damageReserveLabelList);
}

void CharacterStatusBinder::BindDataToUI(BattleCharacterController& controller, SubStatusViewEnemy& view) const {
  if (!controller.Options().isShowUI) return;
  const Owner owner = BindPanel(controller, view);
  BindCharacterDataToUI(controller, owner, view);
  BindTapsAndConditions(controller, owner, view);

  const ViewBinding binding(owner, view);
  for (const CharacterPtr& data : controller.Deck()->characters) {
    binding.On(data->hp.ObserveValueChanged(),
               [&data = *data](auto& shown, auto) { shown.SetHp(data.deckIndex, data.hp); });
    if (data->HasBreakGauge()) BindBreakGauge(binding, data->breakPoint);
  }
  if (option.isHideEnamyNameInBattle)
    binding.On(controller.ObserveInBattleChanged(), &SubStatusViewEnemy::UpdateNameAlpha);
  binding.On(controller.ObserveSkillCastStart(), [](auto& shown, const CastSkill& cast) {
    shown.SetCastSkill(cast.data->name, cast.time, cast.data->isSubDamage, cast.data->castEffectType);
  });
  binding.On(controller.ObserveSkillCastExit(), [](auto& shown, auto) { shown.ResetCastSkill(); });
}

}  // namespace battle
