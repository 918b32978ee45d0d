// The 3D stage of the cut scenes: a summoning circle, a crystal whose light grows, the camera and the characters.

#pragma once

#include <list>

#include "engine/camera/camera.h"
#include "features/common/icons/avatar/menu_character.h"
#include "features/economy/gacha/rules/gacha_reveal.h"
#include "figures/models/character_kinds.h"

namespace economy {

// Characters and effects that can't be loaded are logged, and the cut scenes play without them.
class GachaResultCharacterView : public engine::Component {
 public:
  using Screen = engine::Weak<common::IStateMachineCommandProviderUI>;

  // The timelines of the characters can flash `screen`, except those of the line-up.
  engine::Task<> CreateAssets(GachaResultAssetsSetting setting, GachaCast cast, Screen screen);

  // Each of these shows the characters of its cut scene and hides the others.
  void ShowMainAndLineup(const GachaTimeline& shot);
  void ShowHighRarityCharacter(const GachaTimeline& shot);  // the main one when the lottery chose none
  void ShowTitan(const GachaTimeline& shot);

  void StopAllEffect();
  void Release();  // destroys the stage with all on it

 private:
  using Character = std::unique_ptr<common::MenuCharacterController>;
  struct LineupCharacter {
    Character character;
    std::string state;
  };

  void Update() override;
  void Destroyed() override;
  engine::Task<> Load(Character& character, figures::CharacterType type, uint32_t id, glm::vec3 position, float scale,
                      Screen screen);
  void Play(const GachaTimeline& shot, const Character& actor, const char* light);
  std::vector<common::MenuCharacterController*> Characters() const;

  engine::Ref<engine::Camera> camera{this, "camera"};
  engine::Weak<engine::SceneObject> background, crystal, circle;
  Character mainCharacter, highRarityCharacter, titanCharacter;
  std::list<LineupCharacter> firstCharacters;
  rx::CompositeDisposable movements;
};

}  // namespace economy
