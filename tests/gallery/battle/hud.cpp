/*
 * Fills the battle HUD with made-up decks and takes pictures of it in a raid, in a party of eight
 * and in an arena-like fight with notices, and of the failure view and the profile card. No battle
 * runs: HudDeck builds the data, each view gets it through Setup, and HudConditions changes the
 * deck before its icons are handed over. Views are set up before they are moved, given conditions
 * or made to show messages. Where notices are short-lived, the loop's time is stopped for the
 * picture and then started again.
 */
#include "app/text/localized_format_string.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/sample_commands.h"
#include "features/battle/flow/rules/continue_model.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/conditions/deck_condition_icon.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/notices/battle_adv_view.h"
#include "features/battle/hud/notices/intrude_message_view.h"
#include "features/battle/hud/notices/stage_name_views.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/ranking/damage_ranking_view.h"
#include "features/battle/hud/status/battle_player_profile_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/hud/sub_status/battle_arena_ui_view.h"
#include "features/battle/hud/sub_status/sub_status_boss_view.h"
#include "features/battle/hud/sub_status/sub_status_player_view.h"
#include "features/battle/stage/clock/battle_time_views.h"
#include "features/battle/state/rules/stage/battle_adv_data.h"
#include "gallery/gallery.h"
#include "master/look_up.h"
#include "pmaster/all.pb.h"
#include "pmaster/equipment.pb.h"
#include "realtime/messages/profile.h"
#include "realtime/messages/raid_stats_response.h"
#include "ui/messages/general_message_view.h"

using namespace battle;

namespace {

// Makes one character per name, all with the same HP. The position in the list gives the deck
// index, the job (1, 2, 3) and the awakening level (0, 4, 8), so members of a deck look different
// from each other.
DeckPtr HudDeck(int16_t id, DeckTypes types, std::vector<std::string> names, int32_t hp, int32_t maxHp) {
  std::vector<CharacterPtr> characters;
  for (const auto& name : names) {
    const auto index = static_cast<uint8_t>(characters.size());
    CharacterDefinition definition{
        .id = id, .deckIndex = index, .characterName = name, .level = 32, .jobId = 1u + index};
    definition.types.race = types.isAllyMember ? proto::Race::Human : proto::Race::Beast;
    // Whole division gives the 30000 HP boss 3 splits and the decks with 100 HP none.
    definition.hpSplit = static_cast<uint32_t>(maxHp / 10000);
    definition.awakeningLevel = 4u * index;
    characters.push_back(
        std::make_shared<BattleCharacterData>(definition, hp, maxHp, realtime::messages::BreakInfo{30, 50, 10, 0}));
  }
  return std::make_shared<BattleDeckData>(id, 0, characters, types);
}

// Puts a buff, an accumulated debuff and an ailment on the deck's active character and returns the
// resulting icons. The deck is const, but its character is shared and really changes, so views
// bound to the same deck see the statuses as well.
std::vector<ConditionIconData> HudConditions(const BattleDeckData& deck) {
  // Made before the statuses are applied and read after them, so the icons reflect the changes in
  // between.
  const DeckConditionIcon icons(deck);
  auto& character = deck.ActiveCharacter();
  character.buff.Update(proto::TargetParam::PhyAtk, 2);
  character.accumDebuff.Update({proto::TargetParam::PhyDef, 1}, 3);
  character.ailment.Reserve(std::make_shared<const AilmentData>("Poison", proto::StatusAilment::Poison), 3);
  return icons.IconDatas();
}

}  // namespace

TEST_F(Gallery, BattleHudOfARaid) {
  const auto own = HudDeck(1, {.isAllyMember = true, .isPlayer = true}, {"Mira", "Ordwin", "Selka"}, 70, 100);
  const auto other = HudDeck(2, {.isAllyMember = true}, {"Tam", "Ilse"}, 40, 100);
  const auto wolf = HudDeck(1001, {}, {"Grey wolf"}, 55, 100);
  const auto boss = HudDeck(1002, {}, {"Ember drake"}, 17400, 30000);
  auto& hud = Show<BattleUIView>(R"({ "@at": "Fill" })");
  hud.ShowDeviceStatus();
  hud.ShowChat();
  hud.stageInfo->Initialize({"The old mill road", ""}, rx::ReactiveProperty<int>(2), 3);
  hud.optionView->ChangeAuto(AutoMode::FullAutoSwitchOn);
  hud.optionView->ChangeHighSpeed(HighSpeed::Middle);
  hud.damageRankingView->UpdateRanking({{"Tam", 1, 120400, false}, {"Mira", 2, 98000, true}});

  hud.playerStatusView->Setup(*own).SetActive(true);
  hud.playerStatusView->SetCondition(HudConditions(*own));
  // One deck fills three places; the views only read from it, so sharing is enough for a picture.
  for (size_t i = 0; i < 3; ++i) hud.playerOthersStatusViews[i]->Setup(*other).SetActive(true);
  // This and the hate target are set after Setup, so they show only if the views follow later
  // changes to the deck.
  other->isAI = true;
  own->recieveTarge.SetBossHateTarget(0, true);

  const DeckPtr commands = CommandDeck();
  const auto icons = SkillIconLoader::LoadPlayerCharacters(commands->characters);
  // The bar is initialized with the loaded icons, so loading has to be over by then.
  player.WaitUntil([&] { return icons.IsDone(); }, "the icons");
  hud.playerCommandViewController->Initialize(commands, icons.Get());

  auto& plate = hud.subStatusPlayerViews[0]->Setup(*own);
  plate.SetActive(true);
  plate.SetPosition({-250, -50});
  auto& enemy = hud.subStatusEnemyViews[0]->Setup(wolf->ActiveCharacter());
  enemy.SetActive(true);
  enemy.SetPosition({300, 0});
  enemy.EnableTargetIcon(true);
  enemy.SetCondition(HudConditions(*wolf));
  // The boss has a bar of its own at the root of the HUD, so unlike the plates of the player and
  // the wolf it gets no position.
  auto& bar = hud.statusBossRootView->Setup(0, boss->ActiveCharacter());
  bar.SetActive(true);
  bar.SetCondition(HudConditions(*boss));
  bar.SetCastSkill("Cinder breath", 4, true, figures::CastEffectType::EnemyMagicL);
  // Comes after the Setup calls, because the gauges need their characters before they can be
  // brought up to date.
  hud.UpdateGauges(2.5f);

  // The entrance is started but not awaited here; the picture is taken right after it begins.
  const auto entering = hud.PlayMenuObjectsAnimation(true);
  Look();
  hud.appearBossNameView->Play("Ember drake");
  Look("bossName");
}

TEST_F(Gallery, BattleHudOfAPartyOfEight) {
  const auto own = HudDeck(1, {.isAllyMember = true, .isPlayer = true}, {"Mira", "Ordwin", "Selka"}, 70, 100);
  const auto other = HudDeck(2, {.isAllyMember = true}, {"Tam", "Ilse", "Bram"}, 40, 100);
  auto& hud = Show<BattleUIView>(R"({ "@at": "Fill" })");
  // Skips the entrance that the raid test plays, so the menu is in place from the start.
  hud.SkipMenuObjectsAnimation(true);
  hud.ShowDeviceStatus();
  hud.ShowChat();
  hud.stageInfo->Initialize({"The old mill road", ""}, rx::ReactiveProperty<int>(2), 3);
  hud.battleTimeLimitView->SetActive(true);
  hud.playerStatusView->Setup(*own).SetActive(true);
  hud.playerStatusView->SetCondition(HudConditions(*own));
  // Fills every place for other players, where the raid test fills just the first three.
  for (const auto view : hud.playerOthersStatusViews) view->Setup(*other).SetActive(true);
  hud.waitForOtherPlayers->Show();
  // Going through SemiAuto first makes the view change from one automatic mode to another; it ends
  // on FullAutoSwitchOn.
  for (const auto mode : {AutoMode::SemiAuto, AutoMode::FullAutoSwitchOn}) hud.optionView->ChangeAuto(mode);
  player.Wait(0.5);
  Look();
}

TEST_F(Gallery, BattleFailure) {
  auto& view = Show<BattleFailureView>();
  const ContinueModel model({.continueFlag = 1, .continueCount = 2}, 50);
  view.Setup();
  // The buttons are given their model and made interactable before ShowContinue brings them up.
  view.ContinueButtons().Setup(model);
  view.ContinueButtons().SetInteractable(true);
  view.SetAdvice(app::Term("Battle/AdviceSwitch"));
  view.ShowContinue();
  Look("continue");
  // The same view goes on from continue to retry and then to lose, so each picture also shows
  // whether the state before it was cleared away.
  view.ShowRetry(100);
  Look("retry");
  view.ShowLose(false);
  Look("lose");
}

TEST_F(Gallery, BattleHudNotices) {
  const auto own = HudDeck(1, {.isAllyMember = true, .isPlayer = true, .isActor = true}, {"Mira", "Ordwin"}, 70, 100);
  // The rival is not an ally member, so HudDeck makes its characters beasts in spite of their
  // names.
  const auto rival = HudDeck(1001, {.isActor = true}, {"Tam", "Ilse", "Selka"}, 40, 100);
  auto& hud = Show<BattleUIView>(R"({ "@at": "Fill" })");
  hud.SkipMenuObjectsAnimation(true);
  hud.ShowDeviceStatus();
  hud.ShowChat();
  hud.optionView->ChangeAuto(AutoMode::SemiAuto);
  hud.optionView->SetActiveHighSpeed(false);
  hud.playerStatusView->Setup(*own).SetActive(true);
  hud.battleArenaUIView->SetActive(true);
  hud.battleArenaUIView->EnemyStatusView().Setup(*rival).SetActive(true);
  auto& plate = hud.subStatusPlayerViews[0]->Setup(*own);
  plate.SetActive(true);
  plate.SetPosition({-450, -100});
  // This plate takes a whole deck, while the enemy plate in the raid test takes a single
  // character.
  auto& deckPlate = hud.subStatusEnemyDeckViews[0]->Setup(*rival);
  deckPlate.SetActive(true);
  deckPlate.SetPosition({450, -150});

  // The icons are popped one by one as notices here, not set together as a lasting row of
  // conditions.
  for (const auto& icon : HudConditions(*own)) hud.playerStatusView->PopCondition(icon);
  hud.playerStatusView->PopPassiveSkillNotification(10401, 10001);
  plate.SetStatusMessage("Twin cut Lv 3");
  plate.PopPassiveSkillMessage("Counter stance");
  plate.SetBalloonMessage("I'll take the archer!");
  deckPlate.PlayFateCount(4);
  hud.intrudeMessageView->Request({"Bram", 4, "Knight", 28});
  // Half a second lets the notices come in; stopping time then keeps them all on screen for one
  // picture.
  player.Wait(0.5);
  loop.SetTimeScale(0);
  Look();

  loop.SetTimeScale(1);
  // Gives the earlier notices time to pass before the dialogue and the victory begin.
  player.Wait(4);
  pmaster::PopupScenario row;
  row.set_text_word(master::Find<pmaster::Equipment>(10001)->text_name());  // any text
  BattleAdvDialogueData line(row, "Mira");
  // Replaces the text the row led to. The row still needs a valid text word, since the line is
  // built from it first.
  line.word = "Stay close. Something is moving in the reeds.";
  const auto talk = hud.battleAdvView->Play(line, nullptr);
  const auto victory = hud.PlayVictory();
  player.Wait(0.5);
  loop.SetTimeScale(0);
  Look("victory");
  loop.SetTimeScale(1);
  // Both animations are played to their end, so neither is still running when the row, the line
  // and the HUD go away.
  player.WaitUntil([&] { return talk.IsDone() && victory.IsDone(); });
}

TEST_F(Gallery, BattleHudProfile) {
  const auto other = HudDeck(2, {.isAllyMember = true, .isActor = true}, {"Tam", "Ilse"}, 40, 100);
  other->profile = {4, 12,
                    std::make_shared<realtime::messages::Profile>(realtime::messages::Profile{
                        2, 4, 12, 12, 18400, {{0, {{1, 10001, 3, 20}, {2, 10002, 3, 8}}}, {1, {{1, 10003, 4, 31}}}}})};
  auto& card = Show<BattlePlayerProfileView>();
  // While enabled, the card hides itself as soon as it finds no touch. Switching it off keeps it
  // visible for the picture.
  card.SetEnabled(false);  // no finger is down
  card.Show(*other);
  Look();
  // Enabled again, the card gets a few frames in which it notices the missing touch and
  // deactivates its object.
  card.SetEnabled(true);
  player.Wait(0.1);
  EXPECT_FALSE(card.Object().IsActive());
}
