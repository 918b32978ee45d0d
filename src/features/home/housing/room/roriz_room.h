// Shows a furnished room, the player's own or another's: interiors, summon items with their visitors, and the owner's
// favourite characters. The player controls the first of them. The room fills the screen behind the menus, and sends no
// requests.

#pragma once

#include <map>

#include "features/home/field/input/field_joystick.h"
#include "features/home/field/input/field_touch_area.h"
#include "features/home/field/input/player_input.h"
#include "features/home/housing/room/roriz_stage.h"
#include "features/home/housing/room/roriz_summon_item.h"
#include "figures/composers/character_creator.h"

namespace engine {
class Light;
}  // namespace engine

namespace home {

class UsableFavoriteCharas;

struct RorizRoomContents {
  puser::RorizFurnitureSetting furniture;
  std::vector<puser::RorizItemArea> summonItems;
  std::vector<uint32_t> favoriteEquipmentIds;
  std::vector<uint32_t> newVisitorIds = {};  // lineups of visitors who are hidden until they are introduced
  uint64_t ownerId = 0;                      // 0 for a sample room
  bool isOwn = false;                        // if true, the favourites wear the costumes chosen by the player
  SummonItemContext::ReceiveThanks receiveThanks = {};  // set only in the player's own room
  bool isTutorial = false;
};

struct SummonItemChangeCondition {
  bool isChange = true;
  engine::DateTime returnDate = {};  // when the slot's own visitors leave
};

class RorizRoom : public engine::Component {
 public:
  // Replaces the previous contents. Objects that can't be loaded are logged and left out.
  engine::Task<> LoadAsync(RorizRoomContents contents);
  RorizStage& Stage() const { return *stage; }

  // Item 0 empties the area. The old model stays until the new one has loaded.
  engine::Task<> ChangeInterior(uint32_t itemId, RorizInteriorAreaType area);
  // Also empties the conflicting slots.
  engine::Task<> ChangeSummonItem(uint32_t itemId, RorizSummonItemType slot);

  // Null if nothing is placed there.
  engine::SceneObject* GetInterior(RorizInteriorAreaType area) const;
  RorizSummonItem* GetSummonItem(RorizSummonItemType slot) const;
  std::vector<RorizSummonItem*> GetSummonItems() const;
  std::vector<RorizSummonItem*> GetSummonItemInConflictArea(RorizSummonItemType slot) const;
  SummonItemChangeCondition GetItemChangeCondition(RorizSummonItemType slot) const;
  // Returns the items with visitors who are still to be introduced, in this order.
  std::vector<RorizSummonItem*> GetDirectingSummonItemList() const;

  engine::SceneObject& Player() const { return *player; }
  void SetPlayerTutorialPosition() const;
  void SetShowCharacters(bool isShown) const;  // the player's character and the other favourites
  void SetShowControls(bool isShown) const;    // the joystick and the visitors' buttons

  void SetLightDark();
  void SetLightDefault(bool isAnimation);

 private:
  void Created() override;
  void Destroyed() override;
  void Clear();
  engine::Task<> LoadBackground();
  engine::Task<engine::Weak<engine::SceneObject>> LoadInterior(uint32_t itemId, RorizInteriorAreaType area);
  engine::Task<> PlaceSummonItem(puser::RorizItemArea record, bool isWaiting);
  void DeleteSummonItem(RorizSummonItemType slot);
  engine::Task<> CreatePlayer(UsableFavoriteCharas& usable);
  engine::Task<> CreateFavoriteCharacters(UsableFavoriteCharas& usable);
  figures::CreateCharacterData Dressed(const pmaster::Equipment& equipment) const;

  engine::Ref<FieldTouchArea> touchArea{this, "touchArea"};
  engine::Ref<engine::SceneObject> controls{this, "controls"}, rootFukidashi{this, "rootFukidashi"};
  engine::Ref<engine::SceneObject> thanksRoot{this, "thanksRoot"};  // the part of the screen without menus of the hub
  engine::Ref<FieldJoystick> joystick{this, "joystick"};
  engine::Template<RorizCharacterFukidashiView> fukidashi{this, "fukidashi"};
  engine::Template<RorizReceiveThanksRewardButtonView> thanksButton{this, "thanksButton"};
  engine::Setting<float> lightIntensityDark{this, "lightIntensityDark", 0.15f};
  engine::Setting<float> lightAnimationSeconds{this, "lightAnimationSeconds", 1};

  engine::Weak<RorizStage> stage;
  engine::Weak<engine::SceneObject> background, player;
  engine::Weak<engine::Light> backgroundLight;
  float lightIntensityDefault = 1;
  rx::SerialDisposable lightAnimation;

  SummonItemContext context;
  uint64_t ownerId = 0;
  bool isOwn = false;
  std::map<RorizInteriorAreaType, engine::Weak<engine::SceneObject>> interiors;
  std::map<RorizSummonItemType, engine::Weak<RorizSummonItem>> summonItems;
  std::vector<engine::Weak<engine::SceneObject>> favoriteCharacters;

  const FieldTimePtr fieldTime = std::make_shared<FieldTime>();
  std::optional<PlayerInput> playerInput;
  const figures::CharacterCreator creator;
};

}  // namespace home
