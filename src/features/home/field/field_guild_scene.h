// The square behind the guild screens, with the characters of the player and of other guild members.
//
//   co_await square->StartSceneAsync(guildId);
//   square->Generator().SetFieldPlayerDetailList(members);

#pragma once

#include "engine/camera/camera.h"
#include "features/home/field/characters/field_character_info.h"
#include "features/home/field/field_time.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/home/field/input/player_input.h"
#include "features/home/field/spawning/guild_member_generator.h"
#include "figures/composers/character_creator.h"

namespace home {

// The camera and the places for the characters. It is a root object of the scene, because a canvas would move it.
class FieldGuildStage : public engine::Component {
 public:
  engine::Ref<engine::Camera> mainCamera{this, "mainCamera"};
  engine::Ref<engine::SceneObject> playerSpawnTransform{this, "playerSpawnTransform"};
  engine::Ref<GuildMemberGenerator> generator{this, "generator"};
};

// Shows the square behind the other parts of a guild screen.
class FieldGuildScene : public engine::Component, public IFieldScene {
 public:
  // Done when the player's character has appeared, or could not be loaded. The other members appear once they are
  // passed to the generator. Name plates show the guilds of visitors only: lower plates hide fewer heads.
  engine::Task<> StartSceneAsync(uint64_t hostGuildId);
  GuildMemberGenerator& Generator() const { return *stage->generator; }

  FieldCharacterTask CreateStoryNpcAsync(SpawnCharacterElement) override { co_return nullptr; }
  FieldCharacterTask CreateFieldAvatarAsync(SpawnCharacterElement element) override;

 private:
  void Created() override;
  void Destroyed() override;
  engine::Task<> CreatePlayer();
  void SpreadPlates();
  FieldCharacterInfo& CreatePlayerInfo(FieldCharacter& character, uint64_t playerId);

  engine::Ref<FieldTouchArea> touchArea{this, "touchArea"};
  engine::Ref<engine::SceneObject> uiRoot{this, "uiRoot"};
  engine::Template<FieldPlayerInfoView> playerInfo{this, "playerInfo"};
  engine::Setting<glm::vec2> playerInfoHeightOffset{this, "playerInfoHeightOffset", {0, 0.5f}};
  engine::Setting<std::string> playerAnimation{this, "playerAnimation", "Motions/Humanoid/idle"};
  engine::Setting<uint32_t> stageMapId{this, "stageMapId", 310000003};

  engine::Weak<FieldGuildStage> stage;
  uint64_t guildId = 0;  // the guild whose square it is
  const figures::CharacterCreator creator;
  const FieldTimePtr fieldTime = std::make_shared<FieldTime>();
};

}  // namespace home
