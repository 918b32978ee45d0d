#include "features/home/housing/room/roriz_summon_item.h"

#include "app/clock/app_date_time.h"
#include "app/settings/graphics_settings.h"
#include "engine/animation/animation_player.h"
#include "engine/effects/vfx_instance.h"
#include "engine/geometry/collider.h"
#include "engine/log.h"
#include "engine/random/random.h"
#include "engine/scene/instantiate.h"
#include "engine/task/contained.h"
#include "engine/text/format.h"
#include "features/home/field/characters/field_character_configurator.h"
#include "features/home/housing/room/roriz_model.h"
#include "features/home/housing/room/summon_item_referencer.h"
#include "features/home/housing/rules/usable_favorite_charas.h"
#include "figures/composers/character_creator.h"
#include "figures/data/motion.h"
#include "master/master_util.h"
#include "master/queries/housing.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"

namespace home {
namespace {

constexpr char kItemClipName[] = "anime1";

}  // namespace

engine::Task<engine::Weak<RorizSummonItem>> RorizSummonItem::CreateAsync(puser::RorizItemArea record,
                                                                         engine::Weak<engine::SceneObject> anchor,
                                                                         SummonItemContext context) {
  const auto row = master::RorizItemMaster::FindById(record.item_id());
  if (!row) throw engine::KeyNotFound("Not Found RorizItemMaster! Id:" + std::to_string(record.item_id()));
  engine::SceneObject& model = OrCancel(co_await LoadRorizModel(row->resource_id(), anchor));
  const engine::Weak item = model.Add<RorizSummonItem>();
  bool isComplete = false;
  const rx::Guard undo([&] {
    if (!isComplete && item) item->Object().Destroy();
  });
  item->slot = record.roriz_item_area_id();
  item->referencer = model.Get<SummonItemReferencer>();
  if (!item->referencer) throw engine::InvalidOperation("The model " + model.Name() + " has no SummonItemReferencer.");
  AddItemShadow(model, item->referencer->shadowOffset, item->referencer->shadowSize);
  for (const RorizVisit& visit : VisitsOf(record)) {
    if (const auto visitor = VisitorOfLineup(visit.lineupId)) item->charas.push_back({visit, visitor});
  }

  const figures::CharacterCreator creator;
  for (Chara& chara : item->charas) {
    engine::SceneObject* const position = item->referencer->GetCharaPosition(chara.visit.position);
    chara.direction = position ? item->FindDirection(chara.visit) : nullptr;
    if (!chara.direction) continue;
    const auto visitor = co_await engine::Contained(
        [&] { return creator.CreateAsync(figures::CreateCharacterData::ForEquipment(*chara.equipment), *position); });
    RorizSummonItem& self = OrCancel(item);
    chara.model = visitor;
    if (visitor) self.SetUpChara(chara, context);
  }
  isComplete = true;
  co_return item;
}

const SummonItemCharaDirection* RorizSummonItem::FindDirection(const RorizVisit& visit) const {
  const bool isAloneOnLargeItem = SizeOfSlot(slot) == proto::RorizItemType::Large && charas.size() == 1;
  const uint32_t pattern =
      isAloneOnLargeItem ? 0 : master::RorizVisitorLineupMaster::FindById(visit.lineupId)->motion_pattern();
  const auto* const direction = referencer->GetCharaDirection(static_cast<int>(pattern), visit.position);
  if (direction && !direction->charaAnime.empty()) return direction;
  engine::LogError(engine::Format("The summon item {0} has no pose for pattern {1}, position {2}.", Object().Name(),
                                  pattern, visit.position));
  return nullptr;
}

void RorizSummonItem::SetUpChara(Chara& chara, const SummonItemContext& context) {
  FieldCharacterConfigurator::SetUpNpc(*chara.model, figures::LoadMotion(chara.direction->charaAnime),
                                       context.visitorCollider.Get());
  const engine::SceneObject* const effect = Object().Child(chara.direction->effect);
  if (effect && app::GraphicsSettings::EffectDisplayMode() == app::EffectModes::All) {
    engine::SceneObject& copy = engine::InstantiateChild(*effect, *chara.model);
    copy.Transform().SetLocalPosition(chara.direction->offsetPosition);
    chara.effect = copy.Get<engine::VfxInstance>();
  }
  if (context.isTutorial) return;
  RorizCharacterVoice::AnswerTaps(*chara.model, chara.equipment->id(), context.voice);
  if (context.receiveThanks && !chara.visit.isReceived) AddReceiveButton(chara, context);
}

void RorizSummonItem::AddReceiveButton(Chara& chara, const SummonItemContext& context) {
  constexpr glm::vec3 kAboveHead{0, 2.1f, 0};
  auto& button = engine::Instantiate(*context.thanksButton, context.thanksButtonRoot.Get());
  button.Object().SetActive(false);
  button.Follow(*chara.model, kAboveHead);
  chara.receiveButton = button;
  RunOn(button.ObserveTap(), [this, &chara, receive = context.receiveThanks] { return ReceiveThanks(chara, receive); });
}

engine::Task<> RorizSummonItem::ReceiveThanks(Chara& chara, SummonItemContext::ReceiveThanks receive) {
  co_await receive(slot, chara.visit.lineupId);
  if (chara.receiveButton) chara.receiveButton->Object().Destroy();
}

engine::DateTime RorizSummonItem::ReturnDate() const {
  engine::DateTime latest;
  for (const Chara& chara : charas) {
    if (const auto date = app::AppDateTime::TryParseDateTime(chara.visit.returnAt)) latest = std::max(latest, *date);
  }
  return latest;
}

std::vector<std::string> RorizSummonItem::GetCharaNames() const {
  std::vector<std::string> names;
  for (const Chara& chara : charas) names.push_back(master::MasterUtil::GetText(chara.equipment->text_name()));
  return names;
}

std::string RorizSummonItem::GetRandomVisitCharaVoice() const {
  std::vector<std::string> cues;
  for (const Chara& chara : charas) {
    if (const auto voice = master::RorizVisitorVoiceMaster::FindByEquipmentId(chara.equipment->id()))
      cues.insert(cues.end(), {voice->summon_voice_name1(), voice->summon_voice_name2(), voice->summon_voice_name3()});
  }
  std::erase(cues, "");
  return cues.empty() ? "" : cues[static_cast<size_t>(engine::SharedRandom().Next(static_cast<int>(cues.size())))];
}

void RorizSummonItem::Show(bool isDirecting) {
  Object().SetActive(true);
  const bool hasVisitors = IsExistsCharaAny() && !isWaitAppearSummonChara;
  if (hasVisitors && !referencer->itemAnime->empty()) {
    auto& player = Object().GetOrAdd<engine::AnimationPlayer>();
    player.AddClip(figures::LoadMotion(referencer->itemAnime), kItemClipName);
    player.Play(kItemClipName);
  }
  for (const Chara& chara : charas) {
    if (!chara.model) continue;
    chara.model->SetActive(hasVisitors);
    if (chara.receiveButton) chara.receiveButton->Object().SetActive(hasVisitors && !isDirecting);
    if (hasVisitors) StartChara(chara);
  }
}

void RorizSummonItem::StartChara(const Chara& chara) const {
  chara.model->Get<engine::AnimationPlayer>()->Play();
  if (chara.effect) chara.effect->KickTrigger(chara.direction->triggerStart);
  if (chara.direction->itemBlendAnime.empty()) return;
  const std::string name = engine::Format("Blend{0}", chara.visit.position);
  auto& player = Object().GetOrAdd<engine::AnimationPlayer>();
  player.AddClip(figures::LoadMotion(chara.direction->itemBlendAnime), name);
  player.Blend(name, 1, 0);
}

void RorizSummonItem::Hide() {
  Object().SetActive(false);
  for (const Chara& chara : charas) {
    if (chara.receiveButton) chara.receiveButton->Object().SetActive(false);
  }
}

void RorizSummonItem::Destroyed() {
  for (const Chara& chara : charas) {
    if (chara.receiveButton) chara.receiveButton->Object().Destroy();
  }
}

}  // namespace home
