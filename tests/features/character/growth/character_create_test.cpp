#include "engine/simulation/pointer.h"
#include "engine/ui/input_field.h"
#include "features/character/growth/open_character_create.h"
#include "features/character/growth/rules/nickname.h"
#include "support/journey_test.h"

namespace character {
namespace {

using testing::Contains;
using testing::HasSubstr;

TEST(Nickname, HasOneToEightCharacters) {
  const std::pair<const char*, bool> cases[] = {
      {"", false}, {"A", true}, {"Abcdefgh", true}, {"Äöüäöüäö", true}, {"Abcdefghi", false}};
  for (const auto& [name, isValid] : cases) EXPECT_EQ(HasNicknameLength(name), isValid) << name;
}

struct CharacterCreateJourney : support::JourneyTest {
  void Submit(const std::string& name) {
    engine::simulation::FindVisible("inputField").Get<engine::InputField>()->SetText(name);
    Press("createButton");
  }
};

TEST_F(CharacterCreateJourney, RegistersAJobAndAName) {
  const std::string path = "/player/definitive/registration";
  Open("character_portal");
  OpenCharacterCreate(*this);
  Press("jobIcons.1/button");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Heals the others")));

  Submit("fuck😀");
  EXPECT_THAT(Texts(), Contains(HasSubstr("word that isn't allowed")));
  Press("positiveButton");
  Submit("Ada");
  Press("negativeButton");
  EXPECT_EQ(Requests(path), 0);

  RefuseNext(path, net::ApiErrorCode::PlayerNickNameDupe);
  Submit("Ada");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("already taken")));
  Press("positiveButton");

  Submit("Adelie");
  Press("positiveButton");
  WaitUntil([] { return Scene() == "character_portal"; });
  EXPECT_EQ(Stored().player().nickname(), "Adelie");
  EXPECT_EQ(Stored().player().job_id(), 2u);
}

}  // namespace
}  // namespace character
