#include "localserver/Roles.h"

#include <filesystem>
#include <sstream>

#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_achievement.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_handbook.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_quest.pb.h"
#include "cs/cs_rune.pb.h"
#include "cs/cs_toptree.pb.h"
#include "data/data_role_init.pb.h"
#include "db/db_Archive.pb.h"
#include "localserver/Tables.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Power.h"
#include "localserver/rules/Seasons.h"
#include "net/Json.h"

namespace local {

namespace {

const ServerTable<Data::RoleInit> kHeroes("role_init");

// What a new role owns: a line for each part of the game that asks for something.
// clang-format off
constexpr Goods kFirstGoods[] = {
    {kGold, 50000}, {kDiamonds, 1000},
    {kHighTicket, 10}, {kLowTicket, 20}, {kHunYu, 60},  // soul cores are drawn for these
    {kSilverToken, 20}, {kGoldenToken, 10}, {kRingToken, 5}, {kWishingStone, 2},  // and lotteries turn for these
    {kHandbookPage, 10},  // two entries of the handbook
    {kSpiritIron, 60}, {kVoidSand, 10}, {kWhetstone, 20},  // for the forge
    {10201001, 2}, {10302001, 1}, {10303001, 1}, {10204001, 1}, {10205001, 1}, {10206001, 1},  // worn at once
    {10301001, 3}, {10202001, 1}, {10203001, 1},
    {130010, 3}, {330010, 2}, {230010, 1}, {220010, 3}, {120010, 2}, {430010, 1},  // soul cores, ...
    {520010, 6}, {530010, 2}, {630010, 1}, {740010, 1}, {2201, 60},                // and what they grow by
    {3001, 2}, {3002, 1}, {3003, 3}, {3101, 7},  // for the store
    {1151, 5},                                   // to sweep levels
    {kSpiritSugar, 20},                                  // a meal for a spirit
    {kSkillPoint, 60}, {kTalentPoint, 12},  // for skills and talents
    {60101, 6}, {60201, 3}, {60301, 2}, {60501, 2},  // runes: enough for a word, and to merge some
};
constexpr Goods kFromTove[] = {{kGold, 500}, {kSpiritIron, 3}};
// clang-format on

// A role's file has a line for each field: its name and its value. These fields have another name there. Those with ""
// have no line, and are forgotten when the server ends.
const std::map<std::string, std::string> kLines = {
    {"soulCores", "soulcores"}, {"climbs1", "climbs"}, {"climbs2", "talentClimbs"}, {"coins1", "sacrificeCoins"},
    {"coins2", "rescueCoins"},  {"washed", ""},        {"washedPiece", ""}};

template <class Visitor, class Value>
void VisitField(Visitor& visit, const std::string& field, Value& value) {
  const auto other = kLines.find(field);
  const std::string& line = other == kLines.end() ? field : other->second;
  if (line.empty()) return;
  if constexpr (requires { value->ByteSizeLong(); })
    visit(line, *value);
  else
    visit(line, value);
}
template <class Visitor, class Value, size_t count>
void VisitField(Visitor& visit, const std::string& field, std::array<Value, count>& values) {
  for (size_t i = 0; i < count; i++) VisitField(visit, field + std::to_string(i + 1), values[i]);
}
template <class Visitor>
void VisitField(Visitor&, const std::string&, decltype(Role::unknown)&) {}  // lines as they are

template <class Visitor, class... Values>
void VisitFields(Visitor& visit, const std::string& names, Values&... values) {
  std::istringstream words(names);
  std::string name;
  ((std::getline(words >> std::ws, name, ','), VisitField(visit, name, values)), ...);
}

}  // namespace

// Visits each line of a role's file. A new field of Role doesn't compile until it stands here, in any order.
template <class Visitor>
void Role::EachLine(Visitor visit) {
#define ALL(...)                                    \
  { [[maybe_unused]] auto& [__VA_ARGS__] = *this; } \
  VisitFields(visit, #__VA_ARGS__, __VA_ARGS__)
  ALL(account, info, bag, worn, runes, handbook, fashions, soulCores, skillLinks, skillLeaves, ghosts, talents,
      chapters, idleSince, archives, day, laterDay, lastNotice, quests, questDay, passport, passportDay, calendarDay,
      events, tasks, achievements, purchases, guildDay, trial, draws, lotteries, promised, duels, floors, gods, washed,
      washedPiece, feedback, heads, talkGifts, applauded, teamBattles, climbs, climbSeason, coins, coinSeason, run,
      levelEvents, runs, lastId, mails, social, unknown);
#undef ALL
}

namespace {

template <class T>
constexpr bool kIsMessage = std::is_base_of_v<google::protobuf::Message, T>;

template <class T>
std::string ValueText(const T& value) {
  if constexpr (kIsMessage<T>)
    return ToText(value);
  else
    return ToJson(value);
}

template <class T>
bool ReadValue(const std::string& text, T& value) {
  if constexpr (kIsMessage<T>)
    return FromText(text, value);
  else
    return json::Read(text, &value, TypeOf<T>(), nullptr);
}

}  // namespace

Role::Role()
    : info(MakeShared<Proto::Com::RoleInfo>()),
      bag(MakeShared<Proto::CS::GetItemRes>()),
      worn(MakeShared<Proto::CS::GetEquipRes>()),
      runes(MakeShared<Proto::CS::GetRuneRes>()),
      handbook(MakeShared<Proto::CS::HandbookInfoRes>()),
      fashions(MakeShared<Proto::DB::AccFashionInfo>()),
      talents(MakeShared<Proto::CS::GetTopTreeInfoRes>()),
      passport(MakeShared<Proto::CS::ResPassportInfo>()),
      tasks(MakeShared<Proto::CS::GetQuestRes>()),
      achievements(MakeShared<Proto::CS::AchievementInfoTrap>()),
      heads(MakeShared<Proto::Com::HeadIconNetInfo>()) {
  for (size_t i = 0; i < chapters.size(); i++) {
    chapters[i] = MakeShared<Proto::CS::InstanceGetByTypeRes>();
    chapters[i]->set_type(static_cast<int32>(i) + 1);
  }
  // Also of a file that doesn't name them yet: its season would count as ended long ago.
  trial.season = floors.season = teamBattles.season = climbSeason = coinSeason = SeasonId();
  gods.season = GodSeason();
}

std::string Role::Write() const {
  std::string text;
  const_cast<Role&>(*this).EachLine(
      [&](const std::string& name, auto& value) { text += name + " " + ValueText(value) + "\n"; });
  for (auto& [name, value] : unknown) text += name + " " + value + "\n";
  return text;
}

bool Role::Read(const std::string& text) {
  bool whole = true;
  std::istringstream stream(text);
  for (std::string name, value; stream >> name && std::getline(stream >> std::ws, value);) unknown[name] = value;
  EachLine([&](const std::string& name, auto& value) {
    const auto line = unknown.extract(name);
    if (line && !ReadValue(line.mapped(), value)) whole = false;
  });
  return whole;
}

static constexpr const char* kLast = "last";
static std::string FileOf(uint64 id) { return std::to_string(id) + ".role"; }

bool IsHero(int32 job) {
  auto hero = std::ranges::find(kHeroes.Rows(), job, &Data::RoleInit::role_job);
  return hero != kHeroes.Rows().end() && hero->role_name() == "role_" + std::to_string(job);
}

Roles::Roles(Disk& disk) : disk_(disk) {
  if (!disk_) return;
  last_ = std::max(last_, ParseNumber<uint64>(disk_.Read(kLast).value_or("")).value_or(0));
  for (auto& file : std::filesystem::directory_iterator(disk_.Folder())) {
    if (file.path().extension() != ".role") continue;
    Role role;
    const bool whole = role.Read(disk_.Read(file.path().filename()).value_or(""));
    const uint64 id = role.info->id();
    if (!whole || FileOf(id) != file.path().filename()) Give("damaged file " + file.path().string());
    last_ = std::max(last_, id);
    if (!IsHero(role.info->role_job())) role.info->set_role_job(kMaren);  // older servers took any number
    roles_.emplace(id, std::move(role));
  }
}

Role& Roles::Add(uint64 id, const std::string& account, const std::string& name, int32 job) {
  Role& role = roles_[id];
  role.account = account;
  role.info->set_id(id);
  role.info->set_name(name);
  role.info->set_role_job(job);
  role.info->set_level(1);
  role.info->set_camp_level(1);
  role.info->set_create_role_time(UnixTime());
  last_ = std::max(last_, id);
  return role;
}

Role& Roles::Create(const std::string& account, const std::string& name, int32 job) {
  const uint64 id = last_ + 1;  // a client that knows a deleted role shall not meet another in its place
  disk_.Keep(kLast, [id] { return std::to_string(id); });
  Role& role = Add(id, account, name, job);
  role.info->set_power(120);
  role.info->set_combat_power(MostPower(role));                    // what he wears counts once he is played
  role.info->mutable_maincityareainfo()->add_areaactive_infos(1);  // where the first people stand
  auto& chapter = *role.chapters[0]->add_info();                   // past the introduction
  chapter.set_chapter_id(100);
  auto& introduction = *chapter.add_instance_list();
  introduction.set_instance_id(kPrologue);
  introduction.set_pass_star(Proto::Com::StarThree);
  role.bag->set_max(200);
  role.bag->set_free(200);
  role.soulCores.BagCount = 200;
  Endow(role, kFirstGoods);
  Dress(role);
  Mail(role, "mail_council", "mail_council", {});
  Mail(role, "npc_103", "mail_tove", kFromTove);
  Save(id);
  return role;
}

Role* Roles::Find(uint64 id) {
  auto found = roles_.find(id);
  return found == roles_.end() ? nullptr : &found->second;
}

Role* Roles::Find(const std::string& name) {
  for (auto& [id, role] : roles_)
    if (Lower(role.info->name()) == Lower(name)) return &role;
  return nullptr;
}

std::vector<uint64> Roles::All() const {
  std::vector<uint64> ids;
  for (auto& [id, role] : roles_) ids.push_back(id);
  return ids;
}

std::vector<Role*> Roles::Of(const std::string& account) {
  std::vector<Role*> found;
  for (auto& [id, role] : roles_)
    if (role.account == account) found.push_back(&role);
  return found;
}

void Roles::Delete(uint64 id) {
  if (Role* gone = Find(id))
    if (auto all = Of(gone->account); all.size() > 1 && all[0] == gone) {
      all[1]->fashions = gone->fashions;
      all[1]->lastId = std::max(all[1]->lastId, gone->lastId);  // new clothes mustn't get the ids of these
      Save(all[1]->info->id());
    }
  if (roles_.erase(id)) disk_.Remove(FileOf(id));
}

void Roles::Save(uint64 id) {
  auto found = roles_.find(id);
  if (found != roles_.end()) disk_.Keep(FileOf(id), [&role = found->second] { return role.Write(); });
}

}  // namespace local
