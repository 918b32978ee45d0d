/*
 * Checks how preset lookups behave at their edges: files that can't be read, entries that don't
 * exist, and values at or past a limit. The lookups don't share one answer for a missing entry.
 * Depending on the preset it is a default object, a null pointer, an empty list, a neutral scale
 * or an exception, and callers have to handle the one that applies. Apart from the camera test,
 * which parses its own layout, the tests read the real preset data, so editing that data can
 * change their results.
 */
#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/log.h"
#include "figures/data/preset.h"
#include "figures/presets/avatar_presets.h"
#include "figures/presets/battle_camera_data.h"
#include "figures/presets/battle_settings.h"
#include "figures/presets/cast_effect_presets.h"
#include "figures/presets/foot_effect_presets.h"
#include "figures/presets/hit_effect_presets.h"
#include "figures/presets/target_effect_presets.h"
#include "figures/presets/weapon_level_effect_presets.h"

namespace figures {
namespace {

TEST(Presets, MissingFileReturnsTheDefaults) {
  const engine::LogCapture log;
  EXPECT_EQ(LoadPreset<BattleSettings>("Battle/Nothing").dropItemMax, 10);
  EXPECT_TRUE(log.Contains("Battle/Nothing can't be read"));
  // This file exists but holds another type's keys. They are logged as unknown, and the field
  // keeps its default.
  EXPECT_EQ(LoadPreset<CameraData>("Battle/BattleSettings").shadowSetingName, "Mid");
  EXPECT_TRUE(log.Contains("Unknown key"));
}

TEST(Presets, MissingEntriesReturnTheDefault) {
  const auto& buffs = BuffDebuffEffectPresets::Instance();
  // Addresses are compared, not contents, because the lookup returns a reference to the shared
  // default entry when it finds nothing. PhyDef has an entry among the buffs but not among the
  // debuffs.
  EXPECT_NE(&buffs.FindBuff(proto::TargetParam::PhyDef), &buffs.defaultBuffData);
  EXPECT_EQ(&buffs.FindBuff(proto::TargetParam::Agility), &buffs.defaultBuffData);
  EXPECT_EQ(&buffs.FindDebuff(proto::TargetParam::PhyDef), &buffs.defaultDebuffData);
  EXPECT_EQ(AilmentEffectMappings::FindMaterialEffect(proto::StatusAilment::TimedStone)->name, "Stone");
  EXPECT_EQ(AilmentEffectMappings::FindMaterialEffect(proto::StatusAilment::Guts), nullptr);
  EXPECT_GT(CharacterSizeEffectPresets::GetScaleCharacterSize(CharacterSize::XL), 1);
  EXPECT_EQ(CharacterSizeEffectPresets::GetScaleCharacterSize(CharacterSize::Empty), 1);
  EXPECT_FALSE(IgnoreSkillTargetPresets::GetIgnoreOparetinTypeList(1).empty());
  EXPECT_TRUE(IgnoreSkillTargetPresets::GetIgnoreOparetinTypeList(2).empty());
  EXPECT_EQ(CastEffectPresets::GetTriggerData(CastEffectType::None), nullptr);
  // The ground's name doesn't have to equal the material's: a name with a suffix still finds the
  // "Sand" entry.
  EXPECT_EQ(FootEffectPresets::FindByGround("Sand (wet)")->material, "Sand");
  EXPECT_TRUE(HitOperationEffectPresets::Instance().healHp.IsPlayable());
  EXPECT_TRUE(BattleSettings::Settings().breakerResidentEffect.IsPlayable());
  EXPECT_THROW(AvatarSkinColorPresets::Get(0), engine::ArgumentOutOfRange);
}

TEST(Presets, EnhancementDeterminesTheEffectLevel) {
  const auto& thresholds = WeaponLevelEffectPresets::Instance().levelConversionList;
  // A threshold is the last value of its level, so one more moves up to the next level. Past the
  // final threshold the level stays at the last index; a list of three would give 2. The list
  // needs at least two entries for these checks.
  EXPECT_EQ(WeaponLevelEffectPresets::ConversionLevel(thresholds[0]), 0u);
  EXPECT_EQ(WeaponLevelEffectPresets::ConversionLevel(thresholds[0] + 1), 1u);
  EXPECT_EQ(WeaponLevelEffectPresets::ConversionLevel(thresholds.back() + 1), thresholds.size() - 1);
}

TEST(Presets, FindsCameraSequencesByStatus) {
  BattleCameraData camera;
  engine::Layout::Parse(R"({ "sequenceCameraDatasList": [[{ "key": 1 }], [{ "key": 2 }]],
                             "sequenceSlideZCameraDataList": [{ "key": 9 }] })")
      .Read(camera);
  EXPECT_EQ(camera.GetSequenceCameraModeDataList(CameraMoveStatus::None), nullptr);
  // Normal2 selects the second inner list. Normal3 would need a third one and throws, while None
  // is a valid request that yields null and SlideZ has a list of its own.
  EXPECT_EQ(camera.GetSequenceCameraModeDataList(CameraMoveStatus::Normal2)->front().key, 2);
  EXPECT_EQ(camera.GetSequenceCameraModeDataList(CameraMoveStatus::SlideZ)->front().key, 9);
  EXPECT_THROW(camera.GetSequenceCameraModeDataList(CameraMoveStatus::Normal3), engine::ArgumentOutOfRange);
}

}  // namespace
}  // namespace figures
