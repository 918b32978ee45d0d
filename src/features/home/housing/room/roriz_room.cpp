#include "features/home/housing/room/roriz_room.h"

#include "app/stored_data/stored_context.h"
#include "engine/animation/animation_player.h"
#include "engine/graphics/lighting.h"
#include "engine/scene/build.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_character_configurator.h"
#include "features/home/field/field_stage.h"
#include "features/home/field/movement/field_player.h"
#include "features/home/housing/room/roriz_model.h"
#include "features/home/housing/rules/usable_favorite_charas.h"
#include "figures/data/motion.h"
#include "master/queries/housing.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"
#include "puser/player.pb.h"

namespace home {
namespace {

void DestroyIfAny(const engine::Weak<engine::SceneObject>& object) {
  if (object) object->Destroy();
}

bool HasNewVisitor(const puser::RorizItemArea& record, const std::vector<uint32_t>& newIds) {
  return std::ranges::any_of(VisitsOf(record),
                             [&](const RorizVisit& visit) { return std::ranges::count(newIds, visit.lineupId) > 0; });
}

}  // namespace

void RorizRoom::Created() {
  stage = engine::Build<RorizStage>();
  playerInput.emplace(fieldTime, *joystick);
}

void RorizRoom::Destroyed() {
  playerInput.reset();
  if (stage) stage->Object().Destroy();
}

// ---- loading

engine::Task<> RorizRoom::LoadAsync(RorizRoomContents contents) {
  if (!background) co_await LoadBackground();
  Clear();
  context = {.voice = {fukidashi.Get(), rootFukidashi},
             .visitorCollider = OrCancel(stage).visitCharaCollider.Get(),
             .thanksButton = thanksButton.Get(),
             .thanksButtonRoot = thanksRoot,
             .receiveThanks = contents.receiveThanks,
             .isTutorial = contents.isTutorial};
  ownerId = contents.ownerId;
  isOwn = contents.isOwn;

  std::vector<engine::Task<>> loads;
  const puser::RorizFurnitureSetting furniture = RorizInteriorSettings(contents.furniture);
  for (const InteriorArea& area : InteriorAreas())
    loads.push_back(ChangeInterior(app::GetItem(furniture, area.type), area.type));
  std::erase_if(contents.summonItems, [](const auto& record) { return record.item_id() == 0; });
  for (const auto& record : contents.summonItems)
    loads.push_back(PlaceSummonItem(record, HasNewVisitor(record, contents.newVisitorIds)));

  UsableFavoriteCharas favorites(contents.favoriteEquipmentIds, contents.summonItems);
  loads.push_back(CreatePlayer(favorites));
  loads.push_back(CreateFavoriteCharacters(favorites));
  co_await engine::WhenAll(std::move(loads));
}

engine::Task<> RorizRoom::LoadBackground() {
  background =
      co_await engine::Contained([this] { return LoadFieldStage(RorizConstants::BGResourceID, stage->Object()); });
  if (background) backgroundLight = background->GetInChildren<engine::Light>();
  if (backgroundLight) lightIntensityDefault = backgroundLight->intensity;
}

void RorizRoom::Clear() {
  for (const auto& [area, model] : std::exchange(interiors, {})) DestroyIfAny(model);
  for (const RorizSummonItemType slot : SummonItemSlots()) DeleteSummonItem(slot);
  for (const auto& favorite : std::exchange(favoriteCharacters, {})) DestroyIfAny(favorite);
  DestroyIfAny(player);
}

// Costumes chosen for favourites are stored only for the player's own.
figures::CreateCharacterData RorizRoom::Dressed(const pmaster::Equipment& equipment) const {
  return figures::CreateCharacterData::ForEquipment(equipment, isOwn);
}

engine::Task<> RorizRoom::CreatePlayer(UsableFavoriteCharas& usable) {
  player = co_await engine::Contained(
      [&] { return creator.CreateAsync(Dressed(usable.GetEquipmentChara()), *stage->playerPosition); });
  if (!player) co_return;
  FieldPlayer& motor =
      FieldCharacterConfigurator::SetUpPlayer(*player, *playerInput, fieldTime, {}, stage->playerCollider.Get());
  playerInput->ObservePlayerPosition(motor);
  if (!context.isTutorial) motor.SetupRandomIdle(FieldPlayerMoveSettings().idleChangeInterval);
  if (ownerId != 0) player->Get<FieldCharacter>()->OpenProfileOnTap(ownerId);
  stage->camera->SetTargetObject(*player);
}

engine::Task<> RorizRoom::CreateFavoriteCharacters(UsableFavoriteCharas& usable) {
  std::vector standing{usable.GetChara(), usable.GetChara()};
  std::erase(standing, nullptr);
  const FavoriteCharaPlace* const place = stage->DrawFavoriteCharaPlace(standing.size());
  for (size_t i = 0; place && i < standing.size(); ++i) {
    const auto model =
        co_await engine::Contained([&] { return creator.CreateAsync(Dressed(*standing[i]), *place->positions[i]); });
    if (!model) continue;
    FieldCharacterConfigurator::SetUpNpc(*model, figures::LoadMotion(place->animes.Get()[i]),
                                         stage->favCharaCollider.Get());
    if (!context.isTutorial) RorizCharacterVoice::AnswerTaps(*model, standing[i]->id(), context.voice);
    favoriteCharacters.push_back(model);
  }
}

// ---- furnishing

engine::Task<engine::Weak<engine::SceneObject>> RorizRoom::LoadInterior(uint32_t itemId, RorizInteriorAreaType area) {
  const auto row = master::RorizFurnitureMaster::FindById(itemId);
  if (!row) throw engine::KeyNotFound("Not Found RorizFurnitureMaster! ID:" + std::to_string(itemId));
  return LoadRorizModel(row->resource_id(), OrCancel(stage).GetInteriorPosition(area));
}

engine::Task<> RorizRoom::ChangeInterior(uint32_t itemId, RorizInteriorAreaType area) {
  engine::Weak<engine::SceneObject> model;
  if (itemId != 0) model = co_await engine::Contained([=, this] { return LoadInterior(itemId, area); });
  if (model) {
    if (area == RorizInteriorAreaType::TableSet) AddItemShadow(*model, {0, 0.05f, 0}, {3.2f, 2.2f});
    model->SetActive(true);
  }
  DestroyIfAny(std::exchange(interiors[area], model));
}

engine::Task<> RorizRoom::ChangeSummonItem(uint32_t itemId, RorizSummonItemType slot) {
  if (itemId == 0) co_return DeleteSummonItem(slot);
  puser::RorizItemArea record;
  record.set_roriz_item_area_id(slot);
  record.set_item_id(itemId);
  co_await PlaceSummonItem(record, false);
  for (const RorizSummonItemType other : ConflictingSlots(slot)) DeleteSummonItem(other);
}

engine::Task<> RorizRoom::PlaceSummonItem(puser::RorizItemArea record, bool isWaiting) {
  const RorizSummonItemType slot = record.roriz_item_area_id();
  const auto item = co_await engine::Contained(
      [&] { return RorizSummonItem::CreateAsync(record, OrCancel(stage).GetSummonItemPosition(slot), context); });
  DeleteSummonItem(slot);
  summonItems[slot] = item;
  if (!item) co_return;
  item->isWaitAppearSummonChara = isWaiting && item->IsExistsCharaAny();
  item->Show();
}

void RorizRoom::DeleteSummonItem(RorizSummonItemType slot) {
  if (RorizSummonItem* const item = GetSummonItem(slot)) item->Object().Destroy();
}

// ---- what stands where

engine::SceneObject* RorizRoom::GetInterior(RorizInteriorAreaType area) const {
  return interiors.contains(area) ? interiors.at(area).Get() : nullptr;
}

RorizSummonItem* RorizRoom::GetSummonItem(RorizSummonItemType slot) const {
  return summonItems.contains(slot) ? summonItems.at(slot).Get() : nullptr;
}

std::vector<RorizSummonItem*> RorizRoom::GetSummonItems() const {
  std::vector<RorizSummonItem*> items;
  for (const RorizSummonItemType slot : SummonItemSlots()) {
    if (auto* const item = GetSummonItem(slot)) items.push_back(item);
  }
  return items;
}

std::vector<RorizSummonItem*> RorizRoom::GetSummonItemInConflictArea(RorizSummonItemType slot) const {
  std::vector<RorizSummonItem*> items;
  for (const RorizSummonItemType other : ConflictingSlots(slot)) {
    if (auto* const item = GetSummonItem(other)) items.push_back(item);
  }
  return items;
}

SummonItemChangeCondition RorizRoom::GetItemChangeCondition(RorizSummonItemType slot) const {
  const RorizSummonItem* const item = GetSummonItem(slot);
  if (item && item->IsExistsCharaAny()) return {false, item->ReturnDate()};
  return {std::ranges::none_of(GetSummonItemInConflictArea(slot), &RorizSummonItem::IsExistsCharaAny)};
}

std::vector<RorizSummonItem*> RorizRoom::GetDirectingSummonItemList() const {
  std::vector<RorizSummonItem*> items = GetSummonItems();
  std::erase_if(items, [](const RorizSummonItem* item) { return !item->isWaitAppearSummonChara; });
  return items;
}

// ---- what is shown

void RorizRoom::SetPlayerTutorialPosition() const {
  if (player) player->Get<FieldPlayer>()->SetTransform(stage->playerTutorialPosition->Transform());
}

void RorizRoom::SetShowCharacters(bool isShown) const {
  if (player) player->SetActive(isShown);
  for (const auto& favorite : favoriteCharacters) {
    if (!favorite) continue;
    favorite->SetActive(isShown);
    if (isShown) favorite->Get<engine::AnimationPlayer>()->Play();
  }
}

void RorizRoom::SetShowControls(bool isShown) const { controls->SetActive(isShown); }

void RorizRoom::SetLightDark() {
  lightAnimation.Clear();
  if (backgroundLight) backgroundLight->intensity = lightIntensityDark;
}

void RorizRoom::SetLightDefault(bool isAnimation) {
  lightAnimation.Clear();
  if (!backgroundLight) return;
  const auto show = [light = backgroundLight](float intensity) {
    if (light) light->intensity = intensity;
  };
  if (!isAnimation || backgroundLight->intensity != lightIntensityDark) return show(lightIntensityDefault);
  lightAnimation = engine::Tween::FromTo(lightIntensityDark.Get(), lightIntensityDefault, lightAnimationSeconds, show)
                       .Play()
                       .Owned();
}

}  // namespace home
