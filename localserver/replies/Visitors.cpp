// Likenesses of other players that come into somebody's level, as foes or as helpers.
#include "com/com_role.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_mail.pb.h"
#include "data/data_function_open.pb.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

const ServerTable<Data::FunctionOpen> kFunctions("function_open");

int32 LevelOfTrials() {
  constexpr int32 kTrial = 7;
  return std::ranges::find(kFunctions.Rows(), kTrial, &Data::FunctionOpen::function_id)->role_level();
}

// Names other players, those of the right levels first, and robots last. In levels it isn't always the same ones.
int32 NamePlayers(Session& session, const InstanceLuanRuReq& request, InstanceLuanRuRes& reply) {
  constexpr int32 kMost = 20;
  const bool isRoom = request.type() == IT_TTOBImage;
  Run& run = session.Role()->run;
  reply.set_type(request.type());
  if (request.type() == IT_Plot || request.type() == IT_PlotBell) return 0;  // the game knows whom they mean
  std::vector<std::tuple<int32, bool, int32, Role*>> nearest;  // by how far their levels are from the wanted ones
  for (uint64 id : session.Others()) {
    Role* role = session.house.roles.Find(id);
    const int32 level = request.istoplevel() ? role->info->top_level() : role->info->level();
    if (isRoom && role->info->level() < LevelOfTrials()) continue;
    // Who has no level beyond the last one is the further off the more he lacks.
    const int32 lacks = request.istoplevel() && level == 0 ? kMostLevel - role->info->level() : 0;
    nearest.emplace_back(std::max({0, request.minlevel() - level, level - request.maxlevel()}) + lacks, IsRobot(id),
                         isRoom ? 0 : Roll(0, 1000), role);
  }
  std::ranges::stable_sort(nearest, {}, [](auto& one) { return std::tuple(get<0>(one), get<1>(one), get<2>(one)); });
  const auto count = std::min(kMost, static_cast<int32>(request.count()));
  for (auto& [off, isRobot, order, role] : nearest) {
    if (reply.info_size() >= count && !(isRoom && off == 0 && reply.info_size() < kMost)) continue;
    *reply.add_info() = ProfileOf(session.house, *role);
    if (!isRoom && !isRobot && !Has(run.met, role->info->id())) run.met.push_back(role->info->id());
  }
  if (request.type() == IT_Invates && reply.info_size() > 0 && !std::exchange(run.hasInvader, true)) run.graves++;
  return 0;
}

// The player whose likeness was met gets a letter that tells how it went, often with a gift: once a day from each.
int32 TellOfMeeting(Session& session, const InvatesSendMailReq& request) {
  constexpr int32 kMostLetters = 10;  // a day, from all together
  constexpr Goods kThanks{kRescueCoin, 2}, kSpoils{kSacrificeCoin, 3};
  Role* other = session.house.roles.Find(request.roleid());
  if (!other || !Has(session.Role()->run.met, request.roleid())) return 0;
  if (Has(other->social.blocked, session.roleId)) return 0;
  const std::string letter = request.type() == IT_Bell ? "mail_bell" : request.iswin() ? "mail_beaten" : "mail_victor";
  const std::string key = "letter/" + session.account + "/" + letter;
  const auto letters = Bought(*other, "letters", Today());
  if (Bought(*other, key, Today()) || letters >= kMostLetters) return 0;
  Note(*other, key, 1, Today());
  Note(*other, "letters", letters + 1, Today());
  std::vector<Goods> goods;
  if (request.type() == IT_Bell) goods = {kThanks};
  if (request.type() != IT_Bell && !request.iswin()) goods = {kSpoils};
  Mail(*other, session.Role()->info->name().c_str(), letter, goods);
  other->mails.back().SEND_UID = std::to_string(session.roleId);
  session.house.roles.Save(request.roleid());
  if (auto* his = session.house.Playing(request.roleid())) his->Send(CT_Mail, CC_MailGetRes, RecMailList{other->mails});
  return 0;
}

// Calls likenesses of members of the guild against a boss who guards a treasure.
int32 CallHelpers(Session& session, const InstanceDefBossReq& request, InstanceDefBossRes& reply) {
  constexpr int32 kMost = 3;
  Run& run = session.Role()->run;
  if (!run.hasBoss) return EC_INSTANCE_INFO_INVALID;
  Guild* guild = session.house.guilds.Of(session.roleId);
  for (auto& id : Split(request.ids(), ',')) {
    const uint64 role = ParseNumber<uint64>(id).value_or(0);
    Role* member = guild && guild->Find(role) ? session.house.roles.Find(role) : nullptr;
    if (member && member->account != session.account && reply.otherarchive_size() < kMost)
      *reply.add_otherarchive() = ProfileOf(session.house, *member);
  }
  run.helpers = reply.otherarchive_size();
  return 0;
}

}  // namespace

std::vector<Replies> VisitorReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_InstanceLuanRuReq, NamePlayers},
               {CT_Instance, CC_InvatesSendMailReq, TellOfMeeting},
               {CT_Instance, CC_InstanceDefBossReq, CallHelpers},
           }}};
}

}  // namespace local
