/*
 * Drives the loading manager through requests against a test server and a package folder, and
 * checks what is held, downloaded, asked and cancelled. A test offers bundles, publishes a list
 * that names them, and then requests them. The loop has to turn for a request to leave the queue,
 * unless its data is already there or it is given up. The manager and the app's folders are shared
 * by the process, so the fixture redirects the data folder to its own and puts it back. Assets
 * stay held until their request is disposed or their scope ends, not until the request object
 * goes.
 */
#include "assets/loading/async_loading_manager.h"

#include "assets/content_test.h"
#include "engine/scene/instantiate.h"

namespace assets {
namespace {

using engine::Texture;
using testing::ElementsAre;
using testing::IsEmpty;

// Turns a request into a task, so that a test can see through Get() whether whoever awaits it goes
// on or is cancelled.
engine::Task<> Await(AsyncLoadingRequest request) { co_await request; }

// An asset whose reader crashes.
struct Deadly {};
// _Exit skips destructors and exit handlers, so what was on the disk when the read began stays
// there, as after a real crash.
void ReadValue(const engine::Layout&, std::shared_ptr<const Deadly>&) { std::_Exit(1); }

// A fixture with two bundles on the server and one in the client's package.
struct AsyncLoadingManagerTest : ContentTest {
  // The list has to be published after the offers and loaded after that, or the client wouldn't
  // know the ids 100 and 200. The hash of bundle 100 is kept because both its download path and
  // its file on the disk are named after it.
  AsyncLoadingManagerTest() {
    hash = Offer(100, R"({ "ui/frame.texture": { "size": [8, 4] },
                           "icons.sprite": [{ "name": "coin", "size": [1, 1] }, { "name": "gem", "size": [2, 2] }],
                           "notes.txt": "Hello" })");
    Offer(200, R"({ "200.texture": { "size": [9, 9] } })");
    Publish(5);
    EXPECT_TRUE(LoadList());
    engine::ReplaceFile(folder / "package/android/title",
                        R"({ "exit.prefab": { "@children": [{ "@name": "label" }] } })");
  }
  ~AsyncLoadingManagerTest() override { engine::AppFolders().data = data; }

  AsyncLoadingRequest Request(AssetRequest wanted) { return Manager().Request(std::move(wanted)); }
  AsyncLoadingManager& Manager() { return AsyncLoadingManager::Instance(); }
  // Waits until the request has left the queue, which also happens when it failed or was dropped.
  // Success has to be checked separately with IsExistData or GetData.
  bool Finish(const AsyncLoadingRequest& request) {
    return StepUntil([&] { return !request.IsExistRequest(); });
  }
  // Lists the keys held in one scope and level, sorted so that tests don't depend on the manager's
  // order. A whole bundle has its id as key, such as "100", and an asset has "100/frame".
  std::vector<std::string> Held(Scope scope = Scope::Current, CacheLevel level = CacheLevel::Default) {
    std::vector<std::string> keys;
    for (const auto& [key, loaded] : Manager().GetLoadedDataList(scope, level)) keys.push_back(key);
    std::ranges::sort(keys);
    return keys;
  }

  const engine::TextsInTest texts;
  // Members are set before the constructor's body runs, so the downloads there already go to the
  // test's folder. The old path is kept for the destructor.
  const std::filesystem::path data = std::exchange(engine::AppFolders().data, folder.path);
  std::string hash;
};

TEST_F(AsyncLoadingManagerTest, RequestsShareAssets) {
  const auto first = Request({.dataPath = "100", .names = {"frame"}});
  EXPECT_FALSE(first.IsExistData());
  ASSERT_TRUE(Finish(first));
  const auto frame = first.GetData<Texture>();
  ASSERT_TRUE(frame);
  EXPECT_EQ(frame->name + std::to_string(frame->width), "frame8");

  const auto second = Request({.dataPath = "100", .names = {"frame"}});
  EXPECT_TRUE(second.IsExistData()) << "what is there needs no frame";
  EXPECT_EQ(second.GetData<Texture>(), frame);
  EXPECT_EQ(Manager().GetData<Texture>("100", "frame"), frame);

  // The second Dispose must not count. If it released the asset once more, the share of the second
  // request would be gone and the check after the step would fail.
  first.Dispose();
  first.Dispose();
  EXPECT_FALSE(first.GetData<Texture>());
  loop.Step();
  EXPECT_TRUE(second.IsExistData());
  second.Dispose();
  // With the last request disposed the manager no longer finds the texture, but the pointer taken
  // earlier still owns it.
  EXPECT_FALSE(Manager().GetData<Texture>("100", "frame"));
  EXPECT_EQ(frame->height, 4) << "whoever shows it keeps it";
  // Both requests were served by a single download.
  EXPECT_EQ(CallsOf("/android/" + hash), 1);
}

TEST_F(AsyncLoadingManagerTest, FileThatEndsTheClientTwiceIsLeftOut) {
  // Each call is a new start of the client on the same disk, so what an earlier start left there
  // decides whether the file is read.
  const auto loadAfterStart = [this] {
    Restart();
    EXPECT_TRUE(LoadList());
    const auto request = Request({.dataPath = "100", .names = {"frame"}, .option = Option::Async | Option::Optional});
    EXPECT_TRUE(Finish(request));
    return request;
  };
  for (const int downloads : {1, 2}) {
    const auto request = loadAfterStart();
    EXPECT_EQ(CallsOf("/android/" + hash), downloads) << "the copy on the disk isn't used again";
    // EXPECT_EXIT runs the read in a child process, so the test survives the crash and only traces
    // on the disk carry over to the next start. The reader for Deadly runs in GetData, which is
    // why Finish succeeds beforehand.
    EXPECT_EXIT(request.GetData<Deadly>(), testing::ExitedWithCode(1), "");
  }
  // After two crashes the third start finishes the request without a texture, and the download
  // count stays at 2.
  EXPECT_FALSE(loadAfterStart().GetData<Texture>());
  EXPECT_EQ(CallsOf("/android/" + hash), 2);

  // The id stays 100 but the content is new, so the two crashes must count against that one file
  // and not against the bundle's id.
  Offer(100, R"({ "frame.texture": { "size": [8, 4] } })");
  Publish(6);
  EXPECT_TRUE(loadAfterStart().GetData<Texture>()) << "the server's next version may be sound";
}

TEST_F(AsyncLoadingManagerTest, RetryReadsFileThatEndedTheClient) {
  const auto loadAfterStart = [this] {
    Restart();
    // Set again after every restart, so that the same object goes on collecting dialogs and the
    // counts below span all three starts.
    net::ErrorDialogs::Use(dialogs);
    EXPECT_TRUE(LoadList());
    const auto request = Request({.dataPath = "100", .names = {"frame"}});
    EXPECT_TRUE(Finish(request));
    EXPECT_TRUE(request.GetData<Texture>());
  };
  // Leaves an empty file in the reading folder, named after the bundle's hash, in place of a real
  // crash. This needs no child process, unlike the test above.
  const auto end = [this](const std::string& run) { engine::ReplaceFile(File("reading/" + hash + run + ".1"), ""); };
  // One end is passed over silently and the second brings up the dialog. Trying again reads the
  // file and clears the count, so the third end counts as a first one and adds no dialog.
  end(".1-1");
  loadAfterStart();
  EXPECT_THAT(dialogs->shown, IsEmpty());
  end(".2-2");
  loadAfterStart();
  EXPECT_THAT(dialogs->shown, ElementsAre("Dialog/ErrorFileDLMessage"));
  end(".3-3");
  loadAfterStart();
  EXPECT_EQ(dialogs->shown.size(), 1u) << "the earlier ends are forgotten";
}

TEST_F(AsyncLoadingManagerTest, FindsAssetsInABundle) {
  // No names hold the bundle itself, while AllRead holds its assets without folder or extension,
  // so "ui/frame.texture" becomes "100/frame". The two sprites of "icons" give "100/icons" and
  // "100/icons.gem". Names match regardless of case, but the key keeps the spelling of the
  // request. Missing names are passed over while the others load, and OnlyGetServer holds nothing.
  const struct {
    std::vector<std::string> names;
    Option option;
    std::vector<std::string> held;
  } cases[] = {
      {{}, Option::None, {"100"}},
      {{}, Option::AllRead, {"100/coin", "100/frame", "100/gem", "100/notes"}},
      {{"icons"}, Option::AllSubAssets, {"100/icons", "100/icons.gem"}},
      {{"UI/Frame.texture"}, Option::Async, {"100/UI/Frame.texture"}},
      {{"notes", "nothing", "frame"}, Option::Async, {"100/frame", "100/notes"}},
      {{"nothing"}, Option::Optional, {}},
      {{}, Option::OnlyGetServer, {}},
  };
  for (const auto& c : cases) {
    int completed = 0;
    const auto request = Request(
        {.dataPath = "100", .names = c.names, .option = c.option, .complete = [&](const auto&) { ++completed; }});
    ASSERT_TRUE(Finish(request));
    EXPECT_EQ(Held(), c.held);
    // The callback comes exactly once, even if nothing was found or nothing was to be held.
    EXPECT_EQ(completed, 1);
    // One Dispose gives back everything the request brought in, however many keys that were, so
    // the next case starts with nothing held.
    request.Dispose();
    EXPECT_THAT(Held(), IsEmpty());
  }
  EXPECT_TRUE(Request({.dataPath = "100", .names = {"nothing"}}).IsExistData()) << "it is known to be missing";
  // Without FromStreamingAssets the name "title" is refused at once by an exception and doesn't
  // enter the queue.
  EXPECT_THROW(Request({.dataPath = "title"}), engine::ArgumentError);
}

TEST_F(AsyncLoadingManagerTest, ScopeDeterminesTheLifetime) {
  // The request objects are thrown away here without Dispose, so from now on only the scope
  // decides how long the assets stay.
  Finish(Request({.dataPath = "100", .names = {"frame"}}));
  Finish(Request({.dataPath = "200", .scope = Scope::NextScene, .cacheLevel = CacheLevel::System}));
  Finish(Request({.dataPath = "200", .names = {"200"}, .scope = Scope::Cache, .cacheLevel = CacheLevel::SkillIcon}));
  Finish(Request(
      {.dataPath = "title", .names = {"exit"}, .scope = Scope::Resident, .option = Option::FromStreamingAssets}));
  // Bundles 100, 200 and title are open. The two requests for 200 differ in scope and level but
  // share one open bundle.
  EXPECT_EQ(engine::AssetBundle::AllOpen().size(), 3u);

  // Resolve drops what the current scene held and moves the assets for the next scene into its
  // place. "200" therefore appears under Current, and a second Resolve drops it as well.
  Manager().Resolve();
  EXPECT_THAT(Held(), IsEmpty());
  EXPECT_THAT(Held(Scope::Current, CacheLevel::System), ElementsAre("200"));
  // The cached "200/200" and the resident "title/exit" are single assets and don't keep a bundle
  // open, whereas "200" is held as a whole bundle.
  EXPECT_EQ(engine::AssetBundle::AllOpen().size(), 1u) << "only the scene's own";
  Manager().Resolve();
  EXPECT_THAT(Held(Scope::Current, CacheLevel::System), IsEmpty());

  EXPECT_THAT(Held(Scope::Cache, CacheLevel::SkillIcon), ElementsAre("200/200"));
  Manager().ClearData(Scope::Cache, CacheLevel::SkillIcon);
  EXPECT_THAT(Held(Scope::Cache, CacheLevel::SkillIcon), IsEmpty());
  // The request named no level, yet the resident asset is found under System. Neither Resolve nor
  // clearing the cache touches it.
  EXPECT_THAT(Held(Scope::Resident, CacheLevel::System), ElementsAre("title/exit"));
}

TEST_F(AsyncLoadingManagerTest, UnusedBundlesCloseAfterAFewFrames) {
  const AssetRequest wanted{.dataPath = "title", .option = Option::FromStreamingAssets};
  const auto request = Request(wanted);
  loop.StepUntil([&] { return request.IsExistData(); });
  request.Dispose();
  for (int i = 0; i < 3; ++i) loop.Step();
  // Using the bundle again starts the wait anew. It is still open six frames after the first
  // Dispose, because only three have passed since the second, and it is closed after five.
  Request(wanted).Dispose();
  for (int i = 0; i < 3; ++i) loop.Step();
  EXPECT_EQ(engine::AssetBundle::AllOpen().size(), 1u);
  loop.Step();
  loop.Step();
  EXPECT_THAT(engine::AssetBundle::AllOpen(), IsEmpty());
}

TEST_F(AsyncLoadingManagerTest, PrefabsCanBeCopied) {
  const auto request = Request({.dataPath = "title", .names = {"exit"}, .option = Option::FromStreamingAssets});
  ASSERT_TRUE(Finish(request));
  auto& exit = engine::Instantiate(*request.GetData<engine::SceneObject>());
  EXPECT_TRUE(exit.IsActiveInHierarchy());
  EXPECT_TRUE(exit.Child("label"));
}

TEST_F(AsyncLoadingManagerTest, CompletesRequestsInOrder) {
  std::vector<std::string> done;
  // The name is copied into the callback, which runs long after note has returned. The list is
  // captured by reference and outlives the wait below.
  const auto note = [&](std::string name) { return [&done, name](const auto&) { done.push_back(name); }; };
  Request({.dataPath = "100", .names = {"frame"}, .complete = note("downloaded")});
  // The package needs no download, so this could be ready before the first request, but its
  // callback still has to wait its turn.
  Request({.dataPath = "title", .option = Option::FromStreamingAssets, .complete = note("from the package")});
  const auto cancelled = Request({.dataPath = "200", .complete = note("cancelled")});
  // A resource that doesn't exist leaves the queue without its callback, unlike a missing name
  // inside a bundle.
  Request({.dataPath = "Boot/Nothing", .category = Category::Resource, .complete = note("not there")});
  // An exception from a callback is logged and must not stop the queue, so the request after it
  // still completes.
  Request({.dataPath = "100", .delaySeconds = 0.2, .complete = [](const auto&) { throw engine::Error("careless"); }});
  Request({.dataPath = "100", .names = {"frame"}, .complete = note("there")});
  // Disposed before the loop has turned, so its callback must not run.
  cancelled.Dispose();
  const auto finished = Manager().IsFinishLoading();
  ASSERT_TRUE(StepUntil([&] { return finished.IsDone(); }));
  EXPECT_THAT(done, ElementsAre("downloaded", "from the package", "there"));
  EXPECT_TRUE(log.Contains("careless"));
  // With nothing left in the queue the progress is 1, so a loading bar ends full.
  EXPECT_EQ(Manager().GetCurrentRequestProgress(), 1);
}

TEST_F(AsyncLoadingManagerTest, UnknownBundleUpdatesTheResourceList) {
  const auto optional = Request({.dataPath = "300", .names = {"300"}, .option = Option::Optional});
  ASSERT_TRUE(Finish(optional));
  EXPECT_FALSE(optional.GetData<Texture>());
  // The one call is the list loaded by the fixture. An optional request for an unknown id ends
  // without data and without asking for a newer list.
  EXPECT_EQ(CallsOf("/resource/list/android"), 1);

  Offer(300, "{}");
  // The client isn't told about the new list. The required request has to fetch it by itself when
  // it doesn't find 300, and it does so without a dialog.
  Publish(6);
  const auto known = Request({.dataPath = "300"});
  ASSERT_TRUE(Finish(known));
  EXPECT_TRUE(known.IsExistData());
  EXPECT_THAT(dialogs->shown, IsEmpty());

  // The first answer tries again and fails in the same way, which brings up the second dialog. The
  // negative answer there causes the soft reset and cancels the waiting task.
  dialogs->answers = {net::AlertButton::Positive, net::AlertButton::Negative};
  const auto unknown = Await(Request({.dataPath = "301"}));
  ASSERT_TRUE(StepUntil([&] { return unknown.IsDone(); }));
  EXPECT_THAT(dialogs->shown, ElementsAre("Dialog/ErrorFileDLMessage", "Dialog/ErrorFileDLMessage"));
  EXPECT_EQ(dialogs->softResets, 1);
  EXPECT_THROW(unknown.Get(), engine::Cancelled);
}

TEST_F(AsyncLoadingManagerTest, DamagedFileIsDownloadedAgain) {
  Finish(Request({.dataPath = "100", .option = Option::OnlyGetServer}));
  // Spoils the downloaded file under its own name, so the client only notices when it opens it.
  // The second request then replaces the file, which makes two downloads.
  engine::ReplaceFile(File(hash), "{ damaged");
  const auto request = Request({.dataPath = "100", .names = {"frame"}});
  ASSERT_TRUE(Finish(request));
  EXPECT_TRUE(request.GetData<Texture>());
  EXPECT_EQ(CallsOf("/android/" + hash), 2);
}

TEST_F(AsyncLoadingManagerTest, FailedFileRestartsTheClient) {
  // The first file arrives but can't be opened, the second never arrives, and each has its own
  // message.
  const struct {
    std::string content;
    loopback::HttpAnswer answer;
    const char* message;
  } cases[] = {
      {"no bundle", loopback::Answers("no bundle"), "Dialog/ErrorFileLoadingMessage"},
      {"never", loopback::Fails(404), "Dialog/ErrorFileDLMessage"},
  };
  loop.SetTimeScale(100);
  for (const auto& c : cases) {
    const auto path = "/android/" + Offer(400, c.content);
    // The path contains the hash returned by Offer, so the answer can only be replaced after the
    // offer.
    server.On(path, c.answer);
    Publish(version + 1);
    ASSERT_TRUE(LoadList());
    dialogs->answers = {net::AlertButton::Negative};
    const auto request = Request({.dataPath = "400", .names = {"frame"}});
    const auto behind = Request({.dataPath = "100"});
    ASSERT_TRUE(StepUntil([&] {
      // Moves the loop on by a second at each check, so that waits measured in loop time pass
      // quickly.
      loop.Step(1);
      return !behind.IsExistRequest();
    }));
    EXPECT_EQ(dialogs->shown.back(), c.message);
    EXPECT_FALSE(request.IsExistData());
    // The soft reset also drops the requests queued behind the failed one, so this one ends
    // without data although nothing is wrong with its bundle.
    EXPECT_FALSE(behind.IsExistData());
  }
  EXPECT_EQ(dialogs->softResets, 2);
}

TEST_F(AsyncLoadingManagerTest, RetryContinuesTheRequest) {
  // The server's handler keeps its own share of the flag and reads it while the test changes it,
  // hence the shared pointer and the atomic.
  const auto isDown = std::make_shared<std::atomic<bool>>(true);
  server.Tamper([isDown](const auto& call, auto& answer) {
    if (*isDown && call.path.starts_with("/android/")) answer = loopback::Fails(503);
  });
  const auto frame = Request({.dataPath = "100", .names = {"frame"}});
  const auto notes = Request({.dataPath = "100", .names = {"notes"}});
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(1);
    // The server recovers only once the dialog is up, so the first failure is certain to be
    // reported. After that both requests go on with their data and without a soft reset.
    if (!dialogs->shown.empty()) *isDown = false;
    return !notes.IsExistRequest();
  }));
  EXPECT_TRUE(frame.IsExistData() && notes.IsExistData());
  EXPECT_THAT(dialogs->shown, ElementsAre("Dialog/ErrorFileDLMessage")) << "one question for all that was lost";
  EXPECT_EQ(dialogs->softResets, 0);
}

TEST_F(AsyncLoadingManagerTest, DeadConnectionIsReportedBeforeAllFilesFail) {
  std::vector<std::string> paths;
  for (uint32_t id = 400; id < 410; ++id) paths.push_back("/android/" + Offer(id, "bundle " + std::to_string(id)));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  const auto asksForTheLast = std::make_shared<std::atomic<bool>>(false);
  // The handler keeps a copy of the last path, 409, and notes whether that file is ever asked for.
  server.Tamper([asksForTheLast, last = paths.back()](const auto& call, auto& answer) {
    if (call.path == last) *asksForTheLast = true;
    if (call.path.starts_with("/android/")) answer = loopback::Fails(503);
  });
  std::vector<AsyncLoadingRequest> requests;
  for (uint32_t id = 400; id < 410; ++id) requests.push_back(Request({.dataPath = std::to_string(id)}));
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(1);
    // Two dialogs mean that trying again was also cut short. If all ten files had to fail first,
    // 409 would have been requested by now.
    return dialogs->shown.size() == 2;
  }));
  EXPECT_FALSE(*asksForTheLast);
}

TEST_F(AsyncLoadingManagerTest, ToleratedFailuresAreLeftOut) {
  server.On("/android/" + Offer(400, "never"), loopback::Fails(404));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  // While this guard is held, a required file that fails is left out without a soft reset, and
  // HasLeftOut tells that it happened.
  const rx::Guard tolerance = Manager().TolerateFailures();
  const auto missing = Request({.dataPath = "400", .names = {"frame"}});
  const auto behind = Request({.dataPath = "100", .names = {"frame"}});
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(1);
    return !behind.IsExistRequest();
  }));
  EXPECT_FALSE(missing.GetData<Texture>());
  EXPECT_TRUE(behind.GetData<Texture>());
  EXPECT_TRUE(Manager().HasLeftOut());

  const auto leftover = Request({.dataPath = "400", .names = {"frame"}, .option = Option::Optional});
  tolerance.Dispose();
  // Ending the tolerance leaves no such request in the queue, and the loop needn't turn for that.
  EXPECT_FALSE(leftover.IsExistRequest());
  EXPECT_EQ(dialogs->softResets, 0);
}

TEST_F(AsyncLoadingManagerTest, FailedPictureIsLeftOut) {
  server.On("/android/" + Offer(400, "never"), loopback::Fails(404));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  // No tolerance is in force here. The option alone lets the queue go on past the 404 without a
  // dialog.
  const auto picture = Request({.dataPath = "400", .names = {"frame"}, .option = Option::Optional});
  const auto behind = Request({.dataPath = "100", .names = {"frame"}});
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(1);
    return !behind.IsExistRequest();
  }));
  EXPECT_FALSE(picture.GetData<Texture>());
  EXPECT_TRUE(behind.GetData<Texture>());
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

// A damaged reply with the list would otherwise be kept for ever.
TEST_F(AsyncLoadingManagerTest, RetryDownloadsTheWholeList) {
  Offer(400, R"({ "400.texture": { "size": [8, 4] } })");
  // Works on a copy, so the sound list remains for the second Publish.
  auto damaged = list;
  auto& hash = *damaged.mutable_resource()->at(400).mutable_hash();
  // The first character is sure to change: 'a' becomes 'b' and anything else becomes 'a'. The
  // client then asks for a file the server doesn't have.
  hash[0] = hash[0] == 'a' ? 'b' : 'a';
  Publish(version + 1, damaged, damaged.resource().size());
  ASSERT_TRUE(LoadList());
  // The sound list gets the same version number as the damaged one. Asking only for newer changes
  // would bring nothing, so trying again has to fetch the whole list.
  Publish(version);
  dialogs->answers = {net::AlertButton::Positive};
  const auto request = Request({.dataPath = "400", .names = {"400"}});
  ASSERT_TRUE(Finish(request));
  EXPECT_TRUE(request.GetData<Texture>());
  EXPECT_THAT(dialogs->shown, ElementsAre("Dialog/ErrorFileDLMessage"));
}

TEST_F(AsyncLoadingManagerTest, BulkDownloadSkipsMissingFiles) {
  for (uint32_t id : {400, 401}) server.On("/android/" + Offer(id, std::to_string(id)), loopback::Fails(404));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  // Trying again doesn't help against a 404, so after this one answer both files are skipped and
  // 200 is still downloaded.
  dialogs->answers = {net::AlertButton::Positive};
  for (const char* id : {"400", "401", "200"}) Request({.dataPath = id, .option = Option::OnlyGetServer});
  ASSERT_TRUE(StepUntil([&] { return Manager().GetRequestListNum() == 0; }));
  EXPECT_THAT(dialogs->shown, ElementsAre("Dialog/ErrorFileDLMessage")) << "one question for both";
  EXPECT_EQ(dialogs->softResets, 0);
  EXPECT_TRUE(Storage::Instance().IsDownloaded(200));
}

TEST_F(AsyncLoadingManagerTest, SlowPictureDoesntDelayOtherRequests) {
  // The server takes these calls but sends nothing, so the downloads neither succeed nor fail
  // while the test runs.
  for (uint32_t id : {400, 401}) server.On("/android/" + Offer(id, std::to_string(id)), {.fallsSilentAfter = 0});
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  const auto late = Request({.dataPath = "400", .names = {"400"}, .option = Option::Optional});
  const auto behind = Request({.dataPath = "title", .option = Option::FromStreamingAssets});
  // An optional request that is still downloading lets later ones pass, an exception to the usual
  // order.
  ASSERT_TRUE(Finish(behind));
  EXPECT_TRUE(late.IsExistRequest());

  const auto ofThisScene = Await(Request({.dataPath = "401"}));
  const auto forTheNext = Request({.dataPath = "200", .scope = Scope::NextScene});
  // Before the scene changes, the required request of the old scene is cancelled and the one for
  // the next scene is completed. The optional request does not hold this up and stays in the
  // queue.
  const auto leaving = Manager().FinishForNextScene();
  ASSERT_TRUE(StepUntil([&] { return leaving.IsDone(); }));
  EXPECT_TRUE(forTheNext.IsExistData());
  EXPECT_THROW(ofThisScene.Get(), engine::Cancelled);
  EXPECT_TRUE(late.IsExistRequest());
}

TEST_F(AsyncLoadingManagerTest, PictureThatCantBeOpenedDelaysNothing) {
  Offer(400, "no bundle");
  const auto path = "/android/" + Offer(401, "no bundle either");
  // The first download brings a file that can't be opened and the next one never ends, which keeps
  // the request in the middle of its second attempt.
  server.On(path, [](const auto& call) {
    return call.number == 1 ? loopback::Answers("no bundle either") : loopback::HttpAnswer{.fallsSilentAfter = 0};
  });
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  const auto damaged = Request({.dataPath = "400", .names = {"400"}, .option = Option::Optional});
  const auto late = Request({.dataPath = "401", .names = {"401"}, .option = Option::Optional});
  ASSERT_TRUE(Finish(damaged)) << "it is left out";
  // Only from here on is the second download under way. Without this wait the request behind might
  // be served before the case to be tested arises.
  ASSERT_TRUE(StepUntil([&] { return CallsOf(path) == 2; }));
  const auto behind = Request({.dataPath = "200", .names = {"200"}});
  ASSERT_TRUE(Finish(behind));
  EXPECT_TRUE(behind.GetData<Texture>());
  EXPECT_TRUE(late.IsExistRequest()) << "its second download hasn't ended";
}

TEST_F(AsyncLoadingManagerTest, FailedIconIsAlwaysLeftOut) {
  server.On("/android/" + Offer(700000001, "never"), loopback::Fails(404));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  for (const auto scope : {Scope::Cache, Scope::NextScene}) {
    // No Option::Optional is given. The failure of this id is tolerated anyway, in both scopes.
    const auto icon = Request({.dataPath = "700000001", .names = {"700000001"}, .scope = scope});
    ASSERT_TRUE(Finish(icon));
    EXPECT_FALSE(icon.GetData<Texture>());
  }
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(AsyncLoadingManagerTest, FailedListUpdateIsRepeated) {
  Offer(300, "{}");
  Publish(6);
  server.Tamper([isLost = std::make_shared<std::atomic<bool>>(true)](const auto& call, auto& answer) {
    // The path is compared first, so only a call for the list uses up the flag. exchange returns
    // true once, which loses the first update and lets the next one through.
    answer.hangsUp = call.path == "/resource/list/android" && isLost->exchange(false);
  });
  const auto known = Request({.dataPath = "300"});
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(1);
    return !known.IsExistRequest();
  }));
  EXPECT_TRUE(known.IsExistData());
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(AsyncLoadingManagerTest, ErrorDialogDoesntDelayASoftReset) {
  server.On("/android/" + Offer(400, "never"), loopback::Fails(404));
  Publish(version + 1);
  ASSERT_TRUE(LoadList());
  // An empty answer leaves the dialog open, as if the player hadn't pressed anything yet.
  dialogs->answers = {std::nullopt};
  const auto waiting = Await(Request({.dataPath = "400"}));
  ASSERT_TRUE(StepUntil([&] {
    loop.Step(100);
    return dialogs->open == 1;
  }));
  // Clearing the queue must also close the open dialog, or the client would wait for an answer to
  // a question that no longer matters.
  Manager().ClearAllRequest();
  EXPECT_TRUE(StepUntil([&] { return Manager().GetRequestListNum() == 0; }));
  EXPECT_EQ(dialogs->open, 0);
  EXPECT_THROW(waiting.Get(), engine::Cancelled) << "nobody should go on without the file";
}

TEST_F(AsyncLoadingManagerTest, HoldsNothingAfterDestroy) {
  const auto resident = Request({.dataPath = "title", .scope = Scope::Resident, .option = Option::FromStreamingAssets});
  ASSERT_TRUE(Finish(resident));
  const auto running = Request({.dataPath = "100"});
  // Destroy releases resident assets too and gives up the request still running.
  Manager().Destroy();
  EXPECT_THAT(engine::AssetBundle::AllOpen(), IsEmpty());
  // A request made now isn't queued. It is logged and reports its data as present, so that nobody
  // waits for it for ever.
  EXPECT_TRUE(Request({.dataPath = "200"}).IsExistData());
  EXPECT_TRUE(log.Contains("Request in Destroying. AssetBundle:200"));
  app::Hanger::ResetProcessState();
  // Requests can outlive the manager that served them, so disposing them after the reset must
  // still work.
  resident.Dispose();
  running.Dispose();
}

}  // namespace
}  // namespace assets
