#include "engine/io/file_in_use.h"

#include <gmock/gmock.h>

#include "engine/io/files.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(FileInUse, EndsAreForgottenAfterAWeek) {
  const support::TemporaryFolder folder;
  const auto startAfterEnd = [&folder] {
    ReplaceFile(folder / "reading/film.1-2.3", "");  // the mark of another run
    return DeleteFilesLeftInUse(folder.path);
  };
  EXPECT_THAT(startAfterEnd(), IsEmpty());
  EXPECT_THAT(startAfterEnd(), ElementsAre("film"));
  EXPECT_THAT(DeleteFilesLeftInUse(folder.path), ElementsAre("film"));

  const auto list = folder / "ended.list";
  last_write_time(list, last_write_time(list) - std::chrono::days(8));
  EXPECT_THAT(DeleteFilesLeftInUse(folder.path), IsEmpty());
  EXPECT_THAT(startAfterEnd(), IsEmpty()) << "the power may have failed twice";
}

}  // namespace
}  // namespace engine
