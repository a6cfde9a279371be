/*
 * Runs the whole way of an update against a local file server: the packaged content is brought
 * along, the server's list is compared with the own one, changed files are fetched and the version
 * is raised. The fixture writes a packaged program and fills the server; tests then offer an
 * update or hotfix, call Run and look at the files, the version and the number of requests.
 * PatchManager, Hotfix and Device keep static state, so tests set back what they change there. The
 * later tests take single steps by themselves, such as the download, the hotfix file, the signed
 * question and pictures.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "app/patch/Hotfix.h"
#include "app/patch/PatchManager.h"
#include "content/FileServer.h"
#include "content/GlobalCfg.h"
#include "content/LoadImageController.h"
#include "content/patch/ConfigServer.h"
#include "core/LuaFileUtil.h"
#include "core/encoding/Base64.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"

namespace {

// A missing file reads as "(none)", which keeps it apart from an empty one.
std::string Read(const std::string& path) { return LuaFileUtil::GetFileBuffer(path).value_or("(none)"); }

void Write(const std::string& path, const std::string& content) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::ofstream(path, std::ios::binary) << content;
}

// One line of a patch list: name, size and MD5, as for "s" with "same;1;" and its hash.
std::string LineOf(const std::string& name, const std::string& content) {
  return name + ";" + std::to_string(content.size()) + ";" + Md5Text(content) + "\n";
}

// A program with version 5 of its content, and a server that has version 7.
struct Patch : testing::Test {
  FileServer server;
  const std::string data = GlobalCfg::DATA_ABNAME();
  const std::string large = std::string(300000, 'L');

  void SetUp() override {
    const std::string packaged = Device::streamingPath + PatchManager::RelativePath();
    Write(Device::streamingPath + "/appinfo.txt", "5");
    Write(packaged + "/" + data, "data 5");
    Write(packaged + "/ChannelParams.txt", "");
    // "same" and "old" are only in the list; of the three, just the data file is really written to
    // the package.
    Write(packaged + "/PatchInfo.txt", LineOf(data, "data 5") + LineOf("same", "s") + LineOf("old", "o"));
    server.files = {{"/" + data, "data 7"}, {"/same", "s"}, {"/old", "changed"}, {"/new", large}};
    std::string list;
    for (auto& [path, content] : server.files) list += LineOf(path.substr(1), content);
    // The list goes in after the loop, so it doesn't name itself.
    server.files["/PatchInfo.txt"] = list;
  }

  // Plays one start of the program up to the end of its patching. The sleep gives the downloads
  // real time while Advance moves the game's own; after 10000 frames, at least 20 seconds, the run
  // counts as hanging and the test fails.
  void Run(bool isPatching) {
    auto patches = PatchManager::Instance();
    patches->Init();
    auto run = patches->StartRoutine(patches->StartAutoPatchTask(isPatching, [](auto& file, auto& own, auto& current) {
      AssetBundlePatcher::Instance()->GeneratePatchedInfo(file, own, current);
    }));
    for (int frames = 0; frames < 10000 && run; frames++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      World::Advance(0.1f);
    }
    EXPECT_FALSE(run);
  }
  void OfferUpdate() {
    Hotfix::ThisHotfixInfo = MakeShared<HotfixInfo>();
    Hotfix::ThisHotfixInfo->ab = {7, server.url};
  }
  // The offer is static and would otherwise reach the next test.
  void TearDown() override { Hotfix::ThisHotfixInfo = nullptr; }
  std::string Downloaded(const std::string& name) { return Read(PatchManager::sDestfolder() + "/" + name); }
};

TEST_F(Patch, TheFirstStartBringsTheDataAlong) {
  Run(false);
  EXPECT_EQ(Downloaded(data), "data 5");
  EXPECT_EQ(PatchManager::VersionInfo(), 5);
  // IsPatched tells that the packaged copy is still the right one. An update takes that away from
  // the files it replaces.
  EXPECT_TRUE(AssetBundlePatcher::Instance()->IsPatched("old"));
}

// Built elsewhere, or by a clock that ran ahead.
TEST_F(Patch, TheContentOfAnotherProgramIsNoUpdate) {
  Run(false);
  Write(Device::streamingPath + "/appinfo.txt", "4");
  Write(Device::streamingPath + PatchManager::RelativePath() + "/" + data, "data 4");
  // The version file has been rewritten underneath, so the remembered version has to go before the
  // next start.
  PatchManager::CleanVersionInfo();
  Run(false);
  EXPECT_EQ(Downloaded(data), "data 4");
  EXPECT_EQ(PatchManager::VersionInfo(), 4);
}

TEST_F(Patch, AnUpdateSurvivesACutLineAndFetchesOnlyWhatHasChanged) {
  // Two answers break off halfway and the third is whole, which makes the 3 requests below.
  server.cuts["/new"] = 2;
  OfferUpdate();
  Run(true);
  EXPECT_EQ(Downloaded("new"), large);
  EXPECT_EQ(Downloaded("old"), "changed");
  EXPECT_EQ(Downloaded(data), "data 7");
  EXPECT_EQ(server.requests["/new"], 3);
  EXPECT_EQ(server.requests["/same"], 0);
  EXPECT_EQ(server.requests["/" + data], 1);
  EXPECT_EQ(PatchManager::VersionInfo(), 7);
  // The record of finished downloads serves only an update that is still under way, so it goes
  // with the last step.
  EXPECT_FALSE(std::filesystem::exists(PatchManager::loadedInfoPath()));

  auto copies = AssetBundlePatcher::Instance();
  EXPECT_TRUE(copies->IsPatched("same"));
  EXPECT_FALSE(copies->IsPatched("old") || copies->IsPatched("new"));
}

TEST_F(Patch, AnInterruptedUpdateGoesOnWhereItWas) {
  Run(false);
  Write(PatchManager::sDestfolder() + "/new", large);
  // A file counts as fetched only with its entry here, which is made for version 7. "new" has one
  // and isn't asked for again; "old" has none and is.
  DownloadedInfo::Record(7, "new");
  OfferUpdate();
  Run(true);
  EXPECT_EQ(server.requests["/new"], 0);
  EXPECT_EQ(server.requests["/old"], 1);
  EXPECT_EQ(PatchManager::VersionInfo(), 7);

  // The same when only the last steps are missing.
  Write(Device::persistentPath + "/appinfo.txt", "5");
  World::Reset();
  Run(true);
  EXPECT_EQ(server.requests["/old"], 1);
  EXPECT_EQ(PatchManager::VersionInfo(), 7);
  EXPECT_FALSE(AssetBundlePatcher::Instance()->IsPatched("old"));
}

TEST_F(Patch, AnUpdateThatLacksOnlyItsListIsFinished) {
  Run(false);
  // Only "old" differs from the packaged list, and it is already there and recorded. With nothing
  // left to fetch, the version must still go up to 7.
  server.files["/PatchInfo.txt"] = LineOf(data, "data 5") + LineOf("same", "s") + LineOf("old", "changed");
  Write(PatchManager::sDestfolder() + "/old", "changed");
  DownloadedInfo::Record(7, "old");
  OfferUpdate();
  Run(true);
  EXPECT_EQ(server.requests["/old"], 0);
  EXPECT_EQ(PatchManager::VersionInfo(), 7);
  EXPECT_FALSE(AssetBundlePatcher::Instance()->IsPatched("old"));
}

TEST_F(Patch, WithoutTheServersListNothingIsReplaced) {
  Run(false);
  server.files.erase("/PatchInfo.txt");
  server.files["/fix"] = "x";
  OfferUpdate();
  // Version, address, hash and size of a hotfix. It is fetched even though the update itself comes
  // to nothing without its list.
  Hotfix::ThisHotfixInfo->patch = {2, server.url + "/fix", Md5Text("x"), 1};
  Run(true);
  EXPECT_EQ(server.requests["/fix"], 1);
  EXPECT_EQ(Downloaded(data), "data 5");
  EXPECT_EQ(PatchManager::VersionInfo(), 5);
}

TEST_F(Patch, AHotfixWithoutItsSizeStaysWhereItIs) {
  server.files["/fix"] = "x";
  Hotfix::ThisHotfixInfo = MakeShared<HotfixInfo>();
  // The size is 0 here, and a hotfix without one isn't even asked for.
  Hotfix::ThisHotfixInfo->patch = {2, server.url + "/fix", Md5Text("x"), 0};
  Run(true);
  EXPECT_EQ(server.requests["/fix"], 0);
}

TEST_F(Patch, ADamagedHotfixIsLeftOutAndTheRestComes) {
  Run(false);
  server.files["/fix"] = "x";
  OfferUpdate();
  // The hash is that of another text, so the hotfix is refused once it has arrived. That must not
  // stop the update behind it.
  Hotfix::ThisHotfixInfo->patch = {2, server.url + "/fix", Md5Text("y"), 1};
  Run(true);
  EXPECT_EQ(Downloaded(data), "data 7");
  EXPECT_EQ(PatchManager::VersionInfo(), 7);
}

TEST_F(Patch, WithoutALocalNetworkThePlayerDecides) {
  Device::reachability = Reachability::CarrierData;
  OfferUpdate();
  // Refusing comes first because it downloads nothing and leaves the whole update for the second
  // round; the other way round there would be nothing to ask about.
  for (bool agrees : {false, true}) {
    auto patches = PatchManager::Instance();
    auto box = patches->goUpdataTips = SceneObject::Create("box");
    patches->lbTips = box->Add<Label>();
    patches->btnAgreeUpdata = SceneObject::Create("agree", box);
    patches->btnRefuseUpdata = SceneObject::Create("refuse", box);
    box->SetActive(false);
    patches->Init();
    auto run = patches->StartRoutine(patches->StartAutoPatchTask(true, {}));
    for (int frames = 0; frames < 10000 && !box->ActiveSelf(); frames++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      World::Advance(0.01f);
    }
    // The sum of what has to be fetched: 300000 for "new", 7 for "old" and 6 for the data are
    // 300013 bytes, and divided by 1024 that is 292.98.
    EXPECT_NE(patches->lbTips->Text().find("292.98K"), std::string::npos) << patches->lbTips->Text();
    EXPECT_EQ(server.requests["/new"], 0);
    auto button = agrees ? patches->btnAgreeUpdata : patches->btnRefuseUpdata;
    EventListener::Of(button)->onClick(button);
    // At least 100 frames pass even after a refusal, so that a download started by mistake would
    // show up in the requests.
    for (int frames = 0; frames < 100 || (frames < 10000 && run && !World::IsQuitting()); frames++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      World::Advance(0.02f);
    }
    EXPECT_EQ(World::IsQuitting(), !agrees);
    EXPECT_EQ(server.requests["/new"], agrees ? 1 : 0);
    // A refusal quits the program, and this makes the world fit for the next round.
    World::Reset();
  }
  Device::reachability = Reachability::LocalNetwork;
}

TEST_F(Patch, ANewerProgramDropsOlderDownloads) {
  OfferUpdate();
  Run(true);
  Write(Device::streamingPath + "/appinfo.txt", "9");
  PatchManager::CleanVersionInfo();
  // No Run comes in between: a program newer than the downloads is enough for them to be dropped.
  EXPECT_EQ(PatchManager::VersionInfo(), 9);
  EXPECT_EQ(Downloaded("new"), "(none)");
}

TEST_F(Patch, WhatIsNotAsAnnouncedReplacesNothing) {
  const std::string folder = PatchManager::sDestfolder();
  Write(folder + "/old", "as it was");
  auto fetch = [&](PatchFile file) {
    std::atomic<bool> isCancelled = false;
    FileDownloader::Download(file, folder, "", isCancelled, [](int64, int64) {});
  };
  // The text has 7 bytes and not 3. The cases after it are a wrong hash, a missing file and a name
  // that would lead out of the folder.
  EXPECT_THROW(fetch({server.url + "/old", 3}), Abandon);
  EXPECT_THROW(fetch({server.url + "/old", 7, Md5Text("other")}), Abandon);
  EXPECT_THROW(fetch({server.url + "/nowhere"}), Abandon);
  EXPECT_THROW(fetch({server.url + "/.."}), Abandon);
  EXPECT_EQ(Downloaded("old"), "as it was");
  // The download collects in a file of its own beside the target, and a failure must leave neither
  // that file nor a changed target.
  EXPECT_EQ(Downloaded("old.part"), "(none)");
  fetch({server.url + "/old", 7, Md5Text("changed")});
  EXPECT_EQ(Downloaded("old"), "changed");

  // A hot-fix patch whose size the service leaves out.
  Hotfix::ThisHotfixInfo = MakeShared<HotfixInfo>();
  // Without size and hash there is nothing to compare, and the file is taken as it comes.
  Hotfix::ThisHotfixInfo->patch = {2, server.url + "/same", "", 0};
  fetch(Hotfix::FetchPatchInfoWhenNeed());
  EXPECT_EQ(Downloaded("same"), "s");

  Console::Recording console;
  // The mark at the start is a literal of its own, because the "a" would otherwise be read as part
  // of the last hex number. It must not end up in the name. Dropped are the line with too few
  // parts, the names with a slash, the size that is no number, and the last line.
  auto list = ReadPatchList(
      "\xEF\xBB\xBF"
      "a;12;h\nb;12\r\n../c;1;h\nd/e;1;h\nf;x;h\ng;0;h;1\n");
  ASSERT_EQ(list.size(), 1u);
  EXPECT_EQ(list[0].name, "a");
}

TEST_F(Patch, AHotfixIsLoadedOnlyWhenItIsNewerAndUndamaged) {
  // The length is given because of the zero bytes in the text.
  const std::string patch = std::string("\1\5\0\0\0image", 10);
  std::vector<std::string> images;
  // Takes the place of the real loader and collects what it is handed; the old one is put back at
  // the end.
  auto refuse = std::exchange(Hotfix::loadImage, [&](std::string_view image) {
    images.emplace_back(image);
    return true;
  });
  auto install = [&](int32 version, const std::string& hash) {
    // The download is written anew for each attempt, so none depends on what the one before left
    // behind.
    Write(Device::persistentPath + "/download", patch);
    return Hotfix::UpgradePatch(Device::persistentPath + "/download", {version, server.url, hash, 10});
  };
  EXPECT_FALSE(Hotfix::LoadLocal());
  EXPECT_FALSE(install(3, Md5Text("other")));
  EXPECT_FALSE(install(1, Md5Text(patch)));  // the program itself has version 1
  EXPECT_FALSE(Hotfix::LoadLocal());
  EXPECT_TRUE(install(3, Md5Text(patch)));
  EXPECT_TRUE(Hotfix::LoadLocal());
  EXPECT_EQ(images, std::vector<std::string>{"image"});

  Write(Device::persistentPath + "/assembly_patches.bytes", patch + "!");
  EXPECT_FALSE(Hotfix::LoadLocal());
  // A file that no longer fits its hash is deleted, so the next start doesn't come across it
  // again.
  EXPECT_EQ(Read(Device::persistentPath + "/assembly_patches.bytes"), "(none)");
  EXPECT_EQ(images.size(), 1u);
  Hotfix::loadImage = refuse;
}

TEST_F(Patch, TheHotfixServiceIsAskedWithASignature) {
  GameCfg config;
  config.hotfixUrl = server.url + "/hotfix";
  config.hashKey = "key";
  auto ask = [&](const std::string& answer) {
    server.files["/hotfix"] = answer;
    std::string failure;
    auto run = PatchManager::Instance()->StartRoutine(
        Hotfix::PostHotfixVersion(config, 120, {}, [&](const std::string& why) { failure = why; }));
    for (int frames = 0; frames < 10000 && run; frames++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      World::Advance(0.01f);
    }
    return failure;
  };
  // The message is itself JSON, packed as text into the outer one. An address of null leaves the
  // hotfix without an offer, which counts as newest.
  EXPECT_EQ(ask(R"({"code":0,"msg":"{\"ab\":{\"version\":7,\"cdn_url\":\"http://x\"},\"patch\":{\"cdn_url\":null}}"})"),
            "");
  ASSERT_TRUE(Hotfix::ThisHotfixInfo);
  EXPECT_EQ(Hotfix::ThisHotfixInfo->ab.cdn_url, "http://x");
  EXPECT_TRUE(Hotfix::ThisHotfixInfo->patch.IsNewest());

  auto fields = Hotfix::BuildPostParam({}, config, 120);
  std::string signedText;
  for (auto& [name, value] : fields)
    if (name != "hash") signedText += value;
  // The signature is the MD5 of all the other values in the order of the fields, followed by the
  // key. The key itself never goes over the line, as the search in the body shows.
  EXPECT_EQ(fields["hash"], Md5Text(signedText + "key"));
  EXPECT_NE(server.lastBody.find("ab_version=120&"), std::string::npos);
  EXPECT_EQ(server.lastBody.find("key"), std::string::npos);

  EXPECT_EQ(ask(R"({"code":1,"msg":"no"})"), R"({"code":1,"msg":"no"})");
  // A refusal also clears the offer of the successful call before it.
  EXPECT_FALSE(Hotfix::ThisHotfixInfo);
}

TEST_F(Patch, PicturesOfTheWebAreKept) {
  // Three by two: red above, blue below; and a grey one.
  const std::string png = FromBase64(
                        "iVBORw0KGgoAAAANSUhEUgAAAAMAAAACCAIAAAASFvFNAAAAEUlEQVR42mP4z8AAQQwwxn8AO9gF+0SiCbsA"
                        "AAAASUVORK5CYII="),
                    jpeg = FromBase64(
                        "/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAP//////////////////////////////////////////////////////////"
                        "////////////////////////////wAALCAACAAMBAREA/8QAFAABAAAAAAAAAAAAAAAAAAAAAP/EABQQAQAAAAAAAAAA"
                        "AAAAAAAAAAD/2gAIAQEAAD8AP//Z");
  server.files = {{"/a.png", png}, {"/b.jpg", jpeg}, {"/cut.jpg", jpeg.substr(0, jpeg.size() / 2)}};
  server.files["/cut.png"] = png.substr(0, 40);
  LoadImageController loader;
  int32 calls = 0;
  auto load = [&](const std::string& path) {
    const int32 before = calls;
    loader.LoadImage(server.url + path, "", "banner", [&] { calls++; });
    // Waits for the callback and not for a texture, because a damaged picture brings no pixels but
    // must still report back.
    for (int frames = 0; frames < 10000 && calls == before; frames++) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      World::Advance(0.01f);
    }
  };
  load("/a.png");
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(loader.Texture->width, 3);
  EXPECT_EQ(loader.Texture->height, 2);
  const auto& pixels = *loader.Texture->picture;
  // Rows are stored from the bottom up with four bytes to a pixel, so the first pixel is blue
  // although red is above.
  EXPECT_EQ(Texture2D::Bytes(pixels.begin(), pixels.begin() + 4), (Texture2D::Bytes{0, 0, 255, 255}));
  EXPECT_EQ(Texture2D::Bytes(pixels.end() - 4, pixels.end()), (Texture2D::Bytes{255, 0, 0, 255}));
  load("/a.png");
  EXPECT_EQ(calls, 2);
  // The second load is served from what was kept, but its callback still runs.
  EXPECT_EQ(server.requests["/a.png"], 1);
  load("/b.jpg");
  EXPECT_EQ(loader.Texture->picture->size(), 24u);
  for (const char* path : {"/cut.png", "/cut.jpg"}) {
    load(path);
    EXPECT_FALSE(loader.Texture->picture) << path;
  }
  EXPECT_EQ(calls, 5);  // whoever waits hears of it
}

TEST(Channels, TheFirstOfEachNameStays) {
  ChannelHotfixUrlCfg config;
  config.ChannelLst = {"A", "B", "A", "C", "B"};
  config.HotfixUrlLst = {"1", "2", "3", "4", "5"};
  config.RemoveDup();
  config.AddNewCfg();
  // B keeps its "2" and loses the later "5", since both lists are thinned out together. AddNewCfg
  // then repeats the last entry.
  EXPECT_EQ(config.ChannelLst, (std::vector<std::string>{"A", "B", "C", "C"}));
  EXPECT_EQ(config.HotfixUrlLst, (std::vector<std::string>{"1", "2", "4", "4"}));
}

TEST(Versions, PartsCompareAsNumbers) {
  // As text, "10" would come before "9".
  EXPECT_EQ(ConfigServer::CommpareVersion("1.10.0", "1.9.9", false), 1);
  // The fourth part counts only when the flag is set, and then it has to be there: three parts
  // alone throw.
  EXPECT_EQ(ConfigServer::CommpareVersion("1.2.3.5", "1.2.3.4", false), 0);
  EXPECT_EQ(ConfigServer::CommpareVersion("1.2.3.4", "1.2.3.5", true), -1);
  EXPECT_ANY_THROW(ConfigServer::CommpareVersion("1.2.3", "1.2.3", true));
}

}  // namespace
