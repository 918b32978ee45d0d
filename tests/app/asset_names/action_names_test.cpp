/*
 * Checks how state and asset names are put together from numbers as strings of digits, how parts
 * are read back from them, and how a weapon type is found from a record's number, a weapon id or
 * artifact ids.
 */
#include "app/asset_names/action_names.h"

#include <gtest/gtest.h>

#include "app/asset_names/weapon_type.h"
#include "engine/log.h"

namespace app {
namespace {

TEST(ActionNames, StateAndAssetNames) {
  const SkillState skill{.stateNum = 7, .jobId = 5, .weaponType = Weapon::Bow, .boneId = 321};
  // Numbers are padded with zeros: 250304070 is 25, then 03, 04 and 07 from the arguments, then 0.
  // In 282120507, the job skill has 12 for the bow, 05 for the job and 07 for the state. The Gvg
  // type has no name and gives empty text.
  const struct {
    std::string name;
    const char* is;
  } cases[] = {
      {ToAvatarStateName(3, 7), "250300070"},
      {ToAvatarUniqueStateName(3, 4, 7), "250304070"},
      {ToNpcStateName(321, 7), "270321070"},
      {ToMonsterStateName(321, 7, 2), "260321072"},
      {ToSkillStateName(SkillType::AvatarAttack, skill), "251200070"},
      {ToSkillStateName(SkillType::Weapon, skill), "281120070"},
      {ToSkillStateName(SkillType::Job, skill), "282120507"},
      {ToSkillStateName(SkillType::Monster, skill), "260321007"},
      {ToSkillStateName(SkillType::NPC, skill), "270321070"},
      {ToSkillStateName(SkillType::Chara, skill), "286000070"},
      {ToSkillStateName(SkillType::Gvg, skill), ""},
      {ToAvatarUniqueAssetBundleName(3, 4), "250304000"},
      {ToAssetBundleName(ResourcePrefix::CommandMonster, "0321"), "260321"},
      {ToNpcEffectAssetName("0321"), "40403211"},
      {ToMonsterEffectAssetName("032109", 2), "405032121"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.name, c.is);
  // The final 5 and the leading digits go, which leaves 321. The text form below keeps four
  // digits, so its zero stays.
  EXPECT_EQ(ToBoneId(1303215), 321);
  EXPECT_EQ(ToBoneId("260321072"), "0321");
  EXPECT_EQ(ToResourcePrefix("281120070"), ResourcePrefix::CommandAvatarWeaponSkill);
  EXPECT_EQ(ToResourcePrefix("990000001"), std::nullopt) << "a sound";
}

TEST(Weapon, TypeFromRecord) {
  const std::pair<uint32_t, Weapon::Type> cases[] = {
      {12, Weapon::Bow}, {1001, Weapon::SowrdEx1}, {2001, Weapon::AxeEx1}, {13, Weapon::Sword}, {1002, Weapon::Sword}};
  const engine::LogCapture newer;
  for (const auto& [number, type] : cases) EXPECT_EQ(Weapon::FromNumber(number), type) << number;
}

TEST(Weapon, TypeFromId) {
  // The two digits after 25 choose the type: 03 is a LargeSword, while 00 and 13 give None, as
  // does an id that is too short to have them.
  const struct {
    uint32_t id;
    Weapon::Type type;
  } weapons[] = {{2503001, Weapon::LargeSword}, {2500001, Weapon::None}, {2513001, Weapon::None}, {25, Weapon::None}};
  for (const auto& c : weapons) EXPECT_EQ(Weapon::GetWeaponTypeFromWeaponID(c.id), c.type) << c.id;
  // 700099 and 713001 are passed over, and 702001 decides before 701001 is reached.
  const int32_t artifacts[] = {700099, 713001, 702001, 701001};
  EXPECT_EQ(Weapon::GetWeaponTypeFromArtifactIDs(artifacts), Weapon::Axe) << "the first that is one";
  EXPECT_EQ(Weapon::GetWeaponTypeFromArtifactIDs({}), Weapon::None);
}

}  // namespace
}  // namespace app
