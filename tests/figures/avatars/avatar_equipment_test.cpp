/*
 * Checks how an outfit from master data, a deck or a player's favourites becomes the list of
 * artifacts that an avatar wears. The fixture sets up a small master that the creating functions
 * look their ids up in, and PartsOf reduces the result to artifact ids for comparison. Further
 * tests cover the error messages, the key under which a finished look is cached, the part type
 * encoded in an id and the observable flags that choose the skins to show.
 */
#include "figures/avatars/avatar_equipment.h"

#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "figures/avatars/equipment_type.h"
#include "pmaster/equipment.pb.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"
#include "support/master.h"

namespace figures {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

struct AvatarEquipmentTest : testing::Test {
  // Keeps the order of the artifacts, so the expected lists pin that order as well. An id is the
  // model id less 1000000: model 1014001 appears as 14001.
  static std::vector<uint32_t> PartsOf(const AvatarCreateData& avatar) {
    std::vector<uint32_t> ids;
    for (const ArtifactData& artifact : avatar.artifacts) ids.push_back(artifact.id);
    return ids;
  }

  engine::FrameLoop loop;
  // 1 is a swordsman, 2 another one, 3 an archer. 4 is only a hat. 5 replaces 1 during an event.
  const support::MasterInTest master{R"(
    equipment { id: 1 equipment_character_id: 1 } equipment { id: 2 equipment_character_id: 2 }
    equipment { id: 3 equipment_character_id: 3 } equipment { id: 4 equipment_character_id: 4 }
    equipment { id: 5 equipment_character_id: 1 member_id: 9 }
    equipment_character { id: 1 weapon_type: 1 weapon_model_id: 1001001 upper_body_model_id: 1014001
                          lower_body_model_id: 1015001 device_model_id: 1067001 default_skin_rgb: "ff0000" }
    equipment_character { id: 2 weapon_type: 1 weapon_model_id: 1001002 upper_body_model_id: 1014002
                          device_model_id: 1067002 default_skin_rgb: "0" }
    equipment_character { id: 3 weapon_type: 12 weapon_model_id: 1012003 head_model_id: 1013003 device_model_id: 1067003 }
    equipment_character { id: 4 head_model_id: 1013004 }
    constant { key: "equipment_color_default_texture1" value: "1" }
    april_fool { id: 1 april_fool_member_group_id: 1 open_date: "1" close_date: "7fffffff" }
    april_fool_member { group_id: 1 member_id: 9 equipment_character_id: 4 })"};
};

TEST_F(AvatarEquipmentTest, FlagsDetermineTheShownSkins) {
  constexpr uint32_t kHead = 1, kBody = 2, kCostume = 4, kWeapon = 8, kDevice = 16;
  // Positional outfits list front, head skin, body skin, costume, weapon skin, device skin and
  // flags. A skin counts only if its flag is set, which is why the first case shows plain
  // equipment 1. A body skin or costume from 2 also brings weapon 1002, since both are of weapon
  // type 1, but the lower body stays 15001 because 2 has none. The weapon of 3 is of type 12, so
  // 1001 stays and just the head 13003 is taken over. Without a skin, the event puts hat 13004 on
  // equipment 5.
  const struct {
    const char* rule;
    MasterOutfit outfit;
    std::vector<uint32_t> parts;
  } cases[] = {
      {"hidden skins", {.front = 1, .stylishHead = 4, .costume = 2}, {1001, 14001, 15001, 67001}},
      {"head and body", {1, 4, 2, 0, 0, 0, kHead | kBody}, {1002, 13004, 14002, 15001, 67001}},
      {"a costume hides the head skin", {1, 4, 0, 2, 0, 0, kHead | kCostume}, {1002, 14002, 15001, 67001}},
      {"another kind of weapon", {1, 0, 0, 0, 3, 0, kWeapon}, {1001, 13003, 14001, 15001, 67001}},
      {"device", {1, 0, 0, 0, 0, 3, kDevice}, {1001, 13003, 14001, 15001, 67003}},
      {"event", {.front = 5}, {1001, 13004, 14001, 15001, 67001}},
      {"a skin keeps the event off", {5, 0, 2, 0, 0, 0, kBody}, {1002, 14002, 15001, 67001}},
  };
  for (const auto& c : cases)
    EXPECT_EQ(PartsOf(AvatarEquipment::CreateFromMasterEquipment(c.outfit)), c.parts) << c.rule;
}

TEST_F(AvatarEquipmentTest, DeckShowsItsFirstUsedLine) {
  const auto detail = Record<proto::PlayerDetail>(R"(
    current_job_deck { line2_main_front: 70 line3_main_front: 71 }
    equipments { id: 70 equipment_id: 3 } equipments { id: 71 equipment_id: 2 })");
  // The deck refers to the player's own ids, which this lookup turns into master ids: 70 becomes 3
  // and 71 becomes 2.
  const EquipmentLookup owned = ListedEquipments(detail.equipments());
  EXPECT_THAT(PartsOf(AvatarEquipment::CreateFromPlayerDetail(detail)), ElementsAre(12003, 13003, 67003));
  EXPECT_FALSE(AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(detail.current_job_deck(), 0, owned));
  EXPECT_TRUE(AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(detail.current_job_deck(), 2, owned));
  EXPECT_FALSE(AvatarEquipment::CreateFromJobDeckAndIndexAndEquipments(detail.current_job_deck(), 3, owned));
}

TEST_F(AvatarEquipmentTest, FavouriteWearsThePlayersOutfit) {
  const auto player = Record<puser::Player>("favorite_equipment_id_2: 10 favorite_equipment_id_2_stylish_head: 40");
  // Stands in for the player's storage: 10 becomes equipment 1 and 40 becomes the hat 4, while an
  // unset id of 0 stays 0.
  const auto owned = [](uint64_t id) { return static_cast<uint32_t>(id / 10); };
  // Index 1 reads favorite_equipment_id_2. Index 2 has no favourite in this record and still gives
  // an avatar, dressed as equipment 2.
  EXPECT_THAT(PartsOf(AvatarEquipment::CreateWithFavoriteAndStoredEquipment(player, 1, owned)),
              ElementsAre(1001, 13004, 14001, 15001, 67001));
  EXPECT_THAT(PartsOf(AvatarEquipment::CreateWithFavoriteAndStoredEquipment(player, 2, owned)),
              ElementsAre(1002, 14002, 67002));
}

TEST_F(AvatarEquipmentTest, ErrorsNameMissingEquipment) {
  // The calls are wrapped in lambdas because ThrowsMessage has to run them itself to catch the
  // exception.
  const auto fails = [](const char* text) { return ThrowsMessage<engine::Error>(HasSubstr(text)); };
  EXPECT_THAT([] { AvatarEquipment::CreateFromPlayerDetail({}); }, fails("Main deck does not set."));
  EXPECT_THAT([] { AvatarEquipment::CreateFromBattlePlayer({}); }, fails("Deck is empty."));
  EXPECT_THAT([] { AvatarEquipment::CreateFromBattlePlayer({}, 1); }, fails("Front is required."));
  EXPECT_THAT([] { AvatarEquipment::CreateFromMasterEquipment({.front = 99}); }, fails("no equipment 99"));
  // The flag 4 asks for a costume while the outfit names none, so the lookup fails with id 0.
  EXPECT_THAT([] { AvatarEquipment::CreateFromMasterEquipment({.front = 1, .stylishFlag = 4}); },
              fails("Costume equipment character not found. id:0."));
}

TEST_F(AvatarEquipmentTest, CacheKeyDependsOnTheLookOnly) {
  AvatarCreateData avatar{.hairId = 3, .faceId = 5, .artifacts = {ArtifactData(13001), ArtifactData(11002)}};
  // The artifacts are sorted, so the same parts in another order share a key. The hair id fills
  // the upper half of a 64-bit number: 3 * 2^32 = 12884901888, and the other 65536 comes from the
  // lower bits.
  EXPECT_EQ(avatar.CreateCacheKey(), "avatar.0.0.12884967424.5.1.11002_1.13001_1");

  AvatarCreateData red = AvatarEquipment::CreateFromMasterEquipment({.front = 1}), white = red;
  EXPECT_EQ(red.defaultSkinColor, (engine::Color{1, 0, 0}));
  // Two looks that differ in nothing but the skin colour need different keys, or one would be
  // shown with the other's skin.
  white.defaultSkinColor = engine::kWhite;
  EXPECT_NE(red.CreateCacheKey(), white.CreateCacheKey());
  // The master gives equipment 2 the colour "0", which isn't a full rgb value, so no default
  // colour is used.
  EXPECT_FALSE(AvatarEquipment::CreateFromMasterEquipment({.front = 2}).shouldUseDefaultSkinColor);
}

TEST(EquipmentType, IsReadFromTheThirdAndFourthDigit) {
  using enum EquipmentType;
  const std::pair<const char*, EquipmentType> cases[] = {{"1212", Weapon},    {"1213", Helmet}, {"1214", UpperBody},
                                                         {"1215", LowerBody}, {"1228", Head},   {"1229", Hair},
                                                         {"1260", Head},      {"1261", Hair},   {"1267", Device}};
  for (const auto& [id, type] : cases) EXPECT_EQ(ToEquipmentType(id), type) << id;
  // These fail for different reasons: 16 and 65 belong to no type, x is not a digit, and the last
  // id has no fourth digit.
  for (const char* id : {"1216", "1265", "12x1", "121"}) EXPECT_THROW(ToEquipmentType(id), engine::ArgumentError) << id;
}

TEST(StylishFlag, EmitsChangesOfOnePosition) {
  StylishFlag flag(32);
  std::vector<bool> shown;
  // Subscribing emits the current value at once, hence the leading false. Flipping Head emits
  // nothing here, since Body keeps its value.
  flag.ObserveChanged(StylishFlag::Position::Body).Subscribe([&](bool on) { shown.push_back(on); }).Forget();
  flag.FlipFlag(StylishFlag::Position::Head);
  flag.SetFlag(StylishFlag::Position::Body, true);
  EXPECT_THAT(shown, ElementsAre(false, true));
  // Bits without a tested position are kept: 32 + 1 for Head + 2 for Body = 35.
  EXPECT_EQ(flag.Raw(), 35u);
}

}  // namespace
}  // namespace figures
