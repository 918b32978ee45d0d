/*
 * Takes pictures of the player's battle controls: the command bar, the potion menu and the
 * possession view. The first two draw on the sample CommandDeck, and state is set on its models
 * rather than on the views.
 */
#include "features/battle/commands/buttons/command_messages.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/commands/potion/potion_menu_view.h"
#include "features/battle/commands/sample_commands.h"
#include "gallery/gallery.h"

using namespace battle;

TEST_F(Gallery, BattleCommands) {
  const DeckPtr deck = CommandDeck();
  auto& bar = Show<PlayerCommandViewController>(R"({ "@at": "LowerCenter", "@margin": "medium" })");
  const auto icons = SkillIconLoader::LoadPlayerCharacters(deck->characters);
  // Initialize takes the finished icons, so loading has to end first; the deck's three characters
  // give three entries.
  player.WaitUntil([&] { return icons.IsDone(); });
  ASSERT_EQ(icons.Get().size(), 3u);
  bar.Initialize(deck, icons.Get());

  auto& front = deck->ActiveCharacter();
  // One picture covers several states: skill 11 cooling and 12 reserved on the front character, a
  // switch being executed on the second, and skill 11 sealed by two flags at once on the third.
  front.FindSkillCommand(11)->Cool(10, 4);
  front.reserveCommandList.Add(*front.FindSkillCommand(12));
  deck->characters[1]->switchCommand.state = CommandState::Execute;
  deck->characters[2]->FindSkillCommand(11)->Seal(SealFlag::T1 | SealFlag::T2);
  bar.ShowCancelMessage("Not enough MP.");
  auto& description = engine::Part<SkillDescriptionView>(bar, "characterCommands/0/skillDescriptionView");
  description.SetDescription("Twin cut", "Strikes one enemy twice for 180% physical damage.");
  description.Show();
  Look();
}

TEST_F(Gallery, BattlePotionMenu) {
  const DeckPtr deck = CommandDeck();
  PotionMenuModel model(deck->commandDataPotions.front().package);
  rx::CompositeDisposable bindings;
  Show<PotionMenuViewController>().GetPotionMenuView(PotionType::Hp).Setup(model, bindings);
  // The view is set up on the model beforehand, so opening the model is enough to open the menu.
  model.Open();
  Look();
}

TEST_F(Gallery, BattlePossession) {
  auto& view = Show<PossessionView>(R"({ "@at": "MiddleCenter" })");
  view.Show();
  view.OnPossessionSync(std::array{PossessionType::PossessionA, PossessionType::None, PossessionType::PossessionC});
  Look();
}
