#include "assets/downloads/downloads.h"

#include "assets/content_test.h"

namespace assets {
namespace {

struct DownloadsTest : ContentTest {
  using DownloadPtr = std::shared_ptr<const Download>;

  std::vector<DownloadPtr> FetchAll() {
    std::vector<DownloadPtr> all;
    for (const auto& [id, info] : Storage::Instance().Files()) all.push_back(Downloads::Instance().Fetch(id));
    return all;
  }
  bool Finish(const std::vector<DownloadPtr>& downloads) {
    return StepUntil(
        [&] { return std::ranges::all_of(downloads, [](const auto& download) { return download->finish.IsDone(); }); });
  }
  int FilesThere() const {
    const std::filesystem::directory_iterator files(File(""));
    return static_cast<int>(std::ranges::count_if(files, [](const auto& entry) { return entry.is_regular_file(); }));
  }
};

TEST_F(DownloadsTest, CompleteDespiteServerErrors) {
  constexpr int kFiles = 2000;
  for (int i = 0; i < kFiles; ++i) {
    const auto content = "The content of " + std::to_string(i);
    const auto hash = Offer(100 + i, content);
    if (i % 50 != 7) continue;
    const loopback::HttpAnswer faults[] = {
        {.body = content, .breaksOffAfter = 5}, loopback::Answers("wrong"), loopback::Fails(500)};
    server.On("/android/" + hash, [content, fault = faults[i % 3]](const auto& call) {
      return call.number == 1 ? fault : loopback::Answers(content);
    });
  }
  Publish(5);
  ASSERT_TRUE(LoadList());
  loop.SetTimeScale(100);  // shortens the pauses between attempts
  auto& downloads = Downloads::Instance();
  downloads.ExtendDownloadLine(6);
  uint64_t bytes = 0;
  for (const auto& [id, info] : Storage::Instance().Files()) bytes += info.size;
  downloads.StartDownload(bytes);

  // The player leaves during the download.
  const auto first = FetchAll();
  ASSERT_TRUE(StepUntil([&] { return downloads.GetDownloadedCount() >= kFiles / 2; }));
  EXPECT_GT(downloads.GetCurrentDownloadProgress(), 0.4f);
  Restart();
  ASSERT_TRUE(LoadList());
  const auto there = FilesThere();
  const auto calls = server.Calls().size();
  EXPECT_GE(there, kFiles / 2);

  Downloads::Instance().ExtendDownloadLine(6);
  ASSERT_TRUE(Finish(FetchAll()));
  EXPECT_LE(server.Calls().size() - calls, kFiles - there + kFiles / 50 + 10);
  for (int i = 0; i < kFiles; ++i) {
    const auto id = static_cast<uint32_t>(100 + i);
    ASSERT_EQ(engine::ReadFile(Storage::Instance().FileOf(id)), "The content of " + std::to_string(i));
    ASSERT_TRUE(Storage::Instance().IsDownloaded(id));
  }
  EXPECT_EQ(FilesThere(), kFiles + 1) << "and the list itself, but nothing unfinished";
}

TEST_F(DownloadsTest, RunInOrderWhileTheyAreNeeded) {
  for (uint32_t id = 1; id <= 5; ++id) Offer(id, std::to_string(id));
  Publish(5);
  ASSERT_TRUE(LoadList());
  auto all = FetchAll();
  all.erase(all.begin() + 3);
  all.push_back(Downloads::Instance().Fetch(5));  // joins a download that is already running
  EXPECT_TRUE(Finish(all));
  EXPECT_FALSE(Storage::Instance().IsDownloaded(4));
  EXPECT_EQ(server.Calls().size(), 1u + 4);
  EXPECT_TRUE(Downloads::Instance().Fetch(5)->finish.IsDone()) << "it is there";
}

TEST_F(DownloadsTest, EndAtOnceOnAFullDisk) {
  const auto hash = Offer(1, "one");
  Publish(5);
  ASSERT_TRUE(LoadList());
  std::filesystem::create_symlink("/dev/full", File(hash + "_1_tmp"));
  const auto download = Downloads::Instance().Fetch(1);
  ASSERT_TRUE(Finish({download}));
  EXPECT_THROW(download->finish.GetTask().Get(), FileUnsaved);
  EXPECT_EQ(CallsOf("/android/" + hash), 1);
}

TEST_F(DownloadsTest, GiveUpAfterSomeTimeAndAttempts) {
  const auto hash = Offer(1, "one");
  server.On("/android/" + hash, loopback::Fails(500));
  Publish(5);
  ASSERT_TRUE(LoadList());
  const auto download = Downloads::Instance().Fetch(1);
  loop.SetTimeScale(100);
  ASSERT_TRUE(StepUntil([&] { return CallsOf("/android/" + hash) > 12; }));
  EXPECT_FALSE(download->finish.IsDone()) << "the time isn't over";
  loop.Step(30);
  ASSERT_TRUE(Finish({download}));
  EXPECT_THROW(download->finish.GetTask().Get(), DownloadFailed);
  EXPECT_TRUE(log.Contains("DL TimeOut : "));
}

TEST_F(DownloadsTest, FailAtOnceIfTheServerLacksTheFile) {
  const auto hash = Offer(1, "one");
  server.On("/android/" + hash, loopback::Fails(404));
  Publish(5);
  ASSERT_TRUE(LoadList());
  const auto download = Downloads::Instance().Fetch(1);
  ASSERT_TRUE(Finish({download}));
  EXPECT_THROW(download->finish.GetTask().Get(), FileUnavailable);
  EXPECT_EQ(CallsOf("/android/" + hash), 1);
  EXPECT_FALSE(exists(File("resource.cache"))) << "the list may be damaged, so the next start fetches it anew";
}

TEST_F(DownloadsTest, UnneededDownloadsAreCancelled) {
  for (uint32_t id : {1, 2})
    server.On("/android/" + Offer(id, std::to_string(id)), {.body = "", .fallsSilentAfter = 0});
  Offer(3, "three");
  Publish(5);
  ASSERT_TRUE(LoadList());
  auto all = FetchAll();
  loop.Step();
  all.erase(all.begin(), all.begin() + 2);
  const auto start = std::chrono::steady_clock::now();
  ASSERT_TRUE(Finish(all));
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
}

TEST_F(DownloadsTest, FileThatExceedsItsListedSizeIsCancelled) {
  server.On("/android/" + Offer(1, "one"), [](const auto& call) {
    return call.number == 1 ? loopback::Answers(std::string(5 << 20, 'x')) : loopback::Answers("one");
  });
  Publish(5);
  ASSERT_TRUE(LoadList());
  loop.SetTimeScale(100);
  ASSERT_TRUE(Finish(FetchAll()));
  EXPECT_TRUE(log.Contains("longer than its list says"));
  EXPECT_TRUE(Storage::Instance().IsDownloaded(1));
}

TEST_F(DownloadsTest, FailAtOnceIfTheFileCantBeSaved) {
  Offer(1, "one");
  Publish(5);
  ASSERT_TRUE(LoadList());
  std::filesystem::remove_all(File(""));
  ASSERT_TRUE(Finish(FetchAll())) << "The folder is made again.";
  EXPECT_TRUE(Storage::Instance().IsDownloaded(1));

  std::filesystem::remove_all(File(""));
  engine::ReplaceFile(folder / "Assets", "no folder can be made here");
  const auto download = Downloads::Instance().Fetch(1);
  EXPECT_TRUE(download->finish.IsDone());
  EXPECT_THROW(download->finish.GetTask().Get(), DownloadFailed);
}

}  // namespace
}  // namespace assets
