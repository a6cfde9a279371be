#include <signal.h>
#include <spawn.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "account/ServerInfo.h"
#include "app/AppGlobal.h"
#include "app/StartUp.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Device.h"
#include "engine/scene/Others.h"
#include "engine/scene/Random.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Hands.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/settings/GameSettingPage.h"
#include "localserver/LocalServer.h"
#include "localserver/rules/Goods.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "net/web/WebServices.h"
#include "show/Road.h"
#include "show/Show.h"
#include "show/Window.h"
#include "tools/ContentBuilder.h"
#include "ui/GameUIRoots.h"
#include "ui/ScreenRows.h"
#include "ui/TittleBar.h"
#include "ui/tips/SystemHelperDialog.h"

namespace {

std::string home;  // whose heroes play on, in a copy; empty: there are none yet

std::string ServerFolder() { return Device::persistentPath + "/server"; }
LocalServer& Server() {  // somebody to log in at
  static LocalServer server(ServerFolder());
  return server;
}

// Where that is. A second player, in a process of his own, has been told by the first.
constexpr const char* kPorts = "GREYHALL_PORTS";
LocalServer::Ports Ports() {
  LocalServer::Ports ports;
  const char* told = std::getenv(kPorts);
  if (!told) return Server().GetPorts();
  std::sscanf(told, "%d %d %d %d", &ports.gateway, &ports.logic, &ports.web, &ports.relay);
  return ports;
}

// Keeps step with another game: on a busy machine the time of one would run ahead of the other's, and nobody would wait
// long enough for anybody.
class InStep final : public Component {
 public:
  static void With(int line) {
    auto step = SceneObject::Create("InStep")->Add<InStep>();
    Scenes::KeepAcrossLoads(step->object);
    lines_.push_back(step->line_ = line);
  }
  static void NoMore() {
    for (int line : lines_) shutdown(line, SHUT_RDWR);
  }
  void Update() override {
    constexpr int32 kFrames = 10;
    if (Time::frameCount % kFrames) return;
    char beat = 0;
    send(line_, &beat, 1, MSG_NOSIGNAL);
    if (recv(line_, &beat, 1, 0) != 1) Destroy(object);  // the other has ended
  }

 private:
  static inline std::vector<int> lines_;
  int line_ = -1;
};

// Another player, who walks a road of his own at the same server.
class Guest {
 public:
  Guest(const char* program, const std::string& folder, std::vector<std::string> words) {
    const auto ports = Ports();
    char told[64];
    std::snprintf(told, sizeof told, "%d %d %d %d", ports.gateway, ports.logic, ports.web, ports.relay);
    setenv(kPorts, told, true);
    words.insert(words.begin(), {program, folder});
    std::vector<char*> arguments;
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends)) Give("there is no line to a second player");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDIN_FILENO);
    if (posix_spawn(&process_, program, &files, nullptr, arguments.data(), environ))
      Give("no second player can be started");
    posix_spawn_file_actions_destroy(&files);
    close(ends[1]);
    unsetenv(kPorts);
    InStep::With(ends[0]);
  }
  ~Guest() {
    if (process_) kill(process_, SIGKILL), waitpid(process_, nullptr, 0);
  }
  bool HasDoneWell() {
    InStep::NoMore();
    int status = 1;
    waitpid(std::exchange(process_, 0), &status, 0);
    return status == 0;
  }

 private:
  pid_t process_ = 0;
};

void StartGame(const std::string& folder) {
  Device::persistentPath = std::filesystem::absolute(folder + "-home").string();
  std::filesystem::remove_all(Device::persistentPath);  // always somebody new
  if (!home.empty()) std::filesystem::copy(home, Device::persistentPath, std::filesystem::copy_options::recursive);
  Device::streamingPath = std::filesystem::absolute(Device::streamingPath).string();
  AppGlobal::netSvrIP = "127.0.0.1";
  AppGlobal::netPort = Ports().gateway;
  for (auto& [name, address] : WebServices::Get().Dev)
    address = "http://127.0.0.1:" + std::to_string(Ports().web) + "/";
  auto start = StartUp::Begin();
  auto isThere = [&] { return start->isReady && GameUIRoots::Instance; };
  for (int i = 0; i < 3000 && start->error.empty() && !isThere(); i++) {
    Others::GiveTime(0.002f);
    World::Advance(0.02f);
  }
  if (!isThere()) Give("the game can't start: " + start->error);
  World::AdvanceFor(1);
}

struct Login {
  std::string acc = "pictures", token = Server().TokenOf(acc), name = "Edda", charid;
  int32 jobid = 1003;
  void Fields(FieldList& f) { f("acc", acc)("token", token)("name", name)("charid", charid)("jobid", jobid); }
};

void Play(const std::function<bool()>& until) {
  for (int i = 0; i < 1000 && !until(); i++) {
    Others::GiveTime(0.002f);
    World::Advance(0.02f);
  }
}

// A level of the story, without its fight.
void Win(int32 level) {
  EntityPlayerMain hero;
  AppGlobal::m_MainPlayer = &hero;
  const std::string before = Store()->InstanceSpaceId;
  Store()->SetInstEnterId(level);
  CClientSendMessage::SendInstanceEnter();
  Play([&] { return Store()->InstanceSpaceId != before; });
  CClientSendMessage::SendInstanceLeave(level);
  Play([&] { return Store()->IsInstancePass(level, 1); });
  AppGlobal::m_MainPlayer = nullptr;
}

// A new hero, without the screens on the way.
void LogIn() {
  using namespace Proto::CS;
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_GoMainCity);  // he stays where he is
  auto server = MakeShared<::ServerInfo>();
  server->id = 1;
  AccountSystem::Instance()->ServerList = {server};
  ProxyUser::Instance()->Relay.server = "127.0.0.1:" + std::to_string(Server().GetPorts().relay);
  ProxyUser::Instance()->Token = Login().token;
  auto logic = CClientSendMessage::GameLogicProcessLayer();
  logic->ConnectToServer("127.0.0.1", Ports().logic);
  Play([&] { return logic->IsConnected(); });
  logic->SendNetMessage(CT_System, CC_SyncPvReq, Login());
  logic->SendNetMessage(CT_Account, CC_RoleCreatReq, Login());
  logic->SendNetMessage(CT_Account, CC_RoleLoginReq, Login{.charid = "10001"});
  Play([] { return Store()->RoleBaseInfo->id() != 0; });
  HandbookDataMgr::Instance()->SendHandbookInfoReq();
  Play([] { return HandbookDataMgr::Instance()->IsHandbookInited(); });
  CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds and their like ask for one
  Play([] { return Store()->MyCamp() != 0; });
  Win(1011);                                                               // much waits for that
  AppGlobal::roleBagItemVo = Store()->GetRoleBagItemVoByDataId(10301001);  // for screens about one piece
}

// Whatever has been played: who comes back again and again owns the same, and nothing comes twice.
void ComeBack(Road& road) {
  const std::string role = std::to_string(Store()->roleId);
  if (role == "0") return;
  auto look = [&] {
    AppGlobal::CleanData();
    CClientSendMessage::SendRoleLoginReq(role);
    road.Wait(2);  // until all is said and written
    std::map<std::string, std::string> lines;
    std::ifstream file(ServerFolder() + "/" + role + ".role");
    for (std::string name, line; file >> name && std::getline(file, line);)
      for (const char* owned : {"bag", "worn", "runes", "soulCores", "mails", "purchases"})
        if (name == owned) lines[name] = line;
    return lines;
  };
  auto before = look();  // the first time brings what he had won
  if (before.empty()) Give("nobody knows who has played");
  for (auto& [name, line] : look())
    if (line != before[name]) Give("the next login changes his " + name + " from" + before[name] + "\nto" + line);
}

// Made anew when it is older than its sources or the game.
void BuildContentIfNeeded(const char* program) {
  namespace fs = std::filesystem;
  const std::unique_ptr<FILE, int (*)(FILE*)> lock(std::fopen("build/content.lock", "a"), &std::fclose);
  flock(fileno(lock.get()), LOCK_EX);  // whoever waits finds all done
  fs::path mark = "build/content/appinfo.txt";
  auto isNewer = [&](const fs::path& path) { return fs::last_write_time(path) > fs::last_write_time(mark); };
  bool isOld = !fs::exists(mark) || isNewer(program);
  for (auto& entry : fs::recursive_directory_iterator("starter")) isOld = isOld || isNewer(entry.path());
  if (!isOld) return;
  std::string mistakes;
  for (auto& mistake : BuildContent("starter", "build/content").mistakes) mistakes += mistake + "\n";
  World::Reset();
  if (!mistakes.empty()) Give(mistakes);
}

std::vector<std::string> Everything() {
  // The start gives way at once, gifts when there are none.
  const std::set<std::string_view> closeAtOnce = {"StartScreen", "AdvertGiftScreen"};
  std::vector<std::string> names = {"role"};
  for (auto& row : ScreenRow::All())
    if (row.type.make && !closeAtOnce.contains(row.type.name)) names.emplace_back(row.type.name);
  for (auto& entry : std::filesystem::directory_iterator("tools/roads"))
    if (const std::string name = entry.path().stem(); !ScreenRow::OfClass(name)) names.push_back(name);
  return names;
}

// A road is called by its file, or by its name.
std::string FileOf(const std::string& name) {
  const std::string road = "tools/roads/" + name + ".txt";
  return std::filesystem::exists(road) ? road : name;
}

// What a name on the command line means: a road, a class of screens or a scene. A screen that shows nothing by itself
// has a road of its name.
std::string RoadOf(const std::string& name) {
  if (const std::string path = FileOf(name); std::filesystem::is_regular_file(path)) {
    std::stringstream text;
    text << std::ifstream(path).rdbuf();
    return text.str();
  }
  if (ScreenRow::OfClass(name)) return "open " + name + "\npicture " + name + "\nclose " + name;
  if (!AssetBundleManager::Instance()->HasScene(name)) Give(name + " is no road, no screen and no scene");
  return "scene " + name + "\npicture " + name;
}

// Who joins in: a road beside this one that is called like it, with "-guest".
std::string GuestOf(const std::string& name) {
  const std::filesystem::path path = FileOf(name);
  auto guest = path.parent_path() / (path.stem().string() + "-guest.txt");
  return path.extension() == ".txt" && std::filesystem::exists(guest) ? guest.string() : "";
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 2 || argv[1][0] == '-') {
    std::fprintf(stderr, "usage: makepictures FOLDER [WIDTHxHEIGHT...] [FRAMESfps] [NAME...]\n");
    return 2;
  }
  std::filesystem::create_directories(argv[1]);
  const char* seed = std::getenv("GREYHALL_SEED") ? std::getenv("GREYHALL_SEED") : "1";  // of all dice
  int failures = 0;
  try {
    BuildContentIfNeeded(argv[0]);
    std::vector<std::pair<int, int>> sizes;
    std::vector<std::string> names(argv + 2, argv + argc), ways;  // what to show, and how: a guest's pictures, too
    auto take = [&](bool isThere) {
      if (isThere) ways.push_back(names[0]), names.erase(names.begin());
    };
    auto has = [&](const char* way) { return std::erase(names, way) && (ways.emplace_back(way), true); };
    for (int width, height; !names.empty() && std::sscanf(names[0].c_str(), "%dx%d", &width, &height) == 2; take(true))
      sizes.emplace_back(width, height);
    constexpr std::pair kUsual = {1600, 720};  // places that roads click at are meant there
    if (sizes.empty()) sizes = {kUsual};
    int frames = 30;  // a second
    take(!names.empty() && names[0].ends_with("fps") && std::sscanf(names[0].c_str(), "%d", &frames) == 1);
    Hands::frame = 1 / static_cast<float>(frames);
    if (!names.empty() && std::filesystem::is_directory(names[0])) home = names[0], names.erase(names.begin());
    auto [width, height] = kUsual;  // a window in memory can't grow
    for (auto& size : sizes) width = std::max(width, size.first), height = std::max(height, size.second);
    Window window(width, height, Window::Kind::InMemory);
    const auto walked = sizes.size() == 1 ? sizes[0] : kUsual;
    window.Resize(walked.first, walked.second);
    Show::Begin();
    Show::isSeen = false;
    Random::Seed(std::stoul(seed));
    const bool isGuest = std::getenv(kPorts);
    Others::KeepInStep(!isGuest && std::ranges::all_of(names, &std::string::empty, GuestOf));
    StartGame(argv[1]);
    if (isGuest) InStep::With(STDIN_FILENO);
    if (has("simple")) Show::Simplify();
    if (has("chinese")) SwitchWordsLanguage(LanguageType::zh_CN);
    Road road(window, argv[1]);
    road.sizes = sizes;
    road.tellsFaults = has("faults");
    if (names.empty()) names = Everything();
    road.cut = [] { Server().Cut(); };
    road.favour = [] { local::isForTesters = true; };
    for (auto& name : names) try {
        std::optional<Guest> guest;
        if (auto with = GuestOf(name); !with.empty()) {
          auto words = ways;
          words.push_back(with);
          guest.emplace(argv[0], std::string(argv[1]) + "/guest", words);
        }
        name == "role" ? LogIn() : road.Play(RoadOf(name), name);
        if (guest && !guest->HasDoneWell()) Give(name + ": the other player has failed");
        if (name == names.back() && name.starts_with("tools/journeys/") && !isGuest) ComeBack(road);
        GameUIRoots::ClearAllScreenOtherMainCityScreen();  // what a screen has left open hides the next one
        TittleBar::ClearTittleBar();
        if (auto help = Scenes::FindComponent<SystemHelperDialog>()) help->object->SetActive(false);
      } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        failures++;
      }
    if (road.pictures.size() > 1) road.SaveSheet();
    for (auto& picture : road.pictures) std::printf("%s\n", picture.c_str());
    for (auto& name : road.empty) std::fprintf(stderr, "%s shows nothing\n", name.c_str());
    failures += static_cast<int>(road.empty.size());
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    failures++;
  }
  if (failures) std::fprintf(stderr, "All dice: GREYHALL_SEED=%s\n", seed);
  std::fflush(nullptr);
  std::_Exit(failures ? 1 : 0);
}
