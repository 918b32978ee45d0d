#include "features/social/lobby/field_lobby_scene.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/rx/time.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/field_stage.h"
#include "figures/effects/effect.h"
#include "master/look_up.h"
#include "net/api/lobby_api.h"
#include "pmaster/item.pb.h"
#include "proto/battle_enter.pb.h"
#include "puser/player.pb.h"

namespace social {

using common::MenuCharacterController;
using engine::Task;

void LobbyFukidashiView::Show(const LobbyMember& member) {
  const char* const term = !member.isInLobby ? "Lobby/OutLobby" : member.isReady ? "Lobby/Ready" : "Lobby/InLobby";
  statusText->SetText(app::Term(term));
  online->SetActive(member.isOnline);
  offline->SetActive(!member.isOnline);
  // Absent members haven't said whether they can play the stage.
  problem->SetActive(member.isInLobby && !member.isPlayable);
  riskDungeon->SetActive(member.risk.has_value());
  if (!member.risk) return;
  riskText->SetText(engine::Format("{0:#,0}", member.risk->reached));
  ticketText->SetText(engine::Format("{0:#,0}", member.risk->battles));
  const auto ticket = master::Find<pmaster::Item>(member.risk->ticketId);
  ticketIcon->Object().SetActive(ticket != nullptr);
  if (ticket) ticketIcon->SetAssetPath(std::to_string(ticket->resource_id()));
}

void FieldLobbyScene::Created() {
  figures::Effect::Instance().LoadRequestBattleCommon();
  stage = engine::Build<FieldLobbyStage>();
  constexpr double kTick = 0.2;
  constexpr float kStatusHeight = 48;
  subscriptions << rx::Interval(kTick).Subscribe([this](auto) {
    home::FieldCharacterInfo::Spread(uiRoot->GetAllInChildren<home::FieldCharacterInfo>(), {}, kStatusHeight);
  });
}

void FieldLobbyScene::Destroyed() {
  places.clear();
  if (stage) stage->Object().Destroy();
}

Task<> FieldLobbyScene::StartSceneAsync() {
  for (size_t i = 0; i < stage->places.size(); ++i) places.push_back(std::make_unique<Place>());
  co_await home::LoadFieldStage(stageMapId, stage->Object());
}

FieldLobbyScene::Place* FieldLobbyScene::FindPlace(uint64_t playerId) const {
  const auto found = std::ranges::find(places, playerId, [](const auto& place) { return place->member.id; });
  return found == places.end() ? nullptr : found->get();
}

void FieldLobbyScene::Show(const std::vector<LobbyMember>& members) {
  for (auto& place : places) {
    const bool isThere = std::ranges::find(members, place->member.id, &LobbyMember::id) != members.end();
    if (place->member.id != 0 && !isThere) place = std::make_unique<Place>();
  }
  for (const auto& member : members) ShowMember(member);
}

void FieldLobbyScene::ShowMember(const LobbyMember& member) {
  const bool isSelf = member.id == app::StoredContext::Instance().Get<puser::Player>()->id();
  Place* place = isSelf ? places.front().get() : FindPlace(member.id);
  for (size_t i = 1; !place && i < places.size(); ++i) {
    if (places[i]->member.id == 0) place = places[i].get();
  }
  if (!place) return;  // all places are taken
  const LobbyMember before = std::exchange(place->member, member);
  ShowStatus(*place);
  if (before.id == member.id && (before.isInLobby || !member.isInLobby)) return;
  const auto index = std::ranges::find(places, place, &std::unique_ptr<Place>::get) - places.begin();
  place->loading = Load(*place, static_cast<size_t>(index)).Owned();
}

void FieldLobbyScene::ShowStatus(const Place& place) {
  if (!place.plate || !place.status) return;
  place.plate->PlayerInfo().SetLeader(place.member.isLeader);
  place.status->Show(place.member);
}

void FieldLobbyScene::Say(uint64_t playerId, const std::string& line) {
  const Place* const place = FindPlace(playerId);
  if (place && place->plate) place->plate->PlayerInfo().SetPartyChatMessage(line);
}

Task<> FieldLobbyScene::Load(Place& place, size_t index) {
  const auto& stored = app::StoredContext::Instance();
  bool isNew = false;
  if (index == 0) {
    isNew = co_await Dress(place, index, LobbyCharacter::OfPlayer(stored));
    place.plate->SetStoredData(stored);
  } else {
    const auto detail = co_await net::LobbyApi::RequestPlayerDetailAsync(place.member.id);
    isNew = co_await Dress(place, index, LobbyCharacter::Of(*detail));
    place.plate->SetPlayerDetail(*detail);
  }
  if (!isNew) co_return;
  joined.OnNext(place.member.id);
  co_await engine::NextFrame();
  const auto entry = figures::StateName(figures::CharacterState::Entry);
  auto& states = place.character->StateMachine();
  if (states.HasState(entry)) states.ChangeStateForce(entry);
}

Task<bool> FieldLobbyScene::Dress(Place& place, size_t index, LobbyCharacter look) {
  if (place.character && place.avatar == look.avatar) co_return false;
  const auto& weapon = look.weapon;
  co_await figures::Effect::Instance().WaitLoad();
  auto loaded = co_await common::MenuCharacterCreator::LoadCharacterAsync(
      std::make_shared<figures::AvatarComposer>(look.avatar, weapon.type, weapon.timelineType), *stage->places[index]);
  const figures::WeaponEffectRequest glow{
      .weaponType = weapon.type, .level = weapon.effectLevel, .useWeaponEffectType = weapon.useWeaponEffectType};
  place.character = std::make_unique<MenuCharacterController>(
      std::move(loaded), MenuCharacterController::Options{.weapon = glow, .isBoneControllerEnable = false});
  place.avatar = look.avatar;

  auto& model = place.character->GetCharacterTransform();
  home::AttachCapsule(model);
  auto& character = model.Add<home::FieldCharacter>();
  place.plate = home::FieldCharacterInfo::Create(*playerInfo, *uiRoot, model, playerInfoHeightOffset);
  character.SetFieldCharacterInfo(*place.plate);
  character.OpenProfileOnTap(place.member.id);
  place.status = engine::InstantiateChild(*readyObject, place.plate->Object());
  place.status->Object().SetSiblingIndex(0);  // draws the status over the names
  ShowStatus(place);
  co_return true;
}

}  // namespace social
