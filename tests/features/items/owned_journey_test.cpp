// The models of owned things over the sample world. A missing row or text is a logged error, which fails the test.

#include "app/stored_data/job_deck_queries.h"
#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/decks/rules/main_deck.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "features/economy/passes/rules/advertisement.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/master_equipment.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/requests/extend_storage.h"
#include "features/items/inventory/rules/fragment_exchanges.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/item_inventory.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "master/master_repository.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/reward.pb.h"
#include "support/journey_test.h"

namespace items {
namespace {

struct OwnedJourney : support::JourneyTest {
  // Logging in here fills the stored data before a test body builds its models on it.
  OwnedJourney() { LogIn(); }

  // The instance the app itself uses, so models built on it see the effects of requests sent later
  // in the test.
  const app::StoredContext& Client() const { return app::StoredContext::Instance(); }
};

// Compares models that derive the same facts in different ways, over all that the sample player
// owns. It relies on the sample data being varied enough, for example on there being weapons of
// unequal power.
TEST_F(OwnedJourney, SamplePlayersBelongingsCanAllBeShown) {
  const LightweightEquipmentRepository owned(Client());
  const character::DeckEquipmentStateProvider worn(Client());
  for (const auto& piece : owned.GetEquipments()) {
    // The rarity is taken from the player's record and not from the master row, because it belongs
    // to the owned piece and the look-up depends on it.
    const auto rarity = static_cast<proto::Rarity::Enum>(piece->User().rarity());
    EXPECT_NE(MasterEquipmentRepository::Find(piece->Master().id(), proto::Gender::Female, rarity).name, "");
    EXPECT_LE(piece->User().level(), LevelMax(piece->User())) << piece->Id();
  }
  const auto weapon = proto::EquipmentGroupCategory::Weapon;
  const auto weapons =
      EquipmentSort::Sort(owned.GetEquipments(weapon), weapon, {.condition = SortCondition::Power}, worn);
  // The default order is descending. Both calls need a list that isn't empty, and the strict
  // comparison needs at least two different powers.
  EXPECT_GT(weapons.front()->Power(), weapons.back()->Power());

  // The deck and the equipment states are worked out separately from the same stored data, so each
  // line's front piece must be reported as worn in the main deck.
  const character::MainDeck deck(app::CurrentJobDeck(Client()), owned);
  for (const auto& line : deck.Lines())
    EXPECT_EQ(worn.GetEquipmentState(line.Front()->Id()), EquipmentState::EquippedAsMain);

  const ItemRepository items(Client());
  const LightweightRuneRepository runes(Client());
  // The bag only keeps a count, while the other two models build the stacks themselves; the totals
  // must agree. Equipped runes are left out with `false` because they take no slot. Used() is
  // signed, as a bag can be counted against fewer slots than it fills, so it is cast for the
  // comparison.
  EXPECT_EQ(size_t(LightweightInventory(Client()).Bag().Used()),
            ItemInventory(items).GetItemList().size() + StackedRuneInventory(runes, false).GetStackedRuneList().size());

  character::JobSkillRepository boards(Client());
  for (const auto& job : character::PlayerJob::GetAllJobs()) {
    EXPECT_NE(boards.Find(job.JobId()).BeginId(), 0u);
    EXPECT_GE(job.RemainingJobPoint(), 0) << job.Name();
  }
  EXPECT_TRUE(FragmentExchangeRepository::FindByFragmentItemId(4001));
  EXPECT_TRUE(economy::AdvertisementRepository::CreateByType(proto::AdvertisingType::Gacha).IsValid());
}

TEST_F(OwnedJourney, SampleRewardsHaveNamesAndIcons) {
  // Goes through all reward groups of the master tables and not just those the player has met, and
  // names the group's id when one of its rewards fails.
  for (const auto* row : master::MasterRepository::Get<pmaster::RewardGroup>()) {
    for (const auto& bonus : common::BonusFactory::CreateList(*row)) {
      EXPECT_NE(bonus.Name(), "") << row->id();
      EXPECT_TRUE(bonus.AssetPath().bundlePath) << row->id();
      // Both log missing master rows and pictures.
      bonus.Description();
      bonus.BackgroundColor();
    }
  }
}

// The preview is worked out by the client and the new state comes with the reply, so this catches
// the two drifting apart. Capacity and orbs are read before the request, because both models
// follow the stored data and would already show the result afterwards.
TEST_F(OwnedJourney, StorageExpansionMatchesItsPreview) {
  const LightweightInventory inventory(Client());
  const common::OrbQuantitiesByStoredContext orbs(Client());
  const auto& storage = inventory.Character();
  const uint32_t before = storage.Capacity();
  const auto preview = common::OrbPaymentSimulation::Simulate(orbs.GetOrbQuantity(), 62 * storage.ExpansionCost());
  // 62 steps must cost enough to reach the blue orbs. Otherwise the test would pass without
  // checking how a payment is split, so it stops here if the sample balance changes.
  ASSERT_GT(preview.Difference().blue, 0u);

  Await(ExtendAsync(storage, 62));
  EXPECT_EQ(storage.Capacity(), before + 62 * storage.ExpansionCount());
  // Compares the quantities left as one value, so the split between the kinds of orbs has to match
  // too.
  EXPECT_EQ(orbs.GetOrbQuantity(), preview.quantityAtAfter);
}

}  // namespace

}  // namespace items
