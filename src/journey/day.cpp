/*
 * Plays a player's day by touching named buttons and waiting for the scene that each should bring.
 * Go() and Do() are the usual steps, and they report a sight once the screen has settled. The
 * parts share one Day, because Draw() leaves its new pieces there for LevelUp() and PutIntoDeck(),
 * which return at once without them. Failure travels as the error that the walker throws after a
 * long wait.
 */
#include "journey/day.h"

#include <algorithm>
#include <memory>
#include <set>

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/scene/scene_world.h"
#include "engine/scene/scenes.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "features/common/icons/equipment_icon_view.h"
#include "journey/walker.h"
#include "proto/stored_data.pb.h"
#include "puser/equipment.pb.h"

namespace journey {
namespace {

constexpr int kLongestList = 20;     // in steps of the scroll view
constexpr int kLongestBattle = 400;  // in seconds

using EquipmentIds = std::set<uint64_t>;

EquipmentIds OwnedEquipment() {
  EquipmentIds ids;
  for (const auto& [id, piece] : app::StoredContext::Instance().Get<proto::StoredEquipment>()) ids.insert(id);
  return ids;
}

// Finds an object that a touch reaches.
const common::EquipmentIconView* FindIcon(const EquipmentIds& pieces) {
  for (const auto& root : engine::SceneWorld::Current().roots) {
    for (const auto* const icon :
         root->GetAllInChildren<common::EquipmentIconView>(engine::SceneObject::Which::ActiveOnly)) {
      // A wanted piece may have an icon without a button, or one that is disabled or covered. Such
      // icons are passed over, so TouchPiece() scrolls on.
      engine::Button* const button = pieces.contains(icon->EquipmentId()) ? icon->Button() : nullptr;
      if (button && button->IsUsable() && engine::simulation::FindTouchablePoint(button->Object())) return icon;
    }
  }
  return nullptr;
}

class Day {
 public:
  explicit Day(Walker& player) : player(player) {}

  // Plays the story's scenarios until the next stage is a battle.
  void FightInTheStory() {
    player.CloseArrivals();
    Go("hubQuest/button", "dungeon_top", "Adventure: the story and the dungeons.");
    Go("storyButton", "dungeon_story", "The story goes on here.");
    // Three stages at most. A won battle ends the loop, while a lost one uses up a round: a
    // scenario, a lost battle and another battle make three.
    for (int stage = 0; stage < 3; ++stage) {
      player.Touch("startButton");
      Arrive({"battle", "adventure"});
      if (engine::Scenes::Active() == "battle") {
        if (Fight("dungeon_story")) break;
        continue;
      }
      player.Wait(3);
      See("A scene of the story. The player skips it.");
      Go("skipButton", "dungeon_story", "What reading it has given, if it was new.");
      CloseRewards();
    }
    GoHome();
  }

  // Closes the rewards of a stage, and the dialog of a new level.
  void CloseRewards() {
    // Another dialog may follow the one just closed, so buttonOk is looked for until only
    // startButton is left. Two dialogs take three rounds.
    while (true) {
      player.Settle();
      player.WaitUntil([] { return FindTouchable("startButton") || FindTouchable("buttonOk"); }, "the next stage");
      if (!FindTouchable("buttonOk")) return;
      player.Touch("buttonOk");
    }
  }

  void ReceiveMissionRewards() {
    Go("buttonMission/button", "mission", "The missions.");
    Do("DailyTab/buttonTab", "Those of the day.");
    if (FindTouchable("receiveAll")) {
      Do("receiveAll", "The rewards of all that are complete.");
      Do("buttonOk", "What is left for today.");
      if (FindTouchable("buttonOk")) Do("buttonOk", "What the new points have brought.");
    }
    GoHome();
  }

  // Ten at once, if there are enough orbs.
  void Draw() {
    // Cleared before anything can end the draw early, so that the later parts don't work with the
    // pieces of an earlier draw.
    newPieces.clear();
    const EquipmentIds before = OwnedEquipment();
    Go("hubGacha/button", "gacha_top", "Here new characters are summoned.");
    player.CloseArrivalDialogs();
    Do("lumpButton/button", "Ten draws, at their price.");
    player.Touch("positiveButton");
    // The answer brings either the draw or a second question. Only a settled screen tells which.
    player.Settle();
    if (FindTouchable("negativeButton")) {
      Do("negativeButton", "The red orbs don't suffice. The player keeps the blue ones.");
      return GoHome();
    }
    Arrive({"gacha_result"});
    player.Settle();
    See("The draw. The player skips to its result.");
    Do("skipButton", "What came.");
    if (FindTouchable("buttonOk")) Do("buttonOk", "All ten.");
    // Both sides must be sorted, which the sets are. With 3 and 7 owned before and 3, 7, 9 and 12
    // now, 9 and 12 are new.
    std::ranges::set_difference(OwnedEquipment(), before, std::inserter(newPieces, newPieces.end()));
    Go("backButton", "gacha_top", "Back at the circle.");
    GoHome();
  }

  void LevelUp() {
    if (newPieces.empty()) return;
    Go("hubCorpsManagement/button", "character_portal", "Everything that makes characters stronger.");
    Go("enhancementMenuButton/button", "blacksmith", "The blacksmith.");
    const uint64_t piece = TouchPiece(newPieces);
    if (piece == 0) return GoHome();
    // From here on only the chosen piece counts, so PutIntoDeck() will look for this one and no
    // other.
    newPieces = {piece};
    player.Settle();
    See("The new character, and what can be spent on it.");
    if (!FindTouchable("item5001/button")) return GoHome();  // all whetstones are used up
    Do("item5001/button", "How many whetstones?");
    player.Touch("maxButton");
    Do("decisionButton", "What it will become.");
    Do("decision", "The price.");
    player.Touch("positiveButton");
    // Touch() would wait for the button, too, but the result has to be reported while its dialog
    // is still open.
    player.WaitUntil([] { return FindTouchable("closeButton") != nullptr; }, "the result");
    See("Stronger.");
    player.Touch("closeButton");
    player.Settle();
    GoHome();
  }

  void PutIntoDeck() {
    if (newPieces.empty()) return;
    Go("hubFormation/button", "character_deck", "The deck.");
    Do("subDeckButton", "Its sub slots lend their strength too.");
    if (FindTouchable("emptyButton")) {  // a slot for materials is still empty
      Do("emptyButton", "Who fits here?");
      if (TouchPiece(newPieces) == 0) player.Touch("closeButton");
      player.Settle();
      See("The new character is in the deck, if it fits there.");
    }
    GoHome();
  }

  void FightInADungeon() {
    Go("hubQuest/button", "dungeon_top", "Adventure again.");
    Do("dailyButton", "The dungeons of every day.");
    if (FindTouchable("Cell0/dungeonLock/lockObj")) Do("Cell0/dungeonLock/lockObj", "One has opened.");
    Go("Cell0/dungeonButton", "dungeon_weekmonster", "Today's dungeon.");
    Do("Cell2/stageButton", "The player is strong enough for the third difficulty.");
    // A lost battle is tried again, up to three in all. If activeButton can't be touched, the part
    // goes home without a fight instead of waiting for it in vain.
    for (int tries = 0; tries < 3 && FindTouchable("activeButton"); ++tries) {
      player.Touch("activeButton");
      if (Fight("dungeon_weekmonster")) break;
    }
    GoHome();
  }

 private:
  // Returns false if there is no result, since the battle or its connection was lost.
  bool Fight(std::string_view comesFrom) {
    Arrive({"battle"});
    player.WaitUntil([] { return FindTouchable("autoButton") != nullptr; }, "the battle");
    const bool isOnAuto = !engine::simulation::FindAllVisible("autoEffect").empty();  // since an earlier battle
    if (!isOnAuto) player.Touch("autoButton");
    player.Wait(3);
    See("A battle. The characters use their skills by themselves.");
    // Each second is a wait of its own, so a battle may last longer than the 120 seconds of game
    // time that a single WaitUntil() grants.
    for (int i = 0; i < kLongestBattle && engine::Scenes::Active() == "battle"; ++i) player.Wait(1);
    // A lost battle leads straight back to where it came from. The answer is kept in isWon before
    // the pages are turned, since the scene changes after them.
    Arrive({"battle_result", comesFrom});
    const bool isWon = engine::Scenes::Active() == "battle_result";
    while (engine::Scenes::Active() == "battle_result") {
      player.Wait(1);
      if (!FindTouchable("tapNextButton")) continue;
      See("A page of the battle's result.");
      player.Touch("tapNextButton");
    }
    Arrive({comesFrom});
    player.Settle();
    return isWon;
  }

  // Scrolls the list until it shows one of these pieces, and touches it. Returns 0 if the list has none.
  uint64_t TouchPiece(const EquipmentIds& pieces) {
    for (int scrolled = 0; scrolled < kLongestList; ++scrolled) {
      if (const auto* const icon = FindIcon(pieces)) {
        const uint64_t piece = icon->EquipmentId();  // a tap may give the icon another piece
        engine::simulation::Press(icon->Button()->Object());
        return piece;
      }
      engine::simulation::Drag({800, 400}, {800, 700});
      player.Wait(0.5);
    }
    return 0;
  }

  // Dialogs go first, because buttonHome can't be touched under them. The arrivals at the hub are
  // closed as well, so that the next part can reach its first button.
  void GoHome() {
    player.CloseArrivalDialogs();  // a cleared stage may have unlocked a special sale
    player.Touch("buttonHome");
    Arrive({"field_normal"});
    player.CloseArrivals();
  }
  // For buttons that lead to another scene; Do() is for those that stay in the same one.
  void Go(std::string_view button, std::string_view scene, const char* says) {
    player.Touch(button);
    Arrive({scene});
    player.Settle();
    See(says);
  }
  void Do(std::string_view button, const char* says) {
    player.Touch(button);
    player.Settle();
    See(says);
  }
  // Any of the scenes will do, but an error names the first alone, so the list must not be empty.
  void Arrive(std::initializer_list<std::string_view> scenes) {
    player.WaitUntil([&] { return std::ranges::count(scenes, engine::Scenes::Active()) > 0; }, *scenes.begin());
  }
  void See(const char* says) { player.sees({engine::Scenes::Active(), says}); }

  Walker& player;
  EquipmentIds newPieces;
};

}  // namespace

std::vector<std::function<void()>> PartsOfDay(Walker& player) {
  const auto day = std::make_shared<Day>(player);
  std::vector<std::function<void()>> parts;
  // Each function shares the ownership of the Day, so newPieces survives between parts and when
  // one is repeated. The walker is only referred to and must outlive the functions.
  for (const auto part : {&Day::FightInTheStory, &Day::ReceiveMissionRewards, &Day::Draw, &Day::LevelUp,
                          &Day::PutIntoDeck, &Day::FightInADungeon})
    parts.emplace_back([day, part] { (*day.*part)(); });
  return parts;
}

void PlayDay(Walker& player) {
  for (const auto& part : PartsOfDay(player)) part();
}

}  // namespace journey
