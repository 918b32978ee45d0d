#include "features/home/housing/roriz_appear_chara_directing_view.h"

#include "audio/sound.h"
#include "audio/voice_helper.h"
#include "engine/rx/sources.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/home/housing/room/roriz_model.h"
#include "features/home/housing/room/roriz_room.h"
#include "figures/effects/effect.h"
#include "scene/back_key_event.h"

namespace home {
namespace {

void ShowTable(const RorizRoom& room, bool isShown) {
  if (auto* const table = room.GetInterior(RorizInteriorAreaType::TableSet)) table->SetActive(isShown);
}

void ClearRoom(const RorizRoom& room) {
  room.SetShowCharacters(false);
  ShowTable(room, false);
  for (RorizSummonItem* const item : room.GetSummonItems()) item->Hide();
}

void RestoreRoom(const RorizRoom& room) {
  for (RorizSummonItem* const item : room.GetSummonItems()) {
    item->isWaitAppearSummonChara = false;
    item->Show();
  }
  ShowTable(room, true);
  room.SetShowCharacters(true);
}

}  // namespace

void RorizAppearCharaDirectingView::Created() { board->SetActive(false); }

engine::Task<> RorizAppearCharaDirectingView::StartAppear(RorizRoom& room) {
  const auto waiting = room.GetDirectingSummonItemList();
  const std::vector<engine::Weak<RorizSummonItem>> items(waiting.begin(), waiting.end());
  const rx::Guard camera = room.Stage().camera->UseDirectingCamera();
  const rx::Guard backKey(scene::BackKeyEvent::RedirectTo(*buttonSkip));
  const rx::Guard restore([room = engine::Weak(room), shown = engine::Weak(*board)] {
    if (shown) shown->SetActive(false);
    if (room) RestoreRoom(*room);
  });
  board->SetActive(true);
  for (size_t i = 0; i < items.size(); ++i) {
    ClearRoom(room);
    if (!co_await Present(room, items[i], i == 0)) break;
  }
}

engine::Task<bool> RorizAppearCharaDirectingView::Present(RorizRoom& room, engine::Weak<RorizSummonItem> waiting,
                                                          bool isFirst) {
  constexpr int kEntranceCue = 10497;
  RorizSummonItem& item = OrCancel(waiting);
  SetName(item.GetCharaNames());
  ShowTable(room, SizeOfSlot(item.Slot()) == proto::RorizItemType::Small);
  item.isWaitAppearSummonChara = false;
  item.Show(true);

  audio::Sound::Instance().PlayInBuildSE(kEntranceCue);
  if (const std::string cue = item.GetRandomVisitCharaVoice(); !cue.empty()) {
    audio::VoiceHelper::VoiceStop();
    audio::VoiceHelper::Play(cue);
  }

  rx::CompositeDisposable shot;
  shot << MoveCamera(room, item, isFirst);
  shot << engine::Tween::FromTo(1.f, 0.f, 0.5,
                                [fade = engine::Weak(*fadeEffect)](float alpha) {
                                  if (fade) fade->SetAlpha(alpha);
                                })
              .Play()
              .Owned();
  if (figures::Effect::Instance().IsEnableAndDisplay()) {
    auto& effect = engine::InstantiateChild(*appearEffect, item.Object());
    effect.Play();
    shot << [copy = engine::Weak(effect.Object())] {
      if (copy) copy->Destroy();
    };
  }
  const auto next = buttonNext->ObserveClick().Select([](auto) { return true; });
  const auto skip = buttonSkip->ObserveClick().Select([](auto) { return false; });
  // Never() prevents an end without a tap: if the client closes, the task is cancelled instead.
  co_return co_await engine::FirstOf(next.Merge(skip).Merge(rx::Never<bool>()));
}

rx::Disposable RorizAppearCharaDirectingView::MoveCamera(RorizRoom& room, const RorizSummonItem& item,
                                                         bool zoomsIn) const {
  engine::VirtualCamera& camera = room.Stage().camera->DirectingCamera();
  const engine::Transform& slot = item.Object().Transform();
  const glm::vec3 floor(slot.Position().x, 0, slot.Position().z);
  camera.Object().Transform().SetPosition(floor + slot.TransformDirection(offsetCameraPosition));
  camera.Object().Transform().LookAt(floor + slot.TransformDirection(offsetAimTarget));
  camera.fieldOfView = fieldOfView.Get();
  if (!zoomsIn || startFovAnimationSeconds == 0) return {};
  const auto zoom = [lens = engine::Weak(camera)](float degrees) {
    if (lens) lens->fieldOfView = degrees;
  };
  return engine::Tween::FromTo(fieldOfView + startOffsetFov, fieldOfView.Get(), startFovAnimationSeconds, zoom)
      .Play()
      .Owned();
}

void RorizAppearCharaDirectingView::SetName(const std::vector<std::string>& names) const {
  for (size_t i = 0; i < charaNames.size(); ++i) {
    charaNames[i]->Object().SetActive(i < names.size());
    if (i < names.size()) charaNames[i]->SetText(names[i]);
  }
}

}  // namespace home
