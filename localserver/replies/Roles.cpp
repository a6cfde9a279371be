/*
 * Makes, enters, leaves and deletes the heroes of an account, and keeps what the client wants
 * remembered about them. LogIn ties the session to a role, brings that role up to date and sends
 * its records ahead of the reply. The Keep handlers then write to the role's info record or to its
 * archives, and rely on a role having been chosen. ProfileOf builds what other players see from
 * the same record, without its private parts. The four replies at the account stage work before
 * any role is chosen, so LogIn and Delete check for themselves whose role it is.
 */
#include "localserver/replies/Roles.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_rec_collocate.pb.h"
#include "cs/cs_role.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "db/db_Archive.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Friends.h"
#include "localserver/replies/GhostGods.h"
#include "localserver/replies/Guild.h"
#include "localserver/replies/GuildAltars.h"
#include "localserver/replies/Levels.h"
#include "localserver/replies/Lotteries.h"
#include "localserver/replies/Skills.h"
#include "localserver/replies/Trials.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/GuildNews.h"
#include "localserver/rules/Names.h"
#include "localserver/rules/Notices.h"
#include "localserver/rules/Power.h"
#include "localserver/rules/Seasons.h"
#include "localserver/rules/Settle.h"
#include "net/records/Login.h"
#include "net/records/LoginRequests.h"
#include "net/records/SkillLinks.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::EquipRecommend> kBuilds("equip_recommend");
const ServerTable<Data::Equip> kEquips("equip");

struct NewRole {
  std::string name;
  int32 jobid = 0;
  void Fields(FieldList& f) { f("name", name)("jobid", jobid); }
};

struct ChosenRole {
  std::string charid;
  bool isBack = false;  // its line was cut for a moment, and the game goes on where it is
  void Fields(FieldList& f) { f("charid", charid)("isBack", isBack); }
  // Text that is no number gives 0. The callers still have to check that such a role exists and
  // belongs to the account.
  uint64 Id() const { return std::strtoull(charid.c_str(), nullptr, 10); }
};

struct Power {
  int32 Cp = 0, FightLevel = 0;
  void Fields(FieldList& f) { f("Cp", Cp)("FightLevel", FightLevel); }
};

struct Archives {
  Map<std::string, std::string> dataDict;
  void Fields(FieldList& f) { f("dataDict", dataDict); }
};

// The answer to LoadArchives. The fields of the base have to be listed too, or they would be
// missing from the reply.
struct StoredArchives : WebRecBase {
  Map<std::string, std::string> StorableDic;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("StorableDic", StorableDic);
  }
};

// Offers names that nobody has yet. The first round that finds a free one ends the search, so the
// list holds between one and ten names, all with the same number: if the ten plain ones are taken,
// it starts with "Aldric 2".
int32 ProposeNames(Session& session, const RandomNameReq& request, RandomNameRes& reply) {
  constexpr std::pair<const char*, const char*> kNames[] = {
      {"Aldric", "奥德里克"}, {"Britta", "布丽塔"}, {"Corvin", "科尔文"},  {"Edda", "埃达"},  {"Falk", "法尔克"},
      {"Isolde", "伊索德"},   {"Merrin", "梅林"},   {"Osric", "奥斯里克"}, {"Thora", "托拉"}, {"Wystan", "威斯坦"}};
  for (int32 number = 1; reply.NameList.empty(); number++)  // once all are taken there is another one of each
    for (auto& [english, chinese] : kNames) {
      std::string name = request.lang.starts_with("zh") ? chinese : english;
      if (number > 1) name += " " + std::to_string(number);
      if (!session.house.roles.Find(name)) reply.NameList.push_back(name);
    }
  return 0;
}

// Each player has a place for each hero.
bool MayMake(Session& session, int32 job) {
  return IsHero(job) && std::ranges::none_of(session.house.roles.Of(session.account),
                                             [=](const Role* role) { return role->info->role_job() == job; });
}

int32 Create(Session& session, const NewRole& request, RecRoleCreat& reply) {
  if (request.name.empty()) return EC_USERRoleNameIsEmpty;
  // Besides what IsName refuses, quotes, brackets and separators are kept out of names.
  const bool isSound = IsName(request.name) && request.name.find_first_of("\"'[{]}|:,\\") == std::string::npos;
  if (Units(request.name) > kLongestName || !isSound) return EC_USERRoleNameBeLongOrSensitive;
  Role* role = session.house.roles.Find(request.name);
  // Who has had no answer asks again, and his hero is there.
  const bool isHis = role && role->account == session.account && role->info->role_job() == request.jobid;
  if (role && !isHis) return EC_USERDuplicateRoleName;
  if (!isHis) {
    // Asked only for a new role. In a repeated request the hero already fills his place, and this
    // test would refuse the player his own hero.
    if (!MayMake(session, request.jobid)) return EC_InvalidParameter;
    role = &session.house.roles.Create(session.account, request.name, request.jobid);
    KnowNotices(*role);  // also if he never hears that he is there, and logs in anew
  }
  reply.uid = std::to_string(role->info->id());
  reply.name = request.name;
  return 0;
}

// The story level that was passed last, or the first one.
InstanceInitTrap HowFar(const Role& role) {
  constexpr int32 kPrologue = 100;
  InstanceInitTrap trap;
  trap.set_last_general_instance(kFirstLevel);
  // Later chapters overwrite earlier ones, so what remains is the last level in the last chapter
  // that has any. Chapters numbered up to 100 are passed over, and if nothing else is there the
  // first level stands.
  for (auto& chapter : role.chapters[0]->info())
    if (chapter.chapter_id() > kPrologue && chapter.instance_list_size() > 0)
      trap.set_last_general_instance(chapter.instance_list().rbegin()->instance_id());
  return trap;
}

}  // namespace

// Sable is a hero whom nobody can make. Once a hero of the account has beaten the Briar King, her boat comes in, and
// she waits where players choose their hero.
void LetSableLand(Session& session) {
  Role& winner = *session.Role();
  const auto own = session.house.roles.Of(session.account);
  if (!HasPassed(winner, kBriarKingLevel, 1)) return;
  // This runs at each login, and the test keeps a second Sable from being made.
  if (std::ranges::any_of(own, [](const Role* role) { return role->info->role_job() == kSable; })) return;
  const std::string called = session.isChinese ? "莎布尔" : "Sable";
  std::string name = called;
  // Names are unique in the whole house, not just in the account, so she may have to be called
  // "Sable 2" or "Sable 3".
  for (int number = 2; session.house.roles.Find(name); number++) name = called + " " + std::to_string(number);
  // The winner is used after this, and so is the role pointer in LogIn. Create therefore must not
  // move the roles that exist already.
  session.house.roles.Create(session.account, name, kSable);
  Mail(winner, "role_1009", "mail_sable", {});
}

namespace {

// A hero can't be in two games: the others are told to end.
void EndOtherGames(Session& session, uint64 role) {
  for (Session* other : session.house.sessions)
    if (other != &session && other->roleId == role) {
      // The other session loses its role before it is told, so it no longer counts as playing this
      // hero.
      other->roleId = 0;
      other->SendText(CT_Account, CC_AccountLoginAnotherDevice, "{}");
    }
}

// A hero enters the game. All that the client needs to know is sent before the reply, which takes it into the city.
int32 LogIn(Session& session, const ChosenRole& request) {
  Role* role = session.house.roles.Find(request.Id());
  // Another account's role gets the same answer as one that doesn't exist.
  if (!role || role->account != session.account) return EC_USERNotFoundRole;
  EndOtherGames(session, request.Id());
  session.house.roles.Save(session.roleId);  // the role that was played before
  session.roleId = request.Id();
  if (auto prizes = session.house.boards.TakePrizes(session.account); !prizes.empty()) {
    Endow(*role, prizes);
    // The role is saved with its prizes before the boards forget them.
    session.house.roles.Save(session.roleId);
    session.house.boards.Save();  // only now, or a sudden end would lose them
  }
  TellFriends(session.house, session.roleId, true);
  BeginDay(*role);
  role->gods.offered.clear();
  // After a short break the game goes on, so what has been seen of the guild stays seen. A fresh
  // login starts that anew.
  if (!request.isBack) role->guildDay.seen = {};
  // Settling, notices and Sable's landing come before the records below are sent, so that the
  // client gets the role as these steps have left it.
  Settle(*role);
  KnowNotices(*role);
  LetSableLand(session);

  MailLootOfTrial(*role);

  // From here on the client is told. The role goes first, then levels, bag, equipment and runes,
  // each as a whole record.
  RoleBaseInfoRes info;
  *info.mutable_role_info() = *role->info;
  session.Send(CT_Role, CC_RoleBaseInfoRes, info);
  for (auto& chapters : role->chapters) session.Send(CT_Instance, CC_InstanceGetByTypeRes, *chapters);
  session.Send(CT_Item, CC_ItemGetRes, *role->bag);
  session.Send(CT_Equip, CC_EquipGetRes, *role->worn);
  session.Send(CT_Rune, CR_RuneGetRes, *role->runes);
  TellGhostGods(session);
  TellChests(session);
  KeepPromises(session);
  GrantExperience(session, 0);  // levels may have become cheaper
  // Skipped when the client is merely back, as its game is still where it was.
  if (!request.isBack) CollectVictory(session);
  session.Send(CT_Instance, CC_InstanceInitTrap, HowFar(*role));
  TellGuildOfComing(session.house, session.roleId);
  TellGrace(session);
  return 0;
}

int32 LogOut(Session& session) {
  // The session gives up the role first and keeps the id aside, so friends and guild are told
  // about a hero who is already gone.
  const uint64 role = std::exchange(session.roleId, 0);
  TellFriends(session.house, role, false);
  TellGuildOfComing(session.house, role);
  return 0;
}

int32 Delete(Session& session, const ChosenRole& request) {
  Role* role = session.house.roles.Find(request.Id());
  if (!role || role->account != session.account) return EC_USERNotFoundRole;
  // Guild and friends are cleared while the role can still be found by its id; the deletion has to
  // stay last.
  LeaveGuild(session.house, request.Id());
  RemoveFromFriends(session.house, request.Id());
  EndOtherGames(session, request.Id());
  // EndOtherGames leaves out this session, so its own hold on the role is dropped here.
  if (session.roleId == request.Id()) session.roleId = 0;
  session.house.roles.Delete(request.Id());
  return 0;
}

// Keeps texts of the client's, by their kind. All together have to fit into the reply that brings them back.
void KeepArchives(Session& session, const Archives& request) {
  constexpr size_t kMost = 900'000;  // bytes
  // Works on a copy, so a request that is too large changes nothing at all. Kinds that the request
  // doesn't name keep their texts.
  auto all = session.Role()->archives;
  for (auto& [kind, text] : request.dataDict) all[kind] = text;
  size_t size = 0;
  // Counts keys and texts after merging, so a replaced text counts once. With 850,000 bytes kept,
  // a new kind of 60,000 makes 910,000 and the request is dropped with a warning.
  for (auto& [kind, text] : all) size += kind.size() + text.size();
  if (size > kMost) return Console::Warning("local server: too much to keep: " + std::to_string(size) + " bytes");
  session.Role()->archives = std::move(all);
}

int32 LoadArchives(Session& session, StoredArchives& reply) {
  reply.StorableDic = session.Role()->archives;
  return 0;
}

// Whether the role's record may grow by such a message: all of it is told to the client with every change.
bool HasRoom(const Session& session, const google::protobuf::Message& news) {
  constexpr size_t kMost = 64 << 10;  // bytes
  // The message is counted in full even if it would replace an older entry. The limit is 65,536
  // bytes: a record of 65,000 refuses a message of 600, whatever it replaces.
  const bool has = session.Role()->info->ByteSizeLong() + news.ByteSizeLong() <= kMost;
  if (!has) Console::Warning("local server: role " + std::to_string(session.roleId) + " has too much to remember");
  return has;
}

void KeepGuide(Session& session, const RoleUpdateGuideNtf& request) {
  if (!HasRoom(session, request)) return;
  auto& rings = *session.Role()->info->mutable_guide_info();
  // There is one entry for each round; a later message for the same round overwrites it.
  auto ring = std::ranges::find(rings, request.info().round(), &Proto::Com::GuideInfo::round);
  (ring == rings.end() ? *rings.Add() : *ring) = request.info();
}

void KeepSign(Session& session, const RoleSaveSignStrValueReq& request) {
  if (!HasRoom(session, request)) return;
  auto& signs = *session.Role()->info->mutable_sign_infos();
  auto sign = std::ranges::find(signs, request.sign_key(), &Proto::Com::SignStrValue::key);
  // A sign is found by its key, so saving it again replaces the value instead of adding a second
  // entry.
  auto& kept = sign == signs.end() ? *signs.Add() : *sign;
  kept.set_key(request.sign_key());
  kept.set_value(request.sign_value());
}

void KeepMeeting(Session& session, const RoleMeetNPCReq& request) {
  auto& known = *session.Role()->info->mutable_known_npcs();
  // The known ones are sorted out first, so meeting somebody again neither adds a duplicate nor
  // warns about room.
  if (!Has(known, request.npc_id()) && HasRoom(session, request)) known.Add(request.npc_id());
}

int32 KeepRefusal(Session& session, const RoleDoSystemSetupReq& request, RoleDoSystemSetupRes& reply) {
  auto& role = *session.Role()->info;
  // The range must be checked before the shift below, or a foreign type would change some other
  // bit or shift by an impossible amount.
  if (request.type() < Proto::Com::SST_RefuseInvitedInTeam || request.type() > Proto::Com::SST_RefuseAppliedForFriend)
    return EC_InvalidParameter;
  // Type 3 stands for bit 1 << 2 = 4: switching it on turns a setup of 1 into 5, switching it off
  // turns 5 back into 1. Refuses reads the bits the same way.
  const uint32 bit = 1u << (request.type() - 1);
  role.set_system_setup(request.flag() ? role.system_setup() | bit : role.system_setup() & ~bit);
  reply.set_type(request.type());
  reply.set_flag(request.flag());
  return 0;
}

void KeepPower(Session& session, const Power& power) {
  auto& role = *session.Role()->info;
  // The client reckons its own power, but it is held to what the role can reach: if MostPower
  // gives 30000, a claim of 50000 is kept as 30000, and a negative one as 0.
  const int32 sound = std::clamp(power.Cp, 0, MostPower(*session.Role()));
  const bool isNew = role.combat_power() != sound;
  role.set_combat_power(sound);
  role.set_fight_level(power.FightLevel);
  // Only a changed power is sent out; a new fight level alone is stored without telling.
  if (isNew) TellRole(session);
}

// How many parts of a recommended build the role has: skills in their places, soul cores, a weapon, pieces of its suit.
int32 PartsOf(Role& role, const Data::EquipRecommend& build) {
  auto owns = [&](int32 piece) { return CountOf(role, piece) > 0; };
  int32 parts = 0;
  // Adds 1 for each listed skill that is placed. Owning a skill without placing it doesn't count.
  for (auto& [leaf, one] : ReadGoods(build.recommend1_skill(), ',')) parts += IsPlaced(role, leaf);
  for (auto& [core, one] : ReadGoods(build.recommend1_soulcore(), ','))
    parts += std::ranges::any_of(role.soulCores.bagInfos, [&](auto& own) {
      return own.DataId == core || own.DataId == core + 1;  // the cherished one
    });
  // The build names just the suit, so its pieces are looked up among all equipment, limited to
  // those made for this hero.
  for (auto& piece : kEquips.Rows())
    if (piece.suit_id() == Ex::ParseInt(build.recommend1_suit()) && piece.require_role() == build.id())
      parts += owns(piece.id());
  // The weapons are alternatives and add at most 1, however many of them the role owns. Three
  // placed skills, two cores, one piece of the suit and two listed weapons make 7 parts.
  for (auto& [weapon, one] : ReadGoods(build.recommend1_weapon(), ','))
    if (owns(weapon)) return parts + 1;
  return parts;
}

// Rewards a step of a recommended build, once. That is noted by a sign, which the client reads as well.
int32 RewardBuild(Session& session, const GetAwardReq& request, GetAwardRes& reply) {
  auto& role = *session.Role()->info;
  reply.set_order(request.order());
  reply.set_pregress(request.pregress());
  const std::string step = std::to_string(request.pregress());
  // Job 1 with skill type 2, order 1 and step 5 gives "RC_REWARD_1_2_1_5". Each step has a sign of
  // its own, so claiming one leaves the others open.
  const std::string sign = "RC_REWARD_" + std::to_string(role.role_job()) + "_" + std::to_string(role.skill_type()) +
                           "_" + std::to_string(request.order()) + "_" + step;
  auto& signs = *role.mutable_sign_infos();
  auto kept = std::ranges::find(signs, sign, &Proto::Com::SignStrValue::key);
  if (kept != signs.end() && !kept->value().empty()) return 0;  // one that the client has asked for is there, but empty
  for (auto& build : kBuilds.Rows()) {
    if (build.id() != role.role_job() || build.job() != role.skill_type() || build.order() != request.order()) continue;
    for (auto& entry : Split(build.reward(), ';')) {
      // An entry is a step, a comma and the goods. The step is compared as text, so it must be
      // written just as to_string writes it.
      const auto parts = Split(entry, ',');
      if (parts.size() < 2 || parts[0] != step) continue;
      // The parts are counted here, not taken from the client. With too few of them the reply goes
      // out without success, but not as an error.
      if (PartsOf(*session.Role(), build) < request.pregress()) return 0;
      // The sign is written before the goods are granted. Nothing is added to the signs between
      // the search and this line, so the iterator still holds.
      auto& claimed = kept == signs.end() ? *signs.Add() : *kept;
      claimed.set_key(sign);
      claimed.set_value("1");
      Grant(session, ReadGoods(parts[1], ';', '$'));
      reply.set_success(true);
      return 0;
    }
  }
  return 0;
}

int32 ShowProfile(Session& session, const OtherRoleInfoReq& request, OtherRoleInfoRes& profile) {
  Role* role = session.house.roles.Find(request.roleid());
  if (!role) return EC_USERNotFoundRole;
  profile = ProfileOf(session.house, *role);
  return 0;
}

}  // namespace

// Reads the bit that KeepRefusal sets: a setup of 5 shifted right by 2 gives 1, so type 3 is
// refused.
bool Refuses(const Role& role, Proto::Com::SystemSetupType wish) { return role.info->system_setup() >> (wish - 1) & 1; }

OtherRoleInfoRes ProfileOf(House& house, Role& role) {
  OtherRoleInfoRes profile;
  auto& info = *profile.mutable_roleinfo();
  // A copy, so clearing fields below doesn't touch the role's own record.
  info = *role.info;
  *profile.mutable_head_icon_info() = *role.heads;
  info.clear_guide_info();  // what the role remembers is nobody else's business
  info.clear_sign_infos();
  info.clear_known_npcs();
  // Robots and heroes in play are shown with the present time. For others it is when they were
  // last seen, and if that isn't known the time in the record stays.
  if (IsRobot(info.id()) || house.Playing(info.id()))
    info.set_offline_time(UnixTime());
  else if (!role.social.lastSeen.empty())
    info.set_offline_time(TimeOf(role.social.lastSeen));
  for (auto& piece : role.worn->equip_infos())
    if (piece.equip_spec_info().wear_pos() != Proto::Com::EWP_TakeOff) *profile.add_equip_infos() = piece;
  // Fashions are read from the first role of the account, whichever hero is shown. The call to
  // front() needs the account to have at least one role.
  for (auto& fashion : house.roles.Of(role.account).front()->fashions->fashion()) {
    auto& entry = *profile.add_fashion_infos();
    entry.set_key(fashion.key());
    *entry.mutable_value() = fashion.value();
  }
  SkillLinkInfo_ links = SkillLinksOf(role);
  links.job = role.info->skill_type();
  profile.set_skill_link(ToJson(links));
  profile.set_skill_tree(ToJson(role.skillLeaves));
  std::vector<SoulCoreInfo> placed;
  // Lists the cores in the order of their places. A place whose id matches no core in the bag is
  // left out.
  for (auto& place : role.soulCores.linkInfos)
    for (auto& core : role.soulCores.bagInfos)
      if (core.Id == place.id) placed.push_back(core);
  profile.set_equiped_soulcore(ToJson(placed));
  profile.set_soulcore_link(ToJson(role.soulCores.linkInfos));
  ListGhostGods(role, *profile.mutable_ghost_gods());
  *profile.mutable_talents() = *role.talents;
  return profile;
}

// Entering, making and deleting a hero need just an account. The other handlers read
// session.Role() without a test, so they must stay in the group for Stage::Role.
std::vector<Replies> RoleReplies() {
  return {
      {Door::Logic,
       Stage::Account,
       {
           {CT_Account, CC_RandomNameReq, ProposeNames},
           {CT_Account, CC_RoleCreatReq, Create},
           {CT_Account, CC_RoleLoginReq, LogIn},
           {CT_Account, CC_DeleteRoleReq, Delete},
       }},
      {Door::Logic,
       Stage::Role,
       {
           {CT_Account, CC_RoleLogoutReq, LogOut},
           {CT_Account, CC_RoleSaveReq, KeepArchives},
           {CT_Account, CC_RoleLoadReq, LoadArchives},
           {CT_Account, CS_SyncRoleInfoReq, KeepPower},
           {CT_Role, CC_RoleUpdateGuideNtf, KeepGuide},
           {CT_Role, CC_RoleSaveSignStrValueReq, KeepSign},
           {CT_Role, CC_RoleDoSystemSetupReq, KeepRefusal},
           {CT_Role, CC_RoleMeetNpcReq, KeepMeeting},
           {CT_Role, CS_GetOtherRoleInfoReq, ShowProfile},
           {CT_RecCollocate, RC_GetAwardReq, RewardBuild},
       }},
  };
}

}  // namespace local
