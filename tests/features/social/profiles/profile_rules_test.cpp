#include "engine/text/localization.h"
#include "features/character/stats/stats_test.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/social/profiles/player_achievement_dialog.h"
#include "features/social/profiles/requests/favorite_equipment.h"
#include "features/social/profiles/rules/profile_equipment.h"
#include "features/social/profiles/rules/social_status.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace social {
namespace {

class Profiles : public support::PlayerDataTest {};

using RecordedProfile = character::StatsTest;

TEST_F(RecordedProfile, KeepsFavouritesThatBattleLacks) {
  auto detail = Record<proto::PlayerDetail>(R"(
    player { favorite_equipment_id_1: 1 favorite_equipment_id_2: 2 favorite_equipment_id_3: 404 }
    equipments { id: 1 level: 90 } equipments { id: 2 level: 90 } equipments { id: 3 level: 90 }
    current_job_deck { line1_main_front: 3 } power: 9000)");
  ShowAsRecorded(detail, Record<proto::BattlePlayer>(R"(
    player_summary { job_id: 1 job_level: 1 }
    equipment { key: 1 value { id: 1 equipment_id: 10 level: 10 } } job_deck { line1_main_front: 1 })"));
  ASSERT_EQ(detail.equipments_size(), 2);
  EXPECT_EQ(detail.equipments(0).level(), 10);
  EXPECT_EQ(detail.equipments(1).id(), 2);
  EXPECT_EQ(detail.current_job_deck().line1_main_front(), 1);
  EXPECT_LT(detail.power(), 9000);
}

TEST_F(Profiles, BlockingCancelsRequestButKeepsFriendship) {
  const struct {
    std::string flags;
    FriendState before, after;
  } cases[] = {{"", FriendState::None, FriendState::None},
               {"is_friend_request: 1", FriendState::Request, FriendState::None},
               {"is_friend_request: 1 is_friend_approval: 1", FriendState::Approval, FriendState::Approval},
               {"is_friend: 1 is_friend_approval: 1", FriendState::Friend, FriendState::Friend}};
  for (const auto& c : cases) {
    auto detail = Record<proto::PlayerDetail>("can_block: 1 " + c.flags);
    SocialStatus status(detail);
    EXPECT_EQ(status.GetFriendState(), c.before) << c.flags;
    status.Block();
    EXPECT_EQ(status.GetFriendState(), c.after) << c.flags;
    EXPECT_FALSE(status.CanPartyInvite());
  }
}

TEST_F(Profiles, OnlyGuildMembersCanInviteToGuild) {
  auto detail = Record<proto::PlayerDetail>("can_block: 1 can_guild_invite: 1");
  SocialStatus status(detail);
  EXPECT_FALSE(status.CanGuildInvite());
  support::Merge(support::Set("guild_info", "guild_id: 3"));
  EXPECT_TRUE(status.CanGuildInvite());
  status.GuildInvite();
  EXPECT_FALSE(status.CanGuildInvite());
}

// Equipment 1 to 3 shows the characters 1 to 3, and 4 shows character 1 again; 5 and 6 are hats, the latter for
// character 2.
struct Favourites : Profiles {
  Favourites() {
    Master(
        R"(equipment { id: 1 equipment_category: 1 member_id: 1 } equipment { id: 2 equipment_category: 2 member_id: 2 }
              equipment { id: 3 equipment_category: 1 member_id: 3 } equipment { id: 4 equipment_category: 1 member_id: 1 }
              equipment { id: 5 equipment_category: 8 } equipment { id: 6 equipment_category: 8 member_id: 2 })");
    for (int id = 1; id <= 6; ++id)
      support::Merge(support::AddOwned("equipment", id, engine::Format("equipment_id: {0}", id)));
    owned.emplace(stored);
  }
  FavoriteEquipment Of(const std::string& player) const {
    return {Record<puser::Player>(player), [this](uint64_t id) { return owned->FindOrEmpty(id); }};
  }
  static std::string Text(const FavoriteEquipment& favorites) {
    std::string text;
    for (const auto& each : favorites.ToRequest())
      text += engine::Format("{0}/{1} ", each.equipmentId, each.stylishHead);
    return text;
  }

  std::optional<items::LightweightEquipmentRepository> owned;
};

TEST_F(Favourites, CanBeReplacedSwappedAndRemoved) {
  const std::string two =
      "favorite_equipment_id_2: 2 favorite_equipment_id_2_stylish_head: 5 favorite_equipment_id_3: 3";
  const struct {
    std::string player;
    int slot;
    uint64_t piece;
    std::string after, refusal;
  } cases[] = {{two, 0, 1, "1/0 2/5 3/0 ", ""},
               {two, 1, 1, "0/0 1/0 3/0 ", ""},
               {two, 1, 2, "0/0 0/0 3/0 ", ""},
               {two, 2, 2, "0/0 3/0 2/5 ", ""},
               {"favorite_equipment_id_1: 1", 0, 1, "1/0 0/0 0/0 ", "Dialog/FavoriteCharacterCantRemove"},
               {"favorite_equipment_id_1: 1", 0, 4, "4/0 0/0 0/0 ", ""},
               {"favorite_equipment_id_1: 1", 1, 4, "1/0 0/0 0/0 ", "Dialog/FavoriteCharacterSameMember"}};
  const engine::TextsInTest texts;
  for (const auto& c : cases) {
    FavoriteEquipment favorites = Of(c.player);
    const auto refusal = favorites.Pick(c.slot, owned->Find(c.piece));
    EXPECT_EQ(Text(favorites), c.after);
    EXPECT_EQ(refusal ? refusal->ToString() : "", c.refusal);
  }
}

TEST_F(Favourites, EquipmentMissingInMasterDataIsSentBack) {
  const support::ExpectedError error("Master equipment(id=99) not found");
  support::Merge(support::AddOwned("equipment", 99, "equipment_id: 99"));
  FavoriteEquipment favorites = Of(R"(favorite_equipment_id_1: 1 favorite_equipment_id_1_stylish_head: 99
                                      favorite_equipment_id_2: 99)");
  favorites.Pick(2, owned->Find(3));
  EXPECT_EQ(Text(favorites), "1/99 99/0 3/0 ");
}

TEST_F(Favourites, WearOnlyMatchingCostumes) {
  FavoriteEquipment favorites = Of("favorite_equipment_id_2: 1 favorite_equipment_id_3: 2");
  EXPECT_EQ(favorites.FirstSlot(), 1);
  const auto hats = [&](int slot) {
    return favorites.SkinCandidates(slot, character::SkinPosition::Head, owned->GetEquipments()).size();
  };
  EXPECT_EQ(std::vector({hats(0), hats(1), hats(2)}), std::vector<size_t>({0, 1, 2}));
  favorites.PickSkin(1, owned->Find(5));
  EXPECT_EQ(Text(favorites), "0/0 1/5 2/0 ");
  favorites.PickSkin(1, owned->Find(5));
  EXPECT_EQ(Text(favorites), "0/0 1/0 2/0 ");
}

}  // namespace
}  // namespace social
