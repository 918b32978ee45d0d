/*
 * Plays whole battles in the client against the simulated world and takes pictures at chosen
 * moments. Each test opens the field, enters a battle and waits for the first wave, then steers
 * the fight from the world's side by winning waves, adding guests or sending scripted events.
 * Waiting goes by what the client shows or what the fight has reached, not by fixed times; short
 * waits only choose the moment within an animation. For a picture the loop's time is stopped, and
 * in some tests the world's battles are frozen too.
 */
#include "engine/camera/camera.h"
#include "engine/drawing/screenshot.h"
#include "engine/text/names.h"
#include "gallery/gallery.h"
#include "master/battle_property_indices.h"
#include "support/battle_entry.h"
#include "world/referee/battles.h"

TEST_F(Gallery, BattleFromStartToVictory) {
  const auto isShown = [](const std::string& text) { return std::ranges::count(journey::VisibleTexts(), text) > 0; };
  // Freezes the world's battles as well as the client's time. With only the client stopped, the
  // fight could run on during the picture and the client would have to catch up afterwards.
  const auto lookAfter = [&](double seconds, const std::string& detail) {
    player.Wait(seconds);
    world.Battles().isFrozen = true;
    loop.SetTimeScale(0);
    Look(detail);
    loop.SetTimeScale(1);
    world.Battles().isFrozen = false;
  };

  Open("field_normal");
  support::OpenBattle(*this);
  player.WaitUntil([&] { return isShown("Battle start"); }, "the banner");
  lookAfter(0.3, "start");

  support::WaitForWave(*this, 1);
  // Taken once the first wave is running, so the list holds the enemies of that wave.
  const auto enemies = support::RunningBattle()->Parts().Enemies();
  // Looks at the displayed HP, so the wait ends when the hit can be seen and not when the server
  // has counted it.
  const auto isHurt = [](const auto& enemy) { return enemy->Data().hp.DisplayRatio() < 1; };
  player.WaitUntil([&] { return std::ranges::any_of(enemies, isHurt); }, "a hit");
  lookAfter(0.15, "hit");

  // Winning wave 1 leads to wave 2, and winning that to wave 3. The last WinWave, after the boss
  // picture, ends the battle.
  for (const int wave : {2, 3}) {
    world.Battles().WinWave();
    support::WaitForWave(*this, wave);
  }
  lookAfter(3, "boss");

  world.Battles().WinWave();
  player.WaitUntil([&] { return isShown("Victory"); }, "the victory");
  lookAfter(0.5, "victory");

  // The result shows the battle's last picture.
  const rx::Guard drawing(
      [before = std::exchange(engine::CameraDrawing(), engine::DrawIntoTarget)] { engine::CameraDrawing() = before; });
  // The swapped drawing function is in place before the result appears; its guard puts the earlier
  // one back when the test ends.
  player.WaitUntil([&] { return isShown("Tap to continue"); }, "the result");
  lookAfter(0.3, "result");
}

// All victors are in the picture behind the result.
TEST_F(Gallery, BattleWonByAParty) {
  Open("field_normal");
  support::OpenBattle(*this, sample::kOneWaveStage);
  support::WaitForWave(*this, 1);
  // Guests join one at a time, and each is awaited before the next. The comparison is for an exact
  // count, so a party that grew by two between checks would never match.
  for (size_t allies = 2; allies <= 4; ++allies) {
    world.Battles().AddGuest();
    player.WaitUntil([&] { return support::RunningBattle()->Parts().Allies().size() == allies; }, "an ally");
  }
  player.Wait(3);
  // exchange installs the drawing into a target and keeps the earlier function in the guard, which
  // restores it even if the test stops early. It must be done before the win, so that the battle's
  // last picture is really drawn.
  const rx::Guard drawing(
      [before = std::exchange(engine::CameraDrawing(), engine::DrawIntoTarget)] { engine::CameraDrawing() = before; });
  world.Battles().ForceWin();
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Tap to continue") > 0; }, "the result");
  Look();
}

// Gives each character a status, the player's hero the first.
TEST_F(Gallery, BattleStatuses) {
  using Ailment = proto::StatusAilment;
  using realtime::EvCode;
  world.Player().Merge("proto.StoredData { contents { list { key: 1 value { contents_id: 1 stage_id: 212002 } } } }");
  Open("field_normal");
  // Frozen before the battle opens, so no fighting disturbs the statuses that are scripted below.
  world.Battles().isFrozen = true;
  support::OpenBattle(*this, 211003);
  support::WaitForWave(*this, 1);
  // Switches an ailment on or off for a deck's front character by sending the client the events a
  // server would send. The property change carries the state; the hit effect is added only when
  // switching on, as nothing hits the character when a status ends.
  const auto set = [this](int16_t id, Ailment::Enum kind, int32_t isOn) {
    const int index = master::BattlePropertyIndices().ResolveAilmentIndex(static_cast<uint8_t>(kind));
    world.Battles().Script(0, EvCode::CharacterPropertyChanged,
                           realtime::ByteChanges{{0, id}, {1, 0}, {static_cast<uint8_t>(index), isOn}});
    if (isOn == 0) return;
    world.Battles().Script(
        0, EvCode::HitEffect,
        battle::messages::HitEffect::CreateOther(id, 0, battle::messages::OperationType::Ailment, kind, 0));
  };
  // Each round gives four decks one ailment each, matched by position: deck 1 gets Sleep and then
  // Frozen, deck 1011 gets Stun and then Poison. The pictures are named after the first of each
  // round.
  for (const auto& kinds : {std::array{Ailment::Sleep, Ailment::Stun, Ailment::Blind, Ailment::Confusion},
                            std::array{Ailment::Frozen, Ailment::Poison, Ailment::Fate, Ailment::Barrier}}) {
    constexpr std::array<int16_t, 4> kDecks = {1, 1011, 1012, 1013};
    for (size_t i = 0; i < kDecks.size(); ++i) set(kDecks[i], kinds[i], 1);
    player.Wait(1.2);
    loop.SetTimeScale(0);
    Look(engine::EnumName(kinds.front()));
    loop.SetTimeScale(1);
    // The round's ailments are taken off and given a moment to fade, so they do not mix with the
    // next ones.
    for (size_t i = 0; i < kDecks.size(); ++i) set(kDecks[i], kinds[i], 0);
    player.Wait(0.3);
  }
}

TEST_F(Gallery, BattleOfASpiritHostAgainstTheNightCaller) {
  using realtime::EvCode;
  // Merged before the game is opened, so that the client starts with job 12 and the deck that
  // belongs to it.
  world.Player().Merge(R"(proto.StoredData {
    player { job_id: 12 } job { list { key: 12 value { job_id: 12 level: 30 exp: 44700 job_deck_idx: 1 } } }
    job_deck { list { key: 12 value { id: 12 idx: 1 job_id: 12 line1_main_front: 541 line1_main_rear: 502 } } } })");
  Open("field_normal");
  support::OpenBattle(*this, 3170202);
  support::WaitForWave(*this, 1);
  // Stops the client's time only; the world's battles are not frozen here.
  const auto lookAfter = [this](double seconds, const std::string& detail) {
    player.Wait(seconds);
    loop.SetTimeScale(0);
    Look(detail);
    loop.SetTimeScale(1);
  };
  // Starts listening before auto mode is switched on, so a release cannot slip by while the test
  // is still waiting for the spirits.
  const auto released = engine::FirstOf(realtime::RaiseEvent::ObserveEventWithCode(EvCode::PossessionRelease));
  // Full auto lets the hero act without any input from the test, which then only waits for what
  // happens.
  realtime::RaiseEvent::SendSelf(EvCode::AutoModeInput,
                                 static_cast<uint8_t>(battle::messages::AutoMode::FullAutoSwitchOn));
  const auto* fight = world.Battles().LastFight();
  player.WaitUntil([&] { return fight->Find(1)->Front().spirits.size() == 2; }, "two spirits");
  lookAfter(1, "called");
  player.WaitUntil([&] { return released.IsDone(); }, "the release");
  lookAfter(0.5, "released");
  // Deck 1011 is the enemy's. The wait watches the form in the world's own fight, and the short
  // delay after it gives the client time to show the change.
  player.WaitUntil([&] { return fight->Find(1011)->Front().form == 1; }, "her face");
  lookAfter(0.8, "unmasked");
}
