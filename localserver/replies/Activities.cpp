/*
 * Answers a player's requests about the daily calendar gift, the month's event with its quests,
 * the contest of three camps, and the overview of what the event offers. Nearly all state lies in
 * the role as counts under text keys, each with the number of its day or month; Bought reads them
 * and Note writes them. CountVersionDeed moves the quests on, and the claims check, note and then
 * grant. The scores of the camps are stored nowhere but summed from all roles on demand.
 * LeaveVersion collects what an earlier day or month left unclaimed.
 */
#include "localserver/replies/Activities.h"

#include "com/com_activity.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "data/TableEnums.h"
#include "data/data_quest_activity.pb.h"
#include "lang/Text.h"
#include "localserver/Reply.h"
#include "localserver/Tables.h"
#include "localserver/replies/Draws.h"
#include "localserver/replies/Levels.h"
#include "localserver/replies/Passport.h"
#include "localserver/replies/Quests.h"
#include "localserver/rules/Days.h"
#include "localserver/rules/Drops.h"
#include "localserver/rules/Leftovers.h"
#include "localserver/rules/Purchases.h"

using namespace Proto::CS;

namespace local {

namespace {

// ---- The calendar

constexpr const char* kReward = "1000,20";  // of each day

// The calendar of a week: on each day the guilds' soul core has a gift, at certain hours.
int32 GetCalendar(Session& session, ResActivityCalendarInfo& reply) {
  // The value holds two times with a "-" between them; the first opens the hours and the last
  // closes them.
  const auto hours = Split(GlobalValue(GlobalType::GuildGraceOpenTime), '-');
  auto secondOf = [](const std::string& time) {  // "19:30"
    // "19:30" becomes 19 * 3600 + 30 * 60 = 70200, the second of the day.
    const auto parts = Split(time, ':');
    return Ex::ParseInt(parts.front()) * 3600 + Ex::ParseInt(parts.back()) * 60;
  };
  for (int32 day = 0; day < 7; day++) {
    auto& entry = *reply.add_info();
    entry.set_key(day);
    auto& grace = *entry.mutable_value()->add_activity_list();
    grace.set_activity_type(Proto::Com::AT_GuildGrace);
    grace.set_activity_name("CalendarGuildGrace");
    grace.set_start_time(secondOf(hours.front()));
    grace.set_end_time(secondOf(hours.back()));
  }
  reply.set_reward(kReward);
  reply.set_is_get(session.Role()->calendarDay == Today());
  return 0;
}
int32 TakeReward(Session& session, ResActivityCalendarReward& reply) {
  const int32 today = Today();
  // The exchange stores today and compares the day that was there before. So the first request of
  // a day gets the goods, and a second one finds today already noted.
  if (std::exchange(session.Role()->calendarDay, today) == today) return EC_RoleAlreadyReceivedReward;
  Tell(Grant(session, ReadGoods(kReward)), reply.mutable_rewards());
  return 0;
}

// There are none: an announcement without a picture would be an empty window.
int32 GetAnnouncements(Session&, GetPopEventWindowInfoRes&) { return 0; }

// ---- The event of the version: a month, for whoever has come through the first chapter

const ServerTable<Data::QuestActivity> kQuests("quest_activity");
// The gate to the event: the handlers of its quests and camps ask this before they change
// anything, apart from the claim of tiers, which asks for points.
bool TakesPart(const Role& role) { return HasPassed(role, kBriarKingLevel, 1); }
bool TakesPart(Session& session) { return TakesPart(*session.Role()); }

// Reset type 1 starts anew each day; all others run for the month.
Span SpanOf(const Data::QuestActivity& quest) { return quest.reset_type() == 1 ? Span::Day : Span::Month; }
// These keys stand in the role's records: quest 12 counts under "version/12", and its claim under
// "version/12/claimed". With another spelling, earlier progress would no longer be found.
std::string KeyOf(const Data::QuestActivity& quest) { return "version/" + std::to_string(quest.id()); }
int32 Progress(Role& role, const Data::QuestActivity& quest) {
  return static_cast<int32>(Bought(role, KeyOf(quest), Number(SpanOf(quest))));
}
bool IsClaimed(Role& role, const Data::QuestActivity& quest) {
  return Bought(role, KeyOf(quest) + "/claimed", Number(SpanOf(quest))) > 0;
}
// Other goods in the reward are passed over, so the sum may be 0.
int32 TokensIn(const std::vector<Goods>& goods) {
  int32 tokens = 0;
  for (auto& [id, count] : goods) tokens += id == kTideShell ? count : 0;
  return tokens;
}

int32 TellQuests(Session& session, ResVersionActivityQuestInfo& reply) {
  if (!TakesPart(session)) return EC_InvalidOperation;
  Role& role = *session.Role();
  for (auto& row : kQuests.Rows()) {
    auto& entry = *reply.mutable_quest_info()->add_info_map();
    entry.set_key(row.id());
    entry.mutable_value()->set_quest_id(row.id());
    entry.mutable_value()->set_complete_count(Progress(role, row));
    entry.mutable_value()->set_is_receive(IsClaimed(role, row));
    // There is one group for the whole reply, so the last row's stands.
    reply.set_quest_group(row.quest_group());
    // The most tokens that a day can bring: only daily quests add to it, just as ClaimQuest adds
    // only theirs to the tokens of today.
    if (SpanOf(row) == Span::Day)
      reply.set_max_item(reply.max_item() + TokensIn(DrawDrops(row.quest_reward(), role.info->role_job())));
  }
  reply.set_now_item(static_cast<int32>(Bought(role, "version/tokens", Today())));
  return 0;
}
int32 ClaimQuest(Session& session, const ReqVersionActivityQuestClaim& request, ResVersionActivityQuestClaim& reply) {
  Role& role = *session.Role();
  auto* quest = kQuests.Find(request.id());
  if (!quest || !TakesPart(session)) return EC_InvalidParameter;
  // The order decides which refusal the client sees: unknown quest or no part in the event, then
  // too little progress, then already claimed.
  if (Progress(role, *quest) < quest->quest_param1()) return EC_ActiveNotEnough;
  if (IsClaimed(role, *quest)) return EC_RoleAlreadyReceivedReward;
  Note(role, KeyOf(*quest) + "/claimed", 1, Number(SpanOf(*quest)));
  // Drawn once, so that the tokens counted below are those of the goods that are granted.
  const auto goods = DrawDrops(quest->quest_reward(), role.info->role_job());
  const int32 today = Today();
  if (SpanOf(*quest) == Span::Day)
    Note(role, "version/tokens", Bought(role, "version/tokens", today) + TokensIn(goods), today);
  reply.set_id(quest->id());
  Tell(Grant(session, goods), reply.mutable_reward());
  return 0;
}

// ---- Its camps: each role helps its own and harms the others

struct Means {
  int32 points;
  Goods price;
};
struct Tier {
  int32 points;
  Goods reward;
};
// The place in this list, counted from 1, is the id that clients send and part of the key under
// which points are kept. Changing the order would give points already earned to another means.
constexpr Means kMeans[] = {{10, {kGold, 500}}, {60, {kTideShell, 10}}, {150, {kDiamonds, 50}}};
// Rising points, each also the name of its claim: the first is noted as "camp/tier/50". Changing a
// threshold therefore opens its claim anew.
constexpr Tier kTiers[] = {{50, {kGold, 3000}}, {200, {kSpiritIron, 20}}, {600, {kDiamonds, 100}}};
// Camps are numbered from 1, so camp 1 has the first entry.
constexpr int32 kOthersHave[] = {2400, 2150, 2260};  // points of the camps
// Makes the key "camp/0". Camps start at 1 and their keys have a second part, so it meets none of
// them.
constexpr const char* kOwnPoints = "0";
// The clout that the player was last shown, kept for rewards that are handed out after the month.
constexpr const char* kShownClout = "camp/clout";

// Points count for the whole month. Those that a role has given a camp are kept by the means that brought them:
// "camp/2/1"; "camp/when/2/1" is when he last used it.
std::string KeyOf(int32 camp, size_t means) { return std::to_string(camp) + "/" + std::to_string(means); }
std::string WhenOf(const std::string& key) { return "camp/when/" + key; }
int32 PointsOf(Role& role, const std::string& key) {
  return static_cast<int32>(Bought(role, "camp/" + key, Number(Span::Month)));
}
// Points may be negative: harm to a camp is taken off under the same key that help is added to.
void AddPoints(Role& role, const std::string& key, int32 points) {
  Note(role, "camp/" + key, PointsOf(role, key) + points, Number(Span::Month));
}
// The base plus what every role has given or taken this month. From 2400, a gift of 120 and an
// attack of 10 make 2510. The camp must be 1 to 3, as it picks the base. Each call visits all
// roles, online or not.
int32 ScoreOf(House& house, int32 camp) {
  int32 score = kOthersHave[camp - 1];
  for (uint64 id : house.roles.All())
    for (size_t means = 1; means <= std::size(kMeans); means++)
      score += PointsOf(*house.roles.Find(id), KeyOf(camp, means));
  // Attacks can bring the sum below zero, but not what is shown or turned into clout.
  return std::max(score, 0);
}

// The stronger a camp, the more its members get.
int32 CloutOf(Session& session) {
  // One percent for each 100 points: 2400 points make 24, and from 5000 on it stays at 50. A role
  // without a camp has 0.
  constexpr int32 kPoints = 100, kMost = 50;
  const int32 camp = session.Role()->info->camp();
  return camp ? std::min(ScoreOf(session.house, camp) / kPoints, kMost) : 0;
}

int32 TellScores(Session& session, InvadeScoreRes& reply) {
  reply.set_zhixu_score(ScoreOf(session.house, 1));
  reply.set_hunluan_score(ScoreOf(session.house, 2));
  reply.set_tianming_score(ScoreOf(session.house, 3));
  return 0;
}

// What each has done for or against a camp, by each means; the latest last.
void TellDeeds(House& house, ResCampConfrontInfo& info) {
  // Sorts the deeds by time and keeps several of the same second, which a plain map would drop.
  std::multimap<int64, CampConfrontLogInfo> byTime;
  for (uint64 id : house.roles.All()) {
    Role& role = *house.roles.Find(id);
    for (int32 camp = 1; camp <= 3; camp++)
      for (size_t means = 1; means <= std::size(kMeans); means++) {
        const int32 points = PointsOf(role, KeyOf(camp, means));
        // No entry for a means that was not used on this camp, or whose help and harm cancel out.
        if (points == 0) continue;
        const int64 time = Bought(role, WhenOf(KeyOf(camp, means)), Number(Span::Month));
        auto& log = byTime.emplace(time, CampConfrontLogInfo())->second;
        log.set_name(role.info->name());
        log.set_level(role.info->level());
        log.set_top_level(role.info->top_level());
        log.set_role_id(role.info->role_job());
        log.set_skill_type(role.info->skill_type());
        *log.mutable_head_info() = *role.heads;
        log.set_camp(role.info->camp());
        auto& deed = *log.mutable_message();
        deed.set_item_id(static_cast<int32>(means));
        // The sign says whether it was harm, and the size goes out without it below. One entry
        // stands for all uses of the means this month, with the time of the last.
        deed.set_is_attack(points < 0);
        deed.set_attack_camp(camp);
        deed.set_attack_source(std::abs(points));
      }
  }
  for (auto& [time, log] : byTime) *info.add_logs() = log;
}

std::string KeyOf(const Tier& tier) { return "camp/tier/" + std::to_string(tier.points); }
// The clout is a percentage on top: 3000 with a clout of 24 gives 3000 * 124 / 100 = 3720.
// Multiplying first keeps the fraction from being lost too early.
Goods RewardOf(const Tier& tier, int32 clout) { return {tier.reward.id, tier.reward.count * (100 + clout) / 100}; }
// A template, as both the camps' overview and the reply to a claim carry such a list.
template <class Tiers>
void TellTiers(Session& session, Tiers* tiers) {
  for (auto& tier : kTiers) {
    auto& entry = *tiers->Add();
    const Goods reward = RewardOf(tier, CloutOf(session));
    entry.set_source(tier.points);
    // The client gets the goods as text: id, "$", count, with the clout already in the count.
    entry.set_rewards(std::to_string(reward.id) + "$" + std::to_string(reward.count));
    entry.set_is_get(Bought(*session.Role(), KeyOf(tier), Number(Span::Month)) > 0);
  }
}
// Fills the answer to a request and also the message that TellCamps sends unasked.
int32 GetCamps(Session& session, ResCampConfrontInfo& info) {
  Role& role = *session.Role();
  // Roles without a camp still get the scores, but see the contest as closed.
  info.set_is_open(role.info->camp() && TakesPart(session));
  for (int32 camp = 1; camp <= 3; camp++) {
    auto& entry = *info.add_campinfo();
    entry.set_camp_id(camp);
    entry.set_camp_source(ScoreOf(session.house, camp));
  }
  info.set_active_clout(CloutOf(session));
  info.set_active_reward_addrate(CloutOf(session));
  // Once the month is over, the clout can't be worked out from the new month's points, so
  // LeaveVersion uses this one.
  Note(role, kShownClout, CloutOf(session), Number(Span::Month));
  TellDeeds(session.house, info);
  info.set_self_camp_source(PointsOf(role, kOwnPoints));
  TellTiers(session, info.mutable_rewards());
  for (int32 id = 1; auto& [points, price] : kMeans) {
    auto& entry = *info.add_attack_items();
    entry.set_key(id);
    auto& means = *entry.mutable_value();
    // The id moves on here, after the key has been set, so key and id agree: 1, 2, 3.
    means.set_id(id++);
    means.set_attack_val(points);
    means.set_cost_item_id(price.id);
    means.set_cost_item_num(price.count);
  }
  // The same means at the same price serve for help and for attack, so the second list copies the
  // first.
  for (auto& means : info.attack_items()) {
    auto& entry = *info.add_help_items();
    entry.set_key(means.key());
    *entry.mutable_value() = means.value();
  }
  return 0;
}
void TellCamps(Session& session) {
  ResCampConfrontInfo info;
  GetCamps(session, info);
  session.Send(CT_Activity, CC_CampConfrontInfoRes, info);
}

// Spends goods to help the own camp or harm another. Nothing is noted until the checks have passed
// and the price is paid.
int32 MoveCamp(Session& session, const ReqCampConfrontAttackCamp& request, ResCampConfrontAttackCamp& reply) {
  constexpr int32 kMost = 99;
  Role& role = *session.Role();
  const int32 count = request.cost_item_num(), own = role.info->camp();
  if (!own || !TakesPart(session)) return EC_InvalidOperation;
  // The bounds also protect the index into kMeans and keep the products small: at most 99 * 150 =
  // 14850 points at once.
  if (request.camp_id() < 1 || request.camp_id() > 3 || request.attack_item_id() < 1 ||
      request.attack_item_id() > static_cast<int32>(std::size(kMeans)) || count < 1 || count > kMost)
    return EC_InvalidParameter;
  const auto& [points, price] = kMeans[request.attack_item_id() - 1];
  if (!Pay(session, {{price.id, price.count * count}})) return EC_ItemOverlapCountNoEnough;
  const std::string key = KeyOf(request.camp_id(), static_cast<size_t>(request.attack_item_id()));
  // Three times the means of 60 on another camp takes 180 from that camp, yet adds 180 to the
  // role's own points below. Those decide the tiers, so they grow either way.
  AddPoints(role, key, request.camp_id() == own ? points * count : -points * count);
  Note(role, WhenOf(key), UnixTime(), Number(Span::Month));
  AddPoints(role, kOwnPoints, points * count);
  reply.set_camp_source(points * count);
  reply.set_self_camp_source(PointsOf(role, kOwnPoints));
  // Holds the role's id and not the session, which may be closed before this runs. Playing then
  // finds whoever plays the role, or nobody.
  session.house.Later(0, [house = &session.house, id = session.roleId] {  // behind the reply
    if (auto* player = house->Playing(id)) TellCamps(*player);
  });
  return 0;
}
// One request takes all tiers that are reached and still open. With 250 points and no claims yet,
// those are the tiers of 50 and 200.
int32 ClaimTiers(Session& session, ResCampConfrontGetReward& reply) {
  Role& role = *session.Role();
  std::vector<Goods> goods;
  for (auto& tier : kTiers) {
    const int32 month = Number(Span::Month);
    // Tiers claimed earlier this month are skipped, so a later request brings just the new ones.
    if (PointsOf(role, kOwnPoints) < tier.points || Bought(role, KeyOf(tier), month) > 0) continue;
    Note(role, KeyOf(tier), 1, month);
    goods.push_back(RewardOf(tier, CloutOf(session)));
  }
  // Also the answer when every tier reached has been claimed already.
  if (goods.empty()) return EC_ActiveNotEnough;
  Grant(session, goods);
  TellTiers(session, reply.mutable_rewards());
  return 0;
}

// ---- What it brings: soul cores, each with the door that leads to it

int32 TellVersion(Session& session, VersionActivityRes& reply) {
  constexpr int32 kSoulCore = 1, kDraws = 4, kSeason = 5;
  // No error: whoever has no part yet gets an empty reply, without an event.
  if (!TakesPart(session)) return 0;
  // The day of the month stands at the ninth and tenth character of the date. On the 17th this
  // gives 16, and going back 16 days leads to the first.
  const int32 daysBefore = Ex::ParseInt(DateHere().substr(8, 2)) - 1;  // of this month
  const int64 start = BeginOfDay(Today() - daysBefore), end = EndOf(Span::Month);
  reply.set_activityid(1);
  reply.set_activity_name_key("VersionActivityName");
  reply.set_activity_rule("VersionActivityRule");
  reply.set_activity_start_time(static_cast<int32>(start));
  reply.set_activity_end_time(static_cast<int32>(end));
  // The door is the number that tells the client where the button of this part leads.
  auto add = [&](int32 core, int64 from, int64 until, int32 door, const char* title) {
    auto& part = *reply.add_sub_activity_info_list();
    part.set_sub_activity_type(kSoulCore);
    part.set_sub_activity_detail(std::to_string(core));
    part.set_sub_activity_start_time(static_cast<int32>(from));
    part.set_sub_activity_end_time(static_cast<int32>(until));
    part.set_sub_activity_highlight_btn(door);
    part.set_sub_activity_title_key(title);
  };
  add(140010, start, end, kDraws, "VersionActivityDraws");
  add(kCoresOfSeason[1], start, end, kSeason, "VersionActivitySeason");
  // This core has its own beginning and end, which needn't be those of the month.
  const FeaturedCore drawn = FeaturedNow();
  add(drawn.core, drawn.begins, drawn.ends, kDraws, "VersionActivityDraws");
  if (session.Role()->info->camp()) TellCamps(session);
  return 0;
}

}  // namespace

// For the other parts of the server to report what a player has done. One deed can move several
// quests, progress runs on past what a quest needs, and it counts even before the role takes part
// in the event.
void CountVersionDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third) {
  Role& role = *session.Role();
  for (auto& row : kQuests.Rows())
    if (Fits(row, type, second, third)) Note(role, KeyOf(row), Progress(role, row) + count, Number(SpanOf(row)));
}

// Rewards of an earlier day or month that weren't claimed then.
void LeaveVersion(Role& role, Leftovers& left) {
  if (!TakesPart(role)) return;
  // Works on one reward: key holds the progress, claim says whether it was fetched, and goodsOf is
  // called only if something is due.
  auto leave = [&](const std::string& key, Span span, int32 needed, const std::string& claim, auto goodsOf) {
    auto known = role.purchases.Find(key);
    // Skips what was never begun, still runs, fell short or was claimed in its own time. The claim
    // is looked up for the day or month of the progress, not for the current one.
    if (!known || known->span >= Number(span) || known->count < needed || Bought(role, claim, known->span)) return;
    // Noted for that past time, so a second call finds it claimed and adds nothing.
    Note(role, claim, 1, known->span);
    left.Add(goodsOf());
  };
  for (auto& row : kQuests.Rows())
    leave(KeyOf(row), SpanOf(row), row.quest_param1(), KeyOf(row) + "/claimed",
          [&] { return DrawDrops(row.quest_reward(), role.info->role_job()); });
  const auto clout = static_cast<int32>(role.purchases.Or(kShownClout).count);
  // All tiers look at the same record of own points, each with its own threshold and claim.
  for (auto& tier : kTiers)
    leave(std::string("camp/") + kOwnPoints, Span::Month, tier.points, KeyOf(tier),
          [&] { return std::vector{RewardOf(tier, clout)}; });
}

// All of these are listed for the stage with a role, and the handlers rely on it: they use
// session.Role() without asking whether it is null.
std::vector<Replies> ActivityReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Activity, CC_ActivityCalendarInfoReq, GetCalendar},
               {CT_Activity, CC_ActivityCalendarRewardReq, TakeReward},
               {CT_Activity, CC_GetPopEventWindowInfoReq, GetAnnouncements},
               {CT_Activity, CC_VersionActivityReq, TellVersion},
               {CT_Activity, CC_VersionActivityQuestInfoReq, TellQuests},
               {CT_Activity, CC_VersionActivityQuestClaimReq, ClaimQuest},
               {CT_Activity, CC_CampConfrontInfoReq, GetCamps},
               {CT_Activity, CC_CampConfrontAttackCampReq, MoveCamp},
               {CT_Activity, CC_CampConfrontGetRewardReq, ClaimTiers},
               {CT_Invade, CC_InvadeScoreReq, TellScores},
           }}};
}

}  // namespace local
