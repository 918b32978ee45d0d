/*
 * Runs the reveal of a draw as nested coroutines. CreateAssets loads the stage's characters within
 * a time limit, then Play races PlayAll against the skip button and tidies up whichever ends
 * first. PlayAll goes through the cut scenes, releases the stage and turns over one card per
 * reward. The steps talk to the front view through its isNext flag: PlayCutScene and Reveal clear
 * it at their start, and CountDown returns early once it is set.
 */
#include "features/economy/gacha/reveal/gacha_reveal_sequence.h"

#include "assets/loading/async_loading_manager.h"
#include "audio/se_helper.h"
#include "audio/voice_helper.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/random/random.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "pmaster/equipment.pb.h"
#include "ui/sounds/in_build_music.h"

namespace economy {
namespace {

constexpr int kPullCutScene = 3, kMainCutScenes = 4;
constexpr int kSlashCue = 10510, kLastSlashCue = 10511, kCardCue = 10512;

// The end is fixed when this is called, not at the first poll. Unscaled time keeps the limit
// independent of the game's time scale.
std::function<bool()> After(double seconds) {
  const double end = engine::FrameLoop::Current().Time().unscaled + seconds;
  return [end] { return engine::FrameLoop::Current().Time().unscaled >= end; };
}

}  // namespace

// Members are initialised in the order of their declaration, and the cast reads both rewards and
// setting. It must stay declared after them.
GachaRevealSequence::GachaRevealSequence(RewardDataList drawn, GachaResultUIFrontView& front,
                                         GachaResultOpenEquipmentView& cards)
    : rewards(std::move(drawn)),
      cast(LotteryCast(rewards, setting, RollPercent)),
      front(front),
      cards(cards),
      stage(engine::Build<GachaResultCharacterView>()) {}

engine::Task<> GachaRevealSequence::CreateAssets() {
  const auto loading = stage->CreateAssets(setting, cast, front);
  // Gives the characters 20 seconds. A failure ends the wait too, and the reveal goes on after
  // logging it.
  co_await engine::Until([loading, isOver = After(20)] { return loading.IsDone() || isOver(); });
  if (loading.HasFailed()) engine::LogException(loading.Error());
  if (loading.IsDone()) co_return;
  // Cancel characters that are still loading: the pictures of the cards must not wait for them.
  loading.Dispose();
  figures::ReleaseUnusedCharacterAssets();
}

engine::Task<> GachaRevealSequence::Play() {
  {
    bool isSkip = false;
    // The handler writes to isSkip by reference, so the guard is declared after the flag and is
    // destroyed before it.
    const rx::Guard skipping(front.SkipButton().ObserveClick().Subscribe([&isSkip](auto) { isSkip = true; }));
    const auto playing = PlayAll();
    co_await engine::Until([&] { return isSkip || playing.IsDone(); });
    if (isSkip) audio::SeHelper::Stop();
  }
  // The pull scene starts this music as well, but a skip may come before that scene.
  ui::Play(ui::InBuildBgm::GachaResult);
  // PlayAll has already released the stage if the cards were reached, so the weak reference is
  // tested first.
  if (stage) stage->Release();
  // Characters whose model failed to load are cached without it: drop them, or the next battle shows them so.
  if (assets::AsyncLoadingManager::Instance().HasLeftOut()) figures::ReleaseUnusedCharacterAssets();
  front.HidePullObject();
  front.HideBlind();
  front.HideButtons();
  cards.ResetSlashEffect();
  cards.Object().SetActive(false);
}

engine::Task<> GachaRevealSequence::PlayAll() {
  try {
    for (int number = 1; number <= cast.CutSceneCount(); ++number) co_await PlayCutScene(number);
    stage->Release();
    cards.Object().SetActive(true);
    for (const auto& reward : rewards) co_await Reveal(reward);
  } catch (const engine::Cancelled&) {
    // Cancellation must pass through. Caught below, it would be logged as a failure and the task
    // would look finished.
    throw;
  } catch (const std::exception& error) {
    engine::LogError(std::string("The reveal of a draw ended early: ") + error.what());
  }
}

engine::Task<> GachaRevealSequence::PlayCutScene(int number) {
  // Scenes 1 to 4 use main timelines 0 to 3, and scenes 5 and 6 use titan timelines 0 and 1.
  const bool isTitan = number > kMainCutScenes;
  const GachaTimeline shot = isTitan ? engine::At(setting.listTitanTimelines, number - kMainCutScenes - 1)
                                     : engine::At(setting.listMainTimelines, number - 1);
  front.isNext = false;
  // Must come before PlayShot, whose flash depends on the number and on whether the scene is the
  // last.
  front.SetCutScene(number, number == cast.CutSceneCount());
  // Scenes 1, 2 and the titans can be cut short. The third waits for the swipe instead, and the
  // fourth plays to its end because nothing can set isNext.
  front.SetActiveNextButton(number < kPullCutScene || isTitan);
  if (number == 1)
    stage->ShowMainAndLineup(shot);
  else if (isTitan)
    stage->ShowTitan(shot);
  else
    stage->ShowHighRarityCharacter(shot);

  // The shot already runs while the code below waits for the swipe. In the pull scene the swipe
  // alone decides when to move on, whether the shot's time is over or not.
  const auto playing = PlayShot(shot);
  if (number == kPullCutScene) {
    front.RequestSwipe();
    co_await engine::Until([this] { return !front.IsRequestSwipe(); });
    front.HidePullObject();
    front.HideBlind();
    ui::Play(ui::InBuildBgm::GachaResult);
    co_return;
  }
  co_await playing;
  // Without a press the shot ran its full time. After a press its effects and flash may still be
  // going and would reach into the next scene.
  if (!front.isNext) co_return;
  stage->StopAllEffect();
  front.HideBlind();
}

engine::Task<> GachaRevealSequence::PlayShot(GachaTimeline shot) {
  if (shot.cue != 0) audio::Sound::Instance().PlayInBuildSE(shot.cue);
  // A negative flashAt means no flash. With a duration of 5, a flashAt of 3 waits 3, flashes and
  // waits 2, while -1 waits 0 and then the whole 5.
  const float flashAt = std::max(shot.flashAt, 0.f);
  co_await CountDown(flashAt);
  // A press during the first wait still gets here, and PlayCutScene then hides the flash.
  if (shot.flashAt >= 0)
    front.FlashEnable(engine::kWhite, shot.burns ? figures::FadeMode::Burn : figures::FadeMode::Default);
  co_await CountDown(shot.duration - flashAt);
}

engine::Task<> GachaRevealSequence::Reveal(GachaResultEquipmentData reward) {
  front.isNext = false;
  front.SetActiveNextButton(true);
  cards.Prepare(reward, setting);
  // A press during the slashes stays set, so the loop below passes its first wait at once and
  // finishes the card's animation too.
  co_await PlaySlashes(LotteryEffectNum(reward, setting, RollPercent));

  cards.ResetSlashEffect();
  audio::Sound::Instance().PlayInBuildSE(kCardCue);
  if (reward.bonus.equipment->member_id() != 0)
    audio::VoiceHelper::PlayCharacter(*reward.bonus.equipment, audio::VoiceCategory::Card, 1);
  if (reward.Rarity() >= setting.highRarityOpenReward) front.PlayBlind(engine::kWhite);
  cards.Play();

  // One press finishes the card's animation, and the next one moves on.
  while (true) {
    co_await engine::Until([this] { return front.isNext; });
    if (cards.IsOverNextTime()) co_return;
    cards.SetNextTime();
    front.isNext = false;
  }
}

engine::Task<> GachaRevealSequence::PlaySlashes(GachaSlashes slashes) {
  engine::Random& random = engine::SharedRandom();
  std::vector<float> angles = setting.listSlashAngles;
  // Plays count - 1 slashes, as the final one follows below: a count of 4 gives i = 1, 2 and 3,
  // which also choose the colours. Used angles are erased from the copy so that none repeats, and
  // the loop ends early when they run out.
  for (int i = 1; i < slashes.count && !angles.empty() && !front.isNext; ++i) {
    const auto angle = angles.begin() + random.Next(static_cast<int>(angles.size()));
    Slash(i, *angle, kSlashCue);
    angles.erase(angle);
    co_await CountDown(random.Range(setting.slashWaitTimeMin, setting.slashWaitTimeMax));
  }
  co_await WaitForPicture();
  // A press leaves out the final slash and goes straight to the card.
  if (front.isNext) co_return;
  Slash(slashes.trigger, setting.lastSlashAngles, kLastSlashCue);
  co_await CountDown(setting.slashEndTime);
}

// A picture that loads late fades in on the card; one that fails to load stays out.
engine::Task<> GachaRevealSequence::WaitForPicture() {
  // The limit of 3 seconds starts here, after the slashes, and a press ends the wait as well.
  co_await engine::Until(
      [this, isOver = After(3)] { return !cards.IsCharacterImageLoading() || front.isNext || isOver(); });
}

void GachaRevealSequence::Slash(int trigger, float angle, int cue) {
  cards.PlaySlashEffect(engine::ThemeColor(engine::At(setting.slashColors, trigger)), angle);
  audio::Sound::Instance().PlayInBuildSE(cue);
}

engine::Task<> GachaRevealSequence::CountDown(double seconds) {
  // Polls once a frame, so a wait can last up to a frame too long. Zero or negative seconds return
  // without waiting for a frame.
  while (seconds > 0 && !front.isNext) {
    co_await engine::NextFrame();
    seconds -= engine::FrameLoop::Current().Time().delta;
  }
}

}  // namespace economy
